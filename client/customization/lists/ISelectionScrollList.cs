namespace Zorvik.Kivo.Customization.UI;

/// <summary>A row of things to choose from, whatever they are.</summary>
public abstract class ISelectionScrollList : Component
{
    public abstract void Display();
    public abstract void Hide();
}
