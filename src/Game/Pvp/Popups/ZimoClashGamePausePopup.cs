namespace Zimoweave;

/// <summary>
/// The pause menu of a duel. A duel goes on meanwhile, and leaving it means losing it. The tutorial waits, and comes
/// again if the player leaves it.
/// </summary>
public sealed class ZimoClashGamePausePopup : PopupBase
{
    private static bool IsTutorial => Game.IsIngameTutorial;

    protected override Node Build() =>
        new PopupCard(IsTutorial ? Text.Misc("paused") : Text.LiveOps("clash_pause_title"))
        {
            CardColours = CardColours.Night,
            Children =
            [
                new SceneryWindow(330, ZimoPose.Look) { StaysSmall = true },
                new PopupText(IsTutorial ? Text.Misc("are_you_sure_quit") : Text.LiveOps("clash_pause_desc")),
                new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
                new QuietButton(Text.LiveOps("clash_leave"), Quit) { Name = "quit" },
            ],
        };

    private void Quit() => CloseAnd(() => ZimoClashMatch.Instance?.QuitMatch());
}
