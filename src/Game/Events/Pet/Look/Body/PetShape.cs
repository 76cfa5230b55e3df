namespace Zimoweave;

/// <summary>
/// The measures of a kind of pet at one age, in drawing units. A baby is mostly head and eyes, a teen is tall and thin,
/// and an adult is broad.
/// </summary>
public sealed class PetShape
{
    /// <summary>The measures at one age. The recipe of each kind of pet changes them.</summary>
    /// <param name="EyeHeight">How high the eyes are, as a fraction of the head's height.</param>
    private readonly record struct AgeMeasures(float LegLength, float ArmLength, float TorsoHeight, float WaistWidth,
        float HeadWidth, float HeadHeight, float EyeSize, float EyeHeight, float FeatureScale);

    private static readonly AgeMeasures[] measuresByAge =
    [
        new(LegLength: 14, ArmLength: 36, TorsoHeight: 72, WaistWidth: 54, HeadWidth: 108, HeadHeight: 88,
            EyeSize: 29, EyeHeight: .66f, FeatureScale: .62f),
        new(LegLength: 42, ArmLength: 56, TorsoHeight: 92, WaistWidth: 50, HeadWidth: 98, HeadHeight: 81,
            EyeSize: 25, EyeHeight: .8f, FeatureScale: .86f),
        new(LegLength: 32, ArmLength: 72, TorsoHeight: 134, WaistWidth: 80, HeadWidth: 108, HeadHeight: 87,
            EyeSize: 24.5f, EyeHeight: .86f, FeatureScale: 1.14f),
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
    /// <summary>The scale of the parts that only this kind has, such as its ears, crest or tail.</summary>
    public float FeatureScale { get; }

    /// <summary>True if the pet has died. It then appears as a ghost that waves.</summary>
    public bool IsGhost { get; }

    // ---- joints: where the parts are attached; of a pair, the right one
    /// <summary>The height at which the head sits.</summary>
    public float NeckY => -LegLength - TorsoHeight * .88f;
    public Vector2 LegJoint => V(WaistWidth * .52f, -LegLength);
    public Vector2 ArmJoint => V(WaistWidth * .82f, -LegLength - TorsoHeight * .72f);
    public Vector2 TailJoint => V(Recipe.TailSide * WaistWidth * .5f, -LegLength - 14);
    /// <summary>Where the ears and (below) the crest are attached, measured from the neck.</summary>
    public Vector2 EarJoint => V(HeadWidth * Recipe.EarPosition.X, -HeadHeight * Recipe.EarPosition.Y);
    public float CrestY => -HeadHeight * 1.86f;

    public PetShape(RavudadePetType kind, PetAge age, bool ghost = false)
    {
        var measures = measuresByAge[(int)age];
        var recipe = PetRecipe.Of(kind);
        if (ghost) recipe = recipe.AsGhost;
        IsGhost = ghost;
        Kind = kind;
        Age = age;
        Recipe = recipe;
        FeatureScale = measures.FeatureScale;
        ArmLength = measures.ArmLength;
        LegLength = measures.LegLength * recipe.BodyHeight;
        TorsoHeight = measures.TorsoHeight * recipe.BodyHeight;
        WaistWidth = measures.WaistWidth * recipe.BodyWidth;
        HeadWidth = measures.HeadWidth * recipe.HeadWidth;
        HeadHeight = measures.HeadHeight * recipe.HeadHeight;
        EyeSize = measures.EyeSize;
        EyeY = -measures.EyeHeight * HeadHeight;
        EyeDistance = HeadWidth * .47f * recipe.EyeDistance;
    }

    public SKPath HeadOutline
    {
        get
        {
            float w = HeadWidth, h = HeadHeight, brow = w * Recipe.BrowWidth, cheek = w * Recipe.CheekWidth;
            Vector2[] right = [V(w * .52f, -h * 1.82f), V(brow, -h * 1.26f), V(cheek, -h * .62f),
                V(cheek * .86f, -h * .14f), V(cheek * .48f, h * .1f)];
            return MakeSymmetricBlob(-h * 1.96f, right, h * .16f);
        }
    }

    public SKPath BodyOutline
    {
        get
        {
            float w = WaistWidth, h = TorsoHeight;
            Vector2[] right = [V(w * .62f, -h * .96f), V(w * .96f, -h * .5f), V(w, -h * .2f), V(w * .62f, h * .05f)];
            return MakeSymmetricBlob(-h * 1.06f, right, h * .09f);
        }
    }

    /// <summary>Returns an outline whose left side mirrors the right one.</summary>
    internal static SKPath MakeSymmetricBlob(float topY, Vector2[] right, float bottomY) =>
        Blob([V(0, topY), .. right, V(0, bottomY), .. right.Reverse().Select(p => V(-p.X, p.Y))]);
}
