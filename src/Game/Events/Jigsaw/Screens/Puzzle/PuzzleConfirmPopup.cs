/*
 * Puts a veil and a card with two buttons over the screen, and picks the card's text from what the
 * player still holds. Both buttons end the question through Refuse; the confirm button then also
 * runs the callback that the caller passed in. Refuse acts only while IsOpen is true, so the
 * node's Touchable flag is what tells an open question from an answered one.
 */
namespace Zimoweave;

/// <summary>Asks a player who leaves whether Zimo is to place everything that is left in the tray.</summary>
public sealed class PuzzleConfirmPopup : Node, ISmallQuestion
{
    public PuzzleConfirmPopup(Action confirm)
    {
        Size = Length.Fill;
        BlocksTouches = true;
        Order = 10;
        bool hasPieces = EventsManager.Get<JigsawEventController>().PlayerData.piecesForPlacement.Count > 0;
        bool hasJokers = EventsManager.Get<JigsawEventController>().HasJoker;
        // Both values are read once, so the text doesn't follow later changes. Without pieces, the
        // joker text is used whatever hasJokers says.
        string textKey = (hasPieces, hasJokers) switch
        {
            (true, true) => "jigsaw_leaving_confirm_pieces_and_joker",
            (true, false) => "jigsaw_leaving_confirm",
            _ => "jigsaw_leaving_confirm_joker",
        };
        Children =
        [
            new Box { Size = Length.Fill, Fill = Palette.Veil },
            new PopupCard(Text.LiveOps("jigsaw_leaving"), closes: false)
            {
                CardColours = EventsManager.Get<JigsawEventController>().CardColours,
                Children =
                [
                    new SceneryWindow(330, ZimoPose.Point) { StaysSmall = true }, new PopupText(Text.LiveOps(textKey)),
                    new BigButton(Text.LiveOps("jigsaw_place_all"), () =>
                    {
                        // Closes first, so that the question is already on its way out when the
                        // callback runs.
                        Refuse();
                        confirm();
                    }) { Name = "confirm", Width = 700 },
                    new QuietButton(Text.LiveOps("jigsaw_keep_looking"), Refuse) { Name = "back" },
                ],
            },
        ];
    }

    /// <summary>True until the player has answered. After that, the question only fades out.</summary>
    public bool IsOpen => Touchable;

    public void Refuse()
    {
        if (IsOpen) FadeAway();
    }

    protected override void OnShow()
    {
        ToolTipBubble.Dismiss();  // the bubbles belong to something below
        SpeechBubbleManager.ForceHideBubble();
        FadeIn(.2f);
        Find<Card>()!.PopIn();
    }
}
