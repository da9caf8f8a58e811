using Vehicle;
using Zorvik.Kivo.Race;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.UI;

/// <summary>Shows one car in a menu. Each new request replaces the previous one.</summary>
public class CarViewer : Component
{
    protected const string CarLayer = "Car";

    /// <summary>Whether to unload hidden cars, which saves memory. Otherwise they can be shown again immediately.</summary>
    [Authored]
    internal bool _unloadUnusedCars;

    [Authored]
    internal SceneObject? _shadow;

    [Authored]
    internal SceneObject? _loadingIndicator;

    private Actor? _currentActor;
    private Actor? _loadingActor;
    private int _loadedModelDescUID;
    private SeatedPilot? _pilot;

    public Actor? CurrentActor => _currentActor.Alive;

    /// <summary>Id of the model that is shown, or 0.</summary>
    public int LoadedModelDescUID => _loadedModelDescUID;

    /// <summary>The driver who was seated last. Null if there is none, or if their car was destroyed.</summary>
    protected SeatedPilot? Pilot => _pilot is { Model: var model } && model != null ? _pilot : null;

    protected Actor? LoadingActor => _loadingActor.Alive;

    public virtual void DisplayCar(int modelDescUID)
    {
        if (modelDescUID == _loadedModelDescUID && modelDescUID != 0)
            RefreshCurrentVehicle();
        else
        {
            if (LoadingActor?.ModelDescription?.UniqueID == modelDescUID)
                return;
            VehicleGarage garage = VehicleGarage.Instance;
            if (!garage.IsVehicleLoaded(modelDescUID))
            {
                Show(_loadingIndicator, true);
                // The new car's parts appear one by one, so the previous car stays visible until the new one is complete.
                _loadingActor = garage.LoadVehicle(modelDescUID, hide: CurrentActor is not null, OnCarLoaded);
                if (LoadingActor is { } loading)
                    loading.SceneObject.Layer = Layers.Find(CarLayer);
                else
                    Show(_loadingIndicator, false);
                return;
            }
            UnloadCurrentActor();
            _currentActor = garage.LoadVehicle(modelDescUID, hide: false, onActorLoaded: null);
            AttachActor(_currentActor!);
            _currentActor!.SceneObject.Layer = Layers.Find(CarLayer);
            Show(_shadow, true);
            _loadedModelDescUID = modelDescUID;
        }
        if (LoadingActor?.ModelDescription?.UniqueID != modelDescUID)
            _loadingActor = null;
    }

    public void RefreshCurrentVehicle()
    {
        if (_loadedModelDescUID == 0)
            return;
        VehicleGarage.Instance.ShowVehicle(_loadedModelDescUID);
        if (CurrentActor is { } actor)
            AttachActor(actor);
    }

    public void HideCurrentCar() => UnloadCurrentActor();

    /// <summary>Puts a driver into the car that is shown.</summary>
    public virtual void DisplayPilot()
    {
        _pilot = CurrentActor is { } actor ? SeatedPilot.Seat(actor, warnsWithoutSeat: false) : null;
        if (_pilot is null)
            return;
        _pilot.Model.SceneObject.SetLayerRecursively(Layers.Find(CarLayer));
        Racing.Rendering.GraphicsHelper.ApplyVehicleReflection(_pilot.Model.SceneObject, noSpecular: false);
    }

    public virtual void OnCarLoaded(ActorLoader loader)
    {
        Actor loaded = loader.LoadedActor!;
        int model = loader.ActorProfile!.ModelDescUniqueID;
        AttachActor(loaded);
        if (ReferenceEquals(loaded, _loadingActor))
        {
            if (_loadedModelDescUID != model)
                UnloadCurrentActor();
            _currentActor = loaded;
            _loadingActor = null;
            _loadedModelDescUID = model;
            loaded.SceneObject.SetActive(true);
            Show(_shadow, true);
        }
        // Another car was requested in the meantime, so this one isn't shown.
        else if (model != _loadedModelDescUID)
            HideOrUnload(model);
        Show(_loadingIndicator, LoadingActor is not null);
    }

    protected override void OnFirstFrame()
    {
        if (CurrentActor is null)
            Show(_shadow, false);
        if (LoadingActor is null)
            Show(_loadingIndicator, false);
    }

    protected override void OnDestroy()
    {
        _currentActor = null;
        _loadingActor = null;
        _pilot = null;
    }

    private static void Show(SceneObject? thing, bool isShown)
    {
        if (thing != null)
            thing!.SetActive(isShown);
    }

    private void AttachActor(Actor actor) => actor.Transform.SetParent(Transform, keepWorldPlace: false);

    private void UnloadCurrentActor()
    {
        if (CurrentActor is null)
            return;
        HideOrUnload(_loadedModelDescUID);
        _currentActor = null;
        _loadedModelDescUID = 0;
        Show(_shadow, false);
    }

    private void HideOrUnload(int model)
    {
        if (_unloadUnusedCars)
            VehicleGarage.Instance.UnloadVehicle(model);
        else
            VehicleGarage.Instance.HideVehicle(model);
    }
}
