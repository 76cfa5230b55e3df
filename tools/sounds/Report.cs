/*
 * Lists the finished sounds in a table and collects what measures badly. Write takes names and
 * numbers from the types file, finds the files of each type in parallel, decodes and measures
 * them, and joins the rows into the page. The checks run as a side effect of measuring and add to
 * one shared list. The sound files and descriptions must therefore be complete before Write is
 * called.
 */
using System.Text;
using Sounds.Studio;

namespace Sounds;

/// <summary>Measures the finished files as the game will decode them, and writes index.md beside them.</summary>
public sealed class Report(string folder, IReadOnlyDictionary<string, string> descriptions)
{
    /// <summary>
    /// Filled from several threads, so its order varies from run to run and the caller sorts it.
    /// </summary>
    private readonly List<string> problems = [];

    /// <summary>Writes the page, and returns everything that may sound wrong; nothing if all is well.</summary>
    public IReadOnlyList<string> Write(string typesPath)
    {
        // AsOrdered keeps the rows in the order of the types file. ToList finishes all measuring
        // before the problems are returned.
        var rows = ReadTypes(typesPath).AsParallel().AsOrdered().SelectMany(type => MakeRows(type.Name, type.Number))
            .ToList();
        // The empty line at the end of the text puts the first row on a line of its own.
        var page = new StringBuilder("""
            # Sounds

            Made by the tool from its texts; change those, not the files. Loudness: music as a whole, effects in their
            loudest fifth of a second, both in LUFS. "-1" is clip 0 of a type, "-2" clip 1, and so on.

            | Name | Number | Seconds | Loudness | What it is |
            |---|---|---|---|---|

            """);
        rows.ForEach(row => page.Append(row).Append('\n'));
        File.WriteAllText(Path.Combine(folder, "index.md"), page.ToString());
        return problems;
    }

    /// <summary>
    /// The names on a line count up from its number: "40 A B" gives A 40 and B 41.
    /// </summary>
    private static IEnumerable<(string Name, int Number)> ReadTypes(string path) =>
        from line in File.ReadLines(path)
        where line != "" && line[0] != '#'
        let words = Settings.SplitWords(line)
        from i in Enumerable.Range(1, words.Length - 1)
        select (words[i], int.Parse(words[0]) + i - 1);

    private List<string> MakeRows(string type, int number)
    {
        // The hyphen keeps a type from claiming another whose name merely begins the same way.
        // Descriptions also cover sounds that were not wanted in this run, so only those with a
        // file on disk count.
        var names = descriptions.Keys
            .Where(name => name == type || name.StartsWith(type + "-"))
            .Where(name => File.Exists(PathOf(name))).ToList();
        if (names.Count == 0)
            AddProblem($"{type} is missing");
        return [.. names.GroupBy(name => descriptions[name]).Select(clips => MakeRow([.. clips], number, clips.Key))];
    }

    /// <summary>Returns a row of the table. Clips that differ only in pitch share one.</summary>
    private string MakeRow(string[] names, int number, string description)
    {
        var measurements = names.Select(Measure).ToList();
        // Three clips from "X-1" on become "X-1 to -3", which is right only if their numbers have
        // no gaps.
        string name = names.Length > 1 ? $"{names[0]} to -{names.Length}" : names[0];
        double seconds = measurements.Average(m => m.Seconds), loudness = measurements.Average(m => m.Loud);
        return FormattableString.Invariant($"| {name} | {number} | {seconds:0.0} | {loudness:0.0} | {description} |");
    }

    /// <summary>
    /// The prefix "MUSIC" decides both how loudness is measured and whether the seam of the loop is
    /// checked.
    /// </summary>
    private (double Seconds, double Loud) Measure(string name)
    {
        var sound = OggFile.Read(PathOf(name));
        bool isMusic = name.StartsWith("MUSIC");
        Check(name, sound, isMusic);
        return (sound.Seconds, isMusic ? Loudness.MeasureWhole(sound) : Loudness.MeasurePeak(sound));
    }

    private void Check(string name, Sound sound, bool loops)
    {
        if (sound.Peak > 0.8)
            AddProblem($"{name} nearly clips: {Sound.ToDecibels(sound.Peak):0.0} dB");
        // A fiftieth of the rate is 20 ms.
        if (sound.FindFirstAudible() > Sound.Rate / 50)
            AddProblem($"{name} begins with {1000 * sound.FindFirstAudible() / Sound.Rate} ms of silence");
        if (MeasureHarshness(sound) > 0.25)
            AddProblem($"{name} is sharp: {MeasureHarshness(sound):P0} of it lies between 2 and 5 kHz");
        if (loops && MeasureSeam(sound) > 2)
            AddProblem($"{name} clicks where it begins again: {MeasureSeam(sound):0.0} times its surroundings");
    }

    private static double MeasureHarshness(Sound sound)
    {
        // Filters overwrite their samples, so they work on a copy; the untouched sound is the
        // divisor below. Running each filter twice makes its edge steeper.
        var band = new Sound(sound.Length);
        band.Add(sound);
        foreach (var filter in new[] { Filter.HighPass(2000), Filter.LowPass(5000) })
        {
            filter.Apply(band);
            filter.Apply(band);
        }
        return band.Left.Sum(x => (double)x * x) / sound.Left.Sum(x => (double)x * x);
    }

    /// <summary>
    /// Returns how sharply the wave bends where the loop begins again, relative to the sharpest bend shortly before and
    /// after.
    /// </summary>
    private static double MeasureSeam(Sound loop)
    {
        const int range = Sound.Rate / 40;
        // The end of the loop followed by its beginning, 25 ms each, so the seam lies between
        // range - 1 and range.
        float[] wave = [.. loop.Left[^range..], .. loop.Left[..range]];
        // A straight line gives 0: 0.1, 0.2, 0.3 does not bend, while 0, 0, 0.5 bends by 0.5.
        double Bend(int i) => Math.Abs(wave[i - 1] - 2 * wave[i] + wave[i + 1]);
        // Leaves out the samples next to the seam, or a click would raise the measure it is
        // compared with.
        double usualBend = Enumerable.Range(1, 2 * range - 2).Where(i => Math.Abs(i - range) > 8).Max(Bend);
        // Keeps a tiny bend in near silence from giving a huge ratio, and prevents division by
        // zero.
        const double inaudible = 0.002;
        return Enumerable.Range(range - 2, 4).Max(Bend) / Math.Max(usualBend, inaudible);
    }

    private string PathOf(string name) => Path.Combine(folder, name + ".ogg");

    private void AddProblem(string problem)
    {
        lock (problems)
            problems.Add(problem);
    }
}
