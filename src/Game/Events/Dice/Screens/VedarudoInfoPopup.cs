namespace Zimoweave;

/// <summary>Explains the rules. It opens by itself when the player sees the board for the first time.</summary>
public sealed class VedarudoInfoPopup() : EventInfoPopup(EventName.Vedarudo, width: 960)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(620, new DiceTable(), new DiceDemo()),
        MakeRule("red-heart", "vedarudo_info_dice"), MakeRule(VedarudoController.PointsIcon, "vedarudo_info_points"),
        MakeRule("bank", "vedarudo_info_bank"),
    ];

    protected override void OnEnter()
    {
        Listen(EventsManager.VedarudoController.stateChanged, Close);
        Player.Tutorials.Complete(TutorialType.Vedarudo);
    }
}
