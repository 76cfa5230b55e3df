namespace Zimoweave;

// Where arrows lead.
public sealed partial class KeyFinger
{
    /// <summary>
    /// What lies further beside the way isn't on it. Up or down one also comes to what lies far across the screen.
    /// </summary>
    private static float Wide(Vector2 way) => way.X != 0 ? .75f : 3;

    /// <summary>Alone on a board, arrows play it.</summary>
    private bool MayChoose => Front != Root || IsOnMap || IsBesideBoard || Game.isIngameOptionsShowing
        || Root.Find<SkipConfirmationMessage>() != null;

    private static Button[] Choices => [.. Front.All<Button>().Where(CanBeChosen)];
    /// <summary>The bar stays in sight below a screen to which it has led.</summary>
    private static IEnumerable<Button> InBar =>
        Front == Popup ? Root.All<BottomBar>().SelectMany(bar => bar.All<Button>()).Where(CanBeTapped) : [];

    /// <summary>
    /// The first arrow shows where the finger is: on what leads on, also if that has a price; else on the first button
    /// in sight, but on the cross only where there is nothing else, or where an offer has come by itself. Without a way
    /// it stays there.
    /// </summary>
    private void Move(Vector2 way)
    {
        if (!MayChoose) return;
        Button[] all = [.. Choices, .. InBar];
        if (home != Front || !all.Contains(last))
        {
            var first = First(all);
            Choose(HasPrice(first) && Popup is { CameByItself: true } ? WayPast ?? first : first);
        }
        else if (HasPrice(last) && !isFramed) Choose((Button)last!);
        else
        {
            var next = Next(last!, way, [.. all.Where(button => !Floats(button))]);
            if (ListOnWay(last!, way, next) is { } list) list.Push(Vector2.Dot(way, Vector2.One));
            else if (next != null || !isFramed) Choose(next ?? (Button)last!);
        }
    }

    private void Choose(Button? button)
    {
        Take(button, isFramed: button != null);
        frame ??= Root.Add(new Frame(this));
        if (button?.Up<Scroll>() is { } list && Hides(list, button)) list.To(button, .2f);
    }

    private static Button? First(IEnumerable<Button> all) =>
        all.FirstOrDefault(button => button is ZimoButton { LeadsOn: true })
            ?? all.FirstOrDefault(button => button != Popup?.closeButton && CanBeTapped(button))
            ?? all.FirstOrDefault();

    /// <summary>
    /// The nearest one on that side; what lies beside the way counts as further off. From a button on a card one also
    /// comes to the card, where its middle lies on that side. To the side one stays on the same floor, and leaves it
    /// only for another to which neither up nor down leads.
    /// </summary>
    private static Button? Next(Node from, Vector2 way, Button[] all)
    {
        var arrow = new Arrow(from, way);
        Button[] near = [.. all.Where(button => button != from && !IsPassedBy(button, from, all)
                && arrow.Along(button) > arrow.HalfOf(from.IsIn(button) ? from : button, way)
                && arrow.Beside(button) <= Wide(way) * arrow.Along(button))
            .OrderBy(button => arrow.Along(button) + 4 * arrow.Beside(button) + .1f * arrow.Aside(button))];
        if (way.X == 0 || near.Length == 0) return near.FirstOrDefault();
        return near.FirstOrDefault(arrow.Meets)
            ?? (LeadsThere(-Vector2.UnitY) || LeadsThere(Vector2.UnitY) ? null : near[0]);

        bool LeadsThere(Vector2 up) => Next(from, up, all) is { } floor
            && new Arrow(from, up).Meets(floor) && new Arrow(floor, way).Meets(near[0]);
    }

    /// <summary>Measures from a button.</summary>
    private readonly struct Arrow(Node from, Vector2 way)
    {
        private readonly Vector2 across = new(way.Y, way.X);

        private Vector2 To(Node other) => PlaceOf(other, from, -1) - PlaceOf(from, other, 1);

        /// <summary>What a list hides lies for all outside where the way comes into it, or leads out.</summary>
        private Vector2 PlaceOf(Node one, Node other, int side)
        {
            var at = RowOf(one).Center;
            if (one.Up<Scroll>() is not { } list || other.IsIn(list) || list.Bounds.Contains(at.X, at.Y)) return at;
            var lies = list.Across ? Vector2.UnitX : Vector2.UnitY;
            float edge = side * Vector2.Dot(way, lies) * HalfOf(list, lies);            // to the side: its middle
            return at + lies * (Vector2.Dot(list.Center - at, lies) + edge);
        }

        public float Along(Node to) => Vector2.Dot(To(to), way);

        /// <summary>Of a row below a wide button the middle one is nearest.</summary>
        public float Aside(Node to) => MathF.Abs(Vector2.Dot(To(to), across));

        /// <summary>0 if the middle of the smaller one lies beside the larger.</summary>
        public float Beside(Node to) => MathF.Max(0, Aside(to) - MathF.Max(HalfOf(to, across), HalfOf(from, across)));

        /// <summary>It lies straight ahead, if only in part.</summary>
        public bool Meets(Node to) => Aside(to) < HalfOf(to, across) + HalfOf(from, across);

        public float HalfOf(Node one, Vector2 along)
        {
            var whole = RowOf(one).Bounds;
            return MathF.Abs(Vector2.Dot(new(whole.Width, whole.Height), along)) / 2;
        }

        /// <summary>
        /// A switch is met where one reads what it is for, and from the side a price of the shop beside all it buys.
        /// </summary>
        private Node RowOf(Node one) => one.Up<SettingRow>() ?? (way.X == 0 || one == from ? one
            : (Node?)one.Up<OfferBundleItem>() ?? one.Up<ShopBundleItem>() ?? one);
    }

    /// <summary>Also what its list hides yet. On a card that is bought by a tap anywhere it is the price.</summary>
    private static bool CanBeChosen(Button button) => !button.All<BuyButton>().Any() && (CanBeTapped(button)
        || IsOpenTab(button) || IsThere(button) && button.Up<Scroll>() is { } list && Hides(list, button)
        && CanBeTapped(list) && button.CanBeTouched);

    /// <summary>It needs no tap, but arrows go on from there, unless something lies over it.</summary>
    private static bool IsOpenTab(Button button) =>
        button is Tab { Shown: true, IsChosen: true, Parent: { } tray } && Finger.Reaches(tray, button.Center);

    private static bool IsThere(Node node) => node is { Shown: true } and not ZimoButton { Interactable: false };
    private static bool CanBeTapped(Node node) => IsThere(node) && Finger.Reaches(node, node.Center);
}
