namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Tells lessons where the first places of the deck and of the list are.</summary>
public sealed class RnDInventoryFTE : Singleton<RnDInventoryFTE>
{
    [Authored] internal ScrollView _inventoryRect = null!;
    [Authored] internal UiRect _deckSocketRect = null!;

    public UiRect FirstDeckSlot => _deckSocketRect;

    /// <summary>None while the list is empty.</summary>
    public UiRect? GetFirstInventorySlot() =>
        _inventoryRect.Content is { ChildCount: > 0 } content && content.GetChild(0) is UiRect { SceneObject.ActiveSelf: true } first ? first : null;
}
