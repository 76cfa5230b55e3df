namespace Zimoweave;

/// <summary>
/// The seasons for which the game can be dressed. Their names are parts of file names and of text keys.
/// </summary>
public enum ActiveSeasonality
{
    Standard, Halloween, Christmas, NewYear, ChineseNewYear, Thanksgiving, Valentines, StPatricks, MardiGras,
    Easter, Spring,
    WorldEnvironmentDay, Summer, Bday, FourthJuly, Olympics, Cookoff, March8, Pride, Winter, Autumn,
}
