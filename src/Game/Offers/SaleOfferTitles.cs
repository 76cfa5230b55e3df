namespace Zimoweave;

/// <summary>Two sales are called otherwise when they come in the dress of a shopping day.</summary>
public static class SaleOfferTitles
{
    private const int BogofBlackFridayVariant = 3, BiggerBetterCyberMondayVariant = 2;

    public static bool IsBogofBlackFriday =>
        EventsManager.Get<BuyOneGetOneFreeController>().EventData?.variant == BogofBlackFridayVariant;
    public static bool IsBiggerBetterCyberMonday =>
        EventsManager.Get<BiggerBetterController>().EventData?.variant == BiggerBetterCyberMondayVariant;

    public static string Bogof =>
        IsBogofBlackFriday ? Text.LiveOps("black_friday_offer") : Text.Shop("buyonegetonefree_name");
    public static string BiggerBetter =>
        IsBiggerBetterCyberMonday ? Text.LiveOps("cyber_monday_offer") : Text.Shop("florrin_offer");
}
