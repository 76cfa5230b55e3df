namespace Zimoweave;

/// <summary>A shop for looks of past seasons, with other ones every few days.</summary>
public sealed class LegacyShopConfig : ZimoEventConfig
{
    /// <summary>Days.</summary>
    public int CycleLength;
    public List<string> ThemePool = [], AvatarPool = [], TilePool = [];
    protected override bool AvailableDuringOnboardingDefault => true;
}
