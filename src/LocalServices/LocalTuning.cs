namespace Zimoweave.LocalServices;

/// <summary>What a server would tune. Without videos and a shop there is no quick way to more energy: levels take less.</summary>
public static class LocalTuning
{
    public static void Apply() => (ConfigVariables.EnergyCostPerLevel, ConfigVariables.EnergyCostPerHardLevel) = (5, 8);
}
