namespace Zimoweave;

/// <summary>The hand that shows what to do: it taps at a place, or glides from one to another, over and over.</summary>
public sealed class TutorialHandHelper : Node
{
    private const float fadeLerpTime = .3f, GlideTime = 1, Rest = .3f;
    private const float Large = 190;
    /// <summary>Where on the icon the finger ends.</summary>
    private static readonly Vector2 Tip = new(.42f, .07f);

    private readonly Icon icon;
    private Routine? corutine;

    /// <summary>Where it begins to touch, and where it lifts.</summary>
    public Vector2 startPos { get; private set; }
    public Vector2 endPos { get; private set; }

    public TutorialHandHelper()
    {
        (Anchor, Touchable, Order, Active) = (Place.TopLeft, false, 3, false);
        icon = Add(new Icon("backhand-index-pointing-up", Large) { Anchor = Place.TopLeft, Pivot = Tip, Origin = Tip });
    }

    protected override bool IsCalm => true;                         // it may point for minutes

    public void ClickHand(Vector2 position, float tilt) => Begin(position, position, tilt, ClickHandScenario());
    public void MoveHand(Vector2 startPosition, Vector2 endPosition, bool isLoop, float tilt) =>
        Begin(startPosition, endPosition, tilt, MoveHandScenario(isLoop));

    private void Begin(Vector2 start, Vector2 end, float tilt, Steps scenario)
    {
        corutine?.End();
        startPos = start;
        endPos = end;
        Active = true;
        Opacity = 0;
        Shift = start;
        icon.Turn = tilt * MathF.PI / 180;
        corutine = Start(scenario);
    }

    public void HideHand()
    {
        corutine?.End();
        Active = false;
    }

    /// <summary>The place on the screen that the finger means.</summary>
    public Vector2 ToTouch(Vector2 place) => Parent!.ToScreen(place);

    private Tween FadeHand(bool isHide) => Tween(fadeLerpTime, t => Opacity = isHide ? 1 - t : t, Ease.Linear);
    private Tween Press(float from, float to) => Tween(.18f, t => icon.Scale = from + (to - from) * t);

    private Steps ClickHandScenario()
    {
        yield return FadeHand(isHide: false);
        while (true)
        {
            yield return Press(1, .84f);
            yield return Press(.84f, 1);
            yield return Wait.Seconds(.55f);
        }
    }

    private Steps MoveHandScenario(bool isLoop)
    {
        do
        {
            (Shift, icon.Scale) = (startPos, 1);
            yield return FadeHand(isHide: false);
            yield return Press(1, .88f);
            yield return Tween(GlideTime, t => Shift = startPos + (endPos - startPos) * t, Ease.Linear);
            yield return FadeHand(isHide: true);
            yield return Wait.Seconds(Rest);
        }
        while (isLoop);
    }
}
