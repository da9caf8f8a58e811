namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>What keys and gamepads select of a card. Above a list out of which one was taken lies the first free place of the car.</summary>
public sealed class PartCardControl : Selectable
{
    public override Selectable? FindSelectableOnUp() =>
        (GetComponent<PerformancePartUI>() is { CurrentSocket.Type: SlotType.Inventory } ? PerformancePartUIManager.TryGetInstance?.SocketForPickedPart : null) ?? base.FindSelectableOnUp();
}
