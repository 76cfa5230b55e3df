namespace Zimoweave;

/// <summary>A pack that was opened, and which of its pieces the player didn't have.</summary>
public sealed record OpenedPack(Consumable Kind, List<int> Pieces, List<int> New);

/// <summary>
/// What comes out of packs. They help: a part that is nearly done gets its pieces, and better packs promise new ones.
/// </summary>
public sealed partial class JigsawEventController
{
    public static readonly Consumable[] PackKinds =
        [Consumable.jigsaw_pack_common, Consumable.jigsaw_pack_rare, Consumable.jigsaw_pack_epic];

    /// <summary>A pack of this kind was opened.</summary>
    public static Signal<Consumable> OnPackOpened => Events<JigsawEventController>.Get<Signal<Consumable>>();

    private static CurrenciesSave Wallet => Player.Currencies;
    private static Random Random => App.Current.Random;
    private static bool Chance(int percent) => Random.Next(100) < percent;

    private PieceOrder Order => new(EventData!, PlayerData.seedForRandomization);
    /// <summary>They come only by chance, and shine.</summary>
    public IReadOnlySet<int> goldenPieces => Order.Golden;

    /// <summary>Those that can be opened now. A full board, or a run that is over, keeps them for the next.</summary>
    public int UnopenedPacks => PlayerData.ended || AllPiecesCollected ? 0
        : PackKinds.Where(kind => EventData?.packs.ContainsKey(kind) == true).Sum(kind => Wallet.Get(kind));
    public bool HasJoker => Wallet.Get(Consumable.jigsaw_joker) > 0;

    /// <summary>It is placed, or waits for that.</summary>
    public bool IsDuplicate(int piece) => PlayerData.Has(piece);
    private IEnumerable<int> Missing => Enumerable.Range(0, EventData!.numberOfPieces).Where(p => !IsDuplicate(p));
    public int MissingPieces => Missing.Count();

    /// <summary>Opens all packs. A pack is spent and its pieces are the player's in one moment.</summary>
    public List<OpenedPack> OpenPacks()
    {
        List<OpenedPack> opened = [];
        using var together = SaveSystem.Hold(this, "packs of the jigsaw");
        foreach (var kind in PackKinds)
            while (UnopenedPacks > 0 && Wallet.Get(kind) > 0 && EventData!.packs.ContainsKey(kind))
                opened.Add(Open(kind));
        PlayerData.freePack &= opened.Count == 0;
        PlayerData.Save();
        return opened;
    }

    private OpenedPack Open(Consumable kind)
    {
        var pieces = GetPiecesForPack(kind);
        var pack = new OpenedPack(kind, pieces, [.. pieces.Where(piece => !IsDuplicate(piece))]);
        AddPuzzlePieces(pieces, $"{kind}");
        Wallet.Decrease(kind, 1, $"jigsaw_pack_{kind}", "pack_opener");
        OnPackOpened.Raise(kind);
        return pack;
    }

    /// <summary>A first pack is a gift; it is given again until one has been opened.</summary>
    public void GiveFreePack()
    {
        if (PlayerData.freePack)
            Wallet.Increase(Consumable.jigsaw_pack_common, 1, "free_welcome_pack", "evet_begin");
    }

    // ---- the draw
    /// <summary>Draws what one pack holds, and gives nothing yet.</summary>
    public List<int> GetPiecesForPack(Consumable pack)
    {
        if (EventData?.packs.GetValueOrDefault(pack) is not { } holds) return [];
        var order = Order;
        int[] active = order.ActiveAt(Now);
        List<int> drawn = [];
        if (GetPieceForBackupRule(active) is { } help) drawn.Add(help);
        if (!drawn.Exists(order.Golden.Contains) && Chance(holds.goldenPieceChance))
            drawn.AddRange(active.Where(order.Golden.Contains).ToList().ShuffleList(1));
        List<int> plain = [.. active.Except(drawn).Except(order.Golden)];
        drawn.AddRange(plain.ShuffleList(Math.Max(0, holds.Pieces - drawn.Count)));

        int[] known = [.. drawn.Where(IsDuplicate)];
        var fresh = GetNewPieces(holds.newPieces - (drawn.Count - known.Length), plain, drawn);
        foreach (var (old, piece) in known.Reverse().Zip(fresh)) drawn[drawn.IndexOf(old)] = piece;
        DebugLogger.Log(LoggingTopic.Events, $"JIGSAW PACK {pack}: {Util.ListToString(drawn)}"
            + $"known {Util.ListToString(known)}new {Util.ListToString(fresh)}");
        return drawn;
    }

    /// <summary>Who has many pieces and few parts done gets one of the part that misses the fewest.</summary>
    private int? GetPieceForBackupRule(int[] active)
    {
        var (config, data) = (EventData!, PlayerData);
        int owned = data.placedPieces.Count + data.piecesForPlacement.Count;
        if (!Chance(config.backupRuleProbabilty) || config.backupRules?.Exists(rule =>
            owned > rule.placedPieces && data.claimedBoardRewards.Count < rule.milestoneCompleted) != true) return null;
        int[] nearest = segments.Select(part => part.Where(piece => !IsDuplicate(piece)).ToArray())
            .Where(missing => missing.Length > 0).MinBy(missing => missing.Length) ?? [];
        int[] best = nearest.Intersect(active).ToArray() is { Length: > 0 } now ? now : nearest;
        return best.Length > 0 ? best[Random.Next(best.Length)] : null;
    }

    /// <summary>Pieces that the player doesn't have: first from the pool, then from the whole board.</summary>
    /// <param name="except">They lie in the same pack already.</param>
    private List<int> GetNewPieces(int count, IEnumerable<int> pool, IEnumerable<int> except)
    {
        if (count < 1) return [];
        List<int> missing = [.. Missing.Except(except)];
        var first = missing.Intersect(pool).ToList().ShuffleList(count);
        return [.. first, .. missing.Except(first).ToList().ShuffleList(count - first.Count)];
    }

    public void AddPuzzlePieces(IReadOnlyCollection<int> pieces, string source)
    {
        var (data, order) = (PlayerData, Order);
        int[] active = order.ActiveAt(Now);
        foreach (int piece in pieces)
        {
            bool isDuplicate = IsDuplicate(piece);
            if (isDuplicate) data.duplicates++;
            else data.piecesForPlacement.Add(piece);
            new JigsawCollectedEvent(piece, source, segments.ToList().FindIndex(part => part.Contains(piece)),
                order.Golden.Contains(piece), isDuplicate, active.Contains(piece), EventData!.Version).Send();
        }
        data.Save();
    }

    // ---- what one has twice
    public int DuplicatesExchangeRate => EventData?.duplicatesExchangeRate ?? 1;

    /// <summary>Pieces that the player has twice buy new ones, as many as they suffice for.</summary>
    public List<int> ExchangeDuplicatesForNewPiece()
    {
        int count = AllPiecesCollected ? 0 : PlayerData.duplicates / DuplicatesExchangeRate;
        if (count == 0) return [];
        PlayerData.duplicates -= count * DuplicatesExchangeRate;
        var pieces = GetNewPieces(count, Order.ActiveAt(Now), []);
        AddPuzzlePieces(pieces, "duplicates");
        return pieces;
    }

    // ---- jokers
    /// <summary>Where a joker can lie: a piece that is in the tray needs none.</summary>
    public IReadOnlySet<int> GetPossibleJokerPlacements() => Missing.ToHashSet();

    /// <summary>A joker becomes the piece of this place.</summary>
    public List<int> PlaceJoker(int piece)
    {
        using var together = SaveSystem.Hold(this, "a joker of the jigsaw");
        Wallet.Decrease(Consumable.jigsaw_joker, 1, "placed_on_board", "jigsaw_popup");
        return PlacePieces(piece);
    }

    /// <summary>Spends all jokers, and chooses places for them.</summary>
    private List<int> PlaceAllJokersRandom()
    {
        int jokers = Wallet.Get(Consumable.jigsaw_joker);
        if (jokers < 1) return [];
        Wallet.Set(Consumable.jigsaw_joker, 0);
        return Missing.ToList().ShuffleList(jokers);
    }
}
