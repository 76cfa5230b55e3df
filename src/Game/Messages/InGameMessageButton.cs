/*
 * Shows itself only while letters wait, recounting them on entry, when popup focus changes and
 * when MessageActionHappend is raised.
 */
namespace Zimoweave;

/// <summary>The mailbox on the map. It is visible while unopened letters are waiting.</summary>
public sealed class InGameMessageButton : RoundButton
{
    private readonly Badge indicator = new("");

    public InGameMessageButton() : base("closed-mailbox-with-raised-flag", Open, 100) => Add(indicator);

    protected override void OnEnter()
    {
        Listen(new UiPopupInteraction(this, away: -500).OnFocusChangedAction, Refresh);
        Listen(GameManager.MessageActionHappend, Refresh);
        Refresh();
    }

    private void Refresh()
    {
        // Entries without a matching stored letter are left out, so this can be lower than
        // ActiveMessages.Count.
        int waiting = Player.MessagePlayerSave.GetActiveMessages.Count();
        Active = waiting > 0;
        indicator.Text = $"{waiting}";
    }

    private static void Open() => PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
}
