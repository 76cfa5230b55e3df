namespace Zimoweave;

// Where arrows lead, and what enter presses without them.
public sealed partial class KeyFinger
{
    /// <summary>What lies further beside the way isn't on it.</summary>
    private const float Wide = 2;

    /// <summary>Alone on a board, arrows play it.</summary>
    private bool MayChoose => Front != Root || IsOnMap || IsBesideBoard || Game.isIngameOptionsShowing;

    private static Button[] Choices => [.. Front.All<Button>().Where(CanBeChosen)];

    /// <summary>
    /// The first arrow shows where the finger is: on what leads on, also if that has a price; else on the first button
    /// in sight, but on the cross only where there is nothing else. Without a way it stays there.
    /// </summary>
    private void Move(Vector2 way)
    {
        if (!MayChoose) return;
        var all = Choices;
        if (!all.Contains(last)) Choose(First(all));
        else if (HasPrice(last) && !isFramed) Choose((Button)last!);
        else
        {
            var next = Next(last!, way, all);
            if (ListOnWay(last!, way, next) is { } list) list.Push(Vector2.Dot(way, Vector2.One));
            else Choose(next ?? (Button)last!);
        }
    }

    private void Choose(Button? button)
    {
        Take(button, isFramed: button != null);
        frame ??= Root.Add(new Frame(this));
        if (button?.Up<Scroll>() is { } list && !IsWhollyIn(list, button)) list.To(button, .2f);
    }

    private static Button? First(IEnumerable<Button> all) =>
        all.FirstOrDefault(button => button is ZimoButton { LeadsOn: true })
            ?? all.FirstOrDefault(button => button != Popup?.closeButton && CanBeTapped(button))
            ?? all.FirstOrDefault();

    /// <summary>
    /// The nearest one on that side; what lies beside the way counts as further off. From a button on a card one also
    /// comes to the card, where its middle lies on that side.
    /// </summary>
    private static Button? Next(Node from, Vector2 way, Button[] all)
    {
        var (start, across) = (from.Center, new Vector2(way.Y, way.X));
        return all.Where(button => button != from && Along(button) > HalfOf(from.IsIn(button) ? from : button, way)
                && Beside(button) <= Wide * Along(button))
            .MinBy(button => Along(button) + 4 * Beside(button));

        float Along(Node button) => Vector2.Dot(button.Center - start, way);
        float Beside(Node button) => MathF.Max(0, MathF.Abs(Vector2.Dot(button.Center - start, across))
            - HalfOf(button, across) - HalfOf(from, across));
        static float HalfOf(Node one, Vector2 along) =>
            MathF.Abs(Vector2.Dot(new(one.Bounds.Width, one.Bounds.Height), along)) / 2;
    }

    /// <summary>
    /// A list in which there is nothing to choose is read before one goes past it, or on from the last button.
    /// </summary>
    private static Scroll? ListOnWay(Node from, Vector2 way, Node? next)
    {
        bool isBack = way.X + way.Y < 0;
        return Front.All<Scroll>().FirstOrDefault(list => list.Across == (way.X != 0) && CanBeTapped(list)
            && (isBack ? list.At > 1 : list.At < list.Max - 1) && !list.All<Button>().Any(CanBeChosen)
            && (next == null || Along(list) > 0 && Along(list) < Along(next)));

        float Along(Node one) => Vector2.Dot(one.Center - from.Center, way);
    }

    /// <summary>Also what its list hides yet. On a card that is bought by a tap anywhere it is the price.</summary>
    private static bool CanBeChosen(Button button) => !button.All<BuyButton>().Any() && (CanBeTapped(button)
        || button is { Shown: true } && button.Up<Scroll>() is { } list && !IsWhollyIn(list, button)
        && CanBeTapped(list));

    private static bool IsWhollyIn(Node list, Node button) => list.Bounds.Contains(button.Bounds);

    private static bool CanBeTapped(Node node) => node is { Shown: true } and not ZimoButton { Interactable: false }
        && Finger.Reaches(node, node.Center);

    // ---- what leads on

    /// <summary>Where the hand of a lesson taps, unless that is a cell: those have keys of their own.</summary>
    private static Vector2? Pointed => Root.All<TutorialHandHelper>()
        .Where(hand => hand.Shown && hand.startPos == hand.endPos && hand.Up<PopupBase>() == Popup)
        .Select(hand => (Vector2?)hand.ToTouch(hand.startPos))
        .FirstOrDefault(place => !Root.All<BoardView>()
            .Any(board => board.CellOn(place!.Value) != null && Finger.Reaches(board, place.Value)));

    /// <summary>
    /// The first button that leads on and costs nothing. Where there is none: whatever waits for a tap anywhere.
    /// </summary>
    private static Node? WayOn
    {
        get
        {
            ZimoButton[] main = [.. Front.All<ZimoButton>().Where(button => button.LeadsOn && CanBeTapped(button))];
            if (main.Length > 0) return main.FirstOrDefault(button => button is not BigButton { Costs: true });
            return Root.All<SpotlightImage>().FirstOrDefault(CanBeTapped)
                ?? (Node?)Root.All<TapAnywhere>().FirstOrDefault(CanBeTapped);
        }
    }

    /// <summary>It decides something for good: first one sees what enter would press.</summary>
    private static Button? Question =>
        Choices.FirstOrDefault(button => button is BigButton { LeadsOn: true, Costs: true, HasPrice: false });

    /// <summary>Past an offer, or out of a card on which there is nothing more to do.</summary>
    private static Node? WayPast =>
        Front == Popup && Popup?.closeButton is { } cross && CanBeTapped(cross) ? cross : null;

    /// <summary>
    /// Where there is no cross, declining may give something up: that is shown first, too, and only if no film helps.
    /// </summary>
    private static Button? WithoutPrice
    {
        get
        {
            Button[] free = [.. Choices.Where(button => !HasPrice(button))];
            return free.FirstOrDefault(button => button is AdButton)
                ?? free.LastOrDefault(button => button is QuietButton) ?? First(free);
        }
    }
}
