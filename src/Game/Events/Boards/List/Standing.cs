namespace Zimoweave;

/// <summary>One of those who are ranked, or a place that is still free.</summary>
public sealed record Standing(string Name, int Avatar, int Score, bool IsMe = false, bool IsFree = false);
