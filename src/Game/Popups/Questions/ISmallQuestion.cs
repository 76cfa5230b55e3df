namespace Zimoweave;

/// <summary>It lies in a popup and asks something: the back key refuses it, and leaves the popup open.</summary>
public interface ISmallQuestion
{
    void Refuse();
}
