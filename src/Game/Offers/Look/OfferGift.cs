namespace Zimoweave;

/// <summary>A reward as it stands on a table, with a label that shows the amount.</summary>
public sealed class OfferGift : Node
{
    /// <summary>The height of the label, which hangs below the edge on which the reward stands.</summary>
    public const float LabelHeight = 66;

    public OfferGift(Reward reward, float size)
    {
        (string icon, string text) = reward.GetIconAndText();
        var look = reward.MakePicture(size * .64f, Palette.Paper);
        Node thing = look != null ? SmallGift.MakeFrame(look, size * .78f)
            : new Icon(icon, size * .92f) { Anchor = Place.Top };
        thing.Offset = new(0, size * (look == null ? .05f : .15f));
        Width = size;
        Height = size + LabelHeight;
        Touchable = false;
        Children =
        [
            new GroundShadow { Width = size, Height = size * .2f, Anchor = Place.Top, Offset = new(0, size * .85f) },
            thing,
            .. When(text != "", () => new Node  // a long amount may be wider than the reward
            {
                Width = size * 1.5f, Anchor = Place.Bottom, Children = [new GiftLabel(text, size > 180 ? 50 : 44)],
            }),
        ];
    }

    private sealed class GroundShadow : ClayPicture
    {
        protected override void Paint(ClayPen c) => c.Blur(
            Outlines.Oval(ActualSize.X / 2, ActualSize.Y / 2, ActualSize.X * .36f, ActualSize.Y * .34f),
            ActualSize.Y * .16f, Light.Noon.Shade.Fade(.42f));
    }
}
