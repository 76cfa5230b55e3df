namespace Zimoweave;

public sealed record GamePauseParam(bool openedFromLevelFailed);

/// <summary>
/// Opens when a level is paused, or lost. The player may continue it or play it again, or leave, and sees what leaving
/// costs.
/// </summary>
public sealed class GamePausePopup : PopupBase
{
    private bool openedFromLevelFailed, isFailedLevel;
    private BigButton playButton = null!;

    protected override void AfterOnSnow(object? param) =>
        openedFromLevelFailed = param is GamePauseParam { openedFromLevelFailed: true };

    protected override Node Build()
    {
        isFailedLevel = Game.IsLevelLost;
        canBeClosed = !isFailedLevel;
        var stakes = new StakesRow();
        bool hasStakes = !isFailedLevel && !stakes.IsEmpty;
        return new PopupCard(Text.Misc(isFailedLevel ? "try_again_title" : "paused"), closes: !isFailedLevel)
        {
            Layout = Layout.Column(isFailedLevel ? 50 : 34),  // space for the price at the button's corner
            Children =
            [
                new SceneryWindow(330, isFailedLevel ? ZimoPose.Look : ZimoPose.Sleep) { StaysSmall = !isFailedLevel },
                new PopupText(Text.Misc(ChooseMessage(hasStakes))),
                .. When(hasStakes && !openedFromLevelFailed, () => stakes),
                playButton = MakePlayButton(),
                new QuietButton(Text.Misc("to_the_map"), Quit) { Name = "quit" },
            ],
        };
    }

    private string ChooseMessage(bool hasStakes)
    {
        if (hasStakes) return "if_you_quit_you_lose";
        if (isFailedLevel) return "another_try";
        if (Player.Tutorials.Showing is { IsReplay: true }) return "leave_text";  // it doesn't start by itself again
        bool costsEnergy = Game.Mode.CostsEnergy && !Game.IsTutorial && !Game.IsEnergyOnHold;
        return costsEnergy ? "leaving_costs_energy" : "are_you_sure_quit";
    }

    private BigButton MakePlayButton()
    {
        if (!isFailedLevel) return MakeButton("play", () => Start(ResumeLevel()));
        var button = MakeButton(EloSystemController.Instance.IsServingLevels ? "new_level" : "replay", Replay);
        button.Add(new ButtonCornerWidget());
        if (EnergyReductionBarUi.IsDue) button.Add(new EnergyReductionBarUi());
        return button;

        static BigButton MakeButton(string text, Action onTap) => new(Text.Misc(text), onTap)
        {
            Name = "play", soundOnClick = AudioType.Play_button,
        };
    }

    /// <summary>
    /// Continues the level. If the popup has shown a streak that leaving would break, it is first shown as safe again.
    /// </summary>
    private Steps ResumeLevel()
    {
        Touchable = false;
        using var fast = new FastForward(this);
        if (StakesRow.RestoreStreaks(this)) yield return Wait.Seconds(.6f);
        Close();
    }

    /// <summary>Starts another attempt at the level, if there is enough energy.</summary>
    private void Replay()
    {
        if (!Player.Currencies.HaveEnergy)
        {
            Game.ShowNoEnergyInScene = true;
            GoToLevelSelect();
            Close(true);
            return;
        }
        Game.StartLevel(Game.levelStats.levelNumber - 1);
        WalletFlights.Instance.Spend(Consumable.Energy, playButton, () =>
        {
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            Close(true);
        });
    }

    private void Quit()
    {
        InputBlockerController.BlockInput("gamePausePop");
        if (!isFailedLevel) Game.LeaveLevel();  // the loss of a failed level has been recorded already
        GoToLevelSelect();
        Close(true);
    }

    private static void GoToLevelSelect() => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
}
