namespace Zimoweave;

/// <summary>The large word that appears for a moment when a round begins.</summary>
public sealed class StartBanner : Label
{
    public StartBanner() : base(Zimoweave.Text.LiveOps("rush_hour_go"))
    {
        FontSize = 190;
        Weight = 800;
        Colour = Palette.Paper;
        OutlineColour = Palette.Coral;
        OutlineWidth = 22;
        Touchable = false;
        Offset = V(0, -120);
    }

    protected override void OnShow() => Start(ShowBriefly());

    private Steps ShowBriefly()
    {
        yield return GrowIn(.35f, overshoot: 2.5f);
        yield return Wait.Seconds(.7f);
        FadeAway(.25f);
    }
}
