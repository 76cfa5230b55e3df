namespace Zimoweave;

/// <summary>
/// The card of a task. When the task is done, the card becomes the button that feeds the pet, plays with it or washes
/// it.
/// </summary>
public sealed class QuestBarElement : ZimoButton
{
    public const float FullWidth = 320, FullHeight = 330;
    private const float EdgeHeight = 14;

    private readonly CircleProgressBar ring = new(186) { Thickness = 20 };
    private readonly Label label = new() { FontSize = 50, Weight = 800 };
    private readonly Icon doneMark = new("check-mark-button", 72)
    {
        IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center, Offset = new(-34, 34), Touchable = false,
    };
    private readonly RoundButton speedUpButton;
    private float time;

    private static RavudadePlayerData Data => EventsManager.Get<RavudadeController>().PlayerData;

    public QuestBarElement(Care care, Action<QuestBarElement> tap, Action<Care> speedUp)
    {
        Care = care;
        Name = $"{care}";
        Width = FullWidth;
        Height = FullHeight;
        Padding = new(20, 18, 20, 18 + EdgeHeight);
        Layout = Layout.Column(6);
        speedUpButton = new RoundButton("fast-forward-button", () => speedUp(care), 92)
        {
            Name = "speed up", IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center,
            Offset = new(-30, 30),
        };
        ring.Add(new Box { Size = 156, Radius = 78, Fill = Palette.Mist, Children = [new CareIcon(care, 124)] });
        Children = [ring, label, speedUpButton, doneMark];
        SetOnClickEvent(() => tap(this));
    }

    public Care Care { get; }
    /// <summary>The button for a speed-up, which sticks out over the card's corner.</summary>
    public Node Badge => speedUpButton;

    /// <summary>
    /// Ahead if the task isn't done, Ready if the pet can get its care now, and Taken if it has had it today.
    /// </summary>
    public PrizeState State { get; private set; }
    /// <summary>True for the first card that is ready, which hops to invite a tap.</summary>
    public bool InvitesTap
    {
        get;
        set
        {
            field = value;
            UpdateLook();
        }
    }
    public override bool IsDefault => InvitesTap;

    private Tone Tone => InvitesTap ? Tone.Warm : Tone.Green;

    /// <summary>Shows the progress of the task. What is new since the last look runs into the ring.</summary>
    public void Refresh(bool isWanted)
    {
        State = isWanted ? PrizeState.Ready : PrizeState.Taken;
        if (!Data.IsQuestCompleted(Care)) State = PrizeState.Ahead;
        ring.SetProgres(Data.GetPreviousProgress(Care));
        ring.ShiftProgress(Data.GetProgress(Care));
        label.Text = State switch
        {
            PrizeState.Ahead => Data.FormatProgress(Care, " / "),
            PrizeState.Ready => Text.LiveOps($"ravudade_care_{Care}"),
            _ => Text.Misc("done"),
        };
        speedUpButton.Active = State == PrizeState.Ahead;
        doneMark.Active = State == PrizeState.Taken;
        UpdateLook();
    }

    private void UpdateLook()
    {
        bool isReady = State == PrizeState.Ready;
        label.Colour = isReady ? Palette.Paper : Palette.Ink;
        label.OutlineColour = isReady ? Tone.Rim : default;
        label.OutlineWidth = isReady ? 5 : 0;
        Repaint();
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time = (time + delta) % 2.4f;
        bool isHopping = InvitesTap && time < .5f;
        ring.Translation = new(0, isHopping ? -16 * MathF.Abs(MathF.Sin(time * 4 * MathF.PI)) : 0);
    }

    protected override object? PaintKey => (State, InvitesTap);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        var (face, edge) = State switch
        {
            PrizeState.Ready => (Tone.Face, Tone.Edge),
            PrizeState.Taken => (new Fill(new Color(0xFFE3F8EB)), new Color(0xFFB2E3C6)),
            _ => (Palette.Glass, new Color(0xFFCFDDF5)),
        };
        pen.Shadow(new Rect(8, 20, w - 8, h + 10), 56, 22, Palette.Shade);
        pen.Box(new Rect(0, EdgeHeight, w, h), 56, edge);
        pen.Box(new Rect(0, 0, w, h - EdgeHeight), 56, face);
        if (State == PrizeState.Ready) pen.Box(new Rect(24, 12, w - 24, h * .24f), 34, new Color(0x38FFFFFF));
    }
}
