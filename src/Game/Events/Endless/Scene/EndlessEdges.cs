namespace Zimoweave;

/// <summary>A strip of bright water under the surface, into which the rows of the ranking fade.</summary>
public sealed class EndlessHaze : Box
{
    public EndlessHaze()
    {
        Width = Length.Fill;
        Height = 36;
        Anchor = Place.TopLeft;
        Touchable = false;
        Fill = new Fill(new(0xFF4DC4EA), new(0x004DC4EA));
    }
}

/// <summary>Dark water over the lower edge of the screen, as if the ranking went on below.</summary>
public sealed class EndlessAbyss : Node
{
    private static readonly Color dark = new(0xFF2A4496), edge = new(0xFF3C62BE);

    public EndlessAbyss()
    {
        Width = Length.Fill;
        Anchor = Place.Bottom;
        Touchable = false;
        Children =
        [
            new Box { Size = Length.Fill, Fill = dark },
            new Waves(dark, edge) { Offset = new(0, -50) },
        ];
    }
}
