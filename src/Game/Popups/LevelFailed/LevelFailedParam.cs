namespace Zimoweave;

/// <summary>The parameters of a popup about lost lives.</summary>
/// <param name="heartTarget">The heart in the HUD to which the new life flies.</param>
/// <param name="onGetLifeAction">Called when the new life arrives there.</param>
public sealed record LevelFailedParam(Node? heartTarget, Action? onGetLifeAction, bool isTimedLevel = false);
