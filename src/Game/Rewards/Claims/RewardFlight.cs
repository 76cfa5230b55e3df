namespace Zimoweave;

/// <summary>
/// Lets rewards fly to where they belong, after the player has seen them: coins and energy to their counters,
/// everything else into a bag. The player already owns them.
/// </summary>
/// <param name="arriving">Keeps the rewards out of the counters until they have landed.</param>
/// <param name="bagPlace">The node in whose middle the bag appears. Null: it appears at the lower edge.</param>
public sealed class RewardFlight(Node scene, ArrivingRewards arriving, Node? bagPlace = null)
{
    private const int MaxFlyingIcons = 10;

    public Steps Send(IReadOnlyList<RewardIcon> icons)
    {
        var bag = scene.Add(new Icon("backpack", 260)
        {
            IgnoresLayout = true, Anchor = Place.Bottom, Offset = new(0, -120), Opacity = 0, Order = -1,
        });
        if (bagPlace != null)
        {
            bag.Anchor = Place.TopLeft;
            bag.Pivot = Place.Center;
            bag.Offset = scene.ToLocal(bagPlace.Center);
        }
        if (icons.Any(icon => !HasCounter(icon.type)))
        {
            bag.Tween(.25f, t =>
            {
                bag.Opacity = t;
                bag.Scale = t;
            }, Ease.OutBack);
        }
        List<Routine> flights = [];
        foreach (var icon in icons)
        {
            flights.Add(scene.Start(HasCounter(icon.type) ? FlyToCounter(icon) : LeapIntoBag(icon, bag)));
            yield return Wait.Seconds(.1f);
        }
        foreach (var flight in flights) yield return flight;
        arriving.Dispose();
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

    private Steps FlyToCounter(RewardIcon icon)
    {
        int iconCount = Math.Clamp(icon.ammount / 5, 1, MaxFlyingIcons);
        int remainingAmount = icon.ammount;
        int flyingCount = iconCount;
        icon.Tween(.35f, t => icon.Scale = 1 - t, Ease.In, .1f);
        for (int i = iconCount; i > 0; i--)
        {
            int value = remainingAmount / i;
            remainingAmount -= value;
            WalletFlights.Instance.Gain(icon.type, icon, () =>
            {
                flyingCount--;
                arriving.OnLanded(icon.type, value);
            });
            yield return Wait.Seconds(.04f);
        }
        yield return Wait.Until(() => flyingCount <= 0);
    }

    private static Steps LeapIntoBag(RewardIcon icon, Icon bag)
    {
        var path = icon.ToLocal(bag.Center) - icon.ActualSize / 2;
        yield return icon.Tween(.45f, t =>
        {
            icon.Translation = path * t - new Vector2(0, 420 * t * (1 - t));
            icon.Scale = 1 - .7f * t;
        }, Ease.InOut);
        icon.Opacity = 0;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        bag.Pulse(.2f, growth: .12f);
    }
}
