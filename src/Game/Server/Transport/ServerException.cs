using SparkVale.Game.Player;

namespace SparkVale.Game.Server;

/// <summary>Why a call of the server has failed. Readers of replies throw one; the caller gets it in its callback.</summary>
public abstract class ServerException(ServerFault fault, string? message, Exception? inner) : Exception(message, inner)
{
    /// <summary>The message that the player sees, if they see one.</summary>
    public ServerFault Fault => fault;
}

/// <summary>The request itself has failed.</summary>
public sealed class ServerConnectionProblemException(string? message = null, Exception? inner = null)
    : ServerException(ServerFault.Connection, message, inner);

/// <summary>The reply tells of an error, or cannot be read.</summary>
public sealed class ServerErrorException(string? message = null, Exception? inner = null) : ServerException(ServerFault.Server, message, inner);

public sealed class ServerAnotherDeviceConnectedException(string? message = null, Exception? inner = null)
    : ServerException(ServerFault.AnotherDevice, message, inner);

public sealed class ServerUpdateRequiredException(string? message = null, Exception? inner = null)
    : ServerException(ServerFault.UpdateRequired, message, inner);

/// <summary>No reply has come in time. To the player that is a problem of the connection.</summary>
public sealed class ServerWaitException(string? message = null, Exception? inner = null) : ServerException(ServerFault.Connection, message, inner);
