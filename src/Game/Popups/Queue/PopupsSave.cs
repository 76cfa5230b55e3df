namespace Zimoweave;

/// <summary>Stores when each popup of the queue was last shown, by the clock of the device.</summary>
public sealed class PopupsSave : SaveData<PopupsSave>
{
    public Dictionary<string, DateTime> LastShownPopups = [];
}
