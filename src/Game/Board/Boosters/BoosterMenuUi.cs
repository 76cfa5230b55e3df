namespace Zimoweave;

/// <summary>The bar with a button for each booster.</summary>
public sealed class BoosterMenuUi : Node
{
    public static readonly Layout RowLayout = Layout.Row(56);
    private const float SecondsUntilReminder = 7;

    private readonly BoosterButton[] buttons;
    private float idleSeconds;
    private bool remindsOfMostOwned;

    /// <summary>Raised when another screen has changed how many boosters the player has.</summary>
    public static Signal<Consumable> RefreshBoosterUi => Events<BoosterMenuUi>.Get<Signal<Consumable>>();

    private static TileManager? Board => Game.tileManager;

    public BoosterMenuUi()
    {
        Layout = RowLayout;
        buttons = [.. TileManager.Boosters.Select(booster => new BoosterButton(booster, ToggleBooster))];
        Children = [.. buttons, new TutorialObjectIdentifier(UiType.Boosters)];
    }

    private static void ToggleBooster(Consumable booster) => Board?.ActivateBooster(booster);

    /// <summary>
    /// Handles a number key like a click on the button, but deselects another booster first. An offer that opens this
    /// way counts as one that opened by itself, because players who use keys haven't looked at the price yet.
    /// </summary>
    public void PressButton(int index)
    {
        var button = buttons[index];
        if (!button.IsSelected) Board?.DeselectBooster();
        if (button.IsEnabled && App.Current.Input.Reaches(button, button.Center)) button.OnTap?.Invoke();
    }

    protected override void OnEnter()
    {
        Listen(TileManager.BoosterActivated, ShowSelected);
        Listen(TileManager.BoosterStarted, (_, _) => ShowSelected(Consumable.None));
        Listen(TileManager.BoosterUsed, _ => RefreshUi());
        Listen(RefreshBoosterUi, _ => RefreshUi());
        Listen(GameManager.OnConsumableAdded, (_, _) => RefreshUi());
        Listen(GameManager.OnConsumableSpent, (_, _) => RefreshUi());
        Listen(TileManager.OnIngameTutorialFinished, RefreshUi);
        Listen(PlayerInputManager.OnMouseReleased, () => idleSeconds = 0);
    }

    public BoosterButton? GetBoosterButton(Consumable booster) =>
        buttons.FirstOrDefault(button => button.boosterType == booster);

    /// <summary>
    /// Updates the buttons, except after the end of a level: boosters won with the level are shown only when their box
    /// opens.
    /// </summary>
    private void RefreshUi()
    {
        if (Board?.IsInPlay == false) return;
        foreach (var button in buttons) button.RefreshAmount();
    }

    private void ShowSelected(Consumable booster)
    {
        foreach (var button in buttons)
        {
            button.SetSelected(button.boosterType == booster);
            if (booster != Consumable.None) button.LeaveLight();  // the darkness stays, so only one button is bright
        }
    }

    protected override bool HasAmbientAnimation => true;

    /// <summary>
    /// After 7 seconds without a move, shakes the icons of all boosters; the next time, only that of the booster of
    /// which the player has most.
    /// </summary>
    protected override void Update(float delta)
    {
        idleSeconds += delta;
        if (idleSeconds < SecondsUntilReminder || Board is not { boosterActive: false } || App.Current.IsAsleep) return;
        idleSeconds = 0;
        var unlocked = buttons.Where(button => !button.IsLocked).ToArray();
        if (remindsOfMostOwned && unlocked.MaxBy(button => button.AmountOwned) is { } mostOwned)
        {
            unlocked = [mostOwned];
            DebugLogger.LogError(LoggingTopic.GamePlay, "highest amount of boosters is: " + mostOwned.Name);
        }
        foreach (var button in unlocked) button.Icon.Shake(.7f, angle: .16f);
        remindsOfMostOwned = !remindsOfMostOwned;
    }
}
