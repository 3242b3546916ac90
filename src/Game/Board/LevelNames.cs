using SparkVale.Engine;
using SparkVale.MatchGame;

namespace SparkVale.Game.Board;

/// <summary>Events and night rounds count from 1 again, so theirs are stages: "Level 1" would look like a story begun anew.</summary>
static class LevelNames
{
    public static string Name(this LoadMatch3Game level) => Terms.Text(IsStage(level) ? "ui_m3_stage" : "level_x", level.Number);
    public static string Won(this LoadMatch3Game level) => Terms.Text(IsStage(level) ? "ui_m3_stage_won" : "ui_m3_level_won", level.Number);

    static bool IsStage(LoadMatch3Game level) => level.QuestType is QuestType.GameEvent or QuestType.Finisher;
}
