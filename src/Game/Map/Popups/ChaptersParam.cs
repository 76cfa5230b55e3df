namespace Zimoweave;

/// <summary>
/// The new pages of the story that the chapters popup shows when it opens: none, the beginning, one page or two.
/// </summary>
public enum comicUnlockType { none = 0, intro = 1, single = 2, duble = 3 }

/// <param name="unlockNextChapter">True if a chapter was just completed: then the popup shows how the next one
/// opens.</param>
public sealed record ChaptersParam(bool unlockNextChapter, comicUnlockType unlockType = comicUnlockType.none);
