using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>Shows an opened letter with its rewards. The letter rises out of its envelope.</summary>
public sealed class InGameMessage : Node
{
    /// <summary>How many rewards lie in a row, and how many rows are shown.</summary>
    private const int MaxInRow = 3, MaxRows = 10;
    /// <summary>The largest number of lines of the message.</summary>
    private const int MaxLines = 10;
    /// <summary>The distance between the lower ends of the paper and the envelope.</summary>
    private const float PaperBottom = 190;
    /// <summary>
    /// The space above and below the letter. On a narrow screen, the counters lie above it.
    /// </summary>
    private const float ScreenMargin = 40, CountersHeight = 210;
    private const float ButtonGap = 56;

    /// <summary>The icons of the rewards. Rewards of the same kind share one.</summary>
    private readonly List<RewardIcon> rewards;
    private readonly Box paper;
    /// <summary>The space above the envelope, for the part of the paper that sticks out.</summary>
    private readonly Node spaceForLetter = new();
    /// <summary>The letter in its envelope, and the button below it.</summary>
    private readonly Node content;
    private readonly BigButton accept;
    private readonly List<Reward> gift;
    private ArrivingRewards arriving = null!;

    public InGameMessage(MessageData letter, Action onDone)
    {
        gift = letter.Rewards ?? [];
        rewards = [.. ZimoRewardsHolder.Combine(gift).AsList().Take(MaxInRow * MaxRows)
            .Select(reward => new RewardIcon().Setup(reward))];
        int longestRow = Math.Min(MaxInRow, rewards.Count);
        // A wider row of rewards needs more space above the envelope.
        float hiddenHeight = Math.Max(200, 80 + 75 * longestRow);
        Size = Length.Fill;
        paper = new Box
        {
            Width = 800, Anchor = Place.Bottom, Offset = new(0, -PaperBottom),
            Fill = Palette.Cream, Radius = 30, Shadow = 22,
            Padding = new(56, 56, 56, hiddenHeight), Layout = Layout.Column(34), Children =
            [
                new Label(letter.Title) { Width = Length.Fill, FontSize = 66, Weight = 800, MaxLines = 3 },
                new Label(letter.Message)
                {
                    FontSize = 48, MaxLines = MaxLines, Align = TextAlignment.Left, IsPlainText = true,
                },
                .. When(rewards.Count > 0, () => new TileRows(rewards, MaxInRow, 18)),
            ],
        };
        string acceptText = Text.Misc(rewards.Count > 0 ? "accept_letter" : "ok");
        accept = new BigButton(acceptText, () => Dismiss(onDone)) { Name = "accept" };
        content = Add(new Node
        {
            Layout = Layout.Column(ButtonGap), PaintsAtScale = true,
            Children = [spaceForLetter, new Envelope(paper), accept],
        });
    }

    /// <summary>
    /// Scales the letter to the screen: a long one becomes smaller, and a short one larger if there is room.
    /// </summary>
    protected override void OnArranged()
    {
        float heightAboveEnvelope = paper.ActualSize.Y + PaperBottom - Envelope.FullHeight;
        spaceForLetter.Height = MathF.Max(Envelope.FlapHeight, heightAboveEnvelope) - ButtonGap;
        float spaceAbove = ActualSize.IsWide() ? ScreenMargin : CountersHeight;
        content.Scale = MathF.Min(Card.MaxScale, (ActualSize.Y - spaceAbove - ScreenMargin) / content.ActualSize.Y);
        content.Offset = new(0, (spaceAbove - ScreenMargin) / 2);
    }

    protected override void OnEnter() => arriving = new(this, gift);

    protected override void OnShow()
    {
        accept.Scale = 0;
        Tween(.6f, t => paper.Translation = new(0, 420 * (1 - t)), Ease.OutBack);
        accept.GrowIn(after: .5f);
    }

    /// <summary>
    /// Shows how the rewards fly to their counters. The player has owned them since the letter was opened.
    /// </summary>
    private void Dismiss(Action onDone)
    {
        accept.IsEnabled = false;
        if (rewards.Count == 0) onDone();
        else Start(Fly());

        Steps Fly()
        {
            using var block = BlockInput("waitAMinute");
            using var fast = new FastForward(this);
            accept.FadeOut(.2f);
            foreach (var icon in rewards) icon.OverlayOrder = ScreenLayers.FlyingItem;  // over the envelope
            yield return Start(new RewardFlight(this, arriving).Send(rewards));
            onDone();
        }
    }
}
