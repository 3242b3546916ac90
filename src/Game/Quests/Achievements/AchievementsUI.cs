/*
 * Builds the whole page in OnOpening: the statuses are brought up to date, then each achievement
 * that has levels gets a row in a scrolling list. Row asks the manager how many levels are reached
 * and draws the texts, progress and prize of the next one. The numbers are taken once, so an open
 * window does not follow later changes.
 */
using SparkVale.Engine;

namespace SparkVale.Quests;

/// <summary>The achievements, each with its stars and how far it is to the next one. Its button in the HUD is hidden.</summary>
public sealed class AchievementsUI(GameAchievementManager achievements) : GameWindow
{
    public const string WindowName = "AchievementsWindow";

    /// <summary>Within a row, from its upper left.</summary>
    const float RowHeight = 92, RowsApart = 98, IconX = 48, TextX = 96, TextRoom = 290, TitleLine = 30, InfoLine = 62;
    const float StarsX = 478, StarsApart = 30, PrizeX = 590;

    static readonly SKRect frame = new(254, 84, 1026, 650), rows = new(300, 150, 950, 610), scrollBar = new(962, 156, 976, 604);
    static readonly SKRect bar = new(400, 52, 556, 78);

    protected override void OnOpening()
    {
        Page.Clear();
        Frame(frame, "ui_achievements_title");
        // Games, wins and steps are counted without a status update, so a level they have reached
        // would otherwise still be drawn as open.
        achievements.UpdateStatus();
        var list = Page.List(rows);
        Page.ScrollBar(list, scrollBar);
        // Row would index level -1 of an empty achievement.
        foreach (var achievement in achievements.Config.List.Where(achievement => !achievement.IsEmpty))
            Row(list.Add(new Node(achievement.Id), RowsApart), achievement);
    }

    void Row(Node row, GameAchievement achievement)
    {
        int reached = achievements.Reached(achievement), count = achievement.Levels.Count;
        // With 3 of 3 reached the index stays at 2, the last level.
        var next = achievement.Levels[Math.Min(reached, count - 1)];
        // Reached levels outlast the buildings they counted, so a finished achievement shows its
        // full count, not the present one.
        int progress = reached == count ? next.Count : Math.Min(next.Count, achievements.Progress(achievement));
        row.Fill(reached == count ? "ui/row-chosen" : "ui/row", 0, 0, rows.Width, RowHeight);
        if (achievement.IconId != "") row.Put(achievement.IconId, IconX, RowHeight / 2);
        row.Ink(achievement.TitleId, TextX, TitleLine, size: 21, TextRoom, SKTextAlign.Left, Kit.Heading);
        row.Ink(next.InfoId, TextX, InfoLine, size: 17, TextRoom, SKTextAlign.Left, lines: 2);
        // Centred on StarsX: three stars stand at 448, 478 and 508.
        for (int star = 0; star < count; star++)
            row.Put(star < reached ? "icon/star" : "icon/star-slot", StarsX + (star - (count - 1) / 2f) * StarsApart, TitleLine, size: 0.42f);
        row.Bar(bar, () => progress / (float)Math.Max(1, next.Count), words: Words.Plain($"{progress} / {next.Count}"));
        row.Put("icon/coin-40", PrizeX + 12, TitleLine + 4);
        row.Ink(Words.Plain($"{next.Prize}"), PrizeX + 12, InfoLine + 6, size: 20, room: 60).Weight = Weight.Black;
        if (reached == count) row.Put("icon/done-40", PrizeX + 26, TitleLine + 16, size: 0.7f);
    }
}
