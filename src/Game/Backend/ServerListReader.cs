using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Reads JSON lists from a server, such as letters or the players on a leaderboard. It stops after 1000 entries, which
/// is more than any screen can use, because an endless list would block the game for minutes.
/// </summary>
public sealed class ServerListReader : JsonTextReader
{
    private const int MaxEntries = 1000, MaxNesting = 64;

    private readonly string listName;
    /// <summary>The number of entries read so far, for each depth.</summary>
    private readonly int[] counts = new int[MaxNesting + 2];
    /// <summary>
    /// True if the last token was the name of an entry: the next one is its value, not another entry.
    /// </summary>
    private bool isNamedValue;

    private ServerListReader(string text, string listName) : base(new StringReader(text))
    {
        this.listName = listName;
        MaxDepth = MaxNesting;
    }

    public static T? Read<T>(string? text, string listName)
    {
        if (text == null) return default;
        using var reader = new ServerListReader(text, listName);
        return JsonSerializer.CreateDefault(new() { CheckAdditionalContent = true }).Deserialize<T>(reader);
    }

    public override bool Read()
    {
        if (!base.Read()) return false;
        SkipExcess();
        return true;
    }

    public override string? ReadAsString()
    {
        string? text = base.ReadAsString();
        return SkipExcess() ? null : text;
    }

    /// <summary>Skips the rest of the current list if it has too many entries. Returns true if it did.</summary>
    private bool SkipExcess()
    {
        int depth = Depth;
        if (TokenType is JsonToken.StartObject or JsonToken.StartArray) counts[depth + 1] = 0;
        bool isEntry = TokenType == JsonToken.PropertyName
            || !isNamedValue && TokenType is not (JsonToken.EndObject or JsonToken.EndArray);
        if (isEntry) counts[depth]++;
        bool isTooMany = isEntry && counts[depth] > MaxEntries;
        if (isTooMany)
        {
            Log.Warn($"{listName}: the server sends too many, and all after the first {MaxEntries} are left out");
            while (Depth >= depth && base.Read()) { }
        }
        isNamedValue = TokenType == JsonToken.PropertyName;
        return isTooMany;
    }
}
