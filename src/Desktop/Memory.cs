using System.Runtime.InteropServices;

/// <summary>
/// The system's allocator gives each thread a store of its own and hardly ever empties one. Since many threads paint,
/// that doubles what the game takes; one store for all is as fast.
/// </summary>
internal static partial class Memory
{
    private const int MostStores = -8;

    public static void Share()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { SetOption(MostStores, 1); }
        catch (EntryPointNotFoundException) { }             // another allocator, which has no such habit
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
