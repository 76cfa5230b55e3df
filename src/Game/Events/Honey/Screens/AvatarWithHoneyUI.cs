/*
 * Shows one standing as a jar with a score plate, and animates the honey in it. The constructor
 * builds the still picture. FillHoney then raises the level from zero, and Pour goes on from the
 * level that it finds, so Pour has to come after FillHoney has finished. Both are routines that do
 * nothing until they are started.
 */
namespace Zimoweave;

/// <summary>
/// A player's jar in the pantry. While the event goes on, even the best player's jar isn't quite full; at the end it
/// is.
/// </summary>
public sealed class AvatarWithHoneyUI : Node
{
    private const float fillTime = .7f, JarHeight = 330, JarWidth = 142, NeckHeight = 40;

    private readonly HoneyJar honey = new(JarWidth, JarHeight, HarvestTheme.Current.Filling, isOpen: true)
    {
        Anchor = Place.Bottom, Origin = Place.Bottom,
    };
    private readonly Label playerScoreText = new() { FontSize = 46, Weight = 800, Width = JarWidth - 50 };

    public Standing Standing { get; }

    public AvatarWithHoneyUI(Standing standing)
    {
        Standing = standing;
        Touchable = false;
        honey.Opacity = standing.IsFree ? .5f : 1;
        Children = [honey];
        // A free place ends here: its jar is half transparent, and the score label never becomes a
        // child, so setting Score would show nothing.
        if (standing.IsFree) return;
        Add(new Box
        {
            Anchor = Place.Bottom, Offset = new(0, -64), Width = JarWidth - 34, Height = 66, Radius = 16, Shadow = 5,
            Fill = standing.IsMe ? Palette.Cream : Palette.Paper, Children = [playerScoreText],
        });
        Score = standing.Score;
    }

    public int Score { set => playerScoreText.Text = Numbers.Format(value); }

    /// <summary>Fills the empty jar up to this level.</summary>
    public Steps FillHoney(float fill, bool isAtOnce)
    {
        yield return Tween(isAtOnce ? 0 : fillTime, t => honey.Fill = fill * t, Ease.OutCubic);
    }

    /// <summary>Pours in what the player has won since the last look.</summary>
    public Steps Pour(int previousScore, float fill)
    {
        // The stream reaches from the top of the node into the jar's neck. In the pantry the node
        // is 704 high, which gives 704 - 330 + 40 = 414.
        float oldFill = honey.Fill, streamLength = ActualSize.Y - JarHeight + NeckHeight;
        var stream = Add(new Box
        {
            Width = 26, Anchor = Place.Top, Radius = 13, Fill = HarvestTheme.Current.Filling, Touchable = false,
        }, at: 0);
        // Tied to the routine by using, so the stream also goes if the routine is disposed before
        // its end.
        using var removeAtEnd = Lease("honey is poured", stream.Remove);
        yield return stream.Tween(.25f, t => stream.Height = streamLength * t, Ease.In);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        yield return Tween(fillTime * 1.6f, t =>
        {
            // Level and number share t, so they arrive together. From 10 to 25 points, the label
            // shows 10 + 8 = 18 halfway.
            honey.Fill = oldFill + (fill - oldFill) * t;
            Score = previousScore + (int)MathF.Round((Standing.Score - previousScore) * t);
        }, Ease.InOut);
        yield return stream.Tween(.25f, t =>
        {
            // The height shrinks by as much as the offset grows, so the lower end stays in the jar
            // while the upper end falls.
            stream.Height = streamLength * (1 - t);
            stream.Offset = new(0, streamLength * t);
        });
        honey.Pulse(.3f, growth: .05f);
    }
}
