namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>
/// The control of a card for keys and gamepads. While a card from the inventory is picked up, moving up from there leads to a free slot.
/// </summary>
public sealed class PartCardControl : Selectable
{
    public override Selectable? FindSelectableOnUp() =>
        (GetComponent<PerformancePartUI>() is { CurrentSocket.Type: SlotType.Inventory } ? PerformancePartUIManager.TryGetInstance?.SocketForPickedPart : null) ?? base.FindSelectableOnUp();
}
