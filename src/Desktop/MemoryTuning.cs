using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Keeps the game's memory small and its frames short. On Linux, the system's allocator gives each thread a heap of its
/// own and hardly ever shrinks it. Since many threads paint, that doubles the memory of the game. A single heap is as
/// fast, but must be requested before the process starts.
/// </summary>
internal static partial class MemoryTuning
{
    private const string HeapCountVariable = "MALLOC_ARENA_MAX";
    /// <summary>After the start, so many bytes may be allocated before a garbage collection runs.</summary>
    private const int StartBytes = 32 << 20;
    /// <summary>
    /// With fewer new bytes than this, a garbage collection isn't worth its time. While a transition covers the screen,
    /// there is more time.
    /// </summary>
    private const int MinGarbage = 3 << 20, MinGarbageCovered = 1 << 20;
    /// <summary>
    /// Blocks of at least this size get memory pages of their own, which go back to the system as soon as the block is
    /// free. LargeBlockOption is the allocator's number for this option.
    /// </summary>
    private const int LargeBlockSize = 2 << 20, LargeBlockOption = -3;
    /// <summary>How long a frame may take, together with the garbage collection, in milliseconds.</summary>
    private const double FrameBudget = 15;
    /// <summary>The largest value of expectedPause, in milliseconds.</summary>
    private const double MaxExpectedPause = 10;
    /// <summary>True if a transition covered the screen in the last frame.</summary>
    private static bool wasCovered;
    /// <summary>The bytes that the game had allocated in all at the last garbage collection.</summary>
    private static long lastAllocated;
    /// <summary>How long the next garbage collection may take, in milliseconds.</summary>
    private static double expectedPause = MaxExpectedPause;

    /// <summary>Restarts the process with a single heap, unless it was started with one, as ./play does.</summary>
    public static void UseSingleHeap()
    {
        if (!OperatingSystem.IsLinux()) return;
        // Without this, the allocator raises the limit by itself, and large images break the heap into pieces.
        _ = SetOption(LargeBlockOption, LargeBlockSize);
        if (Environment.GetEnvironmentVariable(HeapCountVariable) != null) return;
        string[] arguments = File.ReadAllText("/proc/self/cmdline").TrimEnd('\0').Split('\0');
        if (SetVariable(HeapCountVariable, "1", 1) == 0) Execute("/proc/self/exe", [.. arguments, null]);
    }

    /// <summary>
    /// Called after the first frame. Everything that the start has created stays for good. Two garbage collections mark
    /// it as old, so that the runtime doesn't search all of it in the middle of the game. Then no collection runs while
    /// the title screen loads.
    /// </summary>
    public static void OnFirstFrame()
    {
        GC.Collect();
        GC.Collect();
        GC.TryStartNoGCRegion(StartBytes);
        lastAllocated = GC.GetTotalAllocatedBytes();
    }

    /// <summary>
    /// Called after each frame. Runs a garbage collection when that fits into the rest of a short frame; otherwise the
    /// runtime would pause the game for it at any moment. Free memory goes back to the system when a transition has
    /// closed, and when it opens, because the old scene is gone by then.
    /// </summary>
    /// <param name="frameTime">How long the frame has taken so far, in milliseconds.</param>
    /// <returns>The milliseconds that the garbage collection took.</returns>
    public static double CollectGarbage(App app, double frameTime)
    {
        long start = Stopwatch.GetTimestamp();
        bool hasChanged = app.IsCovered != wasCovered;
        wasCovered = app.IsCovered;
        if (hasChanged && OperatingSystem.IsLinux()) Task.Run(() => Log.Guard(() => Trim(0), "memory"));
        long allocated = GC.GetTotalAllocatedBytes();
        int minGarbage = app.IsCovered ? MinGarbageCovered : MinGarbage;
        if (frameTime + expectedPause > FrameBudget || allocated - lastAllocated < minGarbage) return 0;
        if (GCSettings.LatencyMode == GCLatencyMode.NoGCRegion) GC.EndNoGCRegion();
        GC.Collect(0);
        lastAllocated = allocated;
        double pause = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        expectedPause = Math.Clamp(pause, .85 * expectedPause, MaxExpectedPause);  // long pauses come in groups
        return pause;
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetVariable(string name, string value, int overwrite);
    [LibraryImport("libc", EntryPoint = "execv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int Execute(string path, string?[] arguments);
    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint bytesToKeep);
}
