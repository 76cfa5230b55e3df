namespace Zimoweave;

/// <summary>
/// Shows the layers of a level: the board and, until the first move, the layers that are still to come beside it. They
/// move when <see cref="MultilayerComponent"/> says so.
/// </summary>
public sealed class LayerSlides : Node
{
    private readonly TileManager board;
    private readonly Node boardCard;
    private readonly List<Node> nextLayers = [];

    public LayerSlides(TileManager board, Node boardCard)
    {
        this.board = board;
        this.boardCard = boardCard;
        Width = boardCard.Width;
        Height = boardCard.Height;
        Children = [boardCard];
    }

    private float ScreenWidth => Up<SceneBase>()!.ActualSize.X;

    protected override void OnEnter() => Listen(board.Built, OnBoardBuilt);

    private void OnBoardBuilt()
    {
        if (board.multilayerComponent is not { HasLayers: true } layers) return;
        Listen(layers.PreviewStarted, () => Start(ShowAllLayers(layers.levelLayers.Count)));
        Listen(layers.SlideOutStarted, () => Slide(0, -1, MultilayerComponent.SlideOutTime, Ease.In));
        Listen(layers.SlideInStarted, () => Slide(1, 0, MultilayerComponent.SlideInTime, Ease.Out));
        if (board.IsResumed || layers.allLayersLoaded || nextLayers.Count > 0) return;
        foreach (var layer in layers.levelLayers.Skip(1))
        {
            var position = new Vector2(ScreenWidth * (nextLayers.Count + 1), 0);
            var preview = new LayerGrid(layer)
            {
                Width = boardCard.Width, Height = boardCard.Height, Translation = position,
            };
            nextLayers.Add(Add(preview));
        }
        Translation = new(-ScreenWidth * nextLayers.Count, 0);  // begins with a look at the last layer
    }

    /// <summary>Moves the board sideways. The positions are measured in widths of the screen.</summary>
    private void Slide(float from, float to, float seconds, Curve curve) =>
        Tween(seconds, t => Translation = new(ScreenWidth * (from + (to - from) * t), 0), curve);

    private Steps ShowAllLayers(int layerCount)
    {
        float startX = Translation.X;
        yield return Tween(layerCount * MultilayerComponent.LookTimePerLayer, t =>
            Translation = new(startX * (1 - t), 0), Ease.InOut);
        foreach (var node in nextLayers) node.Remove();
        nextLayers.Clear();
    }
}
