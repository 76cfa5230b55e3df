namespace Zimoweave;

/// <summary>
/// Opens when the last life is lost. Zimo is sorry and points at the picture, of which perhaps only little is missing.
/// The player may continue, or give up and try again.
/// </summary>
public sealed class LevelFailedPopup() : LostLifePopup(new ContinueOffer("outOfLives"))
{
    /// <summary>
    /// The space above the card, for the counters. If much is at stake the card is scaled down to fit below it.
    /// </summary>
    private const float SpaceAboveCard = 200;

    private readonly StakesInTurn stakes = new();
    private PictureWindow pictureWindow = null!;
    private Node frame = null!;

    protected override Node Build()
    {
        var picture = new UnfinishedPicture(Game.tileManager?.loadedLevel ?? Game.CurrentModel!, Game.tileManager);
        bool hasNextLayer = Game.tileManager?.HasNextLayer == true;  // then many more cells follow
        bool isNearlyDone = picture.IsNearlyDone && !Game.IsEndlessMode && !hasNextLayer;
        bool tellsCellsLeft = isNearlyDone && picture.CellsLeft > 0;  // 0 if the last cell was a mistake
        var failOffer = FailOffer.Make(GiveBoughtLife, () => Start(GiveLife()));
        float pictureSize = 480;
        if (Card.MaxScale == 1)
        {
            // The card can't grow, so the picture makes space for the other parts.
            if (failOffer != null) pictureSize -= 100;
            if (!stakes.IsEmpty) pictureSize -= 100;
        }
        zimo.Size = Math.Min(360, pictureSize + 40);  // leaves space for Zimo's feelers
        frame = new PictureFrame(pictureSize, picture);
        string title = isNearlyDone ? Text.Misc("so_close") : Texts.Title;
        string message = tellsCellsLeft ? DescribeCellsLeft(picture.CellsLeft) : Texts.Offer;
        // Fewer seconds stand only on the button, because many languages have other words for small numbers.
        bool namesSeconds = Param.isTimedLevel && ExtraSeconds == ConfigVariables.AddRewindSecondsOnLivesLoss;
        return new PopupCard(title, closes: false)
        {
            Ribbon = { Tone = Tone.Red }, VerticalMargin = SpaceAboveCard,
            Layout = Layout.Column(30), Padding = new(60, 130, 60, 50), Offset = new(0, 60),
            Children =
            [
                pictureWindow = new SceneryWindow(pictureSize + 80, frame, zimo)
                {
                    Hangs = true, ContentScale = 1.2f,
                },
                .. When(tellsCellsLeft || !namesSeconds, () => new Label(message)
                {
                    FontSize = 64, Weight = 800, MaxLines = 0, Width = 840,
                }),
                .. When(namesSeconds, () => new PopupText(
                    Text.Features("timed_level_rewind_life", ("seconds", ExtraSeconds)))),
                stakes,
                MakeContinueButton(),
                .. When(ShouldOfferAd(), MakeAdButton),
                .. When(failOffer != null, () => failOffer!),
                new QuietButton(Text.Misc("give_up"), OnGiveUpTap),
            ],
        };
    }

    private static string DescribeCellsLeft(int count) =>
        Text.Misc(count == 1 ? "cell_left" : "cells_left", ("count", Palette.Highlight(count.ToString())));

    /// <summary>
    /// Ends the level. If the player hasn't seen everything that would be lost, the popup shows the rest instead.
    /// </summary>
    private void OnGiveUpTap()
    {
        if (!Param.isTimedLevel && stakes.ShowNext()) return;
        Decline();
    }

    /// <summary>
    /// Puts Zimo on the ground in front of the picture. If there is enough space, the picture hangs higher.
    /// </summary>
    protected override void OnArranged()
    {
        frame.Offset = pictureWindow.IsBesideText ? new(112, 0) : new(90, 0);
        zimo.Offset = pictureWindow.IsBesideText ? new(58, 90) : new(24, -20);
    }

    /// <summary>Gives the life that was bought with an offer. It doesn't raise the price of the next one.</summary>
    private void GiveBoughtLife()
    {
        AudioManager.Instance.PlayMusic(Game.Mode.Music);
        Game.ReviveLife();
        if (Game.Mode.RefillsBoard) Game.StartNextLine();
        Game.tileManager?.TryCreateRegularSnapshot();
    }

    /// <summary>Decides, partly by chance, whether the player may get a life for a video.</summary>
    private static bool ShouldOfferAd()
    {
        if (FreeLifeAd is not { } ad || !ad.CanBeShown(Game.gameID)) return false;
        if (Game.GetLevelRewindAmount() >= 1) return false;
        if (ConfigVariables.AdForExtraLifeKilled && Game.levelStats.extraLivesPaid > 0) return false;
        return ad.ChanceCheck();
    }

    protected override void OnArrived() => PlayAnimation(BreakHeart);

    /// <summary>Shows a heart that breaks. It is over the picture, so that the text can be read meanwhile.</summary>
    private Steps BreakHeart()
    {
        var heart = Add(new Icon("red-heart", 300) { OverlayOrder = ScreenLayers.FlyingItem, Touchable = false });
        heart.Offset = ToLocal(frame.Center) - ActualSize / 2;
        yield return heart.GrowIn(.2f, overshoot: 2);
        heart.IconName = "broken-heart";
        yield return heart.Shake(.35f, angle: .15f);
        yield return heart.Tween(.25f, t =>
        {
            heart.Opacity = 1 - t;
            heart.Translation = new(0, 120 * t);
        }, Ease.In);
        heart.Remove();
    }

    protected override void OnShow() => Start(PointAtPicture());

    private Steps PointAtPicture()
    {
        yield return Wait.Seconds(2.2f);
        if (!HasNewLife) zimo.TakePose(ZimoPose.Point);
    }

    protected override void GiveUp() => LoseLevel();

    /// <summary>Ends the level as lost, and then asks whether the player wants to try again.</summary>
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
