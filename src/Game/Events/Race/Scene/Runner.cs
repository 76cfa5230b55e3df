namespace Zimoweave;

/// <summary>An avatar on its way, with the number of its wins in a row. Each hops in a time of its own.</summary>
public sealed class Runner : Node
{
    private static readonly Color gold = new(0xFFFFD45E);

    private readonly Box body;
    private readonly Node shadow = new Box
    {
        Width = 70, Height = 18, Radius = 9, Fill = new Color(0x50802818), Offset = new(0, 52),
    };
    private readonly Badge wins;
    private readonly float speed = .87f + .33f * App.Current.Random.NextSingle();

    public Runner(RaceLeaderboardEntry racer)
    {
        (Width, Height) = (96, 96);
        body = new Box
        {
            Width = 96, Height = 96, Radius = 48, Fill = racer.me ? gold : Palette.Paper,
            Children = [.. InSeason(), new Icon(GameConstants.GetAvatarIcon(racer.avatar), 74)],
        };
        wins = new Badge("0", racer.me ? Palette.Sea : Palette.Grape) { Offset = new(-8, 14) };
        Children = [shadow, body, wins];
    }

    public int Wins { set => wins.Text = $"{value}"; }
    /// <summary>Turned so far; while it rolls it doesn't hop.</summary>
    public float Roll { get; set; }

    /// <summary>A season may have them run in something of its own.</summary>
    private static Node[] InSeason() => SkinableResourceProvider.AssetFetch<string>("race-avatar") is { } icon
        ? [new Icon(icon, 150)] : [];

    protected override void Update(float delta)
    {
        float hop = Roll > 0 ? 0 : MathF.Abs(MathF.Sin(App.Current.Time * 4.2f * speed));
        (body.Shift, body.Turn, shadow.Scale) = (new(0, 8 - 22 * hop), -Roll, 1 - .35f * hop);
        wins.Shift = body.Shift;
    }
}

/// <summary>Where a racer has been at best.</summary>
public sealed class RaceFlag : Node
{
    public RaceFlag(int score) => Children =
    [
        new Icon("triangular-flag", 84),
        new Label($"{score}") { FontSize = 34, Weight = 800, Color = Palette.Paper, Offset = new(4, -10) },
    ];
}
