public sealed class FreeGiftTests : EventTest
{
    private static FreeGiftEventController Gift => Event<FreeGiftEventController>();

    private Newtonsoft.Json.Linq.JObject Roller(int version) => Config(version, 5, new
    {
        giftRewards = new[] { new { type = (int)Consumable.BoosterPaint, amount = 2 } },
    });

    /// <summary>A new player has no use for a roller yet. Two quick taps are one.</summary>
    [Fact]
    public void A_gift_is_taken_once_by_those_who_come_in_time()
    {
        int Shovels() => Wallet.Get(Consumable.BoosterShovel);
        int before = Shovels();
        Announce(EventName.FreeGift, Roller(1));
        PopupManager.Instance.ShowPopupNow(PopupType.FreeGift);
        Host.Run(1);
        var claim = App.Root.Find<BigButton>("claim")!;
        claim.OnTap!();
        claim.OnTap!();
        Assert.Equal(before, Shovels());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Reward), 3));
        Gift.Claim();
        Assert.Equal((before + 2, EventState.Unavailable), (Shovels(), Gift.State));

        Announce(EventName.FreeGift, Roller(1));
        Assert.False(Gift.isEventActive);
        Announce(EventName.FreeGift, Roller(2));
        Assert.True(Gift.isEventActive);
        Pass(TimeSpan.FromHours(6));
        Gift.Claim();
        Assert.Equal((before + 2, true, false), (Shovels(), Gift.PlayerData.ended, Gift.isEventActive));
    }
}
