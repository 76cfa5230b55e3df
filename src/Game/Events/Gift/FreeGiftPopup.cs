namespace Zimoweave;

/// <summary>
/// Shows the free gift, which hangs on balloons. Zimo sleeps on it, and wakes up when the player takes it.
/// </summary>
public sealed class FreeGiftPopup : PopupBase
{
    private readonly FlyingGift flyingGift = new();

    private static FreeGiftEventController Event => EventsManager.Get<FreeGiftEventController>();

    protected override Node Build() => new PopupCard(Text.Misc("birthday_gift"))
    {
        Width = 960,
        Children =
        [
            new PictureWindow(700, flyingGift),
            new TileRows(Event.Gifts.Select(reward => new RewardIcon().Setup(reward)), maxPerRow: 3),
            new BigButton(Text.Misc("claim"), () => RunWhenSynced(() => Start(Unwrap()))) { Name = "claim" },
        ],
    };

    /// <summary>When the popup closes, checks the event, because its time may have run out meanwhile.</summary>
    protected override void AfterOnSnow(object? param) => whenClosed = Event.UpdateRun;

    private Steps Unwrap()
    {
        using (BlockInput("gift")) yield return flyingGift.Start(flyingGift.Wake());
        Event.Unwrap();
        Close();
    }
}
