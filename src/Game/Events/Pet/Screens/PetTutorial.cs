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
    private Func<Vector2>? getZimoPlace;

    public PetTutorial() => Add(zimo);

    private Vector2 Mouth => zimo.ToScreen(new(zimo.ActualSize.X / 2, 10));

    protected override void OnArranged()
    {
        zimo.EnlargeIfWide(ActualSize, WideWindowScale);
        if (getZimoPlace != null) zimo.Translation = getZimoPlace();
    }

    /// <summary>Lets Zimo come to a place and explain the things under the spotlights.</summary>
    /// <param name="getPlace">Returns how far from the lower left corner Zimo stands.</param>
    /// <param name="getSpotlights">Returns each thing, and the radius of the corners of its light.</param>
    public Steps Explain(string text, Func<Vector2> getPlace, Func<(Node Thing, float Corners)[]> getSpotlights)
    {
        HideMessage();
        onTapBeside = null;
        Light(getSpotlights);
        zimo.Play(ZimoAct.Idle);
        var from = zimo.Translation;
        yield return zimo.Tween(.4f, t => zimo.Translation = Vector2.Lerp(from, getPlace(), t), Ease.OutBack);
        getZimoPlace = getPlace;
        Say(() => Mouth, text);
    }

    public Steps WaitForTap()
    {
        bool isTapped = false;
        var tapArea = Add(new TapAnywhere(() => isTapped = true));
        yield return Wait.Until(() => isTapped);
        tapArea.Remove();
    }

    /// <param name="onTouch">What a touch on the thing does. A tap on the dark area around it does the same.</param>
    public void PointAt(Node thing, Action? onTouch = null)
    {
        PointAt(thing, tilt: 0);
        onTapBeside = onTouch;
    }

    /// <summary>Removes the spotlight and lets Zimo leave, so that the player sees what happens now.</summary>
    public Steps StepAside()
    {
        HideMessage();
        Light();
        getZimoPlace = null;
        var from = zimo.Translation;
        yield return zimo.Tween(.3f, t =>
            zimo.Translation = Vector2.Lerp(from, new(-HiddenDistance, from.Y), t), Ease.In);
    }
}
