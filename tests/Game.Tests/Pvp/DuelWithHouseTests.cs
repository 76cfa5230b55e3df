/// <summary>A duel against the house, from the map's button to the tower, as a player sees it.</summary>
public sealed class DuelWithHouseTests : EventTest
{
    private const int Level = 60;

    private static ZimoClashEventController Duels => Event<ZimoClashEventController>();

    private void Begin()
    {
        // The map is cleared after the announcement, so that popups it brings are gone before the
        // first tap.
        StartOnMap(Level);
        Player.Settings.onboardingCompleted = true;
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        Announce(EventName.ZimoClash, Config(1, 100, new { resetStreakCost = new[] { 20 } }));
        PopupManager.Instance.HideAllPopups();                  // nothing else wants to be seen
        Game.ClearMapInteractions();
        Game.mapState = SelectLevelState.Player;
        Host.Run(1);
    }

    private T Popup<T>() where T : PopupBase
    {
        // A popup that is still moving doesn't count yet. The type's name is the message if it
        // hasn't settled within 20 seconds.
        Assert.True(Host.RunUntil(() => App.Root.Find<T>() is { popuper.IsTransitioning: false }, 20), typeof(T).Name);
        return App.Root.Find<T>()!;
    }

    private void Tap(PopupBase on, string button)
    {
        // Being shown is not enough: input must also reach the button's center, so a button that
        // is covered is waited for. The button's name is the failure message.
        Assert.True(Host.RunUntil(() =>
            on.Find<Button>(button) is { Shown: true } it && App.Input.Reaches(it, it.Center), 20), button);
        Host.Tap(on.Find<Button>(button)!);
    }

    [Fact]
    public void From_the_map_to_the_first_tower()
    {
        Begin();
        Host.Tap(App.Root.Find<EventButton>("ZimoClash")!);
        Tap(Popup<ZimoClashEventPopup>(), "play");
        Popup<ZimoClashMatchLobbyPopup>();
        Assert.True(Host.RunUntil(() => ZimoClashMatch.Instance is { IsMatchInProgress: true }, 30));
        // The finger plays until there is any result. Whether it is a win, with more points than
        // the house, is checked separately below.
        Assert.True(new DuelFinger(Host).Play(() => ZimoClashMatch.Instance!.MatchResult != MatchResult.None));
        var match = ZimoClashMatch.Instance!;
        Assert.Equal((MatchResult.Win, true), (match.MatchResult, match.MyScore > match.OpponentScore));
    }
}
