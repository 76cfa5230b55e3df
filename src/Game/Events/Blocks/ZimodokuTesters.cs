/*
 * Puts a button on the LiveOps test page that starts a Zimodoku level.
 */
namespace Zimoweave;

public sealed class ZimodokuTesters : TestersRows
{
    public override void Fill(TestersPages pages) =>
        pages.LiveOps.Button(47, "Start Zimodoku level", () => Game.StartZimodokuLevel());
}
