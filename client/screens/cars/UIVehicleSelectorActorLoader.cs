using System.Globalization;
using QuorProfile;
using Vehicle;

namespace Zorvik.UI;

/// <summary>Loads and unloads one car of a row. All cars of a row share a parent object.</summary>
public sealed class UIVehicleSelectorActorLoader(QuorVehicleProfile actorProfile, UIVehicleSelector3D vehicleSelector)
    : IActorLoader(actorProfile)
{
    private readonly string _storageName = string.Create(
        CultureInfo.InvariantCulture,
        $"SelectorActorsStorage_{vehicleSelector.InstanceId}"
    );
    private UIVehicleSelector3D? _vehicleSelector = vehicleSelector;
    private Transform? _actorsStorage;

    public UIVehicleSelector3D? VehicleSelector
    {
        get => _vehicleSelector;
        set => _vehicleSelector = value;
    }

    /// <param name="place">Index in the row.</param>
    public Actor? Load(int place, int layerIndex)
    {
        if (_vehicleSelector is not { } selector || selector == null)
            return null;
        if (CurrentLoadState == LoadState.Unloaded || _actorsStorage == null)
            _actorsStorage = (Scenes.FindObject(_storageName) ?? new SceneObject(_storageName)).Transform;
        // A new car takes the layer of this parent. The layer of a car that is already loaded is set after `Load`.
        if (layerIndex >= 0)
            _actorsStorage.SceneObject.Layer = layerIndex;
        Actor? car = Load(selector.VehicleActorTemplate, _actorsStorage);
        if (car is null)
            return null;
        car.Transform.Position = new Vector3(place * selector.VehicleSelectorParameters.VehicleSelectorBaseCarDistance, 0f, 0f);
        car.Transform.Rotation = Quaternion.Euler(0f, selector.VehicleSelectorParameters.VehicleSelectorEndTurnAngle, 0f);
        if (layerIndex >= 0)
            car.SceneObject.SetLayerRecursively(layerIndex);
        return car;
    }

    public override void Delete()
    {
        base.Delete();
        _vehicleSelector = null;
    }

    protected override void StateChanged(LoadState oldState, LoadState newState)
    {
        base.StateChanged(oldState, newState);
        if (newState != LoadState.Unloaded)
            return;
        if (_actorsStorage is { ChildCount: 0 } storage && storage != null)
            EngineObject.DestroyNow(storage.SceneObject);
        _actorsStorage = null;
    }
}
