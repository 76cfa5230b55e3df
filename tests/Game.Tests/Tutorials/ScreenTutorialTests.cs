/// <summary>
/// Checks how tutorials darken the screen around lit nodes, and when their speech bubble appears.
/// The tests add nodes to App.Root, let Host advance the time, and then ask App.Input what a press
/// at a button's center would reach, so a lit button here is one that takes input, not one that
/// looks bright. The nested tutorial and popup classes give the tests small subjects with known
/// content.
/// </summary>
public class ScreenTutorialTests : GameTestBase
{
    [Fact]
    public void The_light_moves_to_what_is_lit_in_the_new_window()
    {
        var buttons = new[] { Place.Top, Place.Bottom }
            .Select(anchor => App.Root.Add(new BigButton("") { Anchor = anchor })).ToArray();
        App.Root.Add(new TestTutorial(buttons[0], buttons[1]));
        Host.Run(.1f);
        Assert.Equal([true, false], buttons.Select(IsLit));
        // Only the window changes here and the tutorial is not told, so the light has to move by
        // itself. The new size must count as wide for App.Current.IsWide.
        App.Resize(1440, 900);
        Host.Run(.1f);
        Assert.Equal([false, true], buttons.Select(IsLit));
    }

    [Fact]
    public void The_dark_fades_out_but_blocks_nothing_meanwhile()
    {
        var buttons = new[] { Place.Top, Place.Bottom }
            .Select(anchor => App.Root.Add(new BigButton("") { Anchor = anchor })).ToArray();
        var tutorial = App.Root.Add(new TestTutorial(buttons[0], buttons[1]));
        Host.Run(.5f);
        Assert.True(ScreenTutorial.IsShowing);
        var dark = tutorial.Find<SpotlightImage>()!;
        tutorial.Brighten();
        // A single step catches the fade midway: an opacity of at most .99 shows that it has
        // begun, and at least .3 that the dark has not simply vanished.
        Host.Step();
        Assert.InRange(dark.Opacity, .3f, .99f);
        Assert.Equal((true, true, false), (IsLit(buttons[0]), IsLit(buttons[1]), ScreenTutorial.IsShowing));
        Host.Run(.3f);
        Assert.False(dark.IsVisible);
    }

    /// <summary>A popup that fills the screen may be hidden within a frame.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tutorial_speaks_again_when_the_popup_that_covered_it_has_closed(bool liesOver)
    {
        NodeFactory.Instance.Add("ComicPopup", () => new ExplainedPopup());
        PopupManager.Instance.ShowPopupNow(PopupType.Comic);
        // The first pass closes a language popup that was never opened, which checks that the
        // bubble shows at the start. The second covers it and the third uncovers it again.
        foreach (bool isCovered in new[] { false, true, false })
        {
            if (isCovered) PopupManager.Instance.ShowPopupNow(PopupType.Language, showOverCurrentPopup: liesOver);
            else PopupManager.Instance.ClosePopupByType(PopupType.Language);
            Host.Run(1.5f);
            Host.PaintUntilDone();
            Assert.Equal(!isCovered, App.Root.Find<SpeechBubble>() != null);
        }
    }

    private sealed class ExplainedPopup : PopupBase
    {
        protected override Node Build()
        {
            popuper.fillsScreen = true;
            return new SpeakingTutorial();
        }
    }

    private sealed class SpeakingTutorial : ScreenTutorial
    {
        public SpeakingTutorial() => Say(() => new(500, 900), "Hello!");
    }

    private bool IsLit(Node button) => App.Input.Reaches(button, button.Center);

    private sealed class TestTutorial(Node litInNarrowWindow, Node litInWideWindow) : ScreenTutorial
    {
        protected override void OnShow()
        {
            base.OnShow();
            // The target is passed as a function, so it can be evaluated again after a resize. A
            // node chosen once would stay lit in the wide window.
            Light(() => [(App.Current.IsWide() ? litInWideWindow : litInNarrowWindow, 0)]);
        }

        /// <summary>
        /// Light without targets ends the darkness, and both buttons become reachable.
        /// </summary>
        public void Brighten() => Light();
    }
}
