namespace Zimoweave;

// What the hamster makes of the game.
public sealed partial class SceneGameZimodoku
{
    private const float Nap = 14;

    private float idle;

    private HamsterMood Mood =>
        shapeShifterUi.Held != null ? HamsterMood.Watching
        : activeFlyingCandies > 0 ? HamsterMood.Eating
        : zimodokuBoard.IsLost ? HamsterMood.Sad
        : idle > Nap ? HamsterMood.Asleep
        : zimodokuBoard.Fullness > .55f ? HamsterMood.Worried : HamsterMood.Calm;

    private void Watch(float delta)
    {
        var held = shapeShifterUi.Held;
        idle = held != null || activeFlyingCandies > 0 || Game.isGamePaused ? 0 : idle + delta;
        table.Hamster.LooksAt = held?.Center;
        if (Mood is var mood && mood != table.Hamster.Mood) table.Hamster.Feel(mood);
    }
}
