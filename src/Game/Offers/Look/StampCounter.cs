/*
 * Shows the number of stamps as a text and as a row of cells beside the icon of a booster. The
 * constructor and Set both go through Show, which keeps Count, text and cells equal; only Set adds
 * the flash, the punch and, on a full card, the confetti.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Beside the board: how many stamps the card holds. Each new one fills a cell.</summary>
public sealed class StampCounter : Box
{
    private readonly Icon icon;
    private readonly Label says;
    private readonly Cells cells = new();

    public StampCounter(Consumable booster, int count)
    {
        this.MakePill(112);
        (Radius, Padding, Layout) = (36, new(14, 6, 22, 6), Layout.Row(10));
        Children =
        [
            icon = new Icon(GameConstants.GetIconFor(booster), 84),
            new Node
            {
                Layout = Layout.Column(0), Children = [says = new Label { FontSize = 44, Weight = 800 }, cells],
            },
        ];
        // Must follow Children, where the label and icon are created.
        Show(count);
    }

    public int Count { get; private set; }

    private void Show(int count)
    {
        (Count, says.Text, cells.Full) = (count, $"{count}/{StampCard.Room}", count);
    }

    /// <summary>A helper has been used on the board.</summary>
    public void Set(int count)
    {
        Show(count);
        icon.Flash();
        Tween(.35f, t => Scale = 1 + .14f * t, Ease.Punch(2));
        // The confetti needs exactly the full number, and bursts again if Set is called with it
        // again.
        if (count != StampCard.Room) return;
        var bits = Add(new Particles { Loose = true, Width = Length.Fill, Height = Length.Fill, Touchable = false });
        bits.Burst(Extent / 2, 34, 900, 22, 1.2f, Palette.Confetti);
    }

    private sealed class Cells : Node
    {
        private const float Side = 20, Step = 24;
        /// <summary>
        /// The 4 is the gap after the last cell: five cells would take 5 * 24 - 4 = 116.
        /// </summary>
        public Cells() => (Width, Height) = (StampCard.Room * Step - 4, Side + 6);

        public int Full { get; set { field = value; Repaint(); } }

        protected override object? PaintKey => Full;
        protected override void Paint(Pen pen)
        {
            // Cells from index Full on are pale. Once the card is full, all change to the warm
            // colour together.
            for (int i = 0; i < StampCard.Room; i++)
                pen.Box(Rect.Create(i * Step, 0, Side, Side), 6,
                    i >= Full ? Palette.Whisper : Full >= StampCard.Room ? Tone.Warm.Face : Palette.Cell);
        }
    }
}
