namespace Engine;

/// <summary>Holds the text that was copied last. A window connects this with the clipboard of the system.</summary>
public class Clipboard
{
    public virtual string Text { get; set; } = "";
}
