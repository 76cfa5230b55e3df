namespace Zimoweave;

/// <summary>Zimo comes into the pet's home, and explains. What one says to the pet is one's own business.</summary>
public sealed class PetLesson : ScreenLesson
{
    private const float Out = 420, Larger = 1.35f;
    private readonly Zimo zimo = new(300)
    {
        Anchor = Place.BottomLeft, Pivot = Zimo.Feet, Origin = Zimo.Feet, Offset = new(170, -60), Shift = new(-Out, 0),
    };

    /// <summary>So far from the lower left corner stands Zimo.</summary>
    private Func<Vector2>? place;

    public PetLesson() => Add(zimo);

    private Vector2 Mouth => zimo.ToScreen(new(zimo.Extent.X / 2, 10));

    protected override void OnArranged()
    {
        zimo.EnlargeIn(Extent, Larger);
        if (place != null) zimo.Shift = place();
    }

    public Steps Tell(string words, Func<Vector2> at, params (Node Thing, float Corners)[] about)
    {
        Hush();
        tappedBeside = null;
        Light(about);
        zimo.Play(ZimoAct.Idle);
        var from = zimo.Shift;
        yield return zimo.Tween(.4f, t => zimo.Shift = Vector2.Lerp(from, at(), t), Ease.Settle);
        place = at;
        Say(() => Mouth, words);
    }

    public Steps AwaitTap()
    {
        bool isTapped = false;
        var anywhere = Add(new TapAnywhere(() => isTapped = true));
        yield return Wait.Until(() => isTapped);
        anywhere.Remove();
    }

    /// <param name="touch">What a touch on it does. A tap in the dark does the same.</param>
    public void PointAt(Node thing, Action? touch = null)
    {
        PointAt(thing, tilt: 0);
        tappedBeside = touch;
    }

    /// <summary>All is bright, and Zimo steps aside for what happens now.</summary>
    public Steps StepAside()
    {
        Hush();
        Light();
        place = null;
        var from = zimo.Shift;
        yield return zimo.Tween(.3f, t => zimo.Shift = Vector2.Lerp(from, new(-Out, from.Y), t), Ease.In);
    }
}
