namespace Zimoweave;

/// <summary>Zimo explains the batteries, while a spotlight shows the submarine. A tap ends this.</summary>
public sealed class BatteryTutorial : Node
{
    private const float SecondsBeforeTap = .3f, ZimoMargin = 120;
    /// <summary>
    /// The distance between Zimo and the submarine in a wide window, where he stands in front of its bow.
    /// </summary>
    private const float ZimoDistance = 900;
    /// <summary>
    /// The submarine sways a little where it stands. The spotlight only follows larger movements than this.
    /// </summary>
    private const float SwayTolerance = 30;
    private readonly Node submarine;
    private readonly bool isOneLeft;
    private readonly SpotlightImage spotlight = new() { IsEnabled = false };
    private readonly Zimo zimo = new(400, ZimoPose.Look) { Anchor = Place.TopLeft };
    private Vector2 submarineCenter;
    private bool isSpeaking;

    /// <param name="isOneLeft">True if one battery is empty. At the start of a climb both are full.</param>
    public BatteryTutorial(Node submarine, bool isOneLeft)
    {
        this.submarine = submarine;
        this.isOneLeft = isOneLeft;
        Size = Length.Fill;
        Order = 60;
        Children = [spotlight, zimo];
        spotlight.SetOnClickEvent(() => Start(EndTutorial()));
    }

    /// <summary>
    /// Starts the explanation. While another popup hides this one, the speech bubble is hidden, too, because speech
    /// bubbles are drawn above all popups.
    /// </summary>
    protected override void OnEnter()
    {
        var popuper = Up<PopupBase>()!.popuper;
        Listen(popuper.OnExitTransition, SpeechBubbleManager.ForceHideBubble);
        Listen(popuper.OnEntryTransition, () =>
        {
            if (isSpeaking) Say();
        });
        Start(Explain());
    }

    /// <summary>
    /// Moves the spotlight and Zimo when the submarine stands elsewhere, as after a change of the window's size.
    /// </summary>
    protected override void Update(float delta)
    {
        var position = ToLocal(submarine.Center);
        if (Vector2.Distance(position, submarineCenter) < SwayTolerance) return;
        submarineCenter = position;
        bool fitsBeside = submarineCenter.X - ZimoDistance > ZimoMargin;
        spotlight.SetSpotlight(Rect.Create(submarineCenter.X - 270, submarineCenter.Y - 230, 540, 460),
            fitsBeside ? SpotlightImage.Soft : 200);
        zimo.Offset = fitsBeside ? V(submarineCenter.X - ZimoDistance, submarineCenter.Y - 130)
            : V(ZimoMargin, submarineCenter.Y - 210 - zimo.ActualSize.Y);
    }

    private Vector2 HiddenOffset => V(-zimo.Offset.X - zimo.ActualSize.X, 0);

    private Steps Explain()
    {
        yield return Wait.Layout;
        yield return zimo.Tween(.35f, t => zimo.Translation = HiddenOffset * (1 - t), Ease.OutBack);
        Say();
        yield return Wait.Seconds(SecondsBeforeTap);
        spotlight.IsEnabled = true;
    }

    private void Say()
    {
        isSpeaking = true;
        SpeechBubbleManager.Say(zimo.ToScreen(V(zimo.ActualSize.X * .6f, 10)),
            Text.LiveOps(isOneLeft ? "submarine_charge_2" : "submarine_charge_1"));
    }

    private Steps EndTutorial()
    {
        isSpeaking = false;
        spotlight.IsEnabled = false;
        SpeechBubbleManager.ForceHideBubble();
        yield return zimo.Tween(.3f, t => zimo.Translation = HiddenOffset * t, Ease.In);
        yield return spotlight.FadeOut();
        Remove();
    }

    protected override void OnLeave() => SpeechBubbleManager.ForceHideBubble();
}
