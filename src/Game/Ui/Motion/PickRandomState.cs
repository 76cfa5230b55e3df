namespace Zimoweave;

/// <summary>Picks one of several variants at random, but never the same one twice in a row.</summary>
public sealed class PickRandomState(int maxClips)
{
    private int prevRnd;

    /// <summary>Returns a number from 1 to the number of variants.</summary>
    public int GetRandomState()
    {
        if (maxClips < 2) return 1;
        int others = prevRnd == 0 ? maxClips : maxClips - 1, drawn = 1 + App.Current.Random.Next(others);
        return prevRnd = prevRnd > 0 && drawn >= prevRnd ? drawn + 1 : drawn;
    }
}
