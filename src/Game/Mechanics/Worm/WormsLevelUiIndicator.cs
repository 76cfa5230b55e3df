namespace Zimoweave;

/// <summary>How much of each worm was found, above the board.</summary>
public sealed class WormsLevelUiIndicator : Box
{
    private const int MostInOneRow = 4;

    private readonly TileManager board;

    public WormsLevelUiIndicator(TileManager board)
    {
        this.board = board;
        Radius = 42;
        Shadow = 14;
        Fill = Palette.Glass;
        Padding = (24, 11);
        Active = false;
    }

    protected override void OnEnter() => Listen(board.Made, Show);

    private void Show()
    {
        foreach (var old in Children) old.Remove();
        Active = board.wormsBoard != null;
        var worms = board.wormsBoard?.wormBodyList ?? [];
        Layout = Layout.Grid(Math.Clamp(worms.Count, 1, MostInOneRow), 14);
        for (int i = 0; i < worms.Count; i++) Add(new Count(worms[i], i));
    }

    private sealed class Count : Node
    {
        private readonly WormBoard.WormBody worm;
        private readonly Label text;

        public Count(WormBoard.WormBody worm, int number)
        {
            (this.worm, Layout) = (worm, Layout.Row(6));
            Children = [new WormView.Head(number, 58), text = new Label { FontSize = 44, Weight = 800, Width = 84 }];
            SetUiStatus();
        }

        protected override void OnEnter()
        {
            Listen(worm.Counted, () =>
            {
                SetUiStatus();
                Tween(.3f, t => Scale = 1 + .25f * t, Ease.Punch(1));
            });
            Listen(worm.Revealed, isResumed =>
            {
                Opacity = .55f;
                if (!isResumed) BonusElementUi.BonusElementEvent.Raise(this, null, LevelFeatures.Worm);
            });
        }

        private void SetUiStatus() => text.Text = $"{worm.solvedBodyParts}/{worm.wormCoordinates.Count}";
    }
}
