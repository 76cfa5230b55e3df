namespace Zimoweave;

/// <summary>
/// The switch and the boosters near the board. Tutorials and duels reach all buttons of a level through this class.
/// </summary>
public sealed class GameCanvasManager : SceneObjectSingleton<GameCanvasManager>
{
    private static readonly Layout column = Layout.Column(40), row = Layout.Row(60);
    /// <summary>Leaves space for "Free" above each booster and a number below it.</summary>
    private static readonly Layout boosterColumn = Layout.Column(64);

    public CrossButtonHelper CrossButtonHelper { get; } = new();
    public BoosterMenuUi BoosterMenuUi { get; }
    public ZimoButton? pauseMenuButton, skipTutButton;

    /// <summary>Null while a board runs without a screen.</summary>
    public static GameCanvasManager? Current => App.Current.Root.Find<GameCanvasManager>();

    public GameCanvasManager()
    {
        Layout = column;
        Children = [CrossButtonHelper, BoosterMenuUi = new BoosterMenuUi()];
        if (!Game.IsTutorial) return;
        foreach (var button in BoosterMenuUi.Children.Append(CrossButtonHelper)) button.Opacity = 0;
    }

    /// <summary>
    /// Shows the switch at the beginning of a tutorial that consists of actions. Such a tutorial shows the boosters
    /// itself.
    /// </summary>
    public void ShowSwitchOnly()
    {
        EnableCrossButton(true);
        EnableBoosterButtons(true);
        TutorialObjectIdentifier.Show(UiType.Boosters, false);
    }

    public void PlaceBelowBoard(bool inOneRow) =>
        Arrange(inOneRow ? row : column, BoosterMenuUi.RowLayout, isNarrow: false);
    /// <summary>Places everything in one column beside the board.</summary>
    public void PlaceBesideBoard(bool isNarrow = false) => Arrange(column, boosterColumn, isNarrow);

    private void Arrange(Layout layout, Layout boosterLayout, bool isNarrow)
    {
        Layout = layout;
        BoosterMenuUi.Layout = boosterLayout;
        CrossButtonHelper.IsUpright = isNarrow;
    }

    public void ShowCrossButtonForTutorial()
    {
        CrossButtonHelper.Active = true;
        CrossButtonHelper.ActivateForTutorial();
    }

    /// <summary>
    /// Shows the skip button while the current tutorial can be skipped. It takes the place of the level's number.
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
    /// <summary>
    /// Enables or disables the pause button. While a tutorial disables it, the button stays visible but faint.
    /// </summary>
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

    /// <summary>
    /// Enables or disables a button. On a tutorial's own board, a button is invisible until it is enabled.
    /// </summary>
    private static void Enable(Node? button, bool enabled) => Enable(button, enabled, Game.IsTutorial ? 0 : .5f);

    private static void Enable(Node? button, bool enabled, float faint)
    {
        button?.Touchable = enabled;
        button?.FadeTo(enabled ? 1 : faint);
    }
}
