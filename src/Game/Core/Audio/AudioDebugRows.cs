namespace Zimoweave;

/// <summary>The developers' setting for how much effects turn the music down.</summary>
public sealed class AudioDebugRows : DebugRows
{
    public override void Fill(DebugPages pages) => pages.Dev.Decimal(74, "Music volume down %", percent =>
        AudioManager.Instance.musicVolumeDownPercentageOnSoundPlay = (float)Math.Clamp(percent, 0, 100));
}
