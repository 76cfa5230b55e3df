namespace Zimoweave;

/// <summary>The kinds of pets. Configurations contain these names.</summary>
public enum RavudadePetType
{
    Dino,       // green, with plates on its head
    AlterDino,  // pink, with feathery gills
    NoseMan,    // yellow, with a trunk
    RhinoMan,   // blue, with a horn
    RedBro,     // red, with the ears of a bat
}

public enum PetAge { Baby, Teen, Adult }

/// <summary>The look of one kind of pet: its colours, its proportions, and the parts that only this kind has.</summary>
public sealed record PetRecipe(Color Skin, Color Belly, Color Trim, Color Iris)
{
    // ---- proportions, where 1 is the usual size
    public float BodyWidth { get; init; } = 1;
    public float BodyHeight { get; init; } = 1;
    public float HeadWidth { get; init; } = 1;
    public float HeadHeight { get; init; } = 1;
    /// <summary>How wide the head is above and below its middle.</summary>
    public float BrowWidth { get; init; } = .9f;
    public float CheekWidth { get; init; } = 1;
    /// <summary>The distance between the eyes.</summary>
    public float EyeDistance { get; init; } = 1;

    // ---- parts of this kind; each is drawn around its joint, and of a pair the right one is drawn
    public Action<ClayPen, PetShape>? Ear { get; init; }
    public Vector2 EarPosition { get; init; } = new(.8f, 1.5f);
    public Action<ClayPen, PetShape>? Crest { get; init; }
    public Action<ClayPen, PetShape>? Tail { get; init; }
    /// <summary>Draws what is on the face, such as nostrils, freckles or a horn.</summary>
    public Action<ClayPen, PetShape>? Snout { get; init; }
    public bool HasTrunk { get; init; }
    /// <summary>The side of the tail: 1 for right, -1 for left. It is on the other side than the trunk.</summary>
    public int TailSide => HasTrunk ? -1 : 1;
    public bool HasFang { get; init; }
    /// <summary>True if the pet has a broad smile instead of a cat's mouth.</summary>
    public bool Grins { get; init; }

    /// <summary>The look of the pet's ghost, which is pale but can still be recognised.</summary>
    public PetRecipe AsGhost
    {
        get
        {
            Color pale = new(0xFFF6F2FF);
            return this with { Skin = Skin.Mix(pale, .8f), Belly = pale, Trim = Trim.Mix(pale, .55f), Tail = null };
        }
    }

    public static PetRecipe Of(RavudadePetType kind) => all[(int)kind];

    /// <summary>The recipes in the order of <see cref="RavudadePetType"/>.</summary>
    private static readonly PetRecipe[] all =
    [
        new(new(0xFF86D65F), new(0xFFFFF3C4), new(0xFFFF9F45), new(0xFF2FA37A))
        {
            CheekWidth = 1.05f, BrowWidth = .88f, Crest = PetCrests.DrawPlates, Tail = PetTails.DrawPlated,
            Snout = PetSnouts.DrawDino, Grins = true,
        },
        new(new(0xFFFFB4CF), new(0xFFFFF0F3), new(0xFFB46CF2), new(0xFFA24BD8))
        {
            BodyWidth = .88f, HeadWidth = 1.1f, HeadHeight = .86f, BrowWidth = .92f, CheekWidth = 1.02f,
            EyeDistance = 1.2f, EarPosition = new(.93f, 1f),
            Ear = PetCrests.DrawGills, Tail = PetTails.DrawFin, Snout = PetSnouts.DrawFreckles,
        },
        new(new(0xFFFFD257), new(0xFFFFF6D8), new(0xFFFF9A5C), new(0xFFC9702A))
        {
            BodyWidth = 1.12f, BodyHeight = .94f, HeadWidth = .98f, HeadHeight = 1.02f, BrowWidth = .95f,
            CheekWidth = .98f, EyeDistance = 1.12f, EarPosition = new(.84f, 1.3f),
            Ear = PetCrests.DrawElephantEar, Crest = PetCrests.DrawCurl, Tail = PetTails.DrawTuft, HasTrunk = true,
        },
        new(new(0xFF8FA6F5), new(0xFFE6ECFF), new(0xFFFFD98A), new(0xFF4A63D8))
        {
            BodyWidth = 1.26f, BodyHeight = 1.04f, HeadHeight = .94f, BrowWidth = .9f, CheekWidth = 1.1f,
            EyeDistance = 1.16f, EarPosition = new(.72f, 1.6f),
            Ear = PetCrests.DrawRoundEar, Crest = PetCrests.DrawHorn, Tail = PetTails.DrawStub,
            Snout = PetSnouts.DrawRhino,
        },
        new(new(0xFFFF6F61), new(0xFFFFE9D2), new(0xFFFFC24A), new(0xFFD9482F))
        {
            BodyWidth = .86f, HeadWidth = .98f, HeadHeight = .93f, BrowWidth = 1, CheekWidth = .9f,
            EarPosition = new(.62f, 1.45f), Ear = PetCrests.DrawBatEar, Crest = PetCrests.DrawFlame,
            Tail = PetTails.DrawHeart, Snout = PetSnouts.DrawMask, HasFang = true,
        },
    ];
}
