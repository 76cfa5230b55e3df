/*
 * Stops the music and lets the player continue or give up. The offer button and the ad both go
 * through ContinueOffer, but the popup itself waits for OnGameRewind, which starts GiveLife; that
 * hands over the life and closes. Giving up leads through Decline, and the back button straight to
 * GoToReplayPopup, which ends the game in the way its mode needs.
 */
namespace Zimoweave;

/// <summary>
/// The last life is gone. Zimo is sorry, sees how little is missing, and points at it. Whatever pays for the next life, the
/// heart mends and flies back, and the level goes on; the other way leads to its end.
/// </summary>
public sealed class LevelFailedPopup : PopupBase<LevelFailedParam>
{
    private readonly ContinueOffer offer = new("outOfLives");
    private readonly Zimo zimo = new(360, Pose.Sorry) { Anchor = Place.BottomLeft, Offset = new(-36, 44) };
    /// <summary>
    /// Holds only the offer button, so that OnFocus can replace it without touching the rest of the
    /// card. Null until Build has run.
    /// </summary>
    private Node slot = null!;

    private static GameManager Game => GameManager.Instance;

    public LevelFailedPopup() => canBeClosed = false;

    protected override Node Build()
    {
        AudioManager.Instance.StopMusic();
        AudioManager.Instance.PlaySound(Game.IsEndlessMode ? AudioType.NonStopZimo_EndLevelFail : AudioType.GAMEPLAY_EndLevelFail);
        Listen(GameManager.OnGameRewind, _ => Start(GiveLife()));
        var picture = new NearlyDonePicture(Game.CurrentModel!, Game.tileManager);
        var stakes = new StakesRow();
        return new PopupCard(Text.Misc(picture.IsNearlyDone ? "so_close" : "out_of_lives"), closes: false)
        {
            Ribbon = { Tone = Tone.Red },
            Layout = Layout.Column(30), Padding = new(60, 130, 60, 50), Offset = new(0, 40),
            Children =
            [
                new Node { Width = Length.Fill, Height = 500, Children = [new Framed(480, picture) { Offset = new(70, 0) }, zimo] },
                new Label(Text.Misc("cells_left", ("count", Palette.Strong(picture.Left.ToString())))) { FontSize = 64, Weight = 800 },
                .. When(!stakes.IsEmpty, () => new Label(Text.Misc("you_would_lose")) { FontSize = 46, Color = Palette.Soft }),
                .. When(!stakes.IsEmpty, () => stakes),
                slot = new Node { Children = [offer.Button()] },
                .. When(MayWatch, () => new AdButton(FreeLife, "level_failed_popup", () => offer.GoOn("ad", 0))),
                new QuietButton(Text.Misc("give_up"), Decline),
            ],
        };
    }

    private static AdFreeLife? FreeLife => AdsController.Instance.GetAdPlacement<AdFreeLife>();

    /// <summary>
    /// The ad is offered only while the level has no rewind yet. If AdForExtraLifeKilled is set,
    /// one paid extra life rules it out as well. ChanceCheck stands last, so it is asked only when
    /// everything else allows the ad.
    /// </summary>
    private static bool MayWatch => FreeLife is { } ad && ad.CanBeShown(Game.gameID) && Game.GetLevelRewindAmount() < 1
        && !(ConfigVariables.AdForExtraLifeKilled && Game.levelStats.extraLivesPaid > 0) && ad.ChanceCheck();

    protected override void OnShow() => Start(TakeHeart());

    /// <summary>
    /// Only the pose changes here: after 2.2 seconds Zimo goes from Sorry to Point.
    /// </summary>
    private Steps TakeHeart()
    {
        yield return Wait.Seconds(2.2f);
        zimo.Take(Pose.Point);
    }

    /// <summary>The player may have been to the shop.</summary>
    protected override void OnFocus()
    {
        // Before Build has set the slot there is no button to replace.
        if (slot == null) return;
        // ToArray copies the children first, because removing them would change the list during
        // the loop.
        foreach (var old in slot.Children.ToArray()) old.Remove();
        slot.Add(offer.Button());
    }

    /// <summary>The heart mends and flies to its place; then the board is free again.</summary>
    private Steps GiveLife()
    {
        // Lasts until the method ends, so no button can be tapped while the heart is on its way.
        using var quiet = BlockInput("a life comes back");
        zimo.Take(Pose.Cheer);
        var heart = Add(new Icon("red-heart", 300) { Scale = 0 });
        yield return heart.Tween(.35f, t => heart.Scale = t, Ease.Back(2.2f));
        yield return Wait.Seconds(.15f);
        bool landed = false;
        // The heart is only made invisible, not removed, because the flight is still given it.
        heart.Opacity = 0;
        Flights.Instance.Send(Consumable.Life, heart, Param.heartTarget, () => landed = true);
        // The callback of the flight sets landed. The life is handed over only after that, and the
        // popup closes last.
        yield return Wait.Until(() => landed);
        Param.onGetLifeAction?.Invoke();
        Close(true);
    }

    public override void BackButtonClose() => GoToReplayPopup();

    /// <summary>
    /// In a timed level the game isn't ended here: TimedLevelQuit is queued and this popup closes.
    /// In other levels giving up does the same as the back button.
    /// </summary>
    private void Decline()
    {
        if (!Param.isTimedLevel) { GoToReplayPopup(); return; }
        PopupManager.Instance.ShowPopupLater(PopupType.TimedLevelQuit, false);
        Close(true);
    }

    /// <summary>The level is lost: play it again, or leave.</summary>
    private void GoToReplayPopup()
    {
        // Written before the branches, so the reason is already recorded when any of them calls
        // EndGame.
        Game.levelStats.failReason = "life";
        if (Game.IsEndlessMode)
        {
            PopupManager.Instance.DisableBackButton(5);
            PopupManager.Instance.ShowPopupLater(PopupType.EndlessGameLevelEndScreen);
            Game.EndGame(false);
        }
        else if (Game.levelStats.IsMode(GameMode.Timed))
        {
            // The scene change is passed to EndGame as a callback instead of being started here.
            Game.EndGame(false, () => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect));
        }
        else
        {
            Game.EndGame(false);
            // If RegisterFailedLevel returns true, ShowReplayQuitPopup is handed to the ad call as
            // its callback; otherwise it runs at once.
            if (AdsController.Instance.RegisterFailedLevel()) AdsController.Instance.TryShowInterstitialWithAdBreak(ShowReplayQuitPopup);
            else ShowReplayQuitPopup();
        }
        Close(true);
    }

    private static void ShowReplayQuitPopup() => PopupManager.Instance.ShowPopupLater(PopupType.GamePause,
        new GamePauseParam(openedFromLevelFailed: true), popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, "ReplayQuit"));
}
