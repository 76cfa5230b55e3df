using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Whoever closes the terminal, presses Ctrl+C there or logs out closes the window. A terminal may say so twice: it is
/// heard until all is saved. A second Ctrl+C also ends a game that hangs.
/// </summary>
internal sealed class Farewell : IDisposable
{
    private readonly PosixSignalRegistration[] heard;

    public Farewell(App app)
    {
        PosixSignal[] signals = [PosixSignal.SIGHUP, PosixSignal.SIGINT, PosixSignal.SIGTERM];
        heard = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, told =>
            (told.Cancel, app.WantsToQuit) = (signal != PosixSignal.SIGINT || !app.WantsToQuit, true)));
    }

    public void Dispose() => Array.ForEach(heard, one => one.Dispose());
}
