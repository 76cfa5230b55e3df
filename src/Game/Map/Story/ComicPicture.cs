/*
 * Stacks the drawn stage above its caption on a rounded paper card; the stage fills the height
 * that the caption leaves.
 */
namespace Zimoweave;

/// <summary>A picture of the story, with its words below.</summary>
public sealed class ComicPicture : Box
{
    public ComicPicture(ComicFrame frame)
    {
        Size = Length.Fill;
        Radius = 44;
        Fill = Palette.Paper;
        Shadow = 18;
        Padding = 18;
        Layout = Layout.Column(10);
        Children =
        [
            new Node
            {
                // The mask comes after the stage to lie on top of it, in the card's own colour.
                Size = Length.Fill,
                Children = [new ComicStage(frame), new CornerMask(32, Palette.Paper)],
            },
            new Label(Text.Chapters(frame.text)) { FontSize = 46, MaxLines = 2, Width = Length.Fill },
        ];
    }
}
