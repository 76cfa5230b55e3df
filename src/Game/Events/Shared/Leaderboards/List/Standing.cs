namespace Zimoweave;

/// <summary>A player in a ranking, or a place that is still free.</summary>
public sealed record Standing(string Name, int Avatar, int Score, bool IsMe = false, bool IsFree = false);
