using nkast.Aether.Physics2D.Dynamics;
using Metres = nkast.Aether.Physics2D.Common.Vector2;

namespace Zimoweave;

/// <summary>
/// Simulates the pieces that fall on a burger: they hit each other, lean and come to rest. It moves their nodes, and
/// reports where a piece lands.
/// </summary>
public sealed class BurgerPhysics(Action<Vector2> onLanded)
{
    /// <summary>
    /// The screen units in a metre, the seconds in a step of the simulation, and the thickness of the ground.
    /// </summary>
    private const float UnitsPerMetre = 100, StepSeconds = 1 / 90f, GroundThickness = 20;

    private readonly World world = new(new Metres(0, 32));
    private readonly Dictionary<Node, Body> fallingPieces = [];
    private Body? ground;
    private float time;

    /// <summary>Places the ground, which is the top of the pieces that have already settled.</summary>
    public void SetGround(float middle, float top)
    {
        if (ground != null) world.Remove(ground);
        ground = world.CreateBody(new Metres(middle, top + GroundThickness / 2) / UnitsPerMetre);
        ground.CreateRectangle(BurgerIngredientSprite.FullWidth * 1.1f / UnitsPerMetre, GroundThickness / UnitsPerMetre,
            1, Metres.Zero);
    }

    /// <summary>Lets a piece fall from where it is.</summary>
    /// <param name="layerHeight">How much the piece adds to the height of the burger. That is less than its own height,
    /// because the pieces overlap.</param>
    public void Add(Node piece, float layerHeight)
    {
        var body = world.CreateBody(new Metres(piece.Offset.X, piece.Offset.Y) / UnitsPerMetre, piece.Rotation,
            BodyType.Dynamic);
        var fixture =
            body.CreateRectangle(BurgerIngredientSprite.FullWidth * .9f / UnitsPerMetre, layerHeight / UnitsPerMetre, 1,
            Metres.Zero);
        fixture.Friction = .8f;
        fixture.Restitution = .12f;
        body.AngularDamping = 2;
        bool hasLanded = false;
        fixture.OnCollision = (_, _, _) =>
        {
            if (!hasLanded) onLanded(piece.Offset + piece.Translation);
            hasLanded = true;
            return true;
        };
        fallingPieces[piece] = body;
    }

    /// <summary>Takes a piece out of the simulation.</summary>
    public void RemovePiece(Node piece)
    {
        if (fallingPieces.Remove(piece, out var body)) world.Remove(body);
    }

    public void Update(float delta)
    {
        if (fallingPieces.Count == 0) return;
        for (time += MathF.Min(delta, .05f); time >= StepSeconds; time -= StepSeconds) world.Step(StepSeconds);
        foreach (var (piece, body) in fallingPieces)
        {
            piece.Translation = new Vector2(body.Position.X, body.Position.Y) * UnitsPerMetre - piece.Offset;
            piece.Rotation = body.Rotation;
        }
    }
}
