namespace Zimoweave;

/// <summary>
/// The properties of a level from which a tier calculates its rating. Names that end in X100 hold hundredths. The two
/// values for slime are only stored: the base rating contains what slime adds.
/// </summary>
public readonly record struct EloLevelPricing(
    int BaseElo, int Lives, int Bubbles, int SlimeCells, int Shells, int HedgeThrows, int IceLayersX100,
    int SlimeCostX100)
{
    public static readonly IReadOnlyList<string> FieldNames =
        ["baseElo", "lives", "bubbles", "slimeCells", "shells", "hedgeThrows", "iceLayersX100", "slimeCostX100"];

    public double IceLayers => IceLayersX100 / 100.0;
    public static string FieldName(int i) => FieldNames.ElementAtOrDefault(i) ?? $"field{i}";
}
