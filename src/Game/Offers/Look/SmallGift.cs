namespace Zimoweave;

/// <summary>A small picture of a reward with its amount, used where several lie side by side.</summary>
public sealed class SmallGift : Node
{
    public SmallGift(Reward reward, float size)
    {
        (string icon, string text) = reward.GetIconAndText();
        Width = size;
        Height = size * 1.14f;
        Touchable = false;
        Children =
        [
            reward.MakePicture(size * .76f, Palette.Paper) is { } picture ? MakeFrame(picture, size * .92f)
                : new Icon(icon, size * .9f) { Anchor = Place.Top },
            .. When(text != "", () => new Box
            {
                Anchor = Place.Bottom, Height = size * .36f, Radius = size * .13f, Fill = Palette.Glass, Shadow = 7,
                ShadowColour = Palette.Shade, Padding = new(size * .1f, size * .02f, size * .1f, 0),
                Children = [new Label(text) { FontSize = size * .31f, Weight = 800 }],
            }),
        ];
    }

    private static Box MakeFrame(Node picture, float size) => new()
    {
        Anchor = Place.Top, Width = size, Height = size, Radius = size * .2f, Fill = Palette.Paper, Shadow = 9,
        ShadowColour = Palette.Shade, Children = [picture],
    };
}
