namespace Zimoweave;

/// <param name="rewindAction">Gives the seconds that the player has bought.</param>
public sealed record TimeIsUpParam(Action rewindAction);

/// <summary>Opens when the time of a timed level has run out, and offers some more.</summary>
public sealed class TimeIsUpPopup : PopupBase<TimeIsUpParam>
{
    private readonly ContinueOffer offer;
    private readonly StakesInTurn stakes = new();
    private readonly Node continueButtonSlot = new();

    private static AdFreeTime? FreeTimeAd => AdsController.Instance.GetAdPlacement<AdFreeTime>();

    public TimeIsUpPopup()
    {
        offer = new ContinueOffer("timeOut", hasHelp: false, GiveTime);
        canBeClosed = false;
    }

    protected override bool IsCostly => true;

    protected override void AfterOnSnow(object? param)
    {
        base.AfterOnSnow(param);
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(Game.Mode.FailSound);
    }

    protected override Node Build() => new PopupCard(Text.Misc("time_is_up"), closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            new SceneryWindow(440, new StandingIcon("alarm-clock", 320)),
            new PopupText(Text.Misc("more_time", ("seconds", ConfigVariables.AddRewindsSecondsOnTimeLoss))),
            stakes,
            MakeContinueButton(),
            .. When(FreeTimeAd?.CanBeShown(Game.gameID) == true, MakeAdButton),
            new QuietButton(Text.Misc("give_up"), BackButtonClose),
        ],
    };

    /// <summary>
    /// Creates the button that continues the level. This is done again when the player returns from another popup,
    /// because the player may have a free life now.
    /// </summary>
    private Node MakeContinueButton()
    {
        continueButtonSlot.ReplaceChildren(AddTimeBadge(offer.MakeButton()));
        return continueButtonSlot;
    }

    protected override void OnFocus() => MakeContinueButton();

    /// <summary>Creates the button that gives some seconds for watching a video.</summary>
    private BigButton MakeAdButton()
    {
        var button = new AdButton(FreeTimeAd, "time_is_up_popup", () => offer.ContinueLevel("ad", 0),
            () => DebugLogger.Log(LoggingTopic.Ads, "Ad extra time failed to show"))
        {
            IsOffered = true,
        };
        return AddTimeBadge(button);
    }

    private static BigButton AddTimeBadge(BigButton button) =>
        TimeButtonCornerWidget.AddTo(button, ConfigVariables.AddRewindsSecondsOnTimeLoss);

    private void GiveTime(string currencyUsed, int goldSpent)
    {
        // Except after a video, analytics expects two events: one as for a life, and one for the time.
        if (currencyUsed != "ad") Send("outOfLives", "life");
        Send("timeOut", "time");
        AudienceEvents.Instance.OnRevive(currencyUsed, goldSpent);
        Game.CountContinue(currencyUsed);
        CloseAnd(Param.rewindAction);

        void Send(string placement, string type) =>
            new ExtraLifeEvent(currencyUsed, placement, "Timed", goldSpent, type, Game.GetPopupSpecInfo()).Send();
    }

    public override void BackButtonClose()
    {
        var param = new TimedLevelQuitParam(timeIsUp: true);
        CloseAnd(() => PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelQuit, param));
    }
}
