using SparkVale.Quests;
using SparkVale.TownMap;
using SparkVale.TownMap.Signs;

namespace SparkVale.Citizens;

/// <summary>The speech of the goddess, who is a map object.</summary>
public sealed class GoddessTalk(Town town) : Speaker(town, CitizenName.Goddess)
{
    /// <summary>Null until she stands: her first level is a heap of rocks.</summary>
    public MapObject? Building => Town.Map.Objects.FindExistingObject("goddess") is { CurrentLevel.Level: > 0 } statue ? statue : null;

    protected override SignPost? Post => Building?.Huds;
    protected override float Foot => Building is { } statue ? Town.BoxOf(statue).Bottom : 0;

    public override void OnClick()
    {
        if (AreTalksAllowed) SayNextPhrase();
    }
}
