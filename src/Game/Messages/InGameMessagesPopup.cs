using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>The letters that wait. A tap opens one, and then it is read to its end.</summary>
public sealed class InGameMessagesPopup : PopupBase
{
    private const int MostAtOnce = 6;
    private PopupCard mailbox = null!;

    private static MessagePlayerData Inbox => Player.MessagePlayerSave;

    protected override Node Build() => mailbox = new PopupCard(Text.Misc("mail"))
    {
        Children =
        [
            new PlaceWindow(430, new Icon("open-mailbox-with-raised-flag", 320)),
            .. Inbox.GetActiveMessages.Take(MostAtOnce)
                .Select(letter => new MessageRow(letter, () => ShowMessage(letter))),
        ],
    };

    private void ShowMessage(MessageData letter)
    {
        Inbox.ClaimMessageReward(letter);
        canBeClosed = false;
        closeButton = null;
        mailbox.Remove();
        Add(new InGameMessage(letter, Close));
    }

    public override void BackButtonClose() { }

    protected override void OnLeave() => Inbox.MarkSeen();

    private sealed class NewDot : Box
    {
        public NewDot()
        {
            (Width, Height, Radius, Fill) = (40, 40, 20, Palette.Paper);
            (Anchor, Pivot, Offset, Touchable) = (Place.TopRight, Place.Center, new(-10, 10), false);
            Add(new Box { Width = 28, Height = 28, Radius = 14, Fill = Palette.Coral });
        }
    }

    private sealed class MessageRow : ZimoButton
    {
        public MessageRow(MessageData letter, Action open)
        {
            (Width, Height, Radius, Fill) = (Length.Fill, 168, 44, Palette.Mist);
            (Padding, Layout) = (new(22, 0, 30, 0), Layout.Row(26));
            Children =
            [
                new Portrait(letter.Sender ?? Portrait.Zimo, letter.Sender == null ? Palette.Grape : Palette.Leaf, 128)
                {
                    Children = [.. When(Inbox.IsNew(letter), () => new NewDot())],
                },
                new Label(letter.Title)
                {
                    Width = Length.Fill, FontSize = 50, Align = TextAlignment.Left, Plain = true,
                },
                .. When(letter.Rewards is { Count: > 0 }, () => new Icon("wrapped-gift", 76)),
            ];
            SetOnClickEvent(open);
        }
    }
}
