/*
 * Gives developers a row that sets how many percent effects lower the music, held within 0 to 100.
 */
namespace Zimoweave;

public sealed class AudioTesters : TestersRows
{
    public override void Fill(TestersPages pages) => pages.Dev.Decimal(74, "Music volume down %", percent =>
        AudioManager.Instance.musicVolumeDownPercentageOnSoundPlay = (float)Math.Clamp(percent, 0, 100));
}
