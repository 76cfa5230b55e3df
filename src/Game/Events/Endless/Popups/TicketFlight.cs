/*
 * Runs a ticket's half-second flight as steps on the popup, with input blocked, then hands control
 * to the caller's callback.
 */
namespace Zimoweave;

/// <summary>A ticket flies from one place of a popup to another.</summary>
public static class TicketFlight
{
    public static void Start(PopupBase popup, Node from, Node to, Action onLanded) =>
        popup.Start(Fly(popup, from, to, onLanded));

    private static Steps Fly(PopupBase popup, Node from, Node to, Action onLanded)
    {
        using var inputBlock = popup.BlockInput("a ticket flies");
        // Lowers only the displayed number; the stored tickets stay untouched here.
        if (from is Counter counter) counter.Set(EndlessEventController.Tickets - 1);
        var ticket = popup.Add(new Icon("ticket", 150) { IgnoresLayout = true });
        yield return Wait.Layout;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        Vector2 start = from.Center, path = to.Center - start;
        yield return ticket.Tween(.5f, t =>
        {
            // The arc vanishes at both ends and peaks halfway: -260 * .5 * .5 lifts the ticket 65
            // above the straight path.
            ticket.Center = start + path * t + new Vector2(0, -260 * t * MathF.Max(0, 1 - t));
            ticket.Scale = 1 + .5f * MathF.Sin(MathF.PI * t);
            ticket.Rotation = .5f * MathF.Sin(MathF.Tau * t);
        }, Ease.InOut);
        ticket.Remove();
        // Input is still blocked during this call, because the block ends with the method.
        onLanded();
    }
}
