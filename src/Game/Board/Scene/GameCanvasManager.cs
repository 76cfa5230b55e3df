namespace Zimoweave;

/// <summary>
/// What the thumb needs below the board, and the one door to the buttons of a level for tutorials and matches.
/// </summary>
public sealed class GameCanvasManager : SceneObjectSingleton<GameCanvasManager>
{
    private static readonly Layout column = Layout.Column(40), row = Layout.Row(60),
        upright = Layout.Column(64);                            // a "Free" hangs over each, a number below it

    public CrossButtonHelper CrossButtonHelper { get; } = new();
    public BoosterMenuUi BoosterMenuUi { get; }
    public ZimoButton? pauseMenuButton, skipTutButton;

    /// <summary>None while a board is played without a screen.</summary>
    public static GameCanvasManager? Current => App.Current.Root.Find<GameCanvasManager>();

    public GameCanvasManager()
    {
        Layout = column;
        Children = [CrossButtonHelper, BoosterMenuUi = new BoosterMenuUi()];
        if (!Game.IsTutorial) return;
        foreach (var button in BoosterMenuUi.Children.Append(CrossButtonHelper)) button.Opacity = 0;
    }

    /// <summary>A lesson made of actions begins with the switch, and brings the boosters itself.</summary>
    public void BeginWithSwitch()
    {
        EnableCrossButton(true);
        EnableBoosterButtons(true);
        TutorialObjectIdentifier.Show(UiType.Boosters, false);
    }

    public void Align(bool inOneRow) => Arrange(inOneRow ? row : column, BoosterMenuUi.Lying, isNarrow: false);
    /// <summary>Beside the board, all in one column.</summary>
    public void StandUpright(bool isNarrow = false) => Arrange(column, upright, isNarrow);

    private void Arrange(Layout all, Layout boosters, bool isNarrow) =>
        (Layout, BoosterMenuUi.Layout, CrossButtonHelper.IsUpright) = (all, boosters, isNarrow);

    public void ShowCrossButtonForTutorial()
    {
        CrossButtonHelper.Active = true;
        CrossButtonHelper.ActivateForTutorial();
    }

    /// <summary>
    /// Shown while a lesson that may be skipped stands before the level. The level's number makes room for it.
    /// </summary>
    public void SetSkipTutorialButton(Tutorial? tutorial)
    {
        bool isShown = Game.IsTutorial && tutorial is { isSkipable: true };
        skipTutButton?.Active = isShown;
        TutorialObjectIdentifier.Show(UiType.LevelNumber, !isShown);
        skipTutButton?.SetOnClickEvent(() =>
        {
            if (tutorial!.Override) SkipConfirmationMessage.ShowMessageConfirmation();
            else tutorial.SkipTutorial();
        });
    }

    public void EnableCrossButton(bool enabled) => Enable(CrossButtonHelper, enabled);
    /// <summary>While a lesson takes it away it is still seen, as one that doesn't answer.</summary>
    public void EnablePauseMenuButton(bool enabled) => Enable(pauseMenuButton, enabled, .5f);
    public void EnableShovelBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterShovel, enabled);
    public void EnableRocketBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterRocket, enabled);
    public void EnablePaintBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterPaint, enabled);

    public void EnableBoosterButtons(bool enabled)
    {
        foreach (var booster in TileManager.Boosters) EnableBoosterButton(booster, enabled);
    }

    private void EnableBoosterButton(Consumable booster, bool enabled) =>
        Enable(BoosterMenuUi.GetBoosterButton(booster), enabled);

    /// <summary>On a lesson's own board a button appears when its time comes.</summary>
    private static void Enable(Node? button, bool enabled) => Enable(button, enabled, Game.IsTutorial ? 0 : .5f);

    private static void Enable(Node? button, bool enabled, float faint)
    {
        button?.Touchable = enabled;
        button?.FadeTo(enabled ? 1 : faint);
    }
}
