namespace Zimoweave;

/// <summary>Picks one of several variants at random, but never the same one twice in a row.</summary>
public sealed class PickRandomState(int variantCount)
{
    private int previous;

    /// <summary>Returns a number from 1 to the number of variants.</summary>
    public int GetRandomState()
    {
        if (variantCount < 2) return 1;
        int choices = previous == 0 ? variantCount : variantCount - 1;
        int number = 1 + App.Current.Random.Next(choices);
        if (previous > 0 && number >= previous) number++;  // leaves out the previous number
        previous = number;
        return number;
    }
}
