/*
 * Reports a change to one cosmetic item, with the amount fixed at 1 and the group sent as its enum
 * name.
 */
namespace Zimoweave;

public enum CosmeticChangeEventGroup { Avatar = 0, Theme = 1, Tile = 2, AnimatedAvatar = 3 }

/// <summary>The player got a cosmetic item ("get_…") or selected one ("set").</summary>
public sealed class CollectableChangeEvent(string id, string reason, int eventVersion, CosmeticChangeEventGroup group,
    string eventName)
    : BaseAnalitycsEvent("collectable_change", "1-0-1", 0, ("collectable_id", id), ("reason", reason), ("amount", 1),
        ("event_db_version", eventVersion), ("collectable_group", group.ToString()), ("event_name_lo", eventName))
{
    /// <summary>
    /// Gives Theme for CosmeticBackground and Tile for any other value, so a caller with an avatar
    /// has to name the group itself.
    /// </summary>
    public static CosmeticChangeEventGroup GroupOf(Consumable cosmetic) =>
        cosmetic == Consumable.CosmeticBackground ? CosmeticChangeEventGroup.Theme : CosmeticChangeEventGroup.Tile;
}
