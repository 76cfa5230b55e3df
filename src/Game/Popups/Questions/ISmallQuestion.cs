namespace Zimoweave;

/// <summary>A small question within a popup. The back key declines it, and the popup stays open.</summary>
public interface ISmallQuestion
{
    void Refuse();
}
