using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The measures of a kind of pet at one age, in drawing units. A baby is mostly head and eyes, a teen is tall and thin,
/// and an adult is broad.
/// </summary>
public sealed class PetShape
{
    /// <param name="Own">The scale of the parts that only this kind has, such as its ears, crest or tail.</param>
    private readonly record struct Growth(float Leg, float Torso, float Waist, float HeadWide, float HeadHigh,
        float Eye, float EyesAt, float Arm, float Own);

    private static readonly Growth[] ages =
    [
        new(Leg: 14, Torso: 72, Waist: 54, HeadWide: 108, HeadHigh: 88, Eye: 29, EyesAt: .66f, Arm: 36, Own: .62f),
        new(Leg: 42, Torso: 92, Waist: 50, HeadWide: 98, HeadHigh: 81, Eye: 25, EyesAt: .8f, Arm: 56, Own: .86f),
        new(Leg: 32, Torso: 134, Waist: 80, HeadWide: 108, HeadHigh: 87, Eye: 24.5f, EyesAt: .86f, Arm: 72, Own: 1.14f),
    ];

    public RavudadePetType Kind { get; }
    public PetAge Age { get; }
    public PetRecipe Recipe { get; }
    public float Leg { get; }
    public float Torso { get; }
    public float Waist { get; }
    public float HeadWide { get; }
    public float HeadHigh { get; }
    public float Eye { get; }
    public float EyesAt { get; }
    public float EyesApart { get; }
    public float Arm { get; }
    public float FeatureScale { get; }
    /// <summary>The height at which the head sits.</summary>
    public float Neck => -Leg - Torso * .88f;

    /// <summary>True if the pet has died. It then appears as a ghost that waves.</summary>
    public bool IsGhost { get; }

    public PetShape(RavudadePetType kind, PetAge age, bool ghost = false)
    {
        var (recipe, years) = (PetRecipe.Of(kind), ages[(int)age]);
        if (IsGhost = ghost) recipe = recipe.AsGhost;
        Kind = kind;
        Age = age;
        Recipe = recipe;
        FeatureScale = years.Own;
        Arm = years.Arm;
        Leg = years.Leg * recipe.BodyHeight;
        Torso = years.Torso * recipe.BodyHeight;
        Waist = years.Waist * recipe.BodyWidth;
        HeadWide = years.HeadWide * recipe.HeadWide;
        HeadHigh = years.HeadHigh * recipe.HeadHigh;
        Eye = years.Eye;
        EyesAt = -years.EyesAt * HeadHigh;
        EyesApart = HeadWide * .47f * recipe.EyesApart;
    }

    public SKPath Skull
    {
        get
        {
            float w = HeadWide, h = HeadHigh, brow = w * Recipe.Brow, cheek = w * Recipe.Cheeks;
            Vector2[] right = [V(w * .52f, -h * 1.82f), V(brow, -h * 1.26f), V(cheek, -h * .62f),
                V(cheek * .86f, -h * .14f), V(cheek * .48f, h * .1f)];
            return Blob([V(0, -h * 1.96f), .. right, V(0, h * .16f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        }
    }

    public SKPath Trunk
    {
        get
        {
            float w = Waist, t = Torso;
            Vector2[] right = [V(w * .62f, -t * .96f), V(w * .96f, -t * .5f), V(w, -t * .2f), V(w * .62f, t * .05f)];
            return Blob([V(0, -t * 1.06f), .. right, V(0, t * .09f), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
        }
    }
}
