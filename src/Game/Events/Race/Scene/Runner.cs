using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A racer on the track, with the number of their wins in a row. Each hops in a time of their own.</summary>
public sealed class Runner : Node
{
    private readonly DuelPlayer body;
    private readonly Node rolling;
    private readonly Badge wins;
    private readonly float speed = .87f + .33f * App.Current.Random.NextSingle();

    /// <summary>(0, 0) is where the feet are.</summary>
    public Runner(RaceLeaderboardEntry racer, Color colour, float size)
    {
        (Width, Height, Touchable) = (0, 0, false);
        body = new DuelPlayer(racer.avatar, colour, size);
        wins = new Badge("0", racer.me ? Palette.Sea : Palette.Grape)
        {
            Anchor = Place.Center, Offset = V(.27f, -.8f) * size, Scale = size / 190,
        };
        Children =
        [
            .. InSeason(size),
            rolling = new Node { Width = size, Height = size, Offset = V(0, -.43f * size), Children = [body] }, wins,
        ];
    }

    public int Wins
    {
        set
        {
            wins.Text = $"{value}";
            body.Runs = value > 0;                                      // who has none waits at the start
        }
    }

    /// <summary>Turned so far; while it rolls it doesn't hop.</summary>
    public float Roll { get; set; }

    /// <summary>Over the head, for what they say.</summary>
    public Vector2 Head => ToScreen(V(0, -body.Extent.Y));

    /// <summary>A season may have them run in something of its own.</summary>
    private static Node[] InSeason(float size) => SkinableResourceProvider.AssetFetch<string>("race-avatar") is { } icon
        ? [new Icon(icon, size) { Offset = V(0, -.3f * size) }] : [];

    protected override void Update(float delta)
    {
        body.Hop = Roll > 0 || !body.Runs ? 0 : 34 * MathF.Abs(MathF.Sin(App.Current.Time * 4.9f * speed));
        rolling.Turn = -Roll;
        wins.Shift = V(0, -.1f * body.Hop);
    }
}

/// <summary>Where a racer has been at best.</summary>
public sealed class RaceFlag : Node
{
    public RaceFlag(int score, float size)
    {
        (Width, Height, Touchable) = (0, 0, false);
        Children =
        [
            new Icon("triangular-flag", size) { Offset = V(.3f, -.42f) * size },
            new Label($"{score}")
            {
                Width = size, Offset = V(.3f, -.52f) * size, FontSize = size * .36f, Weight = 800,
                Color = Palette.Paper,
            },
        ];
    }
}
