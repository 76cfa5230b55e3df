namespace Zimoweave;

/// <summary>Draws the whole crowd in one node: up to a hundred players who wait, hop and fall.</summary>
/// <param name="getPillowPlace">Returns where the pillow with a number is now.</param>
public sealed class LavaCrowd(Func<float, LakePlace> getPillowPlace) : Node
{
    /// <summary>
    /// How many more players are drawn with each frame at the start. Their images are read then, and no frame may take
    /// long.
    /// </summary>
    private const int NewPlayersPerFrame = 5;
    /// <summary>Each waiting player hops now and then, and rests for most of the time.</summary>
    private const float HopsPerSecond = .45f, HopShareOfTime = .12f, HopHeight = 26;
    private static readonly Color shadow = new(0x38402070), playerYellow = new(0xFFFFD45E);
    private List<LavaEventAvatar> drawingOrder = [];
    private float time;
    /// <summary>How high waiting players hop: 1 is as usual, 0 not at all.</summary>
    private float hopStrength = 1;
    private int drawnPlayers = -NewPlayersPerFrame;

    public List<LavaEventAvatar> Players
    {
        get;
        set
        {
            field = value;
            drawingOrder = [.. value];
            drawingOrder.Sort(static (first, second) => first.Depth.CompareTo(second.Depth));
            Redraw();
        }
    } = [];

    /// <summary>The number of players who have arrived. The others aren't drawn.</summary>
    public int ArrivedPlayers = int.MaxValue;

    /// <summary>True while nobody jumps to another pillow.</summary>
    public bool IsWaiting => drawingOrder.TrueForAll(player => player.JumpProgress == 0 || player.IsGone);

    protected override bool IsAmbient => IsWaiting;
    protected override void OnShow() => Start(LandWhenAsleep());

    /// <summary>Lets everybody come down when the game falls asleep, so that nobody stands still in the air.</summary>
    private Steps LandWhenAsleep()
    {
        while (true)
        {
            yield return Wait.Until(() => App.Current.IsAsleep);
            yield return ChangeHopStrength(to: 0);
            yield return Wait.Until(() => !App.Current.IsAsleep);
            yield return ChangeHopStrength(to: 1);
        }
    }

    private Tween ChangeHopStrength(float to)
    {
        float from = hopStrength;
        return Tween(.3f, t =>
        {
            hopStrength = from + (to - from) * t;
            Redraw();
        });
    }

    protected override void Update(float delta)
    {
        time += delta;
        drawnPlayers = Math.Min(drawnPlayers + NewPlayersPerFrame, ArrivedPlayers);
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < drawingOrder.Count; i++)
        {
            var player = drawingOrder[i];
            if (!player.IsGone && player.Number < drawnPlayers) DrawPlayer(pen, player, i);
        }
    }

    private void DrawPlayer(Pen pen, LavaEventAvatar player, int index)
    {
        var (feet, scale) = player.GetPlace(getPillowPlace);
        float halfSize = player.Size / 2, hopHeight = player.IsInAir ? 0 : GetHopHeight(index);
        pen.ReportArea(Rect.Create(feet.X - halfSize * scale, feet.Y - halfSize * 3 * scale,
            halfSize * 2 * scale, halfSize * 4 * scale));
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(feet.X, feet.Y);
        canvas.Scale(scale);
        if (player.IsSwimming) DrawRing(pen, halfSize, isFrontHalf: false);
        else if (!player.IsInAir) DrawShadow(pen, player, halfSize);
        DrawFace(pen, player, Rect.Create(-halfSize, -halfSize * 1.85f - hopHeight, halfSize * 2, halfSize * 2));
        if (player.IsSwimming) DrawRing(pen, halfSize, isFrontHalf: true);
        canvas.Restore();
    }

    private static void DrawShadow(Pen pen, LavaEventAvatar player, float halfSize) =>
        pen.Box(new Rect(-halfSize * .7f, -9, halfSize * .7f, 9), 9, player.Me ? playerYellow : shadow);

    /// <summary>Draws the picture of a player in a coloured frame.</summary>
    private static void DrawFace(Pen pen, LavaEventAvatar player, Rect frame)
    {
        float halfSize = player.Size / 2;
        pen.Box(frame, halfSize * .55f, player.Me ? playerYellow : Portrait.ColourOf(player.Number));
        pen.Box(Rect.Inflate(frame, -halfSize * .2f, -halfSize * .2f), halfSize * .4f, Palette.Mist);
        pen.Icon(player.IconName, Rect.Inflate(frame, -halfSize * .3f, -halfSize * .3f));
    }

    /// <summary>
    /// Draws one half of a swimming ring: the back half before its wearer is drawn, the front half afterwards.
    /// </summary>
    private static void DrawRing(Pen pen, float radius, bool isFrontHalf)
    {
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Scale(1, .5f);
        canvas.ClipRect(Rect.Create(-radius * 2, isFrontHalf ? 0 : -radius * 2, radius * 4, radius * 2));
        pen.Icon("ring-buoy", new Rect(-radius * 1.1f, -radius * 1.1f, radius * 1.1f, radius * 1.1f));
        canvas.Restore();
    }

    /// <summary>Returns how high a waiting player is at the moment. The players hop at different times.</summary>
    private float GetHopHeight(int index)
    {
        float hopProgress = (time * HopsPerSecond + index * .618f) % 1 / HopShareOfTime;
        return hopProgress < 1 ? HopHeight * hopStrength * MathF.Sin(hopProgress * MathF.PI) : 0;
    }
}
