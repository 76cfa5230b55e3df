namespace Zimoweave;

/// <summary>
/// What the tutorial shows over the game: the hamster's speech bubble, a hand that demonstrates the move, and a button
/// that skips the tutorial.
/// </summary>
public sealed class ZimodokuTutorial : Node
{
    private const float BubbleWidth = 372, MinBubbleTop = 176, WideScale = 1.6f;

    private readonly TutorialBubble bubble = new(BubbleWidth, lines: 0) { Touchable = false, Active = false };
    private readonly Node bubbleHolder = new() { Anchor = Place.TopLeft, Origin = Place.TopLeft, PaintsAtScale = true };
    private readonly TutorialHandHelper hand;
    private readonly Node handLayer;
    private readonly SkipTutorialButton skip = new() { Anchor = Place.TopLeft, Offset = V(36, 70), Active = true };
    private BlockTable? table;
    private BlockShape? block;
    private Node? demoBlock;
    private Action? moveHand;

    public ZimodokuTutorial()
    {
        Size = Length.Fill;
        Active = false;
        bubbleHolder.Add(bubble);
        hand = new() { GetSize = _ => TutorialHandHelper.Large * table!.Box.Scale };
        handLayer = new Node { Size = Length.Fill, Touchable = false, Children = [hand] };
        Children = [bubbleHolder, handLayer, skip];
    }

    protected override bool Covers(Vector2 point) => false;

    public void Begin(BlockTable table, Action onSkipped)
    {
        this.table = table;
        Active = true;
        skip.SetOnClickEvent(onSkipped);
    }

    /// <summary>
    /// Asks the player to lay the block on this cell. The hand demonstrates it again and again, with a copy of the
    /// block.
    /// </summary>
    public void Ask(string text, BlockShape block, (int Row, int Column) cell)
    {
        this.block = block;
        bubble.Active = true;
        bubble.Say(text);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        demoBlock?.Remove();
        demoBlock = hand.Add(new Block(block.Kind) { Opacity = .75f }, at: 0);
        moveHand = () =>
        {
            demoBlock.Offset = V(-Block.CellSize / 2, -Block.CellSize / 2 - block.HeightAbovePointer);
            demoBlock.Scale = table!.Box.Scale;
            var target = ToLocal(table.Box.CenterOf(cell.Row, cell.Column)) + V(0, block.HeightAbovePointer);
            hand.MoveHand(ToLocal(block.Center), target, isLoop: true, 0);
        };
        moveHand();
    }

    protected override void OnShow() => Listen(App.Current.Resizing, () => Start(MoveHandLater()));

    private Steps MoveHandLater()
    {
        yield return Wait.Layout;
        moveHand?.Invoke();
    }

    public void HideMessage()
    {
        bubble.Active = false;
        moveHand = null;
        hand.HideHand();
    }

    /// <summary>
    /// Keeps the speech bubble beside the hamster's mouth in any window, and hides the hand while the player holds the
    /// block.
    /// </summary>
    protected override void Update(float delta)
    {
        if (table == null) return;
        handLayer.Opacity = Math.Clamp(handLayer.Opacity + (block is { IsHeld: true } ? -8 : 4) * delta, 0, 1);
        var mouth = ToLocal(table.Hamster.Mouth);
        bubble.IsAboveSpeaker = App.Current.IsWide();  // in a wide window the box is beside the hamster
        bubbleHolder.Scale = bubble.IsAboveSpeaker ? WideScale : 1;
        var size = bubbleHolder.ActualSize * bubbleHolder.Scale;
        if (bubble.IsAboveSpeaker)
        {
            float hamsterTop = ToLocal(table.Hamster.ToScreen(default)).Y;
            bubbleHolder.Translation = V(mouth.X - size.X / 2, hamsterTop - size.Y - 40);
        }
        else bubbleHolder.Translation = V(mouth.X + 150, MathF.Max(MinBubbleTop, mouth.Y - size.Y * .55f));
    }
}
