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
    private sealed record NoteTraits(double Loudness, double Delay);

    public Sound Play(Instrument instrument, IEnumerable<PlayedNote> notes, double seconds)
    {
        var sound = Sound.OfSeconds(LeadIn + seconds);
        foreach (var note in notes)
        {
            int force = (int)Math.Clamp(note.Force * 32, 5, 30) * 4;
            var key = (instrument, note.Pitch, force);
            var (loudness, delay) = noteTraits.GetOrAdd(key, _ => MeasureNote(instrument, note.Pitch, force));
            double targetLoudness = -20 + 40 * Math.Log10(note.Force / UsualForce);
            sound.Add(Render(instrument, note.Pitch, force, note.Length), LeadIn + note.Begin - delay,
                targetLoudness - loudness);
        }
        return sound;
    }

    private NoteTraits MeasureNote(Instrument instrument, int pitch, int force)
    {
        var sound = Render(instrument, pitch, force, 1.2);
        const int step = Sound.Rate / 200;
        double[] strengths = [.. sound.Left.Chunk(step).Select(samples => Math.Sqrt(samples.Sum(x => x * x)))];
        int firstLoudStep = Array.FindIndex(strengths, s => s >= strengths.Max() / 2);
        return new(Loudness.MeasurePeak(sound), Math.Min(0.16, firstLoudStep / 200.0));
    }

    /// <summary>Renders one note until it has died away. A very long one is faded out.</summary>
    private Sound Render(Instrument instrument, int pitch, int force, double length)
    {
        var synth = new Synthesizer(font, new SynthesizerSettings(Sound.Rate) { EnableReverbAndChorus = false });
        int channel = instrument.IsDrumKit ? 9 : 0, blockSize = synth.BlockSize, position = 0;
        synth.ProcessMidiMessage(channel, 0xC0, instrument.Program, 0);
        synth.NoteOn(channel, pitch, force);
        var sound = Sound.OfSeconds(length + RingTime);
        for (bool isHeld = true;
            position + blockSize <= sound.Length && synth.ActiveVoiceCount > 0;
            position += blockSize)
        {
            double t = (double)position / Sound.Rate;
            if (isHeld && t >= length)
                synth.NoteOff(channel, pitch);
            isHeld = t < length;
            if (isHeld && instrument.IsSustained)
                ShapeTone(synth, t, length);
            synth.Render(sound.Left.AsSpan(position, blockSize), sound.Right.AsSpan(position, blockSize));
        }
        sound.Cut(0, position);
        sound.Shape(t => Math.Min(1, 2 * (length + RingTime - t)));
        return sound;
    }

    /// <summary>Lets a long note swell a little, and vibrate only after a while, as singers do.</summary>
    private static void ShapeTone(Synthesizer synth, double t, double length)
    {
        const int control = 0xB0, vibrato = 1, expression = 11;
        double swell = length < 0.5 ? 1 : 0.84 + 0.16 * Math.Sin(Math.PI * Math.Min(1, 0.15 + 0.85 * t / length));
        synth.ProcessMidiMessage(0, control, expression, (int)(swell * 120));
        synth.ProcessMidiMessage(0, control, vibrato, (int)(18 * Math.Clamp((t - 0.35) / 0.5, 0, 1)));
    }
}
