namespace Zorvik.UI;

/// <summary>A screen that handles presses on the selected car itself.</summary>
public interface IVehicleSelectorContext
{
    void OnSubmitFromSelector(EventData data);
}
