namespace Zimoweave;

/// <summary>What waits on the way: a sign for each milestone, and how far the next one is.</summary>
public sealed class IceMilestones : Node
{
    private const float SignSize = 108;
    private const int Most = 6;

    private readonly IReadOnlyList<MilestoneReward> ladder;
    private readonly Sign[] signs;
    private readonly int first;
    private readonly Label text = new()
    {
        FontSize = 44, Weight = 800, Color = Palette.Paper, Outline = new(0xB0404080), OutlineWidth = 7,
    };
    private readonly GenericProgressBar bar = new() { Height = 60, Colour = Palette.Sea };

    /// <param name="next">Of a long way one sees the part round this one.</param>
    public IceMilestones(IReadOnlyList<MilestoneReward> ladder, int next)
    {
        this.ladder = ladder;
        first = Math.Clamp(next - Most / 2, 0, Math.Max(0, ladder.Count - Most));
        signs = [.. ladder.Skip(first).Take(Most).Select(step => new Sign(step.Rewards))];
        bar.Add(text);
        (Width, Layout) = (760, Layout.Column(16));
        Children = [new Node { Layout = Layout.Row(22), Children = signs }, bar];
    }

    /// <summary>So many are done, and this is how far the next one is with so many ice creams in all.</summary>
    public void Show(int done, int total)
    {
        foreach (var (i, sign) in signs.Index()) sign.IsPaid = first + i < done;
        bar.SetProgres(Tell(done, total));
    }

    /// <summary>The bar goes there before the player's eyes.</summary>
    public void Run(int done, int total) => bar.ShiftProgress(Tell(done, total));

    /// <summary>After the last one it stays full.</summary>
    private float Tell(int done, int total)
    {
        int tokens = ladder[Math.Min(done, ladder.Count - 1)].Tokens;
        int score = done == ladder.Count ? tokens
            : Math.Clamp(total - ladder.Take(done).Sum(step => step.Tokens), 0, tokens);
        text.Text = $"{score}/{tokens}";
        return tokens > 0 ? (float)score / tokens : 1;
    }

    /// <summary>One reward shows itself, several are a gift; a touch tells what is in it.</summary>
    private sealed class Sign : ZimoButton
    {
        private readonly Icon check = new("check-mark-button", 56)
        {
            Loose = true, Anchor = Place.BottomRight, Pivot = Place.Center, Offset = new(-10, -10), Active = false,
        };

        public Sign(List<Reward> rewards)
        {
            (Width, Height) = (SignSize, SignSize);
            Children =
            [
                new Box
                {
                    Width = Length.Fill, Height = Length.Fill, Radius = 30, Fill = Palette.Mist, Touchable = false,
                    Children = rewards is [var one] ? Single(one) : [new Icon("wrapped-gift", 84)],
                },
                check,
            ];
            OnPointerDownAction = () => RewardPeek.Show(this, rewards);
        }

        private static Node[] Single(Reward one) =>
        [
            new Icon(GameConstants.GetIconFor(one.type, one.amount), 66) { Offset = new(0, -12) },
            new Label(Numbers.Written(one.amount)) { FontSize = 34, Weight = 800, Offset = new(0, 36) },
        ];

        public bool IsPaid
        {
            set
            {
                if (value && !check.Active && Shown) check.Tween(.3f, t => check.Scale = t, Ease.Back(2.5f));
                check.Active = value;
            }
        }
    }
}
