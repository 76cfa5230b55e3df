namespace Zimoweave;

/// <summary>Introduces the fest with a garden in bud that blooms more with every win.</summary>
public sealed class RadiviRozoStartPopup() : EventStartPopup(EventName.RadiviRozo, "flower_fest")
{
    protected override Node Picture => new PictureWindow(GardenExplanation.FullHeight,
        new GardenExplanation(EventsManager.Get<RadiviRozoEventController>()));
    protected override (string Text, Action Lead) MainButton => ("continue", () => { });  // only closes the popup
}
