/*
 * Looks up both texts by key on each call; any value but the shovel or the rocket, even None, gets
 * the paint roller's texts.
 */
namespace Zimoweave;

/// <summary>The title and the description of each booster.</summary>
public static class BoosterTexts
{
    public static (string Title, string Description) Of(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => (Text.Boosters("booster_shovels"), Text.Boosters("booster_shovel_desc")),
        Consumable.BoosterRocket => (Text.Boosters("booster_rockets"), Text.Boosters("booster_rockets_desc")),
        _ => (Text.Boosters("booster_roller"), Text.Boosters("booster_roller_desc")),
    };
}
