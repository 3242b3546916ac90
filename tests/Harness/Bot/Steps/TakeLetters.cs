using SparkVale.Engine;
using SparkVale.Game.Hud;
using SparkVale.Game.Player;

namespace SparkVale.Harness;

/// <summary>Opens the letter box, and takes what lies in it. A life waits there until one is missing.</summary>
public sealed class TakeLetters : IBotStep
{
    public bool Act(PlayerBot bot) => DialogsManager.IsWindowActive("MailWindow") ? bot.TryPress("ui_take")
        : bot.Game.IsTownAtRest && State.Player.GameMails.Mails.Any(IsWanted) && bot.IsLeftAlone() && bot.TryPress(bot.Game.Game.Hud[HudPlace.Mails].Button);

    static bool IsWanted(GameMails.Mail letter) => letter.Type != GameMails.MailType.AddedLife || !State.Player.EnergyState.IsEnergyFull;
}
