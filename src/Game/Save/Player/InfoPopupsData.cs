/*
 * Remembers which explanations the player has seen, and passes each new one on to the server.
 */
namespace Zimoweave;

public enum InfoPopupType { HotStreak = 0 }

/// <summary>The explanations that the player has seen.</summary>
public sealed class InfoPopupsData
{
    public List<InfoPopupType> encounteredInfoPopups = [];

    public bool IsEncountered(InfoPopupType popup) => encounteredInfoPopups.Contains(popup);

    public void PopupEncountered(InfoPopupType popup)
    {
        // A repeat ends here, so it adds no duplicate and causes no save or request.
        if (IsEncountered(popup)) return;
        encounteredInfoPopups.Add(popup);
        Player.Settings.Save();
        var server = WebServiceController.Instance;
        server.Request(server.SavePlayerSettings("infoPopupsData"));
    }
}
