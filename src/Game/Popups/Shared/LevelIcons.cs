namespace Zimoweave;

/// <summary>What the picture of a level turns into: "tulip" is the icon of that name, others stand in a list.</summary>
public sealed class LevelIcons
{
    private readonly TextTable others = TextTable.Read(App.Current.Assets.Text("settings/LevelIcons.txt"));

    public static string Of(string levelName) =>
        App.One<LevelIcons>().others.Texts.GetValueOrDefault(levelName) ?? levelName.Replace('_', '-');
}
