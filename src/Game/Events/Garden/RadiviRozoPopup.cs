namespace Zimoweave;

public sealed class RadiviRozoPopup() : BoardPopup(EventName.RadiviRozo, "flower_fest_title");
public sealed class RadiviRozoStartPopup() : EventStartPopup(EventName.RadiviRozo, "flower_fest");
