using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// A message between a player's game and the server of the realtime database. The server receives all commands, and
/// sends values with Get and Watch.
/// </summary>
/// <param name="Number">
/// Counts the player's messages. Messages from the server carry the number of the last one that it had received.
/// </param>
/// <param name="ExpectedValue">The old value that SetIfUnchanged requires.</param>
public sealed record RealtimeMessage(
    [property: JsonProperty("Act")] RealtimeCommand Command, string Path, JToken? Value = null, long Number = 0,
    [property: JsonProperty("If")] JToken? ExpectedValue = null);

/// <summary>What a message asks for. Sent as a number, so the order must stay.</summary>
public enum RealtimeCommand
{
    Set,
    /// <summary>Sets a value only if the old one equals <see cref="RealtimeMessage.ExpectedValue"/>.</summary>
    SetIfUnchanged,
    Get,
    Watch,
    /// <summary>Cancels Watch and SetOnDisconnect for a path.</summary>
    Unwatch,
    /// <summary>Leaves a value that the server writes when the connection ends.</summary>
    SetOnDisconnect,
}
