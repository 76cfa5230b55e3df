namespace Zimoweave;

/// <summary>
/// Marks a figure in a picture or on a card. A click on it doesn't count as a click on what is behind it.
/// </summary>
public interface IFigure;
