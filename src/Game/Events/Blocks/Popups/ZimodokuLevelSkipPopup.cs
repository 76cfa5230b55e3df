namespace Zimoweave;

/// <summary>
/// Asks whether the player really wants to skip the free game, which won't be offered again. The button "keep" leads
/// to the map, and the game is offered again before the next level. The button "skip" gives the game up and starts the
/// level. The close button leads back to the offer.
/// </summary>
public sealed class ZimodokuLevelSkipPopup : PopupBase
{
    private const float PictureHeight = 560;

    protected override Node Build()
    {
        var card = new PopupCard(Text.Misc("are_you_sure"))
        {
            Width = 960, CardColours = EventsManager.Get<ZimodokuEventController>().CardColours,
            Children =
            [
                new PictureWindow(PictureHeight, new HamsterPicture(HamsterMood.Worried,
                    (BlockKind.Heart, -250), (BlockKind.Ring, 240))),
                new PopupText(Text.LiveOps("zimodoku_skip")),
                new BigButton(Text.LiveOps("zimodoku_keep"), Close) { Name = "keep" },
                new QuietButton(Text.LiveOps("zimodoku_play_level"), Skip) { Name = "skip" },
            ],
        };
        card.Find<ZimoButton>("close")!.SetOnClickEvent(() =>
            CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuLevelPlay)));
        return card;
    }

    private void Skip()
    {
        EventsManager.Get<ZimodokuEventController>().FreeAttemptUsed();
        PlayNextLevel();
    }
}
