using System.Numerics;

namespace SparkVale.Foundation;

/// <summary>A colour whose channels go from 0 to 1.</summary>
public readonly record struct FloatColour(float R, float G, float B, float A);

public readonly record struct ByteColour(byte R, byte G, byte B, byte A);

public readonly record struct Rectangle(Vector2 Corner, Vector2 Size);

public readonly record struct Box(Vector3 Centre, Vector3 Size);
