namespace Zimoweave;

/// <summary>Put into a text, it keeps hold of it.</summary>
public sealed class LocalizationDebug : Node
{
    public Label? textField { get; private set; }

    protected override void OnEnter() => textField = Parent as Label;
}
