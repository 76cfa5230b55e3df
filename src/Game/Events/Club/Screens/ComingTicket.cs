/*
 * Lays the name and opening level of a locked ticket over a faded ticket. The controller must
 * already have its bundle.
 */
namespace Zimoweave;

/// <summary>A ticket to look forward to: it is still pale, and says when it opens.</summary>
public sealed class ComingTicket : Node
{
    public ComingTicket(ZimoClubBundleController of)
    {
        var ticket = of.Bundle!;
        // At least one stub is shown, even without refills. Only the paper is faded: the text is
        // its sibling, not its child, and so stays strong.
        var paper = new ClubTicket(of.Design, Math.Max(1, ticket.Refills)) { Opacity = .5f };
        // The text names the level after RequiredLevel: 9 is shown as 10.
        string opens = Text.Misc("unlocks_at_level_number", ("NUMBER", ticket.RequiredLevel + 1));
        (Width, Height) = (paper.Width, paper.Height);
        Children =
        [
            paper,
            new Node
            {
                Anchor = Place.TopLeft, Offset = paper.Words.Offset, Width = paper.Words.Width,
                Height = paper.Words.Height, Layout = Layout.Column(16),
                Children =
                [
                    Line(new Label(Text.LiveOps(ticket.Name)) { FontSize = 50, Weight = 800 }),
                    Line(new Icon("locked", 76), new Label(opens) { FontSize = 44 }),
                ],
            },
        ];
    }

    private static Node Line(params Node[] what) =>
        new() { Anchor = Place.Left, Layout = Layout.Row(14), Children = what };
}
