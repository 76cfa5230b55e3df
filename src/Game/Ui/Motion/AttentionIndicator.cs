/*
 * Shows a badge while its own type is marked as active in the spawner, which it asks once on
 * entering and then follows through two signals.
 */
namespace Zimoweave;

public enum AttentionIndicatorType
{
    ShopIndicator = 0, Avatar = 1, VedarudoButton = 2, Cosmetics = 3, Quests = 4, DailyPrize = 5,
}

/// <summary>The "!" on a button that leads to something new.</summary>
public sealed class AttentionIndicator(AttentionIndicatorType indicatorType) : Badge("!")
{
    protected override void OnEnter()
    {
        var spawner = Game.AttentionIndicatorSpawner;
        // The signals report only changes, so an indicator added earlier must be read here.
        Active = spawner.IsIndicatorActive(indicatorType);
        Listen(spawner.onIndicatorAdded, type => { if (type == indicatorType) Active = true; });
        Listen(spawner.onIndicatorRemoved, type => { if (type == indicatorType) Active = false; });
    }

    protected override void OnShow() => GrowIn(.35f, overshoot: 2.4f);
}
