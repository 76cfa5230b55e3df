/*
 * Holds the popups for a run that is paused and a run that is over. Giving up in the first ends
 * the game as lost and asks for the second, which compares the score with the earlier best. From
 * there the player starts another run or goes to the map.
 */
namespace Zimoweave;

/// <summary>The non-stop level waits, and its clock with it.</summary>
public sealed class EndlessGamePausePopup : PopupBase
{
    protected override Node Build() => new PopupCard(Text.Misc("paused"))
    {
        Children =
        [
            new Zimo(330, Pose.Sleep),
            new Label($"<icon=trophy> {Palette.Strong(Numbers.Written(Game.endlessScore))}") { FontSize = 90 },
            new BigButton(Text.Misc("play"), Close) { Name = "play" },
            new QuietButton(Text.Misc("give_up"), Quit) { Name = "quit" },
        ],
    };

    private void Quit()
    {
        Game.levelStats.failReason = "quit";
        Game.EndGame(false);
        PopupManager.Instance.DisableBackButton(5);
        PopupManager.Instance.ShowPopupLater(PopupType.EndlessGameLevelEndScreen);
        Close(true);
    }
}

/// <summary>A non-stop level is over: its points, and the most that it ever was.</summary>
public sealed class EndlessGameLevelEndScreenPopup : PopupBase
{
    public EndlessGameLevelEndScreenPopup() => canBeClosed = false;

    protected override Node Build()
    {
        // The earlier best was read when the run started. Only a higher score is a record: 500
        // against 500 shows the ordinary title and the line with the best score.
        bool isBest = Game.endlessScore > Game.previousEndlessHighscore;
        return new PopupCard(Text.Misc(isBest ? "nonstop_record" : "nonstop_over"), closes: false)
        {
            Children =
            [
                new Zimo(360, isBest ? Pose.Cheer : Pose.Wave),
                new Label($"<icon=trophy> {Palette.Strong(Numbers.Written(Game.endlessScore))}")
                {
                    FontSize = 120, Weight = 800,
                },
                .. When(!isBest, () =>
                    new Label(Text.Misc("nonstop_best", ("score", Numbers.Written(Game.previousEndlessHighscore))))
                    {
                        FontSize = 54,
                    }),
                new BigButton(Text.Misc("replay"), Replay) { Name = "play" },
                new QuietButton(Text.Misc("to_the_map"), BackButtonClose) { Name = "quit" },
            ],
        };
    }

    private void Replay()
    {
        // Passes on the rules of this run; without them, StartEndlessLevel would fall back to the
        // default ones.
        whenGone = () => Game.StartEndlessLevel(Game.NonStop);
        Close(true);
    }

    public override void BackButtonClose()
    {
        whenGone = () =>
        {
            // The run has put its own layout into LevelModel, so a level model is loaded again
            // before the map opens.
            Game.LoadNextLevelModel();
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        };
        Close(true);
    }
}
