using Newtonsoft.Json;

namespace Zimoweave;

public sealed partial class ChaptersSave
{
    /// <summary>
    /// Returns the copy for the server. It holds only the current chapter, because earlier ones can be rebuilt from the
    /// models.
    /// </summary>
    public string ToDatabaseFormat() => ServerCopy.Write(("chapters", currentChapter));

    /// <summary>Takes over the server's copy. Data that can't be read never replaces the local data.</summary>
    public void FromDatabaseFormat(string text)
    {
        if (Read<Dictionary<string, string>>(text, out _)?.GetValueOrDefault("chapters") is not { } value) return;
        var loaded = Read<ChapterState>(value, out _);
        bool isList = false;
        if (loaded == null)
        {
            // Earlier versions sent a list of chapters. The server gets the present form below.
            var list = Read<List<ChapterState>>(value, out string? error);
            isList = list is { Count: > 0 };
            loaded = list?.Find(c => !c.completed) ?? list?.LastOrDefault();
            if (error != null) Log.Warn("Failed to deserialize chapters data: " + error);
        }
        if (loaded is not { IsIntact: true })
        {
            LogError("[Guard] Loaded chapter is invalid — keeping existing data. Loaded: null, "
                + $"Existing: {JsonConvert.SerializeObject(currentChapter)}");
            if (Chapters.Count > 0) return;
            Chapters = RebuildChaptersList(null);
            UpdateCurrentChapter();
            return;
        }
        currentChapter = FitToContent(loaded);
        fittedContent = null;  // so that FitMissionsToContent adjusts the new chapter
        var rebuilt = RebuildChaptersList(loaded);
        Chapters = rebuilt.Count > 0 ? rebuilt : RebuildChaptersList(null);
        if (isList) SaveOnline();
    }

    /// <summary>
    /// True if the chapter's points match the player's level: one for each level since the chapter began, up to its
    /// size.
    /// </summary>
    private bool MatchesLevel =>
        currentChapter is { } chapter && chapter.Score == Math.Min(CountLevelsSince(chapter), chapter.Size);

    /// <summary>
    /// Decides whether this copy stays when another device has a different one. The chapter whose points match the
    /// player's level stays; if both match, the later chapter does.
    /// </summary>
    internal override bool Replaces(SaveData theirs, string? lastServerRevision)
    {
        var other = (ChaptersSave)theirs;
        return MatchesLevel && (!other.MatchesLevel || currentChapter!.number > other.currentChapter!.number);
    }

    /// <summary>
    /// Marks a mission as solved if either device has solved it, so that its reward isn't paid twice.
    /// </summary>
    internal override void AddGainsFrom(SaveData other)
    {
        if (((ChaptersSave)other).currentChapter is not { } theirs || theirs.number != currentChapter?.number) return;
        foreach (var (mine, their) in currentChapter.missions.Zip(theirs.missions)) mine.solved |= their.solved;
    }

    /// <summary>
    /// Removes missions that the chapter doesn't have, and corrects sizes and scores that are impossible.
    /// </summary>
    private static ChapterState FitToContent(ChapterState loaded)
    {
        if (!Models.TryGetValue(loaded.number, out var model)) return loaded;
        loaded.missions = [.. loaded.missions.Take(model.missions.Count)];
        foreach (var (state, authored) in loaded.missions.Zip(model.missions))
        {
            if (state.maxScore < 1 || state.maxScore > model.LevelCount) state.maxScore = authored.scoreRequired;
            state.score = Math.Clamp(state.score, 0, model.LevelCount);
        }
        return loaded;
    }

    /// <summary>
    /// Returns all chapters up to the loaded one, with the earlier ones completed. If none was loaded, the list ends at
    /// the chapter of the player's current level. The last one becomes the current chapter if there is none.
    /// </summary>
    public List<ChapterState> RebuildChaptersList(ChapterState? loaded)
    {
        int last = loaded?.number ?? CalculateChapterNumber();
        var reached = Models.Values.Where(m => m.number >= FirstChapter && m.number <= last);
        List<ChapterState> list = [.. reached.Select(m => new ChapterState(m))];
        foreach (var chapter in list) if (chapter.number < last) chapter.Complete();
        if (loaded != null)
        {
            list.RemoveAll(c => c.number == last);
            list.Add(loaded);
        }
        currentChapter ??= list.LastOrDefault();
        return list;
    }

    /// <summary>
    /// True if there is no current chapter, or if the player's level belongs to a quite different one.
    /// </summary>
    public bool IsNotCorrect()
    {
        if (chapters == null || currentChapter is not { } chapter)
        {
            LogError("ChaptersSave is not initialized or currentChapter is null");
            return true;
        }
        int calculated = CalculateChapterNumber();
        if (calculated == chapter.number) return false;
        // the chapter may lag behind while the player has full missions to solve
        bool isFull = chapter.Score == chapter.Size && chapter.number < calculated;
        if (chapter.missions.Exists(m => !m.solved) && (isFull || IsNearLevel(chapter))) return false;
        LogError($"ChaptersSave is not correct. Current chapter number: {chapter.number}, "
            + $"calculated chapter number: {calculated}");
        return true;
    }

    public void SaveOnline()
    {
        if (!WebServiceController.HasServer) return;
        WebServiceController.Instance.Upload(this);
        Save();
    }

    private static void LogError(string message) =>
        Log.Error(new InvalidDataException(message), nameof(ChaptersSave));

    private static T? Read<T>(string text, out string? error) where T : class
    {
        error = null;
        try { return JsonConvert.DeserializeObject<T>(text); }
        catch (JsonException e)
        {
            error = e.Message;
            return null;
        }
    }
}
