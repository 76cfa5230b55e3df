namespace Zimoweave;

/// <summary>Zimo comes into the pet's home, and explains. What one says to the pet is one's own business.</summary>
public sealed class PetLesson : ScreenLesson
{
    private const float Out = 420;
    private readonly Zimo zimo = new(300)
    {
        Anchor = Place.BottomLeft, Pivot = Zimo.Feet, Origin = Zimo.Feet, Offset = new(170, -60), Shift = new(-Out, 0),
    };

    public PetLesson() => Add(zimo);

    private Vector2 Mouth => zimo.ToScreen(new(zimo.Extent.X / 2, 10));

    /// <param name="high">So far above the lower edge stands Zimo.</param>
    public Steps Tell(string words, float high, params (Node Thing, float Corners)[] about)
    {
        Hush();
        tappedBeside = null;
        Light(about);
        zimo.Play(ZimoAct.Idle);
        var from = zimo.Shift;
        yield return zimo.Tween(.4f, t => zimo.Shift = Vector2.Lerp(from, new(0, -high), t), Ease.Settle);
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
        var from = zimo.Shift;
        yield return zimo.Tween(.3f, t => zimo.Shift = Vector2.Lerp(from, new(-Out, from.Y), t), Ease.In);
    }
}
