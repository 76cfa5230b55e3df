namespace Zimoweave;

/// <summary>
/// The main popup of the treasure chests: new points go into the chests, and full chests open. In a team the points of
/// all members fly in.
/// </summary>
public sealed partial class TreasureChestPopup : PopupBase
{
    private readonly ChestBeach beach = new();
    private readonly Node stage = new() { Size = Length.Fill };
    private readonly Node contentArea = new() { Width = Length.Fill, Layout = Layout.Column(28) };
    private bool isEndShown;
    /// <summary>True if a day or the event has ended while the popup was open.</summary>
    private bool wasLeftOpen;

    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();
    private static TreasureChestPlayerData Data => Event.PlayerData;

    protected override Node Build() => new PopupCard(Text.LiveOps("treasure_chest_title"))
    {
        Width = 960, CardColours = Event.CardColours,
        Children =
        [
            new PictureWindow(660, beach, stage)
            {
                LeaningOut = ChestBeach.MakeParrot(), LeaningOutOffset = ChestBeach.ParrotOffset,
            },
            contentArea,
        ],
    };

    protected override void OnEnter()
    {
        Listen(Event.stateChanged, () =>
        {
            if (Event.State != EventState.Ending) return;
            if (stage.Find<ChestRow>() != null) ShowEnd();
            else if (contentArea.Find<BigButton>("play") != null) RefreshLater();
        });
    }

    public override void Open()
    {
        base.Open();
        PlayAnimation(Refresh);
    }

    private Steps Refresh()
    {
        Event.HandleAdvanceDay();
        Data.hasUnshownProgress = false;
        Data.Save();
        bool isOnlyThing = !Util.IsInternetEnabled || Event.Chests.Count == 1;
        beach.LargestThing = isOnlyThing ? .5f : (float)Event.Day / (Event.Chests.Count - 1);
        if (!Util.IsInternetEnabled)
        {
            stage.ReplaceChildren(new OfflineZimo { Anchor = Place.Bottom, Offset = new(0, -40) });
            contentArea.ReplaceChildren(new PopupText(Text.Misc("no_internet")),
                new RetryButton(() => Start(Retry())));
            yield break;
        }
        if (Data.isSoloPlayer)
        {
            yield return Start(ShowSolo());
            yield break;
        }
        if (!Data.qualifyingPassed) yield return Start(ShowQualifying());
        if (Data.qualifyingPassed) yield return Start(ShowTeam());
    }

    /// <summary>Shows what has changed while the popup was open, as soon as the player is back.</summary>
    private void RefreshLater()
    {
        wasLeftOpen = true;
        RunWhenPlayerIsBack(() => Start(Refresh()));
    }

    private Steps Retry()
    {
        yield return Start(BlockingRequest.TryAgain());
        yield return Start(Refresh());
    }

    private static TimePill MakeTimer() => new(Event);

    private BigButton MakeMainButton()
    {
        if (Event.State == EventState.InProgress) return new(Text.Misc("play"), Play) { Name = "play" };
        isEndShown = true;
        return new(Text.Misc("finish"), Close) { Name = "finish" };
    }

    /// <summary>
    /// Goes on to the next level, or to a finished mission on the map. Popups that are due on the map come before the
    /// mission.
    /// </summary>
    private void Play()
    {
        if (!Game.SolveMissionMode || !Game.HasMapInteraction())
        {
            PlayOrSolveMission();
            return;
        }
        if (!IsAwaited) whenClosed = Game.RunMapInteractionQueue;
        Close();
    }

    /// <summary>
    /// Shows that the event is over. It ends when the player closes this popup, so the popup doesn't open again.
    /// </summary>
    private void ShowEnd()
    {
        isEndShown = true;
        bool isCompleted = Event.HasClaimedLastRewards;
        string result = isCompleted ? "treasure_chest_completed" : "treasure_chest_time_up";
        contentArea.ReplaceChildren([.. When(!Data.isSoloPlayer, () => MakeTeam(Event.Team.Entries())),
            .. When(!isCompleted, MakeTimer), new PopupText(Text.LiveOps(result)), MakeMainButton()]);
    }

    protected override void OnLeave()
    {
        if (Event.State == EventState.Ending) Event.LeaveEnd(isEndShown);
    }

    // ---- for players without a team
    private Steps ShowSolo()
    {
        PayFullChests();
        var row = new ChestRow();
        stage.ReplaceChildren(row);
        for (int day = 0; day < Event.Day; day++) row[day].Fill(PointsFor(Data.chestScores[day]));
        int wins = Data.chestScores[Event.Day], gained = Event.Team.GetSavedScoresDelta([wins])[0];
        row.Today.Fill(PointsFor(wins - Math.Max(0, gained)));
        contentArea.ReplaceChildren(MakeTimer(), new PopupText(Text.LiveOps("treasure_chest_desc")), MakeMainButton());
        return OpenChests(row);
    }

    private static List<Color> PointsFor(int wins) => [.. Enumerable.Repeat(Palette.Sun, wins)];

    /// <summary>
    /// Puts the wins since the last visit into today's chest in a few steps, so that the player sees it.
    /// </summary>
    /// <param name="wins">All wins of today.</param>
    private static Steps FeedInBites(ChestView chest, int wins)
    {
        int shown = chest.Eaten, gained = wins - shown;
        int bites = chest.Mood == ChestMood.Open ? 0 : Math.Min(gained, 4);
        for (int bite = 1; bite <= bites; bite++)
        {
            chest.Eat(PointsFor(shown + gained * bite / bites));
            yield return Wait.Seconds(.2f);
        }
    }

    // ---- the chests that are full
    public override IEnumerable<Reward> UnshownRewards =>
        Data.chestsClaimed.Where(claim => claim.WaitsToOpen).SelectMany(claim => claim.Rewards);

    /// <summary>
    /// Opens all full chests, one after another. A tap speeds it up. What is in them is already paid.
    /// </summary>
    private Steps OpenChests(ChestRow row)
    {
        if (!Event.IsInProgress) ShowEnd();
        // If a chest is full, the player has to see how it opens, so the popup can't be closed meanwhile.
        using (Event.NextFullChest != null ? BlockInput("showingRewards") : null)
        using (new FastForward(this))
        {
            yield return ArrivalAround(this);
            yield return Wait.Seconds(.35f);
            if (Data.isSoloPlayer) yield return Start(FeedInBites(row.Today, Data.chestScores[Event.Day]));
        }
        while (Event.NextFullChest is { } claim)
        {
            var button = contentArea.Find<BigButton>()!;
            button.Touchable = false;
            button.FadeOut(.15f);
            using (BlockInput("showingRewards"))
            using (new FastForward(this)) yield return Start(row[claim.ChestDay].Open());
            Event.OpenNext();
            yield return Start(ShowOver(PopupType.Reward, new RewardParam(claim.Rewards)));
            button.Remove();
            contentArea.Add(MakeMainButton());
            if (!Event.IsInProgress) ShowEnd();
        }
        // The next chest wakes up as soon as its day begins. A check of all events may have noticed that day first.
        while (Event.IsInProgress && Event.Day == row.Day && !Event.IsNextDay) yield return Wait.RealSeconds(1);
        if (Event.IsInProgress) RefreshLater();
    }

    /// <summary>
    /// Pays all full chests. If the popup was left open and the server is silent, another device may have paid them.
    /// They are then paid when the popup opens again.
    /// </summary>
    private void PayFullChests()
    {
        if (!wasLeftOpen || Event.KnowsPaidPrizes) Event.HandleRewards();
    }
}
