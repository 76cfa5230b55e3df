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
        App.Resize(1440, 900);
        Host.Run(.1f);
        Assert.Equal([false, true], buttons.Select(IsLit));
    }

    private bool IsLit(Node button) => App.Input.Reaches(button, button.Center);

    private sealed class TestTutorial(Node litInNarrowWindow, Node litInWideWindow) : ScreenTutorial
    {
        protected override void OnShow()
        {
            base.OnShow();
            Light(() => [(App.Current.IsWide() ? litInWideWindow : litInNarrowWindow, 0)]);
        }
    }
}
