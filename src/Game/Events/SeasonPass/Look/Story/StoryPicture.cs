namespace Zimoweave;

/// <summary>One part of a story picture, drawn around its own (0, 0). If it has a pose, it is Zimo.</summary>
public sealed record StoryPiece(float X, float Y, Action<ClayPen> Draw, Motion? Move = null, ZimoPose? Zimo = null,
    float Size = 0)
{
    public static StoryPiece Of(Action<ClayPen> draw) => new(0, 0, draw);
    /// <summary>Returns Zimo with his feet at this point. He is animated, so one in each picture is enough.</summary>
    public static StoryPiece OfZimo(float x, float y, float size, ZimoPose pose) =>
        new(x, y, c => c.Zimo(0, 0, size, pose), null, pose, size);
}

/// <summary>
/// One picture of a season's story, drawn in 900 × 1000 units and shown in any size. It is animated, unless it is a
/// still for a small frame: then it is painted only once.
/// </summary>
public sealed class StoryPicture : Camera
{
    public const float FullWidth = 900, FullHeight = 1000;

    public StoryPicture(IEnumerable<StoryPiece> pieces, Light light, bool isStill = false)
    {
        Size = Length.Fill;
        Clips = true;
        Touchable = false;
        FitArea = new Rect(0, 0, FullWidth, FullHeight);
        if (isStill) Add(new StillPicture([.. pieces], light));
        else foreach (var piece in pieces) Add(MakeAnimated(piece, light));
    }

    private static Node MakeAnimated(StoryPiece piece, Light light)
    {
        if (piece.Zimo is { } pose)
            return new Zimo(piece.Size, pose)
            {
                Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(piece.X, piece.Y),
            };
        return new PicturePart(piece.X, piece.Y, light, piece.Draw, piece.Move)
        {
            OuterRadius = piece.Move == null ? FullWidth + FullHeight : 330,
        };
    }

    /// <summary>Turns a still into a pale mosaic, for a picture that the player hasn't won yet.</summary>
    public StoryPicture AsMosaic()
    {
        foreach (var picture in Children.OfType<StillPicture>()) picture.IsMosaic = true;
        return this;
    }

    private sealed class StillPicture : Node
    {
        private const int CellSize = 50;
        /// <summary>The moment of the animation that the still shows, in seconds.</summary>
        private const float Moment = .6f;
        private readonly StoryPiece[] pieces;
        private readonly Light light;

        public bool IsMosaic { get; set; }

        public StillPicture(StoryPiece[] pieces, Light light)
        {
            this.pieces = pieces;
            this.light = light;
            Width = FullWidth;
            Height = FullHeight;
            Anchor = Place.TopLeft;
        }

        protected override bool IsPaintThreadSafe => true;
        protected override void Paint(Pen pen)
        {
            if (IsMosaic) DrawMosaic(pen);
            else Draw(pen.Canvas, () => new ClayPen(pen, light));
        }

        private void Draw(SKCanvas canvas, Func<ClayPen> makePen)
        {
            foreach (var piece in pieces)
            {
                var movement = piece.Move?.Invoke(Moment) ?? default;
                canvas.Save();
                canvas.Translate(piece.X + movement.Shift.X, piece.Y + movement.Shift.Y);
                canvas.RotateRadians(movement.Turn);
                piece.Draw(makePen());
                canvas.Restore();
            }
        }

        private void DrawMosaic(Pen pen)
        {
            using var smallImage = new RenderedImage(new(0, 0, FullWidth, FullHeight), 8f / CellSize,
                canvas => Draw(canvas, () => new ClayPen(canvas, light)));
            using var pixels = smallImage.Shrunk((int)FullWidth / CellSize, (int)FullHeight / CellSize);
            pen.Box(new(0, 0, FullWidth, FullHeight), 0, Palette.Paper);
            for (int y = 0; y < pixels.Height; y++)
                for (int x = 0; x < pixels.Width; x++)
                {
                    Color colour = pixels.GetPixel(x, y);
                    var cell = Rect.Create(x * CellSize + 2, y * CellSize + 2, CellSize - 4, CellSize - 4);
                    pen.Box(cell, 10, colour.Mix(SKColors.White, .4f));
                }
        }
    }
}
