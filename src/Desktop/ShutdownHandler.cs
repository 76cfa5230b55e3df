using System.Runtime.InteropServices;
using Engine;

/// <summary>
/// Closes the game properly when the player closes its terminal, presses Ctrl+C there or logs out. A terminal may send
/// such a signal twice, so this stays active until everything is saved. A second Ctrl+C also ends a game that hangs.
/// </summary>
internal sealed class ShutdownHandler : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;

    public ShutdownHandler(App app)
    {
        PosixSignal[] signals = [PosixSignal.SIGHUP, PosixSignal.SIGINT, PosixSignal.SIGTERM];
        registrations = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, context =>
        {
            bool isSecondInterrupt = signal == PosixSignal.SIGINT && app.WantsToQuit;
            context.Cancel = !isSecondInterrupt;
            app.WantsToQuit = true;
        }));
    }

    public void Dispose() => Array.ForEach(registrations, registration => registration.Dispose());
}
