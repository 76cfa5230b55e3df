public class BossTests : GameTest
{
    private static readonly string[] picture = ["####.", "####.", "#####", "#####", "#####"];

    private RobotHand Play(BossType type, Action<BossModel>? change = null, int bosses = 1,
        string[]? rows = null, Action<LevelModel>? more = null)
    {
        var level = RobotHand.Level(3, rows ?? picture);
        level.bosses = [.. Enumerable.Range(0, bosses).Select(_ => new BossModel
        {
            bossType = type, lives = 2, castAbilityOnMove = [2, 2], abilities = [BossAbility.ThrowHedge],
        })];
        change?.Invoke(level.bosses[0]);
        more?.Invoke(level);
        var hand = RobotHand.Play(Host, model: level);
        Host.Run(3);
        return hand;
    }

    private static int Count(RobotHand hand, TileType type) =>
        hand.Board.Cells.Count(cell => cell.IsCurrentTileType(type));

    private void Press(RobotHand hand, int x, int y)
    {
        hand.Drag(new(x, y), new(x, y), crosses: !hand.Board[new(x, y)].ShouldBeFilled);
        Host.Run(2);
    }

    [Fact]
    public void The_hedge_boss_attacks_after_its_moves_and_falls_with_the_solved_lines()
    {
        var hand = Play(BossType.HedgeBoss, bosses: 2);
        var first = hand.Board.theBoss;
        Press(hand, 4, 0);
        Assert.Equal(0, Count(hand, TileType.TileHedge));
        Press(hand, 4, 1);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
        Assert.False(hand.Board.RegularSnapshot.bossAttackPending);

        foreach (var cell in hand.Board.Cells.Where(cell => cell.TileIndex.x is 0 or 1 or 2).ToArray())
            cell.ForceSolveAll();
        Host.Run(3);
        Assert.True(first!.isDead);
        Assert.Equal(1, hand.Board.bossesKilled);
        Assert.NotSame(first, hand.Board.theBoss);
    }

    [Fact]
    public void It_spares_nobody_a_guess_that_the_board_asks_for_anyway()
    {
        var hand = Play(BossType.HedgeBoss, rows: ["#....", ".#...", ".....", ".....", "....."]);
        Press(hand, 0, 0);
        Press(hand, 0, 1);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
    }

    /// <summary>Flying jelly may solve the last open neighbour while the hedge is on its way.</summary>
    [Fact]
    public void A_hedge_never_lands_where_the_last_neighbour_was_solved_while_it_flew()
    {
        var hand = Play(BossType.HedgeBoss);
        Vector2Int? target = null;
        Game.Listen(hand.Board.theBoss!.Thrown, cell =>
        {
            target = cell;
            foreach (var near in Util.GetNearTiles(cell, false, includeSolved: false, includeNonDefaultTypes: true))
                hand.Board.SolveTile(near.x, near.y);
        });
        Press(hand, 4, 0);
        Press(hand, 4, 1);
        Assert.NotNull(target);
        Assert.Equal(0, Count(hand, TileType.TileHedge));
        if (!hand.Board[target.Value].IsSolved()) Press(hand, target.Value.x, target.Value.y);
        Assert.True(hand.Board[target.Value].IsSolved());
    }

    [Fact]
    public void The_ice_boss_never_lays_more_ice_than_the_neighbours_can_thaw()
    {
        var hand = Play(BossType.IceBoss, boss =>
            (boss.initialFrostCount, boss.tilesToFreeze, boss.upgradeChance) = (4, 3, 50));
        Assert.InRange(Count(hand, TileType.TileFrost), 2, 4);
        for (int i = 0; i < 12 && !Game.levelStats.passed; i++)
        {
            foreach (var cell in hand.Board.Cells.Where(cell => cell.CurrentTile is TileFrost))
                Assert.InRange(((TileFrost)cell.CurrentTile!).CurrentLayerCount, 1,
                    Util.GetNearTiles(cell.TileIndex, false, false, includeNonDefaultTypes: true).Count);
            if (Util.GetUnsolvedTiles() is [var open, ..]) Press(hand, open.TileIndex.x, open.TileIndex.y);
        }
        for (int i = 0; i < 30 && Util.GetUnsolvedTiles() is [var open, ..]; i++)
            Press(hand, open.TileIndex.x, open.TileIndex.y);
        Assert.True(Game.levelStats.passed);
    }

    [Fact]
    public void A_line_that_hurts_the_ice_boss_is_felt_before_it_attacks()
    {
        var hand = Play(BossType.IceBoss, boss => (boss.initialFrostCount, boss.lives) = (0, 5));
        List<(string, float)> seen = [];
        Game.Listen(hand.Board.theBoss!.Hurt, () => seen.Add(("hurt", App.Time)));
        Game.Listen(hand.Board.theBoss.Attacking, () => seen.Add(("attacks", App.Time)));
        Press(hand, 4, 0);
        hand.Drag(new(4, 1), new(4, 3), crosses: false);
        Host.Run(3);
        Assert.Equal(["hurt", "attacks"], seen.Select(one => one.Item1));
        Assert.InRange(seen[1].Item2 - seen[0].Item2, BossBase.SwingTime - .01f, 1);
    }

    [Fact]
    public void The_spiders_web_holds_the_switch_for_three_moves()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        Press(hand, 0, 0);
        Assert.Equal((true, 3, 1), (spider.blockedCross, spider.webMoves, spider.cobwebs));
        Game.ToggleInputMode();
        Assert.Equal(InputMode.Cross, Game.inputMode);
        foreach (int y in new[] { 1, 3 }) Press(hand, 0, y);
        Assert.True(spider.blockedCross);
        Press(hand, 1, 0);
        Assert.False(spider.blockedCross);
        Game.ToggleInputMode();
        Assert.Equal(InputMode.Fill, Game.inputMode);
    }

    [Fact]
    public void Under_a_web_the_key_that_fills_shakes_it_and_does_nothing_but_dig()
    {
        int shaken = 0;
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        Press(hand, 0, 0);
        App.Listen(hand.Board.playerInput.SwitchHeld, () => shaken++);
        PressKey();
        Assert.Equal((3, 3, false), (spider.webMoves, Game.livesCount, hand.Board[new(0, 2)].IsSolved()));
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        hand.Board.ActivateBooster(Consumable.BoosterShovel);
        PressKey();
        Assert.Equal((true, 1), (hand.Board[new(0, 2)].IsSolved(), shaken));

        void PressKey()
        {
            hand.Board.playerInput.PressOn(new(0, 2), fills: true);
            hand.Board.playerInput.Release();
            Host.Run(2);
        }
    }

    /// <summary>Otherwise a move that was meant to fill would count as a cross.</summary>
    [Fact]
    public void The_web_is_seen_on_the_switch_before_the_board_opens()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        bool isSeen = false;
        Game.Listen(spider.Pulling, () => isSeen = true);
        hand.Drag(new(4, 0), new(4, 0));
        Assert.True(Host.RunUntil(() => isSeen, 2));
        Host.Run(.4f);
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal((3, false, true), (Game.livesCount, spider.blockedCross, spider.HoldsBoard));
        Assert.True(Host.RunUntil(() => spider.blockedCross, 1));
        Assert.False(spider.HoldsBoard);
        // this click comes too soon after the last one: the player can't have seen the web
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal((3, 3), (Game.livesCount, spider.webMoves));
        hand.Drag(new(4, 1), new(4, 1), crosses: true);
        Assert.Equal((3, 2), (Game.livesCount, spider.webMoves));
        Host.Run(.5f);
        hand.Drag(new(3, 1), new(3, 1));
        Assert.Equal(2, Game.livesCount);
    }

    [Fact]
    public void The_spider_attacks_after_its_moves_not_counting_those_that_clear_its_web()
    {
        var hand = Play(BossType.SpiderBoss, rows: ["#.#.#", ".#.#.", "#.#.#", ".#.#.", "#.#.#"]);
        var spider = (SpiderBoss)hand.Board.theBoss!;
        List<int> attacks = [];
        var crosses = hand.Board.Cells.Where(cell => !cell.ShouldBeFilled).Select(cell => cell.TileIndex).ToArray();
        foreach (var (i, cell) in crosses.Take(8).Index())
        {
            int webs = spider.cobwebs;
            Press(hand, cell.x, cell.y);
            if (spider.cobwebs < webs) attacks.Add(i + 1);
        }
        Assert.Equal([2, 8], attacks);
        // each move counts once, although the spider interrupts some of them
        Assert.Equal(8, Game.levelStats.dragsMade);
    }

    [Fact]
    public void The_web_tears_when_all_that_could_be_crossed_lies_under_soap()
    {
        var hand = Play(BossType.SpiderBoss, boss => boss.castAbilityOnMove = [1, 1],
            rows: ["###..", "###..", "#####", "#####", "...##"],
            more: level => level.soapPattern = RobotHand.Pattern("...11", "...11", "...11", ".....", "....."));
        var spider = (SpiderBoss)hand.Board.theBoss!;
        Press(hand, 4, 0);
        Assert.True(spider.blockedCross);
        hand.Drag(new(0, 0), new(0, 2), crosses: true);
        Host.Run(1);
        Assert.Equal((false, false), (spider.blockedCross, spider.isDead));
    }

    [Fact]
    public void A_level_that_was_left_goes_on_with_the_boss_that_stood_there()
    {
        var hand = Play(BossType.SpiderBoss);
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.Continue(Host, level);
        Assert.Equal(2, ((SpiderBoss)hand.Board.theBoss!).cobwebs);
        hand.Board.End();

        hand = Play(BossType.HedgeBoss, boss => boss.castAbilityOnMove = [-1, -1], bosses: 2);
        level = hand.Board.loadedLevel;
        foreach (var cell in hand.Board.Cells.Where(cell => cell.TileIndex.x is 0 or 1).ToArray()) cell.ForceSolveAll();
        Host.Run(3);
        hand.Board.TryCreateRegularSnapshot();
        hand.Board.End();
        hand = RobotHand.Continue(Host, level);
        Assert.Equal(1, hand.Board.bossesKilled);
        Assert.Equal((2, level.bosses![1]), (hand.Board.theBoss!.livesCount, hand.Board.theBoss.model));
    }

    [Fact]
    public void Cells_that_are_put_back_bring_no_attack()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [3, 3]));
        Press(hand, 4, 0);
        Press(hand, 4, 1);
        Assert.Equal(0, Count(hand, TileType.TileHedge));
        Press(hand, 3, 0);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.Continue(Host, level);
        Host.Run(3);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_leaves_a_board_puts_off_no_attack(bool countsCells)
    {
        int[] never = [-1, -1], third = [3, 3];
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = countsCells ? (never, third) : (third, never));
        Press(hand, 4, 0);
        Press(hand, 4, 1);
        var level = hand.Board.loadedLevel;
        hand.Board.End();
        hand = RobotHand.Continue(Host, level);
        Host.Run(3);
        Assert.Equal(0, Count(hand, TileType.TileHedge));
        Press(hand, 3, 0);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
    }

    /// <summary>The boss should attack for the first time while it still throws its opening volley.</summary>
    [Fact]
    public void A_boss_that_was_busy_when_its_time_came_attacks_the_next_time()
    {
        int attacks = 0;
        var hand = Play(BossType.IceBoss, boss => (boss.castAbilityOnMove, boss.castAbilityOnTime) = ([-1, -1], [1, 1]));
        Game.Listen(hand.Board.theBoss!.Attacking, () => attacks++);
        Host.Run(3);
        Assert.InRange(attacks, 1, 3);
    }

    [Fact]
    public void A_boss_that_counts_cells_answers_a_booster_at_once()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [1, 1]));
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        hand.Board.UseShovelBooster(new(4, 0));
        Host.Run(3);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
    }

    [Fact]
    public void A_run_is_filled_to_its_end_before_a_boss_that_counts_cells_attacks()
    {
        var hand = Play(BossType.HedgeBoss, boss =>
            (boss.castAbilityOnMove, boss.castAbilityOnTileSolved) = ([-1, -1], [2, 2]));
        hand.Drag(new(4, 0), new(4, 3));
        Assert.True(hand.Board[new(4, 3)].IsSolved());
        Host.Run(2);
        Assert.Equal(1, Count(hand, TileType.TileHedge));
    }
}
