namespace Engine;

/// <summary>
/// Keeps the icons in memory, in the sizes in which they are shown. New ones are read on several threads; if they take
/// too much memory, those that haven't been used for longest are dropped. May be called from any thread.
/// </summary>
internal sealed class Icons(string folder)
{
    private readonly Dictionary<(string, int), Entry> entries = [];
    /// <summary>The sizes in which each icon has been read, the smallest first.</summary>
    private readonly Dictionary<string, SortedList<int, Entry>> sizes = [];
    /// <summary>The icons that the last drawing has lacked.</summary>
    private readonly List<Entry> pending = [];
    /// <summary>The memory that the icons take, and the largest amount that they may take.</summary>
    private long bytes, maxBytes = 48 << 20;
    /// <summary>Counts all uses, so that each entry can note when it was last used.</summary>
    private long useCount;

    /// <summary>Sets the memory for icons: as much as an image that fills the window takes, and 8 MB more.</summary>
    public void SetCapacityFor(int width, int height) => maxBytes = (8 << 20) + width * (long)height * 4;

    /// <summary>Returns the icon in this size. Its image may have to be read first.</summary>
    /// <param name="canWait">True if the icon may be read in the background; otherwise the next call of ReadPending
    /// reads it.</param>
    public Entry Get(string name, int pixels, bool canWait = false)
    {
        pixels = Math.Clamp(pixels, 4, 1024);
        lock (entries)
        {
            if (!entries.TryGetValue((name, pixels), out var entry))
            {
                entry = new Entry(name, pixels);
                entries[(name, pixels)] = entry;
                if (canWait) ReadLater(entry);
            }
            if (!canWait && entry.IsPending && !pending.Contains(entry)) pending.Add(entry);
            entry.LastUse = ++useCount;
            return entry;
        }
    }

    private void ReadLater(Entry entry) => App.RunOnWorker(() => Read(entry));

    /// <summary>
    /// Returns the icon in this size or the next larger one, otherwise in the largest; null if none has been read yet.
    /// </summary>
    public Entry? Nearest(string name, int pixels)
    {
        lock (entries)
        {
            if (!sizes.TryGetValue(name, out var read)) return null;
            int i = 0;
            while (i < read.Count - 1 && read.GetKeyAtIndex(i) < pixels) i++;
            return read.GetValueAtIndex(i);
        }
    }

    /// <summary>Returns the image of an icon, and reads it at once if need be.</summary>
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
        read[entry.Width] = entry;
    }

    /// <summary>Reads the icons that the last drawing has lacked. Returns true if there were any.</summary>
    public bool ReadPending()
    {
        Entry[] missingIcons;
        lock (entries)
        {
            if (bytes > maxBytes) ForgetOldest();
            if (pending.Count == 0) return false;
            missingIcons = [.. pending];
            pending.Clear();
        }
        PaintThreads.ForEach(missingIcons, Read);
        return true;
    }

    /// <summary>Drops the half of the icons that haven't been used for longest.</summary>
    private void ForgetOldest()
    {
        foreach (var (key, entry) in entries.OrderBy(e => e.Value.LastUse).Take(entries.Count / 2).ToArray())
        {
            if (entry.IsPending) continue;
            entries.Remove(key);  // not disposed: a recorded frame may still use the image
            Interlocked.Add(ref bytes, -entry.Bytes);
        }
        sizes.Clear();
        foreach (var entry in entries.Values)
            if (entry.Image != null) AddSize(entry);
    }

    /// <summary>An icon in one size.</summary>
    /// <param name="width">In pixels. Icons are as high as they are wide.</param>
    internal sealed class Entry(string name, int width)
    {
        /// <summary>
        /// The width of every icon file, in pixels. Icons that are shown larger have a second file, in the folder
        /// "large".
        /// </summary>
        private const int StandardWidth = 320;
        private volatile bool isPending = true;

        public int Width => width;
        public SKImage? Image { get; private set; }
        public bool IsPending => isPending;
        public long LastUse;
        public long Bytes => Image == null ? 0 : Image.Width * (long)Image.Height * 4;

        /// <summary>Reads the file. Returns false if that was done before.</summary>
        public bool Read(string folder)
        {
            lock (this)
            {
                if (!isPending) return false;
                try { Decode(folder); }
                finally { isPending = false; }
                return true;
            }
        }

        /// <summary>
        /// Small icons are scaled down while the file is read, which is fast but leaves dark dots along the edges. In
        /// large icons these would be seen, so they are read at full size and then scaled.
        /// </summary>
        private void Decode(string folder)
        {
            bool isLarge = width > StandardWidth;
            using var codec = (isLarge ? Open(Path.Combine(folder, "large")) : null) ?? Open(folder);
            if (codec == null) return;
            int readWidth = isLarge ? codec.Info.Width : Math.Min(width, codec.Info.Width);
            var bitmap = SKBitmap.Decode(codec, Pixels.Format.WithSize(readWidth, readWidth));
            if (readWidth != width)
                bitmap = bitmap.Resize(Pixels.Format.WithSize(width, width), new(SKFilterMode.Linear));
            bitmap.SetImmutable();
            Image = SKImage.FromBitmap(bitmap);
        }

        private SKCodec? Open(string folder) => SKCodec.Create(Path.Combine(folder, name + ".webp"));

        public override string ToString() => name;
    }
}
