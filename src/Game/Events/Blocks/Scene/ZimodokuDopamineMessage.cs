namespace Zimoweave;

/// <summary>
/// Words of praise that float up from the cleared cells. There are other words for several lines at once.
/// </summary>
public sealed class ZimodokuDopamineMessage : Node
{
    /// <summary>Keys of the text table "LiveOps". The last one of each list is never chosen.</summary>
    private static readonly string[] solveMessage = MakeKeys("yum"), comboMessage = MakeKeys("feast");
    private static readonly Tone[] tones = [Tone.Blue, Tone.Green, Tone.Violet, Tone.Red];

    /// <summary>The widest message that stays inside a phone's window while it springs up.</summary>
    private const float MaxWidth = 860;

    private Node? lastMessage;

    public ZimodokuDopamineMessage()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    private static string[] MakeKeys(string name) =>
        [.. Enumerable.Range(1, 6).Select(i => $"zimodoku_{name}_{i}")];

    /// <param name="center">The middle of the cleared cells on the screen. The message appears at this height, in the
    /// middle of the window.</param>
    public void ShowMessage(Vector2 center, int combo)
    {
        var random = App.Current.Random;
        string[] keys = combo > 1 ? comboMessage : solveMessage;
        lastMessage?.Remove();  // two messages at once can't be read
        var label = Add(new Label(Text.LiveOps(keys[random.Next(keys.Length - 1)]))
        {
            Width = MaxWidth, FontSize = combo > 1 ? 150 : 112, Weight = 800, Colour = Palette.Paper,
            OutlineColour = tones[random.Next(tones.Length)].Edge, OutlineWidth = 26,
        });
        lastMessage = label;
        label.Center = new(ActualSize.X / 2, center.Y);
        label.Start(FloatUp(label, label.Translation, (random.NextSingle() - .5f) * .16f));
    }

    private static Steps FloatUp(Label label, Vector2 from, float lean)
    {
        label.Tween(1.5f, t => label.Translation = from - new Vector2(0, 110 * t), Ease.Linear);
        label.Tween(.34f, t =>
        {
            label.Scale = t;
            label.Rotation = lean * t;
        }, Ease.Back(2.6f));
        yield return Wait.Seconds(1.05f);
        label.FadeAway(.35f);
    }
}
