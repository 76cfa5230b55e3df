namespace Zimoweave;

/// <summary>
/// Lets rewards fly to where they belong, after the player has seen them: coins and energy to their counters,
/// everything else into a bag. The player already owns them.
/// </summary>
/// <param name="held">Keeps the rewards out of the counters until they have landed.</param>
public sealed class RewardFlight(Node scene, ArrivingRewards held)
{
    private const int MaxFlyers = 10;

    public Steps Send(IReadOnlyList<RewardIcon> icons)
    {
        var bag = scene.Add(new Icon("backpack", 260)
        {
            Loose = true, Anchor = Place.Bottom, Offset = new(0, -120), Opacity = 0, Order = -1,
        });
        if (icons.Any(icon => !HasCounter(icon.type)))
            bag.Tween(.25f, t => (bag.Opacity, bag.Scale) = (t, t), Ease.OutBack);
        List<Routine> ways = [];
        foreach (var icon in icons)
        {
            ways.Add(scene.Start(HasCounter(icon.type) ? Run(icon) : Leap(icon, bag)));
            yield return Wait.Seconds(.1f);
        }
        foreach (var way in ways) yield return way;
        held.Dispose();
        if (bag.Opacity > 0) yield return bag.FadeOut(.15f);
        bag.Remove();
    }

    /// <summary>True if the reward has a counter that is visible and in its usual place.</summary>
    private static bool HasCounter(Consumable type) => type switch
    {
        Consumable.Coin => App.Current.Root.Find<CoinsUiIndicator>() is { IsVisible: true, Translation.Y: 0 },
        Consumable.Energy => App.Current.Root.Find<EnergyUiIndicator>() is { IsVisible: true, Translation.Y: 0 },
        _ => false,
    };

    private Steps Run(RewardIcon icon)
    {
        int flyers = Math.Clamp(icon.ammount / 5, 1, MaxFlyers);
        int left = icon.ammount;
        int flying = flyers;
        icon.Tween(.35f, t => icon.Scale = 1 - t, Ease.In, .1f);
        for (int i = flyers; i > 0; i--)
        {
            int worth = left / i;
            left -= worth;
            Flights.Instance.Gain(icon.type, icon, () =>
            {
                flying--;
                held.OnLanded(icon.type, worth);
            });
            yield return Wait.Seconds(.04f);
        }
        yield return Wait.Until(() => flying <= 0);
    }

    private static Steps Leap(RewardIcon icon, Icon bag)
    {
        var way = icon.ToLocal(bag.Center) - icon.ActualSize / 2;
        yield return icon.Tween(.45f, t =>
        {
            icon.Translation = way * t - new Vector2(0, 420 * t * (1 - t));
            icon.Scale = 1 - .7f * t;
        }, Ease.InOut);
        icon.Opacity = 0;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        yield return bag.Tween(.2f, t => bag.Scale = 1 + .12f * t, Ease.Punch(1));
    }
}
