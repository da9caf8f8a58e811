namespace Zorvik.UI;

/// <summary>Shows an image of each car.</summary>
public sealed class UIVehicleSelector2D : UIVehicleSelector
{
    protected override void DisplayItem(UIVehicleSelectorItem item, int itemIndex) => (item as UIVehicleSelectorItem2D)?.Display();
}
