namespace Zimoweave.Gallery;

/// <summary>The style sheet: every shared part of the interface, in every state. New screens should match it.</summary>
public sealed class Widgets : Page
{
    private static readonly Reward timedRocket = new(Consumable.TimeLimitedBooster, 1,
        """{"EffectType": 1, "BoosterId": 22, "Parameters": "{\"count\": 1, \"duration\": 15}"}""");

    public Widgets()
    {
        Show("style buttons", () => MakeSheet(
            new BigButton("Play"),
            new PriceButton("Continue", 900),
            new BigButton("Watch a video", null, "clapper-board") { Width = 700, Tone = Tone.Green },
            MakeRow(MakeSmallButton("Open", Tone.Blue), MakeSmallButton("Open", Tone.Violet)),
            MakeRow(MakeSmallButton("Delete", Tone.Red), MakeSmallButton("Closed", Tone.Grey)),
            MakeRow(
                new RoundButton("cross-mark"), new RoundButton("gear"),
                AddChild(new RoundButton("magic-wand", null, 150), new Badge("3"))),
            new QuietButton("Give up")));

        Show("style parts", () => MakeSheet(
            MakeRow(MakeBar(.03f, Palette.Leaf), MakeBar(.4f, Palette.Leaf)),
            MakeRow(MakeBar(.75f, Palette.Sun), MakeBar(1, Palette.Sea)),
            MakeRow(MakeRing(.7f, 200), MakeRing(.2f, 150)),
            MakeRow(new ZimoToggle(), new ZimoToggle(true)),
            MakeRow(
                SetUp(new UiIcon(), icon => icon.SetIcon(Consumable.BoosterRocket, 3)),
                SetUp(new IconWithText(), icon => icon.SetIcon("coin", 250)),
                SetUp(new UiIcon(), icon => icon.SetIcon(timedRocket))),
            AddChild(new BigButton("Play"), new ButtonCornerWidget()),
            AddChild(
                MakeSmallButton("Watch", Tone.Green),
                SetUp(new ButtonCornerWidget(), w => w.SetWidgetManually(Consumable.Coin, 40))),
            new BigButton("Later") { IsEnabled = false }));

        Show("style card", () => MakeSheet(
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
                    MakeRow(
                        new RewardTile("coin", "50"), new RewardTile("high-voltage", "+1"),
                        AddChild(new RewardTile("wrapped-gift", "1"), new Badge("New"))),
                    new BigButton("Continue"),
                ],
            }));

        Show("style amounts", () => MakeSheet(
            MakeRow(new RewardTile("coin", "1,250"), new OfferItemUI(new(Consumable.Coin, 3000)),
                new OfferItemUI(timedRocket), new PrizeTile([new(Consumable.Energy, 50)])),
            new SmallGifts([new(Consumable.Coin, 110_000), new(Consumable.Energy, 50), timedRocket],
                new(840, 300), maxIconSize: 180, amountSize: 50),
            SetUp(new RewardIcon().Setup(new(Consumable.Coin, 300)), icon => icon.StandAlone()),
            new Label($"{new Reward(Consumable.Energy, 100).ToInlineText()}   {timedRocket.ToInlineText()}"),
            AddChild(new BigButton("Play"), new Badge("+5"))));

        // Texts in other languages need up to twice the room.
        Show("style long words", () => MakeSheet(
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
                    MakeRow(new RewardTile("coin", "1,250,000"), new RewardTile("rocket", "Unbegrenzt 30 min")),
                    new PriceButton("Weiterspielen", 12900),
                    new BigButton("Kurzes Video ansehen", null, "clapper-board") { Width = 700, Tone = Tone.Green },
                    AddChild(new BigButton("Benachrichtigungen"), new ButtonCornerWidget()),
                    new QuietButton("Nein danke, vielleicht ein anderes Mal"),
                ],
            }));

        Play("style bubbles", host =>
        {
            Zimo zimo = new(420), other = new(260);
            host.App.Root.Add(MakeSheet(zimo, new Node { Height = 300 }, other));
            var screen = host.App.Root.ActualSize;
            string question = "Hello! I am Zimo. Shall we find out who hides in the garden today?";
            SpeechBubbleManager.Say(zimo.Center - new Vector2(-60, 200), question, 0, tapToContinue: true);
            SpeechBubbleManager.Say(new(60, screen.Y * .6f), "Over here!");
            ToolTipBubble.ShowToolTip("Opens at level 12", new(screen.X - 40, screen.Y - 200));
            ToolTipBubble.ShowToolTipUp("Yours", new(screen.X - 300, 60));
            host.Run(.8f);
        });
    }

    private static BigButton MakeSmallButton(string text, Tone tone) => new(text) { Width = 420, Tone = tone };
    private static Node MakeBar(float progress, Color colour) =>
        SetUp(new GenericProgressBar { Width = 420, Colour = colour }, bar => bar.SetProgres(progress));
    private static Node MakeRing(float progress, float size) =>
        SetUp(new CircleProgressBar(size), ring => ring.SetProgres(progress));

    private static T SetUp<T>(T node, Action<T> set)
    {
        set(node);
        return node;
    }

    private static T AddChild<T>(T node, Node child) where T : Node => SetUp(node, p => p.Add(child));
    private static Node MakeRow(params Node[] children) => new() { Layout = Layout.Row(28), Children = children };

    private static Node MakeSheet(params Node[] children) => new()
    {
        Size = Length.Fill,
        Children = [new Backdrop(), new Node { Layout = Layout.Column(48), Children = children }],
    };
}
