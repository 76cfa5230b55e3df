namespace Zimoweave;

/// <summary>
/// The steps of a chain offer as a row of vehicles. When the first one has been unloaded, the others move up, a new one
/// joins at the end, and the next one is unlocked.
/// </summary>
public abstract class GiftConvoy : Node
{
    private readonly IReadOnlyList<ChainStep> steps;
    private readonly string finalText;
    private readonly int visibleCount;
    private readonly List<Wagon> wagons = [];
    private int nextStep;

    /// <summary>True if nothing is left to unload. Zimo celebrates then.</summary>
    public bool IsOver { get; private set; }

    /// <param name="finalText">The text when nothing is left.</param>
    /// <param name="visibleCount">How many vehicles fit into the picture.</param>
    protected GiftConvoy(IReadOnlyList<ChainStep> steps, string finalText, int visibleCount)
    {
        this.steps = steps;
        this.finalText = finalText;
        this.visibleCount = visibleCount;
        Size = Length.Fill;
        while (nextStep < Math.Min(visibleCount, steps.Count)) AddWagon(nextStep);
        if (wagons.Count > 0) wagons[0].IsOpen = true;
        else ShowEnd();
    }

    /// <summary>
    /// Returns where a vehicle stands. The first one outside the picture waits right below the last visible one.
    /// </summary>
    protected abstract Vector2 GetPosition(int place);
    /// <summary>Returns the picture of a vehicle.</summary>
    protected abstract ClayPicture MakeBody(bool isOpen);
    /// <summary>Returns a point on the way to the next place.</summary>
    protected virtual Vector2 GetPositionBetween(Vector2 from, Vector2 to, float progress) =>
        Vector2.Lerp(from, to, progress);

    private Wagon AddWagon(int place)
    {
        var wagon = Add(new Wagon(steps[nextStep], MakeBody) { Translation = GetPosition(place) });
        nextStep++;
        wagons.Add(wagon);
        return wagon;
    }

    protected override void OnShow() => Start(Appear());

    private Steps Appear()
    {
        foreach (var wagon in wagons) wagon.Opacity = 0;
        Touchable = false;  // until the player sees them
        yield return PopupBase.ArrivalAround(this);
        Touchable = true;
        foreach (var (i, wagon) in wagons.Index())
        {
            wagon.Tween(.3f, t =>
            {
                wagon.Opacity = MathF.Min(1, t);
                wagon.Scale = .7f + .3f * t;
            }, Ease.OutBack, .1f * i);
        }
        if (wagons.Count > 0) wagons[0].Start(wagons[0].Glint(delay: .2f + .1f * wagons.Count));
    }

    /// <summary>Empties the first vehicle, whose rewards now belong to the player.</summary>
    public void Unload() => wagons[0].Unload();

    /// <summary>Moves the others up after the first vehicle has been unloaded.</summary>
    public Steps Advance()
    {
        if (wagons.Count == 0) yield break;
        using var fast = new FastForward(this);
        var unloaded = wagons[0];
        wagons.RemoveAt(0);
        unloaded.Unload();
        AudioManager.Instance.PlaySound(AudioType.Train_MovesOn);
        yield return unloaded.Tween(.45f, t =>
        {
            unloaded.Translation = GetPosition(0) - V(420 * t, 0);
            unloaded.Opacity = 1 - t;
        }, Ease.In);
        unloaded.Remove();
        if (nextStep < steps.Count) AddWagon(visibleCount).Opacity = 0;
        Tween? lastMove = null;
        foreach (var (i, wagon) in wagons.Index())
        {
            Vector2 from = wagon.Translation, to = GetPosition(i);
            lastMove = wagon.Tween(.5f, t =>
            {
                wagon.Translation = GetPositionBetween(from, to, t);
                wagon.Opacity = MathF.Max(wagon.Opacity, MathF.Min(1, t));
            }, Ease.Back(.9f), .12f * i);
        }
        if (lastMove == null)
        {
            ShowEnd();
            foreach (var child in Children) child.FadeIn();
            yield break;
        }
        yield return lastMove;
        wagons[0].Unlock();
    }

    private void ShowEnd()
    {
        IsOver = true;
        var zimo = new Zimo(470) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(420, 648) };
        zimo.Play(ZimoAct.LevelWin);
        Add(new Celebration(CelebrationSize.Much, 640) { Offset = V(0, -60) });
        Add(zimo);
        Add(new GiftLabel(finalText) { Anchor = Place.Top, Offset = V(0, 708) });
    }
}
