namespace Zimoweave;

/// <summary>The popup with which a season begins. It also says goodbye when the season is over.</summary>
public sealed class SeasonPassStartPopup()
    : EventStartPopup(EventName.SeasonPass, "season_pass_start", "season_pass_end_description")
{
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();

    protected override Node Picture => new PictureWindow(620, new SeasonView(Pass.Look, top: 130))
    {
        LeaningOut = new Zimo(360, ZimoPose.Look) { Anchor = Place.Bottom, Pivot = Zimo.Feet, Offset = new(-190, -24) },
    };

    /// <summary>The title, which doesn't announce a new season if this one is just ending.</summary>
    protected override string Title =>
        Pass.State == EventState.Ending ? base.Title : Text.LiveOps("season_pass_title");

    protected override string DescriptionText => Text.LiveOps("season_pass_start", Pass.CurrencyVariable);
    protected override (string Text, Action Lead) MainButton => ("continue", Pass.IsInProgress ? Pass.Open : () => { });

    /// <summary>
    /// Ends the season when the player has seen the farewell, and then checks whether the next season has begun.
    /// </summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Pass.State == EventState.Ending)
        {
            Pass.EndEvent();
            whenClosed = Pass.UpdateRun;
        }
        base.Close(shouldDestroy);
    }
}
