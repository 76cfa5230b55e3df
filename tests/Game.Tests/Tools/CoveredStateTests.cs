using Zimoweave.Gallery;

/// <summary>
/// Runs some shows of the gallery, and covers them with another popup halfway. <c>gallery covered</c> checks all shows.
/// </summary>
public sealed class CoveredStateTests
{
    [Theory]
    [InlineData("rewards 5")]
    [InlineData("clash all towers won")]
    [InlineData("clash jump to a tower")]
    [InlineData("garden grows")]
    [InlineData("chest team, wakes up")]
    [InlineData("pass coins fly")]
    [InlineData("pass lesson 3")]
    [InlineData("sweets end")]
    [InlineData("dice game throw 0.8")]
    [InlineData("puzzle wakes 1.0")]
    [InlineData("story book")]
    [InlineData("petday egg")]
    [InlineData("rush hour beside a level, just begun")]
    public void Covering_an_animation_with_another_popup_does_not_change_its_result(string name)
    {
        Log.IsQuiet = true;
        var state = Page.All.SelectMany(page => page.Entries).Single(entry => entry.Name == name);
        Assert.Empty(new CoveredStateCheck(state).FindFaults());
    }
}
