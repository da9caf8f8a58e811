namespace Zorvik.UI;

/// <summary>
/// Marks a button that spends money. When the game selects a control automatically, for example after a window has closed, it avoids this button,
/// so that an extra press doesn't buy anything.
/// </summary>
public sealed class PurchaseButton : Component
{
    [Authored] internal Selectable _alternative = null!;

    /// <summary>The control to select instead; null while it is hidden.</summary>
    public SceneObject? Alternative => _alternative.SceneObject is { ActiveInHierarchy: true } shown ? shown : null;
}
