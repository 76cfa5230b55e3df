namespace Zimoweave;

/// <summary>The names and icons of the harvest. In some seasons it isn't about honey.</summary>
/// <param name="Jar">The icon of a full jar.</param>
/// <param name="Flower">The icon on the cells of the lit line.</param>
/// <param name="Bee">The icon of the animal that carries the harvest to the jars.</param>
/// <param name="TextPrefix">The beginning of the keys of all the event's texts.</param>
/// <param name="IntroSuffix">The end of the key of the text that introduces the event.</param>
/// <param name="DescriptionSuffix">The end of the key of the text above the jars.</param>
public sealed record HarvestTheme(string Jar, string Flower, string Bee, Color Filling, string TextPrefix,
    string IntroSuffix = "_start_popup", string DescriptionSuffix = "_multiplier")
{
    private static readonly HarvestTheme defaultTheme =
        new("honey-pot", "blossom", "honeybee", new(0xFFFFB52E), "radiz_ivadure", "_desc");

    private static readonly Dictionary<ActiveSeasonality, HarvestTheme> themesBySeason = new()
    {
        [ActiveSeasonality.Halloween] =
            new("jack-o-lantern", "jack-o-lantern", "bat", new(0xFFFF8A3D), "radiz_ivadure_halloween", "_desc_popup"),
        [ActiveSeasonality.Christmas] =
            new("candy", "snowflake", "deer", new(0xFFF0657E), "radiz_ivadure_christmas",
            DescriptionSuffix: "_desc_popup"),
        // The texts for Valentine's Day really have "christmas" in their keys.
        [ActiveSeasonality.Valentines] = new("growing-heart", "rose", "dove", new(0xFFFF7FA3), "love_bloom_christmas"),
        [ActiveSeasonality.Easter] = new("nest-with-eggs", "egg", "rabbit-face", new(0xFF8FDDB5), "egg_harvest"),
        [ActiveSeasonality.Bday] = new("cupcake", "cupcake", "bird", new(0xFFC3A3F5), "cupcake_harvest_bday"),
    };

    public static HarvestTheme Current =>
        themesBySeason.GetValueOrDefault(SkinableResourceProvider.ActiveSeasonality, defaultTheme);

    public CardColours Colours => this == defaultTheme ? CardColours.Honey : CardColours.From(Filling);

    /// <summary>Returns the icon of what fills the jar of a task.</summary>
    public string IconOf(QuestIcon icon) => icon is >= QuestIcon.Coin and <= QuestIcon.BoosterPaint
        ? GameConstants.GetIconFor(icon) : Flower;

    public string TitleKey => TextPrefix + "_title";
    public string Title => Text.LiveOps(TitleKey);
    /// <summary>The key of the text that introduces the event.</summary>
    public string IntroTextKey => TextPrefix + IntroSuffix;
    public string DescriptionText => Text.LiveOps(TextPrefix + DescriptionSuffix);
    public string GetInfoText(int sentence) => Text.LiveOps($"{TextPrefix}_info_sentence{sentence}");
}
