namespace Zimoweave;

/// <summary>How an event joins the group of events that belong to one action of the player.</summary>
public enum AnalyticGroupUsageType { None = 0, CreateNewGroup = 1, UseCurrentGroup = 2 }
