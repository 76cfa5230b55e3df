/*
 * Shows 0 until the first lines are scored, then replaces the text with each total that OnScored
 * brings; the signal carries the whole score, not the points just won.
 */
namespace Zimoweave;

/// <summary>Shows the score of the run.</summary>
public sealed class NonstopScore : Box
{
    private readonly Label scoreText = new("0") { FontSize = 58, Weight = 800, Colour = Palette.Ink };

    public NonstopScore()
    {
        this.MakePill(92);
        Padding = (26, 0);
        Layout = Layout.Row(14);
        Children = [new Icon("trophy", 66), scoreText, new TutorialObject(TutorialSceneObjectId.Score)];
    }

    protected override void OnEnter() => Listen(NonstopLevelSceneHandler.OnScored, score =>
    {
        scoreText.Text = Numbers.Format(score);
        Pulse(.4f, growth: .2f);
    });
}
