/// <summary>
/// Plays as badly as possible: cells in any order, mistakes, boosters, locked lines. This robot knows the picture and
/// gets its lives back. Whatever it does, the level must remain one that can be won.
/// </summary>
public sealed class ClumsyHand(HeadlessHost host, TileManager board, int seed)
{
    /// <summary>
    /// Every choice below draws from this one generator, so an extra or missing draw changes all
    /// moves that follow for the same seed.
    /// </summary>
    private readonly Random random = new(seed);

    private bool IsOver => board.endCoroutineAlreadyCalled;
    private bool CanPlay => TileManager.boardReadyToPlay && !InputBlockerController.IsInputBlocked(BlockerType.Board);

    /// <summary>
    /// Plays until the level has ended, or at most so many moves. In the second case the finger stays down.
    /// </summary>
    public string? Play(int moves = int.MaxValue)
    {
        int failedDrags = 0;
        for (int i = 0; i < moves; i++)
        {
            // Refilled before each move. A drag can be wrong only in its first cell, so mistakes
            // don't add up to a lost level.
            Game.livesCount = 6;
            if (!host.RunUntil(() => IsOver || CanPlay, 15)) return "the board stays blocked";
            if (IsOver) return IsWon ? null : "it ended before the picture was done";
            // One move in 25 is a booster, one in 25 of the rest taps a strip, and about 92 of 100
            // are drags.
            if (random.Next(25) == 0) UseBooster();
            else if (random.Next(25) == 0) board.OnPairHolderTapped(AnyStrip);
            else if (!DragSomewhere()) failedDrags++;
            else failedDrags = 0;
            // Only a drag that finds no playable cell counts, and a successful one resets the
            // count. Boosters and taps on strips leave it as it is, so the fifth failure in a row
            // ends the game.
            if (failedDrags > 4)
                return $"{board.Cells.Count(cell => !cell.IsSolved())} cells are left, and none can be played";
            if (i == moves - 1) host.Step(random.Next(1, 6));
            else Release();
        }
        return null;
    }

    /// <summary>
    /// A worm level counts as won however it ended. Elsewhere each cell to fill must be solved,
    /// while missing crosses don't matter.
    /// </summary>
    private bool IsWon => board.PlayedLevelType == LevelType.Worm
        || board.Cells.All(cell => cell.IsSolved() || !cell.ShouldBeFilled);
    private PairHolder AnyStrip => board.PairHolders[random.Next(board.PairHolders.Count)];

    private bool DragSomewhere()
    {
        // While the switch is held only crosses are possible, so cells to fill are left out.
        var playable = board.Cells.Where(cell => cell is { State: TileState.Default, lockFaded: false }
            && cell.IsInteractableType() && !(Game.isInputModeLocked && cell.ShouldBeFilled)).ToArray();
        if (playable.Length == 0)
        {
            board.lockController.Reset();
            host.Run(1);
            return false;
        }
        var from = playable[random.Next(playable.Length)];
        bool crosses = true;
        if (!Game.isInputModeLocked)
        {
            bool isMistake = random.Next(20) == 0;
            // For a cell to fill, no mistake gives false, so it is filled, and a mistake gives
            // true, so it is crossed. For an empty cell it is the other way round.
            crosses = from.ShouldBeFilled == isMistake;
        }
        bool isCrossing = Game.inputMode == InputMode.Cross;
        if (isCrossing != crosses) Game.ToggleInputMode();
        var to = from.TileIndex;
        var direction = random.Next(2) == 0 ? new Vector2Int(1, 0) : new Vector2Int(0, 1);
        // Adds up to three cells, and stops at the edge or before a cell where this stroke would
        // be wrong.
        for (int cellsLeft = random.Next(4); cellsLeft > 0; cellsLeft--)
        {
            var next = to + direction;
            if (!board.IsTileValid(next) || board[next].ShouldBeFilled == crosses) break;
            to = next;
        }
        board.playerInput.PressCell(from.TileIndex);
        board.playerInput.DragTo(to);
        return true;
    }

    private void Release()
    {
        board.playerInput.MouseRelesed();
        // One release in three doesn't wait for the drag to finish, only 1 to 39 steps.
        if (random.Next(3) == 0) host.Step(random.Next(1, 40));
        else host.RunUntil(() => !board.dragActive, 2);
    }

    private void UseBooster()
    {
        var booster = TileManager.Boosters[random.Next(3)];
        Player.Currencies.Increase(booster, 1, "test", "test");
        board.ActivateBooster(booster);
        if (booster == Consumable.BoosterPaint) board.OnPairHolderTapped(AnyStrip);
        else board.UseBoosterOn(new(random.Next(board.GridSize.x), random.Next(board.GridSize.y)));
        host.RunUntil(() => !Game.boosterInUse, 5);
        // A booster still active is put away, so that it doesn't carry over into the next move.
        if (Game.boosterActive != Consumable.None) board.ActivateBooster(Consumable.None);
    }
}
