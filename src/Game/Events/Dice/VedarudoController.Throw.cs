namespace Zimoweave;

/// <summary>What a throw has brought. All of it is the player's already: the board only shows it.</summary>
/// <param name="from">The tile on which the token stood.</param>
/// <param name="gift">One of those of the tile on which it lands, or none.</param>
/// <param name="mayBank">The way led over the start, or to the bank.</param>
public sealed record DiceMove(int from, int roll, int points, List<Reward> gift, bool mayBank)
{
    /// <summary>After so many hops the token is at the start. More than the roll: not this time.</summary>
    public int toStart => DiceBoard.Count - from;
}

// A throw, and the bank.
public sealed partial class VedarudoController
{
    public readonly Signal onDiceRoll = new();

    /// <summary>
    /// Throws the die. All that it brings is recorded in this moment: who leaves while it still rolls finds the token
    /// where it lands, and has what lies there. Null: there is nothing to throw.
    /// </summary>
    public DiceMove? RollDice(VedarudoTileManager board) => RollSpecificDice(board, App.Current.Random.Next(1, 7));

    public DiceMove? RollSpecificDice(VedarudoTileManager board, int roll)
    {
        var data = PlayerData;
        if (!CanActivateInLevel || data.DiceRolls <= 0) return null;
        using var together = SaveSystem.Hold(this, "a throw");
        data.DiceRolls--;
        int from = data.CurrentTileIndex, to = (from + roll) % DiceBoard.Count;
        bool completedLap = to < from;
        if (completedLap) board.UpdateTilesForNewLap(++data.LapCount);
        var tile = board.Tiles[to];
        var kind = VedarudoTileManager.KindOf(to);
        (data.CurrentTileIndex, data.CurrentScore) = (to, data.CurrentScore + tile.BaseScore);
        data.Save();
        List<Reward> gift = kind == DiceTileKind.Gift ? PayOneOf(tile) : [];
        new VedarudoEvent(data, tile.BaseScore, GetLapCount, kind == DiceTileKind.Gift).Send();
        Player.Achievements.AddStat(CustomStat.RollTheDice, 1);
        onDiceRoll.Raise();
        WebServiceController.Instance.Request(Leaderboard.UpdateLeaderboard());     // the others see the token move
        return new(from, roll, tile.BaseScore, gift, completedLap || kind == DiceTileKind.Bank);
    }

    private List<Reward> PayOneOf(TileData tile)
    {
        if (tile.Rewards is not { Count: > 0 } gifts) return [];
        List<Reward> gift = [gifts[App.Current.Random.Next(gifts.Count)]];
        string reason = $"reward_vedarudo_lap{PlayerData.LapCount}_points_{tile.BaseScore}";
        return Pay(gift, reason, "zimpoly_popup", PlayerData.version, () => { }, AnalyticGroupUsageType.None,
            payer: Called);
    }

    /// <summary>How many times their first numbers the tiles are worth.</summary>
    public int GetLapCount => Math.Min(PlayerData.LapCount, EventData?.MaxLapsMultiplier ?? 1);

    /// <summary>
    /// Banks the run and begins another, with the dice that are left. False: without a network nothing is banked, and
    /// nothing is lost.
    /// </summary>
    public bool SubmitScore()
    {
        if (!CanCollectInLevel) return false;
        var data = PlayerData;
        int lap = data.LapCount;
        data.SubmittedScore = data.CurrentScore;
        data.ResetRun();
        data.Save();
        onSubmitScore.Raise();
        SyncScore(data.SubmittedScore, $"lap_{lap}");
        return true;
    }

    /// <summary>The token goes home.</summary>
    public readonly Signal onSubmitScore = new();
}
