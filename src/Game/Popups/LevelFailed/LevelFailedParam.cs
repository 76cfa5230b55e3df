namespace Zimoweave;

/// <summary>What a popup about lost lives needs to know.</summary>
/// <param name="heartTarget">Where the mended heart flies.</param>
/// <param name="onGetLifeAction">What it means when it arrives.</param>
public sealed record LevelFailedParam(Node? heartTarget, Action? onGetLifeAction, bool isTimedLevel = false);
