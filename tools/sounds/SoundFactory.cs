using System.Collections.Concurrent;
using Sounds.Effects;
using Sounds.Music;
using Sounds.Studio;

namespace Sounds;

/// <summary>Turns the texts of tunes and effects into sound files, for all names that are wanted.</summary>
public sealed class SoundFactory(string fontPath, string folder, Func<string, bool> isWanted)
{
    // 0.4 gives about 100 kilobits per second for this music, which is enough for clean loops and soft endings.
    private const float Quality = 0.4f;

    private readonly Band band = new(fontPath);

    /// <summary>The description of each sound, by its name.</summary>
    public SortedDictionary<string, string> Descriptions { get; } = new(StringComparer.Ordinal);

    public List<string> Problems { get; } = [];

    public void Run()
    {
        Directory.CreateDirectory(folder);
        var jobs = ListTuneJobs().Concat(ListEffectJobs()).ToList();
        Parallel.ForEach(Partitioner.Create(jobs, loadBalance: true), job => job());
    }

    private IEnumerable<Action> ListTuneJobs()
    {
        foreach (string path in Directory.GetFiles("texts/tunes", "*.txt"))
        {
            string name = Path.GetFileNameWithoutExtension(path);
            Descriptions[name] = File.ReadLines(path).First().TrimStart('#', ' ');
            if (!isWanted(name))
                continue;
            var tune = TuneFile.Read(path);
            Problems.AddRange(ClashFinder.Find(tune).Distinct().Select(clash => $"{name}, {clash}"));
            yield return () => Save(name, new Mixer(band).Mix(tune), loops: true);
        }
    }

    private IEnumerable<Action> ListEffectJobs()
    {
        var effectFile = new EffectFile();
        foreach (string path in Directory.GetFiles("texts/effects", "*.txt").Order(StringComparer.Ordinal))
            effectFile.Read(path);
        var effectMaker = new EffectMaker(band, effectFile.Creatures);
        // Names that begin with a small letter are parts which only other effects use.
        foreach (var effect in effectFile.Effects.Where(effect => char.IsUpper(effect.Name[0])))
        {
            Descriptions[effect.Name] = effect.Description;
            if (isWanted(effect.Name))
                yield return () => Save(effect.Name, effectMaker.Make(effect), loops: false);
        }
    }

    private void Save(string name, Sound sound, bool loops) =>
        OggFile.Save(sound, Path.Combine(folder, name + ".ogg"), Quality, loops);
}
