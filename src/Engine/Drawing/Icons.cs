namespace Engine;

/// <summary>
/// The icons in the sizes in which they are shown. New ones are read side by side; the longest unseen go first.
/// </summary>
internal sealed class Icons(string folder)
{
    private const long MostBytes = 48 << 20;

    internal sealed class Entry(string name, int pixels)
    {
        public SKImage? Image { get; private set; }
        public bool IsPending { get; private set; } = true;
        public long LastUse;

        /// <summary>The WebP reader makes an icon smaller while it reads, never larger.</summary>
        public void Read(string folder)
        {
            IsPending = false;
            using var codec = SKCodec.Create(Path.Combine(folder, name + ".webp"));
            if (codec == null) return;
            int read = Math.Min(pixels, codec.Info.Width);
            var bitmap = SKBitmap.Decode(codec, Pen.Format.WithSize(read, read));
            if (read < pixels) bitmap = bitmap.Resize(Pen.Format.WithSize(pixels, pixels), new(SKFilterMode.Linear));
            bitmap.SetImmutable();
            Image = SKImage.FromBitmap(bitmap);
        }

        public long Bytes => Image == null ? 0 : Image.Width * (long)Image.Height * 4;
        public override string ToString() => name;
    }

    private readonly Dictionary<(string, int), Entry> entries = [];
    private readonly List<Entry> pending = [];
    private long bytes, uses;

    public Entry Of(string name, int pixels)
    {
        pixels = Math.Clamp(pixels, 4, 1024);
        if (!entries.TryGetValue((name, pixels), out var entry))
        {
            entries[(name, pixels)] = entry = new Entry(name, pixels);
            pending.Add(entry);
        }
        entry.LastUse = ++uses;
        return entry;
    }

    public SKImage? Read(string name, int pixels)
    {
        var entry = Of(name, pixels);
        if (entry.IsPending) ReadPending();
        return entry.Image;
    }

    public bool ReadPending()
    {
        if (pending.Count == 0) return false;
        Parallel.ForEach(pending, entry => Log.Guard(() => entry.Read(folder), entry));
        foreach (var entry in pending)
        {
            if (entry.Image == null) Log.Warn($"no icon {entry}");
            bytes += entry.Bytes;
        }
        pending.Clear();
        if (bytes > MostBytes) ForgetOldest();
        return true;
    }

    private void ForgetOldest()
    {
        foreach (var (key, entry) in entries.OrderBy(e => e.Value.LastUse).Take(entries.Count / 2).ToArray())
        {
            entries.Remove(key);                  // a recorded picture may still hold the image: it is freed with that
            bytes -= entry.Bytes;
        }
    }
}
