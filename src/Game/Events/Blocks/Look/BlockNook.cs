using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A corner of the nursery for popups: the hamster on its table, with some blocks to play with.</summary>
public sealed class BlockNook : Node
{
    private const float Table = 360;

    public readonly Hamster Hamster = new(430)
    {
        Anchor = Place.Top, Pivot = Hamster.Seat, Offset = V(0, Table + 90),
    };

    private readonly HamsterMood mood;

    public BlockNook(HamsterMood mood, params (BlockDye Dye, float X, float Y, float Turn)[] toys)
    {
        (this.mood, Width, Height, Touchable) = (mood, Length.Fill, Length.Fill, false);
        Children =
        [
            new BlockRoom(Table), Hamster,
            .. toys.Select(toy => new Block(toy.Dye)
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Offset = V(toy.X, Table + toy.Y), Turn = toy.Turn,
            }),
        ];
    }

    /// <summary>It sits on the frame, and would like to play along.</summary>
    public static Node Teddy() =>
        new Icon("teddy-bear", 210) { Anchor = Place.BottomRight, Offset = V(74, 44), Origin = Place.Bottom };

    protected override void OnShow() => Hamster.Feel(mood, 0);
}
