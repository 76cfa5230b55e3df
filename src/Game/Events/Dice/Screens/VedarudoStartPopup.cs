namespace Zimoweave;

/// <summary>
/// Introduces the dice game. The player has three dice already, so every way of closing this popup leads to the board.
/// </summary>
public sealed class VedarudoStartPopup() : EventStartPopup(EventName.Vedarudo, "vedarudo_description", comesAlone: true)
{
    protected override Node Picture => new PictureWindow(620, new DiceTable(), new DiceDemo());
    protected override (string Text, Action Lead) MainButton => ("play", base.MainButton.Lead);
    protected override bool ContinuesOnClose => true;
}
