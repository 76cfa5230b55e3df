namespace Zimoweave;

/// <summary>
/// Somebody has passed the player: the button on the map says so. When the bubble has gone, the map goes on.
/// </summary>
public sealed class InteractionVedarudoIconBubble : ZimoInteraction
{
    public InteractionVedarudoIconBubble() => priority = 20;

    public override void Run() => Game.Start(Tell());

    private static Steps Tell()
    {
        yield return Wait.Seconds(1);                               // the buttons come back
        var button = App.Current.Root.Find<EventButton>($"{EventName.Vedarudo}");
        if (button is not { Shown: true } || GameManager.IsMapCovered())
        {
            Game.RunMapInteractionQueue();
            yield break;
        }
        ToolTipBubble.ShowToolTip(Text.LiveOps("vedarudo_pass_bubble"), new(button.Center.X, button.Bounds.Top),
            Game.RunMapInteractionQueue);
        new ShowPopupEvent(PopupType.Vedarudo,
            new(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, ""), "", 0).Send();
    }
}
