namespace Zorvik.UI;

/// <summary>Shows each car by its picture.</summary>
public sealed class UIVehicleSelector2D : UIVehicleSelector
{
    protected override void DisplayItem(UIVehicleSelectorItem item, int itemIndex) => (item as UIVehicleSelectorItem2D)?.Display();
}
