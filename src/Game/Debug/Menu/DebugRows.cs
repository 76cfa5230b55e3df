using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>
/// The rows that a feature adds to the debug menu. Each subclass is in the folder of its feature, and is found
/// automatically.
/// </summary>
public abstract class DebugRows
{
    /// <summary>Adds the rows to the pages on which they belong.</summary>
    public abstract void Fill(DebugPages pages);

    protected static void Open(PopupType popup, object? param = null) =>
        PopupManager.Instance.ShowPopupNow(popup, param);

    /// <summary>Sends the player's state to the server's leaderboard.</summary>
    protected static void Send(LeaderboardBase board) =>
        WebServiceController.Instance.Request(board.UpdateLeaderboard());

    /// <summary>
    /// Returns the object that a row works on, such as an event's configuration. If there is none, throws an error that
    /// is logged.
    /// </summary>
    protected static T Require<T>(T? value, [CallerArgumentExpression(nameof(value))] string name = "")
        where T : class =>
        value ?? throw new InvalidOperationException($"There is no {name} now");

    // ---- input that a row can ignore without a message
    protected static bool IsEmpty(string input) => input == "";
    protected static bool IsNotNumber(string input) => !int.TryParse(input, CultureInfo.InvariantCulture, out _);
}
