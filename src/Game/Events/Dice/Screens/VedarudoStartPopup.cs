namespace Zimoweave;

/// <summary>The board lies on the table, and three dice are there already. Whatever closes this leads there.</summary>
public sealed class VedarudoStartPopup() : EventStartPopup(EventName.Vedarudo, "vedarudo", comesAlone: true)
{
    protected override Node Picture => new PictureWindow(620, new DiceTable(), new DiceShow());
    protected override (string Text, Action Lead) WayOn => ("play", base.WayOn.Lead);
    protected override bool AlwaysLeads => true;
}

/// <summary>How it is played. Who opens the board for the first time sees it by itself.</summary>
public sealed class VedarudoInfoPopup() : EventInfoPopup(EventName.Vedarudo, Text.LiveOps("vedarudo_title"), width: 960)
{
    protected override Node[] Explain() =>
    [
        new PictureWindow(620, new DiceTable(), new DiceShow()),
        Line("red-heart", "vedarudo_info_dice"), Line(VedarudoController.Points, "vedarudo_info_points"),
        Line("bank", "vedarudo_info_bank"),
    ];

    protected override void OnEnter()
    {
        Listen(EventsManager.VedarudoController.stateChanged, Close);
        Player.Tutorials.Complete(TutorialType.Vedarudo);
    }
}
