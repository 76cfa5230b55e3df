namespace Zimoweave;

/// <summary>Plays the game's music and effects.</summary>
public sealed class AudioManager : PersistentSingleton<AudioManager>
{
    [NotBuiltYet("the mixer")]
    public void PlaySound(AudioType type, float fadeTime = 0, float delay = 0) { }
    /// <summary>One of the clips of a type: the first is 0.</summary>
    [NotBuiltYet("the mixer")]
    public void PlaySoundWithIndex(AudioType type, int audioClipIndex, float fadeTime = 0, float delay = 0) { }
    [NotBuiltYet("the mixer")]
    public void PlayMusic(AudioType type, float fadeTime = 0, float delay = 0) { }
    [NotBuiltYet("the mixer")]
    public void StopMusic(float fadeOutTime = 0, float delay = 0) { }
}
