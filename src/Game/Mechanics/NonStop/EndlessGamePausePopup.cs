/*
 * Offers two ways out of a paused run: the play button closes the popup, while giving up ends the
 * run as lost and asks for the end screen.
 */
namespace Zimoweave;

/// <summary>The pause popup of the non-stop level. The clock stops while it is open.</summary>
public sealed class EndlessGamePausePopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("paused"))
    {
        Children =
        [
            new SceneryWindow(330, ZimoPose.Sleep) { StaysSmall = true },
            new Label($"<icon=trophy> {Palette.Highlight(Numbers.Format(Game.endlessScore))}") { FontSize = 90 },
            new BigButton(Text.Misc("play"), Close) { Name = "play" },
            new QuietButton(Text.Misc("give_up"), Quit) { Name = "quit" },
        ],
    };

    private void Quit()
    {
        // The reason is set before EndGame, so it is already in the stats when the attempt ends.
        Game.levelStats.failReason = "quit";
        Player.Tutorials.Showing?.HideTutorialElements();
        Game.EndGame(false);
        PopupManager.Instance.DisableBackButton(5);
        PopupManager.Instance.ShowPopupLater(PopupType.EndlessGameLevelEndScreen);
        Close(true);
    }
}
