namespace Zimoweave;

/// <summary>Draws the whole crowd in one node: up to a hundred players who wait, hop and fall.</summary>
public sealed class LavaCrowd(Func<float, (Vector2 At, float Scale)> pillow) : Node
{
    /// <summary>
    /// How many more players are drawn with each frame at the start. Their images are read then, and no frame may take
    /// long.
    /// </summary>
    private const int NewPlayersPerFrame = 5;
    private static readonly Color shadow = new(0x38402070), halo = new(0xFFFFD45E);
    private List<LavaEventAvatar> drawingOrder = [];
    private float time;
    private int drawnPlayers = -NewPlayersPerFrame;

    public List<LavaEventAvatar> All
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

    protected override bool IsAmbient => drawingOrder.TrueForAll(player => player.Jump is 0 or >= 2);
    protected override void Update(float delta)
    {
        time += delta;
        drawnPlayers = Math.Min(drawnPlayers + NewPlayersPerFrame, ArrivedPlayers);
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < drawingOrder.Count; i++)
            if (!drawingOrder[i].IsGone && drawingOrder[i].Number < drawnPlayers) Show(pen, drawingOrder[i], i);
    }

    private void Show(Pen pen, LavaEventAvatar player, int i)
    {
        var (at, scale) = player.GetPosition(pillow);
        float half = player.Size / 2, hop = player.Jump is > 0 and < 1 ? 0 : GetHopHeight(i);
        pen.ReportArea(Rect.Create(at.X - half * scale, at.Y - half * 3 * scale, half * 2 * scale, half * 4 * scale));
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Translate(at.X, at.Y);
        canvas.Scale(scale);
        if (player.IsSwimming) DrawRing(pen, half, front: false);
        else if (player.Jump is 0 or 1) pen.Box(new Rect(-half * .7f, -9, half * .7f, 9), 9, player.Me ? halo : shadow);
        var face = Rect.Create(-half, -half * 1.85f - hop, half * 2, half * 2);
        pen.Box(face, half * .55f, player.Me ? halo : Portrait.ColourOf(player.Number));
        pen.Box(Rect.Inflate(face, -half * .2f, -half * .2f), half * .4f, Palette.Mist);
        pen.Icon(player.IconName, Rect.Inflate(face, -half * .3f, -half * .3f));
        if (player.IsSwimming) DrawRing(pen, half, front: true);
        canvas.Restore();
    }

    /// <summary>
    /// Draws one half of a swimming ring: the back half before its wearer is drawn, the front half afterwards.
    /// </summary>
    internal static void DrawRing(Pen pen, float half, bool front)
    {
        var canvas = pen.Canvas;
        canvas.Save();
        canvas.Scale(1, .5f);
        canvas.ClipRect(Rect.Create(-half * 2, front ? 0 : -half * 2, half * 4, half * 2));
        pen.Icon("ring-buoy", new Rect(-half * 1.1f, -half * 1.1f, half * 1.1f, half * 1.1f));
        canvas.Restore();
    }

    /// <summary>Returns how high a waiting player hops at the moment. Each of them hops now and then.</summary>
    private float GetHopHeight(int i)
    {
        float turn = (time * .45f + i * .618f) % 1;
        return turn < .12f ? 26 * MathF.Sin(turn / .12f * MathF.PI) : 0;
    }
}
