using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The machine's sound output. A lost device is followed to the next one; without any, the game plays on in silence.
/// </summary>
public sealed unsafe class Speaker(Sound sound) : IDisposable
{
    private readonly GCHandle handle = GCHandle.Alloc(sound);
    private SDL_AudioStream* stream;
    private Task opening = Task.CompletedTask;

    /// <summary>At the start, and again whenever a device appears. No frame waits for a slow sound system.</summary>
    public void Open() => opening = opening.ContinueWith(_ => Log.Guard(Connect, "the speaker"), TaskScheduler.Default);

    private void Connect()
    {
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, "1024");      // 23 ms: with less it crackles under load
        if (stream != null || !SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO)) return;
        var format = new SDL_AudioSpec { freq = Sound.Rate, channels = 2, format = SDL_AudioFormat.SDL_AUDIO_F32LE };
        stream = SDL_OpenAudioDeviceStream(
            SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, GCHandle.ToIntPtr(handle));
        if (stream == null) Log.Warn($"No sound: {SDL_GetError()}");
        else sound.HasDevice = SDL_ResumeAudioStreamDevice(stream);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint handle, SDL_AudioStream* stream, int wanted, int total)
    {
        Span<float> part = stackalloc float[1024];
        for (int left = wanted / sizeof(float); left > 0; left -= part.Length)
        {
            try { ((Sound)GCHandle.FromIntPtr(handle).Target!).Mix(part); }
            catch (Exception e) { Log.Error(e, "the mixer"); }        // an error that left here would end the process
            fixed (float* data = part) SDL_PutAudioStreamData(stream, (nint)data, part.Length * sizeof(float));
        }
    }

    public void Dispose()
    {
        opening.Wait();
        sound.HasDevice = false;
        if (stream != null) SDL_DestroyAudioStream(stream);           // waits until Fill has returned
        stream = null;
        handle.Free();
    }
}
