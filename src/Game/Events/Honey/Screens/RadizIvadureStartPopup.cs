namespace Zimoweave;

/// <summary>
/// Introduces the harvest. Until the player has a jar, this popup takes the place of the ranking, and its button leads
/// to the next level.
/// </summary>
public sealed class RadizIvadureStartPopup() : EventStartPopup(EventName.RadizIvadure, HarvestDress.Now.Texts)
{
    private static RadizIvadureController Honey => EventsManager.Get<RadizIvadureController>();

    protected override string Description => HarvestDress.Now.Opening;
    protected override string Farewell => "ravedi_vov_edozor_success";
    protected override Node Picture => HarvestExplained.InWindow();
    protected override (string Text, Action Lead) WayOn =>
        ("play", Honey.State == EventState.Ending ? () => Honey.Finish() : PlayLevelButtonUi.PlayOn);

    /// <summary>When the event is over, every way of closing this popup ends it for the player.</summary>
    protected override bool AlwaysLeads => Honey.State == EventState.Ending;
}

/// <summary>Explains the rules.</summary>
public sealed class RadizIvadureInfoPopup() : EventInfoPopup(EventName.RadizIvadure, HarvestDress.Now.Title)
{
    protected override Node[] Explain() =>
    [
        HarvestExplained.InWindow(),
        new Words(HarvestDress.Now.Info(1)),
        .. When(EventsManager.Get<RadizIvadureController>().EventData != null,
            EventsManager.Get<RadizIvadureController>().Tiers),
        new Words(HarvestDress.Now.Info(2)),
    ];
}
