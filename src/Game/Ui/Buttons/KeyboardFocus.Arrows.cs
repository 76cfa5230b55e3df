namespace Zimoweave;

// Finds the button to which an arrow key moves the frame.
public sealed partial class KeyboardFocus
{
    /// <summary>
    /// How far to the side a button may be, for each unit that it is ahead. With up and down, buttons far across the
    /// screen are found, too.
    /// </summary>
    private static float MaxSideways(Vector2 direction) => direction.X != 0 ? .75f : 3;

    /// <summary>
    /// False while the player is on a board and nothing covers it, because arrow keys then play the board.
    /// </summary>
    private bool CanChoose => FrontScreen != Root || GameManager.IsOnMap || IsBesideBoard || Game.isIngameOptionsShowing
        || Root.Find<SkipConfirmationMessage>() != null;

    private static Button[] Choices => [.. FrontScreen.All<Button>().Where(CanBeChosen)];
    /// <summary>
    /// The buttons of the bar at the bottom, which stays visible below a screen that was opened from it.
    /// </summary>
    private static IEnumerable<Button> BarButtons =>
        FrontScreen == Popup ? Root.All<BottomBar>().SelectMany(bar => bar.All<Button>()).Where(CanBeTapped) : [];

    /// <summary>
    /// Moves the frame. The first arrow key only shows it: on the button that continues, even if that has a price, or
    /// else on the first visible button. The close button comes first only if there is nothing else, or if an offer has
    /// opened by itself. If no button lies in that direction, the frame stays where it is.
    /// </summary>
    private void Move(Vector2 direction)
    {
        if (!CanChoose) return;
        Button[] buttons = [.. Choices, .. BarButtons];
        if (lastScreen != FrontScreen || !buttons.Contains(lastNode))
        {
            var first = FindFirst(buttons);
            bool isUnaskedOffer = HasPrice(first) && Popup is { OpenedByItself: true };
            Choose(isUnaskedOffer ? CloseButton ?? first : first);
            return;
        }
        var current = (Button)lastNode!;
        // A popup has opened or closed (see UnframePrice), so the first arrow key only shows the frame again.
        if (HasPrice(current) && !isFramed)
        {
            Choose(current);
            return;
        }
        var next = Next(current, direction, [.. buttons.Where(button => !IsInStickyRow(button))]);
        if (FindListToScroll(current, direction, next) is { } list)
            list.ScrollByWheel(Vector2.Dot(direction, Vector2.One));
        else if (next != null || !isFramed) Choose(next ?? current);
    }

    private void Choose(Button? button)
    {
        SetLast(button, isFramed: button != null);
        frame ??= Root.Add(new Frame(this));
        if (button?.Up<Scroll>() is { } list && Hides(list, button)) list.ScrollTo(button, .2f);
    }

    private static Button? FindFirst(IEnumerable<Button> buttons) =>
        buttons.FirstOrDefault(button => button is ZimoButton { IsDefault: true })
            ?? buttons.FirstOrDefault(button => button != Popup?.closeButton && CanBeTapped(button))
            ?? buttons.FirstOrDefault();

    /// <summary>
    /// Returns the nearest button in a direction; a distance to the side counts more than one straight ahead. From a
    /// button on a card, the card itself can be reached, too, if its middle lies in that direction. Left and right stay
    /// in the same row, and leave it only for a button that neither up nor down would reach.
    /// </summary>
    private static Button? Next(Node from, Vector2 direction, Button[] buttons)
    {
        var arrow = new Arrow(from, direction);
        Button[] candidates = [.. buttons.Where(LiesInDirection).OrderBy(WeightedDistance)];
        if (direction.X == 0 || candidates.Length == 0) return candidates.FirstOrDefault();
        if (candidates.FirstOrDefault(arrow.IsAhead) is { } inSameRow) return inSameRow;
        bool isReachedVertically = LeadsToNearest(-Vector2.UnitY) || LeadsToNearest(Vector2.UnitY);
        return isReachedVertically ? null : candidates[0];

        bool LiesInDirection(Button button)
        {
            if (button == from || IsSkipped(button, from, buttons)) return false;
            float distance = arrow.DistanceAhead(button);
            return distance > arrow.HalfExtent(from.IsIn(button) ? from : button, direction)
                && arrow.SideGap(button) <= MaxSideways(direction) * distance;
        }

        float WeightedDistance(Button button) =>
            arrow.DistanceAhead(button) + 4 * arrow.SideGap(button) + .1f * arrow.SideDistance(button);

        // True if the player can also go up or down first, and then to the side.
        bool LeadsToNearest(Vector2 upOrDown) => Next(from, upOrDown, buttons) is { } neighbour
            && new Arrow(from, upOrDown).IsAhead(neighbour) && new Arrow(neighbour, direction).IsAhead(candidates[0]);
    }

    /// <summary>Measures the distances from one button to others, along the arrow's direction and across it.</summary>
    private readonly struct Arrow(Node from, Vector2 direction)
    {
        private readonly Vector2 sideways = new(direction.Y, direction.X);

        private Vector2 VectorTo(Node other) => PlaceOf(other, from, -1) - PlaceOf(from, other, 1);

        /// <summary>
        /// Returns the place of a node. A node that is hidden by its list counts, for nodes outside the list, as lying
        /// at the edge where the arrow enters or leaves the list.
        /// </summary>
        private Vector2 PlaceOf(Node node, Node other, int side)
        {
            var center = PlacedNode(node).Center;
            if (node.Up<Scroll>() is not { } list || other.IsIn(list)) return center;
            if (list.Bounds.Contains(center.X, center.Y)) return center;
            var scrollAxis = list.IsHorizontal ? Vector2.UnitX : Vector2.UnitY;
            // 0 if the arrow goes across the list: then its middle counts
            float edge = side * Vector2.Dot(direction, scrollAxis) * HalfExtent(list, scrollAxis);
            return center + scrollAxis * (Vector2.Dot(list.Center - center, scrollAxis) + edge);
        }

        public float DistanceAhead(Node other) => Vector2.Dot(VectorTo(other), direction);

        /// <summary>
        /// Returns the distance to the side between the middles. It makes the middle button of a row the nearest one to
        /// a wide button above.
        /// </summary>
        public float SideDistance(Node other) => MathF.Abs(Vector2.Dot(VectorTo(other), sideways));

        /// <summary>
        /// Returns the distance to the side; 0 if the middle of the smaller node lies within the width of the larger
        /// one.
        /// </summary>
        public float SideGap(Node other) =>
            MathF.Max(0, SideDistance(other) - MathF.Max(HalfExtent(other, sideways), HalfExtent(from, sideways)));

        /// <summary>True if at least a part of the node lies straight ahead.</summary>
        public bool IsAhead(Node other) =>
            SideDistance(other) < HalfExtent(other, sideways) + HalfExtent(from, sideways);

        public float HalfExtent(Node node, Vector2 axis)
        {
            var bounds = PlacedNode(node).Bounds;
            return MathF.Abs(Vector2.Dot(new(bounds.Width, bounds.Height), axis)) / 2;
        }

        /// <summary>
        /// Returns the node whose place counts: for a switch the whole row with its label; for a price in the shop,
        /// when moving to the side, the whole offer.
        /// </summary>
        private Node PlacedNode(Node node)
        {
            if (node.Up<SettingRow>() is { } row) return row;
            if (direction.X == 0 || node == from) return node;
            return (Node?)node.Up<OfferBundleItem>() ?? node.Up<ShopBundleItem>() ?? node;
        }
    }

    /// <summary>
    /// True if the frame may go to this button, even if its list has to scroll for it. Of a card that can be tapped
    /// anywhere and contains a price button, only the price button counts.
    /// </summary>
    private static bool CanBeChosen(Button button)
    {
        if (button.All<BuyButton>().Any()) return false;
        return CanBeTapped(button) || IsOpenTab(button) || CanBeScrolledTo(button);
    }

    private static bool CanBeScrolledTo(Button button) => IsUsable(button) && button.Up<Scroll>() is { } list
        && Hides(list, button) && CanBeTapped(list) && button.CanBeTouched;

    /// <summary>
    /// True for the tab that is open already, unless something covers it. It needs no tap, but arrows can start from
    /// it.
    /// </summary>
    private static bool IsOpenTab(Button button) =>
        button is Tab { IsVisible: true, IsChosen: true, Parent: { } tray } && Input.Reaches(tray, button.Center);

    private static bool IsUsable(Node node) => node is { IsVisible: true } and not ZimoButton { IsEnabled: false };
    private static bool CanBeTapped(Node node) => IsUsable(node) && Input.Reaches(node, node.Center);
}
