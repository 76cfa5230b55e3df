namespace Zimoweave;

/// <summary>Zimo's voice.</summary>
public static class ZimoSounds
{
    /// <summary>The numbers of the sounds in the audio type GAMEPLAY_Zimo.</summary>
    private const int Hello = 0, Joy = 1, OhNo = 3;

    public static void PlayZimoSound(int clipIndex, float delay = 0) =>
        AudioManager.Instance.PlaySoundWithIndex(AudioType.GAMEPLAY_Zimo, clipIndex, delay: delay);

    /// <summary>Plays Zimo's reaction to an event on the board, just after the sound of the event itself.</summary>
    public static void Comment(ZimoAct act)
    {
        if (act == ZimoAct.EnterLevel) PlayZimoSound(Hello, .5f);
        // Old mistakes are shown again when a stored board opens. Zimo doesn't react to them.
        if (act == ZimoAct.WrongMove && TileManager.boardReadyToPlay) PlayZimoSound(OhNo, .2f);
        if (act == ZimoAct.LevelWin) PlayZimoSound(Joy, .3f);
    }
}
