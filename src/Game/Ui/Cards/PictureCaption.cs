namespace Zimoweave;

/// <summary>
/// The words about the picture of a card. If the card is too high for the window, the picture gets smaller and stands
/// at the left of these words, so that everything else needn't shrink so much.
/// </summary>
public sealed class PictureCaption : Node
{
    internal static readonly Vector2 PictureSize = new(360, 400);
    /// <summary>How far the picture sticks out over the card's padding.</summary>
    internal const float PictureOverhang = 30;
    private const float PictureMargin = 24;

    private bool hasPicture;

    public PictureCaption(float gap, params Node[] words)
    {
        Width = Length.Fill;
        Layout = Layout.Column(gap);
        Children = words;
    }

    /// <summary>Makes room for the picture at the left, where the words may have several lines.</summary>
    internal bool HasPicture
    {
        set
        {
            if (hasPicture == value) return;
            hasPicture = value;
            Padding = new(value ? PictureSize.X - PictureOverhang + PictureMargin : 0, 0, 0, 0);
            foreach (var label in Children.OfType<Label>()) label.MaxLines = value ? 0 : 1;
        }
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        var size = base.MeasureContent(available);
        if (hasPicture) size.Y = MathF.Max(size.Y, PictureSize.Y);
        return size;
    }
}
