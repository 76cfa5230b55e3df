/// <summary>The base of tests with a clock that may be wrong. The player owns many things that end with time.</summary>
public abstract class WrongClockTestBase : WorldTestBase
{
    /// <summary>
    /// These properties ask for the record at each access, so after a Restart they give the newly
    /// loaded one and not an object from before.
    /// </summary>
    protected static ZimoClubPlayerData Ticket => SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
    protected static SeasonPassPlayerData Season => Event<SeasonPassController>().PlayerData;
    protected static T Event<T>() where T : LiveEvent => EventsManager.Get<T>();

    private static StormEventPlayerData Storm => Event<StormEventController>().PlayerData;
    private static TreasureChestPlayerData Chest => Event<TreasureChestController>().PlayerData;
    private static AdventCalendarController Calendar => Event<AdventCalendarController>();

    /// <summary>
    /// Starts the game in December, when the advent calendar and the season run, first with a storm and later with the
    /// chests.
    /// </summary>
    protected void StartInDecember(int day, int daysAway = 0, DateTime? firstClock = null)
    {
        // The start lies early enough for the jump over daysAway and the six days of Wait to end
        // on the wanted day. For day 10 and daysAway 21 it is 13 November; the jump leads to 4
        // December and Wait to 10 December.
        var start = new DateTime(2026, 12, day, 12, 0, 0, DateTimeKind.Utc).AddDays(-6 - daysAway);
        Now = firstClock ?? start;
        StartFromFolder(Files.NewTempFolder());
        StartOnMap(120);
        Now = start.AddDays(daysAway);
        // After a wrong first clock the game has to start again, so that it meets the corrected
        // time at a start and not only while running.
        if (firstClock != null) Restart();
        Player.LastPassedLevel = 120;
        Wait(6);
        SendRequest(Web.GetLiveEvents());
        GiveTimedThings();
        Assert.True(Calendar.isEventActive && Event<SeasonPassController>().isEventActive);
        // Day 10 expects the storm alone and day 20 the chests alone. Day 15 would expect neither,
        // so tests have to choose a day on one side of it.
        Assert.Equal((day > 15, day < 15),
            (Event<TreasureChestController>().isEventActive, Event<StormEventController>().isEventActive));
        Assert.Equal(4, EventsManager.ZimoClubController.GetEnabledZimoClubControllers().Count);
    }

    /// <summary>Gives the player things that only time takes away: bought, won and solved ones.</summary>
    protected void GiveTimedThings()
    {
        VisitMap();
        var club = EventsManager.ZimoClubController;
        foreach (var ticket in club.GetEnabledZimoClubControllers()) club.Activate(ticket, new(ticket.Bundle!));
        Season.SeasonPassPurchased = true;
        Season.SeasonPassPoints = 57;
        Storm.energyCollected = 5;
        Event<TreasureChestController>().ChooseMode(isSolo: true);
        // The list may be empty when the chests don't run, as on day 10, and then [^1] would
        // throw.
        if (Chest.chestScores.Count > 0) Chest.chestScores[^1] = 1;
        Calendar.OpenDoor(Calendar.CurrentDay);
        // Today is marked as claimed, so a later visit on the same day finds no further prize, and
        // the next day continues the row from 29.
        var prize = Player.DailyPrize;
        (prize.streak, prize.LastClaimedDate, prize.currentPrizeAvailable) = (29, Util.Day, false);
        Player.DailyQuests.Init();
        Player.DailyQuests.Quests!.ForEach(quest => quest.RaiseScoreTo(quest.requiredScore));
        Wallet.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel,
            new TimeLimitedBoosterEffect { duration = 60, count = 2 }), "test", "test", 0, "test");
        SaveSystem.SaveAll(saveOnline: false);
        Host.Run(1);
    }

    /// <summary>
    /// Makes one text for each thing, so that before.Except(after) names what was lost or changed
    /// and ignores what was added. The row is cut at 29: a streak of 31 still gives "row 29", while
    /// 28 gives "row 28" and shows as a loss.
    /// </summary>
    protected static string[] DescribeOwnedThings()
    {
        bool hasFreeShovels = BoosterEffect.AnyBoosterEffects()
            && BoosterEffect.HasBoosterEffectLocalUses(Consumable.BoosterShovel);
        var (quests, pack) = (Player.DailyQuests, Player.WelcomePackSave);
        var tickets = EventsManager.ZimoClubController.GetEnabledZimoClubControllers().Select(one =>
            $"{one.Design} until {one.PlayerData.BundleResetDate:s}, open {one.PlayerData.IsBundleActive}");
        var activeEvents =
            EventsManager.Instance.All.Where(one => one.isEventActive && one.Name != EventName.DailyOffer);
        return
        [
            .. tickets, .. activeEvents.Select(one => $"{one.Name} {one.Record?.version} {one.State}"),
            $"pass {Season.SeasonPassPurchased}, points {Season.SeasonPassPoints}, energy {Storm.energyCollected}",
            $"chest {Chest.currentChestDay}: {string.Join(' ', Chest.chestScores)}",
            $"door {Calendar.CurrentDay}: {Calendar.GetDoorState(Calendar.CurrentDay)}",
            $"row {Math.Min(29, Player.DailyPrize.streak)}", $"free shovels {hasFreeShovels}",
            $"solved {quests.GetSolvedQuests}, gifts wait {quests.HasAnyCompletedUnclaimedQuest}",
            pack.ShownInUi ? $"welcome {pack.CurrentPack?.name} {pack.ExpirationDate:s}" : "",
        ];
    }

    /// <summary>Lets days pass, on which the player comes twice.</summary>
    protected void Wait(int days)
    {
        for (int halfDay = 0; halfDay < 2 * days; halfDay++)
        {
            Now = Now.AddDays(.5);
            Wallet.Increase(Consumable.Coin, 1, "test", "test");
            Host.Run(.1f);
        }
    }

    /// <summary>Visits the map, where everything that depends on the time is checked.</summary>
    protected void VisitMap()
    {
        Host.Run(1);
        // Closing a popup may let another one open, so this repeats after each run. The limit of
        // nine rounds keeps a test from hanging if popups keep coming.
        for (int i = 0; i < 9 && PopupManager.Instance.IsAnyPopupOpened(); i++)
        {
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
        }
        MapChecks.CheckForEvents();
        Player.DailyPrize.Init();
        Player.DailyQuests.Init();
        BoosterEffect.RefreshBoosterEffects();
        Host.Run(1);
    }
}
