namespace Zimoweave;

/// <summary>The harvest begins: until the player has a jar, this leads to the next level.</summary>
public sealed class RadizIvadureStartPopup : PopupBase
{
    private static RadizIvadureController Honey => EventsManager.Get<RadizIvadureController>();

    protected override Node Build()
    {
        var says = new Words(HarvestDress.Now.Opening);
        var button = new BigButton(Text.Misc("play"), () =>
        {
            whenGone = Honey.State == EventState.Ending ? () => Honey.Finish() : PlayLevelButtonUi.PlayOn;
            Close();
        }) { Name = "play" };
        void ShowEnd()
        {
            if (Honey.State != EventState.Ending) return;
            says.Text = Text.LiveOps("ravedi_vov_edozor_success");
            button.buttonText.Text = Text.Misc("finish");
        }
        Listen(Honey.stateChanged, ShowEnd);
        ShowEnd();
        return new PopupCard(HarvestDress.Now.Title)
        {
            Width = 940, Children = [HarvestExplained.InWindow(), says, new TimePill(Honey), button],
        };
    }
}

/// <summary>How it is played.</summary>
public sealed class RadizIvadureInfoPopup() : EventInfoPopup(HarvestDress.Now.Title)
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
