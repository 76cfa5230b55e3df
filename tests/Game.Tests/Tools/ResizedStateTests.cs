using Zimoweave.Gallery;

/// <summary>
/// Opens some screens of the gallery, and changes the size of the window meanwhile. <c>gallery resized</c> checks all
/// screens.
/// </summary>
public sealed class ResizedStateTests
{
    [Theory]
    [InlineData("map")]
    [InlineData("chapters")]
    [InlineData("map shows looks")]
    [InlineData("board new")]
    [InlineData("lesson Intro 4")]
    [InlineData("won")]
    [InlineData("rewards 5")]
    [InlineData("pass half way")]
    [InlineData("endless board")]
    [InlineData("puzzle begun")]
    [InlineData("club with all tickets")]
    [InlineData("board of the week")]
    [InlineData("rocket halfway")]
    public void A_resized_screen_looks_as_if_it_was_opened_at_the_new_size(string name)
    {
        Log.IsQuiet = true;
        var state = Page.All.SelectMany(page => page.Entries).Single(entry => entry.Name == name);
        Assert.Empty(new ResizedStateCheck(state).FindFaults());
    }
}
