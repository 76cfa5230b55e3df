using System.Collections.Concurrent;
using MeltySynth;
using Sounds.Studio;

namespace Sounds.Music;

/// <summary>
/// Plays notes on the instruments of a sound font. Its samples differ in loudness, and some need longer until they are
/// heard. So each note is measured once; then all are made equally loud, and slow ones begin earlier.
/// </summary>
public sealed class Band(string fontPath)
{
    /// <summary>Seconds of silence before the first beat. They leave room for notes that begin early.</summary>
    public const double LeadIn = 0.25;

    private const double RingTime = 5, UsualForce = 0.52;

    private readonly SoundFont font = new(fontPath);
    private readonly ConcurrentDictionary<(Instrument, int Pitch, int Force), NoteTraits> noteTraits = [];

    /// <summary>How loud a note of the font is, and how many seconds pass until it is heard.</summary>
    private sealed record NoteTraits(double Loud, double Late);

    public Sound Play(Instrument instrument, IEnumerable<PlayedNote> notes, double seconds)
    {
        var sound = Sound.OfSeconds(LeadIn + seconds);
        foreach (var note in notes)
        {
            int force = (int)Math.Clamp(note.Force * 32, 5, 30) * 4;
            var key = (instrument, note.Pitch, force);
            var (loud, late) = noteTraits.GetOrAdd(key, _ => Listen(instrument, note.Pitch, force));
            double wanted = -20 + 40 * Math.Log10(note.Force / UsualForce);
            sound.Add(Render(instrument, note.Pitch, force, note.Length), LeadIn + note.Begin - late, wanted - loud);
        }
        return sound;
    }

    private NoteTraits Listen(Instrument instrument, int pitch, int force)
    {
        var sound = Render(instrument, pitch, force, 1.2);
        const int step = Sound.Rate / 200;
        double[] strength = [.. sound.Left.Chunk(step).Select(part => Math.Sqrt(part.Sum(x => x * x)))];
        int spoken = Array.FindIndex(strength, s => s >= strength.Max() / 2);
        return new(Loudness.MeasurePeak(sound), Math.Min(0.16, spoken / 200.0));
    }

    /// <summary>Renders one note until it has died away. A very long one is faded out.</summary>
    private Sound Render(Instrument instrument, int pitch, int force, double length)
    {
        var synth = new Synthesizer(font, new SynthesizerSettings(Sound.Rate) { EnableReverbAndChorus = false });
        int channel = instrument.Drums ? 9 : 0, step = synth.BlockSize, at = 0;
        synth.ProcessMidiMessage(channel, 0xC0, instrument.Program, 0);
        synth.NoteOn(channel, pitch, force);
        var sound = Sound.OfSeconds(length + RingTime);
        for (bool held = true; at + step <= sound.Length && synth.ActiveVoiceCount > 0; at += step)
        {
            double t = (double)at / Sound.Rate;
            if (held && t >= length)
                synth.NoteOff(channel, pitch);
            held = t < length;
            if (held && instrument.Sings)
                Breathe(synth, t, length);
            synth.Render(sound.Left.AsSpan(at, step), sound.Right.AsSpan(at, step));
        }
        sound.Cut(0, at);
        sound.Shape(t => Math.Min(1, 2 * (length + RingTime - t)));
        return sound;
    }

    /// <summary>Lets a long note swell a little, and vibrate only after a while, as singers do.</summary>
    private static void Breathe(Synthesizer synth, double t, double length)
    {
        const int control = 0xB0, vibrato = 1, expression = 11;
        double swell = length < 0.5 ? 1 : 0.84 + 0.16 * Math.Sin(Math.PI * Math.Min(1, 0.15 + 0.85 * t / length));
        synth.ProcessMidiMessage(0, control, expression, (int)(swell * 120));
        synth.ProcessMidiMessage(0, control, vibrato, (int)(18 * Math.Clamp((t - 0.35) / 0.5, 0, 1)));
    }
}
