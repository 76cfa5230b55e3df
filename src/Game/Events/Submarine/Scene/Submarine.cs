/*
 * Builds the vessel that SubmarineScene moves, as child nodes in one fixed box of 440 by 400. The
 * hull picture and the parts on it share the coordinates of SubmarinePainter, so ToNodePosition
 * and the scale used by Hull must agree, or the avatar, batteries, beam and propeller slip off the
 * drawing. Setting Charge passes the number to the batteries and dims the beam; SubmarineScene
 * reads it back to decide whether the towers' windows are lit. The swaying and the propeller
 * depend only on Time.
 */
namespace Zimoweave;

/// <summary>
/// The submarine, with the player's avatar in its porthole. Two batteries feed its lamp; without them it sinks.
/// </summary>
public sealed class Submarine : AmbientNode
{
    public const float FullWidth = 440, FullHeight = 400;
    private const float DrawingScale = FullWidth / 100;
    private readonly Node beam = new Beam();
    private readonly Batteries batteries = new();

    public Submarine()
    {
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Touchable = false;
        Children =
        [
            beam, new Propeller(), new Hull(), batteries,
            new Icon(GameConstants.GetAvatarIcon(Player.PlayerAvatar), 96)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = ToNodePosition(SubmarinePainter.Porthole),
            },
        ];
    }

    /// <summary>The number of full batteries, from 0 to 2.</summary>
    public int Charge
    {
        get => batteries.FullCount;
        set
        {
            batteries.FullCount = value;
            // One battery gives a dimmer beam, not a shorter one. The beam's picture is the same
            // for each charge, which is why its PaintKey can be constant.
            beam.Opacity = value switch { 0 => 0, 1 => .55f, _ => 1 };
        }
    }

    /// <summary>Returns where a point of <see cref="SubmarinePainter"/> is in this node.</summary>
    private static Vector2 ToNodePosition(Vector2 drawingPoint) =>
        V(FullWidth / 2, FullHeight) + drawingPoint * DrawingScale;

    protected override void Animate()
    {
        // Puts the point (220, 272) of the box, about the middle of the porthole, on the node's
        // position, then bobs it by 11 units. Both lines replace the old values, so a Translation
        // or Rotation set elsewhere is lost.
        Translation = V(-FullWidth / 2, -FullHeight * .68f + 11 * MathF.Sin(Time * 1.5f));
        Rotation = .025f * MathF.Sin(Time * 1.1f);
    }

    private sealed class Hull : ClayPicture
    {
        protected override void Paint(ClayPen clay)
        {
            clay.DrawAt(FullWidth / 2, FullHeight, FullWidth, () => SubmarinePainter.Draw(clay));
        }
    }

    private sealed class Beam : Node
    {
        /// <summary>
        /// The length of the lamp's beam. It begins to fade halfway, where the screen of a tablet ends.
        /// </summary>
        private const float BeamLength = 1700;
        private static readonly Color glow = new(0x1EFFF3B0);

        public Beam()
        {
            Size = Length.Fill;
            Order = -1;
        }

        protected override object? PaintKey => typeof(Beam);
        protected override void Paint(Pen pen)
        {
            // The lamp is at (4.4, 281.2), so nearly the whole beam lies left of the node. That is
            // why each polygon reports its bounds.
            var lamp = ToNodePosition(SubmarinePainter.Lamp);
            using var shader = SKShader.CreateLinearGradient(new(lamp.X, 0), new(lamp.X - BeamLength, 0),
                [glow, glow, glow.Fade(0)], [0, .5f, 1], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { IsAntialias = true, Shader = shader };
            // The three cones overlap, so the light is strongest along the middle. The widest ends
            // from 517 units above the lamp to 568 below it.
            foreach (float relativeWidth in (float[])[1, .66f, .36f])
            {
                var lowerEnd = lamp + V(-BeamLength, .34f * BeamLength * relativeWidth - 10);
                var upperEnd = lamp + V(-BeamLength, 10 - .31f * BeamLength * relativeWidth);
                using var beam = Polygon(8, lamp - V(0, 14), lamp + V(0, 14), lowerEnd, upperEnd);
                pen.ReportArea(beam.Bounds);
                pen.Canvas.DrawPath(beam, paint);
            }
        }
    }

    private sealed class Batteries : Node
    {
        /// <summary>
        /// The setter redraws because Draw reads the count. Cells fill from the left: with 1, only
        /// the left one is green.
        /// </summary>
        public int FullCount { get; set { field = value; Redraw(); } } = 2;

        public Batteries()
        {
            Width = 150;
            Height = 92;
            Anchor = Place.TopLeft;
            Offset = ToNodePosition(V(1, -40));
        }

        protected override void Draw(Pen pen)
        {
            pen.Box(new Rect(0, 0, 150, 92), 26, Palette.Ink);
            for (int i = 0; i < 2; i++)
                pen.Box(Rect.Create(14 + i * 64, 14, 56, 64), 14, i < FullCount ? Palette.Leaf : new Color(0xFF55658A));
        }
    }

    private sealed class Propeller : AmbientNode
    {
        private static readonly Color blade = new(0xFFFFDE8A);

        public Propeller()
        {
            Width = 40;
            Height = 130;
            Anchor = Place.TopLeft;
            Offset = ToNodePosition(SubmarinePainter.Propeller) - V(20, 65);
        }

        protected override void Draw(Pen pen)
        {
            // The blade's half length swings between 12 and 62 around y = 65, which looks like
            // turning seen from the side and stays within the height of 130.
            float halfLength = 12 + 50 * MathF.Abs(MathF.Sin(Time * 9));
            pen.Box(new Rect(10, 65 - halfLength, 30, 65 + halfLength), 10, blade);
            pen.Circle(V(20, 65), 14, Palette.Coral);
        }
    }
}
