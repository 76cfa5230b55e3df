namespace Zimoweave;

/// <summary>In the place of a board that can't be asked for: Zimo tries with its feelers, but no.</summary>
public sealed class NoConnection : Node
{
    public NoConnection()
    {
        (Layout, Padding) = (Layout.Column(26), new(0, 20, 0, 20));
        Children =
        [
            new Node
            {
                Width = 420, Height = 420,
                Children = [new Zimo(400, Pose.Sorry), new Icon("wireless", 96) { Anchor = Place.Top, Opacity = .5f }],
            },
            new Words(Text.Misc("no_internet")) { Width = 640 },
        ];
    }
}
