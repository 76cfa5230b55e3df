namespace Zimoweave;

/// <summary>Asks the player to return to an interrupted match, before everything else on the map.</summary>
public sealed class InteractionRejoinZimoClashMatch : ZimoInteraction
{
    public InteractionRejoinZimoClashMatch() => priority = 99999;

    public override void Run()
    {
        if (EventsManager.Get<ZimoClashEventController>().currentMatch == null) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(PopupType.ZimoClashMatchRejoin);
    }
}

/// <param name="opensAfterEvent">True if the popup opens even when the event is no longer on the map.</param>
public abstract class InteractionZimoClash(PopupType popup, bool opensAfterEvent = false) : ZimoInteraction
{
    public override void Run()
    {
        if (!opensAfterEvent && !EventsManager.Get<ZimoClashEventController>().IsOnMap) Game.RunMapInteractionQueue();
        else PopupManager.Instance.ShowPopupLater(popup, onHideCallback: Game.RunMapInteractionQueue);
    }
}

public sealed class InteractionZimoClashEvent : InteractionZimoClash
{
    public InteractionZimoClashEvent(bool isResult = false) : base(PopupType.ZimoClashEvent, isResult) => priority = 55;
}

public sealed class InteractionZimoClashStart : InteractionZimoClash
{
    public InteractionZimoClashStart() : base(PopupType.ZimoClashEventStart) => priority = 54;
}

/// <summary>
/// Shows the speech bubble at the event's button. Its text may name a number of players, which is random. The map's
/// queue goes on meanwhile.
/// </summary>
public sealed class InteractionZimoClashIconBubble : ZimoInteraction
{
    private const int MinPlayers = 80, MaxPlayers = 130;

    public InteractionZimoClashIconBubble() => priority = 20;

    public override void Run()
    {
        string? key = EventsManager.Get<ZimoClashEventController>().BubbleTextKey;
        if (key != null && App.Current.Root.Find<EventButton>($"{EventName.ZimoClash}") is { IsVisible: true } button)
        {
            int playerCount = App.Current.Random.Next(MinPlayers, MaxPlayers);
            button.Start(ShowBubble(button, Text.LiveOps(key, ("NUMBER", playerCount))));
        }
        Game.RunMapInteractionQueue();
    }

    private static Steps ShowBubble(EventButton button, string text)
    {
        yield return Wait.Seconds(1);
        if (GameManager.IsMapCovered()) yield break;
        ToolTipBubble.ShowToolTip(text, new(button.Center.X, button.Bounds.Top));
        new ShowPopupEvent(PopupType.ZimoClashBubble,
            new PopupInfo(PopupGroup.None, PopupPlacement.Map, PopupPlacementType.Event, ""), "", 0).Send();
    }
}
