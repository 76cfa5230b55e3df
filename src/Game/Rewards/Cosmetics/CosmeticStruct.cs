namespace Zimoweave;

/// <summary>A tile set or a background of the board, by its id.</summary>
public record struct CosmeticStruct(Consumable type, string id)
{
    public Consumable type = type;
    public string id = id;
}

/// <summary>A cosmetic that is lent for a number of levels.</summary>
public struct TrialCosmetic(CosmeticStruct cosmetic, int remainingLevels)
{
    public CosmeticStruct cosmetic = cosmetic;
    public int remainingLevels = remainingLevels;
}
