namespace Zimoweave;

/// <summary>
/// Offers a free game of the block puzzle to a player who is about to start a level. It opens before each level until
/// the player has answered, so it has no close button. Only the back key puts it off.
/// </summary>
public sealed class ZimodokuLevelPlayPopup : PopupBase
{
    private const float PictureHeight = 600;

    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    protected override Node Build()
    {
        var play = new BigButton(Text.Misc("play"), () => RunWhenSynced(Play)) { Name = "play" };
        play.Add(new ButtonCornerWidget()).SetWidgetManually(Consumable.ZimodokuJello, 0);
        return new PopupCard(Text.LiveOps("zimodoku_title"), closes: false)
        {
            Width = 960, CardColours = Event.CardColours,
            Children =
            [
                new PictureWindow(PictureHeight, new HamsterPicture(HamsterMood.Eating,
                    (BlockKind.Heart, -290), (BlockKind.Ring, 180), (BlockKind.Star, 300))),
                new PopupText(Text.LiveOps("zimodoku_free_game")),
                play,
                new QuietButton(Text.Misc("no_thanks"), Skip) { Name = "skip" },
            ],
        };
    }

    /// <summary>
    /// Starts the free game. If the event's time has run out meanwhile, the player goes on to whatever else is due, or
    /// to the level.
    /// </summary>
    private void Play() => CloseAnd(() =>
    {
        if (Event.HaveZimodokuFreeAttempt) Event.StartRun("zimodoku_level_play_popup");
        else PlayLevelButtonUi.PlayNextLevel();
    });

    private void Skip() => CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuLevelSkip));
}
