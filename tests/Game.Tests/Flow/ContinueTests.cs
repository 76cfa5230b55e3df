public class ContinueTests : GameTestBase
{
    /// <summary>Opens a level and loses all lives in it.</summary>
    private void LoseLevel(int level, int coins, Action? play = null)
    {
        Player.AcceptTC();
        Player.Levels.currentLevel = level - 1;
        if (coins > 0) Wallet.Increase(Consumable.Coin, coins, "test", "test");
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        play?.Invoke();
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Assert.True(Host.RunUntil(() => Button("continue") != null));
        Host.Run(1);
    }

    private Button? Button(string name) => App.Root.Find<Button>(name);
    private static bool IsScreenFree => !PopupManager.Instance.IsAnyPopupOpened()
        && !InputBlockerController.IsInputBlocked(BlockerType.Ui)
        && !InputBlockerController.IsInputBlocked(BlockerType.Board);

    [Theory]
    [InlineData(60, 1000, 200, 1)]  // level, coins before and after, lives
    [InlineData(60, 800, 0, 1)]
    [InlineData(60, 799, 799, 0)]      // one coin too few: a kind word, and the popup stays
    [InlineData(5, 1000, 1000, 1)]     // continues are free in the first levels
    public void A_continue_gives_one_life_for_its_price(int level, int coins, int coinsLeft, int lives)
    {
        LoseLevel(level, coins);
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Assert.Equal((coinsLeft, lives), (Coins, Game.livesCount));
        Assert.Equal(lives == 1, IsScreenFree);
    }

    [Theory, InlineData(60, true), InlineData(5, false)]
    public void A_free_life_is_used_only_if_the_continue_button_shows_it(int level, bool isUsed)
    {
        Wallet.Increase(Consumable.FreeExtraLives, 1, "test", "test");
        LoseLevel(level, coins: 0);
        var price = Button("continue")!.Find<ButtonCornerWidget>();
        Assert.Equal(isUsed, price is { type: Consumable.FreeExtraLives, Cost: -1 });
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Assert.Equal((isUsed ? 0 : 1, 1), (Wallet.Get(Consumable.FreeExtraLives), Game.livesCount));
    }

    [Theory]
    [InlineData(1, 1, true)]   // boards, open cells on the first one, whether the popup tells their number
    [InlineData(1, 0, false)]  // the last cell was a mistake
    [InlineData(3, 1, false)]
    public void The_popup_counts_the_cells_to_go_only_if_they_finish_the_level(int boards, int openCells, bool counts)
    {
        LoseLevel(boards == 1 ? 60 : LayerTests.LevelWith(boards), coins: 0, () =>
        {
            foreach (var cell in Game.tileManager!.Cells.Where(cell => cell.ShouldBeFilled).Skip(openCells))
                cell.State = TileState.Correct;
        });
        Assert.Equal(counts, App.Root.Find<LevelFailedPopup>()!.All<Label>()
            .Any(label => label.Text.Contains(Palette.Highlight($"{openCells}"))));
    }

    [Fact]
    public void The_hearts_are_neither_covered_nor_darkened_while_the_popup_leaves()
    {
        LoseLevel(60, 800);
        var hearts = App.Root.Find<LivesUiIndicator>()!;
        Host.Tap(Button("continue")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((true, ScreenLayers.Counter), (PopupManager.IsScreenDark, hearts.OverlayOrder));
        Host.Run(1);
        Assert.Equal((false, 0), (PopupManager.IsScreenDark, hearts.OverlayOrder));
    }

    [Fact]
    public void The_breaking_heart_disappears_after_the_shop_has_covered_the_popup()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.LevelFailed, new LevelFailedParam(null, null));
        var popup = App.Root.Find<LevelFailedPopup>()!;
        Node? FindHeart() => popup.Children.FirstOrDefault(node => node is Icon);
        Assert.True(Host.RunUntil(() => FindHeart() != null));
        ShopVisit.Open();
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Shop);
        Host.Run(3);
        Assert.Equal((true, null), (popup.IsVisible, FindHeart()));
    }

    [Fact]
    public void Taps_after_a_continue_skip_its_animations()
    {
        Player.Levels.currentLevel = 59;
        HotStreakController.Instance.CheckActive();
        StreakController.Instance.LevelsPassedCount = 6;
        LoseLevel(60, 800);
        Host.Run(2);
        Assert.NotNull(App.Root.Find<HotStreakProgressBar>());
        Host.Tap(Button("continue")!);
        double startTime = App.RealTime;
        Assert.True(Host.RunUntil(() =>
        {
            App.Input.AnyPress.Raise(default);
            return IsScreenFree;
        }));
        Assert.InRange(App.RealTime - startTime, .1, .6);
    }

    /// <summary>
    /// The second click only hurries the new life. The third one could hit a wrong cell, and lose that life again.
    /// </summary>
    [Fact]
    public void Repeated_clicks_on_the_continue_button_play_no_cell_behind_it()
    {
        LoseLevel(60, 5000);
        var buttonCenter = Button("continue")!.Center;
        foreach (int cellsPlayed in (int[])[0, 0, 0, 1])
        {
            Host.Click(buttonCenter);
            Host.Run(.5f);
            Assert.Equal(cellsPlayed, Game.tileManager!.Cells.Count(cell => cell.IsSolved()));
        }
    }

    /// <summary>Otherwise the popup would sell a second life, or end a level for which the player has paid.</summary>
    [Theory, InlineData(.1f), InlineData(.5f), InlineData(.9f)]
    public void A_continue_is_charged_once_even_if_another_popup_covers_it(float secondsBeforeCovered)
    {
        LoseLevel(60, 5000);
        Host.Tap(Button("continue")!);
        Host.Run(secondsBeforeCovered);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(4);
        Assert.Equal((4200, 1, true), (Coins, Game.livesCount, IsScreenFree));
    }

    /// <summary>The mistake that costs the last life may be made on the last open cell.</summary>
    [Fact]
    public void A_board_that_was_complete_when_it_was_lost_is_won_after_a_continue()
    {
        LoseLevel(60, 1000);
        foreach (var cell in Game.tileManager!.Cells) cell.ForceSolveAll();
        Host.Tap(Button("continue")!);
        Assert.True(Host.RunUntil(() => Game.levelStats.passed, 5));
    }

    [Fact]
    public void The_second_continue_costs_more()
    {
        LoseLevel(60, 5000);
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Game.LoseLife(new(0, 0));
        Host.Run(2);
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Assert.Equal(5000 - 800 - 1100, Coins);
    }

    [Fact]
    public void No_continue_can_be_bought_after_giving_up()
    {
        LoseLevel(60, 1000);
        Host.Tap(App.Root.Find<QuietButton>()!);
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Assert.Equal((1000, 0), (Coins, Game.livesCount));
    }

    [Fact]
    public void Giving_up_first_shows_the_streak_and_then_the_other_things_at_stake()
    {
        _ = EventsManager.Instance;  // creates the events, so that they name their stakes first
        Stakes.Instance.Add(StakeKind.Race, () => new("race", "12"));
        Stakes.Instance.Add(StakeKind.ConeStreak, () => new("cone", "3") { IsStreak = true });
        LoseLevel(60, 0);
        string ReadStakes() =>
            string.Join(' ', App.Root.Find<StakesInTurn>()!.All<Icon>().Select(icon => icon.IconName));
        void GiveUp()
        {
            Host.Tap(App.Root.Find<LevelFailedPopup>()!.Find<QuietButton>()!);
            Host.Run(1);
        }
        Assert.Equal("cone", ReadStakes());
        GiveUp();
        Assert.StartsWith("race", ReadStakes());
        GiveUp();
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LevelFailed));
    }

    [Theory, InlineData(StakeKind.Race, false), InlineData(StakeKind.Flowers, true)]
    public void Things_earned_only_in_this_level_are_not_shown_as_stakes(StakeKind kind, bool isHidden)
    {
        _ = EventsManager.Instance;
        foreach (var other in Enum.GetValues<StakeKind>()) Stakes.Instance.Add(other, () => null);
        Stakes.Instance.Add(kind, () => new("flower", "12"));
        LoseLevel(60, 0);
        Assert.Equal(isHidden, new StakesInTurn().IsEmpty);
    }

    /// <summary>Beginners don't see the race.</summary>
    [Theory, InlineData(60, true), InlineData(17, false)]
    public void The_map_shows_the_race_after_a_winning_streak_is_given_up(int level, bool isShown)
    {
        EventTestBase.BeginForYears(EventName.RaceEvent);
        EventsManager.Get<RaceEventController>().PlayerData.currentScore = 4;
        LoseLevel(level, 0);
        Game.ClearMapInteractions();
        PopupManager.Instance.ShowPopupNow(PopupType.LevelFailedConfirm, new LevelFailedParam(null, null));
        Host.Run(1);
        Host.Tap(App.Root.Find<LevelFailedConfirmPopup>()!.Find<QuietButton>("quit")!);
        Host.Run(.3f);
        Assert.Equal(isShown, Game.ContainsMapInteractionType("tiny_sprint"));
    }

    [Fact]
    public void Giving_up_offers_the_level_again()
    {
        LoseLevel(60, 0);
        int energy = Wallet.EnergyLevel;
        Game.levelStats.failReason = null;
        PopupManager.Instance.CloseLastPopup();  // the back key gives up, too
        Assert.True(Host.RunUntil(() => Button("play") != null));
        Host.Run(1);
        Assert.Equal(("life", false, 59), (Game.levelStats.failReason, Game.levelStats.passed, Game.currentLevel));
        Host.Tap(Button("play")!);
        Host.Run(4);
        Assert.Equal((3, energy - Game.GetLevelCost()), (Game.livesCount, Wallet.EnergyLevel));
        Assert.True(IsScreenFree);
    }

    [Theory]
    [InlineData(0, 0, GameMode.Regular, 800)]
    [InlineData(0, 3, GameMode.Regular, 1700)]
    [InlineData(1, 1, GameMode.Regular, 1800)]
    [InlineData(1, 6, GameMode.Regular, 5800)]  // in this test group the price has an upper limit
    [InlineData(1, 60, GameMode.Timed, 5800)]
    public void Prices_rise_with_every_continue(int testGroup, int continuesUsed, GameMode mode, int price)
    {
        Player.UserAbTestGroup = new() { ["RewindPriceExperiment"] = testGroup };
        Game.LevelModel = new LevelModel { gameMode = mode };
        Game.levelStats.extraLivesPaid = continuesUsed;
        Game.levelStats.extraLivesFree = 1;  // free continues don't raise the price
        Assert.Equal(price, Game.GetRewindPrice());
    }

    /// <summary>
    /// The coins fly for 0.6 seconds. A player whose game is killed then still has the coins, and one who quits has
    /// paid and has the life.
    /// </summary>
    [Theory]
    [InlineData(false, 1000, 0)]
    [InlineData(true, 200, 1)]
    public void The_price_and_the_life_of_a_continue_are_saved_together(bool quits, int coins, int lives)
    {
        LoseLevel(60, 1000);
        Host.Tap(Button("continue")!);
        Host.Run(.3f);
        if (quits) QuitAndRestart();
        else KillAndRestart();

        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.ContinueLevel)));
        Host.Run(1);
        Host.Tap(Button("continue")!);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Run(2);
        Assert.Equal((coins, lives), (Coins, Game.livesCount));
        Assert.Equal(lives == 0, PopupManager.Instance.IsPopupOpened(PopupType.LevelFailed));
    }
}
