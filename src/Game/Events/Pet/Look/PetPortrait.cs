using static Zimoweave.Outlines;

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
        Width = size;
        Height = size;
        Touchable = false;
    }

    protected override object? PaintKey => (shape.Kind, shape.Age, shape.IsGhost, IsWhole, IsShadow);

    protected override void Paint(ClayPen clay)
    {
        using var dark = SKColorFilter.CreateBlendMode(new Color(0xFF7C86C8), SKBlendMode.SrcIn);
        using var layer = new SKPaint { ColorFilter = IsShadow ? dark : null };
        clay.Canvas.SaveLayer(layer);
        if (IsWhole) DrawFitted(clay, ActualSize, Pet.DrawingArea, c => Draw(c, shape));
        else DrawHead(clay, shape, ActualSize);
        clay.Canvas.Restore();
    }

    /// <summary>
    /// Draws the head as large as possible. It is sketched first to measure it, because gills and ears stick out.
    /// </summary>
    public static void DrawHead(ClayPen clay, PetShape shape, Vector2 size)
    {
        using var sketch = new RecordedDrawing(Light.Noon, c => Head(c, shape, isAlone: true));
        DrawFitted(clay, size, sketch.Bounds, c => Head(c, shape, isAlone: true));
    }

    private static void DrawFitted(ClayPen clay, Vector2 size, Rect room, Action<ClayPen> draw)
    {
        clay.Canvas.Save();
        clay.Canvas.Translate(size.X / 2, size.Y / 2);
        clay.Canvas.Scale(MathF.Min(size.X / room.Width, size.Y / room.Height) * .96f);
        clay.Canvas.Translate(-room.MidX, -room.MidY);
        draw(clay);
        clay.Canvas.Restore();
    }

    private static void Draw(ClayPen c, PetShape s)
    {
        int side = s.Recipe.TailSide;
        if (s.Recipe.Tail != null)
            c.DrawPart(V(side * s.WaistWidth * .5f, -s.LegLength - 14), 0, _ =>
                s.Recipe.Tail(c, s), mirrored: side < 0);
        if (!s.IsGhost) c.DrawPair(V(s.WaistWidth * .52f, -s.LegLength), 0, _ => PetBody.Leg(c, s));
        c.DrawPart(V(0, -s.LegLength), 0, _ => PetBody.Torso(c, s));
        c.DrawPair(V(s.WaistWidth * .82f, -s.LegLength - s.TorsoHeight * .72f), 0, _ => PetBody.Arm(c, s));
        c.DrawPart(V(0, s.NeckY), 0, _ => Head(c, s, isAlone: false));
    }

    private static void Head(ClayPen c, PetShape s, bool isAlone)
    {
        var recipe = s.Recipe;
        // ears that stick out are turned down, because they would need room
        float raised = recipe.EarPosition.Y < 1.2f && isAlone ? -1.2f : 0;
        var ear = V(s.HeadWidth * recipe.EarPosition.X, -s.HeadHeight * recipe.EarPosition.Y);
        if (recipe.Ear != null) c.DrawPair(ear, raised, _ => recipe.Ear(c, s));
        if (recipe.Crest != null) c.DrawPart(V(0, -s.HeadHeight * 1.86f), 0, _ => recipe.Crest(c, s));
        PetBody.Head(c, s);
        recipe.Snout?.Invoke(c, s);
        foreach (int side in new[] { -1, 1 })
            c.DrawPart(V(side * s.EyeDistance, s.EyeY), 0, _ => PetBody.Eye(c, s));
        new PetFace(s).Paint(c);
        if (recipe.HasTrunk) PetTrunk.Draw(c, s);
    }
}
