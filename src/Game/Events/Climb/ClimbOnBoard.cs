namespace Zimoweave;

/// <summary>In a level one sees how far the climb is; on the board itself there is nothing of it.</summary>
public sealed class ClimbOnBoard(IClimb climb, string icon) : EventOnBoard
{
    public override EventView MakeView(BoardView view) => new Nothing();
    public override EventCounter MakeCounter(BoardView view) => new Progress(icon, climb.ShowCurrentProgress);
    public override void AddToSnapshot(RegularSnapshot snapshot) { }

    private sealed class Nothing : EventView;

    /// <summary>The way to it is the way to the map: first one reads what leaving costs.</summary>
    private sealed class Progress : EventCounter
    {
        public Progress(string icon, string climb)
            : base(new Icon(icon, 66), new Label(climb) { FontSize = 46, Weight = 800 }) =>
            (Touchable, OnTap) = (true, () => Game.tileManager!.SetPause());

        protected override bool ItCounts => true;
        protected override void Count(int worth) { }
    }
}
