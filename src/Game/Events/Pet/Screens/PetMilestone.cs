namespace Zimoweave;

/// <summary>
/// A milestone on the pet's progress bar: what the pet will look like there, and the gift for reaching it.
/// </summary>
public sealed class PetMilestone : ZimoButton
{
    public const float Side = 124;
    private readonly Func<bool, PetPortrait> makePortrait;
    private PetPortrait? portrait;

    public Icon Gift { get; } = new("wrapped-gift", 62)
    {
        IgnoresLayout = true, Anchor = Place.BottomRight, Pivot = Place.Center, Offset = new(-14, -14),
        Touchable = false,
    };

    public PetMilestone(RavudadePetType kind, PetAge age, IReadOnlyList<Reward> rewards)
    {
        makePortrait = isSecret => new PetPortrait(kind, age, Side - 12) { IsShadow = isSecret };
        Size = Side;
        Radius = 38;
        Fill = Palette.Mist;
        OnPointerDownAction = () => RewardPreview.Show(this, rewards);
        Add(Gift);
    }

    /// <param name="isSecret">True if only a shadow is shown, because the player doesn't know yet what the pet will
    /// look like.</param>
    public void Show(bool isReached, bool isSecret)
    {
        portrait?.Remove();
        portrait = Add(makePortrait(isSecret), at: 0);
        string iconName = isReached ? "check-mark-button" : "wrapped-gift";
        if (Gift.IconName == iconName) return;
        Gift.IconName = iconName;
        Gift.Opacity = 1;
        if (IsVisible) Gift.GrowIn(.4f, overshoot: 2.6f);
    }
}
