/// <summary>
/// Checks how long sounds last, how they fade and how they are mixed, without an audio device. The
/// first test lets a headless host move time on; most others call Mix themselves, so the sound
/// advances by just the samples they ask for. These first await Decode, so that the music is ready
/// to be mixed. xUnit creates the class anew for each test, so voices and volumes don't carry over.
/// </summary>
public class SoundTests
{
    private readonly App app = new(Files.FindAssets(), seed: 1);

    [Fact]
    public void Sounds_end_after_their_length_even_without_an_audio_device()
    {
        using var host = new HeadlessHost(app);
        var tap = app.Sound.Play("UI_ButtonClick", app.Sound.Effects)!;
        var music = app.Sound.Play("MUSIC_Map", app.Sound.Music, loop: true)!;
        // An unknown name gives null, and isn't listed in Played at the end.
        Assert.Null(app.Sound.Play("no such sound", app.Sound.Effects));
        // Stops a tenth of a second before the end of the tap, and the next run goes a tenth past
        // it.
        host.Run(tap.Length - .1f);
        Assert.False(tap.Ended);
        host.Run(.2f);
        Assert.True(tap.Ended);
        host.Run(music.Length);
        Assert.False(music.Ended);
        Assert.Equal(["UI_ButtonClick", "MUSIC_Map"], app.Sound.Played);
    }

    [Fact]
    public async Task A_stopped_sound_fades_out_within_five_milliseconds()
    {
        var sound = app.Sound;
        await sound.Load("MUSIC_Map")!.Decode();
        var voice = sound.Play("MUSIC_Map", sound.Music)!;
        // Two samples make a frame, so this buffer holds half a second.
        var samples = new float[Sound.Rate];
        sound.Mix(samples);
        Assert.Contains(samples, s => MathF.Abs(s) > .02f);

        voice.Stop();
        sound.Mix(samples);
        // Halving the index turns samples into frames. The sound must fall silent between 4 and 6
        // milliseconds after the stop, neither cut at once nor left ringing.
        int lastAudibleFrame = Array.FindLastIndex(samples, s => s != 0) / 2;
        Assert.InRange(lastAudibleFrame, .004 * Sound.Rate, .006 * Sound.Rate);
        sound.Mix(samples);
        Assert.All(samples, s => Assert.Equal(0, s));
    }

    [Fact]
    public void Music_begins_only_when_a_second_of_it_is_decoded()
    {
        var clip = app.Sound.Load("MUSIC_Map")!;
        clip.Decode();
        Assert.True(SpinWait.SpinUntil(() => clip.DecodedFrames > 0, 60_000));
        // The first count seen above zero must already be a full second of frames, so smaller
        // amounts are never reported.
        Assert.InRange(clip.DecodedFrames, Sound.Rate, clip.FrameCount);
    }

    [Fact]
    public async Task Many_sounds_at_once_do_not_clip_and_a_group_can_be_muted()
    {
        var sound = app.Sound;
        await sound.Load("MUSIC_Map")!.Decode();
        // Forty copies of the same music add up in step, the loudest case for the mixer.
        for (int i = 0; i < 40; i++) sound.Play("MUSIC_Map", sound.Music);
        var samples = new float[1024];
        for (int i = 0; i < 100; i++)
        {
            sound.Mix(samples);
            Assert.All(samples, s => Assert.InRange(s, -1.001f, 1.001f));
        }
        sound.Music.Decibels = SoundGroup.Silence;
        sound.Mix(samples);
        // The first mix after muting may still hold the fade, so its samples are overwritten and
        // only the second is checked.
        sound.Mix(samples);
        Assert.All(samples, s => Assert.Equal(0, s));
    }

    /// <summary>
    /// When the window comes back, the music fades in at the place that it would have reached by then. Sounds that were
    /// missed aren't played later.
    /// </summary>
    [Fact]
    public async Task Sound_is_muted_while_the_window_is_hidden()
    {
        // The other Sound is never hidden and is mixed in step with the first, so it shows what
        // would have been heard.
        Sound sound = app.Sound, other = new();
        Voice[] playing = [.. new[] { sound, other }.Select(one => one.Play("MUSIC_Map", one.Music, loop: true)!)];
        await Task.WhenAll(sound.Load("MUSIC_Map")!.Decode(), other.Load("MUSIC_Map")!.Decode());
        Next();

        sound.IsWindowHidden = true;
        var (fadedSamples, fullSamples) = Next();
        // The fade starts from full volume, so hiding makes no click, and half a second later
        // there is silence.
        Assert.Equal(fullSamples[0], fadedSamples[0], .001f);
        Assert.Equal(0, fadedSamples[Sound.Rate..].Max(MathF.Abs));

        sound.IsWindowHidden = false;
        (fadedSamples, fullSamples) = Next();
        // The first 500 frames are already audible but at most 4% as loud as the reference, so the
        // music fades in.
        Assert.InRange(fadedSamples[..1000].Max(MathF.Abs), 1e-6f, .04f * fullSamples[..1000].Max(MathF.Abs));
        // Equal samples after half a second prove that the music's position moved on while it was
        // muted.
        Assert.True(fadedSamples.AsSpan(Sound.Rate).SequenceEqual(fullSamples.AsSpan(Sound.Rate)));
        Assert.DoesNotContain(playing, voice => voice.Ended);

        (float[], float[]) Next()
        {
            // Room for one second, as each frame takes two samples.
            float[] samples = new float[2 * Sound.Rate], otherSamples = new float[2 * Sound.Rate];
            sound.Mix(samples);
            other.Mix(otherSamples);
            return (samples, otherSamples);
        }
    }
}
