namespace Zimoweave;

/// <summary>
/// The button that skips a tutorial. It is visible all the time in tutorials that can be skipped.
/// </summary>
public sealed class SkipTutorialButton : ZimoButton
{
    public SkipTutorialButton()
    {
        Name = "skip";
        Active = false;
        Height = 96;
        Radius = 48;
        Fill = Palette.Glass;
        Shadow = 16;
        Padding = new(40, 0, 40, 0);
        Add(new TutorialObjectIdentifier(UiType.SkipTutorialButton));
        Add(new Label(Text.Tutorials("skip")) { FontSize = 46, Colour = Palette.Soft });
        Add(new KeyCap(Key.Tab)
        {
            Anchor = Place.Bottom, Pivot = Place.Center,
            // While the menu button can be tapped, Tab opens the menu instead.
            Works = () => GameCanvasManager.Current?.pauseMenuButton is { Touchable: false },
        });
    }
}
