/*
 * Offers a way on when the player is stuck, and otherwise ends the game. Paying with coins or
 * watching a video both go through the continue offer, which rewinds the game; the popup then
 * closes on the rewind event and runs the action it was opened with. Giving up ends the game and
 * closes without using that action. The score label at the end is shared with the pause popup.
 */
namespace Zimoweave;

/// <summary>
/// Opens when no shape in the tray fits any more. For coins, or now and then for a video, the player can continue with
/// three single blocks, which always fit.
/// </summary>
public sealed class ZimodokuLevelFailedPopup : PopupBase<Action>
{
    private const string AnalyticsPlace = "zimodoku_level_failed_popup";
    private const float PictureHeight = 440;

    /// <summary>
    /// The callback receives how the player paid and how many coins; the video button passes "ad"
    /// and 0.
    /// </summary>
    private readonly ContinueOffer offer = new("outOfLives", hasHelp: false,
        (payment, coins) => Game.RewindGame(payment, coins, "outOfLives"));

    private static ZimodokuEventController Event => EventsManager.Get<ZimodokuEventController>();

    public ZimodokuLevelFailedPopup() => canBeClosed = false;
    protected override bool IsCostly => true;

    protected override void AfterOnSnow(object? param)
    {
        base.AfterOnSnow(param);
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_EndLevelFail);
        // Closing hangs on the rewind event and not on a button, so coins and video share one way
        // out.
        Listen(GameManager.OnGameRewind, _ => CloseAnd(Param));
    }

    protected override Node Build()
    {
        // With 0 or less there is no next prize to aim for, and the text names no number.
        int missingPoints = Event.PointsForNextReward;
        string points = Palette.Highlight(Numbers.Format(missingPoints));
        var ad = AdsController.Instance.GetAdPlacement<AdZimodokuRewind>();
        return new PopupCard(Text.LiveOps("zimodoku_no_room"), closes: false)
        {
            Width = 960, Ribbon = { Tone = Tone.Red }, Offset = new(0, 60),  // leaves room for the coins above
            Children =
            [
                new PictureWindow(PictureHeight, new HamsterPicture(HamsterMood.Sad,
                    (BlockKind.Star, -260), (BlockKind.Ring, 0), (BlockKind.Heart, 260))) { StaysSmall = true },
                new ZimodokuGameScore(),
                new PopupText(missingPoints > 0 ? Text.LiveOps("zimodoku_level_complete_desc", ("NUMBER", points))
                    : Text.LiveOps("zimodoku_level_no_more_moves")),
                offer.MakeButton(),
                .. When(ad != null && Event.CanContinueForVideoAd, () => new AdButton(ad, AnalyticsPlace,
                    () => offer.ContinueLevel("ad", 0),
                    () => DebugLogger.Log(LoggingTopic.Ads, "Ad free life failed to show"))
                {
                    IsOffered = !AdsController.UsesCountryLimits,
                }),
                new QuietButton(Text.Misc("give_up"), GiveUp) { Name = "quit" },
            ],
        };
    }

    /// <summary>
    /// The back key counts as giving up, so the game is ended and not left running behind a closed
    /// popup.
    /// </summary>
    public override void BackButtonClose() => GiveUp();

    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy) PopupManager.Instance.DisableBackButton(5);  // seconds until the back key works again
        base.Close(shouldDestroy);
    }

    private void GiveUp()
    {
        Event.EndGame("no_moves");
        Close();
    }
}

/// <summary>The points of the running game.</summary>
public sealed class ZimodokuGameScore : Label
{
    /// <summary>
    /// The text is put together once, here, so a label that is already open does not follow later
    /// changes of the score.
    /// </summary>
    public ZimodokuGameScore() : base($"<icon=candy> {Palette.Highlight(Numbers.Format(Game.levelStats.score))}") =>
        FontSize = 90;
}
