using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Who goes now, goes without the prize.</summary>
internal sealed class LeaveCard : Node
{
    public Action<bool>? Answered;

    public LeaveCard(string prize, string amount)
    {
        (Width, Height, Solid) = (Length.Fill, Length.Fill, true);
        var lost = new RewardTile(prize, amount)
        {
            Children = [new Icon("cross-mark", 96) { Loose = true, Anchor = Place.TopRight,
                Offset = V(34, -30) }],
        };
        Children =
        [
            new Box { Width = Length.Fill, Height = Length.Fill, Fill = Palette.Veil },
            new Card
            {
                Width = 780, Padding = new(50, 70, 50, 46), Layout = Layout.Column(40),
                Children =
                [
                    lost,
                    new BigButton(Text.Misc("keep_watching"), () => Answered?.Invoke(true)) { Name = "stay" },
                    new QuietButton(Text.Misc("leave"), () => Answered?.Invoke(false)) { Name = "go" },
                ],
            },
        ];
    }

    protected override void OnShow()
    {
        var card = Find<Card>()!;
        card.Tween(.25f, t => card.Scale = .8f + .2f * t, Ease.Settle);
        Children[0].FadeIn();
    }
}
