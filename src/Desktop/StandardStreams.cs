using System.Runtime.InteropServices;

/// <summary>The streams for input, output and errors, which the game gets from the program that starts it.</summary>
internal static partial class StandardStreams
{
    private const int ReadAndWrite = 2;

    /// <summary>
    /// If that program has closed some of them, opens them without a target. Otherwise the next files and connections
    /// would get their numbers, and libraries would write messages into these: the game would end at once.
    /// </summary>
    public static void OpenClosed()
    {
        if (OperatingSystem.IsWindows()) return;
        while (OpenFile("/dev/null", ReadAndWrite) is >= 0 and <= 2) { }
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int OpenFile(string path, int mode);
}
