using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>What the pet lacks is seen in its room; no sign has to say so.</summary>
public sealed partial class PetRoom
{
    private bool isMuddy;

    /// <summary>Hungry, it looks at its bowl; bored, at its ball; and one sees whether it is clean.</summary>
    public void Want(bool food, bool play = false, bool wash = false)
    {
        (this.food.Active, Pet.Wish) = (!food, food ? bowl : play ? ball : null);
        if (wash == isMuddy) return;
        isMuddy = wash;
        Pet.Wear(wash ? Mud : null);
    }

    private void Mud(Clay c) => PetThings.Mud(c, hour);

    public bool IsMessy { get => mess.Active; set => mess.Active = value; }
    /// <summary>The player has taken a mess away.</summary>
    public Action? Tidied;

    /// <summary>A tap takes a mess away, also one on the pet.</summary>
    protected override bool OnTouch(Touch touch) => touch.Phase == Phase.Press && Tidy();
    protected override bool AnswersClicks => IsMessy;

    public bool Tidy()
    {
        if (!IsMessy) return false;
        IsMessy = false;
        crumbs.Burst(V(-214, 210), 20, 520, 18, .6f, SKColors.White, new(0xFFBFE9FC));
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile);
        Tidied?.Invoke();
        return true;
    }

    // ---- to point at
    /// <summary>Where the pet is seen, and where the mess lies, if there is one.</summary>
    public Node PetPlace { get; } = Spot();
    public Node MessPlace { get; } = Spot();

    private static Node Spot() => new() { Anchor = Place.TopLeft, Pivot = Place.Bottom, Touchable = false };
}
