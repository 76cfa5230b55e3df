/*
 * Checks that the pages of the testers' menu still hold a recorded list of rows. A single text
 * lists each page as a title in square brackets, followed by its rows with bars between them. The
 * test cuts this text into pages, asks DebugPages for each page by its title and writes the rows
 * found there in the same notation, using Describe. Both sides become pairs of place and text,
 * which are compared by value. The pairs that were expected but not found make up the failure
 * message, so a row that the list doesn't know is not reported.
 */
using Row = (int Place, string Text);

/// <summary>
/// Testers know the rows of their menu by place, kind and name, so these must stay. New rows may be added.
/// </summary>
public sealed class TestersRowsTests : GameTestBase
{
    /// <summary>
    /// The kinds of rows: + keeps the menu open, : asks for a text, ~ is a switch, ^ offers a choice.
    /// </summary>
    private const string Expected = """
        [LEVEL]
        +FAIL | PASS | PASS skip col7 | :Add FTL Light
        [SECTIONS]
        +ELO | +^Language | :Unlock level | +CURRENCIES | +UTILITY | +LIVEOPS | +LEADERBOARD |
        +ACHIEVEMENTS | +QUESTS | +DAILY GIFT | +DEV | +MATCHMAKING | +SEASONAL COLLECTION EVENT | +ECPM
        & AD TESTS | Continue Loading
        [CURRENCIES]
        +BACK | :Set Coins | :Set Energy | +:Set Shovels | +:Set Rockets | +:Set Rollers | +:Set Jello |
        :Set Time Limited Shovels | :Set Time Limited Rockets | :Set Time Limited Paint Rolls | +Clear
        All Time Limited Boosters
        [UTILITY]
        +BACK | +Deep link state | Attribution campaign | Simulate deep link reward | +Reset simulation
        | +Simulation of Reduction | +Time=1 | +Time+ | +Time- | Log IDs | Level Info | ~Skip Ads | Ad
        Mediations Debuger | Show rate popups | Skip 24hr | Show ATT popup | LastAppVersion | :Set
        segmentation level | +Clear Consent | +~Enable Consent Region | Log Custom Fields
        [LIVEOPS]
        +BACK | :Rush Hour Time Scale | :Rush Hour Add Score | :Rush Hour Bot Score (bot,pts e.g. 0,3
        1,8) | :RadiviRozo Add Score | :RadiviRozo Set Win Streak (1 = first multiplier) | :RadiviRozo
        Bot Score (name,score e.g. Bot1,50) | RadiviRozo Reset | +Log Segmentation | :ZodedeDariduri Add
        Ice Creams | ZodedeDariduri Reset | Open start ZodedeDariduri popup | ZodedeDariduri Levels
        Reset | Log onboarding events | End Lava Event | End Submarine Event | End Tiny Race | Show
        Bigger Better | :Vedarudo Dices | Log Vedarudo Ad Config | House Ad On Next Watch | Enable
        Interstitials | +:Set AF Campaign Name | +:Set AF Campaign Id | +~Interstitials Ignore Campaign
        | +~Vedarudo Geo Test | Inject Fake Vedarudo Ad Config | :Vedarudo Set Score | :Set WLeaderboard
        Points | :Add Coffee Coupons Points | :Add Treasure Chest Points | Advance TReasure Chest Day |
        +Start Endless Event | +Start Storm Event | +Start FTL Event | +Start Race Event | +Start
        Zimodoku Event | +Start Ravudade Event | +Ravudade Advance Quests | +Start Super Sale offer |
        +Start Bogof offer | +Start Holiday offer | +Start Chain offer | :Set Race Streak Points | Open
        start race event popup | Open race renking pop | +Start Zimodoku level | Start Endless level |
        Show Endless level START | Show Holiday Offer | Reset event data | +Champions Lottery start
        popup | +Champions Lottery restart popup | +Champions Lottery new levels popup | +:FTL Add score
        | +:FTL Add bucket score | +:FTL Row/Column Points | Enable Zimo Clash | Enable Davureziz Ezir |
        Enable Jigsaw | Legacy Shop Cycle: Minutes | Legacy Shop Cycle: Hours | Legacy Shop Cycle: Days
        (Default) | Advent: Advance One Day | Advent: Advance To Last Day | Advent: Back To Real Dates
        (restart app) | :Advent: Go To Day - Previous Collected | :Advent: Go To Day - Previous Missed
        [LEADERBOARD]
        +BACK | :Leaderboard points | :MM2 Set Score | End leaderboard
        [ACHIEVEMENTS]
        +BACK | RESET | :Energy | :Spider Boss | :Chest collected | :Chest completed | :Zimo clash
        battle won | :Zimo clash finals won | :Ravudade fed | :Ravudade played with | :Ravudade poop
        picked up | :Ravudade showers taken | :MultiLayer | :Race Event attended | :Race event won | :X
        Tiles Solved | :Tiles Filled | :Flawless Levels | :Passed OnFirstTry | :Shovels Used | :Rockets
        Used | :PaintRoller Used | :Worms Found | :Hedges Solved | :Bubbles Solved | :Shells Solved |
        :Frost Solved | :Slimes Solved | :Chargers Filled | :#1 Leaderboard | :Leaderboard Prizes
        Claimed | :Bees Solved | :Hedge Bosses Solved | :Coins Collected | :Hot Streak Levels | :Well
        Fed | :Sweet Tooth | :Rush Hour Won
        [QUESTS]
        +BACK | +:Set Prof Cluster | +Get New Quests | Complete all Quests | Restart Quest progress |
        +Total quests reset | +Set Quest > | Close debug
        [DAILY GIFT]
        +BACK | :Gift Day | RESET
        [DEV]
        +Log chain offer | +Log coffee coupons | :Rocket set progress | Rocket reset progress | :Grant
        Purchase (USD) | Show Segmentation | Make Old User (no Baseline) | Start Welcome Pack (Daily
        Offer off) | Start Daily Offer (Welcome Pack off) | +:THEME | :SET AVATAR (id) | :ADD SEASONPASS
        | SEASONPASS INFO | RESET SEASONPASS | Open SeasonPassEnd popup | :ADD common pack | :ADD rare
        pack | :ADD epic pack | Open PUZZLE PACK | :ADD PUZZLE | :ADD NEW PUZZLE | :ADD PUZZLE
        DUPLICATES | Add All Puzzle Pieces | Add Pieces For Next Segment | Solve Next Segment | Clear
        Barter Data | Clear Puzzle Data | Place Puzzle Pieces | Reset Jigsaw Popup Cooldown | :ADD JOKER
        | +BACK | Submarine increase progress | Submarine reset progress | :Submarine set progress | Log
        Lava Data | Clear HH tutorial | Log HH category | Win Match | Lost Match | Run clash bubble
        interaction | Copy IDs | +^Set Season | +^New User Cohort | test ui zimobyte quests | show Lava
        pop | Open Jigsaw Start popup | Lava status search | Lava status share | Lava intro none | Lava
        intro start | Lava intro fail | Lava intro unavail | show zimo clash start popup | Clear zimo
        clash tutorial | Clean All Tutorials | :Load custom lottery level | Clean Endless Tutorial |
        Clean Ravudade Tutorial | Clean Zimodoku Tutorial | Debug set queued | TriggerCurrentFlow |
        StartTimed Level | Log Remote config | +Log TreasureChest event | +Log Ravudade event | +Log FTL
        event | :Load custom timed level | +Log nonstop event | +Log storm event | +Log chain offer |
        +AttributionID | show HS popup | +Log Lottery | :Music volume down % | +1000 Helpers Per Day |
        +Reset Helpers | ~Skip Tut | Delete Progress | OPEN SHOP | Open Achievements | Achievements
        Stats | Sign In | PlatformID | Activate Helper | Check if tutorial active | Reconfigure Camera |
        Test bubble Render | :Set Zimodoku Shapes | Reset Streak | :Force Set Streak | Start Auto-run |
        Stop Auto-run
        [ELO]
        +BACK | SIMPLE STATS | LAST RESULT | :Set player elo | :Open level number | SKIP NEWCOMER |
        PREPARE EXISTING USER | EXISTING USER TEST | END ONBOARDING CHAIN
        [SEASONAL COLLECTION EVENT]
        +BACK | Start Test Season | +^Source event | :Add Tokens (amount) | Toggle double rewards | Test
        Duplicate Grant | Grant Reward Avatar | Equip Reward Avatar | Close Season | Reset | Load Config
        From File | Log Rows | Log State
        [ECPM & AD TESTS]
        +BACK | +Show ECPM And Ad Tests | +:Set first ECPM override ($) | +Override First ECPM As None |
        +Use Real First ECPM | +~IAA Pacing Test Group B | +~Hybrid ECPM Test Group B
        """;

    /// <summary>
    /// The marks come in a fixed order: the plus, then the mark of the kind, then the name. A row
    /// that stays open and asks for a text, with the name Set Shovels, becomes "+:Set Shovels". The
    /// switch binds tighter than the plus signs, so it looks at the row alone and not at the joined
    /// text. A row of another type gets no mark, so a change between two unmarked types goes
    /// unnoticed.
    /// </summary>
    private static string Describe(NamedAction row) => (row.Stays ? "+" : "") + row switch
    {
        InputFieldAction => ":", ToggleAction => "~", DropdownAction => "^", _ => "",
    } + row.Name;

    /// <summary>
    /// The comparison goes one way, from the recorded rows to the real ones. A new row passes if it
    /// takes a place that no recorded row has. If it pushes others to new places, those are
    /// reported although their texts are the same, because the place is part of each pair. Renaming
    /// a row, or changing whether it stays open, is reported as well.
    /// </summary>
    [Fact]
    public void All_known_menu_rows_keep_their_place_kind_and_name()
    {
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);
        // Lines logged while the test was set up would make the next check fail, so the log is
        // emptied just before the pages are built. Building them must not log anything.
        Log.RecentLines.Clear();
        var pages = new DebugPages();
        Assert.Empty(Log.RecentLines);
        // The text starts with a bracket, so the first piece of the split is empty and is skipped.
        // This cutting works as long as no row name contains a square bracket; round ones do no
        // harm.
        foreach (string page in Expected.Split('[')[1..])
        {
            // The recorded text is wrapped at a fixed width, even within names. Turning line ends
            // into spaces joins "+Clear" and "All Time Limited Boosters" into one name again, and
            // also completes a separator whose bar stands at the end or the start of a line.
            var (title, rows) = (page.Split(']')[0], page.Split(']')[1].ReplaceLineEndings(" "));
            // Places count from 1, so on the CURRENCIES page "+BACK" is (1, "+BACK") and ":Set
            // Coins" is (2, ":Set Coins"). Trimming removes the spaces that the line ends after
            // the title and after the last row have left.
            Row[] expected = [.. rows.Split(" | ").Select((row, i) => (i + 1, row.Trim()))];
            // The place is the key that the page itself gives to the row, not the position in this
            // enumeration, so the order in which the pairs come doesn't matter.
            Row[] there = [.. pages.GetByTitle(title).Places.Select(row => (row.Key, Describe(row.Value)))];
            // The title stands on both sides only to name the page when the check fails. With
            // nothing missing, both texts are "LEVEL: "; otherwise the second one goes on with the
            // missing pairs, one on each line.
            Assert.Equal($"{title}: ", $"{title}: {string.Join('\n', expected.Except(there))}");
        }
    }
}
