using Newtonsoft.Json;

namespace Zimoweave.LocalServices;

/// <summary>
/// A store where players pay with play money. Their purse fills a little every day, so that prices mean something:
/// somebody who plays every day can buy about a third of the coins that they win.
/// </summary>
public sealed class PlayMoneyStore(Preferences preferences) : Owner, IStore
{
    public const int StartMoney = 50, MoneyPerDay = 3;
    private const string MoneyKey = "purse", LastFilledKey = "purseFilledOn", UnconfirmedKey = "unconfirmedPurchases";

    /// <summary>The price of each product. Its texts are written when they are asked for.</summary>
    private readonly Dictionary<string, int> prices = [];
    private IStoreListener? listener;

    public IReadOnlyCollection<StoreProduct> Products => [.. prices.Keys.Select(id => Find(id)!)];
    public StoreProduct? Find(string id) =>
        prices.TryGetValue(id, out int price) ? new(id, TitleOf(id), Format(price), price, "ZIM") : null;
    public static string Format(int money) => $"Z {Numbers.Format(money)}";

    /// <summary>The play money that the player can spend today.</summary>
    public int AvailableMoney => (int)Math.Max(0, Balance);

    /// <summary>
    /// The money in the purse. It grows every day. When the clock is set back, those days are taken out again, so the
    /// balance is right whenever the clock is. Until then it may be below zero.
    /// </summary>
    private long Balance
    {
        get
        {
            long today = Util.DateUtcNow.Date.Ticks / TimeSpan.TicksPerDay;
            long lastFilled = preferences.GetInt(LastFilledKey, today);
            long money = preferences.GetInt(MoneyKey, StartMoney) + (today - lastFilled) * MoneyPerDay;
            preferences.Set(LastFilledKey, today);
            preferences.Set(MoneyKey, money);
            return money;
        }
    }

    public string BalanceText => Format(AvailableMoney);
    /// <summary>
    /// True if the player already knows why a purchase failed, because the card has told how much money is missing.
    /// </summary>
    public bool HasShownFailure(StoreFailureReason reason) => reason == StoreFailureReason.PaymentDeclined;

    /// <summary>
    /// The purchases that are paid, but not confirmed by the game: the id of the product for each transaction.
    /// </summary>
    private Dictionary<string, string> UnconfirmedPurchases
    {
        get => JsonConvert.DeserializeObject<Dictionary<string, string>>(preferences.GetString(UnconfirmedKey, "{}"))!;
        set => preferences.Set(UnconfirmedKey, JsonConvert.SerializeObject(value));
    }

    public void Start(IEnumerable<(string Id, StoreProductType Type)> offers, IStoreListener listener)
    {
        this.listener = listener;
        _ = AvailableMoney;  // remembers today as the day from which the purse fills
        const int moneyPerDollar = 10;
        foreach (var (id, _) in offers)
            prices[id] = (int)Math.Ceiling(PurchaseController.Instance.GetProductData(id)!.priceUSD * moneyPerDollar);
        listener.OnInitialized(this);
        foreach (var (transaction, id) in UnconfirmedPurchases) Deliver(transaction, id);
    }

    /// <summary>Returns the name of a product, such as "Coin pack 1".</summary>
    private static string TitleOf(string id) => PurchaseController.GetProductName(id.Replace("_new_", "_"));

    public void Buy(StoreProduct product) =>
        App.Current.Root.Add(new PlayMoneyCard(product, AvailableMoney, pays =>
        {
            if (pays) Pay(product);
            else Refuse(product);
        }));

    private void Refuse(StoreProduct product)
    {
        bool canPay = AvailableMoney >= product.localizedPrice;
        var reason = canPay ? StoreFailureReason.UserCancelled : StoreFailureReason.PaymentDeclined;
        listener!.OnPurchaseFailed(product, reason);
    }

    /// <summary>
    /// Takes the money and notes the purchase, both in one write to the disk. What the game receives is written later.
    /// </summary>
    private void Pay(StoreProduct product)
    {
        string transaction = $"{Guid.NewGuid()}";
        preferences.Set(MoneyKey, Balance - (int)product.localizedPrice);
        UnconfirmedPurchases = new(UnconfirmedPurchases) { [transaction] = product.id };
        preferences.CommitSoon(after: Preferences.Current);
        Deliver(transaction, product.id);
    }

    private void Deliver(string transaction, string id)
    {
        if (Find(id) is { } product)
            listener!.ProcessPurchase(new(product with { transactionID = transaction, receipt = "play money" }));
    }

    public void Confirm(StoreProduct product)
    {
        var purchases = UnconfirmedPurchases;
        if (!purchases.Remove(product.transactionID)) return;
        UnconfirmedPurchases = purchases;
        preferences.CommitSoon(after: Preferences.Current);
    }
}
