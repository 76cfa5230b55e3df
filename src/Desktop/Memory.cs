using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// The system's allocator gives each thread a store of its own and hardly ever empties one. Since many threads paint,
/// that doubles what the game takes. One store for all is as fast, but has to be asked for before the process begins.
/// </summary>
internal static partial class Memory
{
    private const string Stores = "MALLOC_ARENA_MAX";
    private const int TitleBytes = 32 << 20, Much = 3 << 20, MuchCovered = 1 << 20;
    /// <summary>What is larger gets pages of its own, and they go back as soon as it is free.</summary>
    private const int Large = 2 << 20, LargeFrom = -3;
    private const double WholeFrame = 15, LongHalt = 10;
    private static bool wasCovered;
    private static long seen;
    /// <summary>What the next halt may take.</summary>
    private static double expected = LongHalt;

    /// <summary>Begins the process anew with one store, unless it was started so, as ./play does.</summary>
    public static void Share()
    {
        if (!OperatingSystem.IsLinux()) return;
        _ = SetOption(LargeFrom, Large);        // else the store takes ever larger pictures in, and is left in pieces
        if (Environment.GetEnvironmentVariable(Stores) != null) return;
        string[] words = File.ReadAllText("/proc/self/cmdline").TrimEnd('\0').Split('\0');
        if (SetVariable(Stores, "1", 1) == 0) Execute("/proc/self/exe", [.. words, null]);
    }

    /// <summary>
    /// What the start has made stays for good. Told so after the first picture, the runtime doesn't look through all of
    /// it in the middle of the game: an object is old after two collections. It keeps away while the title loads.
    /// </summary>
    public static void Settle()
    {
        GC.Collect();
        GC.Collect();
        GC.TryStartNoGCRegion(TitleBytes);
        seen = GC.GetTotalAllocatedBytes();
    }

    /// <summary>
    /// After each frame. The runtime halts the game to look for what is free, whenever it likes: so it is asked to when
    /// that fits into the rest of a short frame. What lies free in the store is given back when a transition has
    /// closed, and when it opens: then the old scene has gone, too.
    /// </summary>
    /// <returns>The milliseconds that it took.</returns>
    public static double Tidy(App app, double frame)
    {
        long begun = Stopwatch.GetTimestamp();
        bool isAnother = app.IsCovered != wasCovered;
        wasCovered = app.IsCovered;
        if (isAnother && OperatingSystem.IsLinux()) Task.Run(() => Log.Guard(() => Trim(0), "memory"));
        long made = GC.GetTotalAllocatedBytes();
        if (frame + expected > WholeFrame || made - seen < (app.IsCovered ? MuchCovered : Much)) return 0;
        if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        GC.Collect(0);
        seen = made;
        double took = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
        expected = Math.Clamp(took, .85 * expected, LongHalt);          // long ones come together
        return took;
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Execute(string path, string?[] arguments);
    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
