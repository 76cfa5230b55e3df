using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The measures of a kind of pet at one age, in drawing units. A baby is mostly head and eyes, a teen is tall and thin,
/// and an adult is broad.
/// </summary>
public sealed class PetShape
{
    /// <param name="Own">The scale of the parts that only this kind has, such as its ears, crest or tail.</param>
    private readonly record struct AgeMeasures(float Leg, float Torso, float Waist, float HeadWide, float HeadHigh,
        float Eye, float EyesAt, float Arm, float Own);

    private static readonly AgeMeasures[] measuresByAge =
    [
        new(Leg: 14, Torso: 72, Waist: 54, HeadWide: 108, HeadHigh: 88, Eye: 29, EyesAt: .66f, Arm: 36, Own: .62f),
        new(Leg: 42, Torso: 92, Waist: 50, HeadWide: 98, HeadHigh: 81, Eye: 25, EyesAt: .8f, Arm: 56, Own: .86f),
        new(Leg: 32, Torso: 134, Waist: 80, HeadWide: 108, HeadHigh: 87, Eye: 24.5f, EyesAt: .86f, Arm: 72, Own: 1.14f),
    ];

    public RavudadePetType Kind { get; }
    public PetAge Age { get; }
    public PetRecipe Recipe { get; }
    public float LegLength { get; }
    public float TorsoHeight { get; }
    public float WaistWidth { get; }
    public float HeadWidth { get; }
    public float HeadHeight { get; }
    public float EyeSize { get; }
    public float EyeY { get; }
    public float EyeDistance { get; }
    public float ArmLength { get; }
    public float FeatureScale { get; }
    /// <summary>The height at which the head sits.</summary>
    public float NeckY => -LegLength - TorsoHeight * .88f;

    /// <summary>True if the pet has died. It then appears as a ghost that waves.</summary>
    public bool IsGhost { get; }

    public PetShape(RavudadePetType kind, PetAge age, bool ghost = false)
    {
        var (recipe, measures) = (PetRecipe.Of(kind), measuresByAge[(int)age]);
        if (ghost) recipe = recipe.AsGhost;
        IsGhost = ghost;
        Kind = kind;
        Age = age;
        Recipe = recipe;
        FeatureScale = measures.Own;
        ArmLength = measures.Arm;
        LegLength = measures.Leg * recipe.BodyHeight;
        TorsoHeight = measures.Torso * recipe.BodyHeight;
        WaistWidth = measures.Waist * recipe.BodyWidth;
        HeadWidth = measures.HeadWide * recipe.HeadWidth;
        HeadHeight = measures.HeadHigh * recipe.HeadHeight;
        EyeSize = measures.Eye;
        EyeY = -measures.EyesAt * HeadHeight;
        EyeDistance = HeadWidth * .47f * recipe.EyeDistance;
    }

    public SKPath HeadOutline
    {
        get
        {
            float width = HeadWidth, height = HeadHeight, brow = width * Recipe.BrowWidth, cheek = width * Recipe.CheekWidth;
            Vector2[] right = [V(width * .52f, -height * 1.82f), V(brow, -height * 1.26f), V(cheek, -height * .62f),
                V(cheek * .86f, -height * .14f), V(cheek * .48f, height * .1f)];
            return Blob([V(0, -height * 1.96f), .. right, V(0, height * .16f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        }
    }

    public SKPath BodyOutline
    {
        get
        {
            float width = WaistWidth, height = TorsoHeight;
            Vector2[] right = [V(width * .62f, -height * .96f), V(width * .96f, -height * .5f), V(width, -height * .2f), V(width * .62f, height * .05f)];
            return Blob([V(0, -height * 1.06f), .. right, V(0, height * .09f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        }
    }
}
