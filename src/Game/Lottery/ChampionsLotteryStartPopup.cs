/*
 * Shows a card with a message, a play button and a window in which a drum turns and hands out
 * pictures. AfterOnSnow chooses the message that Build puts on the card. Build also reads the
 * levels and makes the drum, and OnArranged places the picture frame. Open then starts
 * DrawPictures, which relies on all of these and repeats without an end of its own.
 */
namespace Zimoweave;

/// <summary>Explains the raffle: it draws pictures that the player knows, and they come back rotated.</summary>
public sealed class ChampionsLotteryStartPopup : PopupBase
{
    private const float FrameSize = 270, QuarterTurn = MathF.PI / 2;
    /// <summary>The number of pictures in the drum, and the number of levels from one to the next.</summary>
    private const int PictureCount = 9, LevelsBetweenPictures = 7;

    private readonly PictureFrame drawnPicture = new(FrameSize) { Anchor = Place.BottomLeft, Opacity = 0 };
    private LevelModel[] playedLevels = [];
    private string message = Text.LiveOps("champions_raffle_description");
    private RaffleDrum drum = null!;

    /// <param name="param">A text that replaces the usual one.</param>
    protected override void AfterOnSnow(object? param) => message = param as string ?? message;

    protected override Node Build()
    {
        // Goes back from the current level in steps of 7: at level 60 it asks for 60, 53 and so on
        // down to 4. OfType drops each null, so there can be fewer than nine levels, or none.
        playedLevels = [.. Enumerable.Range(0, PictureCount)
            .Select(i => Game.ReadLevel(Game.currentLevel - i * LevelsBetweenPictures)).OfType<LevelModel>()];
        drum = new RaffleDrum(playedLevels);
        return new PopupCard(Text.LiveOps("champions_raffle"))
        {
            Width = 940, CardColours = CardColours.Night, Offset = new(0, 90),
            Children =
            [
                new Zimo(330, ZimoPose.Cheer)
                {
                    IgnoresLayout = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(-60, -52),
                },
                new PictureWindow(RaffleDrum.FullHeight, new RaffleTent(), drum) { LeaningOut = drawnPicture },
                new PopupText(message),
                new BigButton(Text.Misc("play"), PlayNextLevel) { Name = "play" },
            ],
        };
    }

    protected override void OnArranged() => drawnPicture.Offset = IsWide ? V(20, -30) : V(-48, 4);

    public override void Open()
    {
        base.Open();
        // Without levels, the remainder in DrawPictures would divide by zero.
        if (playedLevels.Length > 0) PlayAnimation(DrawPictures);
    }

    /// <summary>Draws one picture after another out of the drum, and rotates it.</summary>
    private Steps DrawPictures()
    {
        // The frame is anchored at its bottom left, so its centre is half a frame to the right and
        // up: the offset (-48, 4) gives (87, 509).
        var pictureCenter = V(drawnPicture.Offset.X + FrameSize / 2,
            RaffleDrum.FullHeight + drawnPicture.Offset.Y - FrameSize / 2);
        var startOffset = RaffleDrum.Hub - pictureCenter;
        for (int i = 0; ; i++)
        {
            yield return drum.Spin();
            var picture = new SolvedPicture(playedLevels[i % playedLevels.Length]);
            drawnPicture.ReplaceChildren(picture);
            yield return drawnPicture.Tween(.6f, t =>
            {
                drawnPicture.Opacity = MathF.Min(1, 4 * t);
                drawnPicture.Scale = .45f + .55f * t;
                // The way from the hub shrinks to zero at t = 1. The second term bends it into an
                // arc, 105 units higher at t = .5.
                drawnPicture.Translation = startOffset * (1 - t) - V(0, 420 * t * (1 - t));
            }, Ease.InOut);
            yield return Wait.Seconds(.5f);
            // Makes 1, 2 or 3 quarter turns by round, never 0, so that each picture ends up
            // rotated.
            yield return picture.Tween(.5f, t => picture.Rotation = QuarterTurn * (1 + i % 3) * t, Ease.OutBack);
            yield return Wait.LoopPause(1.6f);
            yield return drawnPicture.FadeOut(.2f);
        }
    }
}
