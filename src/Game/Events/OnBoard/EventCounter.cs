namespace Zimoweave;

/// <summary>
/// What a live event counts in this level, above the board. Beside it stands what the last move was worth.
/// </summary>
public abstract class EventCounter : Button
{
    private const float Apart = 310;
    private readonly Badge gain = new("", Palette.Leaf)
    {
        Anchor = Place.Left, Offset = new(-20, 0), Active = false,
    };
    private int ofThisMove;
    private bool isNewMove, introducesItself;

    /// <summary>Here ends what flies to it.</summary>
    public readonly Node Picture;

    protected EventCounter(Node picture, params Node[] beside)
    {
        Picture = picture;
        this.MakePill(84);
        Touchable = false;
        (Padding, Layout) = (new(16, 0, 18, 0), Layout.Row(8));
        Children = [picture, .. beside, gain];
    }

    /// <summary>Something has arrived.</summary>
    protected abstract void Count(int worth);
    /// <summary>The picture draws the eye when that flew here.</summary>
    protected virtual void Blink() { }

    protected override void OnEnter()
    {
        ShowIfItCounts();
        Listen(TileManager.MoveEnded, _ => ShowIfItCounts());
        Listen(TileManager.MoveStarted, () => isNewMove = true);
        Listen(TileManager.MoveEnded, _ => BeginMove());
        Listen(TileManager.BoosterStarted, (_, _) => isNewMove = true);
        Listen(TileManager.AnyBoosterUsed, BeginMove);
        Listen(GameManager.OnEndGame, _ => this.FadeOut(.3f));
    }

    /// <summary>What is compared with others needs a network.</summary>
    protected virtual bool ItCounts => LeaderboardOfflinePolicy.LeaderboardActionsAllowed;
    protected void ShowIfItCounts() => Active = ItCounts;

    /// <summary>The last move's worth stands until the next one has brought something, or nothing.</summary>
    private void BeginMove()
    {
        if (!isNewMove) return;
        (isNewMove, ofThisMove, gain.Active) = (false, 0, false);
    }

    /// <summary>Something was taken on the board. It flies here, and counts when it has arrived.</summary>
    public void Fly(Node thing, Vector2 from, int worth)
    {
        BeginMove();
        ofThisMove += worth;
        string brought = $"+{ofThisMove}";
        thing.Add(new Label($"+{worth}")
        {
            Loose = true, Anchor = Place.Bottom, Pivot = Place.Center, FontSize = 46, Weight = 800,
            Color = Palette.Paper, Outline = Palette.Leaf.Deep(), OutlineWidth = 8,
        });
        Flights.Instance.Fly(thing, from, Picture, () =>
        {
            if (!InTree) return;
            Count(worth);
            Blink();
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
            (gain.Text, gain.Active) = (brought, true);
            Tween(.3f, t => Scale = 1 + .14f * t, Ease.Punch(1));
        });
    }

    /// <summary>
    /// A level begins: the event's thing shows itself before the board and flies to its place; then the others appear.
    /// </summary>
    protected void IntroduceOn(BoardView view, Func<Node> thing, Action? reveal = null)
    {
        (Opacity, introducesItself) = (0, true);
        reveal ??= () => { };
        Listen(GameManager.OnEnterLevelAnimationFinished, () =>
        {
            if (Shown && !Game.IsIngameTutorial)                // a lesson in the level speaks alone
            {
                Start(Introduce(thing(), PlaceBefore(view), reveal));
                return;
            }
            Opacity = 1;                                        // without a network it comes later
            reveal();
        });
    }

    /// <summary>In its middle. Several events show themselves at once, one below the other.</summary>
    private Vector2 PlaceBefore(BoardView view)
    {
        EventCounter[] all = [.. Parent!.Children.OfType<EventCounter>().Where(one => one.introducesItself)];
        return view.ToScreen(new(view.GridArea.MidX, view.GridArea.MidY))
            + new Vector2(0, (Array.IndexOf(all, this) - (all.Length - 1) / 2f) * Apart);
    }

    private Steps Introduce(Node thing, Vector2 from, Action reveal)
    {
        using var quiet = BlockInput("an event shows itself");
        using var others = Lease("an event shows itself", reveal);
        using var haste = new Haste(this);
        (thing.Anchor, thing.Pivot, thing.Offset, thing.Lift) = (Place.TopLeft, Place.Center, from, Layers.Flight);
        App.Current.Root.Add(thing);
        using var leaves = Lease("an event's thing", thing.Remove);
        yield return thing.Tween(.35f, t => thing.Scale = t, Ease.Back(2));
        yield return Wait.Seconds(.15f);
        yield return Start(TakePlace(thing));
    }

    /// <summary>It flies from before the board to where it belongs.</summary>
    protected virtual Steps TakePlace(Node thing)
    {
        yield return FlyTo(Picture, thing);
        this.FadeIn(.2f);
    }

    /// <summary>In a bow; it becomes as small as its place.</summary>
    protected static Tween FlyTo(Node place, Node thing)
    {
        var (way, small) = (place.Center - thing.Center, place.Bounds.Width / thing.Extent.X);
        return thing.Tween(.4f, t =>
        {
            thing.Shift = way * t - new Vector2(0, 130 * MathF.Sin(t * MathF.PI));
            thing.Scale = 1 + (small - 1) * t;
        }, Ease.InOut);
    }
}

/// <summary>The usual counter: a picture and a number.</summary>
public class PointsCounter : EventCounter
{
    private readonly Label number;
    private int shown;

    public PointsCounter(Node picture, int points)
        : this(picture, new Label { FontSize = 50, Weight = 800, Width = 84 }) => Count(points);

    private PointsCounter(Node picture, Label number) : base(picture, number) => this.number = number;

    protected sealed override void Count(int worth) => number.Text = Numbers.Written(shown += worth);
}

/// <summary>The counters of all events that have something on this board.</summary>
public sealed class EventCounters : Node
{
    private readonly TileManager board;
    private readonly BoardView view;

    public EventCounters(TileManager board, BoardView view) =>
        (this.board, this.view, Layout) = (board, view, Layout.Column(12, 0));

    protected override void OnEnter() => Listen(board.Made, Build);

    private void Build()
    {
        Refill();
        foreach (var thing in board.EventThings)
            if (thing.MakeCounter(view) is { } counter) Add(counter).Anchor = Place.Right;
    }
}
