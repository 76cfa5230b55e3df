namespace Zimoweave;

/// <summary>Explains what a row of wins does, and what ends it.</summary>
public sealed class RadiviRozoInfoPopup() : EventInfoPopup(EventName.RadiviRozo)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(GardenDemo.FullHeight,
            new GardenDemo(EventsManager.Get<RadiviRozoEventController>(), showsLoss: true)),
        new PopupText(Text.LiveOps("flower_fest_info_streak")),
        new PopupText(Text.LiveOps("flower_fest_info_lost")) { Colour = Palette.Soft },
    ];
}
