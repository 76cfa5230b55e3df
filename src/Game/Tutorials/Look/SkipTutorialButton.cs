namespace Zimoweave;

/// <summary>Small and quiet, and always there: nobody has to sit through a lesson.</summary>
public sealed class SkipTutorialButton : ZimoButton
{
    public SkipTutorialButton()
    {
        (Name, Active) = ("skip", false);
        (Height, Radius, Fill, Shadow, Padding) = (96, 48, Palette.Glass, 16, new(40, 0, 40, 0));
        Add(new Label(Text.Tutorials("skip")) { FontSize = 46, Color = Palette.Soft });
    }
}
