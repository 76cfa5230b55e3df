/*
 * Chooses both names by the variant in each controller's event data, not by the date: variant 3
 * gives the Black Friday name, variant 2 the Cyber Monday one.
 */
namespace Zimoweave;

/// <summary>The names of two sales, which change on Black Friday and Cyber Monday.</summary>
public static class SaleOfferTitles
{
    private const int BogofBlackFridayVariant = 3, BiggerBetterCyberMondayVariant = 2;

    /// <summary>
    /// Without event data null is compared with 3, which is false, so the usual name is used.
    /// </summary>
    public static bool IsBogofBlackFriday =>
        EventsManager.Get<BuyOneGetOneFreeController>().EventData?.variant == BogofBlackFridayVariant;
    public static bool IsBiggerBetterCyberMonday =>
        EventsManager.Get<BiggerBetterController>().EventData?.variant == BiggerBetterCyberMondayVariant;

    public static string BuyOneGetOne =>
        IsBogofBlackFriday ? Text.LiveOps("black_friday_offer") : Text.Shop("buyonegetonefree_name");
    public static string BiggerBetter =>
        IsBiggerBetterCyberMonday ? Text.LiveOps("cyber_monday_offer") : Text.Shop("florrin_offer");
}
