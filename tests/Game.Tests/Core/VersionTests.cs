/// <summary>
/// Checks that version texts become numbers which can be compared, with and without the patch.
/// </summary>
public class VersionTests : GameTestBase
{
    /// <summary>
    /// Unreadable input gives -1, which is less than any real version. 10.10.00 and 10.10.1 differ
    /// as 101000 and 101001, but both give 1010 without the patch.
    /// </summary>
    [Theory]
    [InlineData("1.10.2", 1102, 11)]
    [InlineData("10.10.00", 101000, 1010)]
    [InlineData("10.10.1", 101001, 1010)]
    [InlineData("11.0.0", 110000, 1100)]
    [InlineData("1.2a", -1, 1)]
    [InlineData("", -1, -1)]
    [InlineData(null, -1, -1)]
    public void Version_texts_are_parsed_to_comparable_numbers(string? version, int expectedVersion, int withoutPatch)
    {
        Assert.Equal(expectedVersion, Util.ParseVersionString(version));
        Assert.Equal(withoutPatch, Util.ConvertAppVersionWithoutPatch(version));
    }

    /// <summary>A version without a patch number, such as 11.0, would count as 1100, and so as older.</summary>
    [Fact]
    public void This_version_counts_as_no_older_than_10_10_00() =>
        Assert.InRange(Util.ParseVersionString(Util.GetAppVersion), 101000, int.MaxValue);
}
