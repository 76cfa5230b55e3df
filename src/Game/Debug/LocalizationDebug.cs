namespace Zimoweave;

/// <summary>Gives access to the label in which it is placed.</summary>
public sealed class LocalizationDebug : Node
{
    public Label? textField { get; private set; }

    protected override void OnEnter() => textField = Parent as Label;
}
