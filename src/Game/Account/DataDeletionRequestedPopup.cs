namespace Zimoweave;

/// <summary>
/// Tells the player that their data will be deleted, and how much time is left to cancel that. Until it is decided, the
/// player cannot play.
/// </summary>
public sealed class DataDeletionRequestedPopup : DataPopup
{
    private Label timerText = new();

    public DataDeletionRequestedPopup() => canBeClosed = false;

    protected override Node Build() =>
        new PopupCard(Text.Misc("deletion_title"), closes: false) { Children = CardContent };

    protected override Node[] MakeQuestion() =>
    [
        new SceneryWindow(340, ZimoPose.Farewell) { StaysSmall = true },
        new PopupText(Text.Misc("deletion_text")),
        new Tray
        {
            Height = 170, Layout = Layout.Row(20), Children =
            [
                new Icon("hourglass-not-done", 100),
                timerText = new Label(timerText.Text) { FontSize = 96, Weight = 800 },  // Rebuild keeps the text
            ],
        },
        new BigButton(Text.Misc("deletion_cancel"), () => Start(CancelDeletion())) { Name = "cancel", IsCostly = true },
        new QuietButton(Text.Misc("leave"), Util.QuitGame) { Name = "leave" },
    ];

    protected override void OnShow()
    {
        base.OnShow();
        this.CountDownTo(Player.TimeUntilDeleted, show: left => timerText.Text = Util.TimeSpanToString(left),
            clock: () => Util.DateUtcNow);
    }

    /// <summary>Quits the game without a decision. The popup opens again at the next start.</summary>
    public override void BackButtonClose() => Util.QuitGame();

    private Steps CancelDeletion()
    {
        yield return Start(BlockingRequest.Run(web => web.RequestDataDeletion(0)));
        if (Player.DeleteFlag != 1) Close();
        else if (!Util.IsInternetEnabled) Rebuild();
        else Notice.Show(Text.Misc("no_answer"), "offline");
    }
}
