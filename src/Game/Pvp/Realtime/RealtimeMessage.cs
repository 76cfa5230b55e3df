using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// A message between a player's game and the server of the realtime database. Number counts the player's messages.
/// Messages from the server carry the number of the last one that it had received.
/// </summary>
public sealed record RealtimeMessage(
    RealtimeCommand Act, string Path, JToken? Value = null, long Number = 0, JToken? If = null);

/// <summary>
/// The kinds of messages. AtEnd leaves a value that is written when the connection ends; Let cancels Watch and AtEnd;
/// Swap sets a value only if the old one equals <c>If</c>.
/// </summary>
public enum RealtimeCommand { Set, Swap, Get, Watch, Let, AtEnd }
