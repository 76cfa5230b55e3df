namespace Zimoweave;

/// <summary>
/// Asks for a rating in the store. A player who doesn't like the game can tell support what is wrong.
/// </summary>
public sealed class RateUsPopup : PopupBase
{
    /// <summary>How much later the question comes again if the player has declined.</summary>
    private static readonly TimeSpan pauseAfterDecline = TimeSpan.FromDays(3);
    private readonly Icon[] stars = [.. Enumerable.Range(0, 5).Select(_ => new Icon("star", 130) { Scale = 0 })];

    private static MyPlayerSave Settings => Player.Settings;

    protected override void AfterOnSnow(object? param) => SaveShownTime(Util.DateNow);

    /// <summary>Saves when the question was shown. A time in the future delays the next question.</summary>
    private static void SaveShownTime(DateTime time)
    {
        Settings.lastTimeRateUsShown = time;
        Settings.Save();
    }

    protected override Node Build()
    {
        var starsButton = new ZimoButton { Layout = Layout.Row(14), Children = stars, IsCostly = true };
        starsButton.SetOnClickEvent(RateAndReview);  // a tap on a star means that the player wants to rate
        return new PopupCard(Text.Misc("rate_us"))
        {
            Padding = new(60, 150, 60, 64),
            Children =
            [
                new SceneryWindow(360, ZimoPose.Cheer),
                starsButton,
                new Label(Text.Misc("rate_us_description")) { FontSize = 54, MaxLines = 3 },
                // protected from accidental presses, because it leads out of the game
                new BigButton(Text.Misc("rate"), RateAndReview) { IsCostly = true },
                new QuietButton(Text.Misc("rate_us_decline"), Decline),
            ],
        };
    }

    protected override void OnArrived() => PlayAnimation(ShowStars);

    private Steps ShowStars()
    {
        foreach (var star in stars)
        {
            star.GrowIn(.4f, overshoot: 3);
            yield return Wait.Seconds(.12f);
        }
    }

    private void RateAndReview()
    {
        Util.OpenURL(GameConstants.urlStorePage);
        Settings.hasRated = true;
        Settings.Save();
        WebServiceController.Instance.Request(
            WebServiceController.Instance.SavePlayerSettings(nameof(MyPlayerSave.hasRated)));
        Close();
    }

    private void Decline()
    {
        SupportDeskManager.Instance.ShowConversation();
        SaveShownTime(Util.DateNow + pauseAfterDecline);
        Close();
    }
}
