namespace Zimoweave;

/// <summary>Shows in a level how much time the climb has left. On the board itself there is nothing of it.</summary>
public sealed class ClimbOnBoard(LiveEvent climb) : EventOnBoard
{
    public override EventCounter MakeCounter(BoardView view) => new TimeCounter(climb);

    /// <summary>
    /// The remaining time. A tap on it opens the pause menu: the climb can only be seen on the map, and the menu tells
    /// what leaving the level costs.
    /// </summary>
    private sealed class TimeCounter : EventCounter
    {
        public TimeCounter(LiveEvent climb) : base(new Icon(climb.Icon, 66), new TimeLeft(climb) { FontSize = 46 })
        {
            Touchable = true;
            OnTap = () => Game.tileManager!.SetPause();
        }

        protected override bool IsCounting => true;
        protected override void Count(int worth) { }
    }
}
