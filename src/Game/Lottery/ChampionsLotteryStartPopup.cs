using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Explains the raffle: it draws pictures that the player knows, and they come back rotated.</summary>
public sealed class ChampionsLotteryStartPopup : PopupBase
{
    private const float Frame = 270, Quarter = MathF.PI / 2;
    /// <summary>The number of pictures in the drum, and the number of levels from one to the next.</summary>
    private const int Pictures = 9, Apart = 7;

    private readonly PictureFrame drawn = new(Frame) { Anchor = Place.BottomLeft, Opacity = 0 };
    private LevelModel[] known = [];
    private string says = Text.LiveOps("champions_raffle_description");
    private RaffleDrum drum = null!;

    /// <param name="param">A text that replaces the usual one.</param>
    protected override void AfterOnSnow(object? param) => says = param as string ?? says;

    protected override Node Build()
    {
        known = [.. Enumerable.Range(0, Pictures).Select(i => Game.ReadLevel(Game.currentLevel - i * Apart))
            .OfType<LevelModel>()];
        return new PopupCard(Text.LiveOps("champions_raffle"))
        {
            Width = 940, CardColours = CardColours.Night, Offset = new(0, 90),
            Children =
            [
                new Zimo(330, Pose.Cheer)
                {
                    Loose = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(-60, -52),
                },
                new PictureWindow(RaffleDrum.Tall, new RaffleTent(), drum = new RaffleDrum(known)) { Out = drawn },
                new PopupText(says),
                new BigButton(Text.Misc("play"), PlayOn) { Name = "play" },
            ],
        };
    }

    protected override void OnArranged() => drawn.Offset = IsWide ? V(20, -30) : V(-48, 4);

    public override void Open()
    {
        base.Open();
        if (known.Length > 0) PlayAnimation(Draw);
    }

    private Steps Draw()
    {
        var way = RaffleDrum.Hub - V(drawn.Offset.X + Frame / 2, RaffleDrum.Tall + drawn.Offset.Y - Frame / 2);
        for (int i = 0; ; i++)
        {
            yield return drum.Whirl();
            var picture = new SolvedPicture(known[i % known.Length]);
            drawn.Refill(picture);
            yield return drawn.Tween(.6f, t => (drawn.Opacity, drawn.Scale, drawn.Translation) =
                (MathF.Min(1, 4 * t), .45f + .55f * t, way * (1 - t) - V(0, 420 * t * (1 - t))), Ease.InOut);
            yield return Wait.Seconds(.5f);
            yield return picture.Tween(.5f, t => picture.Rotation = Quarter * (1 + i % 3) * t, Ease.OutBack);
            yield return Wait.LoopPause(1.6f);
            yield return drawn.FadeOut(.2f);
        }
    }
}
