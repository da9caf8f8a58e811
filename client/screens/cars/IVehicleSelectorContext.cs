namespace Zorvik.UI;

/// <summary>A menu context that decides what happens when the player presses the selected car.</summary>
public interface IVehicleSelectorContext
{
    void OnSubmitFromSelector(EventData data);
}
