/*
 * Fills the testers' pages with buttons that open offer popups, start test runs or pass sample
 * chain offers to TestRuns.Tell. Each action runs when its button is pressed, so the samples'
 * dates are counted from that moment.
 */
namespace Zimoweave;

/// <summary>Offers that begin at once, and samples of them.</summary>
public sealed class OfferTesters : TestersRows
{
    private static DateTime Yesterday => Util.DateNow.AddDays(-1);
    private static DateTime Tomorrow => Util.DateNow.AddDays(1);

    public override void Fill(TestersPages pages)
    {
        var page = pages.LiveOps;
        page.Button(18, "Show Bigger Better", () => Open(PopupType.BiggerBetter));
        page.Button(41, "Start Bogof offer", TestRuns.Start<BuyOneGetOneFree>, stays: true);
        page.Button(42, "Start Holiday offer", () => { }, stays: true);
        page.Button(43, "Start Chain offer", TestRuns.Start<ChainOffer>, stays: true);
        page.Button(50, "Show Holiday Offer", () => Open(PopupType.HolidayOffer));

        pages.Dev.Button(1, "Log chain offer",
            () => TestRuns.Tell(TestRuns.Sample<ChainOffer>(17, Yesterday, Tomorrow), "ChainOffer: "), stays: true);
        // Differs from button 1 in two ways: the dates are cut to midnight, and the items come
        // from the player's event configuration, which must contain "chainoffer_default".
        pages.Dev.Button(70, "Log chain offer", () =>
        {
            var sample = TestRuns.Sample<ChainOffer>(17, Yesterday.Date, Tomorrow.Date);
            sample.items = Player.EventConfigData.ChainOfferConfigs!["chainoffer_default"].items;
            TestRuns.Tell(sample, "ChainOffer: ");
        }, stays: true);
    }
}
