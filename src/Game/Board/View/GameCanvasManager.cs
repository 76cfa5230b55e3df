/*
 * Holds the cross button and the booster menu in one column and passes on calls that enable single
 * buttons. The cross button handles this itself; for the pause and booster buttons, only Touchable
 * is set here.
 */
namespace Zimoweave;

/// <summary>What the thumb needs below the board, and the one door to the buttons of a level for tutorials and matches.</summary>
public sealed class GameCanvasManager : SceneObjectSingleton<GameCanvasManager>
{
    public CrossButtonHelper CrossButtonHelper { get; } = new();
    public BoosterMenuUi BoosterMenuUi { get; }
    /// <summary>
    /// Null until other code assigns it. An EnablePauseMenuButton call before that is lost, not
    /// applied later.
    /// </summary>
    public ZimoButton? pauseMenuButton;

    public GameCanvasManager()
    {
        Layout = Layout.Column(40);
        // The assignment inside the list makes the property and the child the same object.
        Children = [CrossButtonHelper, BoosterMenuUi = new BoosterMenuUi()];
    }

    public void ShowCrossButtonForTutorial()
    {
        CrossButtonHelper.Active = true;
        CrossButtonHelper.ActivateForTutorial();
    }

    public void EnableCrossButton(bool enabled) => CrossButtonHelper.ToggleButtonEnabled(enabled);
    public void EnablePauseMenuButton(bool enabled) => pauseMenuButton?.Touchable = enabled;
    public void EnableShovelBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterShovel, enabled);
    public void EnableRocketBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterRocket, enabled);
    public void EnablePaintBoosterButton(bool enabled) => EnableBoosterButton(Consumable.BoosterPaint, enabled);

    /// <summary>
    /// If GetBoosterButton returns null, nothing happens and the setting isn't remembered.
    /// </summary>
    private void EnableBoosterButton(Consumable booster, bool enabled) => BoosterMenuUi.GetBoosterButton(booster)?.Touchable = enabled;
}
