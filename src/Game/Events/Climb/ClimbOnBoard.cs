namespace Zimoweave;

/// <summary>In a level one sees how long the climb still goes on; on the board itself there is nothing of it.</summary>
public sealed class ClimbOnBoard(LiveEvent climb) : EventOnBoard
{
    public override EventView MakeView(BoardView view) => new Nothing();
    public override EventCounter MakeCounter(BoardView view) => new Time(climb);
    public override void AddToSnapshot(RegularSnapshot snapshot) { }

    private sealed class Nothing : EventView;

    /// <summary>The way to it is the way to the map: first one reads what leaving costs.</summary>
    private sealed class Time : EventCounter
    {
        public Time(LiveEvent climb) : base(new Icon(climb.Icon, 66), new TimeLeft(climb) { FontSize = 46 }) =>
            (Touchable, OnTap) = (true, () => Game.tileManager!.SetPause());

        protected override bool ItCounts => true;
        protected override void Count(int worth) { }
    }
}
