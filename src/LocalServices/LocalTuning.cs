namespace Zimoweave.LocalServices;

/// <summary>
/// What a server would tune. Without videos and a shop there is no quick way to energy and coins: levels take less of
/// the one and give more of the other.
/// </summary>
public static class LocalTuning
{
    public static void Apply()
    {
        ConfigVariables.EnergyCostPerLevel = 5;
        ConfigVariables.EnergyCostPerHardLevel = 8;
        ConfigVariables.CoinsGainedPerLifeSaved = 10;
        ConfigVariables.CoinPriceFullEnergyRefill = 500;            // less than its 20 levels bring: nobody has to stop
    }
}
