namespace Zimoweave;

/// <summary>
/// A racer on the track, with a badge that shows the length of the streak. Each racer hops at a slightly different
/// speed.
/// </summary>
public sealed class Runner : Node
{
    private static readonly Color dust = new(0xFFFFE6CF), wind = new(0xB0FFFFFF);
    private readonly DuelPlayer body;
    private readonly Node rollingBody;
    private readonly Badge winsBadge;
    private readonly float size;
    private readonly float speed = .87f + .33f * App.Current.Random.NextSingle();

    /// <summary>Creates a racer whose feet are at (0, 0).</summary>
    public Runner(RaceLeaderboardEntry racer, Color colour, float size)
    {
        this.size = size;
        Size = 0;
        Touchable = false;
        body = new DuelPlayer(racer.avatar, colour, size);
        winsBadge = new Badge("0", racer.me ? Palette.Sea : Palette.Grape) { Anchor = Place.Center };
        rollingBody = new Node { Size = size, Offset = V(0, -.43f * size), Children = [body] };
        Children = [.. MakeSeasonalIcon(size), rollingBody, winsBadge];
    }

    /// <summary>
    /// The racer's streak as a part of the longest one. The badge and the trail of dust grow with it. Set this before
    /// <see cref="Wins"/>, which places the badge.
    /// </summary>
    public float StreakFraction { get; set; }

    public int Wins
    {
        set
        {
            winsBadge.Text = $"{value}";
            winsBadge.Width = 60 + 24 * (winsBadge.Text.Length - 1);
            // The badge stands beside the face, and moves away from it as it grows.
            winsBadge.Offset = V(.3f + .2f * StreakFraction * StreakFraction, -.8f - .06f * StreakFraction) * size;
            winsBadge.Scale = size / 190 * (value > 0 ? 1 + .8f * StreakFraction * StreakFraction : 1);
            body.IsRunning = value > 0;  // racers without a win wait at the start
        }
    }

    /// <summary>
    /// The angle by which the racer is turned while rolling back to the start. A rolling racer doesn't hop.
    /// </summary>
    public float Roll { get; set; }

    /// <summary>The point above the racer's head, on the screen.</summary>
    public Vector2 HeadPosition => ToScreen(V(0, -body.ActualSize.Y));

    /// <summary>
    /// Returns the picture that the game's current seasonal look adds to each racer, if there is one.
    /// </summary>
    private static Node[] MakeSeasonalIcon(float size) =>
        SkinableResourceProvider.AssetFetch<string>("race-avatar") is { } icon
            ? [new Icon(icon, size) { Offset = V(0, -.3f * size) }] : [];

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        body.Hop = Roll > 0 || !body.IsRunning ? 0 : 34 * (float)Math.Abs(Math.Sin(App.Current.Time * 4.9 * speed));
        rollingBody.Rotation = -Roll;
        winsBadge.Translation = V(0, -.1f * body.Hop);
        Redraw();
    }

    /// <summary>Draws the dust behind a running racer, and lines of wind beside the fastest ones.</summary>
    protected override void Draw(Pen pen)
    {
        if (!body.IsRunning || Roll > 0) return;
        const int PuffCount = 7, WindCount = 3;
        double time = App.Current.Time * speed;
        float trailLength = size * (.25f + .75f * StreakFraction);
        for (int i = 0; i < WindCount && StreakFraction > .6f; i++)
        {
            float t = (float)((time * 1.7 + i * .37) % 1), width = trailLength * .5f * MathF.Sin(t * MathF.PI);
            pen.Box(Rect.Create(-size * .34f - trailLength * t, -size * (.3f + .17f * i), width, 6), 3, wind);
        }
        for (int i = 0; i < PuffCount; i++)
        {
            float t = (float)((time * 1.3 + (double)i / PuffCount) % 1);
            var position = V(-.12f * size - trailLength * t, -size * (.02f + .09f * t * (1 + i % 3)));
            pen.Circle(position, size * (.035f + .085f * t * (.4f + StreakFraction)),
                dust.Fade((1 - t) * (.35f + .6f * StreakFraction)));
        }
    }
}
