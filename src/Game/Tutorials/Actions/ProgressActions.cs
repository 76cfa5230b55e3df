namespace Zimoweave;

/// <summary>Counts the tutorial as a level of the campaign.</summary>
public sealed class CountAsProgress : InvokableTutorialActionBase
{
    /// <summary>The number of the level, counted from 1.</summary>
    public int level;
    /// <summary>True if the action ends its step.</summary>
    public bool moveToNextStep = true;

    private bool levelPlayedSend, isCounted;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (!Tutorial.IsReplay)
        {
            SendLevelPlayedEvent(isSkipped: false);
            isCounted = Game.CountTutorial(level);
        }
        if (moveToNextStep) SetMoveToNextStep?.Invoke();
    }

    private void SendLevelPlayedEvent(bool isSkipped)
    {
        Game.levelStats.passed = true;
        Game.levelStats.replay = false;
        Game.levelStats.levelNumber = level;
        Game.levelStats.gameMode = GameMode.Tutorial;
        new LevelPlayedEvent(Game.levelStats, tutorialSkipped: isSkipped).Send();
        levelPlayedSend = true;
        Game.levelStats = new LevelStats { levelNumber = level };
    }

    public override Steps InvokeOut()
    {
        ScheduleMapInteractions();
        yield return null;
    }

    private void ScheduleMapInteractions()
    {
        if (isCounted) Game.CheckForMapInteraction(level, isPassed: true);
        isCounted = false;
    }

    /// <summary>Reports the level as skipped, if the player has left the tutorial before this action.</summary>
    public override void OnObjectDestructionCleanup()
    {
        ScheduleMapInteractions();
        if (levelPlayedSend || Tutorial.IsReplay || Game.currentLevel + 1 != level) return;
        SendLevelPlayedEvent(isSkipped: true);
    }
}

/// <summary>Moves the player on to a later level of the campaign.</summary>
public sealed class OverideLevelProgressTutorialAction : InvokableTutorialActionBase
{
    /// <summary>The level to be played next.</summary>
    public int maxLevel;
    /// <summary>True if the action ends its step.</summary>
    public bool moveToNextStep = true;

    private bool isCounted;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        isCounted = !Tutorial.IsReplay && Game.CountTutorial(maxLevel - 1);
        if (moveToNextStep) SetMoveToNextStep?.Invoke();
    }

    public override Steps InvokeOut()
    {
        if (isCounted) Game.CheckForMapInteraction(maxLevel - 1, isPassed: true);
        isCounted = false;
        yield return null;
    }
}

/// <summary>
/// Takes energy for the tutorial, if the player has enough for a level, or sets the energy to a value.
/// </summary>
public sealed class DecrementEnergytutorialAction : InvokableTutorialActionBase
{
    /// <summary>The energy to take, and the new amount of energy. 0 leaves the energy as it is.</summary>
    public int energyCost, setEnergyTo;

    protected override void Begin(Action? SetMoveToNextStep)
    {
        if (Tutorial.IsReplay) return;
        var currencies = Player.Currencies;
        if (energyCost > 0 && currencies.EnergyLevel >= Math.Max(energyCost, Game.GetLevelCost()))
        {
            currencies.Decrease(Consumable.Energy, energyCost, "tutorial_step", "tutorial");
            Player.AddStat(Consumable.Energy, energyCost);
        }
        if (setEnergyTo > 0) currencies.Set(Consumable.Energy, setEnergyTo);
    }
}
