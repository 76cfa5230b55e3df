/*
 * Covers the screen with a two-part curtain that moves in two independent ways. Fall and Rise
 * shift the whole node up or down, while Open and Close slide the halves apart through the
 * openness value, from 0 for closed to 1 for open. OnArranged turns that value into positions and
 * runs both on layout and on each tick of the slide, so a resized window keeps the halves in
 * place. Each half paints its cloth and carries half a heart, and the right one is the mirror
 * image of the left.
 */
namespace Zimoweave;

/// <summary>
/// The curtain of the theatre, in violet like Zimo's wings. When it is closed, its two halves show a heart made of
/// cells.
/// </summary>
internal sealed class Curtain : Node
{
    /// <summary>
    /// How much of each half stays visible when the curtain is open. In a wide window more stays, up to the sides of
    /// the stage.
    /// </summary>
    private const float GatheredWidth = 46;
    /// <summary>
    /// The static colours here are shared with both nested classes.
    /// </summary>
    private static readonly Color violet = new(0xFF7E6AF0), honey = new(0xFFFFC65A), cream = new(0xFFFFF3E2);

    private readonly CurtainHalf left = new(isMirrored: false), right = new(isMirrored: true);
    private readonly float stageWidth;
    private float openness;

    /// <param name="stageWidth">The width to which the curtain opens.</param>
    public Curtain(float stageWidth)
    {
        this.stageWidth = stageWidth;
        Size = Length.Fill;
        Touchable = false;
        Children = [left, right];
    }

    /// <summary>Lowers the closed curtain over the current screen.</summary>
    public Tween Fall() => Tween(.6f, t => Translation = V(0, -1.06f * ActualSize.Y * (1 - t)), Ease.Back(.5f));
    public Tween Rise() => Tween(.45f, t => Translation = V(0, -1.06f * ActualSize.Y * t), Ease.In);
    public Tween Open() => MoveHalves(1, .75f);
    public Tween Close() => MoveHalves(0, .55f);

    private Tween MoveHalves(float to, float seconds)
    {
        // Read when the method is called, so a slide starts from wherever the halves are then.
        // Closing from .6 passes .3 at t = .5. A slide meant to follow another should be created
        // after that one has ended.
        float from = openness;
        return Tween(seconds, t =>
        {
            openness = from + (to - from) * t;
            OnArranged();
        }, Ease.InOut);
    }

    protected override void OnArranged()
    {
        // With halves of 500 and a stage of 800, the distance is 400 - 46 = 354, which leaves 146
        // of each half in view. With halves of 200 it is 154, which leaves 46.
        float distance = openness * (MathF.Min(left.ActualSize.X, stageWidth / 2) - GatheredWidth);
        left.Translation = V(-distance, 0);
        right.Translation = V(distance, 0);
        // The heart is gone at openness .8, before the halves come to rest.
        float heartOpacity = MathF.Max(0, 1 - 1.25f * openness);
        left.Heart.Opacity = heartOpacity;
        right.Heart.Opacity = heartOpacity;
    }

    private sealed class CurtainHalf : ClayPicture
    {
        private const int Folds = 5;
        /// <summary>
        /// Overlap lets the cloth run a little past the middle, so that no gap shows between the
        /// halves. HeightAbove adds cloth over the top edge for the moment when Fall swings below
        /// its final place.
        /// </summary>
        private const float Overlap = 5, HeightAbove = 260;
        private readonly bool isMirrored;

        public Node Heart { get; }

        public CurtainHalf(bool isMirrored)
        {
            this.isMirrored = isMirrored;
            Width = Length.Share(.5f);
            Anchor = isMirrored ? Place.TopRight : Place.TopLeft;
            Heart = Add(new HalfHeart(isMirrored));
        }

        /// <summary>
        /// Apart from the size, this is the one value on which the painting depends.
        /// </summary>
        protected override object? PaintKey => isMirrored;

        protected override void Paint(ClayPen c)
        {
            float width = ActualSize.X, foldWidth = (width + Overlap) / Folds, height = ActualSize.Y + 10;
            Mirror(c, isMirrored, width);
            var cloth = Union([RoundRect(0, -HeightAbove, width + Overlap, HeightAbove + height),
                .. Enumerable.Range(0, Folds).Select(i => Oval((i + .5f) * foldWidth, height, foldWidth / 2 + 2, 34))]);
            c.Blur(cloth.Moved(0, 14), 16, Light.Noon.Shade.Fade(.35f));
            c.Flat(cloth, violet);
            c.DrawInside(cloth, () =>
            {
                // The folds are shaded first, so the honey hem along the scallops stays evenly
                // coloured on top.
                ShadeFolds(c, foldWidth, height);
                for (int i = 0; i < Folds; i++)
                    c.Line(Arc(V(i * foldWidth, height - 36), V((i + .5f) * foldWidth, height + 34),
                        V((i + 1) * foldWidth, height - 36)), 26, honey);
            });
        }

        /// <summary>Shades the cloth: light on each fold, dark between the folds.</summary>
        private static void ShadeFolds(ClayPen c, float foldWidth, float height)
        {
            Color dark = violet.Darker().Darker(), clear = violet.Fade(0);
            // The gradient is one fold wide and repeats. It begins and ends with the same dark
            // tone, so the folds join without a step.
            using var shader = SKShader.CreateLinearGradient(new(0, 0), new(foldWidth, 0),
                [dark.Fade(.75f), clear, violet.Lighter().Fade(.8f), clear, dark.Fade(.75f)], [0, .24f, .42f, .66f, 1],
                SKShaderTileMode.Repeat);
            using var paint = new SKPaint { Shader = shader };
            // Larger than the cloth on all sides, which works because the caller clips to the
            // cloth.
            c.Canvas.DrawRect(Rect.Create(-10, -HeightAbove, foldWidth * Folds + 20, HeightAbove + height + 60), paint);
        }

        public static void Mirror(ClayPen c, bool isMirrored, float width)
        {
            if (!isMirrored) return;
            // Maps x to width - x, so 0 and width change places. Scaling before translating would
            // push the picture out of its area. The change stays on the canvas for what is drawn
            // next.
            c.Canvas.Translate(width, 0);
            c.Canvas.Scale(-1, 1);
        }
    }

    /// <summary>One half of the heart that Zimo has on its wings.</summary>
    private sealed class HalfHeart(bool isMirrored) : ClayPicture
    {
        private static readonly string[] heart = [" ## ", "####", "####", "####", " ###", "  ##", "   #"];

        protected override object? PaintKey => isMirrored;

        protected override void Paint(ClayPen c)
        {
            float right = ActualSize.X, top = ActualSize.Y * .4f;
            // With a width of 270 and a height of 600, a cell is min(270, 360) / 5.4 = 50. The
            // limit of 104 keeps the heart moderate in large windows.
            float size = MathF.Min(MathF.Min(right, ActualSize.Y * .6f) / 5.4f, 104);
            CurtainHalf.Mirror(c, isMirrored, right);
            for (int row = 0; row < heart.Length; row++)
                for (int column = 0; column < 4; column++)
                {
                    if (heart[row][column] != '#') continue;
                    // Column 3 ends at the inner edge, where the mirrored half continues the
                    // heart. Counting from row 3.5, the middle of the seven rows, centres it at
                    // 40% of the height.
                    float x = right - (4 - column) * size, y = top + (row - 3.5f) * size;
                    c.Blur(RoundRect(x + 4, y + 10, size - 8, size - 8, size * .24f), 7,
                        violet.Darker().Darker().Fade(.6f));
                    c.Shape(RoundRect(x + 4, y + 4, size - 8, size - 8, size * .24f), cream, size * .14f);
                }
        }
    }
}
