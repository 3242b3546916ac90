/*
 * Gives shop tests a game that runs on the desktop's store and posters, and steps for walking
 * through its windows. The constructor makes the test its own analytics port, so reports land in
 * Events. A test may add ports with Use, then calls Begin, and goes on with AwaitWindow, Close and
 * Order, which wait for their window before they click.
 */
using SparkVale.Engine;
using SparkVale.Foundation;
using SparkVale.Game.Offers;
using SparkVale.Game.Player;
using SparkVale.Game.Shops;
using SparkVale.Game.Social;

namespace SparkVale.Game.Tests.Shops;

/// <summary>A game with the desktop's store and posters, whose analytics are written down.</summary>
public abstract class ShopTest : PlayedGame, IAnalytics
{
    protected ShopTest()
    {
        OwnPorts = ports => ports with { Analytics = this };
        this.UseDesktopShops();
    }

    protected List<string> Events { get; } = [];

    protected static GameState Me => State.Player;

    /// <summary>
    /// Quotes are stripped so that a test can search for plain text such as
    /// AppPurchaseSKU:coins_2600.
    /// </summary>
    void IAnalytics.ReportEvent(string name, Table parameters) => Events.Add(name + Json.Write(parameters).Replace("\"", ""));
    void IAnalytics.ReportError(string name, string stackTrace) { }
    void IAnalytics.TrackAttribution(string name, Table values) { }

    protected void Use(Func<Ports, Ports> own)
    {
        // The old function is kept in a local, since reading OwnPorts inside the lambda would call
        // itself without end. It runs first, so the new ports win.
        var earlier = OwnPorts;
        OwnPorts = ports => own(earlier(ports));
    }

    /// <summary>Starts without the starter pack's greeting.</summary>
    protected void Begin(Profile? profile = null)
    {
        if (profile == null) Start();
        else Start(profile);
        StarterPackController.Instance.Stop();
        DialogsManager.DestroyAllWindows();
        WaitUntil(() => IsTownAtRest);
    }

    /// <summary>Waits until this window is the only one.</summary>
    protected void AwaitWindow(string name) => WaitUntil(() => DialogsManager.Names.Where(DialogsManager.IsWindowActive).SequenceEqual([name]),
        () => $"{name} is not the only window", patience: 8);

    protected void Close(string name)
    {
        AwaitWindow(name);
        Click(DialogsManager.GetWindowFSMUI(name).CloseKey!);
    }

    /// <summary>Clicks on an offer of the open coin shop.</summary>
    protected void Order(string product)
    {
        AwaitWindow(CoinsUI.WindowName);
        Click(DialogsManager.Get<CoinsUI>().Items.Single(item => item.Model.inAppPurchaseSKU == product).AcceptButton);
    }
}
