namespace Zimoweave;

/// <summary>Shows how many layers the level has, and which of them is being played.</summary>
public sealed class MLCounter : Box
{
    private readonly TileManager board;

    public MLCounter(TileManager board)
    {
        this.board = board;
        this.MakePill(72);
        Padding = (22, 0);
        Layout = Layout.Row(14);
        Active = false;
    }

    /// <summary>The colour of the rim in a hard level; null in others.</summary>
    private static Color? RimColour
    {
        get
        {
            if (Game.LevelModel is not { } level) return null;
            return level.IsBombLevel() || level.IsHardLevel ? LevelPlayPopup.ToneOf(level).Edge : null;
        }
    }

    protected override object? PaintKey => (base.PaintKey, RimColour);
    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        if (RimColour is { } rim) pen.Edge(new Rect(0, 0, ActualSize.X, ActualSize.Y), Radius, 6, rim);
    }

    protected override void OnEnter()
    {
        Listen(board.Built, Init);
        Listen(GameManager.OnEndGame, _ => this.FadeOut(.3f));
    }

    private void Init()
    {
        if (Active || board.multilayerComponent is not { HasLayers: true } layers) return;
        for (int i = 0; i < layers.maxNumberOfLayers; i++) Add(new Circle());
        Listen(layers.Changed, () => ShowCurrentLayerNumber(layers));
        if (layers.allLayersLoaded) ShowCurrentLayerNumber(layers);
        Active = true;
    }

    private void ShowCurrentLayerNumber(MultilayerComponent layers)
    {
        foreach (var (i, circle) in Children.OfType<Circle>().Index()) circle.Show(i.CompareTo(layers.CurrentLayer));
    }

    private sealed class Circle : Node
    {
        private int order = 1;

        public Circle() => Width = Height = 44;

        /// <summary>Shows the state of the layer: -1 solved, 0 being played, 1 still to come.</summary>
        public void Show(int order)
        {
            if (this.order == order) return;
            this.order = order;
            Repaint();
            Tween(.4f, t => Scale = 1 + .35f * t, Ease.Punch(1));
        }

        protected override object? PaintKey => order;
        protected override void Paint(Pen pen)
        {
            var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
            pen.Box(area, 22, order switch { < 0 => Palette.Leaf, 0 => Palette.Sun, _ => Palette.Faint });
            if (order == 0) pen.Edge(area, 22, 5, Palette.Paper);
            if (order >= 0) return;
            pen.Line(new(12, 23), new(19, 31), 6, Palette.Paper);
            pen.Line(new(19, 31), new(32, 14), 6, Palette.Paper);
        }
    }
}
