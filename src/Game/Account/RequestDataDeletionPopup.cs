namespace Zimoweave;

/// <summary>Lets the player ask the server to delete everything that it keeps about them.</summary>
public sealed class RequestDataDeletionPopup : DataPopup
{
    protected override Node Build() => new PopupCard(Text.Misc("delete_data")) { Children = CardContent };

    protected override Node[] MakeQuestion() =>
    [
        new SceneryWindow(360, ZimoPose.Sorry) { StaysSmall = true },
        new PopupText(Text.Misc("delete_data_question")),
        new BigButton(Text.Misc("delete_data_no"), CancelDeletion) { Name = "keep" },
        new QuietButton(Text.Misc("delete_data_yes"), () => Start(Send())) { Name = "send" },
    ];

    /// <summary>Cancels the deletion on the server, too, because another device may have requested it.</summary>
    private void CancelDeletion()
    {
        var web = WebServiceController.Instance;
        web.Request(web.RequestDataDeletion(0));
        Close();
    }

    private Steps Send()
    {
        yield return Start(BlockingRequest.Run(web => web.RequestDataDeletion(1)));
        if (Player.DeleteFlag != 1)
        {
            Notice.Show(Text.Misc("no_answer"), "offline");  // nothing has changed; the player can try again
            yield break;
        }
        SettingsPopup.Show(PopupType.DataDeletionRequested);
        Close();
    }
}
