namespace Zimoweave;

/// <summary>Introduces the fest with a garden in bud that blooms more with every win.</summary>
public sealed class RadiviRozoStartPopup() : EventStartPopup(EventName.RadiviRozo, "flower_fest_description")
{
    protected override Node Picture => new PictureWindow(GardenDemo.FullHeight,
        new GardenDemo(EventsManager.Get<RadiviRozoEventController>()));
    protected override (string Text, Action Lead) MainButton => ("continue", () => { });  // only closes the popup
}
