namespace Zimoweave;

/// <summary>
/// Where rewards go when they were seen: coins and energy run to their counters, everything else leaps into the bag.
/// The player has them already.
/// </summary>
public sealed class WayHome(Node scene)
{
    private const int MostFlyers = 10;

    private static CoinsUiIndicator? Coins => App.Current.Root.Find<CoinsUiIndicator>();
    private static EnergyUiIndicator? Energy => App.Current.Root.Find<EnergyUiIndicator>();

    /// <summary>The counters wait for what is still to fly.</summary>
    public static void HoldBack(IReadOnlyCollection<Reward> rewards)
    {
        Energy?.Await(Sum(rewards, Consumable.Energy));
        Coins?.Await(Sum(rewards, Consumable.Coin));
    }

    /// <summary>No wallet holds more than an int does.</summary>
    private static int Sum(IEnumerable<Reward> rewards, Consumable type) => (int)Math.Min(int.MaxValue,
        rewards.Where(reward => reward.type == type).Sum(reward => (long)reward.amount));

    /// <summary>So much the player has already, and will see when other gifts have their turn.</summary>
    public static int InLaterGifts(Consumable type) => Sum(
        [
            .. PopupManager.Instance.popupStack.popupList.SelectMany(LaterGifts),
            .. EventsManager.Instance.All.SelectMany(one => one.StillToShow),
        ], type);

    /// <summary>Of a popup that shows several one after another, or one that waits itself.</summary>
    private static IEnumerable<Reward> LaterGifts(PopupStackElement popup) => popup.popupBase?.StillToShow
        ?? (popup.type == PopupType.Reward ? RewardParam.Of(popup.param).rewards.classicRewards : []);

    /// <summary>They show what the player has, whatever is still on its way.</summary>
    public static void ShowAll() => HoldBack([]);

    public Steps Send(IReadOnlyList<RewardIcon> icons)
    {
        var bag = scene.Add(new Icon("backpack", 260)
        {
            Loose = true, Anchor = Place.Bottom, Offset = new(0, -120), Opacity = 0, Order = -1,
        });
        if (icons.Any(icon => !HasCounter(icon.type)))
            bag.Tween(.25f, t => (bag.Opacity, bag.Scale) = (t, t), Ease.Settle);
        Routine? last = null;
        foreach (var icon in icons)
        {
            last = scene.Start(HasCounter(icon.type) ? Run(icon) : Leap(icon, bag));
            yield return Wait.Seconds(.1f);
        }
        yield return last;
        ShowAll();
        if (bag.Opacity > 0) yield return bag.FadeOut(.15f);
        bag.Remove();
    }

    /// <summary>Is its counter to be seen, and not stepped aside?</summary>
    private static bool HasCounter(Consumable type) => type switch
    {
        Consumable.Coin => Coins is { Shown: true, Shift.Y: 0 },
        Consumable.Energy => Energy is { Shown: true, Shift.Y: 0 },
        _ => false,
    };

    private static Steps Run(RewardIcon icon)
    {
        int flyers = Math.Clamp(icon.ammount / 5, 1, MostFlyers), left = icon.ammount, flying = flyers;
        icon.Tween(.35f, t => icon.Scale = 1 - t, Ease.In, .1f);
        for (int i = flyers; i > 0; i--)
        {
            int worth = left / i;
            left -= worth;
            Flights.Instance.Gain(icon.type, icon, () =>
            {
                flying--;
                if (icon.type == Consumable.Coin) Coins?.Land(worth);
                else Energy?.Land(worth);
            });
            yield return Wait.Seconds(.04f);
        }
        yield return Wait.Until(() => flying <= 0);
    }

    private static Steps Leap(RewardIcon icon, Icon bag)
    {
        var way = icon.ToLocal(bag.Center) - icon.Extent / 2;
        yield return icon.Tween(.45f, t =>
        {
            icon.Shift = way * t - new Vector2(0, 420 * t * (1 - t));
            icon.Scale = 1 - .7f * t;
        }, Ease.InOut);
        icon.Opacity = 0;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        yield return bag.Tween(.2f, t => bag.Scale = 1 + .12f * t, Ease.Punch(1));
    }
}
