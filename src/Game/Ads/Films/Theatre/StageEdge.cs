/*
 * Shows the progress of a film as a thread whose length follows a snail. The owner only sets
 * Progress; Animate turns it into the snail's position, takes the end of the thread from there,
 * and that setter asks for a redraw. The floor and the spectators don't depend on Progress, and
 * each spectator sways by its own Time. FilmTheatre slides the whole node in before the story,
 * calls Cheer when the film has ended, and slides it out last.
 */
namespace Zimoweave;

/// <summary>
/// The front edge of the stage, with the audience below. A snail pulls a thread towards the prize in the corner. The
/// longer the thread, the more of the film is over.
/// </summary>
internal sealed class StageEdge : AmbientNode
{
    private const float ThreadY = 40, ThreadStart = 116;
    private static readonly string[] audienceIcons = ["bear", "rabbit-face", "cat-face", "panda", "fox"];

    private readonly PicturePart snail;
    private readonly ProgressThread thread;
    private readonly Spectator[] audience;

    /// <summary>The prize in the corner, from where the reward flies to its counter.</summary>
    public Node Prize { get; }
    /// <summary>How much of the film has been seen, from 0 to 1.</summary>
    public float Progress { get; set; }

    public StageEdge(string prizeIcon, string amount)
    {
        Width = Length.Fill;
        Height = Length.Share(.19f);
        Anchor = Place.Bottom;
        Touchable = false;
        // The array must be filled before Children, which spreads it. The index becomes the seat,
        // which sets place, height and rhythm.
        audience = [.. audienceIcons.Select((iconName, i) => new Spectator(iconName, i))];
        Children =
        [
            new StageFloor(), .. audience, thread = new ProgressThread(),
            new Icon("yarn", 118) { Anchor = Place.TopLeft, Offset = V(14, -52) },
            snail = new PicturePart(0, 0, Light.Noon, c =>
            {
                // Mirrors about x = 0, where the icon is placed. It must come before the icon,
                // because a canvas transform only affects later drawing.
                c.Canvas.Scale(-1, 1);
                c.Icon("snail", 0, 8, 150);
            }),
            Prize = new Node
            {
                Size = 190, Anchor = Place.TopRight, Offset = V(-22, -104),
                Children =
                [
                    new Icon(prizeIcon, 178),
                    new Label(amount)
                    {
                        FontSize = 64, Weight = 800, Colour = Palette.Paper, OutlineColour = Palette.Ink,
                        OutlineWidth = 8, Anchor = Place.Bottom, Offset = V(0, 34),
                    },
                ],
            },
        ];
    }

    /// <summary>
    /// The extra 120 also hides the prize, which stands 104 above the top edge.
    /// </summary>
    public Tween SlideIn() => Tween(.35f, t => Translation = V(0, (ActualSize.Y + 120) * (1 - t)), Ease.OutBack);
    public Tween SlideOut() => Tween(.3f, t => Translation = V(0, (ActualSize.Y + 120) * t), Ease.In);

    /// <summary>Makes the prize swing and the audience jump for joy, when the film is over.</summary>
    public void Cheer()
    {
        Prize.Pulse(.6f, growth: .25f, swings: 3);
        // The sine runs through one full turn, and its absolute value makes two jumps of it,
        // highest at t = .25 and .75. It ends at 0, so everybody lands in their seat. Only
        // Translation changes here, because Animate of the spectators owns Rotation.
        foreach (var (i, spectator) in audience.Index())
            spectator.Tween(.5f, t => spectator.Translation = V(0, -46 * MathF.Abs(MathF.Sin(t * MathF.Tau))),
                Ease.Linear, .05f * i);
    }

    private float ThreadEnd => ActualSize.X - 250;

    protected override void Animate()
    {
        // The snail only wobbles while the film is under way; at exactly 0 and 1 it rests.
        float creep = Progress is > 0 and < 1 ? MathF.Sin(Time * 5) : 0;
        // Runs from x = 186 at the start to ThreadEnd. With a width of 1000 and Progress .5, that
        // is 186 + 564 * .5 = 468, and the thread ends at 416. Progress isn't clamped, so it has
        // to stay within 0 to 1.
        snail.Translation = V(ThreadStart + 70 + (ThreadEnd - ThreadStart - 70) * Progress + 5 * creep, ThreadY + 4);
        thread.EndX = snail.Translation.X - 52;
        snail.Rotation = .03f * creep;
    }

    /// <summary>The progress bar of the film: a woollen thread in a groove.</summary>
    private sealed class ProgressThread : Node
    {
        private static readonly Color wool = new(0xFF2F7CF0), shine = new(0xFF9CCBFF), groove = new(0x80B0704A);

        public float EndX
        {
            get;
            set
            {
                field = value;
                Redraw();
            }
        }

        /// <summary>
        /// Fills the stage edge, so that EndX and the snail's position share the same coordinates.
        /// </summary>
        public ProgressThread() => Size = Length.Fill;

        protected override void Draw(Pen pen)
        {
            pen.Line(V(ThreadStart, ThreadY), V(ActualSize.X - 150, ThreadY), 8, groove);
            pen.Line(V(ThreadStart, ThreadY), V(EndX, ThreadY), 18, wool);
            pen.Line(V(ThreadStart, ThreadY - 4), V(EndX, ThreadY - 4), 5, shine);
        }
    }

    private sealed class StageFloor : ClayPicture
    {
        private static readonly Color wood = new(0xFFF3C08E), lip = new(0xFFCB8A62), dark = new(0xFF3D3088);

        protected override void Paint(ClayPen c)
        {
            // Reaches 160 below the node, so that no gap opens when SlideIn overshoots upwards.
            c.Gradient(RoundRect(-20, 60, ActualSize.X + 40, ActualSize.Y + 100), dark, dark.Darker().Darker());
            c.Blur(RoundRect(-20, 96, ActualSize.X + 40, 26), 12, dark.Darker().Darker());
            c.Shape(RoundRect(-40, 62, ActualSize.X + 80, 46, 16), lip, 12);
            c.Shape(RoundRect(-40, 10, ActualSize.X + 80, 72, 20), wood, 14, .7f, .2f);
            for (float x = 90; x < ActualSize.X; x += 214) c.Line(V(x, 16), V(x - 12, 78), 4, lip.Fade(.7f));
        }
    }

    /// <summary>An animal in the audience, seen from behind as a dark shape.</summary>
    private sealed class Spectator : AmbientNode
    {
        private const float HeadWidth = 232;
        private static readonly Color dusk = new(0xFF5A47B4), light = new(0xFFA48FF2);
        private readonly int seat;
        private readonly string iconName;

        public Spectator(string iconName, int seat)
        {
            this.iconName = iconName;
            this.seat = seat;
            Size = HeadWidth;
            // Centres each seat in an equal share of the width: with five icons at .1, .3, .5, .7
            // and .9.
            Anchor = new((seat + .5f) / audienceIcons.Length, 0);
            Pivot = V(.5f, 0);
            Offset = V(0, 134 + 34 * (seat % 2));
            // Different starting times keep the heads from swaying in step.
            Time = seat * 1.3f;
        }

        protected override object? PaintKey => iconName;

        protected override void Paint(Pen pen)
        {
            DrawSilhouette(pen, light, 0);
            DrawSilhouette(pen, dusk, 7);  // the stage lights the upper edge
        }

        private void DrawSilhouette(Pen pen, Color colour, float offset)
        {
            using var tint = SKColorFilter.CreateBlendMode(colour, SKBlendMode.SrcATop);
            using var veil = new SKPaint { ColorFilter = tint };
            // The filter applies to the whole layer on Restore. Body and head thus merge into one
            // flat shape that keeps only their alpha.
            pen.Canvas.SaveLayer(veil);
            pen.Box(Rect.Create(6, HeadWidth * .74f + offset, HeadWidth - 12, 400), 84, colour);
            pen.Icon(iconName, Rect.Create(0, offset, HeadWidth, HeadWidth));
            pen.Canvas.Restore();
        }

        protected override void Animate() => Rotation = .05f * MathF.Sin(Time * (.9f + seat % 3 * .2f));
    }
}
