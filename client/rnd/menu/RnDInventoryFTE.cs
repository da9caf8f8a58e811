namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Provides tutorials with the positions of the first slots of the deck and the inventory.</summary>
public sealed class RnDInventoryFTE : Singleton<RnDInventoryFTE>
{
    [Authored]
    internal ScrollView _inventoryRect = null!;

    [Authored]
    internal UiRect _deckSocketRect = null!;

    public UiRect FirstDeckSlot => _deckSocketRect;

    /// <summary>Returns the first slot of the inventory, or null while it is empty.</summary>
    public UiRect? GetFirstInventorySlot() =>
        _inventoryRect.Content is { ChildCount: > 0 } content && content.GetChild(0) is UiRect { SceneObject.ActiveSelf: true } first
            ? first
            : null;
}
