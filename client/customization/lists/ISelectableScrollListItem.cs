/*
 * Base for list items that can be clicked, highlighted, shown and hidden. A click only raises
 * ItemPressedEvent with the item itself; the highlight changes when OnItemSelected or
 * OnItemUnselected is called, and both go through DisplayBorder, which subclasses can extend.
 */
namespace Zorvik.Kivo.Customization.UI;

/// <summary>An item in a <see cref="SelectionScrollList{T}"/>, such as a colour, sticker or livery.</summary>
public abstract class ISelectableScrollListItem : Component
{
    /// <summary>Highlights the selected item.</summary>
    [Authored]
    internal Image _borderImage = null!;

    private Listeners<Action<ISelectableScrollListItem>> _itemPressedEvent;

    public event Action<ISelectableScrollListItem> ItemPressedEvent
    {
        add => _itemPressedEvent.Add(value);
        remove => _itemPressedEvent.Remove(value);
    }

    public Image BorderImage => _borderImage;

    /// <summary>Whether the list selects the item when the player clicks it.</summary>
    public bool IsSelectable { get; set; } = true;

    public abstract void OnListDisplayed();

    /// <summary>
    /// Raises the event even if IsSelectable is false, so listeners have to check that themselves.
    /// </summary>
    public void OnClicked() => _itemPressedEvent.Alive?.Invoke(this);

    public void OnItemSelected() => DisplayBorder(true);

    public void OnItemUnselected() => DisplayBorder(false);

    /// <summary>
    /// Changes only the alpha, so the border keeps its colour while hidden.
    /// </summary>
    public virtual void DisplayBorder(bool isSelected) => _borderImage.Color = _borderImage.Color with { A = isSelected ? 1f : 0f };

    public void SetParent(Transform parent)
    {
        Transform.SetParent(parent, keepWorldPlace: false);
        OnItemParentChanged();
    }

    /// <summary>
    /// Resets the scale, so that the item isn't left scaled after moving to another container.
    /// </summary>
    public void OnItemParentChanged() => Transform.LocalScale = Vector3.One;

    public void Display() => SceneObject.SetActive(true);

    public void Hide() => SceneObject.SetActive(false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _itemPressedEvent = default;
    }
}
