using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Connects the game's sound with the computer's output. If the device disappears, the next one is used; without any,
/// the game goes on silently.
/// </summary>
public sealed unsafe class Speaker : IDisposable
{
    /// <summary>In nanoseconds, like all times here.</summary>
    private const ulong Second = 1_000_000_000, MaxRetryPause = 16 * Second;
    /// <summary>
    /// A device that takes no samples for so long is suspended, or its sound server has gone. Wireless headphones may
    /// need three seconds before they start.
    /// </summary>
    private const ulong MaxDeviceSilence = 4 * Second;

    private readonly Sound sound;
    /// <summary>Leads the callback of the sound device to this object.</summary>
    private readonly GCHandle handle;
    private SDL_AudioStream* stream;
    /// <summary>Set each time when the device takes samples.</summary>
    private volatile bool hasTakenSamples;
    /// <summary>From when on sounds go on without the device if it takes no more samples.</summary>
    private ulong silenceTime;
    /// <summary>The name of the last device that has disappeared, and when to check whether we still use it.</summary>
    private string? removedDevice;
    private ulong checkTime = ulong.MaxValue;
    private Task opening = Task.CompletedTask;
    /// <summary>When to look for a sound device again, and how long to wait after that.</summary>
    private ulong nextTry, retryPause = Second;

    public Speaker(Sound sound)
    {
        this.sound = sound;
        handle = GCHandle.Alloc(this);
    }

    /// <summary>
    /// Called after each frame. As long as there is no sound device, looks for one again and again, with growing
    /// pauses.
    /// </summary>
    public void Update()
    {
        ulong now = SDL_GetTicksNS();
        if (hasTakenSamples) (silenceTime, nextTry) = (now + Second, now + MaxDeviceSilence);
        hasTakenSamples = false;
        if (now >= checkTime && HasLostDevice()) silenceTime = nextTry = now;
        sound.HasDevice = now < silenceTime;
        if (sound.HasDevice || !opening.IsCompleted || now < nextTry) return;
        nextTry = now + retryPause;
        retryPause = Math.Min(2 * retryPause, MaxRetryPause);
        // On another thread, so that no frame waits for a slow sound system.
        opening = Task.Run(() => Log.Guard(Connect, "the speaker"));
    }

    /// <summary>
    /// Called when a sound device has disappeared. SDL switches to another one by itself, but not if the whole sound
    /// server has gone: so this is checked a second later.
    /// </summary>
    public void OnDeviceRemoved(SDL_AudioDeviceID device)
    {
        if (SDL_GetAudioDeviceName(device) is not { } name) return;  // SDL forgets it at once if the game didn't use it
        removedDevice = name;
        checkTime = SDL_GetTicksNS() + Second;
        retryPause = Second;
    }

    /// <summary>
    /// Returns true if the device that we use has disappeared, and SDL hasn't switched to another one. SDL then goes on
    /// taking samples, but nobody hears them.
    /// </summary>
    private bool HasLostDevice()
    {
        checkTime = ulong.MaxValue;
        if (!opening.IsCompleted) return false;  // the next device is being opened already
        return SDL_GetAudioDeviceName(SDL_GetAudioStreamDevice(stream)) == removedDevice;
    }

    /// <summary>
    /// Closes the sound device. Waits for one second at most, so that the game can end even if the sound server hangs.
    /// </summary>
    public void Dispose()
    {
        sound.HasDevice = false;
        bool isDone = opening.ContinueWith(_ => Disconnect(), TaskScheduler.Default).Wait(TimeSpan.FromSeconds(1));
        if (isDone) handle.Free();
    }

    private void Connect()
    {
        Disconnect();
        if (PulseServer.HasNoOutput || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024");  // 23 ms: less would crackle on a busy computer
        var format = new SDL_AudioSpec { freq = Sound.Rate, channels = 2, format = SDL_AudioFormat.SDL_AUDIO_F32LE };
        stream = SDL_OpenAudioDeviceStream(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(handle));
        if (stream == null)
        {
            bool isFirstTry = retryPause == 2 * Second;
            if (isFirstTry) Log.Warn($"No sound: {SDL_GetError()}");
            return;
        }
        // Stays with this sound system from now on. SDL would open the device through another system while the sound
        // server is away, and the server couldn't get it back.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, SDL_GetCurrentAudioDriver());
        SDL_ResumeAudioStreamDevice(stream);
        nextTry = Math.Max(nextTry, SDL_GetTicksNS() + MaxDeviceSilence);  // the device may start slowly
    }

    private void Disconnect()
    {
        if (stream != null) SDL_DestroyAudioStream(stream);  // waits until Fill has returned
        stream = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Called by SDL, on a thread of its own, when the stream needs samples.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint handle, SDL_AudioStream* stream, int neededBytes, int total)
    {
        var speaker = (Speaker)GCHandle.FromIntPtr(handle).Target!;
        speaker.hasTakenSamples = true;
        Span<float> samples = stackalloc float[1024];
        for (int remaining = neededBytes / sizeof(float); remaining > 0; remaining -= samples.Length)
        {
            try { speaker.sound.Mix(samples); }
            catch (Exception e) { Log.Error(e, "the mixer"); }  // an error that left here would end the process
            fixed (float* data = samples) SDL_PutAudioStreamData(stream, (nint)data, samples.Length * sizeof(float));
        }
    }
}
