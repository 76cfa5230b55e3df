/*
 * Shows a pill with one circle per layer, coloured by progress. It stays inactive until the board
 * is built and turns out to have layers; Init then adds the circles and listens to the component's
 * Changed signal. Each such signal passes through ShowCurrentLayerNumber, which hands every circle
 * its state.
 */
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

    /// <summary>
    /// The rim colour is part of the key because Paint draws it on top of the base picture, so a
    /// change of either must count.
    /// </summary>
    protected override object? PaintKey => (base.PaintKey, RimColour);
    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        if (RimColour is { } rim) pen.BoxOutline(new Rect(0, 0, ActualSize.X, ActualSize.Y), Radius, 6, rim);
    }

    protected override void OnEnter()
    {
        Listen(board.Built, Init);
        Listen(GameManager.OnEndGame, _ => FadeOut(.3f));
    }

    private void Init()
    {
        // Active also marks that Init has done its work, so a further Built signal adds no second
        // set of circles or listeners.
        if (Active || board.multilayerComponent is not { HasLayers: true } layers) return;
        // Uses the full number of layers, as levelLayers no longer holds the solved ones.
        for (int i = 0; i < layers.maxNumberOfLayers; i++) Add(new Circle());
        Listen(layers.Changed, () => ShowCurrentLayerNumber(layers));
        // A resumed level already has solved layers to show. In a new level the circles stay grey
        // until the preview ends and Changed is raised.
        if (layers.allLayersLoaded) ShowCurrentLayerNumber(layers);
        Active = true;
    }

    private void ShowCurrentLayerNumber(MultilayerComponent layers)
    {
        foreach (var (i, circle) in Children.OfType<Circle>().Index())
        {
            // With three layers and one solved, CurrentLayer is 1: circle 0 is solved, circle 1 is
            // current and circle 2 is upcoming.
            if (i < layers.CurrentLayer) circle.Show(LayerState.Solved);
            else if (i == layers.CurrentLayer) circle.Show(LayerState.Current);
            else circle.Show(LayerState.Upcoming);
        }
    }

    private enum LayerState { Upcoming, Current, Solved }

    private sealed class Circle : Node
    {
        private LayerState state;

        public Circle() => Size = 44;

        public void Show(LayerState newState)
        {
            // Only circles whose state changes pulse. A new circle begins as Upcoming, the enum's
            // first value.
            if (state == newState) return;
            state = newState;
            Repaint();
            Pulse(.4f, growth: .35f);
        }

        protected override object? PaintKey => state;
        protected override void Paint(Pen pen)
        {
            var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
            // The corner radius of 22 is half the size of 44, which makes the box round.
            pen.Box(area, 22, state switch
            {
                LayerState.Solved => Palette.Leaf,
                LayerState.Current => Palette.Sun,
                _ => Palette.Grey,
            });
            if (state == LayerState.Current) pen.BoxOutline(area, 22, 5, Palette.Paper);
            if (state == LayerState.Solved) DrawTick(pen);
        }

        private static void DrawTick(Pen pen)
        {
            pen.Line(new(12, 23), new(19, 31), 6, Palette.Paper);
            pen.Line(new(19, 31), new(32, 14), 6, Palette.Paper);
        }
    }
}
