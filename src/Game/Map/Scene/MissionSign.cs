namespace Zimoweave;

/// <summary>The sign below a mission's place: a lock, a bead for each level, or a star.</summary>
public sealed class MissionSign : Node
{
    private readonly Beads? beads;

    public MissionSign(CurrentMissionStatus status, int score, int maxScore)
    {
        Touchable = false;
        Add<Node>(status switch
        {
            CurrentMissionStatus.Completed => new Icon("star", 74),
            CurrentMissionStatus.Locked => new Box
            {
                Size = 64, Radius = 32, Fill = Palette.Glass, Shadow = 10, Opacity = .9f,
                Children = [new Icon("locked", 40)],
            },
            _ => new Box
            {
                Height = 56, Radius = 28, Fill = Palette.Glass, Shadow = 14, Padding = (16, 0),
                Children = [beads = new Beads(maxScore) { DoneCount = score }],
            },
        });
    }

    /// <summary>Colours the beads up to this score.</summary>
    public void Fill(int score)
    {
        beads?.DoneCount = score;
        Pulse(.5f, growth: .16f, swings: 2);
    }
}

/// <summary>A bead for each level of a mission, in the same colours as the cells in the corner of the map.</summary>
public sealed class Beads : Node
{
    private const float Step = 28;
    private readonly int count;
    public int DoneCount { get; set { field = value; Repaint(); } }

    public Beads(int count)
    {
        this.count = count;
        Width = count * Step - 4;
        Height = 26;
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        var doneColour = DoneCount < count ? Materials.Cell : Materials.Next;
        for (int i = 0; i < count; i++)
            clay.Shape(RoundRect(i * Step, 1, 24, 24, 8), i < DoneCount ? doneColour : new(0xFFDCE7F8), 6);
    }
}
