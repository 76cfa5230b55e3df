namespace Zimoweave;

public static partial class HumanLikeSolver
{
    /// <summary>
    /// What a solve noted. A chain is a row of deductions that follow from each other; a foothold starts one.
    /// </summary>
    public sealed class Result
    {
        public bool Solved, NeedsGuessing, ProbeBudgetExhausted;
        public int UnsolvedCells, ChainRestarts, Footholds, TrueFootholds, EdgeStarts, OpeningLength, PresolvedCells;

        public int Bees, BeeMoves, BeeEscapes;
        public bool BeeTrapped;
        public int SlimeCells, SlimeMoves, SlimeShrinks, SlimeBlocked;
        public int Shells, ShellCells, ShellsOpened, ShellsFailed, ShellBlocked;
        public int Bubbles, BubbleCellsFreed;
        public int SoapCells, SoapCleared, SoapBlocked;
        public int CoverCells, CoverLayers, CoverLinesAtStart, CoversCleared, CoverLayersCleared;
        public int SpiderWebs, SpiderWebMoves, SpiderBlocked;
        public bool SpiderKilled;

        public int AutoFills, AutoFilledCells, OpeningCells;
        public double ClueGroupsPerLine;
        /// <summary>Deductions a chain, the opening first.</summary>
        public List<int> ChainLengths = [];
        public int Deductions, CellsWritten;
        /// <summary>Arrangements looked at, line after line.</summary>
        public int Moves;
        public int[] TierUses = new int[4];
        public int Probes, SearchEffort;
        /// <summary>Chains that ended after one or two deductions.</summary>
        public int FalseStarts;
        /// <summary>Deductions that gave a single cell.</summary>
        public int ThinDeductions;
        public int EarlyDeductions, EarlyThinDeductions;
        /// <summary>What the rating adds for slime.</summary>
        public double ExtraRestarts, ExtraSearchEffort, ExtraEarlyThinShare;

        public int[][] Grid = [];
        public int Gestures;
        /// <summary>The gestures made when a line became fully known, in the order of the lines' solving.</summary>
        public List<int> LineSolveGestures = [];
        /// <summary>What in the level itself breaks a rule.</summary>
        public List<string> Problems = [];

        public int LongestChain => ChainLengths.Count == 0 ? 0 : ChainLengths.Max();
        public double MeanChain => ChainLengths.Count == 0 ? 0 : ChainLengths.Average();
        public int ForcedUses => TierUses[(int)Technique.Forced];
        public int EdgeUses => TierUses[(int)Technique.Edge];
        public int OverlapUses => TierUses[(int)Technique.Overlap];
        public int CrossRefUses => TierUses[(int)Technique.CrossRef];
        public double EarlyThinShare =>
            (EarlyDeductions == 0 ? 0 : EarlyThinDeductions / (double)EarlyDeductions) + ExtraEarlyThinShare;

        public override string ToString() =>
            $"Solved: {Solved}\nChainRestarts: {ChainRestarts}\n"
            + $"Footholds: {Footholds} (true {TrueFootholds}, edge-started {EdgeStarts})\n"
            + $"Chains: [{string.Join(", ", ChainLengths)}]\n"
            + $"Longest chain: {LongestChain}  Mean chain: {MeanChain:F1}\n"
            + $"Deductions: {Deductions}  Cells written: {CellsWritten}  Moves: {Moves}\n"
            + $"Tiers - forced {ForcedUses}, edge {EdgeUses}, overlap {OverlapUses}, cross-ref {CrossRefUses}\n"
            + $"NeedsGuessing: {NeedsGuessing}  Unsolved cells: {UnsolvedCells}"
            + (Problems.Count == 0 ? "" : "\nProblems: " + string.Join(", ", Problems));
    }
}
