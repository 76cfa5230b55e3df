namespace Zimoweave;

// How the hamster reacts to the game.
public sealed partial class SceneGameZimodoku
{
    private const float SecondsUntilHungry = 7, SecondsUntilNap = 15;
    private const int MissesUntilScolding = 3;

    private float idleSeconds;
    private int misses;

    private HamsterMood Mood
    {
        get
        {
            if (shapeShifterUi.HeldShape != null) return HamsterMood.Watching;
            if (activeFlyingCandies > 0) return HamsterMood.Eating;
            if (shapeShifterUi.IsStuck) return HamsterMood.Sad;
            // In the tutorial it speaks all the time.
            if (idleSeconds > SecondsUntilNap && !tutorial.Active) return HamsterMood.Asleep;
            return shapeShifterUi.HasUselessShape ? HamsterMood.Worried : HamsterMood.Calm;
        }
    }

    private void UpdateHamster(float delta)
    {
        var hamster = table.Hamster;
        var held = shapeShifterUi.HeldShape;
        hamster.LooksAt = held?.Center;
        float idleBefore = idleSeconds;
        bool isIdle = held == null && activeFlyingCandies <= 0 && !Game.isGamePaused;
        idleSeconds = isIdle ? idleSeconds + delta : 0;
        if (idleBefore < SecondsUntilHungry && idleSeconds >= SecondsUntilHungry)
            PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        var mood = Mood;
        if (mood == hamster.Mood) return;
        if (mood == HamsterMood.Asleep) PlaySound(AudioType.GAMEPLAY_Hamster_Sleep);
        if (hamster.Mood == HamsterMood.Asleep) PlaySound(AudioType.GAMEPLAY_Hamster_Blink);
        hamster.Feel(mood);
    }

    private static void PlaySound(AudioType sound) => AudioManager.Instance.PlaySound(sound);

    /// <summary>
    /// Called when the player has dropped a shape where it doesn't fit. Every third time over the toy box the hamster
    /// scolds.
    /// </summary>
    private void OnMissed(BlockShape shape)
    {
        if (!table.Box.Bounds.Contains(shape.Center.X, shape.Center.Y)) return;
        misses++;
        if (misses % MissesUntilScolding == 0) PlaySound(AudioType.GAMEPLAY_Hamster_Angry);
    }
}
