using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Energy is spent to play a level and comes back with time.</summary>
public sealed partial class CurrenciesSave
{
    /// <summary>When the energy clock last started: seconds on the player's local clock.</summary>
    public long lastTimeEnergyReceived;
    /// <summary>Until when levels cost less energy, in ticks of UTC; 0 if they never did.</summary>
    public long energyReduceExpiration;
    /// <summary>Energy comes back; not before the game has loaded.</summary>
    [JsonIgnore] public bool InitializedEnergy;

    private static int MaximumEnergy => ConfigVariables.GetMaximumCurrency(Consumable.Energy);

    [JsonIgnore] public DateTime LastTimeEnergyReceived => Util.GetDateLocalFromTimestamp(lastTimeEnergyReceived);
    private double SecondsOnEnergyClock => (Util.DateNow - LastTimeEnergyReceived).TotalSeconds;

    /// <summary>The energy now, with what has come back.</summary>
    public int EnergyLevel
    {
        get
        {
            if (InitializedEnergy) UpdateEnergyByTime();
            return Get(Consumable.Energy);
        }
    }

    public bool IsEnergyFull => EnergyLevel >= MaximumEnergy;

    /// <summary>Is there enough for the next level?</summary>
    public bool HaveEnergy =>
        Game.IsEnergyOnHold || EnergyLevel >= Game.GetLevelCost();

    /// <summary>Once, when the game has loaded. To be called again after the wallet was replaced.</summary>
    public void InitializeEnergy()
    {
        if (InitializedEnergy) return;
        InitializedEnergy = true;
        UpdateEnergyByTime();
        CheckEnergyReduceTimer();
        AppFocusManager.Instance.Listen(AppFocusManager.Instance.onAppFocusBack, OnFocusBack);
    }

    // This wallet may have been replaced by then.
    private static void OnFocusBack() => Player.Currencies.CheckEnergyReduceTimer();

    /// <summary>Adds what came back in whole periods.</summary>
    public void UpdateEnergyByTime()
    {
        double elapsed = SecondsOnEnergyClock;
        if (elapsed < 0) RestartEnergyClock();          // the device's clock was set back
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

    /// <summary>Whole seconds; 0 when it is full, or when some is due.</summary>
    public float GetTimeUntilFullEnergy() => MathF.Ceiling(GetTimeUntilEnergy(MaximumEnergy));

    /// <summary>Seconds until there is so much; 0 when there is, or when some is due.</summary>
    public float GetTimeUntilEnergy(int wanted)
    {
        int period = ConfigVariables.EnergyPeriod;
        double elapsed = SecondsOnEnergyClock;
        if (elapsed >= period || EnergyLevel >= wanted) return 0;
        int periodsAfterThis = Math.Max(0, (wanted - EnergyLevel) / ConfigVariables.EnergyPerPeriod - 1);
        return (float)(period * (periodsAfterThis + 1) - elapsed);
    }

    // ---- levels that cost less for a while
    public bool IsReducedEnergyUnlocked => Game.currentLevel + 1 >= ConfigVariables.EnergyReduceUnlock;
    public bool IsReducedEnergy => Util.DateUtcNow.Ticks < energyReduceExpiration;
    public DateTime GetReducedEnergyTimerExpireDate() => new(energyReduceExpiration, DateTimeKind.Utc);

    /// <summary>How much of the time is left: 1 when it has just begun.</summary>
    public double GetReducedEnergyPercentage() =>
        (GetReducedEnergyTimerExpireDate() - Util.DateUtcNow).TotalMinutes / ConfigVariables.EnergyAdReduceDuration;

    /// <summary>
    /// Levels cost less for so many minutes from now. The very first time, the energy is filled up as well.
    /// </summary>
    public void SetEnergyReduceExpiration(int minutes)
    {
        if (energyReduceExpiration == 0)
            AddEnergy(MaximumEnergy - EnergyLevel, "reward_energy_ad_bonus_refill", "levelPlayPopup");
        energyReduceExpiration = Util.DateUtcNow.AddMinutes(minutes).Ticks;
        Save();
    }

    /// <summary>A clock that was set back while the game was away makes the time no longer.</summary>
    public void CheckEnergyReduceTimer()
    {
        var away = AppFocusManager.GetLastTimeUtcOnFocusLost() - Util.DateUtcNow;
        if (away <= TimeSpan.Zero) return;
        energyReduceExpiration = Math.Max(0, energyReduceExpiration - away.Ticks);
        Save();
    }
}
