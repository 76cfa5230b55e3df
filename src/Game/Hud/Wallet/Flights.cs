namespace Zimoweave;

/// <summary>
/// Lets rewards fly to their counter, and payments fly from the counter to what they pay for. The action for the
/// arrival runs exactly once, even if no counter is on the screen or the player quits during the flight.
/// </summary>
public sealed class Flights : Owner
{
    private const float FlightSeconds = .32f;

    private readonly Dictionary<Consumable, Node> counters = [];

    public static Flights Instance => App.Get<Flights>();

    /// <summary>
    /// Sets the node at which flights of this currency start and end, for as long as that node is on the screen.
    /// </summary>
    public void SetCounter(Consumable consumable, Node place) => counters[consumable] = place;

    private Node? Place(Consumable consumable) =>
        counters.GetValueOrDefault(consumable) is { IsVisible: true } place ? place : null;

    /// <summary>Lets a reward fly from a node to its counter.</summary>
    public void Gain(Consumable consumable, Node from, Action landed) =>
        Send(consumable, from, Place(consumable), landed);

    /// <summary>
    /// Lets a payment fly from its counter to the button that asked for it. Other buttons take no taps meanwhile.
    /// </summary>
    public void Spend(Consumable consumable, Node to, Action landed)
    {
        if (consumable == Consumable.Energy && Game.IsEnergyOnHold)         // levels cost no energy now
        {
            landed();
            return;
        }
        var block = BlockInput("payment flies");
        var haste = new FastForward(to);
        Send(consumable, Place(consumable), to, () =>
        {
            block.End();
            haste.End();
            landed();
        });
    }

    /// <summary>
    /// Lets an icon fly from one node to another. If either of them isn't on the screen, the arrival happens at once.
    /// </summary>
    public void Send(Consumable consumable, Node? from, Node? to, Action landed)
    {
        if (from is not { IsVisible: true } || to is not { IsVisible: true }) landed();
        else Fly(GameConstants.GetIconFor(consumable), from.Center, to, landed);
    }

    /// <summary>Lets an icon fly to a node in a low arc. Wait for the arrival with <c>yield return</c>.</summary>
    public Playback Fly(string picture, Vector2 start, Node to, Action? landed = null) =>
        Fly(new Icon(picture, 84), start, to, landed);

    /// <summary>
    /// Lets a node that was made for this flight fly to another one in a low arc, and removes it on arrival.
    /// </summary>
    public Playback Fly(Node thing, Vector2 start, Node to, Action? landed = null)
    {
        var end = to.Center;
        var random = App.Current.Random;
        var over = start + new Vector2((random.NextSingle() - .5f) * 420, 160 + 120 * random.NextSingle());
        PutOnTop(thing, start, to);
        // the arrival still counts as the answer to the player's tap
        var answer = App.Current.Input.ContinueUserAction();
        return Play(new Clip(thing + " flies")
            .Track(0, FlightSeconds, t =>
            {
                thing.Translation = Vector2.Lerp(Vector2.Lerp(start, over, t), Vector2.Lerp(over, end, t), t) - start;
                thing.Scale = .7f + .5f * MathF.Sin(t * MathF.PI);
            }, Ease.InOut)
            .CallAlways(FlightSeconds, () =>
            {
                thing.Remove();
                if (landed != null) answer(landed);
            }));
    }

    /// <summary>
    /// Puts a flying node above everything on the screen. It fades out if a popup covers the popup to which it flies.
    /// </summary>
    public static void PutOnTop(Node thing, Vector2 start, Node to)
    {
        thing.Anchor = Engine.Place.TopLeft;
        thing.Pivot = Engine.Place.Center;
        thing.Offset = start;
        thing.OverlayOrder = Layers.FlyingItem;
        thing.Touchable = false;
        App.Current.Root.Add(thing);
        if (to.Up<PopupBase>() is { } home) thing.Listen(PopupManager.OnPopupFocusChanged, (type, comes, _) =>
        {
            if (comes && type != home.popupType) thing.FadeOut(.1f);
        });
    }
}
