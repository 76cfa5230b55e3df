using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Six wagons on three rows of rails, to the right, to the left, and to the right again. When the first one is
/// unloaded, the others move up, a new one comes in below, and the next is unlocked.
/// </summary>
public sealed class GiftTrain : Node
{
    private const int Seen = 6;
    private readonly IReadOnlyList<ChainStep> steps;
    private readonly string over;
    private readonly List<Wagon> wagons = [];
    private int next;

    /// <param name="over">Said when all is unloaded.</param>
    public GiftTrain(IReadOnlyList<ChainStep> steps, string over)
    {
        (this.steps, this.over, Width, Height) = (steps, over, Length.Fill, Length.Fill);
        while (next < Math.Min(Seen, steps.Count)) Couple(next);
        if (wagons.Count > 0) wagons[0].IsOpen = true;
        else Rest();
    }

    /// <summary>What is in the first wagon is the player's. It comes from there.</summary>
    public Node Unload()
    {
        wagons[0].Empty();
        return wagons[0];
    }

    internal static float Foot(int row) => 334 + row * 322;

    /// <summary>Where the wheels of a wagon stand; the seventh waits right below the sixth.</summary>
    private static Vector2 Stop(int place)
    {
        int row = place / 2, column = row % 2 == 0 ? place % 2 : 1 - place % 2;
        return V(216 + 408 * column, Foot(row));
    }

    private Wagon Couple(int place)
    {
        var wagon = Add(new Wagon(steps[next++]) { Shift = Stop(place) });
        wagons.Add(wagon);
        return wagon;
    }

    protected override void OnShow()
    {
        foreach (var (i, wagon) in wagons.Index())
        {
            wagon.Opacity = 0;
            wagon.Tween(.3f, t => (wagon.Opacity, wagon.Scale) = (MathF.Min(1, t), .7f + .3f * t), Ease.Settle,
                .25f + .1f * i);
        }
    }

    /// <summary>After the first wagon has been unloaded. Nothing can be tapped until it is over.</summary>
    public Steps Advance()
    {
        if (wagons.Count == 0) yield break;
        using var haste = Own(new Haste());
        var gone = wagons[0];
        wagons.RemoveAt(0);
        gone.Empty();
        AudioManager.Instance.PlaySound(AudioType.Train_MovesOn);
        yield return gone.Tween(.45f, t => (gone.Shift, gone.Opacity) = (Stop(0) - V(420 * t, 0), 1 - t), Ease.In);
        gone.Remove();
        if (next < steps.Count) Couple(Seen).Opacity = 0;
        Tween? last = null;
        foreach (var (i, wagon) in wagons.Index())
        {
            Vector2 from = wagon.Shift, to = Stop(i);
            last = wagon.Tween(.5f, t => (wagon.Shift, wagon.Opacity) = (Vector2.Lerp(from, to, t),
                MathF.Max(wagon.Opacity, MathF.Min(1, t))), Ease.Back(.9f), .12f * i);
        }
        if (last == null)
        {
            Rest();
            yield break;
        }
        yield return last;
        wagons[0].Unlock();
    }

    private void Rest()
    {
        var zimo = new Zimo(470) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(420, Foot(1) - 8) };
        zimo.Play(ZimoAct.LevelWin);
        Add(new Celebration(Joy.Much, 640) { Offset = V(0, -60) });
        Add(zimo);
        Add(new GiftLabel(over, 200) { Anchor = Place.Top, Offset = V(0, Foot(1) + 52) });
    }
}
