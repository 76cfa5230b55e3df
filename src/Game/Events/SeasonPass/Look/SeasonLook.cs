namespace Zimoweave;

/// <summary>
/// The look of a season: colours, coin, background and story. Popups find it by the theme in the season's
/// configuration, so their code doesn't depend on any particular season.
/// </summary>
public sealed record SeasonLook(string Theme, string Coin, Tone Tone)
{
    /// <summary>
    /// The colours of the tier that the player is in, of the other tiers, and of the prizes that the pass adds.
    /// </summary>
    public required Color CurrentTierColour { get; init; }
    public required Color OtherTierColour { get; init; }
    public required Color PassPrizeColour { get; init; }
    /// <summary>The colour of the progress bar.</summary>
    public required Fill BarFill { get; init; }
    public CardColours Colours => CardColours.From(Tone.Tail) with { Tone = Tone };
    /// <summary>Creates the background. It fills the screen, and its lower three quarters are calm.</summary>
    public required Func<Node> MakeBackground { get; init; }
    public int PictureCount { get; init; }
    /// <summary>
    /// Creates a picture of the story by its number, counted from 1. With true as the second value it is a still image,
    /// for small frames.
    /// </summary>
    public Func<int, bool, StoryPicture>? MakePicture { get; init; }

    private static readonly SeasonLook beach = new("Beach", "beach-coin", SeaTone)
    {
        CurrentTierColour = new(0xFFFFF6DF), OtherTierColour = new(0xFFFFFFFF), PassPrizeColour = new(0xFFD3F5F0),
        BarFill = new(new(0xFF5FE0D8), new(0xFF1FAFBE)),
        MakeBackground = () => new BeachBackdrop(),
        PictureCount = BeachStory.Count, MakePicture = BeachStory.MakePicture,
    };

    /// <summary>
    /// The winter season, with the story of the beach: on winter evenings Zimo tells about the summer.
    /// </summary>
    private static readonly SeasonLook snowFair = new("SnowFair", "snowflake", Tone.Violet)
    {
        CurrentTierColour = new(0xFFFFF6DF), OtherTierColour = new(0xFFFFFFFF), PassPrizeColour = new(0xFFE4DDFC),
        BarFill = new(new(0xFFA9B8FF), new(0xFF6F7BE8)),
        MakeBackground = () => new SnowBackdrop(),
        PictureCount = BeachStory.Count, MakePicture = BeachStory.MakePicture,
    };

    private static Tone SeaTone => new(new Fill(new(0xFF62DDD6), new(0xFF22ABBE)), new(0xFF14788F), new(0xFF1FA0B4),
        new(0xFF0E5F76), new(0xE8064A60));

    /// <summary>Returns the look for a theme. An unknown theme looks like the beach.</summary>
    public static SeasonLook Of(string? theme) => All.FirstOrDefault(look => look.Theme == theme) ?? beach;
    public static IReadOnlyList<SeasonLook> All => [beach, snowFair];
}
