using System.Runtime.InteropServices;

namespace Engine;

/// <summary>How long the computer has slept since it was switched on. The clock of frames stands meanwhile.</summary>
internal static partial class Sleep
{
    private const int Awake = 1, Always = 7;

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Span
    {
        private readonly nint seconds, nanoseconds;
        public double Seconds => seconds + nanoseconds / 1e9;
    }

    /// <summary>Elsewhere that clock goes on.</summary>
    public static double Seconds => OperatingSystem.IsLinux() ? Read(Always) - Read(Awake) : 0;

    private static double Read(int clock) => GetTime(clock, out var time) == 0 ? time.Seconds : 0;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out Span time);
}
