/*
 * Holds the figures behind one graded level result and turns them into text, one labelled row for
 * each figure. The controller fills the fields in two steps: most of them before the rating
 * changes, then the new rating, the raw change and the next level after the next pick. The
 * computed properties derive from those fields on each read, so the ones about the change and the
 * next level mean something only after the second step. Format combines both and changes nothing.
 */
using System.Text;
using static Zimoweave.EloLevelIngredients;

namespace Zimoweave;

/// <summary>How a result was graded, line by line, for developers.</summary>
public sealed class EloLevelResultReport
{
    /// <summary>
    /// Newcomers' results are left out of the streak counts, so a number would mislead in those
    /// rows.
    /// </summary>
    private const string NotCounting = "not counting (newcomer)";

    // ---- the level and why it was chosen
    public int LevelNumber, LevelElo, LevelType, RepeatLevelType = NoRequirement;
    public string? LevelName, DifficultyTag;
    /// <summary>
    /// The two ingredient fields are bit masks like LevelType, with one bit for each ingredient.
    /// </summary>
    public int DifficultyOffset, SearchWindowBelow, SearchWindowAbove, AllowedIngredients, CoolingIngredients;
    public bool AllowsRegular, IngredientSpacingActive;
    public int WinsUntilNextNewIngredient;

    // ---- how it went
    public bool Won, IsNewcomer;
    /// <summary>
    /// NewcomerWinIndex is the number of wins before this result, so it starts at 0 and is printed
    /// plus 1.
    /// </summary>
    public int MistakesMade, BoostersUsed, Rewinds, NewcomerWinIndex;
    public double ExpectedWinRate, ResultScore;
    public int ChangeFactor, PerfectMatchesCount, PerfectMatchLimit, LoseStreakCount, LoseStreakLimit;
    /// <summary>
    /// A multiplier of 1 leaves the change as it is, which is also what the controller passes when
    /// no streak applies.
    /// </summary>
    public double PerfectMatchMultiplier = 1, LoseStreakMultiplier = 1;
    public EloStartingSkill StartingSkill;
    public int EloBefore, EloAfter;
    /// <summary>The change of the rating before it is rounded and limited to the ratings of the pool.</summary>
    public double RawDelta;

    // ---- what comes next
    public int NextLevelNumber, NextLevelElo, NextLevelType, NextFlowIndex, FlowLength;
    public string? NextDifficultyTag;
    public bool FlowAdvanced, NextIsNewcomer;

    /// <summary>
    /// Until the second step sets EloAfter, this is just minus EloBefore.
    /// </summary>
    public int AppliedDelta => EloAfter - EloBefore;
    /// <summary>
    /// Rounds half to even, as the controller does, so that rounding alone does not count: a raw
    /// 12.5 applied as 12 gives false. If the top of the pool leaves room for only 5, it gives
    /// true. A win whose raw change of 0.3 was lifted to the minimum of 1 also gives true.
    /// </summary>
    public bool WasClamped => Math.Abs(Math.Round(RawDelta, MidpointRounding.ToEven) - AppliedDelta) > .001;
    public bool HasPerfectMatchBonus => PerfectMatchMultiplier > 1;
    /// <summary>
    /// The bonus can be earned and still have no effect, because it only enlarges gains.
    /// </summary>
    public bool AppliedPerfectMatchBonus => HasPerfectMatchBonus && RawDelta > 0;
    /// <summary>
    /// Any positive factor other than 1 counts, also one below 1 that softens the loss. The
    /// tolerance absorbs floating-point noise.
    /// </summary>
    public bool HasLoseStreakPenalty => LoseStreakMultiplier > 0 && Math.Abs(LoseStreakMultiplier - 1) > .0001;
    public bool AppliedLoseStreakPenalty => HasLoseStreakPenalty && RawDelta < 0;

    public string PerfectStreakText
    {
        get
        {
            if (IsNewcomer) return NotCounting;
            // Checked first, because with a limit of 0 any count would otherwise be shown as
            // reached.
            if (PerfectMatchLimit < 1) return $"{PerfectMatchesCount} (bonus disabled)";
            string reached = PerfectMatchesCount >= PerfectMatchLimit ? " (reached)" : "";
            return $"{PerfectMatchesCount} of {PerfectMatchLimit}{reached}";
        }
    }

    public string LoseStreakText
    {
        get
        {
            if (IsNewcomer) return NotCounting;
            if (LoseStreakLimit < 1) return $"{LoseStreakCount} (no limit configured)";
            return $"{LoseStreakCount} of {LoseStreakLimit} needed";
        }
    }

    public string FlowStepText
    {
        get
        {
            if (NextIsNewcomer) return "not started (newcomer)";
            // The index starts at 0, so index 0 in a flow of 5 steps reads "1 of 5".
            return FlowLength < 1 ? "no flow" : $"{NextFlowIndex + 1} of {FlowLength}";
        }
    }

    public string Format()
    {
        string multiplier = "";
        // One case needs a positive raw change and the other a negative one, so at most one factor
        // is printed, and it is the one that RawDelta contains.
        if (AppliedPerfectMatchBonus) multiplier = $" * {PerfectMatchMultiplier:0.000}";
        else if (AppliedLoseStreakPenalty) multiplier = $" * {LoseStreakMultiplier:0.000}";
        var text = new StringBuilder();
        Row("Level", $"{LevelNumber} - {(string.IsNullOrEmpty(LevelName) ? "" : " " + LevelName)}");
        Row("Level elo", $"{LevelElo}");
        Row("Level type", Describe(LevelType));
        Row("Difficulty", OrNone(DifficultyTag));
        // The three parts of the format are for positive, negative and zero: 50 gives "+50" and 0
        // gives "0".
        Row("Difficulty offset", $"{DifficultyOffset:+0;-0;0}");
        Row("Player elo", $"{EloBefore}");
        Row("Starting skill", StartingSkill == EloStartingSkill.Unanswered ? "not chosen" : $"{StartingSkill}");
        Row("Search window", $"{new EloWindow(SearchWindowBelow, SearchWindowAbove)}");
        Row("Allowed types", AllowedIngredients == 0 && !AllowsRegular ? "any"
            : Describe(AllowedIngredients) + (AllowsRegular ? " + Regular" : ""));
        // Zero needs its own word, since Describe would call an empty mask "Regular".
        Row("On cooldown", CoolingIngredients == 0 ? "none" : Describe(CoolingIngredients));
        Row("Ingredient spacing", IngredientSpacingActive
            ? $"{WinsUntilNextNewIngredient} win(s) until a new ingredient" : "off (all tutorials seen)");
        Row("Outcome", Won ? "WIN" : "LOSS");
        Row("Mistakes", $"{MistakesMade}");
        Row("Boosters used", $"{BoostersUsed}");
        Row("Rewinds", $"{Rewinds}");
        Row("Expected win rate", $"{ExpectedWinRate:0.000}");
        Row("Result score", $"{ResultScore:0.000}");
        Row("K factor", $"{ChangeFactor} ({(Won ? "pass" : "fail")}, " +
            (IsNewcomer ? $"newcomer, win {NewcomerWinIndex + 1})" : "settled)"));
        Row("Perfect streak", PerfectStreakText);
        Row("Perfect multiplier", HasPerfectMatchBonus ? $"{PerfectMatchMultiplier:0.000}x" : "none");
        Row("Lose streak", LoseStreakText);
        Row("Lose multiplier", HasLoseStreakPenalty ? $"{LoseStreakMultiplier:0.000}x" : "none");
        // With a factor of 32, a score of 1, an expected rate of 0.5 and a multiplier of 1.5, this
        // reads "32 * (1.000 - 0.500) * 1.500 = +24.0".
        Row("Elo formula", $"{ChangeFactor} * ({ResultScore:0.000} - {ExpectedWinRate:0.000}){multiplier} = " +
            $"{RawDelta:+0.0;-0.0;0.0}");
        Row("Elo change", $"{AppliedDelta:+0;-0;0}");
        Row("Elo", $"{EloBefore} to {EloAfter}");
        Row("Next level", NextLevelNumber < 1 ? "none picked" : $"{NextLevelNumber}");
        Row("Next level elo", $"{NextLevelElo}");
        Row("Next level type", Describe(NextLevelType));
        Row("Next difficulty", OrNone(NextDifficultyTag));
        Row("Flow step", FlowStepText);
        Row("Regular flow", FlowAdvanced ? "yes" : "no");
        return text.ToString().TrimEnd('\n');

        // Appends to the builder of the enclosing method, so the order of the calls is the order
        // of the rows.
        void Row(string label, string value) => text.Append(label).Append(": ").Append(value).Append('\n');
        static string OrNone(string? text) => string.IsNullOrEmpty(text) ? "none" : text;
    }
}
