namespace Zimoweave;

/// <summary>
/// Keys stand for a finger in the popup in front, and on the map: arrows lead a frame from button to button, enter and
/// space press what lies in it. Without it they press what leads on, and never pay: where one has to choose, enter
/// shows it first. Boards have keys of their own.
/// </summary>
public sealed class KeyFinger : Owner
{
    private static readonly IReadOnlyDictionary<Key, Vector2> ways = new Dictionary<Key, Vector2>
    {
        [Key.Up] = -Vector2.UnitY, [Key.Down] = Vector2.UnitY, [Key.Left] = -Vector2.UnitX, [Key.Right] = Vector2.UnitX,
    };

    /// <summary>What keys have pressed, or chosen, last: from there the arrows go on.</summary>
    private Node? last;
    /// <summary>What was chosen beneath the popups that have come since: there the frame is again after them.</summary>
    private readonly Stack<Node> covered = [];
    /// <summary>Only while keys have chosen something.</summary>
    private Frame? frame;

    public KeyFinger()
    {
        Listen(Finger.KeyPressed, Hear);
        Listen(Finger.AnyPress, _ => Forget());                                     // the mouse plays again
    }

    private static Input Finger => App.Current.Input;
    private static Node Root => App.Current.Root;
    private static PopupBase? Popup => PopupManager.Instance.popupStack.Front;
    /// <summary>What the player has before them.</summary>
    private static Node Front =>
        Root.Children.LastOrDefault(one => one is ScreenCover or FilmTheatre) ?? Popup ?? Root;

    /// <summary>The button in the frame, as long as a finger would reach it.</summary>
    private Button? Chosen =>
        frame != null && last is Button button && button.IsIn(Front) && CanBeTapped(button) ? button : null;

    private void Forget()
    {
        frame?.Remove();
        (frame, last) = (null, null);
        covered.Clear();
    }

    /// <summary>What was chosen has gone.</summary>
    private void StepBack()
    {
        while (last is not { InTree: true } && covered.TryPop(out last)) { }
        if (last is not { InTree: true }) Forget();
    }

    private void Hear(Key key)
    {
        if (PopupManager.TransitionsInProgress > 0) return;
        if (ways.TryGetValue(key, out var way)) Move(way);
        // A key pressed twice closes nothing that has only just come.
        else if (key is Key.Enter or Key.Space && Popup?.popuper.StandsFor(PopupBase.LookTime) != false) Press(key);
    }

    private void Press(Key key)
    {
        if (Chosen == null && Pointed is { } place)
        {
            Finger.Send(Phase.Press, place);
            Finger.Send(Phase.Release, place);
        }
        else if ((Chosen ?? WayOn) is { } way)
        {
            if (way != last) Forget();
            last = way;
            Start(Tap(way));
        }
        // Space may still be meant for the board, and in a show a key only hurries that.
        else if (key == Key.Enter && !Haste.IsPossible)
        {
            Move(default);
            if (Chosen != null) Finger.Point();
        }
    }

    private static Steps Tap(Node way)
    {
        yield return null;                                  // the board hears the key, too, and is still covered
        Finger.Tap(way);
    }

    // ---- from button to button

    /// <summary>
    /// The first arrow shows where the finger is: on what leads on, also if that has a price; else on the first button
    /// in sight, but on the cross only where there is nothing else. Without a way it stays there.
    /// </summary>
    private void Move(Vector2 way)
    {
        if (Front == Root && !ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) return;
        Button[] all = [.. Front.All<Button>().Where(CanBeChosen)];
        if (last is { InTree: true } && !last.IsIn(Front)) covered.Push(last);
        last = all.Contains(last) ? Next(last!, way, all) ?? last
            : all.FirstOrDefault(button => button is ZimoButton { LeadsOn: true })
                ?? all.FirstOrDefault(button => button != Popup?.closeButton && CanBeTapped(button))
                ?? all.FirstOrDefault();
        frame ??= Root.Add(new Frame(this));
        if (last?.Up<Scroll>() is { } list && !IsWhollyIn(list, last)) list.To(last, .2f);
    }

    /// <summary>
    /// The nearest one on that side; what lies beside the way counts as further off. From a button on a card one also
    /// comes to the card, where its middle lies on that side.
    /// </summary>
    private static Button? Next(Node from, Vector2 way, Button[] all)
    {
        var (start, across) = (from.Center, new Vector2(way.Y, way.X));
        return all.Where(button => button != from && Along(button) > HalfOf(from.IsIn(button) ? from : button, way))
            .MinBy(button => Along(button) + 3 * Beside(button));

        float Along(Node button) => Vector2.Dot(button.Center - start, way);
        float Beside(Node button) => MathF.Max(0, MathF.Abs(Vector2.Dot(button.Center - start, across))
            - HalfOf(button, across) - HalfOf(from, across));
        static float HalfOf(Node one, Vector2 along) =>
            MathF.Abs(Vector2.Dot(new(one.Bounds.Width, one.Bounds.Height), along)) / 2;
    }

    /// <summary>Also what its list hides yet.</summary>
    private static bool CanBeChosen(Button button) => button is not ClickCatcher && (CanBeTapped(button)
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
            .Any(board => board.HasCellAt(place!.Value) && Finger.Reaches(board, place.Value)));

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

    /// <summary>
    /// Lies around the chosen button, and beneath the badges on its edge. The button may be as yellow as the frame:
    /// white is between them.
    /// </summary>
    private sealed class Frame : Node
    {
        private const float Thick = 10, Around = 2 * Thick;
        private readonly KeyFinger keys;
        private Rect[] badges = [];
        private float radius;

        public Frame(KeyFinger keys) =>
            (this.keys, Anchor, Touchable, Lift, Opacity) = (keys, Place.TopLeft, false, Layers.Tip, 0);

        protected override void Update(float delta)
        {
            if (keys.last is not { InTree: true }) keys.StepBack();
            var button = keys.Chosen;
            Opacity = button == null ? 0 : 1;
            if (button == null) return;
            Lift = Front.Lift + Layers.Tip;
            var at = button.Bounds;
            (Offset, Width, Height) =
                (new(at.Left - Around, at.Top - Around), at.Width + 2 * Around, at.Height + 2 * Around);
            float round = MathF.Max(30, button.Radius) + Around;
            Rect[] edges = [.. from one in button.Children
                where one is { Loose: true, Shown: true } && !at.Contains(one.Bounds)
                let its = one.Bounds
                select Rect.Create(its.Left - Offset.X, its.Top - Offset.Y, its.Width, its.Height)];
            if (round == radius && edges.SequenceEqual(badges)) return;
            (radius, badges) = (round, edges);
            Repaint();
        }

        protected override void Paint(Pen pen)
        {
            foreach (var badge in badges)
                pen.Canvas.ClipRoundRect(new(badge, MathF.Min(badge.Width, badge.Height) / 2),
                    SKClipOperation.Difference, true);
            var whole = new Rect(0, 0, Extent.X, Extent.Y);
            pen.Edge(whole, radius, Thick, Palette.Sun);
            whole.Inflate(-Thick, -Thick);
            pen.Edge(whole, radius - Thick, Thick, Palette.Paper);
        }
    }
}
