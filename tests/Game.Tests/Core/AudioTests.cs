public class AudioTests : GameTest
{
    private static AudioManager audio => AudioManager.Instance;
    private Sound Sound => App.Sound;

    public AudioTests() => App.Clock = () => new DateTime(2026, 1, 1).AddSeconds(App.Time);

    [Fact]
    public void Every_type_has_its_clips_and_an_index_beyond_them_is_silent()
    {
        foreach (var type in Enum.GetValues<AudioType>()[1..])
            Assert.True(Sound.Has(audio.LoadSound(type)!.clip), $"{type}");
        audio.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, 2);
        audio.PlaySoundWithIndex(AudioType.GAMEPLAY_TileFilledCorrect, 15);
        audio.PlaySound((AudioType)77);
        Assert.Equal(["GAMEPLAY_TileFilledCorrect-3"], Sound.Played);
    }

    [Fact]
    public void Music_steps_back_for_an_effect()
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
    public void The_piece_that_plays_goes_on_and_what_was_faded_away_begins_again()
    {
        audio.PlayMusic(AudioType.MUSIC_Map);
        audio.PlayMusic(AudioType.MUSIC_Map, fadeTime: 1);
        Assert.Single(Sound.Played);
        audio.StopMusic(fadeOutTime: 1);
        Host.Run(.5f);
        audio.PlayMusic(AudioType.MUSIC_Map);
        Assert.Equal(2, Sound.Played.Count);
        Host.Run(2);
        Assert.True(audio.MusicClipIsPlaying("MUSIC_Map"));
    }

    [Fact]
    public void Levels_choose_their_pieces_in_turn_and_another_try_keeps_its_own()
    {
        foreach (int level in (int[])[60, 61, 62, 62, 63])
        {
            Player.Levels.currentLevel = level;
            Game.StartLevel(level);
            GameManager.OnEnterLevelAnimationFinished.Raise();
            Host.Run(1);
        }
        Assert.Equal(["MUSIC_DefaultMusic-1", "MUSIC_DefaultMusic-2", "MUSIC_DefaultMusic-3", "MUSIC_DefaultMusic-1"],
            Sound.Played);
    }

    [Fact]
    public void What_is_muted_and_saved_stays_silent()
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
