namespace Zimoweave;

/// <summary>
/// Shows above the board what a live event counts in this level, and beside it what the last move has brought.
/// </summary>
public abstract class EventCounter : Button
{
    private const float IntroSpacing = 310;
    private readonly Badge gainBadge = new("", Palette.Leaf)
    {
        Anchor = Place.Left, Offset = new(-20, 0), Active = false,
    };
    private int gainOfMove;
    /// <summary>
    /// True if the gain of an earlier move is to be hidden, and if the event introduces itself in this level.
    /// </summary>
    private bool isNewMove, isIntroduced;

    /// <summary>The picture to which everything flies that is counted.</summary>
    public readonly Node Picture;

    protected EventCounter(Node picture, params Node[] details)
    {
        Picture = picture;
        this.MakePill(84);
        Touchable = false;
        Padding = new(16, 0, 18, 0);
        Layout = Layout.Row(8);
        Children = [picture, .. details, gainBadge];
    }

    /// <summary>Called when something has arrived at the counter.</summary>
    protected abstract void Count(int worth);
    /// <summary>Draws attention to the picture when something has arrived there.</summary>
    protected virtual void Blink() { }

    protected override void OnEnter()
    {
        ShowIfCounting();
        Listen(TileManager.MoveEnded, _ => ShowIfCounting());
        Listen(TileManager.MoveStarted, () => isNewMove = true);
        Listen(TileManager.MoveEnded, _ => HideLastGain());
        Listen(TileManager.BoosterStarted, (_, _) => isNewMove = true);
        Listen(TileManager.AnyBoosterUsed, HideLastGain);
        Listen(GameManager.OnEndGame, _ => FadeOut(.3f));
    }

    /// <summary>True if something counts at present. Events with a ranking need a network.</summary>
    protected virtual bool IsCounting => LeaderboardOfflinePolicy.LeaderboardActionsAllowed;
    protected void ShowIfCounting() => Active = IsCounting;

    /// <summary>Hides what the last move has brought, when the next move ends or brings something.</summary>
    private void HideLastGain()
    {
        if (!isNewMove) return;
        isNewMove = false;
        gainOfMove = 0;
        gainBadge.Active = false;
    }

    /// <summary>Lets a thing that was taken on the board fly to the counter. It counts when it arrives.</summary>
    public void Fly(Node thing, Vector2 from, int worth)
    {
        HideLastGain();
        gainOfMove += worth;
        string gainText = $"+{gainOfMove}";
        thing.Add(new Label($"+{worth}")
        {
            IgnoresLayout = true, Anchor = Place.Bottom, Pivot = Place.Center, FontSize = 46, Weight = 800,
            Colour = Palette.Paper, OutlineColour = Palette.Leaf.Darker(), OutlineWidth = 8,
        });
        WalletFlights.Instance.Fly(thing, from, Picture, () =>
        {
            if (!IsInTree) return;
            Count(worth);
            Blink();
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
            gainBadge.Text = gainText;
            gainBadge.Active = true;
            Pulse(.3f, growth: .14f);
        });
    }

    /// <summary>
    /// Introduces the event when a level begins: a large picture appears in front of the board and flies to the
    /// counter. Then reveal is called, which shows the event's things on the board.
    /// </summary>
    protected void IntroduceOn(BoardView view, Func<Node> makeThing, Action? reveal = null)
    {
        Opacity = 0;
        isIntroduced = true;
        reveal ??= () => { };
        Listen(GameManager.OnEnterLevelAnimationFinished, () =>
        {
            if (IsVisible && !Game.IsIngameTutorial)  // a tutorial in the level needs the player's attention
                Start(Introduce(makeThing(), GetIntroPosition(view), reveal));
            else
            {
                // Without a network the counter is hidden now, but it must be visible when it appears later.
                Opacity = 1;
                reveal();
            }
        });
    }

    /// <summary>
    /// Returns the place in front of the board's middle. Several events introduce themselves at once, one below the
    /// other.
    /// </summary>
    private Vector2 GetIntroPosition(BoardView view)
    {
        EventCounter[] introduced = [.. Parent!.Children.OfType<EventCounter>().Where(counter => counter.isIntroduced)];
        float placesBelowMiddle = Array.IndexOf(introduced, this) - (introduced.Length - 1) / 2f;
        var middle = view.ToScreen(new(view.GridArea.MidX, view.GridArea.MidY));
        return middle + new Vector2(0, placesBelowMiddle * IntroSpacing);
    }

    private Steps Introduce(Node thing, Vector2 from, Action reveal)
    {
        using var inputBlock = BlockInput("an event shows itself");
        using var revealAtEnd = Lease("an event shows itself", reveal);
        using var fast = new FastForward(this);
        WalletFlights.PutOnTop(thing, from, this);
        using var removeAtEnd = Lease("an event's thing", thing.Remove);
        yield return thing.GrowIn(.35f, overshoot: 2);
        yield return Wait.Seconds(.15f);
        yield return Start(FlyToCounter(thing));
    }

    /// <summary>Lets the picture fly from the board to the counter.</summary>
    protected virtual Steps FlyToCounter(Node thing)
    {
        yield return FlyTo(Picture, thing);
        FadeIn(.2f);
    }

    /// <summary>Lets a thing fly to a place in an arc, and shrink to the size of that place.</summary>
    protected static Tween FlyTo(Node target, Node thing)
    {
        var path = target.Center - thing.Center;
        float endScale = target.Bounds.Width / thing.ActualSize.X;
        return thing.Tween(.4f, t =>
        {
            thing.Translation = path * t - new Vector2(0, 130 * MathF.Sin(t * MathF.PI));
            thing.Scale = 1 + (endScale - 1) * t;
        }, Ease.InOut);
    }
}

/// <summary>The usual counter: a picture and a number.</summary>
public class PointsCounter : EventCounter
{
    private readonly Label number;
    private int shownPoints;

    public PointsCounter(Node picture, int points)
        : this(picture, new Label { FontSize = 50, Weight = 800, Width = 84 }) => Count(points);

    private PointsCounter(Node picture, Label number) : base(picture, number) => this.number = number;

    protected sealed override void Count(int worth)
    {
        shownPoints += worth;
        number.Text = Numbers.Format(shownPoints);
    }
}

/// <summary>The counters of all events that have something on this board.</summary>
public sealed class EventCounters : Node
{
    private readonly TileManager board;
    private readonly BoardView view;

    public EventCounters(TileManager board, BoardView view)
    {
        this.board = board;
        this.view = view;
        Layout = Layout.Column(12, 0);
    }

    protected override void OnEnter() => Listen(board.Built, Build);

    private void Build()
    {
        ReplaceChildren();
        foreach (var eventOnBoard in board.EventObjects)
            if (eventOnBoard.MakeCounter(view) is { } counter) Add(counter).Anchor = Place.Right;
    }
}
