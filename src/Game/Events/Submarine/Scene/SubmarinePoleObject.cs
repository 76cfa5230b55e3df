namespace Zimoweave;

/// <summary>
/// A tower with a wheel on its top. It has a window for each level, which lights up when the level is won.
/// </summary>
public sealed class SubmarinePoleObject : ClimbPole
{
    public const float FullWidth = 330, FullHeight = 900, WheelSize = 280;
    private const float NumberOffset = 166;
    private readonly SpinWheelSkin wheelSkin;
    private readonly ZimoButton spinTheWheelButton;
    private readonly TowerWindows windows;
    private readonly Node glow = new Glow();
    private readonly Label spinLabel =
        new BarLabel(Text.LiveOps("submarine_spin"), 84) { Width = WheelSize, Active = false };
    private readonly int winsBefore, levels;
    /// <summary>Shows the number of wins beside the window that was lit last.</summary>
    private readonly Box levelStatus = new()
    {
        Anchor = Place.TopRight, Pivot = new(.5f, .5f), Width = 92, Height = 64, Radius = 32, Fill = Palette.Sun,
    };
    private readonly Label levelStatusNumber = new()
    {
        FontSize = 46, Weight = 800, Colour = Palette.Paper, OutlineColour = Tone.Warm.Rim, OutlineWidth = 6,
    };
    private float time;

    public SubmarinePoleObject(ClimbColumn column, int index) : base(FullWidth, FullHeight)
    {
        bool isLast = index == column.Poles - 1;
        winsBefore = column.WinsBefore(index);
        levels = column.LevelsOf(index);
        wheelSkin = new SpinWheelSkin(SpinWheelSkin.Load(index, isLast), WheelSize);
        levelStatus.Add(levelStatusNumber);
        Children =
        [
            glow, new TowerStone(index),
            windows = new TowerWindows(levels), levelStatus,
            .. When(isLast, () => MakeFlag(V(66, -WheelSize / 2 + 26))), Milestone,
            spinTheWheelButton = new ZimoButton
            {
                Name = $"wheel{index}", Size = WheelSize, Anchor = Place.Top, Pivot = Place.Center,
                Touchable = false, Children = [wheelSkin, spinLabel],
            },
        ];
        Milestone.Add(MakeSign(column.WinsBefore(index + 1), NumberOffset));
    }

    /// <summary>
    /// The place of the number below the wheel, which is hidden when a card or a button covers a part of it. The wheel
    /// itself always stays.
    /// </summary>
    public override (float From, float To) MilestoneSpan => (NumberOffset, NumberOffset + 76);

    public override float Progress
    {
        set
        {
            windows.LitShare = value;
            int litWindows = (int)(value * levels + .01f);
            levelStatus.Active = litWindows > 0 && litWindows < levels;
            if (levelStatus.Active) levelStatusNumber.Text = $"{winsBefore + litWindows}";
            levelStatus.Translation = V(-52, windows.MiddleOf(litWindows - 1));
        }
    }

    /// <summary>True while the player can spin this tower's wheel.</summary>
    private bool IsReady
    {
        get;
        set
        {
            field = value;
            spinTheWheelButton.IsDefault = value;
            spinTheWheelButton.Touchable = value;
            spinLabel.Active = value;
            glow.Active = value;
        }
    }

    /// <summary>Lets the player spin this tower's wheel, and draws attention to it.</summary>
    public void ShowSpinButton(Action spin)
    {
        spinTheWheelButton.SetOnClickEvent(spin);
        IsReady = true;
    }

    /// <summary>Marks this tower's wheel as spun.</summary>
    public void ShowSpinDone()
    {
        if (spinTheWheelButton.Find<Icon>("done") != null) return;
        IsReady = false;
        wheelSkin.Rotation = 0;
        spinTheWheelButton.Scale = 1;
        spinTheWheelButton.Add(new Icon("check-mark-button", 110)
        {
            Name = "done", Anchor = Place.BottomRight, Pivot = Place.Center, Offset = V(-36, -36),
        });
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        if (!IsReady) return;
        time += delta;
        wheelSkin.Rotation = time * .9f;
        spinTheWheelButton.Scale = 1.06f + .05f * MathF.Sin(time * 5);
        glow.Scale = 1 + .05f * MathF.Sin(time * 5);
    }

    /// <summary>The light around a wheel that can be spun.</summary>
    private sealed class Glow : Node
    {
        public Glow()
        {
            Size = WheelSize * 1.5f;
            Anchor = Place.Top;
            Pivot = Place.Center;
            Order = -1;
            Active = false;
        }

        protected override bool IsAmbient => true;
        protected override object? PaintKey => typeof(Glow);
        protected override void Paint(Pen pen)
        {
            for (int i = 0; i < 3; i++)
                pen.Circle(ActualSize / 2, WheelSize * (.58f + .08f * i), new Color(0x38FFF3B0));
        }
    }
}
