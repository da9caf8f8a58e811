namespace Zorvik.UI;

/// <summary>
/// Marks a button that spends money. The game avoids selecting this button automatically, so that an extra press doesn't buy anything.
/// </summary>
public sealed class PurchaseButton : Component
{
    [Authored]
    internal Selectable _alternative = null!;

    /// <summary>The control to select instead; null while it is hidden.</summary>
    public SceneObject? Alternative => _alternative.SceneObject is { ActiveInHierarchy: true } shown ? shown : null;
}
