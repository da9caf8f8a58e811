namespace Zorvik.UI;

/// <summary>
/// Marks a button that pays. Where the game itself would select it, as after a window above has closed, it selects a neighbour: whoever
/// presses once more than he was asked pays nothing by it.
/// </summary>
public sealed class PurchaseButton : Component
{
    [Authored] internal Selectable _alternative = null!;

    /// <summary>None while it is hidden.</summary>
    public SceneObject? Alternative => _alternative.SceneObject is { ActiveInHierarchy: true } shown ? shown : null;
}
