namespace Zimoweave;

/// <summary>How an event joins the group of events that belong to one action of the player.</summary>
public enum AnalyticGroupUsageType { None = 0, CreateNewGroup = 1, UseCurrentGroup = 2, CloseGroupAfterEvent = 3 }

/// <summary>Who is to hear of an event: the collector of our own, the analytics tracker, or both.</summary>
[Flags]
public enum AnalyticSinks { Collector = 1, Tracker = 2, Both = Collector | Tracker }
