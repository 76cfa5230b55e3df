namespace Zimoweave;

/// <summary>When each popup of the queue was last shown, by the device's own clock.</summary>
public sealed class PopupsSave : SaveData<PopupsSave>
{
    public Dictionary<string, DateTime> LastShownPopups = [];
}
