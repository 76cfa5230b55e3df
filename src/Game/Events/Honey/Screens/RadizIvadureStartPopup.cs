namespace Zimoweave;

/// <summary>
/// Introduces the harvest. Until the player has a jar, this popup takes the place of the ranking, and its button leads
/// to the next level.
/// </summary>
public sealed class RadizIvadureStartPopup() : EventStartPopup(EventName.RadizIvadure,
    HarvestTheme.Current.IntroTextKey, "ravedi_vov_edozor_success")  // this key has an older name of the event
{
    private static RadizIvadureController Honey => EventsManager.Get<RadizIvadureController>();

    protected override Node Picture => HarvestDemo.InWindow();
    protected override (string Text, Action Lead) MainButton =>
        ("play", Honey.State == EventState.Ending ? () => Honey.Finish() : PlayLevelButtonUi.PlayNextLevel);

    /// <summary>When the event is over, every way of closing this popup ends it for the player.</summary>
    protected override bool ContinuesOnClose => Honey.State == EventState.Ending;
}
