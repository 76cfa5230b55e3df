namespace Zimoweave;

/// <summary>
/// What all popups about lost lives share: the offer to go on, and the heart that mends and flies back to its place
/// when it is taken, whoever paid for it.
/// </summary>
public abstract class LostLifePopup : PopupBase<LevelFailedParam>
{
    public readonly ContinueOffer offer;
    protected readonly Zimo zimo = new(360, Pose.Sorry) { Anchor = Place.BottomLeft, Offset = new(24, -20) };
    private readonly Node slot = new();

    protected static AdFreeLife? FreeLife => AdsController.Instance.GetAdPlacement<AdFreeLife>();

    protected LostLifePopup(ContinueOffer offer) => (this.offer, canBeClosed) = (offer, false);

    protected override bool IsCostly => true;

    /// <summary>On the board without an end the time may have taken it.</summary>
    protected static (string Title, string Offer) Says => Game.IsEndlessMode
        ? (Text.Misc("nonstop_go_on"), Text.Misc("nonstop_new_heart"))
        : (Text.Misc("out_of_lives"), Text.Misc("go_on_with_a_life"));

    protected override void AfterOnSnow(object? param)
    {
        base.AfterOnSnow(param);
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(Game.Mode.FailSound);
        Listen(GameManager.OnGameRewind, _ => Start(GiveLife()));
    }

    /// <summary>Zimo beside a large heart.</summary>
    protected Node Hearts(string icon) =>
        new PlaceWindow(480, zimo, new Icon(icon, 300) { Offset = new(130, 0) }) { Grows = 1.1f };

    /// <summary>The button that goes on. It is made anew when the player comes back from the shop.</summary>
    protected Node Continue()
    {
        slot.Refill(Timed(offer.Button()));
        return slot;
    }

    /// <summary>The button that gives a heart for a film.</summary>
    protected BigButton WatchAd() => Timed(new AdButton(FreeLife, "level_failed_popup", () => offer.GoOn("ad", 0),
        () => DebugLogger.Log(LoggingTopic.Ads, "Ad free life failed to show")) { IsOffered = true });

    /// <summary>Against the clock a heart brings seconds, too.</summary>
    private BigButton Timed(BigButton button) => Param.isTimedLevel
        ? TimeButtonCornerWidget.On(button, ConfigVariables.AddRewindSecondsOnLivesLoss) : button;

    protected override void OnFocus()
    {
        if (slot.InTree) Continue();
    }

    /// <summary>
    /// What was at stake stands again, and the heart mends and flies to its place; then the board is free again.
    /// </summary>
    protected Steps GiveLife()
    {
        using var quiet = BlockInput("a life comes back");
        using var haste = new Haste(this);
        zimo.Take(Pose.Cheer);
        if (StakesRow.Restore(this)) yield return Wait.Seconds(.5f);
        var heart = Add(new Icon("red-heart", 300) { Scale = 0, Lift = Layers.Flight });
        var way = ToLocal(AdsController.Instance.TakePrize(this).Center) - Extent / 2;      // if a film has paid it
        yield return heart.Tween(.35f, t => (heart.Scale, heart.Shift) = (t, way * (1 - t)), Ease.Back(2.2f));
        yield return Wait.Seconds(.15f);
        bool landed = false;
        heart.Opacity = 0;
        Flights.Instance.Send(Consumable.Life, heart, Param.heartTarget, () => landed = true);
        yield return Wait.Until(() => landed);
        Param.onGetLifeAction?.Invoke();
        Close(true);
    }

    /// <summary>From a timed level the back key leads to the map without a question.</summary>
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

    /// <summary>The player doesn't want to go on.</summary>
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

    /// <summary>What comes after a level of the campaign.</summary>
    protected abstract void GiveUp();
}
