/*
 * Builds gallery pictures of chapter islands at chosen counts of finished levels. The constructor
 * names the pictures, and the private Play overload does the given steps and then lets the host
 * run for a while. Open sets the island's state, and AddZimo stands the figure on one of its
 * stones.
 */
namespace Zimoweave.Gallery;

/// <summary>
/// The island of every chapter: once with its first places restored, one half done and the others closed, and once
/// complete.
/// </summary>
public sealed class Islands : Page
{
    public Islands()
    {
        for (int chapter = 0; chapter < ChapterIslands.Count; chapter++)
        {
            PlayIsland($"island {chapter + 1}", chapter, 13);
            PlayIsland($"island {chapter + 1} done", chapter, 25);
        }
        Play("island solved", host => Open(host, 0, 4).Spots[0].Solve(), 1.2f);
        Play("island sail", host =>
        {
            var zimo = AddZimo(Open(host, 0, 25), 24);
            host.App.Root.Find<IslandView>()!.SailTo(Island.Of(1), zimo);
        }, 3.4f);
    }

    private void PlayIsland(string name, int chapter, int levels) =>
        Play(name, host => AddZimo(Open(host, chapter, levels), levels), 1.5f);

    private void Play(string name, Action<HeadlessHost> steps, float seconds) => Play(name, host =>
    {
        steps(host);
        host.Run(seconds);
    });

    private static Island Open(HeadlessHost host, int chapter, int levels)
    {
        var island = Island.Of(chapter);
        host.App.Root.Add(new IslandView(island));
        host.Step();
        island.Stones.DoneCount = levels;
        for (int i = 0; i < Island.MissionCount; i++)
        {
            // A mission takes five levels: with 13 done, spots 0 and 1 are solved, spot 2 is open
            // at 3 / 5 = .6 and spot 3 is closed. A spot opens as soon as the levels before it are
            // complete, so 10 levels open spot 2 at 0.
            float done = Math.Clamp((levels - 5 * i) / 5f, 0, 1);
            island.Spots[i].Show(done >= 1 ? MissionSpotLook.Solved
                : levels >= 5 * i ? MissionSpotLook.Open : MissionSpotLook.Closed, done);
        }
        return island;
    }

    private static Node AddZimo(Island island, int level)
    {
        var zimo = new Zimo(190) { Pivot = Zimo.Feet };
        island.PutOnStone(zimo, level);
        return zimo;
    }
}
