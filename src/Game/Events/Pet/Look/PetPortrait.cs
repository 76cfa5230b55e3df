namespace Zimoweave;

/// <summary>
/// A still picture of a pet, which is painted only once: the head alone, or the whole pet. It can also be a mere
/// shadow, if the player doesn't know yet what the pet will look like.
/// </summary>
public sealed class PetPortrait : ClayPicture
{
    private readonly PetShape shape;

    /// <summary>True for the whole pet, drawn as large as a pet of its age is. False for the head alone.</summary>
    public bool IsWhole { get; init; }
    public bool IsShadow { get; init; }

    public PetPortrait(RavudadePetType kind, PetAge age, float size, bool ghost = false)
    {
        shape = new PetShape(kind, age, ghost);
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => (shape.Kind, shape.Age, shape.IsGhost, IsWhole, IsShadow);

    protected override void Paint(ClayPen clay)
    {
        using var dark = SKColorFilter.CreateBlendMode(new Color(0xFF7C86C8), SKBlendMode.SrcIn);
        using var layer = new SKPaint { ColorFilter = IsShadow ? dark : null };
        clay.Canvas.SaveLayer(layer);
        if (IsWhole) DrawFitted(clay, ActualSize, Pet.DrawingArea, c => DrawWholePet(c, shape));
        else DrawHead(clay, shape, ActualSize);
        clay.Canvas.Restore();
    }

    /// <summary>
    /// Draws the head as large as possible. It is sketched first to measure it, because gills and ears stick out.
    /// </summary>
    public static void DrawHead(ClayPen clay, PetShape shape, Vector2 size)
    {
        using var sketch = new RecordedDrawing(Light.Noon, c => DrawHeadParts(c, shape, isAlone: true));
        DrawFitted(clay, size, sketch.Bounds, c => DrawHeadParts(c, shape, isAlone: true));
    }

    private static void DrawFitted(ClayPen clay, Vector2 size, Rect bounds, Action<ClayPen> draw)
    {
        clay.Canvas.Save();
        clay.Canvas.Translate(size.X / 2, size.Y / 2);
        clay.Canvas.Scale(MathF.Min(size.X / bounds.Width, size.Y / bounds.Height) * .96f);
        clay.Canvas.Translate(-bounds.MidX, -bounds.MidY);
        draw(clay);
        clay.Canvas.Restore();
    }

    private static void DrawWholePet(ClayPen c, PetShape shape)
    {
        var recipe = shape.Recipe;
        if (recipe.Tail != null)
            c.DrawPart(shape.TailJoint, 0, _ => recipe.Tail(c, shape), mirrored: recipe.TailSide < 0);
        if (!shape.IsGhost) c.DrawPair(shape.LegJoint, 0, _ => PetBody.DrawLeg(c, shape));
        c.DrawPart(V(0, -shape.LegLength), 0, _ => PetBody.DrawTorso(c, shape));
        c.DrawPair(shape.ArmJoint, 0, _ => PetBody.DrawArm(c, shape));
        c.DrawPart(V(0, shape.NeckY), 0, _ => DrawHeadParts(c, shape, isAlone: false));
    }

    private static void DrawHeadParts(ClayPen c, PetShape shape, bool isAlone)
    {
        var recipe = shape.Recipe;
        // If the head is alone, ears that stick out are turned down, because they would need room.
        float earAngle = recipe.EarPosition.Y < 1.2f && isAlone ? -1.2f : 0;
        if (recipe.Ear != null) c.DrawPair(shape.EarJoint, earAngle, _ => recipe.Ear(c, shape));
        if (recipe.Crest != null) c.DrawPart(V(0, shape.CrestY), 0, _ => recipe.Crest(c, shape));
        PetBody.DrawBareHead(c, shape);
        recipe.Snout?.Invoke(c, shape);
        foreach (int side in new[] { -1, 1 })
            c.DrawPart(V(side * shape.EyeDistance, shape.EyeY), 0, _ => PetBody.DrawEye(c, shape));
        new PetFace(shape).Paint(c);
        if (recipe.HasTrunk) PetTrunk.DrawStill(c, shape);
    }
}
