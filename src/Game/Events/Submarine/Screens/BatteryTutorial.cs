using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Zimo explains the batteries, while a spotlight shows the submarine. A tap ends this.</summary>
public sealed class BatteryTutorial : Node
{
    private const float BeforeTap = .3f, Edge = 120;
    /// <summary>
    /// The distance between Zimo and the submarine in a wide window, where he stands in front of its bow.
    /// </summary>
    private const float Beside = 900;
    /// <summary>
    /// The submarine sways a little where it stands. The spotlight only follows larger movements than this.
    /// </summary>
    private const float Sway = 30;
    private readonly Node submarine;
    private readonly bool isOneLeft;
    private Vector2 middle;
    private bool isSaid;
    private readonly SpotlightImage spotlight = new() { IsEnabled = false };
    private readonly Zimo zimo = new(400, Pose.Look) { Anchor = Place.TopLeft };

    public BatteryTutorial(Node submarine, bool isOneLeft)
    {
        this.submarine = submarine;
        this.isOneLeft = isOneLeft;
        Width = Length.Fill;
        Height = Length.Fill;
        Order = 60;
        Children = [spotlight, zimo];
        spotlight.SetOnClickEvent(() => Start(EndTutorial()));
    }

    /// <summary>
    /// Hides the speech bubble while another popup hides this one, and shows it again afterwards. Otherwise it would
    /// stay visible, because speech bubbles are drawn above all popups.
    /// </summary>
    protected override void OnEnter()
    {
        var popuper = Up<PopupBase>()!.popuper;
        Listen(popuper.OnExitTransition, SpeechBubbleManager.ForceHideBubble);
        Listen(popuper.OnEntryTransition, () => { if (isSaid) Say(); });
        Start(Explain());
    }

    /// <summary>
    /// Moves the spotlight and Zimo when the submarine stands elsewhere, as after a change of the window's size.
    /// </summary>
    protected override void Update(float delta)
    {
        var now = ToLocal(submarine.Center);
        if (Vector2.Distance(now, middle) < Sway) return;
        middle = now;
        bool hasRoom = middle.X - Beside > Edge;
        spotlight.SetSpotlight(Rect.Create(middle.X - 270, middle.Y - 230, 540, 460),
            hasRoom ? SpotlightImage.Soft : 200);
        zimo.Offset = hasRoom ? V(middle.X - Beside, middle.Y - 130) : V(Edge, middle.Y - 210 - zimo.ActualSize.Y);
    }

    private Vector2 Outside => V(-zimo.Offset.X - zimo.ActualSize.X, 0);

    private Steps Explain()
    {
        yield return Wait.Layout;
        yield return zimo.Tween(.35f, t => zimo.Translation = Outside * (1 - t), Ease.OutBack);
        Say();
        yield return Wait.Seconds(BeforeTap);
        spotlight.IsEnabled = true;
    }

    private void Say()
    {
        isSaid = true;
        SpeechBubbleManager.Say(zimo.ToScreen(V(zimo.ActualSize.X * .6f, 10)),
            Text.LiveOps(isOneLeft ? "submarine_charge_2" : "submarine_charge_1"));
    }

    private Steps EndTutorial()
    {
        spotlight.IsEnabled = isSaid = false;
        SpeechBubbleManager.ForceHideBubble();
        yield return zimo.Tween(.3f, t => zimo.Translation = Outside * t, Ease.In);
        yield return spotlight.FadeOut();
        Remove();
    }

    protected override void OnLeave() => SpeechBubbleManager.ForceHideBubble();
}
