using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Asks PulseAudio whether it has any output, because SDL ends the whole process if there is none. If the last output
/// disappears while the game plays sound, there is no time to react; but a server with module-always-sink, which is the
/// default, puts a silent one in its place.
/// </summary>
internal static partial class PulseServer
{
    private const int Playback = 1, Samples16 = 3, NoSuchEntity = 5;

    private struct Format
    {
        public int Kind;
        public uint Rate;
        public byte Channels;
    }

    public static bool HasNoOutput
    {
        get
        {
            var format = new Format { Kind = Samples16, Rate = Sound.Rate, Channels = 2 };
            try
            {
                nint connection = Open(null, "Zimoweave", Playback, null, "", format, 0, 0, out int error);
                if (connection != 0) Close(connection);
                return connection == 0 && error == NoSuchEntity;
            }
            catch (DllNotFoundException) { return false; }  // then SDL doesn't find PulseAudio either
        }
    }

    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_new", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Open(string? server, string program, int direction, string? device, string stream,
        in Format format, nint map, nint buffer, out int error);
    [LibraryImport("libpulse-simple.so.0", EntryPoint = "pa_simple_free")]
    private static partial void Close(nint connection);
}
