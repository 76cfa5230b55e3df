namespace Engine;

/// <summary>
/// Keeps the icons in memory, in the sizes in which they are shown. New ones are read on several threads; if they take
/// too much memory, those that haven't been used for longest are dropped. May be called from any thread.
/// </summary>
internal sealed class Icons(string folder)
{
    private long maxBytes = 48 << 20;
    /// <summary>
    /// The width of every icon file, in pixels. Icons that are shown larger have a second file, in the folder "large".
    /// </summary>
    private const int StandardWidth = 320;

    internal sealed class Entry(string name, int pixels)
    {
        private volatile bool isPending = true;

        public int Pixels => pixels;
        public SKImage? Image { get; private set; }
        public bool IsPending => isPending;
        public long LastUse;

        /// <summary>Reads the file. Returns false if that was done before.</summary>
        public bool Read(string folder)
        {
            lock (this)
                try
                {
                    if (isPending) Decode(folder);
                    return isPending;
                }
                finally { isPending = false; }
        }

        /// <summary>
        /// Small icons are scaled down while the file is read, which is fast but leaves dark dots along the edges. In
        /// large icons these would be seen, so they are read at full size and then scaled.
        /// </summary>
        private void Decode(string folder)
        {
            using var codec = (pixels > StandardWidth ? Open(Path.Combine(folder, "large")) : null) ?? Open(folder);
            if (codec == null) return;
            int read = pixels > StandardWidth ? codec.Info.Width : Math.Min(pixels, codec.Info.Width);
            var bitmap = SKBitmap.Decode(codec, Pen.Format.WithSize(read, read));
            if (read != pixels) bitmap = bitmap.Resize(Pen.Format.WithSize(pixels, pixels), new(SKFilterMode.Linear));
            bitmap.SetImmutable();
            Image = SKImage.FromBitmap(bitmap);
        }

        private SKCodec? Open(string folder) => SKCodec.Create(Path.Combine(folder, name + ".webp"));

        public long Bytes => Image == null ? 0 : Image.Width * (long)Image.Height * 4;
        public override string ToString() => name;
    }

    private readonly Dictionary<(string, int), Entry> entries = [];
    /// <summary>The sizes in which each icon has been read, the smallest first.</summary>
    private readonly Dictionary<string, SortedList<int, Entry>> sizes = [];
    private readonly List<Entry> pending = [];
    private long bytes, useCount;

    /// <summary>Sets the memory for icons: as much as an image that fills the window takes, and 8 MB more.</summary>
    public void SetCapacityFor(int width, int height) => maxBytes = (8 << 20) + width * (long)height * 4;

    /// <param name="canWait">True if the icon may be read in the background; otherwise the next call of ReadPending
    /// reads it.</param>
    public Entry Get(string name, int pixels, bool canWait = false)
    {
        pixels = Math.Clamp(pixels, 4, 1024);
        lock (entries)
        {
            bool isNew = !entries.TryGetValue((name, pixels), out var entry);
            if (isNew)
            {
                entry = new Entry(name, pixels);
                entries[(name, pixels)] = entry;
            }
            if (isNew && canWait) App.RunOnWorker(() => { Read(entry!); return true; });
            else if (!canWait && entry!.IsPending && !pending.Contains(entry)) pending.Add(entry);
            entry!.LastUse = ++useCount;
            return entry;
        }
    }

    /// <summary>
    /// Returns the icon in this size or the next larger one, otherwise in the largest; null if none has been read yet.
    /// </summary>
    public Entry? Nearest(string name, int pixels)
    {
        lock (entries)
        {
            if (!sizes.TryGetValue(name, out var read)) return null;
            int at = 0;
            while (at < read.Count - 1 && read.GetKeyAtIndex(at) < pixels) at++;
            return read.GetValueAtIndex(at);
        }
    }

    public SKImage? Read(string name, int pixels)
    {
        var entry = Get(name, pixels, canWait: true);
        Read(entry);
        return entry.Image;
    }

    private void Read(Entry entry) => Log.Guard(() =>
    {
        if (!entry.Read(folder)) return;
        Interlocked.Add(ref bytes, entry.Bytes);
        if (entry.Image == null) Log.Warn($"no icon {entry}");
        else lock (entries) AddSize(entry);
    }, entry);

    private void AddSize(Entry entry)
    {
        string name = entry.ToString();
        if (!sizes.TryGetValue(name, out var read))
        {
            read = [];
            sizes[name] = read;
        }
        read[entry.Pixels] = entry;
    }

    public bool ReadPending()
    {
        Entry[] due;
        lock (entries)
        {
            if (bytes > maxBytes) ForgetOldest();
            if (pending.Count == 0) return false;
            due = [.. pending];
            pending.Clear();
        }
        PaintThreads.ForEach(due, Read);
        return true;
    }

    private void ForgetOldest()
    {
        foreach (var (key, entry) in entries.OrderBy(e => e.Value.LastUse).Take(entries.Count / 2).ToArray())
        {
            if (entry.IsPending) continue;
            entries.Remove(key);                  // not disposed: a recorded frame may still use the image
            Interlocked.Add(ref bytes, -entry.Bytes);
        }
        sizes.Clear();
        foreach (var entry in entries.Values)
            if (entry.Image != null) AddSize(entry);
    }
}
