/// <summary>
/// Checks the helpers that split a count into rows and shuffle a list.
/// </summary>
public class ListTests : GameTestBase
{
    [Fact]
    public void Icons_are_split_into_balanced_rows()
    {
        // Ten icons with at most four in a row need three rows, filled as 4, 3, 3 and not 4, 4, 2.
        Assert.Equal([4, 3, 3], Extensions.PyramidSort(10, 4));
        Assert.Equal([4, 3], Extensions.PyramidSort(7, 4));
        Assert.Empty(Extensions.PyramidSort(0, 4));
    }

    [Fact]
    public void Shuffling_keeps_all_elements_and_repeats_with_the_same_seed()
    {
        List<int> numbers = [.. Enumerable.Range(0, 10)];
        // With one seed, drawing three elements must give the start of the full shuffle.
        Assert.Equal(numbers.ShuffleList(3, seed: 7), numbers.ShuffleList(seed: 7)[..3]);
        Assert.Equal(numbers, numbers.ShuffleList().Order());
    }
}
