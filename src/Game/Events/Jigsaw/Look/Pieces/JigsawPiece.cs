namespace Zimoweave;

/// <summary>
/// A piece of the jigsaw. The node is as large as a cell, and the tabs reach beyond it. A loose piece is thick and
/// casts a shadow; a piece in its place lies flat.
/// </summary>
public sealed class JigsawPiece : Draggable
{
    private readonly Layer shadow, body;
    private readonly float cellSize;

    public int Index { get; }

    public JigsawPiece(JigsawCardboard cardboard, int index, float cellSize)
    {
        Index = index;
        this.cellSize = cellSize;
        Size = cellSize;
        PickUpSound = AudioType.Jigsaw_PieceTaken;
        DropSound = AudioType.Jigsaw_PieceClick;
        bool isGolden = cardboard.GoldenPieces.Contains(index);
        shadow = Add(new Layer(pen =>
        {
            var clay = new ClayPen(pen, Light.Noon);
            clay.Blur(cardboard.GetOutline(index, cellSize), cellSize * .05f, new(0x66281E58));
        }));
        body = Add(new Layer(pen =>
        {
            // While the picture is still being printed, GetPrint returns null and has this piece painted again later.
            if (cardboard.GetPrint(pen, cellSize) is not { } image) return;
            using var print = cardboard.MakePieceShader(image, index, cellSize, pen.Scale);
            var clay = new ClayPen(pen, Light.Noon);
            var outline = cardboard.GetOutline(index, cellSize);
            if (IsPlaced) JigsawPiecePainter.DrawPlacedPiece(clay, outline, print, cellSize, isGolden);
            else JigsawPiecePainter.DrawLoosePiece(clay, outline, print, cellSize, isGolden);
        }));
        LiftFraction = 0;  // puts the shadow in its place
    }

    /// <summary>The scale of the piece in the tray. In the player's hand it grows to its full size.</summary>
    public float TrayScale
    {
        get;
        init
        {
            field = value;
            Scale = value;
        }
    } = 1;

    protected override Vector2 ToDragged(Vector2 point) => point / Scale;

    protected override void Show(float height, float away)
    {
        LiftFraction = height;
        Scale = TrayScale + (1 - TrayScale) * away;
    }

    /// <summary>
    /// How far the piece is lifted, from 0 on the table to 1 in the hand. A lifted piece is a little larger, and its
    /// shadow is longer.
    /// </summary>
    public float LiftFraction
    {
        get;
        set
        {
            field = value;
            body.Scale = 1 + .08f * value;
            body.Translation = V(0, -cellSize * .08f * value);
            shadow.Translation = cellSize * V(.03f + .12f * value, .1f + .24f * value);
            shadow.Scale = 1 + .04f * value;
            shadow.Opacity = 1 - .3f * value;
        }
    }

    /// <summary>True if the piece is in its place: then only a fine seam is left of its edge.</summary>
    public bool IsPlaced
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Touchable = !value;
            shadow.Active = !value;
            body.Refresh();
        }
    }

    /// <summary>Lets the piece click into its place, with a little bounce.</summary>
    public Tween SnapIn()
    {
        IsPlaced = true;
        LiftFraction = 0;
        return body.Pulse(.3f, growth: .1f, swings: 2);
    }

    /// <summary>An image that is painted once and then only moved.</summary>
    private sealed class Layer : Node
    {
        private readonly Action<Pen> draw;

        public Layer(Action<Pen> draw)
        {
            this.draw = draw;
            Size = Length.Fill;
            Touchable = false;
        }

        protected override bool CanAppearLate => true;
        protected override void Paint(Pen pen) => draw(pen);
        public void Refresh() => RepaintSoon();
    }
}
