namespace Zimoweave;

/// <summary>
/// A player's jar in the pantry. While the event goes on, even the best player's jar isn't quite full; at the end it
/// is.
/// </summary>
public sealed class AvatarWithHoneyUI : Node
{
    private const float fillTime = .7f, Tall = 330, Wide = 142, NeckHeight = 40;

    private readonly HoneyJar honey = new(Wide, Tall, HarvestTheme.Current.Filling, isOpen: true)
    {
        Anchor = Place.Bottom, Origin = Place.Bottom,
    };
    private readonly Label playerScoreText = new() { FontSize = 46, Weight = 800, Width = Wide - 50 };

    public Standing Who { get; }

    public AvatarWithHoneyUI(Standing player)
    {
        Who = player;
        Touchable = false;
        honey.Opacity = player.IsFree ? .5f : 1;
        Children = [honey];
        if (player.IsFree) return;
        Add(new Box
        {
            Anchor = Place.Bottom, Offset = new(0, -64), Width = Wide - 34, Height = 66, Radius = 16, Shadow = 5,
            Fill = player.IsMe ? Palette.Cream : Palette.Paper, Children = [playerScoreText],
        });
        Score = player.Score;
    }

    public int Score { set => playerScoreText.Text = Numbers.Format(value); }

    /// <summary>Fills the empty jar up to this level.</summary>
    public Steps FillHoney(float fill)
    {
        yield return Tween(fillTime, t => honey.Fill = fill * t, Ease.OutCubic);
    }

    /// <summary>Pours in what the player has won since the last look.</summary>
    public Steps Pour(int before, float fill)
    {
        float from = honey.Fill, high = ActualSize.Y - Tall + NeckHeight;
        var stream = Add(new Box
        {
            Width = 26, Anchor = Place.Top, Radius = 13, Fill = HarvestTheme.Current.Filling, Touchable = false,
        }, at: 0);
        using var gone = Lease("honey is poured", stream.Remove);
        yield return stream.Tween(.25f, t => stream.Height = high * t, Ease.In);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        yield return Tween(fillTime * 1.6f, t =>
        {
            honey.Fill = from + (fill - from) * t;
            Score = before + (int)MathF.Round((Who.Score - before) * t);
        }, Ease.InOut);
        yield return stream.Tween(.25f, t =>
        {
            stream.Height = high * (1 - t);
            stream.Offset = new(0, high * t);
        });
        honey.Tween(.3f, t => honey.Scale = 1 + .05f * t, Ease.Punch(1));
    }
}
