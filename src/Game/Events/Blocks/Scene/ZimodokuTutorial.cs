using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// What the tutorial shows over the game: the hamster's speech bubble, a hand that demonstrates the move, and a button
/// that skips the tutorial.
/// </summary>
public sealed class ZimodokuTutorial : Node
{
    private const float Wide = 372, BelowGear = 176, Larger = 1.6f;

    private readonly TutorialBubble speech = new(Wide, lines: 0) { Touchable = false, Active = false };
    private readonly Node voice = new() { Anchor = Place.TopLeft, Origin = Place.TopLeft, PaintsAtScale = true };
    private readonly TutorialHandHelper hand;
    private readonly Node show;
    private readonly SkipTutorialButton skip = new() { Anchor = Place.TopLeft, Offset = V(36, 70), Active = true };
    private BlockTable? table;
    private BlockShape? block;
    private Node? copy;
    private Action? point;

    public ZimodokuTutorial()
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Active = false;
        voice.Add(speech);
        hand = new() { SizeAt = _ => TutorialHandHelper.Large * table!.Box.Scale };
        Children =
        [
            voice, show = new Node { Width = Length.Fill, Height = Length.Fill, Touchable = false, Children = [hand] },
            skip,
        ];
    }

    protected override bool Covers(Vector2 p) => false;

    public void Begin(BlockTable table, Action skipped)
    {
        this.table = table;
        Active = true;
        skip.SetOnClickEvent(skipped);
    }

    /// <summary>
    /// Asks the player to lay the block on this cell. The hand demonstrates it again and again, with a copy of the
    /// block.
    /// </summary>
    public void Ask(string text, BlockShape block, (int Row, int Column) cell)
    {
        this.block = block;
        speech.Active = true;
        speech.Say(text);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        copy?.Remove();
        copy = hand.Add(new Block(block.Dye) { Opacity = .75f }, at: 0);
        point = () =>
        {
            copy.Offset = V(-Block.Cell / 2, -Block.Cell / 2 - block.Above);
            copy.Scale = table!.Box.Scale;
            var to = ToLocal(table.Box.Middle(cell.Row, cell.Column)) + V(0, block.Above);
            hand.MoveHand(ToLocal(block.Center), to, isLoop: true, 0);
        };
        point();
    }

    protected override void OnShow() => Listen(App.Current.Resizing, () => Start(PointLater()));

    private Steps PointLater()
    {
        yield return Wait.Layout;
        point?.Invoke();
    }

    public void HideMessage()
    {
        speech.Active = false;
        point = null;
        hand.HideHand();
    }

    /// <summary>
    /// Keeps the speech bubble beside the hamster's mouth in any window, and hides the hand while the player holds the
    /// block.
    /// </summary>
    protected override void Update(float delta)
    {
        if (table == null) return;
        show.Opacity = Math.Clamp(show.Opacity + (block is { IsHeld: true } ? -8 : 4) * delta, 0, 1);
        var mouth = ToLocal(table.Hamster.Mouth);
        speech.IsAbove = App.Current.IsWide();                   // in a wide window the box is beside the hamster
        voice.Scale = speech.IsAbove ? Larger : 1;
        var size = voice.ActualSize * voice.Scale;
        voice.Translation = speech.IsAbove
            ? V(mouth.X - size.X / 2, ToLocal(table.Hamster.ToScreen(default)).Y - size.Y - 40)
            : V(mouth.X + 150, MathF.Max(BelowGear, mouth.Y - size.Y * .55f));
    }
}
