namespace Zimoweave;

public sealed partial class GameManager
{
    /// <summary>The player and everything they own.</summary>
    public MyPlayer playerInfo => field ??= new MyPlayer();

    /// <summary>Tells the game that the player got something, or spent it (a negative amount).</summary>
    [NotBuiltYet("the game manager's events")]
    public void NotifyCurrencyChanged(Consumable consumable, int amount) { }
}
