using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The record's copy on the server.</summary>
public sealed partial class CosmeticsSave
{
    internal sealed record Selection(string cosmeticTheme, string cosmeticTile);

    public void SaveOnline()
    {
        WebServiceController.Instance.Upload(this);
        Save();
    }

    /// <summary>Returns the copy for the server: four values, each a JSON text of its own.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write(
        ("avatars", avatarSave),
        ("cosmetics", cosmeticsSave),
        ("selectedCosmetics", new Selection(cosmeticTheme, cosmeticTile)),
        ("trialCosmetics", trialCosmetics));

    /// <summary>
    /// Takes over the server's copy. Owned looks are added to those on this device; the selection and the borrowed
    /// looks are replaced. Everything is read before anything changes.
    /// </summary>
    public void FromDatabaseFormat(string text)
    {
        if (JsonConvert.DeserializeObject<JObject>(text) is not { } copy) return;
        var avatars = Read<List<AvatarType>>(copy, "avatars");
        var cosmetics = Read<List<CosmeticStruct>>(copy, "cosmetics");
        var selection = Read<Selection>(copy, "selectedCosmetics");
        var trials = copy.ContainsKey("trialCosmetics") ? Read<List<TrialCosmetic>>(copy, "trialCosmetics") : null;

        avatarSave = [.. avatarSave.Union(avatars ?? [])];
        cosmeticsSave = [.. cosmeticsSave.Union(cosmetics ?? [])];
        if (selection != null)
        {
            cosmeticTheme = selection.cosmeticTheme;
            cosmeticTile = selection.cosmeticTile;
        }
        if (trials != null) trialCosmetics = trials;
        Init();
    }

    private static T? Read<T>(JObject copy, string key) where T : class
    {
        var value = copy[key] ?? throw new JsonException($"The copy has no '{key}'");
        string? text = (string?)value;
        return string.IsNullOrEmpty(text) ? null : JsonConvert.DeserializeObject<T>(text);
    }
}
