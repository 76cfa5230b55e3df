namespace Zimoweave;

/// <summary>
/// What happens when the player continues: the coins fly to their counter, and then the next level or the map opens.
/// </summary>
public sealed partial class PlayNextLevelPopup
{
    /// <summary>
    /// The most coins that fly from a heart, even if it is worth more, so that the player needn't wait long.
    /// </summary>
    private const int MaxCoinsPerHeart = 3;
    /// <summary>The same limit for a tile.</summary>
    private const int MaxCoinsPerTile = 40;

    /// <summary>The number of coins that are still flying.</summary>
    private int gateCounter;
    /// <summary>The event whose button the player has tapped, if any.</summary>
    private LiveEvent? chosenEvent;

    /// <summary>False for levels that pay no coins, such as timed levels, which give a box instead.</summary>
    private static bool GivesCoins => Game.levelStats.Mode.PaysCoins;

    private static LivesUiIndicator? Hearts => App.Current.Root.Find<LivesUiIndicator>();

    private static LevelStats Stats => Game.levelStats;
    /// <summary>The levels that the player has won in a row, including this one.</summary>
    private static int Wins => HotStreakController.Instance.LevelsPassedCount;

    /// <summary>Continues as usual, but ends on the map, at this event.</summary>
    internal void ContinueToEvent(LiveEvent liveEvent)
    {
        chosenEvent = liveEvent;
        Continue();
    }

    /// <summary>
    /// Creates the button for a video that pays the streak once more, and makes the levels of the next minutes pay
    /// more.
    /// </summary>
    private AdButton MakeMultiplyButton()
    {
        var placement = streakBar == null ? null : AdsController.Instance.GetAdPlacement<AdMultiplier>();
        return new AdButton(placement, "play_next_level_popup", Multiply)
        {
            Name = "multiply", Width = 460, Height = 128, Padding = new(20, 0, 24, 16),
        };
    }

    private Node MakeVideoOffer()
    {
        var multiplier = Player.AdsSave.CoinMultiplierAdData;
        string time = Util.MinutesToString(multiplier.GetDuration);
        return new()
        {
            Width = Length.Fill, Padding = new(24, 0, 20, 24), Layout = Layout.Row(12), Active = multiplyButton.Active,
            Children =
            [
                new Label(Text.Features("hot_streak_video", ("factor", multiplier.MultiplierAmount), ("time", time)))
                {
                    Width = Length.Fill, MaxLines = 0, FontSize = 44,
                },
                multiplyButton,
            ],
        };
    }

    private void Multiply()
    {
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        LevelPayment.Instance.RaiseStreakBonus();
        EventsManager.Get<WeeklyLeaderboardController>().DoubleStreakPoints();
        // The card closes the gap, because it stays open for a while.
        videoOffer.Active = false;
        playNext.Active = false;
        Start(ContinueSequence(streakBar!.DoubleStreakMultipliers(Wins)));
    }

    private void Continue()
    {
        playNext.FadeOut(.2f);
        videoOffer.FadeOut(.2f);
        Start(ContinueSequence());
    }

    /// <param name="firstAnimation">An animation to show before the coins fly.</param>
    private Steps ContinueSequence(Steps? firstAnimation = null)
    {
        using var inputBlock = BlockInput("what was won flies");
        using var fast = new FastForward(this);
        if (firstAnimation != null) yield return Start(firstAnimation);
        if (GivesCoins) yield return Start(MoveLivesToCoins());
        yield return Start(MoveBonuses());
        if (GivesCoins) yield return Start(MoveHotStreak());
        yield return Wait.Until(() => gateCounter <= 0);
        yield return Wait.Seconds(.3f);
        ContinueToNextDestination();
    }

    /// <summary>Lets the coins for special things on the board fly, and then what the events got.</summary>
    private Steps MoveBonuses()
    {
        if (GivesCoins)
        {
            foreach (var (feature, _, coins) in Stats.Extras)
            {
                yield return Start(MoveCoins(featureTiles[feature], coins));
                featureTiles[feature].FadeOut(.2f);
                yield return Wait.Seconds(.3f);
            }
            // All coins that the tile shows have flown.
            if (streakBar != null || Stats.hotStreakAmount == 0) coinTile.FadeOut(.2f);
        }
        foreach (var tile in BonusTiles)
        {
            eventSection.Receive(tile, tile.bonus.icon);
            tile.FadeOut(.2f);
            yield return Wait.Seconds(.3f);
        }
    }

    private Steps MoveHotStreak()
    {
        if (streakBar is { Points.Active: true })
        {
            eventSection.Receive(streakBar.Points, EventsManager.Get<WeeklyLeaderboardController>().Icon);
            streakBar.Points.FadeOut(.2f);
            yield return Wait.Seconds(.8f);
        }
        var from = streakBar?.Coins ?? coinTile;
        yield return Start(MoveCoins(from, Stats.hotStreakAmount, pause: .018f));
        from.FadeOut(.2f);
    }

    private Steps MoveLivesToCoins()
    {
        if (Hearts is not { } hearts) yield break;
        for (int i = 0; i < Math.Min(Game.livesCount, hearts.livesImages.Count); i++)
        {
            int coins = ConfigVariables.CoinsGainedPerLifeSaved;
            yield return Start(MoveCoins(hearts.livesImages[i], coins, MaxCoinsPerHeart, pause: .06f));
            hearts.PopFX(i);
        }
    }

    private Steps MoveCoins(Node from, int coins, int maxFlights = MaxCoinsPerTile, float pause = 0)
    {
        for (int flightsLeft = Math.Min(coins, maxFlights); flightsLeft > 0; flightsLeft--)
        {
            int value = coins / flightsLeft;
            FlyCoin(from, value);
            coins -= value;
            if (pause > 0) yield return Wait.Seconds(pause);
        }
    }

    private void FlyCoin(Node from, int value)
    {
        gateCounter++;
        WalletFlights.Instance.Gain(Consumable.Coin, from, () =>
        {
            gateCounter--;
            LevelPayment.Instance.ArrivingCoins?.OnLanded(Consumable.Coin, value);
        });
    }

    private void ContinueToNextDestination()
    {
        LevelPayment.Instance.ArrivingCoins?.Dispose();
        InputBlockerController.BlockInput("change_scene_from_play_next_popup");
        bool hasEnergy = Player.Currencies.HaveEnergy;
        if (hasEnergy && chosenEvent == null && EloSystemController.Instance.ShouldChainNextLevel)
        {
            Game.StartLevel(Game.currentLevel);
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        }
        else
        {
            if (!hasEnergy) Game.ShowNoEnergyInScene = true;
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            ShowEventPopup();
        }
        Close(true);
    }

    /// <summary>
    /// Tells events to show their popups on the map. The event that the player has tapped comes first.
    /// </summary>
    private void ShowEventPopup()
    {
        if (chosenEvent != null) Game.AddMapInteraction(new InteractionOpenEvent(chosenEvent));
        foreach (var liveEvent in EventsManager.Instance.All)
            if (liveEvent != chosenEvent) Log.Guard(liveEvent.ShowAfterLevel, liveEvent.Name);
    }
}
