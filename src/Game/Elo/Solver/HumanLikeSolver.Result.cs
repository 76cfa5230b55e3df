namespace Zimoweave;

public static partial class HumanLikeSolver
{
    /// <summary>
    /// The statistics of a solve. A chain is a series of deductions that follow from each other; a foothold is the line
    /// that starts a chain.
    /// </summary>
    public sealed class Result
    {
        /// <summary>
        /// Solved is true if no cell is left and the level breaks no rules, see <see cref="Problems"/>.
        /// </summary>
        public bool Solved, NeedsGuessing, ProbeBudgetExhausted;
        /// <summary>The cells left at the end, and the footholds that were needed after the first one.</summary>
        public int UnsolvedCells, ChainRestarts;
        /// <summary>
        /// All footholds, those whose runs fit into the line in only one way, and those in a line at the border or with
        /// a known end.
        /// </summary>
        public int Footholds, TrueFootholds, EdgeStarts;
        /// <summary>The number of deductions in the opening sweep, and of cells that were known before it.</summary>
        public int OpeningLength, PresolvedCells;

        public int Bees, BeeMoves, BeeEscapes;
        public bool BeeTrapped;
        public int SlimeCells, SlimeMoves, SlimeShrinks, SlimeBlocked;
        /// <summary>
        /// The solver treats all shells as open, so ShellsOpened, ShellsFailed and ShellBlocked are always 0.
        /// </summary>
        public int Shells, ShellCells, ShellsOpened, ShellsFailed, ShellBlocked;
        public int Bubbles, BubbleCellsFreed;
        public int SoapCells, SoapCleared, SoapBlocked;
        public int CoverCells, CoverLayers, CoverLinesAtStart, CoversCleared, CoverLayersCleared;
        public int SpiderWebs, SpiderWebMoves, SpiderBlocked;
        public bool SpiderKilled;

        /// <summary>
        /// How often a finished line was crossed out, the cells in these lines, and the cells of the opening sweep.
        /// </summary>
        public int AutoFills, AutoFilledCells, OpeningCells;
        /// <summary>The average number of runs in a line. An empty line counts as one run.</summary>
        public double ClueGroupsPerLine;
        /// <summary>The number of deductions in each chain, the opening first.</summary>
        public List<int> ChainLengths = [];
        public int Deductions, CellsWritten;
        /// <summary>The number of arrangements examined in all lines.</summary>
        public int Moves;
        /// <summary>How often each <see cref="Technique"/> was used.</summary>
        public int[] TierUses = new int[4];
        /// <summary>How often a value was tried out, and how many lines were searched for a foothold.</summary>
        public int Probes, SearchEffort;
        /// <summary>Chains that ended after one or two deductions.</summary>
        public int FalseStarts;
        /// <summary>Deductions that gave a single cell.</summary>
        public int ThinDeductions;
        /// <summary>Deductions made before the <see cref="MopUpThreshold"/>.</summary>
        public int EarlyDeductions, EarlyThinDeductions;
        /// <summary>The amounts that the rating adds for slime.</summary>
        public double ExtraRestarts, ExtraSearchEffort, ExtraEarlyThinShare;

        /// <summary>The board at the end: 1 for filled cells, 0 for empty ones, -1 for unknown ones.</summary>
        public int[][] Grid = [];
        /// <summary>The moves that a player would make. Each deduction is one.</summary>
        public int Gestures;
        /// <summary>For each solved line, in order, the number of gestures made until it was solved.</summary>
        public List<int> LineSolveGestures = [];
        /// <summary>The rules that the level itself breaks, such as an empty line.</summary>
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
