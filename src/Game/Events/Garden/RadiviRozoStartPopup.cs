namespace Zimoweave;

/// <summary>Introduces the fest with a garden in bud that blooms more with every win.</summary>
public sealed class RadiviRozoStartPopup() : EventStartPopup(EventName.RadiviRozo, "flower_fest")
{
    protected override Node Picture => new PictureWindow(GardenExplanation.FullHeight,
        new GardenExplanation(EventsManager.Get<RadiviRozoEventController>()));
    protected override (string Text, Action Lead) MainButton => ("continue", () => { });  // only closes the popup
}

/// <summary>Explains what a row of wins does, and what ends it.</summary>
public sealed class RadiviRozoInfoPopup() : EventInfoPopup(EventName.RadiviRozo, Text.LiveOps("flower_fest_title"))
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(GardenExplanation.FullHeight,
            new GardenExplanation(EventsManager.Get<RadiviRozoEventController>(), showsLoss: true)),
        new PopupText(Text.LiveOps("flower_fest_info_streak")),
        new PopupText(Text.LiveOps("flower_fest_info_lost")) { Color = Palette.Soft },
    ];
}
