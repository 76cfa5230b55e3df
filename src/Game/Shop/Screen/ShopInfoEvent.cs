namespace Zimoweave;

/// <summary>Reports that an offer was visible in the shop, and how long the visit lasted.</summary>
public sealed class ShopInfoEvent(ShopOffer offer, int milliseconds, int order) : BaseAnalitycsEvent("shop_info",
    "1-0-3", 0,
    ("active_offer", offer.productId), ("event_db_version", offer.versionInShop ?? offer.version),
    ("time_in_shop", milliseconds),
    ("shop_placement", ZimoSceneManager.Instance.GetActiveSceneName()), ("offer_name", offer.nameInShop),
    ("order_in_popup", order));
