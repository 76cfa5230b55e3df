using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Energy: levels cost it, and it comes back with time.</summary>
public sealed partial class CurrenciesSave
{
    /// <summary>When the current period of the energy clock began, in seconds of the device's local time.</summary>
    public long lastTimeEnergyReceived;
    /// <summary>The time until which levels cost less energy, in ticks of UTC. 0 if they never did.</summary>
    public long energyReduceExpiration;
    /// <summary>True once the game has loaded. Energy comes back only from then on.</summary>
    [JsonIgnore] public bool InitializedEnergy;

    private static int MaximumEnergy => ConfigVariables.GetMaximumCurrency(Consumable.Energy);

    [JsonIgnore] public DateTime LastTimeEnergyReceived => Util.GetDateLocalFromTimestamp(lastTimeEnergyReceived);
    private double SecondsOnEnergyClock => (Util.DateNow - LastTimeEnergyReceived).TotalSeconds;

    /// <summary>The current energy, including what has just come back.</summary>
    public int EnergyLevel
    {
        get
        {
            if (InitializedEnergy) UpdateEnergyByTime();
            return Get(Consumable.Energy);
        }
    }

    public bool IsEnergyFull => EnergyLevel >= MaximumEnergy;

    /// <summary>True if there is enough energy for the next level.</summary>
    public bool HaveEnergy => Game.IsEnergyOnHold || EnergyLevel >= Game.GetLevelCost();

    /// <summary>Called once when the game has loaded, and again after the wallet was replaced.</summary>
    public void InitializeEnergy()
    {
        if (InitializedEnergy) return;
        InitializedEnergy = true;
        UpdateEnergyByTime();
        CheckEnergyReduceTimer();
        AppFocusManager.Instance.Listen(AppFocusManager.Instance.onAppFocusBack, OnFocusBack);
    }

    // Player.Currencies, because this wallet may have been replaced by then.
    private static void OnFocusBack() => Player.Currencies.CheckEnergyReduceTimer();

    /// <summary>
    /// Adds the energy that has come back in complete periods, and restarts the clock. The part of a period that is
    /// left over is lost.
    /// </summary>
    public void UpdateEnergyByTime()
    {
        double elapsed = SecondsOnEnergyClock;
        if (elapsed < 0) RestartEnergyClock();  // the device's clock was set back
        if (elapsed <= ConfigVariables.EnergyPeriod) return;
        RestartEnergyClock();
        if (Game.IsEnergyOnHold)
        {
            Save();
            return;
        }
        long gain = (long)elapsed / ConfigVariables.EnergyPeriod * ConfigVariables.EnergyPerPeriod;
        AddEnergy((int)Math.Min(gain, MaximumEnergy - Get(Consumable.Energy)), "time", "X");
    }

    private static long EnergyClockNow => Util.GetTimestampFromDateLocal(Util.DateNow);
    private void RestartEnergyClock() => lastTimeEnergyReceived = EnergyClockNow;

    private void AddEnergy(int amount, string reason, string location)
    {
        if (amount < 1) return;
        Increase(Consumable.Energy, amount, reason, location);
        EnergyUiIndicator.UpdateEnergyUi.Raise();
        Save();
    }

    /// <summary>
    /// Returns the time until the energy is full, in whole seconds. 0 if it is full, or if some energy is due now.
    /// </summary>
    public float GetTimeUntilFullEnergy() => MathF.Ceiling(GetTimeUntilEnergy(MaximumEnergy));

    /// <summary>
    /// Returns the time until there is this much energy, in seconds. 0 if there is, or if some energy is due now.
    /// </summary>
    public float GetTimeUntilEnergy(int targetEnergy)
    {
        int period = ConfigVariables.EnergyPeriod;
        double elapsed = SecondsOnEnergyClock;
        if (elapsed >= period || EnergyLevel >= targetEnergy) return 0;
        int periodsAfterThis = (targetEnergy - EnergyLevel - 1) / ConfigVariables.EnergyPerPeriod;
        return (float)(period * (periodsAfterThis + 1) - elapsed);
    }

    // ---- levels that cost less for a while
    public bool IsReducedEnergyUnlocked => Game.currentLevel + 1 >= ConfigVariables.EnergyReduceUnlock;
    public bool IsReducedEnergy => Util.DateUtcNow.Ticks < energyReduceExpiration;
    public DateTime GetReducedEnergyTimerExpireDate() => new(energyReduceExpiration, DateTimeKind.Utc);

    /// <summary>
    /// Returns how much of the time with cheaper levels is left: 1 when it has just begun, 0 at its end.
    /// </summary>
    public double GetReducedEnergyPercentage() =>
        (GetReducedEnergyTimerExpireDate() - Util.DateUtcNow).TotalMinutes / ConfigVariables.EnergyAdReduceDuration;

    /// <summary>
    /// Makes levels cost less for this many minutes from now. The very first time, the energy is filled up as well.
    /// </summary>
    public void SetEnergyReduceExpiration(int minutes)
    {
        if (energyReduceExpiration == 0)
            AddEnergy(MaximumEnergy - EnergyLevel, "reward_energy_ad_bonus_refill", "levelPlayPopup");
        energyReduceExpiration = Util.DateUtcNow.AddMinutes(minutes).Ticks;
        Save();
    }

    /// <summary>
    /// Shortens the time with cheaper levels if the device's clock was set back while the game was in the background.
    /// That would otherwise make the time longer.
    /// </summary>
    public void CheckEnergyReduceTimer()
    {
        var clockChange = AppFocusManager.GetLastTimeUtcOnFocusLost() - Util.DateUtcNow;
        if (clockChange <= TimeSpan.Zero) return;
        energyReduceExpiration = Math.Max(0, energyReduceExpiration - clockChange.Ticks);
        Save();
    }
}
