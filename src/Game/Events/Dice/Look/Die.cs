namespace Zimoweave;

/// <summary>
/// The die. When thrown, it leaves the hand at the finger's speed, knocks twice on the wood, rolls over an edge,
/// hesitates and lies still. Its Translation is the point on the wood below the die.
/// </summary>
public sealed class Die : Node
{
    private const float HalfSize = 74;
    /// <summary>
    /// The height at which a hand holds the die, and the seconds that the die takes to leave the hand.
    /// </summary>
    private const float HandHeight = 210, ReleaseSeconds = .14f;
    private static readonly Color ivory = new(0xFFFFF6E6), peach = new(0xFFFFB98C);
    private static readonly Color red = new(0xFFF0566B), blue = new(0xFF4B5FC9);
    private static readonly Cuboid cube = new(new Vector3(HalfSize), 26);

    /// <summary>The pips of each side, as cells of a grid of three by three; 0 is the upper left cell.</summary>
    private static readonly string[] pips = ["4", "08", "048", "0268", "02468", "023568"];

    /// <summary>Raised when the die knocks on the wood, with the force from 0 to 1.</summary>
    public readonly Signal<float> Knocked = new();

    private readonly PicturePart shadow;
    private readonly Body body;
    private Quaternion orientation;
    private float centerHeight, heightAboveWood;

    public Die()
    {
        Size = 0;
        Anchor = Place.TopLeft;
        Touchable = false;
        shadow = Add(new PicturePart(0, 0, Light.Noon, c => c.Blur(Oval(0, 0, 106, 92), 15, new(0x9E4A1F3C))));
        body = Add(new Body(this));
        LayDown(6);
    }

    /// <summary>The number on the upper side.</summary>
    public int Number => Cuboid.GetTopSide(orientation) + 1;

    /// <summary>Lays the die on the wood at once, with this number up.</summary>
    public void LayDown(int number) => SetPose(DieThrow.OrientationFor(number, .35f), 0);

    /// <summary>Moves the die in the player's hand: it hangs above the wood and rolls as it is pulled.</summary>
    public void Carry(Vector2 position)
    {
        var movement = position - Translation;
        float distance = movement.Length();
        if (distance > 1)
        {
            var axis = new Vector3(-movement.Y, movement.X, 0) / distance;
            var roll = Quaternion.CreateFromAxisAngle(axis, MathF.Min(.5f, distance / 220));
            orientation = Quaternion.Normalize(roll * orientation);
        }
        Translation = position;
        SetPose(orientation, heightAboveWood + (HandHeight - heightAboveWood) * .3f);
    }

    /// <summary>Throws the die so that it comes to rest with this number up.</summary>
    /// <param name="from">Where the hand lets go, in the units of the die's parent.</param>
    /// <param name="speed">The finger's speed, in units a second.</param>
    public Steps Throw(int number, Vector2 from, Vector2 speed, Vector2 to)
    {
        var path = new DieThrow(number, from, speed, to, HalfSize);
        var heldOrientation = orientation;
        float heldHeight = heightAboveWood, time = 0;
        int knocks = 0;
        while (time < DieThrow.Duration)
        {
            time += App.Current.Delta;
            var (position, height, thrownOrientation) = path.PoseAt(time);
            // At first the die still looks as it did in the hand.
            float heldShare = MathF.Max(0, 1 - time / ReleaseSeconds);
            Translation = position;
            SetPose(Quaternion.Slerp(thrownOrientation, heldOrientation, heldShare),
                height + (heldHeight - height) * heldShare);
            for (; knocks < DieThrow.Knocks.Length && time >= DieThrow.Knocks[knocks].Time; knocks++)
                Knocked.Raise(DieThrow.Knocks[knocks].Force);
            yield return null;
        }
    }

    private void SetPose(Quaternion orientation, float height)
    {
        this.orientation = orientation;
        heightAboveWood = height;
        centerHeight = height + cube.DepthBelowMiddle(orientation);
        float lift = height / 420;
        shadow.Translation = V(12 + 130 * lift, 10 + 150 * lift);
        shadow.Scale = 1 + .9f * lift;
        shadow.Opacity = 1 / (1 + 3.2f * lift);
        Redraw();
        body.Show();
    }

    /// <summary>Draws the die itself, above its shadow.</summary>
    private sealed class Body(Die die) : Node
    {
        public void Show() => Redraw();

        protected override void Draw(Pen pen)
        {
            var c = new ClayPen(pen, Light.Noon);
            cube.Draw(c, new Vector3(0, 0, die.centerHeight), die.orientation, ivory, peach, (_, side) =>
            {
                foreach (char pip in pips[side])
                {
                    var position = V((pip - '0') % 3 - 1, (pip - '0') / 3 - 1) * 37;
                    float radius = side == 0 ? 24 : 14.5f;
                    c.Dot(position, radius, side == 0 ? new(0xFFC53A5C) : new(0xFF34439C));
                    c.Dot(position + V(1, 2.5f), radius * .86f, side == 0 ? red : blue);
                }
            });
        }
    }
}
