namespace Zorvik.UI;

/// <summary>A cell that displays a player.</summary>
public class IPlayerCardItem : BaseGridLayoutItem
{
    public virtual void Init(object? data) { }

    /// <summary>Releases the resources of the displayed player.</summary>
    public virtual void Deactivate(object? data) { }
}
