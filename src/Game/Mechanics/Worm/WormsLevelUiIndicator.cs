/*
 * Builds one counter per worm when the board raises Built, and deactivates the box if there is no
 * worms board. Each counter then follows its own worm through CellFound and Revealed, so the
 * numbers change without a rebuild. On a new board the heads start at scale zero until the
 * enter-level animation finishes and ShowUiWorms grows them one by one; on a resumed board they
 * start at full size.
 */
namespace Zimoweave;

/// <summary>Shows how many cells of each worm are found.</summary>
public sealed class WormsLevelUiIndicator : Box
{
    private readonly TileManager board;

    public int MaxPerRow
    {
        private get;
        set
        {
            if (field == value) return;
            field = value;
            ArrangeCounts();
        }
    } = 4;

    public WormsLevelUiIndicator(TileManager board)
    {
        this.board = board;
        Radius = 42;
        Shadow = 14;
        Fill = Palette.Glass;
        Padding = (24, 11);
        Active = false;
    }

    protected override void OnEnter()
    {
        Listen(board.Built, Show);
        Listen(GameManager.OnEnterLevelAnimationFinished, () => Start(ShowUiWorms()));
    }

    private void Show()
    {
        foreach (var child in Children) child.Remove();
        Active = board.wormsBoard != null;
        var worms = board.wormsBoard?.wormBodyList ?? [];
        for (int i = 0; i < worms.Count; i++) Add(new Count(worms[i], i, isSeen: board.IsResumed));
        ArrangeCounts();
    }

    /// <summary>
    /// Uses one column per counter up to MaxPerRow: with a limit of 4, 2 worms give 2 columns, and
    /// 6 give 4 and a second row. The lower bound of 1 covers an empty box; Math.Clamp throws if
    /// MaxPerRow is below 1.
    /// </summary>
    private void ArrangeCounts() => Layout = Layout.Grid(Math.Clamp(Children.Count, 1, MaxPerRow), 14);

    /// <summary>Lets the worms look out one after the other, when a new board begins.</summary>
    private Steps ShowUiWorms()
    {
        foreach (var count in Children.OfType<Count>())
        {
            count.ShowHead();
            yield return Wait.Seconds(.05f);
        }
    }

    /// <summary>The head of a worm, and how many of its cells are found.</summary>
    private sealed class Count : Node
    {
        private readonly WormBoard.WormBody worm;
        private readonly WormView.Head head;
        private readonly Label text;

        public Count(WormBoard.WormBody worm, int number, bool isSeen)
        {
            this.worm = worm;
            Layout = Layout.Row(6);
            Children =
            [
                head = new(number, 58) { Scale = isSeen ? 1 : 0 },
                text = new Label { FontSize = 44, Weight = 800, Width = 84 },
            ];
            SetUiStatus();
        }

        protected override void OnEnter()
        {
            Listen(worm.CellFound, () =>
            {
                SetUiStatus();
                Pulse(.3f, growth: .25f);
            });
            Listen(worm.Revealed, isResumed =>
            {
                text.Opacity = .55f;
                head.Tween(isResumed ? 0 : .3f, t => head.Scale = 1 - t, Ease.In);
                if (!isResumed) BonusElementUi.BonusElementEvent.Raise(this, null, LevelFeatures.Worm);
            });
        }

        public void ShowHead()
        {
            // Skips heads that a resumed board already shows, and solved worms, whose heads shrink
            // to zero on Revealed and must not grow back.
            if (head.Scale == 0 && !worm.solved) head.GrowIn(overshoot: 2);
        }

        private void SetUiStatus() => text.Text = $"{worm.solvedBodyParts}/{worm.wormCoordinates.Count}";
    }
}
