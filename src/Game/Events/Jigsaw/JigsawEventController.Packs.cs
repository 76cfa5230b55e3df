namespace Zimoweave;

/// <summary>A pack that was opened, and which of its pieces the player didn't have.</summary>
public sealed record OpenedPack(Consumable Kind, List<int> Pieces, List<int> NewPieces);

/// <summary>
/// The packs, and the draw of their pieces. The draw helps the player: a segment that is nearly complete gets its
/// missing pieces, and better packs are certain to hold new ones.
/// </summary>
public sealed partial class JigsawEventController
{
    public static readonly Consumable[] PackKinds =
        [Consumable.jigsaw_pack_common, Consumable.jigsaw_pack_rare, Consumable.jigsaw_pack_epic];

    /// <summary>Raised when a pack was opened, with its kind.</summary>
    public static Signal<Consumable> OnPackOpened => Events<JigsawEventController>.Get<Signal<Consumable>>();

    private static CurrenciesSave Wallet => Player.Currencies;
    private static Random Random => App.Current.Random;
    private static bool RollChance(int percent) => Random.Next(100) < percent;

    private PieceOrder MakePieceOrder() => new(EventData!, PlayerData.seedForRandomization);
    /// <summary>The pieces with a golden rim. They are rarer than the others.</summary>
    public IReadOnlySet<int> goldenPieces => MakePieceOrder().GoldenPieces;

    /// <summary>
    /// The number of packs that can be opened now. When the player has all pieces, or the run is over, packs are kept
    /// for the next run.
    /// </summary>
    public int UnopenedPacks => PlayerData.ended || AllPiecesCollected ? 0
        : PackKinds.Where(kind => EventData?.packs.ContainsKey(kind) == true).Sum(kind => Wallet.Get(kind));
    public bool HasJoker => Wallet.Get(Consumable.jigsaw_joker) > 0;

    /// <summary>True if the player has the piece already, on the board or in the tray.</summary>
    public bool IsDuplicate(int piece) => PlayerData.HasPiece(piece);
    private IEnumerable<int> MissingIndexes =>
        Enumerable.Range(0, EventData!.numberOfPieces).Where(piece => !IsDuplicate(piece));
    /// <summary>The number of pieces that the player doesn't have yet.</summary>
    public int MissingPieces => MissingIndexes.Count();

    /// <summary>
    /// Opens all packs. A pack is spent and its pieces are given in the same moment, so that nothing can be lost.
    /// </summary>
    public List<OpenedPack> OpenPacks()
    {
        List<OpenedPack> opened = [];
        using var savingDelay = SaveSystem.DelaySaving(this, "packs of the jigsaw");
        foreach (var kind in PackKinds)
            while (CanOpen(kind)) opened.Add(Open(kind));
        if (opened.Count > 0) PlayerData.freePack = false;
        PlayerData.Save();
        return opened;
    }

    private bool CanOpen(Consumable kind) =>
        UnopenedPacks > 0 && Wallet.Get(kind) > 0 && EventData!.packs.ContainsKey(kind);

    private OpenedPack Open(Consumable kind)
    {
        var pieces = GetPiecesForPack(kind);
        var pack = new OpenedPack(kind, pieces, [.. pieces.Where(piece => !IsDuplicate(piece))]);
        AddPuzzlePieces(pieces, $"{kind}");
        Wallet.Decrease(kind, 1, $"jigsaw_pack_{kind}", "pack_opener");
        OnPackOpened.Raise(kind);
        return pack;
    }

    /// <summary>Gives a free pack to a player who hasn't opened any in this run.</summary>
    public void GiveFreePack()
    {
        const string Place = "evet_begin";  // misspelt, but analytics knows it like that
        if (PlayerData.freePack) Wallet.Increase(Consumable.jigsaw_pack_common, 1, "free_welcome_pack", Place);
    }

    // ---- the draw
    /// <summary>Draws the pieces of a pack, but doesn't give them to the player yet.</summary>
    public List<int> GetPiecesForPack(Consumable pack)
    {
        if (EventData?.packs.GetValueOrDefault(pack) is not { } config) return [];
        var order = MakePieceOrder();
        int[] activePieces = order.GetActivePieces(Now);
        int[] plainPieces = [.. activePieces.Except(order.GoldenPieces)];
        var drawn = DrawSpecialPieces(config, activePieces, order.GoldenPieces);
        int missingCount = Math.Max(0, config.Pieces - drawn.Count);
        drawn.AddRange(plainPieces.Except(drawn).ToList().ShuffleList(missingCount));

        // If the pack holds too few new pieces, duplicates are replaced, beginning with the last one.
        int[] duplicates = [.. drawn.Where(IsDuplicate)];
        int newCount = drawn.Count - duplicates.Length;
        var replacements = GetNewPieces(config.newPieces - newCount, plainPieces, except: drawn);
        foreach (var (duplicate, replacement) in duplicates.Reverse().Zip(replacements))
            drawn[drawn.IndexOf(duplicate)] = replacement;
        DebugLogger.Log(LoggingTopic.Events, $"JIGSAW PACK {pack}: {Util.ListToString(drawn)}"
            + $"known {Util.ListToString(duplicates)}new {Util.ListToString(replacements)}");
        return drawn;
    }

    /// <summary>
    /// Draws the pieces with which a pack begins: one that helps the player, and a golden one. Often there is neither.
    /// </summary>
    private List<int> DrawSpecialPieces(PackConfig config, int[] activePieces, IReadOnlySet<int> goldenPieces)
    {
        List<int> drawn = [];
        if (GetPieceForBackupRule(activePieces) is { } helpfulPiece) drawn.Add(helpfulPiece);
        bool hasGoldenPiece = drawn.Exists(goldenPieces.Contains);
        if (!hasGoldenPiece && RollChance(config.goldenPieceChance))
            drawn.AddRange(activePieces.Where(goldenPieces.Contains).ToList().ShuffleList(1));
        return drawn;
    }

    /// <summary>
    /// Returns a piece that helps a player with many pieces and few complete segments: it belongs to the segment that
    /// misses the fewest pieces. Returns null if the player needs no help.
    /// </summary>
    private int? GetPieceForBackupRule(int[] activePieces)
    {
        var config = EventData!;
        var data = PlayerData;
        if (!RollChance(config.backupRuleProbabilty)) return null;
        int ownedPieces = data.placedPieces.Count + data.piecesForPlacement.Count;
        int paidSegments = data.claimedBoardRewards.Count;
        bool needsHelp = config.backupRules?.Exists(rule =>
            ownedPieces > rule.placedPieces && paidSegments < rule.milestoneCompleted) == true;
        if (!needsHelp) return null;

        var missingBySegment = segments.Select(segment => segment.Where(piece => !IsDuplicate(piece)).ToArray());
        int[] missing = missingBySegment.Where(pieces => pieces.Length > 0).MinBy(pieces => pieces.Length) ?? [];
        int[] activeMissing = [.. missing.Intersect(activePieces)];
        int[] candidates = activeMissing.Length > 0 ? activeMissing : missing;
        return candidates.Length > 0 ? candidates[Random.Next(candidates.Length)] : null;
    }

    /// <summary>Returns pieces that the player doesn't have: first from the pool, then from the whole board.</summary>
    /// <param name="except">The pieces that are in the same pack already.</param>
    private List<int> GetNewPieces(int count, IEnumerable<int> pool, IEnumerable<int> except)
    {
        if (count < 1) return [];
        List<int> missing = [.. MissingIndexes.Except(except)];
        var fromPool = missing.Intersect(pool).ToList().ShuffleList(count);
        var fromBoard = missing.Except(fromPool).ToList().ShuffleList(count - fromPool.Count);
        return [.. fromPool, .. fromBoard];
    }

    /// <summary>Puts pieces into the tray. Those that the player already has are counted as duplicates.</summary>
    public void AddPuzzlePieces(IReadOnlyCollection<int> pieces, string source)
    {
        var data = PlayerData;
        var order = MakePieceOrder();
        int[] activePieces = order.GetActivePieces(Now);
        foreach (int piece in pieces)
        {
            bool isDuplicate = IsDuplicate(piece);
            if (isDuplicate) data.duplicates++;
            else data.piecesForPlacement.Add(piece);
            new JigsawCollectedEvent(piece, source, FindSegment(piece), order.GoldenPieces.Contains(piece), isDuplicate,
                activePieces.Contains(piece), EventData!.Version).Send();
        }
        data.Save();
    }

    // ---- duplicates
    public int DuplicatesExchangeRate => EventData?.duplicatesExchangeRate ?? 1;

    /// <summary>Exchanges duplicates for as many new pieces as they buy, and returns the new pieces.</summary>
    public List<int> ExchangeDuplicatesForNewPiece()
    {
        int count = AllPiecesCollected ? 0 : PlayerData.duplicates / DuplicatesExchangeRate;
        if (count == 0) return [];
        PlayerData.duplicates -= count * DuplicatesExchangeRate;
        var pieces = GetNewPieces(count, MakePieceOrder().GetActivePieces(Now), except: []);
        AddPuzzlePieces(pieces, "duplicates");
        return pieces;
    }

    // ---- jokers
    /// <summary>
    /// Returns the places where a joker can be laid. A place needs no joker if its piece is in the tray.
    /// </summary>
    public IReadOnlySet<int> GetPossibleJokerPlacements() => MissingIndexes.ToHashSet();

    /// <summary>Turns a joker into the piece of this place. Returns the segments that have paid.</summary>
    public List<int> PlaceJoker(int piece)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "a joker of the jigsaw");
        Wallet.Decrease(Consumable.jigsaw_joker, 1, "placed_on_board", "jigsaw_popup");
        return PlacePieces(piece);
    }

    /// <summary>Spends all jokers, and returns random places for them.</summary>
    private List<int> PlaceAllJokersRandom()
    {
        int jokers = Wallet.Get(Consumable.jigsaw_joker);
        if (jokers < 1) return [];
        Wallet.Set(Consumable.jigsaw_joker, 0);
        return MissingIndexes.ToList().ShuffleList(jokers);
    }
}
