using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The developer's switches. All of them read "off" unless the game was started with --debug.</summary>
public sealed class DebugSettings
{
    public bool isDebugActive, skipTutorials, skipAds;
    /// <summary>True if the server runs on the developer's own machine.</summary>
    public bool isLocalhost;
    /// <summary>True if <see cref="AutomationAutoPlayer"/> also touches the board.</summary>
    public bool isAutoplayerTouch;
    /// <summary>True if the board marks the cells that must be filled.</summary>
    public bool brainDeadMode;
    /// <summary>Topics whose lines are printed.</summary>
    public List<LoggingTopic> enabledTopics = [];
    /// <summary>Live events that are switched on or off by name.</summary>
    public Dictionary<string, bool> enabledEvents = [];
    /// <summary>Added to the shared clock while debugging is active.</summary>
    public int dateOffsetDays, dateOffsetHours, dateOffsetMinutes;

    /// <summary>True if the game was started with --debug. Without that, all switches are off.</summary>
    [JsonIgnore] public bool Unlocked { get; set; }

    [JsonIgnore] public bool IsDebugActive { get => Unlocked && isDebugActive; set => isDebugActive = value; }
    [JsonIgnore] public bool IsLocalhost { get => Unlocked && isLocalhost; set => isLocalhost = value; }
    [JsonIgnore] public bool SkipTutorials { get => Unlocked && skipTutorials; set => skipTutorials = value; }
    [JsonIgnore] public bool SkipAds { get => Unlocked && skipAds; set => skipAds = value; }
    [JsonIgnore]
    public bool IsAutoplayerTouch { get => Unlocked && isAutoplayerTouch; set => isAutoplayerTouch = value; }
    [JsonIgnore] public bool BrainDeadMode { get => Unlocked && brainDeadMode; set => brainDeadMode = value; }
}
