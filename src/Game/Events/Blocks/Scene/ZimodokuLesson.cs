/*
 * Shows one tutorial step over the block table: a speech bubble beside the hamster's mouth, and a
 * looping hand that carries a copy of the block to its cell. Begin must run before Ask, which
 * needs the table that Begin stores. Hush ends a step, and Update keeps the bubble at the mouth.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The hamster says what it wants, a hand shows how, and whoever knows the game may skip it.</summary>
public sealed class ZimodokuLesson : Node
{
    private const float Wide = 372;

    private readonly Speech speech = new(Wide, lines: 0) { Anchor = Place.TopLeft, Touchable = false };
    private readonly TutorialHandHelper hand = new();
    private readonly SkipTutorialButton skip = new() { Anchor = Place.TopLeft, Offset = V(36, 70) };
    private BlockTable? table;
    private Node? held;

    public ZimodokuLesson()
    {
        (Width, Height, Active) = (Length.Stage, Length.Fill, false);
        Children = [speech, hand, skip];
    }

    protected override bool Covers(Vector2 p) => false;

    public void Begin(BlockTable table, Action skipped)
    {
        (this.table, Active, skip.Active) = (table, true, true);
        skip.SetOnClickEvent(skipped);
    }

    /// <summary>The block is to be laid there.</summary>
    public void Ask(string text, BlockShape block, (int Row, int Column) cell)
    {
        speech.Active = true;
        speech.Say(text);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Hamster_Hungry);
        held?.Remove();
        held = hand.Add(new Block(block.Dye)
        {
            Offset = V(-Block.Cell / 2, -Block.Cell / 2 - block.High), Opacity = .75f,
        }, at: 0);
        // The copy hangs block.High above the hand, so the hand aims that far below the cell's
        // middle for the copy to land on it.
        var to = ToLocal(table!.Box.Middle(cell.Row, cell.Column)) + V(0, block.High);
        hand.MoveHand(ToLocal(block.Center), to, isLoop: true, 0);
    }

    public void Hush()
    {
        speech.Active = false;
        hand.HideHand();
    }

    /// <summary>Beside the hamster's mouth, below the gear, on any screen.</summary>
    protected override void Update(float delta)
    {
        if (table == null) return;
        var mouth = ToLocal(table.Hamster.Mouth);
        // The bubble's top stays at 176 or lower on the screen: a mouth at 300 and a height of 300
        // give 135, so 176 is used.
        speech.Offset = V(mouth.X + 150, MathF.Max(176, mouth.Y - speech.Extent.Y * .55f));
    }
}
