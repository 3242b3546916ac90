using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Player;
using SparkVale.Game.Server;
using SparkVale.Game.Ui;
using SparkVale.TownMap;

namespace SparkVale.Game.DevTools;

/// <summary>Asks for the name under which the whole profile is kept: as a debug save, or on the server.</summary>
public sealed class SavePanel(Map map) : Component
{
    const float FieldLine = 328, FieldWidth = 520, KeyLine = 414, KeyWidth = 220;
    static readonly SKRect frame = new(330, 220, 950, 500);

    TextField? field;
    bool isServer;

    public static SavePanel Instance => Context.Current.Get<SavePanel>();

    /// <summary>Null while the panel is hidden.</summary>
    public string? Level => this.field?.Text;

    public void ActivatePanel(bool isServer)
    {
        Close();
        this.isServer = isServer;
        var sheet = Node.Sheet(frame, isServer ? "Save to server" : "Debug save", Close);
        field = sheet.Field(frame.MidX, FieldLine, FieldWidth, $"lvl{State.Current.Level}_{map.Content.Plan.Version}_", Prefs.LongestSaveName);
        (field.IsActive, field.Submitted) = (true, _ => Savelevel());
        sheet.Key(frame.MidX, KeyLine, KeyWidth, Words.Plain("Save"), Savelevel).Node.Name = "Save";
    }

    public void LevelName(string text) => field?.Text = text;

    /// <summary>The panel stays open until the name is one that can be saved.</summary>
    public void Savelevel()
    {
        if (Level is not { Length: > 0 } name) return;
        if (!Prefs.IsDebugSaveName(name))
        {
            AlertMessage.Notify("A name may have letters, digits, spaces and . _ - only. Nothing was saved.");
            return;
        }
        if (isServer) ServerIO.Instance.ServerLoadLevelController.SaveLevelToServer(name);
        else OnDisk($"write \"{name}\"", () => State.Player.SaveGameState(name));
        Close();
    }

    void Close()
    {
        field = null;
        Node.Clear();
    }

    /// <summary>Tells the developer when the disk refuses.</summary>
    internal static void OnDisk(string what, Action work)
    {
        try { work(); }
        catch (Exception error) when (Folder.IsRefusal(error))
        {
            Log.Warning(error.Message);
            AlertMessage.Notify($"The disk refused to {what}. Nothing was changed.");
        }
    }
}
