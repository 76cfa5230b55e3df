namespace Zimoweave;

/// <summary>A tutorial in the pet's room: Zimo comes in and explains something.</summary>
public sealed class PetTutorial : ScreenTutorial
{
    private const float HiddenDistance = 420, WideWindowScale = 1.35f;
    private readonly Zimo zimo = new(300)
    {
        Anchor = Place.BottomLeft, Pivot = Zimo.Feet, Origin = Zimo.Feet, Offset = new(170, -60),
        Translation = new(-HiddenDistance, 0),
    };

    /// <summary>Returns how far from the lower left corner Zimo stands.</summary>
    private Func<Vector2>? zimoPlace;

    public PetTutorial() => Add(zimo);

    private Vector2 Mouth => zimo.ToScreen(new(zimo.ActualSize.X / 2, 10));

    protected override void OnArranged()
    {
        zimo.EnlargeIfWide(ActualSize, WideWindowScale);
        if (zimoPlace != null) zimo.Translation = zimoPlace();
    }

    public Steps Explain(string words, Func<Vector2> at, params (Node Thing, float Corners)[] about)
    {
        HideMessage();
        onTapBeside = null;
        Light(about);
        zimo.Play(ZimoAct.Idle);
        var from = zimo.Translation;
        yield return zimo.Tween(.4f, t => zimo.Translation = Vector2.Lerp(from, at(), t), Ease.OutBack);
        zimoPlace = at;
        Say(() => Mouth, words);
    }

    public Steps WaitForTap()
    {
        bool isTapped = false;
        var anywhere = Add(new TapAnywhere(() => isTapped = true));
        yield return Wait.Until(() => isTapped);
        anywhere.Remove();
    }

    /// <param name="touch">What a touch on the thing does. A tap on the dark area around it does the same.</param>
    public void PointAt(Node thing, Action? touch = null)
    {
        PointAt(thing, tilt: 0);
        onTapBeside = touch;
    }

    /// <summary>Removes the spotlight and lets Zimo leave, so that the player sees what happens now.</summary>
    public Steps StepAside()
    {
        HideMessage();
        Light();
        zimoPlace = null;
        var from = zimo.Translation;
        yield return zimo.Tween(.3f, t =>
            zimo.Translation = Vector2.Lerp(from, new(-HiddenDistance, from.Y), t), Ease.In);
    }
}
