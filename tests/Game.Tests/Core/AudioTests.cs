/// <summary>
/// Plays effects and music through AudioManager and reads the outcome from App.Sound, which lists
/// the clips played and holds the volume of the music. Time passes only as the host runs frames, so
/// fades can be examined halfway.
/// </summary>
public class AudioTests : GameTestBase
{
    private static AudioManager audio => AudioManager.Instance;
    private Sound Sound => App.Sound;

    /// <summary>
    /// Ties the clock to the simulated time, so that it advances with the frames and not with real
    /// time.
    /// </summary>
    public AudioTests() => App.Clock = () => new DateTime(2026, 1, 1).AddSeconds(App.Time);

    [Fact]
    public void Every_audio_type_has_clips_and_an_invalid_index_plays_nothing()
    {
        foreach (var type in Enum.GetValues<AudioType>()[1..])
            Assert.True(Sound.Has(audio.LoadSound(type)!.clip), $"{type}");
        // The index counts from zero, so 2 plays the clip ending in -3. Index 15 and the type 77
        // do not exist and must add nothing to the list.
        audio.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, 2);
        audio.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, 15);
        audio.PlaySound((AudioType)77);
        Assert.Equal(["GAMEPLAY_TileFilledCorrect-3"], Sound.Played);
    }

    [Fact]
    public void Music_gets_quieter_while_the_win_sound_plays()
    {
        audio.PlaySound(AudioType.GAMEPLAY_EndLevelSuccess);
        Assert.Equal(-5.6f, Sound.Music.Decibels, 0.01f);
        Host.Run(1);
        audio.PlaySound(AudioType.UI_ButtonClick);
        Assert.InRange(Sound.Music.Decibels, -5, -2);
        Host.Run(3);
        Assert.Equal(0, Sound.Music.Decibels);
    }

    [Fact]
    public void Playing_the_current_music_again_continues_it_unless_it_was_faded_out()
    {
        audio.PlayMusic(AudioType.MUSIC_Map);
        audio.PlayMusic(AudioType.MUSIC_Map, fadeTime: 1);
        Assert.Single(Sound.Played);
        audio.StopMusic(fadeOutTime: 1);
        Host.Run(.5f);
        // The old piece is still fading out, so it starts anew and is listed a second time. The
        // two seconds after this show that the earlier fade does not stop it.
        audio.PlayMusic(AudioType.MUSIC_Map);
        Assert.Equal(2, Sound.Played.Count);
        Host.Run(2);
        Assert.True(audio.MusicClipIsPlaying("MUSIC_Map"));
    }

    [Fact]
    public void Each_win_brings_the_next_piece_of_music_and_a_retry_keeps_its_piece()
    {
        // The number of wins picks one of three pieces in turn: 60 gives the first, 62 the third,
        // 63 the first again. The repeated 62 is a retry, which adds no entry.
        foreach (int wins in (int[])[60, 61, 62, 62, 63])
        {
            Player.Stats.LifetimeStats = new() { levelsPassed = wins };
            Game.StartLevel(30);
            GameManager.OnEnterLevelAnimationFinished.Raise();
            Host.Run(1);
        }
        Assert.Equal(["MUSIC_DefaultMusic-1", "MUSIC_DefaultMusic-2", "MUSIC_DefaultMusic-3", "MUSIC_DefaultMusic-1"],
            Sound.Played);
    }

    [Fact]
    public void Muted_effects_play_nothing_and_the_setting_is_saved()
    {
        audio.SetSFXMute(true, saveSettings: true);
        audio.PlaySound(AudioType.UI_ButtonClick);
        Assert.Empty(Sound.Played);
        Assert.Equal(1, Preferences.Current.GetInt("SfxMute"));
        audio.SetSFXMute(false, saveSettings: true);
        audio.PlaySound(AudioType.UI_ButtonClick);
        Assert.Single(Sound.Played);
    }
}
