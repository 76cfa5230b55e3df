using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// Lists the letters that are waiting. A tap opens one. After that, only the button of the letter closes the popup.
/// </summary>
public sealed class InGameMessagesPopup : PopupBase
{
    private const float RowHeight = 168, Gap = 20;
    /// <summary>The number of visible rows. Half a row shows that there are more.</summary>
    private const float MaxRows = 5.5f;

    private static MessagePlayerData Inbox => Player.MessagePlayerSave;
    protected override ZimoInteraction ReopenAfterSync =>
        new InteractionShowAgain(PopupType.InGameMessages, () => Inbox.GetActiveMessages.Any());

    protected override Node Build()
    {
        MessageRow[] rows = [.. Inbox.GetActiveMessages.Select(MakeRow)];
        return new PopupCard(Text.Misc("mail"))
        {
            Children =
            [
                new SceneryWindow(430, new StandingIcon("open-mailbox-with-raised-flag", 320)),
                new Scroll
                {
                    Width = Length.Fill, Height = Math.Min(rows.Length, MaxRows) * (RowHeight + Gap) - Gap,
                    Children = [new Node { Width = Length.Fill, Layout = Layout.Column(Gap), Children = rows }],
                },
            ],
        };
    }

    private MessageRow MakeRow(MessageData letter) => new(letter, () => RunWhenSynced(() => ShowMessage(letter)));

    private void ShowMessage(MessageData letter)
    {
        Inbox.ClaimMessageReward(letter);
        canBeClosed = false;
        closeButton = null;
        popuper.fillsScreen = false;  // in a wide window, the map darkens while the mailbox's scene fades out
        foreach (var node in Children) node.FadeAway();
        Add(new InGameMessage(letter, Close)).FadeIn(.15f);
    }

    /// <summary>The back key does nothing while a letter is open: only the letter's own button closes it.</summary>
    public override void BackButtonClose() { }

    private sealed class MessageRow : ZimoButton
    {
        public MessageRow(MessageData letter, Action open)
        {
            Width = Length.Fill;
            Height = RowHeight;
            Radius = 44;
            Fill = Palette.Mist;
            Padding = new(22, 0, 30, 0);
            Layout = Layout.Row(26);
            Children =
            [
                new Portrait(letter.Sender ?? Portrait.Zimo, letter.Sender == null ? Palette.Grape : Palette.Leaf, 128),
                new Label(letter.Title)
                {
                    Width = Length.Fill, FontSize = 50, Align = TextAlignment.Left, IsPlainText = true,
                },
                .. When(letter.Rewards is { Count: > 0 }, () => new Icon("wrapped-gift", 76)),
            ];
            SetOnClickEvent(open);
            IsDefault = true;
        }
    }
}
