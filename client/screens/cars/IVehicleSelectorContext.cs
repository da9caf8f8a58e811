namespace Zorvik.UI;

/// <summary>A screen that does more with a press on the chosen car than a button would.</summary>
public interface IVehicleSelectorContext
{
    void OnSubmitFromSelector(EventData data);
}
