namespace Zimoweave;

/// <summary>What the raffle is: known pictures come back, turned, and each of them is a ticket.</summary>
public sealed class ChampionsLotteryStartPopup : PopupBase
{
    private const float Frame = 250, Quarter = MathF.PI / 2;

    protected override Node Build() => new PopupCard(Text.LiveOps("champions_raffle"))
    {
        Width = 940, Livery = Livery.Night, Offset = new(0, 90),
        Children =
        [
            new Zimo(330, Pose.Cheer) { Loose = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(-60, -52) },
            new PictureWindow(RaffleDrum.Tall, new RaffleDrum()) { Out = Known() },
            new Words(Text.LiveOps("champions_raffle_description")),
            new BigButton(Text.Misc("play"), PlayOn) { Name = "play" },
        ],
    };

    /// <summary>The last picture of the campaign.</summary>
    private static Framed? Known() => Game.ReadLevel(Game.currentLevel) is not { } level ? null
        : new Framed(Frame, new SolvedPicture(level)) { Anchor = Place.BottomLeft, Offset = new(-48, 4) };

    public override void Open()
    {
        base.Open();
        if (Find<SolvedPicture>() is { } picture) Start(Twist(picture));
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
