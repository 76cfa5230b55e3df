namespace Zimoweave;

/// <summary>
/// The base class of popups about lost lives. It has the offer to continue, and lets the new heart fly to its place in
/// the HUD, however it was paid.
/// </summary>
public abstract class LostLifePopup : PopupBase<LevelFailedParam>
{
    public readonly ContinueOffer offer;
    protected readonly Zimo zimo = new(360, ZimoPose.Sorry) { Anchor = Place.BottomLeft, Offset = new(24, -20) };
    private readonly Node continueButtonSlot = new();

    /// <summary>True from the moment when the player gets a new life, and Zimo cheers.</summary>
    protected bool HasNewLife { get; private set; }

    protected static AdFreeLife? FreeLifeAd => AdsController.Instance.GetAdPlacement<AdFreeLife>();

    protected LostLifePopup(ContinueOffer offer)
    {
        this.offer = offer;
        canBeClosed = false;
    }

    protected override bool IsCostly => true;

    /// <summary>
    /// The title and the question. The endless game has its own, because there the heart may be lost by running out of
    /// time.
    /// </summary>
    protected static (string Title, string Offer) Texts => Game.IsEndlessMode
        ? (Text.Misc("nonstop_go_on"), Text.Misc("nonstop_new_heart"))
        : (Text.Misc("out_of_lives"), Text.Misc("go_on_with_a_life"));

    protected override void AfterOnSnow(object? param)
    {
        base.AfterOnSnow(param);
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(Game.Mode.FailSound);
        Listen(GameManager.OnGameRewind, _ => Start(GiveLife()));
    }

    /// <summary>Creates a picture of Zimo beside a large heart.</summary>
    protected Node MakeHeartPicture(string icon) =>
        new SceneryWindow(480, zimo, new StandingIcon(icon, 300) { Offset = new(130, 0) }) { ContentScale = 1.1f };

    /// <summary>
    /// Creates the button that continues the level. This is done again when the player returns from the shop, because
    /// the player may have enough coins now.
    /// </summary>
    protected Node MakeContinueButton()
    {
        continueButtonSlot.ReplaceChildren(AddTimeBadge(offer.MakeButton()));
        return continueButtonSlot;
    }

    /// <summary>Creates the button that gives a heart for watching a video.</summary>
    protected BigButton MakeAdButton()
    {
        var button = new AdButton(FreeLifeAd, "level_failed_popup", () => offer.ContinueLevel("ad", 0),
            () => DebugLogger.Log(LoggingTopic.Ads, "Ad free life failed to show"))
        {
            IsOffered = true,
        };
        return AddTimeBadge(button);
    }

    /// <summary>The seconds that a heart also brings in a timed level; 0 in others.</summary>
    protected int ExtraSeconds => Param.isTimedLevel ? Game.timedLevelObject?.SecondsForLife ?? 0 : 0;

    private BigButton AddTimeBadge(BigButton button) =>
        ExtraSeconds > 0 ? TimeButtonCornerWidget.AddTo(button, ExtraSeconds) : button;

    protected override void OnFocus()
    {
        if (continueButtonSlot.IsInTree) MakeContinueButton();
    }

    /// <summary>
    /// Shows that the player has got a life: the streaks are safe again, and the new heart flies to its place. Then the
    /// popup closes.
    /// </summary>
    protected Steps GiveLife()
    {
        using var inputBlock = BlockInput("a life comes back");
        using var fast = new FastForward(this);
        HasNewLife = true;
        zimo.TakePose(ZimoPose.Cheer);
        if (StakesRow.RestoreStreaks(this)) yield return Wait.Seconds(.5f);
        var heart = Add(new Icon("red-heart", 300) { Scale = 0, OverlayOrder = ScreenLayers.FlyingItem });
        // After a video, the heart comes from the prize that was shown there.
        var startOffset = ToLocal(AdsController.Instance.GetRewardSource(this).Center) - ActualSize / 2;
        yield return heart.Tween(.35f, t =>
        {
            heart.Scale = t;
            heart.Translation = startOffset * (1 - t);
        }, Ease.Back(2.2f));
        yield return heart.Tween(.15f, t => heart.Scale = 1 - .8f * t, Ease.In);  // down to the size in which it flies
        bool hasLanded = false;
        heart.Opacity = 0;
        WalletFlights.Instance.Send(Consumable.Life, heart, Param.heartTarget, () => hasLanded = true);
        yield return Wait.Until(() => hasLanded);
        Param.onGetLifeAction?.Invoke();
        Close(true);
    }

    /// <summary>
    /// Handles the back key like the button that declines the offer. But from a timed level, it leads to the map
    /// without another question.
    /// </summary>
    public override void BackButtonClose()
    {
        if (!Param.isTimedLevel)
        {
            Decline();
            return;
        }
        Game.levelStats.failReason = "life";
        Game.LeaveLostLevel();
        Close(true);
    }

    /// <summary>Called when the player doesn't want to continue the level.</summary>
    protected void Decline()
    {
        if (Param.isTimedLevel)
        {
            PopupManager.Instance.ShowPopupLater(PopupType.TimedLevelQuit, new TimedLevelQuitParam(timeIsUp: false));
            Close(true);
            return;
        }
        Game.levelStats.failReason = "life";
        if (Game.IsEndlessMode)
        {
            PopupManager.Instance.DisableBackButton(5);
            PopupManager.Instance.ShowPopupLater(PopupType.EndlessGameLevelEndScreen);
            Game.EndGame(false);
        }
        else GiveUp();
        Close(true);
    }

    /// <summary>
    /// Called when the player gives up a level of the campaign. Timed levels and the endless game end in other ways.
    /// </summary>
    protected abstract void GiveUp();
}
