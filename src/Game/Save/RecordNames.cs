namespace Zimoweave;

/// <summary>
/// The names under which records are stored. They stand in the players' saves, whatever the classes are called today;
/// a stored text can make nothing that isn't listed here.
/// </summary>
public static class RecordNames
{
    private static readonly Dictionary<string, Type> types = new()
    {
        ["AdsSave"] = typeof(AdsSave),
        ["ChapterComicSave"] = typeof(ChapterComicSave),
        ["ChaptersSave"] = typeof(ChaptersSave),
        ["SeasonalitySave"] = typeof(SeasonalitySave),
        ["CosmeticsSave"] = typeof(CosmeticsSave),
        ["CurrenciesSave"] = typeof(CurrenciesSave),
        ["CustomUserHistorySave"] = typeof(CustomUserHistorySave),
        ["ForcedUpdateLocalData"] = typeof(ForcedUpdateLocalData),
        ["FunnelsSave"] = typeof(FunnelsSave),
        ["LevelsSave"] = typeof(LevelsSave),
        ["MyPlayerSave"] = typeof(MyPlayerSave),
        ["PopupsSave"] = typeof(PopupsSave),
        ["PurchaseHistorySave"] = typeof(PurchaseHistorySave),
        ["SnapshotSave"] = typeof(SnapshotSave),
        ["StatsSave"] = typeof(StatsSave),
        ["TimedLevelsSave"] = typeof(TimedLevelsSave),
        ["TutorialSave"] = typeof(TutorialSave),
    };

    private static readonly Dictionary<Type, string> names = types.ToDictionary(t => t.Value, t => t.Key);

    public static IEnumerable<string> All => types.Keys;
    public static Type? TypeOf(string name) => types.GetValueOrDefault(name);
    public static string NameOf(Type type) => names.GetValueOrDefault(type)
        ?? throw new InvalidOperationException($"{type.Name} has no line in {nameof(RecordNames)}");
}
