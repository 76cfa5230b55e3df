namespace Zimoweave;

/// <summary>A picture for popups: the hamster on its table in the nursery, with some blocks to play with.</summary>
public sealed class HamsterPicture : Node
{
    public readonly Hamster Hamster;
    private readonly HamsterMood mood;

    /// <param name="toys">The blocks beside the hamster, and how far each stands from the middle.</param>
    public HamsterPicture(HamsterMood mood, params (BlockKind Kind, float X)[] toys)
    {
        this.mood = mood;
        Size = Length.Fill;
        Touchable = false;
        Hamster = new Hamster(430) { Anchor = Place.Bottom, Pivot = Hamster.SeatPivot, Offset = V(0, -80) };
        Children =
        [
            new BlockRoom(tableHeight: 170), Hamster,
            .. toys.Select(toy => new Block(toy.Kind) { Anchor = Place.Bottom, Offset = V(toy.X, -24) }),
        ];
    }

    /// <summary>Creates a teddy bear that sits on the frame of the picture.</summary>
    public static Node MakeTeddy() =>
        new Icon("teddy-bear", 210) { Anchor = Place.BottomRight, Offset = V(74, 44), Origin = Place.Bottom };

    protected override void OnShow() => Hamster.Feel(mood, 0);
}
