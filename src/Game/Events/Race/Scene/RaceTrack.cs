namespace Zimoweave;

/// <summary>
/// The race as the audience sees it: a lane for each racer, the prizes behind the finish line, and a snail in the
/// grass. The snail shows the time: when it reaches the finish line, the race is over.
/// </summary>
public sealed class RaceTrack : Node
{
    public static readonly Color Sand = new(0xFFEFBE82);
    public const float FullHeight = 1200;
    /// <summary>With more lanes, names and ranks would cover each other.</summary>
    internal const int MaxLanes = 6;
    /// <summary>The height of the countryside behind the track, and of the grass in front of it.</summary>
    internal const float MeadowHeight = 250, VergeHeight = 104;
    /// <summary>How much wider the nearest lane is than the farthest, as a part of the average width.</summary>
    private const float NearLaneWidening = .42f;

    private readonly Node snail = new MirroredIcon("snail", 96) { Anchor = Place.BottomLeft, Pivot = Place.Bottom };
    private readonly RankBox[] prizeBoxes;
    private readonly float remainingFraction;

    public IReadOnlyList<RaceLane> Lanes { get; }

    /// <param name="racers">The racers, from the far lane to the near one.</param>
    /// <param name="remainingFraction">The part of the race's time that is left.</param>
    /// <param name="ranks">The ranks of the racers. Null if the racers are already in the order of their ranks.</param>
    /// <param name="hidesPrizes">True if no prizes stand behind the finish line any more.</param>
    public RaceTrack(IReadOnlyList<RaceLeaderboardEntry> racers, float remainingFraction,
        Func<int, List<Reward>?> getPrize, IReadOnlyList<int>? ranks = null, bool hidesPrizes = false)
    {
        this.remainingFraction = remainingFraction;
        Size = Length.Fill;
        int longestStreak = racers.Max(racer => racer.highScore);
        Lanes = [.. racers.Select((racer, i) =>
        {
            float top = EdgeOf(i, racers.Count), bottom = EdgeOf(i + 1, racers.Count);
            int rank = ranks?[i] ?? i + 1;
            return new RaceLane(racer, rank, longestStreak, remainingFraction, (top + bottom) / 2,
                (bottom - top) * racers.Count, ColourOf(i), getPrize(rank))
            {
                Anchor = Place.Top,
            };
        })];
        prizeBoxes = [.. new[] { 3, 2, 1 }.Where(rank => !hidesPrizes && getPrize(rank) is { Count: > 0 })
            .Select(rank => new RankBox((BoxesRank)rank, () => getPrize(rank), 116 + 10 * (3 - rank))
            {
                Anchor = Place.TopLeft, Pivot = Place.Bottom,
            })];
        Children = [new RaceGround(racers.Count), .. Lanes, snail, .. prizeBoxes];
    }

    /// <summary>
    /// Returns the colour of a racer, which is the same on the track and on the podium. The player is blue.
    /// </summary>
    public static Color ColourOf(int seat) => seat == 0 ? Portrait.OwnColour : Portrait.ColourOf(seat);

    /// <summary>Returns where a lane begins: 0 for the far side of the track, 1 for the near one.</summary>
    internal static float EdgeOf(int lane, int laneCount)
    {
        float fraction = (float)lane / laneCount;
        return fraction * (1 - NearLaneWidening / 2 * (1 - fraction));
    }

    protected override void OnArranged()
    {
        var course = new RaceCourse(Up<PictureWindow>()!.VisibleWidth);
        float courseLeft = (ActualSize.X - course.Width) / 2, trackHeight = ActualSize.Y - MeadowHeight - VergeHeight;
        foreach (var (i, lane) in Lanes.Index())
        {
            float top = trackHeight * EdgeOf(i, Lanes.Count), bottom = trackHeight * EdgeOf(i + 1, Lanes.Count);
            lane.Offset = new(0, MeadowHeight + top);
            lane.Height = bottom - top;
            lane.LayOut(course);
        }
        foreach (var box in prizeBoxes)
            box.Offset = course.GetStepPosition((int)box.Style) + new Vector2(courseLeft, 12);
        float snailDistance = (course.FinishX + 66 - course.StartX) * (1 - remainingFraction);
        snail.Offset = new(courseLeft + course.StartX + snailDistance, -16);
    }

    protected override bool IsAmbient => true;
    /// <summary>Moves the snail a little forwards and backwards, as if it crawled.</summary>
    protected override void Update(float delta) =>
        snail.Translation = new(5 * (float)Math.Sin(App.Current.Time * 1.6), 0);
}
