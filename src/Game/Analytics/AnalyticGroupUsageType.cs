namespace Zimoweave;

/// <summary>How an event joins the group of events that belong to one action of the player.</summary>
public enum AnalyticGroupUsageType { None = 0, CreateNewGroup = 1, UseCurrentGroup = 2, CloseGroupAfterEvent = 3 }

/// <summary>The receivers of an event: the game's own collector, the analytics tracker, or both.</summary>
[Flags]
public enum AnalyticSinks { Collector = 1, Tracker = 2, Both = Collector | Tracker }
