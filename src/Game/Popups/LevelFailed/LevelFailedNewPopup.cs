namespace Zimoweave;

/// <summary>
/// Another version of the popup about lost lives, with nothing but the offer to continue. A player who declines is
/// asked once more.
/// </summary>
public sealed class LevelFailedNewPopup() : LostLifePopup(new ContinueOffer("outOfLives", hasHelp: false))
{
    protected override Node Build() => new PopupCard(Texts.Title, closes: false)
    {
        Ribbon = { Tone = Tone.Red },
        Children =
        [
            MakeHeartPicture("broken-heart"),
            new PopupText(Texts.Offer),
            MakeContinueButton(),
            .. When(FreeLifeAd is { } ad && ad.CanBeShown(Game.gameID) && ad.ChanceCheck(), MakeAdButton),
            new QuietButton(Text.Misc("no_thanks"), Decline),
        ],
    };

    protected override void GiveUp() => PopupManager.Instance.ShowPopupLater(PopupType.LevelFailedConfirm, Param);
}
