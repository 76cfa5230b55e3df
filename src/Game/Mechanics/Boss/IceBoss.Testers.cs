namespace Zimoweave;

// Buttons for testers, which show at once what the boss can do. They change its look and its lives, but not the board.
public sealed partial class IceBoss
{
    /// <summary>Creates the buttons.</summary>
    internal Node SetDebugButtons() => new()
    {
        Anchor = Place.TopLeft, Offset = new(20, 190), Layout = Layout.Column(10), Children =
        [
            CreateButton("Reset HP", ResetHP), CreateButton("Attack", Attacking.Raise), CreateButton("Damage", Damage),
            CreateButton("No target", Missed.Raise),
        ],
    };

    private void ResetHP()
    {
        livesCount = Lives;
        Appeared.Raise();
    }

    private void Damage()
    {
        if (livesCount == 0)
        {
            ResetHP();
            return;
        }
        livesCount--;
        Hurt.Raise();
    }

    private static ZimoButton CreateButton(string caption, Action onTap) => new()
    {
        Name = caption, Height = 64, Padding = (18, 0), Radius = 18, Fill = Palette.Glass, OnTap = onTap,
        Children = [new Label(caption) { FontSize = 28, IsPlainText = true }],
    };
}
