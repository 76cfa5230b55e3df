namespace Zimoweave;

/// <summary>What a non-stop level is played by. The live event brings its own.</summary>
public sealed record NonStop
{
    /// <summary>Seconds until the next line has to be solved.</summary>
    public int Timer { get; init; } = 30;
    public int LivesInLevel { get; init; } = 3;
    public int CoinsForRewind { get; init; } = 800;

    /// <summary>In percent: so many of the new cells are to be filled. It sinks as lines are solved.</summary>
    public int MaxChanceForFill { get; init; } = 97;
    public int MinChanceForFill { get; init; } = 70;
    public int DecreaseMultiplier { get; init; } = 3;
    public int NumberOfSolvesPerDecrease { get; init; } = 3;
}
