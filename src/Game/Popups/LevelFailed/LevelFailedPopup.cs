namespace Zimoweave;

/// <summary>
/// The last life is gone. Zimo is sorry, sees how little is missing, and points at it. One may go on, or give up and
/// try again.
/// </summary>
public sealed class LevelFailedPopup() : LostLifePopup(new ContinueOffer("outOfLives"))
{
    private const float BelowCounters = 400;

    private readonly StakesInTurn stakes = new();
    private PopupCard card = null!;

    protected override Node Build()
    {
        var picture = new NearlyDonePicture(Game.tileManager?.loadedLevel ?? Game.CurrentModel!, Game.tileManager);
        bool isClose = picture.IsNearlyDone && !Game.IsEndlessMode;
        var help = FailOffer.Make(TakeBoughtLife);
        float size = 480 - (help == null ? 0 : 100) - (stakes.IsEmpty ? 0 : 100);
        string left = Palette.Strong(picture.Left.ToString());
        return card = new PopupCard(isClose ? Text.Misc("so_close") : Says.Title, closes: false)
        {
            Ribbon = { Tone = Tone.Red },
            Layout = Layout.Column(30), Padding = new(60, 130, 60, 50), Offset = new(0, 60),
            Children =
            [
                new PlaceWindow(size + 80, new Framed(size, picture) { Offset = new(90, 0) }, zimo),
                .. When(isClose || !Param.isTimedLevel, () => new Label(
                    !isClose ? Says.Offer
                    : Text.Misc(picture.Left == 1 ? "cell_left" : "cells_left", ("count", left)))
                {
                    FontSize = 64, Weight = 800, Lines = 0, Width = 840,
                }),
                .. When(Param.isTimedLevel, () => new Words(Text.Features("timed_level_rewind_life",
                    ("seconds", ConfigVariables.AddRewindSecondsOnLivesLoss)))),
                stakes,
                Continue(),
                .. When(MayWatch,
                    () => new AdButton(FreeLife, "level_failed_popup", () => offer.GoOn("ad", 0)) { IsOffered = true }),
                .. When(help != null, () => help!),
                new QuietButton(Text.Misc("give_up"), () => { if (Param.isTimedLevel || !stakes.Dismiss()) Decline(); }),
            ],
        };
    }

    /// <summary>Where much is at stake it is as small as the room below the counters asks.</summary>
    protected override void OnArranged() =>
        card.Scale = Math.Min(1, (Extent.Y - BelowCounters) / Math.Max(1, card.Extent.Y));

    /// <summary>It came with an offer, and makes going on no dearer.</summary>
    private void TakeBoughtLife()
    {
        Game.ReviveLife();
        Game.tileManager?.TryCreateRegularSnapshot();
        Start(GiveLife());
    }

    private bool MayWatch => FreeLife is { } ad && ad.CanBeShown(Game.gameID)
        && Game.GetLevelRewindAmount() < 1
        && !(ConfigVariables.AdForExtraLifeKilled && Game.levelStats.extraLivesPaid > 0) && ad.ChanceCheck();

    protected override void OnShow() => Start(TakeHeart());

    private Steps TakeHeart()
    {
        yield return Wait.Seconds(2.2f);
        zimo.Take(Pose.Point);
    }

    protected override void GiveUp() => LoseLevel();

    /// <summary>Ends the level as lost; then the player may try again.</summary>
    internal static void LoseLevel()
    {
        Game.EndGame(false);
        if (AdsController.Instance.RegisterFailedLevel())
            AdsController.Instance.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelFailed,
                ShowReplayQuitPopup);
        else ShowReplayQuitPopup();
    }

    private static void ShowReplayQuitPopup() => PopupManager.Instance.ShowPopupLater(PopupType.GamePause,
        new GamePauseParam(openedFromLevelFailed: true),
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, "ReplayQuit"));
}
