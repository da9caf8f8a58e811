namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>The control of a card for keys and gamepads. While a card is picked up, moving up from the inventory leads to a free slot.</summary>
public sealed class PartCardControl : Selectable
{
    public override Selectable? FindSelectableOnUp() =>
        (GetComponent<PerformancePartUI>() is { CurrentSocket.Type: SlotType.Inventory } ? PerformancePartUIManager.TryGetInstance?.SocketForPickedPart : null) ?? base.FindSelectableOnUp();
}
