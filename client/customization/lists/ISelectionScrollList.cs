namespace Zorvik.Kivo.Customization.UI;

/// <summary>Base class of lists of selectable items, independent of their type.</summary>
public abstract class ISelectionScrollList : Component
{
    public abstract void Display();
    public abstract void Hide();
}
