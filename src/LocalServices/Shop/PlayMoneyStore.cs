using Newtonsoft.Json;

namespace Zimoweave.LocalServices;

/// <summary>
/// A store where players pay with play money. Their purse fills a little every day, so that prices mean something:
/// somebody who plays every day can buy about a third of the coins that they win.
/// </summary>
public sealed class PlayMoneyStore(Preferences store) : Owner, IStore
{
    public const int FirstPurse = 50, GainADay = 3;
    private const string Money = "purse", FilledOn = "purseFilledOn", Unconfirmed = "unconfirmedPurchases";

    private readonly Dictionary<string, StoreProduct> products = [];
    private IStoreListener? listener;

    public IReadOnlyCollection<StoreProduct> Products => products.Values;
    public StoreProduct? Find(string id) => products.GetValueOrDefault(id);
    public static string Format(int money) => $"Z {Numbers.Format(money)}";

    /// <summary>The play money that the player can spend today.</summary>
    public int Purse => (int)Math.Max(0, Balance);

    /// <summary>
    /// The money in the purse. It grows every day. When the clock is set back, those days are taken out again, so the
    /// balance is right whenever the clock is. Until then it may be below zero.
    /// </summary>
    private long Balance
    {
        get
        {
            long today = Util.DateUtcNow.Date.Ticks / TimeSpan.TicksPerDay, filled = store.GetInt(FilledOn, today);
            long money = store.GetInt(Money, FirstPurse) + (today - filled) * GainADay;
            store.Set(FilledOn, today);
            store.Set(Money, money);
            return money;
        }
    }

    public string BalanceText => Format(Purse);
    /// <summary>
    /// True if the player already knows why a purchase failed, because the card has told how much money is missing.
    /// </summary>
    public bool HasShownFailure(StoreFailureReason reason) => reason == StoreFailureReason.PaymentDeclined;

    private Dictionary<string, string> Kept
    {
        get => JsonConvert.DeserializeObject<Dictionary<string, string>>(store.GetString(Unconfirmed, "{}"))!;
        set => store.Set(Unconfirmed, JsonConvert.SerializeObject(value));
    }

    public void Start(IEnumerable<(string Id, StoreProductType Type)> offered, IStoreListener hears)
    {
        listener = hears;
        _ = Purse;                                          // remembers today as the day from which the purse fills
        foreach (var (id, _) in offered)
        {
            int price = (int)Math.Ceiling(PurchaseController.Instance.GetProductData(id)!.priceUSD * 10);
            products[id] = new(id, TitleOf(id), Format(price), price, "ZIM");
        }
        hears.OnInitialized(this);
        foreach (var (transaction, id) in Kept) Deliver(transaction, id);
    }

    /// <summary>
    /// Returns the name of a product, such as "Coin pack 1". Some offers change their name when they get another look.
    /// </summary>
    private static string TitleOf(string id) => PurchaseController.GetProductName(id.Replace("_new_", "_"));

    public void Buy(StoreProduct product) => App.Current.Root.Add(
        new PlayMoneyCard(product with { localizedTitle = TitleOf(product.id) }, Purse, pays =>
        {
            if (pays) Pay(product);
            else listener!.OnPurchaseFailed(product, Purse >= product.localizedPrice
                ? StoreFailureReason.UserCancelled : StoreFailureReason.PaymentDeclined);
        }));

    /// <summary>
    /// Takes the money and notes the purchase, both in one write to the disk. Only then is the game told.
    /// </summary>
    private void Pay(StoreProduct product)
    {
        string transaction = $"{Guid.NewGuid()}";
        store.Set(Money, Balance - (int)product.localizedPrice);
        Kept = new(Kept) { [transaction] = product.id };
        store.Commit();
        Deliver(transaction, product.id);
    }

    private void Deliver(string transaction, string id)
    {
        if (Find(id) is { } product)
            listener!.ProcessPurchase(new(product with { transactionID = transaction, receipt = "play money" }));
    }

    public void Confirm(StoreProduct product)
    {
        var kept = Kept;
        if (!kept.Remove(product.transactionID)) return;
        Kept = kept;
        store.Commit();
    }
}
