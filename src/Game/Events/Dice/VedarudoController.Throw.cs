namespace Zimoweave;

/// <summary>The result of a throw. The player has already received all of it: the board only shows it.</summary>
/// <param name="from">The tile on which the token stood.</param>
/// <param name="gift">What the player got from a gift tile; empty on any other tile.</param>
/// <param name="mayBank">True if the token has reached or passed the start, or landed on the bank.</param>
public sealed record DiceMove(int from, int roll, int points, List<Reward> gift, bool mayBank)
{
    /// <summary>The number of hops to the start. If it is more than the roll, this throw doesn't get there.</summary>
    public int toStart => DiceBoard.TileCount - from;
}

// Throwing the die, and banking the points.
public sealed partial class VedarudoController
{
    public readonly Signal onDiceRoll = new();
    /// <summary>Raised when the points were banked: the token goes back to the start.</summary>
    public readonly Signal onSubmitScore = new();

    /// <summary>
    /// Throws the die. All results are recorded at once, so a player who leaves while the die still rolls loses
    /// nothing. Returns null if the player has no dice or the event is over.
    /// </summary>
    public DiceMove? RollDice(VedarudoTileManager tiles) => RollSpecificDice(tiles, App.Current.Random.Next(1, 7));

    public DiceMove? RollSpecificDice(VedarudoTileManager tiles, int roll)
    {
        var data = PlayerData;
        if (!CanActivateInLevel || data.DiceRolls <= 0) return null;
        using var savingDelay = SaveSystem.DelaySaving(this, "a throw");
        data.DiceRolls--;
        int from = data.CurrentTileIndex, to = (from + roll) % DiceBoard.TileCount;
        bool completedLap = to < from;
        if (completedLap)
        {
            data.LapCount++;
            tiles.UpdateTilesForNewLap(data.LapCount);
        }
        var tile = tiles.Tiles[to];
        var kind = VedarudoTileManager.KindOf(to);
        data.CurrentTileIndex = to;
        data.CurrentScore += tile.BaseScore;
        data.Save();
        List<Reward> gift = kind == DiceTileKind.Gift ? PayRandomGift(tile) : [];
        new VedarudoEvent(data, tile.BaseScore, GetLapCount, kind == DiceTileKind.Gift).Send();
        Player.Achievements.AddStat(CustomStat.RollTheDice, 1);
        onDiceRoll.Raise();
        WebServiceController.Instance.Request(Leaderboard.UpdateLeaderboard());  // the others see the token move
        return new(from, roll, tile.BaseScore, gift, completedLap || kind == DiceTileKind.Bank);
    }

    private List<Reward> PayRandomGift(TileData tile)
    {
        if (tile.Rewards is not { Count: > 0 } gifts) return [];
        List<Reward> gift = [gifts[App.Current.Random.Next(gifts.Count)]];
        string reason = $"reward_vedarudo_lap{PlayerData.LapCount}_points_{tile.BaseScore}";
        const string boardInAnalytics = "zimpoly_popup";  // analytics knows the game's popup by this name
        return Pay(gift, reason, boardInAnalytics, () => { }, AnalyticGroupUsageType.None, payer: EventId);
    }

    /// <summary>The factor by which the tiles' points are multiplied in this lap.</summary>
    public int GetLapCount => Math.Min(PlayerData.LapCount, EventData?.MaxLapsMultiplier ?? 1);

    /// <summary>
    /// Banks the points and begins a new run with the dice that are left. Returns false without a network: then nothing
    /// is banked, and nothing is lost.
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
        SyncScoreWithLeaderboard(data.SubmittedScore, $"lap_{lap}");
        return true;
    }
}
