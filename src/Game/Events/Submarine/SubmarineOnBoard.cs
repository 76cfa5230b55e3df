namespace Zimoweave;

/// <summary>In a level one sees how far the climb is; on the board itself there is nothing of it.</summary>
public sealed class SubmarineOnBoard : EventOnBoard
{
    public override EventView MakeView(BoardView view) => new Nothing();
    public override EventCounter MakeCounter(BoardView view) => new Progress();
    public override void AddToSnapshot(RegularSnapshot snapshot) { }

    private sealed class Nothing : EventView;

    private sealed class Progress() : EventCounter(
        new Icon("submarine", 66), new Label(Climb) { FontSize = 46, Weight = 800 })
    {
        private static string Climb => EventsManager.Get<DavurezizEzirEventController>().ShowCurrentProgress;

        protected override void Count(int worth) { }
    }
}
