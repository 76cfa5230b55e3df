/*
 * Fills the testers' pages with a reset button, one number field for each count in a table, and
 * two buttons to look at the result. Amounts go through AddStat, as in the game, so they follow
 * its rules, and CheckAchievements then marks the ranks whose goal is reached.
 */
using Newtonsoft.Json;
using static Zimoweave.CustomStat;

namespace Zimoweave;

/// <summary>Buttons for testers that raise the counts of achievements without playing.</summary>
public sealed class AchievementDebugRows : DebugRows
{
    /// <summary>
    /// RESET takes row 2, so the fields start below it: the first entry of stats is in row 3, the
    /// second in row 4. Reordering the table moves the fields.
    /// </summary>
    private const int FirstRow = 3;
    private static readonly (string Label, CustomStat Stat)[] stats =
    [
        ("Energy", EnergySpent), ("Spider Boss", SpiderBossesKilled), ("Chest collected", TeamChestCollected),
        ("Chest completed", AnyChestCompleted), ("Zimo clash battle won", ZimoClashBattleWon),
        ("Zimo clash finals won", ZimoClashFinalWon), ("Ravudade fed", RavudadeFeedCount),
        ("Ravudade played with", RavudadePlayCount), ("Ravudade poop picked up", RavudadePoopRemoveCount),
        ("Ravudade showers taken", RavudadeCleanCount), ("MultiLayer", LayersSolved),
        ("Race Event attended", SprintsAttended), ("Race event won", SprintsWon), ("X Tiles Solved", CrossTiles),
        ("Tiles Filled", RegularTiles), ("Flawless Levels", StreakWins), ("Passed OnFirstTry", LevelsPassedOnFirstTry),
        ("Shovels Used", ShovelsUsed), ("Rockets Used", RocketsUsed), ("PaintRoller Used", PaintUsed),
        ("Worms Found", WormsSolved), ("Hedges Solved", HedgesSolved), ("Bubbles Solved", BubblesSolved),
        ("Shells Solved", ShellsSolved), ("Frost Solved", FrostSolved), ("Slimes Solved", SlimesSolved),
        ("Chargers Filled", ChargerFilled), ("#1 Leaderboard", RankOneLeaderboard),
        ("Leaderboard Prizes Claimed", ClaimedLeaderboardReward), ("Bees Solved", BeeSaved),
        ("Hedge Bosses Solved", HedgeBossesKilled), ("Coins Collected", GoldEarnedTotal),
        ("Hot Streak Levels", HotStreakLevelsPassed), ("Well Fed", ZimodokuReward), ("Sweet Tooth", ZimodokuPoint),
        ("Rush Hour Won", RushHourWon),
    ];

    /// <summary>
    /// Read anew at each press, so the buttons work on the player's current record.
    /// </summary>
    private static AchievementsSave Achievements => Player.Achievements;

    public override void Fill(DebugPages pages)
    {
        pages.Achievements.Button(2, "RESET", () =>
        {
            // Clears the counts only; open and claimed ranks keep their status. CheckAchievements
            // puts zeros back for the open ones.
            Achievements.Stats.Clear();
            Achievements.CheckAchievements();
            Achievements.Save();
        });
        foreach (var (i, (label, stat)) in stats.Index())
        {
            pages.Achievements.Number(FirstRow + i, label, amount =>
            {
                // Does nothing if no open achievement uses the count. A negative amount lowers it,
                // but not below 0: 5 with -8 becomes 0.
                Achievements.AddStat(stat, amount);
                Achievements.CheckAchievements();
            }, ignores: IsEmpty);
        }
        pages.Dev.Button(80, "Open Achievements", () => Open(PopupType.ShowQuests, PopupType.Achievements));
        // The keys appear as numbers of CustomStat, so "19":40 means 40 for EnergySpent.
        pages.Dev.Button(81, "Achievements Stats", () => Log.Error(JsonConvert.SerializeObject(Achievements.Stats)));
    }
}
