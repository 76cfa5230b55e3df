namespace Sounds.Music;

/// <summary>Turns names of notes into numbers. Each half step counts one, and middle C (C4) is 60.</summary>
public static class Pitch
{
    private const string Steps = "C D EF G A B";
    private const string Sharps = "FCGDAEB", Flats = "BEADGCF";

    /// <summary>Returns the number of a note with its octave, such as "F#5" or "Bb3".</summary>
    public static int Parse(string name) => ParseClass(name[..^1]) + 12 * (name[^1] - '0' + 1);

    /// <summary>Returns the number of a note without its octave, from 0 to 11: "F#" is 6.</summary>
    public static int ParseClass(string name) => (Steps.IndexOf(name[0]) + CountAccidentals(name[1..]) + 12) % 12;

    public static double ToHertz(double pitch) => 440 * Math.Pow(2, (pitch - 69) / 12);

    /// <summary>
    /// Returns by how many half steps a key raises or lowers a letter: in "D" every F and every C is a half step
    /// higher.
    /// </summary>
    public static int GetKeyAccidental(string key, char letter)
    {
        bool isMinor = key.EndsWith('m');
        int majorKey = ParseClass(isMinor ? key[..^1] : key) + (isMinor ? 3 : 0);
        int fifths = (majorKey * 7 % 12 + 5) % 12 - 5;
        return fifths > 0 && Sharps.IndexOf(letter) < fifths ? 1
            : fifths < 0 && Flats.IndexOf(letter) < -fifths ? -1 : 0;
    }

    public static int CountAccidentals(string accidentals) =>
        accidentals.Count(c => c == '#') - accidentals.Count(c => c == 'b');
    public static int GetStep(char letter) => Steps.IndexOf(letter);
}
