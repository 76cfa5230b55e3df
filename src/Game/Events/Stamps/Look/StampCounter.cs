namespace Zimoweave;

/// <summary>
/// The counter above the board: shows how many stamps the card has, as a number and as a row of cells.
/// </summary>
public sealed class StampCounter : EventCounter
{
    /// <summary>
    /// Seconds before a new stamp is counted, so that the player can first watch what the booster does.
    /// </summary>
    private const float CountDelay = .5f;

    private readonly Consumable booster;
    private readonly Icon icon;
    private readonly Label countLabel;
    private readonly Cells cells;
    private int count;

    public StampCounter(Consumable booster, int count) : this(booster, count,
        new Icon(GameConstants.GetIconFor(booster), 70), new Label { FontSize = 40, Weight = 800 }, new Cells()) { }

    private StampCounter(Consumable booster, int count, Icon icon, Label countLabel, Cells cells)
        : base(icon, new Node { Layout = Layout.Column(-4), Children = [countLabel, cells] })
    {
        this.booster = booster;
        this.count = count;
        this.icon = icon;
        this.countLabel = countLabel;
        this.cells = cells;
        UpdateDisplay();
    }

    /// <summary>
    /// True outside of tutorials. This counter needs no network, because stamps aren't compared with other players.
    /// </summary>
    protected override bool IsCounting => !Game.IsTutorial;

    protected override void OnEnter()
    {
        base.OnEnter();
        Listen(TileManager.OnIngameTutorialFinished, ShowIfCounting);
        Listen(GameManager.OnEnterLevelAnimationFinished, CheerIfFull);
        Listen(TileManager.BoosterUsed, usedBooster =>
        {
            bool isStamped = usedBooster == booster && EventsManager.Get<CoffeeCouponsController>().IsInProgress;
            if (isStamped && IsCounting) Start(CountStamp());
        });
    }

    private Steps CountStamp()
    {
        if (count == 0) UpdateDisplay();
        yield return Wait.Seconds(CountDelay);
        Count(1);
    }

    private void UpdateDisplay()
    {
        countLabel.Text = $"{count}/{StampCard.MaxStamps}";
        cells.FilledCells = count;
    }

    protected override void Count(int stamps)
    {
        count += stamps;
        UpdateDisplay();
        AudioManager.Instance.PlaySoundWithIndex(AudioType.Stamp_Thump, (count - 1) % StampCard.MaxStamps);
        icon.Flash();
        Pulse(.35f, growth: .14f, swings: 2);
        CheerIfFull();
    }

    /// <summary>
    /// Celebrates a full card with confetti and begins to count from 0 again. The display changes with the next stamp.
    /// </summary>
    private void CheerIfFull()
    {
        if (count != StampCard.MaxStamps) return;
        count = 0;
        var confetti = Add(new Particles { IgnoresLayout = true, Size = Length.Fill });
        confetti.Burst(ActualSize / 2, 34, 900, 22, 1.2f, Palette.Confetti);
    }

    private sealed class Cells : Node
    {
        private const float Side = 17, Step = 20;

        public Cells()
        {
            Width = StampCard.MaxStamps * Step - 3;
            Height = Side + 4;
        }

        public int FilledCells { get; set { field = value; Repaint(); } }

        protected override object? PaintKey => FilledCells;
        protected override void Paint(Pen pen)
        {
            Fill filled = FilledCells >= StampCard.MaxStamps ? Tone.Warm.Face : Palette.Cell;
            for (int i = 0; i < StampCard.MaxStamps; i++)
                pen.Box(Rect.Create(i * Step, 0, Side, Side), 5, i < FilledCells ? filled : Palette.PaleGrey);
        }
    }
}
