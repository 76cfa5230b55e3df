using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Tells how long the computer has slept since it was switched on. On Linux, the clock that times the frames stops
/// during sleep.
/// </summary>
internal static partial class ComputerSleep
{
    /// <summary>The system's numbers of two clocks: the first stops while the computer sleeps.</summary>
    private const int MonotonicClock = 1, BootTimeClock = 7;

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct TimeSpec
    {
        private readonly nint seconds, nanoseconds;
        public double Seconds => seconds + nanoseconds / 1e9;
    }

    /// <summary>
    /// The seconds that the computer has slept. Always 0 on systems other than Linux: there the clock that times the
    /// frames keeps running during sleep.
    /// </summary>
    public static double Seconds => OperatingSystem.IsLinux() ? Read(BootTimeClock) - Read(MonotonicClock) : 0;

    private static double Read(int clock) => GetTime(clock, out var time) == 0 ? time.Seconds : 0;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetTime(int clock, out TimeSpec time);
}
