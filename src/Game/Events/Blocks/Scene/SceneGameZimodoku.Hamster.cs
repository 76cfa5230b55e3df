namespace Zimoweave;

// How the hamster reacts to the game.
public sealed partial class SceneGameZimodoku
{
    private const float Hungry = 7, Nap = 15;
    private const int Patience = 3;

    private float idle;
    private int misses;

    private HamsterMood Mood =>
        shapeShifterUi.Held != null ? HamsterMood.Watching
        : activeFlyingCandies > 0 ? HamsterMood.Eating
        : shapeShifterUi.IsStuck ? HamsterMood.Sad
        : idle > Nap ? HamsterMood.Asleep
        : shapeShifterUi.HasUselessShape ? HamsterMood.Worried : HamsterMood.Calm;

    private void Watch(float delta)
    {
        var (hamster, held) = (table.Hamster, shapeShifterUi.Held);
        hamster.LooksAt = held?.Center;
        float before = idle;
        idle = held != null || activeFlyingCandies > 0 || Game.isGamePaused ? 0 : idle + delta;
        if (before < Hungry && idle >= Hungry) Say(AudioType.GAMEPLAY_Hamster_Hungry);
        var mood = Mood;
        if (mood == hamster.Mood) return;
        if (mood == HamsterMood.Asleep) Say(AudioType.GAMEPLAY_Hamster_Sleep);
        if (hamster.Mood == HamsterMood.Asleep) Say(AudioType.GAMEPLAY_Hamster_Blink);
        hamster.Feel(mood);
    }

    private static void Say(AudioType sound) => AudioManager.Instance.PlaySound(sound);

    /// <summary>
    /// Called when the player has dropped a shape where it doesn't fit. Every third time over the toy box the hamster
    /// scolds.
    /// </summary>
    private void Missed(BlockShape shape)
    {
        if (table.Box.Bounds.Contains(shape.Center.X, shape.Center.Y) && ++misses % Patience == 0)
            Say(AudioType.GAMEPLAY_Hamster_Angry);
    }
}
