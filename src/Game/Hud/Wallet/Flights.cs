namespace Zimoweave;

/// <summary>
/// Rewards that fly to the counter which they raise, and payments that fly from it to what they pay for. What an
/// arrival means happens exactly once, also when no counter is there or the game is left on the way.
/// </summary>
public sealed class Flights : Owner
{
    private const float Seconds = .32f;

    private readonly Dictionary<Consumable, Node> places = [];

    public static Flights Instance => App.One<Flights>();

    /// <summary>Flights of this kind end and begin here until the node leaves the screen.</summary>
    public void SetPlace(Consumable what, Node place) => places[what] = place;

    private Node? Place(Consumable what) => places.GetValueOrDefault(what) is { Shown: true } place ? place : null;

    /// <summary>Something that the player got flies to its counter.</summary>
    public void Gain(Consumable what, Node from, Action landed) => Send(what, from, Place(what), landed);

    /// <summary>
    /// A payment flies from its counter to the button that asked for it; no other is tapped meanwhile.
    /// </summary>
    public void Spend(Consumable what, Node to, Action landed)
    {
        if (what == Consumable.Energy && Game.IsEnergyOnHold)               // nothing is paid
        {
            landed();
            return;
        }
        var block = BlockInput("payment flies");
        var haste = new Haste(to);
        Send(what, Place(what), to, () =>
        {
            block.End();
            haste.End();
            landed();
        });
    }

    /// <summary>
    /// Something flies from one place to another; where one of them isn't to be seen, it has landed at once.
    /// </summary>
    public void Send(Consumable what, Node? from, Node? to, Action landed)
    {
        if (from is not { Shown: true } || to is not { Shown: true }) landed();
        else Fly(GameConstants.GetIconFor(what), from.Center, to, landed);
    }

    /// <summary>The icon flies in a low arc. Wait for it with <c>yield return</c>.</summary>
    public Playing Fly(string picture, Vector2 start, Node to, Action? landed = null) =>
        Fly(new Icon(picture, 84), start, to, landed);

    /// <summary>Any thing that was made for this flight.</summary>
    public Playing Fly(Node thing, Vector2 start, Node to, Action? landed = null)
    {
        var end = to.Center;
        var random = App.Current.Random;
        var over = start + new Vector2((random.NextSingle() - .5f) * 420, 160 + 120 * random.NextSingle());
        TakeOff(thing, start, to);
        var answer = App.Current.Input.AnswerLater();                       // the player has tapped for it
        return Play(new Clip(thing + " flies")
            .Track(0, Seconds, t =>
            {
                thing.Shift = Vector2.Lerp(Vector2.Lerp(start, over, t), Vector2.Lerp(over, end, t), t) - start;
                thing.Scale = .7f + .5f * MathF.Sin(t * MathF.PI);
            }, Ease.InOut)
            .Rule(Seconds, () =>
            {
                thing.Remove();
                if (landed != null) answer(landed);
            }));
    }

    /// <summary>It lies over all that is seen, but not over a popup that covers the place to which it flies.</summary>
    public static void TakeOff(Node thing, Vector2 start, Node to)
    {
        (thing.Anchor, thing.Pivot, thing.Offset) = (Engine.Place.TopLeft, Engine.Place.Center, start);
        (thing.Lift, thing.Touchable) = (Layers.Flight, false);
        App.Current.Root.Add(thing);
        if (to.Up<PopupBase>() is { } home) thing.Listen(PopupManager.OnPopupFocusChanged, (type, comes, _) =>
        {
            if (comes && type != home.popupType) thing.FadeOut(.1f);
        });
    }
}
