/*
 * Checks how tips and speech bubbles replace one another and vanish, in a headless app whose
 * frames pass only as the host runs them. Closing callbacks add to a list, which shows the order
 * of the closings as well as their number.
 */
using System.Numerics;
using Engine;
using Xunit;

namespace Zimoweave;

public class BubbleTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));
    private readonly List<string> closed = [];

    private string Said => string.Join(", ", host.App.Root.All<SpeechBubble>().Select(bubble => bubble.Message));

    [Fact]
    public void A_new_tip_takes_the_place_of_the_last_and_goes_by_itself()
    {
        ToolTipBubble.ShowToolTip("one", new(200, 800), () => closed.Add("one"));
        host.Run(.5f);
        var second = ToolTipBubble.ShowToolTip("two", new(1070, 800), () => closed.Add("two"));
        Assert.Equal(["one"], closed);
        // The bubble needs a frame before its bounds can show that it stays inside the right edge.
        host.Step();
        Assert.True(second.Bounds.Right <= host.App.Root.Extent.X);
        host.Run(4);
        Assert.Equal(["one", "two"], closed);
        Assert.Empty(host.App.Root.All<ToolTipBubble>());
    }

    [Fact]
    public void What_is_said_at_the_same_place_replaces_the_old_and_nothing_silences_all()
    {
        SpeechBubbleManager.Say(new(300, 900), "stays");
        SpeechBubbleManager.Say(new(800, 900), "short", 1);
        host.Run(3);
        Assert.Equal("stays", Said);
        SpeechBubbleManager.Say(new(300, 900), "new");
        SpeechBubbleManager.Say(new(800, 300), "other");
        Assert.Equal("new, other", Said);
        // An empty text clears both bubbles, though neither of them stands at this place.
        SpeechBubbleManager.Say(Vector2.Zero, "");
        Assert.Equal("", Said);
    }
}
