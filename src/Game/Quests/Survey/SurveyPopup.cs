/*
 * Offers the survey in two steps: a map button opens the popup, and the popup's button opens the
 * web page. Both rely on SurveyController, which holds the current survey and decides whether it
 * is available.
 */
namespace Zimoweave;

/// <summary>Invites the player to a survey.</summary>
public sealed class SurveyPopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("survey_title"))
    {
        Children =
        [
            new SceneryWindow(460,
                new Icon("thought-balloon", 230) { Anchor = Place.TopRight, Offset = new(-140, 30) },
                new Icon("sparkling-heart", 96) { Anchor = Place.TopRight, Offset = new(-206, 84) },
                new Zimo(340, ZimoPose.Look) { Offset = new(-60, 36) }),
            new PopupText(Text.Misc("survey_text")),
            new BigButton(Text.Misc("survey_take"), OpenSurvey) { Name = "take" },
        ],
    };

    private void OpenSurvey()
    {
        // This also clears the current survey, so CheckActive returns false from then on and the
        // map button can hide.
        SurveyController.Instance.StartSurvey();
        Close();
    }
}

/// <summary>The button on the map that opens the survey. It is visible while there is one.</summary>
public sealed class SurveyIcon() : RoundButton("clipboard", OpenSurveyPopup, 100)
{
    protected override void OnEnter()
    {
        _ = new UiPopupInteraction(this, away: -500);
        Active = SurveyController.Instance.CheckActive();
        // With &= a change of focus can hide the button but not bring it back; only OnEnter sets
        // it afresh.
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => Active &= SurveyController.Instance.CheckActive());
    }

    private static void OpenSurveyPopup()
    {
        // Checks again on the tap, because the connection, for example, may have gone since the
        // button appeared.
        if (SurveyController.Instance.CheckActive()) PopupManager.Instance.ShowPopupNow(PopupType.Survey);
    }
}
