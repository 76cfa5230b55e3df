namespace Zimoweave;

/// <summary>Asks whether the player really wants to leave the film, and shows the prize that would be lost.</summary>
internal sealed class LeaveCard : Node
{
    /// <summary>Called with the answer. True if the player stays.</summary>
    public Action<bool>? Answered;

    public LeaveCard(string prizeIcon, string amount)
    {
        Size = Length.Fill;
        BlocksTouches = true;
        Children =
        [
            new Box { Size = Length.Fill, Fill = Palette.Veil },
            new PopupCard(Text.Misc("leave_title"), closes: false)
            {
                Children =
                [
                    new SceneryWindow(300, ZimoPose.Look), new PopupText(Text.Misc("if_you_quit_you_lose")),
                    new RewardTile(prizeIcon, amount),
                    new BigButton(Text.Misc("keep_watching"), () => Answered?.Invoke(true)) { Name = "stay" },
                    new QuietButton(Text.Misc("leave"), () => Answered?.Invoke(false)) { Name = "go" },
                ],
            },
        ];
    }

    protected override void OnShow()
    {
        Find<Card>()!.PopIn();
        Children[0].FadeIn();
    }
}
