namespace Zimoweave;

public sealed record GamePauseParam(bool openedFromLevelFailed);

/// <summary>The level waits, or is lost: go on or play it again, or leave it. It says what leaving costs.</summary>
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
        bool loses = !isFailedLevel && !stakes.IsEmpty;
        bool costsEnergy = Game.Mode.CostsEnergy && !Game.IsTutorial && !Game.IsEnergyOnHold;
        string words = loses ? "if_you_quit_you_lose" : isFailedLevel ? "another_try"
            : costsEnergy ? "leaving_costs_energy" : "are_you_sure_quit";
        return new PopupCard(Text.Misc(isFailedLevel ? "try_again_title" : "paused"), closes: !isFailedLevel)
        {
            Layout = Layout.Column(isFailedLevel ? 50 : 34),            // room for the price at the button's corner
            Children =
            [
                new PlaceWindow(330, isFailedLevel ? Pose.Look : Pose.Sleep) { StaysSmall = !isFailedLevel },
                new Words(Text.Misc(words)),
                .. When(loses && !openedFromLevelFailed, () => stakes),
                .. When(isFailedLevel && EnergyReductionBarUi.IsDue, () => new EnergyReductionBarUi()),
                playButton = PlayButton(),
                new QuietButton(Text.Misc("to_the_map"), Quit) { Name = "quit" },
            ],
        };
    }

    private BigButton PlayButton()
    {
        if (!isFailedLevel) return Button("play", () => Start(GoOn()));
        var button = Button(EloSystemController.Instance.IsServingLevels ? "new_level" : "replay", Replay);
        var energy = button.Add(new ButtonCornerWidget());
        if (Game.IsEnergyOnHold) energy.SetWidgetManually(Consumable.Energy, 0);
        return button;

        static BigButton Button(string text, Action tap) => new(Text.Misc(text), tap)
        {
            Name = "play", soundOnClick = AudioType.Play_button,
        };
    }

    /// <summary>A streak that leaving would have broken is first seen to stand again.</summary>
    private Steps GoOn()
    {
        Touchable = false;
        using var haste = new Haste(this);
        if (StakesRow.Restore(this)) yield return Wait.Seconds(.6f);
        Close();
    }

    /// <summary>A new attempt at the level, if the energy suffices.</summary>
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
        Flights.Instance.Spend(Consumable.Energy, playButton, () =>
        {
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            Close(true);
        });
    }

    private void Quit()
    {
        InputBlockerController.BlockInput("gamePausePop");
        if (!isFailedLevel)                             // a failed level has recorded its loss
        {
            EventsManager.Get<RaceEventController>().QuitLevel();
            Game.SubmitEloLoss();
            Game.LevelQuit();
            TileManager.OnLevelQuitEvent.Raise(false);
        }
        GoToLevelSelect();
        Close(true);
    }

    private static void GoToLevelSelect() => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
}
