using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

// Requests about letters to the player.
public sealed partial class WebServiceController
{
    /// <summary>Loads the letters that the player can open.</summary>
    /// <param name="isRetry">True after an outage. If only this call fails again, the other calls go on.</param>
    public Steps GetInGameMessages(bool isRetry = false)
    {
        int days = (int)(Util.DateUtcNow - Player.InstallDateTime.ToUniversalTime()).TotalDays;
        var call = new WebCall("getInGameMessages", ("isPayer", $"{Player.IsPayer()}"),
            ("daysSinceInstall", days.ToString(CultureInfo.InvariantCulture)), ("version", Player.LastPlayedAppVersion),
            ("platform", Util.GetDeviceHandle), ("language", Player.SelectedLanguage),
            ("country", Player.Settings.CountryCode), ("currentLevel", $"{Player.GetCurrentLevel()}"),
            ("playerUniqueId", Player.UniqueID))
        {
            IgnoresLock = true, IsAnonymous = true, LocksOnFailure = !isRetry,
        };
        return Send(call, text =>
        {
            var letters = ServerListReader.Read<Dictionary<string, string?>>(text, "letters") ?? [];
            var readLetters = letters.Values.Select(ReadLetter).OfType<MessageData>().ToList();
            Player.MessagePlayerSave.ReloadMessages(readLetters, isWhole: readLetters.Count == letters.Count);
        });
    }

    private static MessageData? ReadLetter(string? text)
    {
        try
        {
            return ServerListReader.Read<MessageData>(text, "a letter") is { MessageId.Length: > 0 } letter
                ? letter : null;
        }
        catch (JsonException e)
        {
            Log.Error(e, "a letter");
            return null;
        }
    }

    /// <summary>Deletes a letter that was written to this player alone, after it was opened.</summary>
    public Steps DeletePlayerMessage(string id) => Send(new WebCall("deletePlayerMessage",
        ("playerUniqueId", Player.UniqueID), ("messageId", id)) { IgnoresLock = true, IsAnonymous = true }, _ => { });
}
