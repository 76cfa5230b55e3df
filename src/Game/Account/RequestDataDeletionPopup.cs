namespace Zimoweave;

/// <summary>Lets the player ask the server to delete everything that it keeps about them.</summary>
public sealed class RequestDataDeletionPopup : DataPopup
{
    protected override Node Build() => new PopupCard(Text.Misc("delete_data")) { Children = Questions };

    protected override Node[] Ask() =>
    [
        new PlaceWindow(360, Pose.Sorry) { StaysSmall = true },
        new Words(Text.Misc("delete_data_question")),
        new BigButton(Text.Misc("delete_data_no"), Keep) { Name = "keep" },
        new QuietButton(Text.Misc("delete_data_yes"), () => Start(Send())) { Name = "send" },
    ];

    /// <summary>Cancels the deletion on the server, too, because another device may have requested it.</summary>
    private void Keep()
    {
        var web = WebServiceController.Instance;
        web.Request(web.RequestDataDeletion(0));
        Close();
    }

    private Steps Send()
    {
        yield return Start(ServerTalk.Wait(web => web.RequestDataDeletion(1)));
        if (Player.DeleteFlag != 1)
        {
            Notice.Say(Text.Misc("no_answer"), "offline");             // nothing has changed; the player can try again
            yield break;
        }
        SettingsPopup.Show(PopupType.DataDeletionRequested);
        Close();
    }
}
