namespace Zimoweave;

/// <summary>
/// The choice of a prize after a win, shown like a move on the board: the chosen cell is filled, and the others are
/// crossed out. A tap on another cell changes the choice.
/// </summary>
public sealed class DuelPrizes : Node
{
    private readonly DuelPrize[] prizes;

    /// <summary>Each option is one prize or several.</summary>
    public DuelPrizes(params IReadOnlyList<IReadOnlyList<(string Icon, string Amount)>> options)
    {
        bool areSingle = options.All(option => option.Count == 1);
        Layout = areSingle ? Layout.Grid(GetColumns(options.Count), 24) : Layout.Column(20);
        Children = prizes =
            [.. options.Select((option, i) => new DuelPrize(option, areSingle) { OnTap = () => Pick(i) })];
    }

    /// <summary>Returns how many options stand side by side: a popup has room for three.</summary>
    private static int GetColumns(int options) => options == 4 ? 2 : Math.Clamp(options, 1, 3);

    /// <summary>Called with the index of the option that is now chosen.</summary>
    public Action<int>? Picked;

    public void Pick(int chosenIndex)
    {
        foreach (var (i, prize) in prizes.Index()) prize.Show(i == chosenIndex);
        Picked?.Invoke(chosenIndex);
    }

    protected override void OnShow()
    {
        foreach (var (i, prize) in prizes.Index()) prize.GrowIn(.4f, overshoot: 1.8f, after: .12f * i);
    }
}

/// <summary>One option: a cell with its prizes.</summary>
internal sealed class DuelPrize : ZimoButton
{
    private readonly Node filledGround, cross, content;
    private readonly Label[] amounts;
    private bool? isChosen;

    public DuelPrize(IReadOnlyList<(string Icon, string Amount)> prizes, bool isSingle)
    {
        Width = isSingle ? 264 : 820;
        Height = isSingle ? 312 : 208;
        IsCostly = true;  // a key first selects an option, and doesn't choose it at once
        amounts = [.. prizes.Select(prize => new Label(prize.Amount) { FontSize = 58, Weight = 800 })];
        Children =
        [
            new Ground(false), filledGround = new Ground(true) { Opacity = 0 },
            content = new Node
            {
                Layout = Layout.Row(44),
                Children = [.. prizes.Select((prize, i) => new Node
                {
                    Layout = Layout.Column(4),
                    Children = [new Icon(prize.Icon, isSingle ? 164 : 116), amounts[i]],
                })],
            },
            cross = new Cross { Scale = 0 },
        ];
    }

    /// <summary>
    /// True until an option has been chosen. From then on, Enter and Space press the popup's continue button.
    /// </summary>
    public override bool IsDefault => isChosen == null;

    public void Show(bool chosen)
    {
        if (isChosen == chosen) return;
        isChosen = chosen;
        Touchable = !chosen;
        float oldFilledOpacity = filledGround.Opacity, oldCrossScale = cross.Scale, oldContentOpacity = content.Opacity;
        Tween(.3f, t =>
        {
            filledGround.Opacity = float.Lerp(oldFilledOpacity, chosen ? 1 : 0, t);
            cross.Scale = float.Lerp(oldCrossScale, chosen ? 0 : 1, t);
            content.Opacity = float.Lerp(oldContentOpacity, chosen ? 1 : .6f, t);
        });
        foreach (var amount in amounts)
        {
            amount.Colour = chosen ? SKColors.White : Palette.Ink;
            amount.OutlineColour = chosen ? DuelSide.Mine.Ink() : default;
            amount.OutlineWidth = chosen ? 7 : 0;
        }
        if (chosen) Tween(.4f, t => Scale = .8f + .28f * t, Ease.Back(3));
        else if (Scale != 1) Tween(.2f, t => Scale = 1.08f - .08f * t);
    }

    private sealed class Ground(bool isFilled) : ClayPicture
    {
        protected override object? PaintKey => isFilled;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            var colour = isFilled ? DuelSide.Mine.Colour() : Palette.OpenCell;
            if (isFilled) c.Blur(Outlines.RoundRect(0, 6, w, h, 54), 22, new(0xC0FFD65C));
            c.Flat(Outlines.RoundRect(0, 10, w, h - 4, 54), isFilled ? DuelSide.Mine.Ink() : Palette.Grid);
            c.Shape(Outlines.RoundRect(0, 0, w, h - 8, 54), colour, 14, 1, .3f);
        }
    }

    private sealed class Cross : ClayPicture
    {
        public Cross()
        {
            Size = 120;
            Touchable = false;
        }

        protected override void Paint(ClayPen c)
        {
            foreach (int direction in (int[])[-1, 1])
                c.Line(Outlines.V(60 - 38 * direction, 22), Outlines.V(60 + 38 * direction, 98), 17, Palette.Faint);
        }
    }
}
