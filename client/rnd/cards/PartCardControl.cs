namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>
/// Lets keys and gamepads select a card. While an inventory card is picked up, moving up from any inventory card selects a free slot of the deck.
/// </summary>
public sealed class PartCardControl : Selectable
{
    public override Selectable? FindSelectableOnUp()
    {
        bool isInInventory = GetComponent<PerformancePartUI>() is { CurrentSocket.Type: SlotType.Inventory };
        Selectable? freeSlot = isInInventory ? PerformancePartUIManager.TryGetInstance?.SocketForPickedPart : null;
        return freeSlot ?? base.FindSelectableOnUp();
    }
}
