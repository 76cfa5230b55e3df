namespace Zimoweave;

/// <summary>
/// Asks whether the player really wants to give up. Shows what would be lost, the offer to continue, another try, and
/// the way to the map. The loss is recorded only once.
/// </summary>
public sealed class LevelFailedConfirmPopup()
    : LostLifePopup(new ContinueOffer("areYouSure", hasHelp: false))
{
    private BigButton retryButton = null!;

    protected override Node Build()
    {
        var stakes = new StakesRow();
        retryButton = new BigButton(Text.Misc("replay"), OnRetryButtonPressed) { Width = 700, Tone = Tone.Green };
        retryButton.Add(new ButtonCornerWidget());
        return new PopupCard(Text.Misc("are_you_sure"), closes: false)
        {
            Ribbon = { Tone = Tone.Red },
            VerticalMargin = 230, Offset = new(0, 56),  // below the energy timer
            Children =
            [
                MakeHeartPicture("red-heart"),
                .. When(!stakes.IsEmpty, () => new Label(Text.Misc("you_would_lose")) { FontSize = 50 }),
                .. When(!stakes.IsEmpty, () => stakes),
                MakeContinueButton(),
                retryButton,
                new QuietButton(Text.Misc("to_the_map"), Decline) { Name = "quit" },
            ],
        };
    }

    private void OnRetryButtonPressed()
    {
        AudioManager.Instance.PlaySound(AudioType.Play_button);
        if (!Player.Currencies.HaveEnergy)
        {
            Game.ShowNoEnergyInScene = true;
            Decline();
            return;
        }
        int level = Game.levelStats.levelNumber - 1;
        retryButton.IsEnabled = false;
        Game.EndGame(false, () =>
        {
            Game.StartLevel(level);
            WalletFlights.Instance.Spend(Consumable.Energy, retryButton, () =>
            {
                ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
                Close(true);
            });
        });
    }

    protected override void GiveUp() => Game.LeaveLostLevel(() => TileManager.OnLevelQuitEvent.Raise(false));
}
