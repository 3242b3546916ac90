using System.Numerics;
using SparkVale.Engine;
using SparkVale.TownMap;
using SparkVale.Tutorials;
using static SparkVale.Desires.CharacterLocationDesire;

namespace SparkVale.Desires;

/// <summary>One line in the window of a to-do list: picture, text, count, and a button that shows the next object in town.</summary>
public sealed class CharacterLocationDesireTaskItem
{
    const float Gap = 3, IconX = 56, TextX = 112, CountFromRight = 226, KeyFromRight = 96, KeyWidth = 156;

    static readonly SKRect iconBox = Kit.Around(72, 66);

    readonly Node row, icon, picture;
    readonly float height;
    readonly BuildingsGroupToRestorateDescription line;
    readonly Map map;

    /// <param name="row">Its origin is the upper left of the line's space.</param>
    public CharacterLocationDesireTaskItem(Node row, SKSize size, BuildingsGroupToRestorateDescription line, Map map, DesireWindow window)
    {
        this.row = row;
        height = size.Height;
        this.line = line;
        this.map = map;
        var entries = line.PossibleBuildings;
        float middle = height / 2;
        row.Fill(line.IsComplete ? "ui/row-chosen" : "ui/row", Gap, Gap, size.Width - 2 * Gap, height - 2 * Gap);
        icon = row.Add(new Node("icon", IconX, middle));
        picture = icon.Add(new Node("picture"));
        if (entries.Count > 0 && map.Content.FindObject(entries[0].BuildingId) is { } kind) picture.Add(new MapObjectIcon(kind, 1, iconBox));
        row.Ink(line.PhraseLocalizationId, TextX, middle, size: 23, size.Width - CountFromRight - TextX - 50, SKTextAlign.Left, lines: 2);
        var count = Words.Plain($"{entries.Sum(entry => (long)entry.CurrentProgress)}/{entries.Sum(entry => (long)entry.CountInLocation)}");
        row.Ink(count, size.Width - CountFromRight, middle, size: 27, room: 84).Weight = Weight.Black;
        if (line.IsComplete) row.Put("icon/done-40", size.Width - KeyFromRight, middle, size: 1.3f);
        else ShowDecorationButton = row.Key(size.Width - KeyFromRight, middle, KeyWidth, "ui_todo_show", ShowNext, Tone.Amber, isSmall: true);

        void ShowNext()
        {
            if (GetUnrepairedBuildingInOpenLocation() is not { } next) return;
            Tutorial.Trigger(Tutorial.Signal.TODOWindowClosed);
            window.ShowDecoration(next);
        }
    }

    /// <summary>Null when the line is complete.</summary>
    public UISimpleButton? ShowDecorationButton { get; }

    /// <summary>For a tutorial to point at; null when the line is complete.</summary>
    public Node? GetProgressButton() => ShowDecorationButton?.Node;

    /// <summary>Switches its button on or off.</summary>
    public void DisableButton(bool active) => ShowDecorationButton?.AttachedButton.interactable = active;

    /// <summary>The first identifier that is still short of its count; empty when the line is complete.</summary>
    public string GetBrokenDecoration() => line.PossibleBuildings.Find(entry => !entry.IsComplete)?.BuildingId ?? "";

    /// <summary>The map object that its button shows.</summary>
    public MapObject? GetUnrepairedBuildingInOpenLocation() => map.Objects.FindExistingObjectInOpenLocations(GetBrokenDecoration());

    /// <summary>Fits a picture that sits badly in its box.</summary>
    public void SetIconPosition(float scale, Vector2 position) => (picture.Scale, picture.Position) = (new(scale), position);

    /// <summary>How much of the line is in sight, from 0 to 1.</summary>
    public float GetShownPartSize(float scrollHeight, float scrollPosition) =>
        Math.Clamp(Math.Min(row.Position.Y + height - scrollPosition, scrollHeight + scrollPosition - row.Position.Y) / height, 0, 1);

    /// <summary>The picture shrinks as the line leaves the list, and is gone when half of it has.</summary>
    public void ScaleIconOnMovement(float shownPart) => icon.Scale = new(Math.Clamp((shownPart - 0.5f) * 2, 0, 1));
}
