namespace Zimoweave;

/// <summary>
/// A tile with what an event got from the level. If a streak multiplies that, the tile counts up to the result.
/// </summary>
public sealed class BonusTile : SmallTile
{
    public readonly LevelBonus bonus;
    private Badge? multiplierBadge;

    public BonusTile(LevelBonus bonus) : base(bonus.icon, Numbers.Format(bonus.amount)) => this.bonus = bonus;

    public Steps Multiply()
    {
        multiplierBadge ??= Add(new Badge($"{bonus.multiplier}x", Palette.Sun));
        AudioManager.Instance.PlaySound(AudioType.HotStreak_Multiplier);
        yield return multiplierBadge.GrowIn(.2f, overshoot: 2.5f);
        int startAmount = bonus.amount, increase = startAmount * (bonus.multiplier - 1);
        yield return Tween(.3f, t => amount.Text = Numbers.Format(startAmount + (int)(increase * t)), Ease.Out);
        Pulse(.25f, growth: .1f);
    }
}
