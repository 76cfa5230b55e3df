namespace Zimoweave;

/// <summary>Shows in the room what the pet needs, so that no sign has to say it.</summary>
public sealed partial class PetRoom
{
    private bool isMuddy;
    /// <summary>Called when the player has removed a mess.</summary>
    public Action? Tidied;

    /// <summary>
    /// Shows what the pet needs. If it is hungry it looks at its bowl, if it is bored at its ball, and if it is dirty
    /// it has mud on its head.
    /// </summary>
    public void ShowNeeds(bool isHungry, bool isBored = false, bool isDirty = false)
    {
        // Only a bowl that the pet has emptied while the player looked on fills up again before their eyes.
        if (!isHungry && !food.Active) food.GrowIn(.35f);
        food.Active = !isHungry;
        Pet.GazeTarget = null;
        if (isHungry) Pet.GazeTarget = bowl;
        else if (isBored) Pet.GazeTarget = ball;
        if (isDirty == isMuddy) return;
        isMuddy = isDirty;
        Pet.SetHat(isDirty ? DrawMud : null);
    }

    private void DrawMud(ClayPen c) => PetThings.DrawMud(c, colours);

    /// <summary>True if there is a mess on the floor.</summary>
    public bool IsMessy { get => mess.Active; set => mess.Active = value; }

    /// <summary>Removes a mess by any tap, even one on the pet.</summary>
    protected override bool OnTouch(Touch touch) => touch.Phase == TouchPhase.Press && Tidy();
    protected override bool IsClickable => IsMessy;

    /// <summary>Removes the mess. Returns false if there is none.</summary>
    public bool Tidy()
    {
        if (!IsMessy) return false;
        IsMessy = false;
        crumbs.Burst(V(-214, 210), 20, 520, 18, .6f, SKColors.White, new(0xFFBFE9FC));
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile);
        Tidied?.Invoke();
        return true;
    }

    // ---- places for the tutorial to point at
    /// <summary>The place of the pet, and the place of a mess, if there is one.</summary>
    public Node PetPlace { get; } = MakePlace();
    public Node MessPlace { get; } = MakePlace();

    private static Node MakePlace() => new() { Anchor = Place.TopLeft, Pivot = Place.Bottom, Touchable = false };
}
