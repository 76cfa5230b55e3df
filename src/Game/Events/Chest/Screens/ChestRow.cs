namespace Zimoweave;

/// <summary>
/// The chests of all days on the beach. Today's chest is the largest. A tap on a chest shows what is in it.
/// </summary>
public sealed class ChestRow : Node
{
    private const float TodaySize = 330, OtherDaySize = 216;
    private readonly List<(ChestView View, Label Label)> chests = [];
    /// <summary>The time in which today's chest can still be filled.</summary>
    private readonly TimePill dayTimer = new(new TimeLeft(Event.NextDay)) { Scale = .8f };

    private static TreasureChestController Event => EventsManager.Get<TreasureChestController>();

    public ChestRow()
    {
        Anchor = Place.Bottom;
        Offset = new(0, -24);
        Layout = Layout.Row(14);
        for (int day = 0; day < Event.Chests.Count; day++) Add(MakeColumn(day));
    }

    /// <summary>The index of the chest that is shown as today's.</summary>
    public int Day { get; } = Event.Day;
    public ChestView this[int day] => chests[day].View;
    public ChestView Today => this[Day];

    private Node MakeColumn(int day)
    {
        bool isToday = day == Day;
        float size = isToday ? TodaySize : OtherDaySize;
        var view = new ChestView(day, Event.Chests[day].RequiredRank, size) { Mood = MoodOf(day) };
        if (day > Day) view.Add(new Icon("locked", 84) { Offset = new(0, 50) });
        var label = new Label
        {
            FontSize = isToday ? 54 : 36, Weight = 800, MaxLines = isToday ? 1 : 2,
        };
        var pill = new Node
        {
            Width = isToday ? TodaySize : OtherDaySize + 24, Height = 100,
            Children = [new Box { Fill = Palette.Glass, Radius = 34, Padding = (18, 4), Shadow = 9, Children = [label] }],
        };
        chests.Add((view, label));
        return new ZimoButton
        {
            Anchor = Place.Bottom, Layout = Layout.Column(8), OnTap = () => ShowContent(day),
            Children = [.. When(isToday, () => dayTimer), view, pill],
        };
    }

    private static ChestMood MoodOf(int day)
    {
        if (Event.PlayerData.chestsClaimed[day].IsClaimed) return ChestMood.Open;
        if (day > Event.Day) return ChestMood.Asleep;
        bool canStillFill = day == Event.Day && Event.IsInProgress;
        bool isFull = Event.GetChestScore(day) >= Event.Chests[day].RequiredRank;
        return canStillFill || isFull ? ChestMood.Hungry : ChestMood.Sorry;
    }

    private void ShowContent(int day) => RewardPreview.Show(this[day], Event.Chests[day].Rewards, lower: 20);

    protected override void OnShow() => Start(UpdateTexts());

    /// <summary>Keeps the texts below the chests up to date: their points, and when the next chest wakes up.</summary>
    private Steps UpdateTexts()
    {
        yield return Wait.Layout;  // the popup fills the chests right after it has added this row
        while (true)
        {
            foreach (var (day, (_, label)) in chests.Index())
            {
                label.Text = TextFor(day);
                label.Parent!.Active = label.Text != "";
            }
            dayTimer.Active = Event.IsInProgress && !Event.IsCurrentChestFull && Event.NextDay > Util.DateUtcNow;
            yield return Wait.RealSeconds(.2f);
        }
    }

    private string TextFor(int day)
    {
        int needed = Event.Chests[day].RequiredRank;
        if (this[day].Mood == ChestMood.Open) return "<icon=check-mark-button>";
        // Today's points come in one after another, so the text counts those that the chest shows.
        if (day <= Day) return $"{Math.Min(this[day].Eaten, needed)}/{needed}";
        if (day > Day + 1) return Text.LiveOps("treasure_chest_day_after");
        if (!Event.IsCurrentChestFull) return Text.LiveOps("treasure_chest_tomorrow");
        var remaining = Event.NextDay - Util.DateUtcNow;
        if (remaining < TimeSpan.Zero) remaining = TimeSpan.Zero;
        return $"{Text.LiveOps("treasure_chest_new_chest")}\n{Util.TimeSpanToString(remaining)}";
    }
}
