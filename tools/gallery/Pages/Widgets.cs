/*
 * Registers four states that lay out sample parts with fixed values, so that their pictures can be
 * compared by eye. Three of them only build a tree of nodes; the bubbles need a running game and
 * therefore work on the host. Ready, Row and Sheet let a whole tree be written as one expression.
 */
namespace Zimoweave.Gallery;

/// <summary>The style sheet: every shared part in every state. Screens are judged against it.</summary>
public sealed class Widgets : Page
{
    public Widgets()
    {
        // The nodes are created inside the lambda, so each call builds its own tree and no node is
        // shared between two games.
        Show("style buttons", () => Sheet(
            new BigButton("Play"),
            new PriceButton("Continue", 900),
            new BigButton("Watch a video", null, "clapper-board") { Width = 700, Tone = Tone.Green },
            Row(new BigButton("Open") { Width = 420, Tone = Tone.Blue }, new BigButton("Open") { Width = 420, Tone = Tone.Violet }),
            Row(new BigButton("Delete") { Width = 420, Tone = Tone.Red }, new BigButton("Closed") { Width = 420, Tone = Tone.Grey }),
            Row(new RoundButton("cross-mark"), new RoundButton("gear"), new RoundButton("magic-wand", null, 150) { Children = [new Badge("3")] }),
            new QuietButton("Give up")));

        Show("style parts", () => Sheet(
            Row(Ready(new GenericProgressBar { Width = 420 }, bar => bar.SetProgres(.03f)), Ready(new GenericProgressBar { Width = 420 }, bar => bar.SetProgres(.4f))),
            Row(Ready(new GenericProgressBar { Width = 420, Colour = Palette.Sun }, bar => bar.SetProgres(.75f)), Ready(new GenericProgressBar { Width = 420, Colour = Palette.Sea }, bar => bar.SetProgres(1))),
            Row(Ready(new CircleProgressBar(), ring => ring.SetProgres(.7f)), Ready(new CircleProgressBar(150) { Colour = Palette.Sun }, ring => ring.SetProgres(.2f))),
            Row(new ZimoToggle(), new ZimoToggle(true)),
            Row(Ready(new UiIcon(), icon => icon.SetIcon(Consumable.BoosterRocket, 3)), Ready(new IconWithText(), icon => icon.SetIcon("coin", 250)), Ready(new UiIcon(), icon => icon.SetIcon(TimedRocket))),
            new BigButton("Play") { Children = [new ButtonCornerWidget()] },
            new BigButton("Watch") { Tone = Tone.Green, Children = [Ready(new ButtonCornerWidget(), corner => corner.SetWidgetManually(Consumable.Coin, 40))] },
            new BigButton("Later") { Interactable = false }));

        Play("style bubbles", host =>
        {
            Zimo zimo = new(420), other = new(260);
            // The sheet joins the root before zimo.Center is read below, because the first bubble
            // is placed relative to that node.
            host.App.Root.Add(Sheet(zimo, new Node { Height = 300 }, other));
            // The other bubbles are placed from this extent and so follow the window's shape: with
            // 1000 by 2000 units they are put at (60, 1200), (960, 1800) and (700, 60).
            var screen = host.App.Root.Extent;
            // Subtracting a negative X moves the point to the right: a centre of (500, 700) gives
            // (560, 500).
            SpeechBubbleManager.Say(zimo.Center - new Vector2(-60, 200), "Hello! I am Zimo. Shall we find out who hides in the garden today?", 0, true);
            SpeechBubbleManager.Say(new(60, screen.Y * .6f), "Over here!");
            ToolTipBubble.ShowToolTip("Opens at level 12", new(screen.X - 40, screen.Y - 200));
            ToolTipBubble.ShowToolTipUp("Yours", new(screen.X - 300, 60));
            // The picture is taken once these steps return, so this decides how far the bubbles
            // have got in it.
            host.Run(.8f);
        });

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
                    new Label($"You found the {Palette.Strong("lion")}!") { FontSize = 60 },
                    Row(new RewardTile("coin", "50"), new RewardTile("high-voltage", "+1"), new RewardTile("wrapped-gift", "1") { Children = [new Badge("New")] }),
                    new BigButton("Continue"),
                ],
            }));
    }

    /// <summary>
    /// Parameters is itself JSON inside a JSON string, so its quotes keep their backslashes; the
    /// raw literal passes them on unchanged.
    /// </summary>
    private static readonly Reward TimedRocket = new(Consumable.TimeLimitedBooster, 1,
        """{"EffectType": 1, "BoosterId": 22, "Parameters": "{\"count\": 1, \"duration\": 15}"}""");

    /// <summary>
    /// Calls a method on a part in the middle of an expression, where an object initializer could
    /// only set properties. It returns the same instance, and set runs before the part is given to
    /// a parent.
    /// </summary>
    private static T Ready<T>(T part, Action<T> set)
    {
        set(part);
        return part;
    }

    private static Node Row(params Node[] children) => new() { Layout = Layout.Row(28), Children = children };

    /// <summary>
    /// The backdrop is a sibling of the column, not an item in it, so it takes no place among the
    /// parts. Within this class the name Sheet means this method, not the static class in the same
    /// namespace.
    /// </summary>
    private static Node Sheet(params Node[] children) => new()
    {
        Width = Length.Fill, Height = Length.Fill,
        Children = [new Backdrop(), new Node { Layout = Layout.Column(48), Children = children }],
    };
}
