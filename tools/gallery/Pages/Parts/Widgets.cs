namespace Zimoweave.Gallery;

/// <summary>The style sheet: every shared part of the interface, in every state. New screens should match it.</summary>
public sealed class Widgets : Page
{
    private static readonly Reward timedRocket = new(Consumable.TimeLimitedBooster, 1,
        """{"EffectType": 1, "BoosterId": 22, "Parameters": "{\"count\": 1, \"duration\": 15}"}""");

    public Widgets()
    {
        Show("style buttons", () => Sheet(
            new BigButton("Play"),
            new PriceButton("Continue", 900),
            new BigButton("Watch a video", null, "clapper-board") { Width = 700, Tone = Tone.Green },
            Row(Small("Open", Tone.Blue), Small("Open", Tone.Violet)),
            Row(Small("Delete", Tone.Red), Small("Closed", Tone.Grey)),
            Row(
                new RoundButton("cross-mark"), new RoundButton("gear"),
                With(new RoundButton("magic-wand", null, 150), new Badge("3"))),
            new QuietButton("Give up")));

        Show("style parts", () => Sheet(
            Row(Bar(.03f, Palette.Leaf), Bar(.4f, Palette.Leaf)),
            Row(Bar(.75f, Palette.Sun), Bar(1, Palette.Sea)),
            Row(Ring(.7f, 200), Ring(.2f, 150)),
            Row(new ZimoToggle(), new ZimoToggle(true)),
            Row(
                Ready(new UiIcon(), icon => icon.SetIcon(Consumable.BoosterRocket, 3)),
                Ready(new IconWithText(), icon => icon.SetIcon("coin", 250)),
                Ready(new UiIcon(), icon => icon.SetIcon(timedRocket))),
            With(new BigButton("Play"), new ButtonCornerWidget()),
            With(
                Small("Watch", Tone.Green),
                Ready(new ButtonCornerWidget(), w => w.SetWidgetManually(Consumable.Coin, 40))),
            new BigButton("Later") { IsEnabled = false }));

        Show("style card", () => Sheet(
            new Counter("coin", 1240),
            new Card
            {
                Width = 900, Padding = new(60, 130, 60, 64), Layout = Layout.Column(34),
                Children =
                [
                    new Ribbon("Wonderful!"),
                    RoundButton.Close(() => { }),
                    new Icon("lion", 300),
                    new Label($"You found the {Palette.Highlight("lion")}!") { FontSize = 60 },
                    Row(
                        new RewardTile("coin", "50"), new RewardTile("high-voltage", "+1"),
                        With(new RewardTile("wrapped-gift", "1"), new Badge("New"))),
                    new BigButton("Continue"),
                ],
            }));

        // Texts in other languages need up to twice the room.
        Show("style long words", () => Sheet(
            new Card
            {
                Width = 900, Padding = new(60, 130, 60, 64), Layout = Layout.Column(34),
                Children =
                [
                    new Ribbon("Herzlichen Glückwunsch!"),
                    RoundButton.Close(() => { }),
                    new Label("Möchtest du deine Belohnungen jetzt abholen und sofort weiterspielen?")
                    {
                        FontSize = 54, MaxLines = 0,
                    },
                    Row(new RewardTile("coin", "1,250,000"), new RewardTile("rocket", "Unbegrenzt 30 min")),
                    new PriceButton("Weiterspielen", 12900),
                    new BigButton("Kurzes Video ansehen", null, "clapper-board") { Width = 700, Tone = Tone.Green },
                    With(new BigButton("Benachrichtigungen"), new ButtonCornerWidget()),
                    new QuietButton("Nein danke, vielleicht ein anderes Mal"),
                ],
            }));

        Play("style bubbles", host =>
        {
            Zimo zimo = new(420), other = new(260);
            host.App.Root.Add(Sheet(zimo, new Node { Height = 300 }, other));
            var screen = host.App.Root.ActualSize;
            string question = "Hello! I am Zimo. Shall we find out who hides in the garden today?";
            SpeechBubbleManager.Say(zimo.Center - new Vector2(-60, 200), question, 0, tapToContinue: true);
            SpeechBubbleManager.Say(new(60, screen.Y * .6f), "Over here!");
            ToolTipBubble.ShowToolTip("Opens at level 12", new(screen.X - 40, screen.Y - 200));
            ToolTipBubble.ShowToolTipUp("Yours", new(screen.X - 300, 60));
            host.Run(.8f);
        });
    }

    private static BigButton Small(string text, Tone tone) => new(text) { Width = 420, Tone = tone };
    private static Node Bar(float progress, Color colour) =>
        Ready(new GenericProgressBar { Width = 420, Colour = colour }, bar => bar.SetProgres(progress));
    private static Node Ring(float progress, float size) =>
        Ready(new CircleProgressBar(size), ring => ring.SetProgres(progress));

    private static T Ready<T>(T part, Action<T> set)
    {
        set(part);
        return part;
    }

    private static T With<T>(T part, Node child) where T : Node => Ready(part, p => p.Add(child));
    private static Node Row(params Node[] children) => new() { Layout = Layout.Row(28), Children = children };

    private static Node Sheet(params Node[] children) => new()
    {
        Width = Length.Fill, Height = Length.Fill,
        Children = [new Backdrop(), new Node { Layout = Layout.Column(48), Children = children }],
    };
}
