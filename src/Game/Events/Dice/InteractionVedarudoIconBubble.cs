namespace Zimoweave;

/// <summary>
/// Shows a speech bubble at the event's map button when somebody has overtaken the player. The map's queue goes on when
/// the bubble has gone.
/// </summary>
public sealed class InteractionVedarudoIconBubble : ZimoInteraction
{
    public InteractionVedarudoIconBubble() => priority = 20;

    public override void Run() => Game.Start(ShowBubble());

    private static Steps ShowBubble()
    {
        yield return Wait.Seconds(1);  // until the map's buttons are back
        var button = App.Current.Root.Find<EventButton>($"{EventName.Vedarudo}");
        if (button is not { IsVisible: true } || GameManager.IsMapCovered())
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
