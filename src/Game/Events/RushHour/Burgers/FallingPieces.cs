using nkast.Aether.Physics2D.Dynamics;
using Metres = nkast.Aether.Physics2D.Common.Vector2;

namespace Zimoweave;

/// <summary>
/// Above a burger: here pieces fall, knock against each other, lean and come to rest. It moves the nodes, and says
/// where one lands.
/// </summary>
public sealed class FallingPieces(Action<Vector2> landed)
{
    /// <summary>Units of the screen for a metre.</summary>
    private const float Metre = 100, Step = 1 / 90f, Firm = 20;

    private readonly World world = new(new Metres(0, 32));
    private readonly Dictionary<Node, Body> falling = [];
    private Body? ground;
    private float time;

    /// <summary>Here lies what has settled.</summary>
    public void SetGround(float middle, float top)
    {
        if (ground != null) world.Remove(ground);
        ground = world.CreateBody(new Metres(middle, top + Firm / 2) / Metre);
        ground.CreateRectangle(BurgerIngredientSprite.Wide * 1.1f / Metre, Firm / Metre, 1, Metres.Zero);
    }

    /// <summary>Lets a piece go where it is.</summary>
    /// <param name="high">How much higher the burger gets by it: the pieces themselves overlap.</param>
    public void Add(Node piece, float high)
    {
        var body = world.CreateBody(new Metres(piece.Offset.X, piece.Offset.Y) / Metre, piece.Turn, BodyType.Dynamic);
        var fixture = body.CreateRectangle(BurgerIngredientSprite.Wide * .9f / Metre, high / Metre, 1, Metres.Zero);
        (fixture.Friction, fixture.Restitution, body.AngularDamping) = (.8f, .12f, 2);
        bool hasLanded = false;
        fixture.OnCollision = (_, _, _) =>
        {
            if (!hasLanded) landed(piece.Offset + piece.Shift);
            return hasLanded = true;
        };
        falling[piece] = body;
    }

    /// <summary>It belongs to the burger from now on.</summary>
    public void Take(Node piece)
    {
        if (falling.Remove(piece, out var body)) world.Remove(body);
    }

    public void Update(float delta)
    {
        if (falling.Count == 0) return;
        for (time += MathF.Min(delta, .05f); time >= Step; time -= Step) world.Step(Step);
        foreach (var (piece, body) in falling)
        {
            piece.Shift = new Vector2(body.Position.X, body.Position.Y) * Metre - piece.Offset;
            piece.Turn = body.Rotation;
        }
    }
}
