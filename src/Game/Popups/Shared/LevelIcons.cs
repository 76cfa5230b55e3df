namespace Zimoweave;

/// <summary>
/// Finds the icon into which the picture of a level turns. It usually has the same name, such as "tulip"; the
/// exceptions are in a list.
/// </summary>
public sealed class LevelIcons
{
    private readonly TextTable exceptions = TextTable.Read(App.Current.Assets.ReadText("settings/LevelIcons.txt"));

    public static string Of(string levelName) =>
        App.Get<LevelIcons>().exceptions.Texts.GetValueOrDefault(levelName) ?? levelName.Replace('_', '-');
}
