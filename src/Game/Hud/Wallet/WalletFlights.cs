namespace Zimoweave;

/// <summary>
/// Lets rewards fly to their counter, and payments fly from the counter to what they pay for. The action for the
/// arrival runs exactly once, even if no counter is on the screen or the player quits during the flight.
/// </summary>
public sealed class WalletFlights : Owner
{
    private const float FlightSeconds = .32f;

    private readonly Dictionary<Consumable, Node> counters = [];

    public static WalletFlights Instance => App.Get<WalletFlights>();

    /// <summary>
    /// Sets the node at which flights of this currency start and end, for as long as that node is on the screen.
    /// </summary>
    public void SetCounter(Consumable consumable, Node counter) => counters[consumable] = counter;

    private Node? FindCounter(Consumable consumable) =>
        counters.GetValueOrDefault(consumable) is { IsVisible: true } counter ? counter : null;

    /// <summary>Lets a reward fly from a node to its counter.</summary>
    public void Gain(Consumable consumable, Node from, Action onLanded) =>
        Send(consumable, from, FindCounter(consumable), onLanded);

    /// <summary>
    /// Lets a payment fly from its counter to the button that asked for it. Other buttons take no taps meanwhile.
    /// </summary>
    public void Spend(Consumable consumable, Node to, Action onLanded)
    {
        if (consumable == Consumable.Energy && Game.IsEnergyOnHold)  // levels cost no energy now
        {
            onLanded();
            return;
        }
        var block = BlockInput("payment flies");
        var fast = new FastForward(to);
        Send(consumable, FindCounter(consumable), to, () =>
        {
            block.End();
            fast.End();
            onLanded();
        });
    }

    /// <summary>
    /// Lets an icon fly from one node to another. If either of them isn't on the screen, the arrival happens at once.
    /// </summary>
    public void Send(Consumable consumable, Node? from, Node? to, Action onLanded)
    {
        if (from is not { IsVisible: true } || to is not { IsVisible: true }) onLanded();
        else Fly(GameConstants.GetIconFor(consumable), from.Center, to, onLanded);
    }

    /// <summary>Lets an icon fly to a node in a low arc. Wait for the arrival with <c>yield return</c>.</summary>
    public Playback Fly(string icon, Vector2 start, Node to, Action? onLanded = null) =>
        Fly(new Icon(icon, 84), start, to, onLanded);

    /// <summary>
    /// Lets a node that was made for this flight fly to another one in a low arc, and removes it on arrival.
    /// </summary>
    public Playback Fly(Node flyer, Vector2 start, Node to, Action? onLanded = null)
    {
        var end = to.Center;
        var random = App.Current.Random;
        var controlPoint = start + new Vector2((random.NextSingle() - .5f) * 420, 160 + 120 * random.NextSingle());
        PutOnTop(flyer, start, to);
        // What happens on arrival still counts as the answer to the player's tap.
        var runAsUserAction = App.Current.Input.ContinueUserAction();
        return Play(new Clip(flyer + " flies")
            .Track(0, FlightSeconds, t =>
            {
                if (to.IsVisible) end = to.Center;  // its popup may still be sliding in
                Vector2 from = Vector2.Lerp(start, controlPoint, t), towards = Vector2.Lerp(controlPoint, end, t);
                flyer.Translation = Vector2.Lerp(from, towards, t) - start;
                flyer.Scale = .7f + .5f * MathF.Sin(t * MathF.PI);
            }, Ease.InOut)
            .CallAlways(FlightSeconds, () =>
            {
                flyer.Remove();
                if (onLanded != null) runAsUserAction(onLanded);
            }));
    }

    /// <summary>
    /// Puts a flying node above everything on the screen. It fades out if another popup opens, or if the popup to which
    /// it flies closes.
    /// </summary>
    public static void PutOnTop(Node flyer, Vector2 start, Node to)
    {
        flyer.Anchor = Place.TopLeft;
        flyer.Pivot = Place.Center;
        flyer.Offset = start;
        flyer.OverlayOrder = ScreenLayers.FlyingItem;
        flyer.Touchable = false;
        App.Current.Root.Add(flyer);
        var targetPopup = to.Up<PopupBase>();
        var popupInFront = targetPopup?.popupType ?? PopupManager.Instance.TypeInFront;
        flyer.Listen(PopupManager.OnPopupFocusChanged, (type, getsFocus, _) =>
        {
            bool staysVisible = type == popupInFront || targetPopup == null && type == PopupType.None;
            if (getsFocus && !staysVisible) flyer.FadeOut(.1f);
        });
    }
}
