namespace Zimoweave;

/// <summary>
/// The button that skips a tutorial. It is small and always there, so that nobody has to sit through a tutorial.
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
        Add(new Label(Text.Tutorials("skip")) { FontSize = 46, Color = Palette.Soft });
        Add(new KeyCap(Key.Tab)
        {
            Anchor = Place.Bottom, Pivot = Place.Center,
            Works = () => GameCanvasManager.Current?.pauseMenuButton is { Touchable: false },  // else it opens the menu
        });
    }
}
