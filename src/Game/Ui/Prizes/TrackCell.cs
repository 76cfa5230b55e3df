/*
 * Shows a short caption on a rounded cell, coloured by its progress. PrizeTrack makes one for each
 * stop and sets Look whenever its Reached changes; Caption and Look may change independently.
 */
namespace Zimoweave;

/// <summary>
/// PrizeTrack compares a stop's index with the whole part of Reached: at 2.5, stops 0 and 1 are
/// Done, 2 is Next and the rest are Ahead.
/// </summary>
internal enum TrackLook { Ahead, Next, Done }

/// <summary>The cell of a stop, which looks like a level's cell on the map. It gets wider with its text.</summary>
internal sealed class TrackCell : Box
{
    public const float Side = 62;
    private readonly Label captionLabel;

    public TrackCell(string caption)
    {
        Height = Side;
        Touchable = false;
        captionLabel = Add(new Label { FontSize = 36, Weight = 800 });
        Caption = caption;
    }

    public string Caption
    {
        set
        {
            captionLabel.Text = value;
            // Up to two characters keep the cell square, so "10" is 62 wide, while "100" makes it
            // fit the text. The text must not be null.
            Width = value.Length > 2 ? Length.Fit : Side;
            Padding = value.Length > 2 ? new(16, 0, 16, 6) : new(4, 0, 4, 6);
        }
    }

    public TrackLook Look
    {
        get;
        set
        {
            // An animated track assigns a look to each cell in every step. Without this return,
            // the cells would pulse all the time.
            if (field == value) return;
            field = value;
            (captionLabel.Colour, captionLabel.OutlineColour, captionLabel.OutlineWidth) = value switch
            {
                TrackLook.Done => (Palette.Paper, Tone.Blue.Rim, 4),
                TrackLook.Next => (Palette.Paper, Tone.Warm.Rim, 5),
                _ => (Palette.Soft, default(Color), 0),
            };
            Repaint();
            if (IsVisible) Pulse(.35f, growth: .2f);
        }
    }

    protected override object? PaintKey => Look;
    protected override void Paint(Pen pen)
    {
        var (face, edge) = Look switch
        {
            TrackLook.Done => (Palette.Cell, new Color(0xFF2A62C4)),
            TrackLook.Next => (Tone.Warm.Face, Tone.Warm.Edge),
            _ => (Palette.Glass, new Color(0xFFB4C5E4)),
        };
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 18, edge);
        // The face ends 7 above the bottom, which leaves the edge visible there.
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y - 7), 18, face);
    }
}
