using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Reads JSON lists from a server, such as letters or the players on a leaderboard. It stops after 1000 entries, which
/// is more than any screen can use, because an endless list would block the game for minutes.
/// </summary>
public sealed class ServerList : JsonTextReader
{
    private const int Most = 1000, Deepest = 64;

    private readonly string what;
    /// <summary>The number of entries read so far, for each depth.</summary>
    private readonly int[] counts = new int[Deepest + 2];
    private bool isNamed;

    private ServerList(string text, string what) : base(new StringReader(text)) =>
        (this.what, MaxDepth) = (what, Deepest);

    public static T? Read<T>(string? text, string what)
    {
        if (text == null) return default;
        using var reader = new ServerList(text, what);
        return JsonSerializer.CreateDefault(new() { CheckAdditionalContent = true }).Deserialize<T>(reader);
    }

    public override bool Read()
    {
        if (!base.Read()) return false;
        PassOver();
        return true;
    }

    public override string? ReadAsString()
    {
        string? text = base.ReadAsString();
        return PassOver() ? null : text;
    }

    /// <summary>Skips the rest of the current list if it has too many entries. Returns true if it did.</summary>
    private bool PassOver()
    {
        int depth = Depth;
        if (TokenType is JsonToken.StartObject or JsonToken.StartArray) counts[depth + 1] = 0;
        bool isEntry = TokenType == JsonToken.PropertyName
            || !isNamed && TokenType is not (JsonToken.EndObject or JsonToken.EndArray);
        bool isTooMany = isEntry && ++counts[depth] > Most;
        if (isTooMany)
        {
            Log.Warn($"{what}: the server sends too many, and all after the first {Most} are left out");
            while (Depth >= depth && base.Read()) { }
        }
        isNamed = TokenType == JsonToken.PropertyName;
        return isTooMany;
    }
}
