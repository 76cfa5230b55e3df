/*
 * Builds its content once, in the constructor, from the account's values; a click only runs the
 * caller's action, so the panel serves both for choosing and, made untouchable, for confirming.
 */
namespace Zimoweave;

/// <summary>Shows one of two accounts to choose from: its level, its coins and the date of its installation.</summary>
public sealed class AccountPanel : ZimoButton
{
    public AccountPanel(AccountModel account, Action choose)
    {
        Width = 370;
        Height = 560;
        Radius = 56;
        Fill = Palette.Mist;
        Shadow = 14;
        Layout = Layout.Column(18);
        Padding = new(20, 30, 20, 30);
        // Keeps the chapter at 1 or above, whatever ChapterOf returns for an account with no
        // passed levels.
        int chapter = Math.Max(1, ChaptersSave.ChapterOf(account.levels));
        // ReadAccounts gives 0 ticks when an account has no data, which would show as year 1;
        // ticks above the maximum would make the DateTime constructor throw.
        bool hasDate = account.installDate > 0 && account.installDate <= DateTime.MaxValue.Ticks;
        const string emptyLine = "\u00a0";
        string installDate = hasDate ? Numbers.Format(new DateTime(account.installDate)) : emptyLine;
        // The label counts from the passed levels: 0 passed shows level 1, 41 shows level 42.
        Children =
        [
            new PlacePicture(chapter, 0, isOnIslet: true) { Width = 300, Height = 250 },
            new Label(Text.Misc("level_number", ("number", account.levels + 1))) { FontSize = 62, Weight = 800 },
            new Node
            {
                Layout = Layout.Row(10), Children =
                [
                    new Icon("coin", 64), new Label(Numbers.Format(account.coins)) { FontSize = 52, Weight = 700 },
                ],
            },
            new Label(installDate) { FontSize = 38, Colour = Palette.Soft },
        ];
        SetOnClickEvent(choose);
    }
}
