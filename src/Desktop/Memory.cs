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
    private const int TitleBytes = 32 << 20;
    private static int covered;

    /// <summary>Begins the process anew with one store, unless it was started so, as ./play does.</summary>
    public static void Share()
    {
        if (!OperatingSystem.IsLinux() || Environment.GetEnvironmentVariable(Stores) != null) return;
        string[] words = File.ReadAllText("/proc/self/cmdline").TrimEnd('\0').Split('\0');
        if (SetVariable(Stores, "1", 1) == 0) Execute("/proc/self/exe", [.. words, null]);
    }

    /// <summary>
    /// What the start has made stays for good. Told so before the first picture, the runtime doesn't look through all
    /// of it in the middle of the game: an object is old after two collections.
    /// </summary>
    public static void Settle()
    {
        GC.Collect();
        GC.Collect();
        GC.TryStartNoGCRegion(TitleBytes);
    }

    /// <summary>
    /// After each frame: behind a closed transition, what lies free in the store is given back. Some frames later, when
    /// the next scene stands, the runtime looks through what is new: it would halt the game for longer on the way.
    /// </summary>
    public static void Tidy(App app)
    {
        covered = app.IsCovered ? covered + 1 : 0;
        if (covered == 1)
        {
            if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
            GC.Collect(0);
        }
        if (covered == 6) GC.Collect(1);
        if (covered == 1 && OperatingSystem.IsLinux())
            Task.Run(() => Log.Guard(() => Trim(0), "memory"));
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Execute(string path, string?[] arguments);
    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint left);
}
