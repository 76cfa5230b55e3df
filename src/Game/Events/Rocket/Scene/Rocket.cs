namespace Zimoweave;

/// <summary>
/// The rocket, with the player's avatar in its window. It hovers on its flame and comes down with an umbrella.
/// </summary>
public sealed class Rocket : AmbientNode
{
    public const float FullHeight = 400, FullWidth = 340;
    private const float DrawingScale = FullHeight / 100;
    private readonly Flame flame = new();
    private readonly Icon umbrella = new("umbrella", 300)
    {
        Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(0, 66), Origin = Place.Bottom, Scale = 0, Order = -1,
    };

    public Rocket()
    {
        Width = FullWidth;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Touchable = false;
        Origin = V(.5f, 0);
        Children =
        [
            flame, umbrella, new Hull(),
            new Icon(GameConstants.GetAvatarIcon(Player.PlayerAvatar), 84)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center,
                Offset = V(FullWidth / 2, FullHeight) + RocketPainter.Window * DrawingScale,
            },
        ];
    }

    /// <summary>The strength of the flame: 0 for off, 1 for hovering, 2 for climbing.</summary>
    public float Thrust { get; set; } = 1;

    /// <summary>The angle by which the rocket leans to the side while it follows its winding way.</summary>
    public float Lean { get; set; }

    /// <summary>How far the umbrella is open, from 0 to 1.</summary>
    public float UmbrellaOpening { get => umbrella.Scale; set => umbrella.Scale = value; }

    protected override void Animate()
    {
        flame.Strength = Thrust;
        Translation = V(-FullWidth / 2, -FullHeight + 8 * MathF.Sin(Time * 1.7f));
        float flyingAngle = Lean + .02f * MathF.Sin(Time * 1.3f), hangingAngle = .13f * MathF.Sin(Time * 2.4f);
        Rotation = flyingAngle + (hangingAngle - flyingAngle) * Math.Clamp(umbrella.Scale, 0, 1);
    }

    private sealed class Hull : ClayPicture
    {
        protected override void Paint(ClayPen c) =>
            c.DrawAt(FullWidth / 2, FullHeight, FullHeight, () => RocketPainter.Draw(c));
    }

    private sealed class Flame : AmbientNode
    {
        private static readonly Color outer = new(0xE0FF9A3D), inner = new(0xFFFFE98A);

        public Flame()
        {
            Width = 120;
            Height = 260;
            Anchor = Place.Bottom;
            Offset = V(0, 236);
            Order = -1;
        }

        public float Strength { private get; set; }

        protected override void Draw(Pen pen)
        {
            if (Strength <= .02f) return;
            float length = (80 + 50 * Strength) * MathF.Min(1, Strength) * (1 + .12f * MathF.Sin(Time * 31));
            for (int i = 0; i < 7; i++)
            {
                float fraction = i / 6f;
                pen.Circle(V(60, 6 + length * fraction), 40 * (1 - fraction * .82f), outer);
            }
            for (int i = 0; i < 5; i++) pen.Circle(V(60, 6 + length * .5f * i / 4), 22 * (1 - i / 5f), inner);
        }
    }
}
