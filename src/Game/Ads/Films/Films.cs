namespace Zimoweave;

/// <summary>All films of the game.</summary>
public sealed class Films
{
    private static readonly Func<Film>[] all =
    [
        () => new PearlFilm(), () => new HideFilm(), () => new RainFilm(), () => new IceFilm(), () => new WormFilm(),
        () => new LaunchFilm(),
    ];

    private readonly PickRandomState draw = new(all.Length);

    /// <summary>Another one than last time.</summary>
    public static Film Next() => all[App.One<Films>().draw.GetRandomState() - 1]();
}
