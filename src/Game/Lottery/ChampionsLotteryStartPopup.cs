namespace Zimoweave;

/// <summary>What the raffle is: pictures that the player knows come back, turned.</summary>
public sealed class ChampionsLotteryStartPopup : PopupBase
{
    private const float Frame = 430, Quarter = MathF.PI / 2;

    protected override Node Build() => new PopupCard(Text.LiveOps("champions_raffle"))
    {
        Offset = new(0, 130),
        Children =
        [
            new Zimo(330, Pose.Cheer) { Loose = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(-60, -52) },
            new Node { Padding = new(0, 30, 0, 10), Children = [Known()] },
            new Words(Text.LiveOps("champions_raffle_description")),
            new BigButton(Text.Misc("play"), PlayOn) { Name = "play" },
        ],
    };

    /// <summary>The last picture of the campaign.</summary>
    private static Node Known() => Game.ReadLevel(Game.currentLevel) is { } level
        ? new Framed(Frame, new SolvedPicture(level)) : new Node { Height = 0 };

    public override void Open()
    {
        base.Open();
        if (Find<Framed>() is { } picture) Start(Twist(picture));
    }

    private static Steps Twist(Node picture)
    {
        for (int turns = 0; ; turns++)
        {
            yield return Wait.Seconds(1.1f);
            float from = turns * Quarter;
            yield return picture.Tween(.5f, t => picture.Turn = from + Quarter * t, Ease.Settle);
        }
    }
}
