/*
 * Offers more seconds through ContinueOffer, or the way out of a timed level. Both ways store
 * their next step in whenGone and then close the popup: GiveTime stores the caller's rewindAction,
 * BackButtonClose the opening of TimedLevelQuit. The game isn't ended here.
 */
namespace Zimoweave;

/// <param name="rewindAction">Gives the bought seconds.</param>
public sealed record TimeIsUpParam(Action rewindAction);

/// <summary>The time of a timed level has run out: a little more of it, or the end.</summary>
public sealed class TimeIsUpPopup : PopupBase<TimeIsUpParam>
{
    private readonly ContinueOffer offer;

    /// <summary>
    /// The offer is created here and not at its field, because a field initializer can't refer to
    /// the instance method GiveTime.
    /// </summary>
    public TimeIsUpPopup() =>
        (offer, canBeClosed) = (new ContinueOffer("timeOut", firstLevelsAreFree: false, GiveTime), false);

    protected override Node Build() => new PopupCard(Text.Misc("time_is_up"), closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            new Icon("alarm-clock", 320),
            new Words(Text.Misc("more_time", ("seconds", ConfigVariables.AddRewindsSecondsOnTimeLoss))),
            offer.Button(),
            new QuietButton(Text.Misc("give_up"), BackButtonClose),
        ],
    };

    /// <summary>
    /// Called by the offer with what was paid. It counts and reports the continue at once, but
    /// leaves the seconds to whenGone, which has to be set before Close.
    /// </summary>
    private void GiveTime(string currencyUsed, int goldSpent)
    {
        var game = GameManager.Instance;
        game.CountContinue(currencyUsed);
        new ExtraLifeEvent(currencyUsed, "timeOut", "Timed", goldSpent, "time", game.GetPopupSpecInfo()).Send();
        whenGone = Param.rewindAction;
        Close(true);
    }

    /// <summary>
    /// Serves the "give up" button too, so both ways out behave alike.
    /// </summary>
    public override void BackButtonClose()
    {
        whenGone = () => PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelQuit, true);
        Close(true);
    }
}
