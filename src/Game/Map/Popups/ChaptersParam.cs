namespace Zimoweave;

/// <summary>Which pages of the story open with the chapters popup.</summary>
public enum comicUnlockType { none = 0, intro = 1, single = 2, duble = 3 }

/// <param name="unlockNextChapter">A chapter was completed: the next one opens before the player's eyes.</param>
public sealed record ChaptersParam(bool unlockNextChapter, comicUnlockType unlockType = comicUnlockType.none);
