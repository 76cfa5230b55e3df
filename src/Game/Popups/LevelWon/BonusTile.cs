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
        yield return multiplierBadge.Tween(.2f, t => multiplierBadge.Scale = t, Ease.Back(2.5f));
        int startAmount = bonus.amount, increase = startAmount * (bonus.multiplier - 1);
        yield return Tween(.3f, t => amount.Text = Numbers.Format(startAmount + (int)(increase * t)), Ease.Out);
        Tween(.25f, t => Scale = 1 + .1f * t, Ease.Punch(1));
    }
}
