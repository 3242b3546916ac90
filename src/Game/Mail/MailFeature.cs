/*
 * Registers the mail window with a factory that passes it the town's node.
 */
using SparkVale.Engine;

namespace SparkVale.Game.Mail;

public sealed class MailFeature : IFeature
{
    public void Install(Main game) => DialogsManager.Register("MailWindow", () => new MailsWindow(game.Town.Node));
}
