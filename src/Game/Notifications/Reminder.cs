namespace Zimoweave;

/// <summary>What the player's own desktop says while the game is away.</summary>
/// <param name="Id">Its place in the list of all.</param>
/// <param name="At">UTC. None, or a moment that is over: there is nothing to remind of.</param>
/// <param name="Title">A key of the table "Notifications", as the message.</param>
public sealed record Reminder(int Id, DateTime? At, string Title, string Message);
