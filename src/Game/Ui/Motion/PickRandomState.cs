namespace Zimoweave;

/// <summary>Picks one of several variants at random, but never the same one twice in a row.</summary>
public sealed class PickRandomState(int maxClips)
{
    /// <summary>The number that was chosen last.</summary>
    private int prevRnd;

    /// <summary>Returns a number from 1 to the number of variants.</summary>
    public int GetRandomState()
    {
        if (maxClips < 2) return 1;
        int choices = prevRnd == 0 ? maxClips : maxClips - 1;
        int number = 1 + App.Current.Random.Next(choices);
        if (prevRnd > 0 && number >= prevRnd) number++;  // leaves out the previous number
        prevRnd = number;
        return number;
    }
}
