/*
 * Ties the lifetime of a car's model to the cell that shows it. Display unloads the previous
 * loader and loads the new one, then keeps the loading icon until the car is complete. Clearing
 * and destroying the cell go through Display with a null loader.
 */
using Vehicle;

namespace Zorvik.UI;

/// <summary>A cell that shows its car as a 3D model. Unloads the model when the cell is cleared or shows another car.</summary>
public sealed class UIVehicleSelectorItem3D : UIVehicleSelectorItem
{
    private const int NoPlace = -1;

    private UIVehicleSelectorActorLoader? _displayedActorLoader;

    public UIVehicleSelectorActorLoader? DisplayedActorLoader => _displayedActorLoader;

    public void Display(UIVehicleSelectorActorLoader? actorLoader, int itemIndex, int layerIndex)
    {
        // Showing the same loader again only updates the icon, so the model isn't reloaded.
        // Clearing an empty cell therefore does no harm.
        if (ReferenceEquals(actorLoader, _displayedActorLoader))
        {
            RefreshLoaderIcon(actorLoader?.LoadedActor is { IsCreationComplete: true });
            return;
        }
        RefreshLoaderIcon(false);
        if (_displayedActorLoader is { } old)
        {
            // Must happen before Unload, while the actor can still be reached. A late event would
            // otherwise hide the icon for the next car.
            if (old.LoadedActor is { } gone)
                gone.CreationCompleted -= OnVehicleLoaded;
            old.Unload();
        }
        _displayedActorLoader = actorLoader;
        if (actorLoader?.Load(itemIndex, layerIndex) is not { } car)
            return;
        // A car that is already complete is handled at once, without waiting for the event.
        if (car.IsCreationComplete)
            RefreshLoaderIcon(true);
        else
            car.CreationCompleted += OnVehicleLoaded;
    }

    public override void ResetItem() => Display(null, NoPlace, NoPlace);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Display(null, NoPlace, NoPlace);
    }
}
