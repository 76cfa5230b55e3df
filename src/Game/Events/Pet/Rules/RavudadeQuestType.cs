namespace Zimoweave;

/// <summary>What a pet wants each day; a quest unlocks it.</summary>
public enum RavudadeQuestType { Feed, Play, Clean }
