using SparkVale.Foundation;
using static SparkVale.TownMap.MapPanZoom;

namespace SparkVale.Quests;

/// <summary>A scripted dialog: its lines in speaking order.</summary>
public sealed class DialogDescription : StoryRecord
{
    public List<DialogMessage> Dialog { get; set; } = [];

    public DialogDescription Clone() => new() { Dialog = Dialog.ConvertAll(line => line.Clone()) };

    public void FromHashtable(Table table)
    {
        Dialog = [];
        SetHashtable(table);
    }

    protected override void Describe(RecordKeys keys) => Dialog = keys.Records("dialog", Dialog);
}

/// <summary>One line of a dialog.</summary>
public sealed class DialogMessage() : StoryRecord
{
    public DialogMessage(CitizenName name, string message, bool deletePrevious = true, MapPanZoomDescription? zoom = null, bool isTerm = true)
        : this()
    {
        Character = name;
        Message = message;
        HidePreviousMessages = deletePrevious;
        ZoomDescription = zoom;
        IsTerm = isTerm;
    }

    public CitizenName Character { get; set; }

    /// <summary>A term, or the text itself when <see cref="IsTerm"/> is false.</summary>
    public string Message { get; set; } = "";

    public bool IsTerm { get; set; } = true;
    public bool HidePreviousMessages { get; set; }

    /// <summary>Where the camera moves for this line; null to leave it.</summary>
    public MapPanZoomDescription? ZoomDescription { get; set; }

    /// <summary>The map object it speaks of: the camera flies there, and without one in sight nobody says the line. Empty for most.</summary>
    public string About { get; set; } = "";

    public DialogMessage Clone() => new(Character, Message, HidePreviousMessages, ZoomDescription, IsTerm) { About = About };

    public void FromHashtable(Table table) => SetHashtable(table);

    protected override void Describe(RecordKeys keys)
    {
        keys.Require("char", "message", "hideprev");
        Character = keys.Choice("char", Character);
        Message = keys.Text("message", Message);
        HidePreviousMessages = keys.Bool("hideprev", HidePreviousMessages);
        ZoomDescription = keys.Nested("camera", ZoomDescription,
            table => new MapPanZoomDescription().FromHashtable(table), camera => camera.ToHashtable());
        if (!keys.IsWriting || About != "") About = keys.Text("about", About);
    }
}
