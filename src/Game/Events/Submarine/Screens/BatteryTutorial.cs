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
    private readonly SpotlightImage spotlight = new() { IsEnabled = false };
    private readonly Zimo zimo = new(400, ZimoPose.Look) { Anchor = Place.TopLeft };
    private Vector2 submarineCenter;
    /// <summary>Lets Zimo say his sentence. Null before that, and again at the end.</summary>
    private Routine? speech;

    public BatteryTutorial(Node submarine)
    {
        this.submarine = submarine;
        Size = Length.Fill;
        Order = 60;
        Children = [spotlight, zimo];
        spotlight.SetOnClickEvent(() => Start(EndTutorial()));
    }

    private PopupBase Popup => Up<PopupBase>()!;

    /// <summary>
    /// Starts the explanation. The speech bubble disappears when another popup opens, so Zimo repeats his sentence when
    /// that has gone.
    /// </summary>
    protected override void OnEnter()
    {
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) =>
        {
            if (speech != null && Popup.IsInFront) BeginSpeech();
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
        yield return BeginSpeech();
        yield return Wait.Seconds(SecondsBeforeTap);
        spotlight.IsEnabled = true;
    }

    private Routine BeginSpeech()
    {
        speech?.End();
        speech = Start(Say());
        return speech;
    }

    /// <summary>Says the sentence when no popup covers Zimo. Speech bubbles are drawn above all popups.</summary>
    private Steps Say()
    {
        yield return Wait.Until(() => Popup.IsInFront);
        yield return PopupBase.ArrivalAround(this);
        SpeechBubbleManager.Say(zimo.ToScreen(V(zimo.ActualSize.X * .6f, 10)),
            EventsManager.Get<DavurezizEzirEventController>().BatteriesText);
    }

    private Steps EndTutorial()
    {
        speech?.End();
        speech = null;
        spotlight.IsEnabled = false;
        SpeechBubbleManager.ForceHideBubble();
        yield return zimo.Tween(.3f, t => zimo.Translation = HiddenOffset * t, Ease.In);
        yield return spotlight.FadeOut();
        Remove();
    }

    protected override void OnLeave() => SpeechBubbleManager.ForceHideBubble();
}
