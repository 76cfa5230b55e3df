/*
 * Adds debug entries that start the event or a level, and one that fills the tray of the open game
 * with a chosen shape.
 */
namespace Zimoweave;

public sealed class ZimodokuDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.LiveOps.Button(37, "Start Zimodoku Event", () =>
        {
            Player.Currencies.Reset(Consumable.ZimodokuJello, "debug_tool");
            new AdFreeZimodokuJello().Save();
            TestRuns.Start<Zimodoku>();
        }, stays: true);
        pages.LiveOps.Button(47, "Start Zimodoku level", () => Game.StartZimodokuLevel(), stays: true);
        pages.Dev.Number(88, "Set Zimodoku Shapes", shape =>
        {
            // Only too large an index is refused; a negative one passes and makes SetAllShapes
            // deal random shapes.
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(shape, ZimodokuShape.All.Count);
            Require(App.Current.Root.Find<SceneGameZimodoku>()).SetAllShapes(shape);
        });
    }
}
