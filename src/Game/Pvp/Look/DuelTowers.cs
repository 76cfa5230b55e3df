namespace Zimoweave;

/// <summary>
/// Six towers in the evening sea, each higher than the last, and the chest on the sixth. In front of them is a low
/// stone on which every climb begins; it counts as tower 0.
/// </summary>
public sealed partial class DuelTowers : Node
{
    public const int LastIndex = 6;
    private const float TowerWidth = 236;
    /// <summary>
    /// Where the towers stand, as fractions of the space: the horizontal position, the top and the foot. The foot is
    /// higher for towers that are farther away.
    /// </summary>
    private static readonly (float X, float Top, float Foot)[] towerPlaces =
        [(.17f, .985f, 1.05f), (.48f, .87f, 1.03f), (.82f, .73f, .98f), (.53f, .575f, .91f), (.18f, .43f, .84f),
            (.49f, .27f, .78f), (.77f, .10f, .74f)];

    /// <summary>
    /// The horizontal positions in a wide window. There the towers stand side by side, so that no name is hidden behind
    /// another tower.
    /// </summary>
    private static readonly float[] wideWindowPositions = [.04f, .20f, .355f, .51f, .66f, .80f, .95f];
    /// <summary>How far the first and the last tower together reach beyond their positions.</summary>
    private const float SideMargin = 160;
    /// <summary>Where the chest opens at the end, as a fraction of the screen.</summary>
    private static readonly Vector2 openChestAnchor = V(.5f, .45f);

    private readonly DuelTower[] towers = [.. Enumerable.Range(0, LastIndex + 1).Select(i => new DuelTower(i))];
    private readonly DuelPlayer player;
    private readonly Particles drops = new() { Size = Length.Fill, Order = 60 };
    /// <summary>The number of the player's tower. During a leap it lies between two towers.</summary>
    private float playerPosition;
    /// <summary>How far the player crouches before a leap.</summary>
    private float crouchDepth;
    /// <summary>How far the chest has leapt to the front: 0 is on its tower, 1 is where it opens.</summary>
    private float chestLeapProgress;

    public readonly DuelChest Chest = new(270) { Anchor = Place.TopLeft, Pivot = V(.5f, .86f), Order = 1 };

    /// <param name="towersWon">The number of the tower on which the player stands.</param>
    /// <param name="beatenRivals">The rivals who held the towers, from the lowest tower up. It has one more than the
    /// towers won if the leap to the next tower is still to be shown.</param>
    public DuelTowers(int avatar, int towersWon, params IReadOnlyList<(string Name, int Avatar)> beatenRivals)
    {
        Size = Length.Fill;
        playerPosition = towersWon;
        Clips = true;  // hides a falling player outside this screen while it slides in
        player = new DuelPlayer(avatar, DuelSide.Mine, 280)
        {
            Anchor = Place.TopLeft, Pivot = DuelPlayer.Feet, Order = 50,
        };
        Children = [new DuelSea { Order = -1 }, MakeBoat(), .. towers, player, Chest, drops];
        for (int i = 0; i <= LastIndex; i++)
        {
            towers[i].Order = LastIndex - i;  // farther towers are drawn behind nearer ones
            towers[i].WonFraction = i <= towersWon ? 1 : 0;
            if (i > 0 && i <= beatenRivals.Count) towers[i].HangPortrait(beatenRivals[i - 1], i <= towersWon);
        }
        if (towersWon < LastIndex && beatenRivals.Count <= towersWon) towers[towersWon + 1].HangPortrait(null, false);
        Chest.FillLevel = towersWon / (float)LastIndex;
    }

    private static Node MakeBoat() => new()
    {
        Anchor = V(.34f, .42f), Size = 0, Order = -1,
        Children =
            [new PicturePart(0, 0, Light.Noon, c => c.Icon("sailboat", 0, 0, 84, shadow: 0), Moves.Bob(4, 3.4f))],
    };

    /// <summary>The middle of a platform.</summary>
    private Vector2 GetPlatformPosition(int i) => towers[i].Offset + V(0, DuelTower.PlatformOffset);

    protected override void OnArranged()
    {
        bool isWide = ActualSize.IsWide();
        float w = isWide ? MathF.Min(ActualSize.X - SideMargin, 2200) : MathF.Min(ActualSize.X, 1240);
        float left = (ActualSize.X - w) / 2;
        float top = 400 / Scale;
        float availableHeight = ActualSize.Y - top - 440;
        for (int i = 0; i <= LastIndex; i++)
        {
            var (x, y, foot) = towerPlaces[i];
            towers[i].Width = TowerWidth * (i == LastIndex ? 1.45f : 1.06f - .03f * i);
            towers[i].Height = MathF.Max((foot - y) * availableHeight, i == 0 ? 130 : 320);
            towers[i].Offset = V(left + (isWide ? wideWindowPositions[i] : x) * w, top + y * availableHeight - 30);
        }
        Chest.Offset = GetPlatformPosition(LastIndex) + V(52, 0);
    }

    protected override void Update(float delta)
    {
        int from = Math.Clamp((int)playerPosition, 0, LastIndex), to = Math.Min(from + 1, LastIndex);
        float progress = playerPosition - from;
        Vector2 fromPoint = GetStandingPosition(from), toPoint = GetStandingPosition(to);
        player.Translation = Vector2.Lerp(fromPoint, toPoint, progress) + V(0, crouchDepth);
        var home = V(0, towers[LastIndex].Dip - GetFallHeight(LastIndex));
        var leap = V(0, 300 * MathF.Sin(chestLeapProgress * MathF.PI));
        Chest.Translation = Vector2.Lerp(home, OpenChestPosition - Chest.Offset + V(0, 130), chestLeapProgress) - leap;
    }

    private Vector2 OpenChestPosition => ActualSize * openChestAnchor;

    /// <summary>Returns where the player stands on a tower. On the last one, the chest stands beside them.</summary>
    private Vector2 GetStandingPosition(int i)
    {
        float x = i == LastIndex ? -104 : 0, y = 8 + towers[i].Dip - GetFallHeight(i);
        return GetPlatformPosition(i) + V(x, y);
    }

    /// <summary>
    /// How far above its tower the player or the chest still is: both fall out of the sky while the towers rise.
    /// </summary>
    private float GetFallHeight(int i) => (1 - towers[i].RisenFraction) * ActualSize.Y;
}
