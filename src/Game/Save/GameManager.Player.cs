namespace Zimoweave;

public sealed partial class GameManager
{
    /// <summary>The player and everything they own.</summary>
    public MyPlayer playerInfo => field ??= new MyPlayer();
}
