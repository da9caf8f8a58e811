namespace Zorvik.UI;

/// <summary>A cell that shows one player.</summary>
public class IPlayerCardItem : BaseGridLayoutItem
{
    public virtual void Init(object? data)
    {
    }

    /// <summary>The cell gives back what belongs to the player.</summary>
    public virtual void Deactivate(object? data)
    {
    }
}
