/// <summary>
/// Plays the free gift event through its popup and its controller, and compares the stock of
/// shovels before and after. A run begins when a configuration is announced. The popup is then
/// opened, and the host must run for a while before taps and the unwrapping take effect. A claimed
/// run is over, and only a higher version opens the event again.
/// </summary>
public sealed class FreeGiftTests : EventTestBase
{
    private static FreeGiftEventController Gift => Event<FreeGiftEventController>();

    private Newtonsoft.Json.Linq.JObject RollerConfig(int version) => Config(version, 5, new
    {
        giftRewards = new[] { new { type = (int)Consumable.BoosterPaint, amount = 2 } },
    });

    /// <summary>
    /// A new player can't use a roller yet, and gets shovels in its place. Two quick taps claim only one gift.
    /// </summary>
    [Fact]
    public void A_gift_can_be_claimed_only_once_and_only_before_the_event_ends()
    {
        int Shovels() => Wallet.Get(Consumable.BoosterShovel);
        int before = Shovels();
        Announce(EventName.FreeGift, RollerConfig(1));
        PopupManager.Instance.ShowPopupNow(PopupType.FreeGift);
        Host.Run(1);
        var claim = App.Root.Find<BigButton>("claim")!;
        claim.OnTap!();
        claim.OnTap!();
        // The taps only start the unwrapping. The shovels are paid later, so the stock is still
        // the old one here.
        Assert.Equal(before, Shovels());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Reward), 3));
        // A third claim, made after the payment, must add nothing to the two shovels.
        Gift.Claim();
        Assert.Equal((before + 2, EventState.Unavailable), (Shovels(), Gift.State));

        PopupManager.Instance.HideAllPopups();
        Announce(EventName.FreeGift, RollerConfig(1));
        Assert.False(Gift.isEventActive);
        Announce(EventName.FreeGift, RollerConfig(2));
        Assert.True(Gift.isEventActive);
        // The run lasts 5 hours, so at 6 hours this claim pays nothing and closes version 2.
        AdvanceTime(TimeSpan.FromHours(6));
        Gift.Claim();
        Assert.Equal((before + 2, true, false), (Shovels(), Gift.PlayerData.ended, Gift.isEventActive));
    }

    /// <summary>The event's time runs out while the gift lies on the screen, or while it is being unwrapped.</summary>
    [Theory, InlineData(0, true), InlineData(.1f, true), InlineData(1.3f, true), InlineData(0, false)]
    public void A_gift_on_the_screen_can_still_be_claimed_after_the_event_has_ended(float secondsUnwrapping,
        bool isClaimed)
    {
        int before = Wallet.Get(Consumable.BoosterShovel);
        Announce(EventName.FreeGift, RollerConfig(1));
        PopupManager.Instance.ShowPopupNow(PopupType.FreeGift);
        Host.Run(1);
        void Tap() => Host.Tap(App.Root.Find<BigButton>("claim")!);
        // With 0 seconds the gift stays wrapped while its time runs out, and is tapped or closed
        // further down.
        if (secondsUnwrapping > 0) Tap();
        Host.Run(secondsUnwrapping);
        Now = Now.AddHours(6);
        Host.Run(secondsUnwrapping > 0 ? .1f : 4);
        // The next run is announced before the old gift is settled, and must not take its place
        // yet.
        Announce(EventName.FreeGift, RollerConfig(2));
        if (secondsUnwrapping == 0 && isClaimed) Tap();
        else if (!isClaimed) PopupManager.Instance.ClosePopupByType(PopupType.FreeGift);
        Host.Run(4);
        Assert.Equal(before + (isClaimed ? 2 : 0), Wallet.Get(Consumable.BoosterShovel));
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        Gift.UpdateRun();
        Assert.Equal((2, EventState.InProgress), (Gift.PlayerData.version, Gift.State));
    }
}
