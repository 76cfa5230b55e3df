namespace Zimoweave;

/// <summary>
/// The bar of the thirty-day cycle, with a box for each milestone. A tap on a box shows what is in it.
/// </summary>
public sealed class MilestoneBar : Node
{
    private const float DaysPerCycle = DailyPrizeSave.DaysPerCycle, BoxSize = 116;

    private readonly GenericProgressBar bar = new()
    {
        Height = 44, Anchor = Place.Bottom, Offset = new(0, -4), Colour = Palette.Sun,
    };
    private readonly Dictionary<int, Button> boxes = [];

    /// <param name="position">How far the bar is filled, in days of the cycle.</param>
    /// <param name="daysBeforeCycle">The number of days in a row before this cycle.</param>
    public MilestoneBar(IReadOnlyList<DailyPrizeState> milestones, int position, int daysBeforeCycle)
    {
        Width = Length.Fill;
        Height = 168;
        Add(bar);
        bar.SetProgres(position / DaysPerCycle);
        for (int i = 0; i < milestones.Count; i++)
        {
            var milestone = milestones[i];
            float fraction = milestone.day / DaysPerCycle;
            float shift = fraction > .9f ? BoxSize / 2 : 0;  // the last box ends with the bar
            var dayLabel = Add(new Label($"{daysBeforeCycle + milestone.day}")
            {
                Anchor = new(fraction, 1), Pivot = new(.5f, 1), Offset = new(-shift, -6), FontSize = 36, Weight = 800,
                OutlineColour = Palette.Paper, OutlineWidth = 6,
            });
            dayLabel.Order = 1;
            if (milestone.claimed) continue;
            var box = Add(new Button
            {
                Size = BoxSize, Anchor = new(fraction, 1), Pivot = new(.5f, 1),
                Offset = new(-shift, -44), Children = [new RewardBoxSkin(BoxSize, RankOf(i))],
            });
            box.OnTap = () => RewardPreview.Show(box, milestone.rewards);
            boxes[milestone.day] = box;
        }
    }

    /// <summary>Returns the look of a milestone's box. Later boxes look more precious.</summary>
    public static BoxesRank RankOf(int milestone) => (BoxesRank)Math.Clamp(3 - milestone, 1, 3);

    public Button? BoxOf(int day) => boxes.GetValueOrDefault(day);

    public Steps MoveTo(int position)
    {
        bar.ShiftProgress(position / DaysPerCycle, duration: .5f);
        yield return Wait.Seconds(.55f);
    }
}
