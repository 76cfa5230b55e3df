namespace Zimoweave;

/// <summary>The scene with the towers in the sea, and the submarine that climbs beside them.</summary>
public sealed class SubmarineScene : ClimbScene<SubmarinePoleObject, Submarine>
{
    private const float Speed = 420, DistanceToSurface = 420;
    private readonly SubmarineWater water = new();
    private readonly FishSpawner upperFish = new(FishSpawner.Side.Left, "tropical-fish", "fish", "dolphin", "turtle");
    private readonly FishSpawner lowerFish = new(FishSpawner.Side.Right, "jellyfish", "squid", "blowfish", "octopus");

    /// <param name="altitude">The height of the submarine above the ground.</param>
    /// <param name="goal">The index of the tower at which the view looks.</param>
    public SubmarineScene(ClimbColumn column, float altitude, int goal = 0) : base(column, altitude, goal,
        new SubmarineGround(), DistanceToSurface + SubmarineSurface.FullHeight, i => new SubmarinePoleObject(column, i))
    {
        World.Add(new SubmarineSurface(), at: 0);
        foreach (var node in new Node[] { upperFish, lowerFish, water }) Add(node, at: 0);
    }

    /// <summary>
    /// Returns how far from the left the towers stand. In a narrow window they make room for the title, the text and
    /// the button.
    /// </summary>
    protected override float PoleX(int index) => IsSmall || App.Current.IsWide() ? base.PoleX(index) : .18f;
    /// <summary>The right edge of the towers.</summary>
    public float TowersRightEdge => ActualSize.X * PoleX(0) + SubmarinePoleObject.FullWidth / 2;

    /// <summary>
    /// The height up to which the towers' windows are lit. All windows are dark when the last battery is empty.
    /// </summary>
    protected override float LitHeight => Vessel.Charge > 0 ? Altitude : ClimbColumn.StartHeight;

    protected override void MoveBackground(float camera, float climb)
    {
        water.ScrollPosition = climb;
        upperFish.Drift = camera * .8f;
        lowerFish.Drift = camera * .7f;
        upperFish.Opacity = Math.Clamp(climb * 4 - .4f, 0, 1);
        lowerFish.Opacity = Math.Clamp(1.5f - climb * 3, 0, 1);
    }

    /// <summary>Lets the submarine rise to the height that the player has reached.</summary>
    public Clip Rise(float to, int goal = 0) => Move(new Clip("submarine rises"),
        .2f, Math.Clamp((to - Altitude) / Speed, .7f, 3), to, goal, Ease.InOut);

    /// <summary>Lets the lamp go out and the submarine sink to the sea floor, where it gets new batteries.</summary>
    public Clip Sink()
    {
        float seconds = Math.Clamp((Altitude - ClimbColumn.StartHeight) / Speed / 2, 1, 3.5f);
        var clip = new Clip("submarine sinks").Track(0, .7f, t => Vessel.Charge = t < .5f ? 1 : 0, Ease.Linear);
        return Move(clip, .7f, seconds, ClimbColumn.StartHeight, goal: 0, Ease.In)
            .Track(1.1f + seconds, 1.3f + seconds, ShowCharging, Ease.Linear);
    }

    /// <summary>Lets the batteries become full one after the other, while t goes from 0 to 1.</summary>
    private void ShowCharging(float t) => Vessel.Charge = t switch { < .5f => 0, < 1 => 1, _ => 2 };
}
