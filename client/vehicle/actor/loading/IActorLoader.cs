/*
 * Runs the loading and the delayed unloading of one car as two routines that share `_loadedActor`,
 * `_sentencedRoutine` and `_currentLoadState`. Load starts LoadActor only from Unloaded; in
 * Loading and Sentenced it cancels a pending unloading instead. Unload starts UnloadActor, which
 * waits for Loaded, so this class doesn't destroy a car halfway through its creation.
 * ChangeLoadState passes each change to StateChanged first and then to the listeners of the event.
 */
using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Kivo.Rendering;
using Zorvik.Rendering;

/// <summary>Loads one car into a menu and unloads it again. The last request counts, even while the car is still loading.</summary>
public class IActorLoader(QuorVehicleProfile? actorProfile)
{
    private const string CarName = "Car";

    /// <summary>Seconds of waiting for the car to load after which a warning is logged.</summary>
    private const float SecondsBeforeWarning = 5f;

    /// <summary>Delay before a car is unloaded, in seconds of real time. A new request cancels the unloading.</summary>
    private const float UnloadDelaySeconds = 0.5f;

    private Actor? _loadedActor;
    /// <summary>
    /// Set from Unload until the car is destroyed or the unloading is cancelled. It can be set
    /// while the state is still Loading, because UnloadActor is then waiting for the car.
    /// </summary>
    private RoutineEx? _sentencedRoutine;
    private LoadState _currentLoadState;
    private Listeners<Action<LoadState>> _loadStateChangedEvent;

    /// <summary>
    /// The usual cycle is Unloaded, Loading, Loaded, Sentenced, Unloaded. Sentenced returns to
    /// Loaded on a new request, and Loading falls back to Unloaded if the car disappears before it
    /// is complete.
    /// </summary>
    public enum LoadState
    {
        Unloaded = 0,
        Loading = 1,
        Loaded = 2,

        /// <summary>The car will be unloaded in a moment, unless it is requested again.</summary>
        Sentenced = 3,
    }

    public event Action<LoadState> LoadStateChanged
    {
        add => _loadStateChangedEvent.Add(value);
        remove => _loadStateChangedEvent.Remove(value);
    }

    public QuorVehicleProfile? ActorProfile { get; set; } = actorProfile;

    /// <summary>The car. Null before loading begins and after unloading.</summary>
    public Actor? LoadedActor => _loadedActor.Alive;
    public LoadState CurrentLoadState => _currentLoadState;

    /// <summary>
    /// The template and the parent only count in Unloaded; otherwise the existing car is returned.
    /// If a car is sentenced at 0 s and Load is called at 0.3 s, the routine stops and the same car
    /// is Loaded again; without that call it is destroyed at about 0.5 s.
    /// </summary>
    public Actor? Load(Actor template, Transform? parentTransform)
    {
        switch (_currentLoadState)
        {
            case LoadState.Unloaded:
                RoutineManager.Start(LoadActor(template, parentTransform));
                break;
            case LoadState.Loading:
                StopUnloading();
                break;
            case LoadState.Sentenced:
                StopUnloading();
                ChangeLoadState(LoadState.Loaded);
                break;
        }
        return LoadedActor;
    }

    public void Unload()
    {
        // A second call while an unloading is pending is ignored, so it neither restarts the delay
        // nor starts a second routine.
        if ((_currentLoadState is LoadState.Loading or LoadState.Loaded) && _sentencedRoutine is null)
            _sentencedRoutine = RoutineManager.Start(UnloadActor());
    }

    /// <summary>
    /// Unloading goes on after this method returns, and a car that is still loading is completed
    /// first. Later state changes only reach StateChanged, because the listeners are dropped here.
    /// </summary>
    public virtual void Delete()
    {
        Unload();
        ActorProfile = null;
        _loadStateChangedEvent = default;
    }

    public void ApplyGraphicSettings(Actor actor)
    {
        ApplyReflection(actor);
        ApplyFadeSettings(actor);
    }

    /// <summary>Makes the car reflect its surroundings.</summary>
    public void ApplyReflection(Actor actor)
    {
        if (IRenderSettings.CurrentRenderSettings is RenderSettings)
            Zorvik.Racing.Rendering.GraphicsHelper.ApplyVehicleReflection(actor.SceneObject, noSpecular: false);
    }

    /// <summary>Makes the car opaque.</summary>
    public void ApplyFadeSettings(Actor actor) => KivoCarPreviewAlpha.ApplyBaseAlpha(actor);

    /// <summary>Hides the car until it is complete.</summary>
    public void OnLoadedActorCreationStepChanged(Actor actor, ActorCreationStep step)
    {
        actor.SceneObject.SetLayerRecursively(actor.SceneObject.Layer);
        if (step == ActorCreationStep.BundledResourcesUpdated)
            ShowCar(actor, false);
    }

    protected virtual void StateChanged(LoadState oldState, LoadState newState) { }

    private static void ShowCar(Actor actor, bool isShown)
    {
        actor.HierarchyObject?.SetActive(isShown);
        actor.ShadowObject?.SetActive(isShown);
    }

    private IEnumerator LoadActor(Actor template, Transform? parentTransform)
    {
        IAsyncOperation creation = Actor.CreateInstanceAsyncOperation(template, ActorProfile, out Actor actor, parentTransform, CarName);
        _loadedActor = actor;
        creation.Execute();
        if (parentTransform is not null && actor.SceneObject.Layer == 0)
            actor.SceneObject.SetLayerRecursively(parentTransform.SceneObject.Layer);
        // Comes after `_loadedActor` is set, so listeners can already read the car.
        ChangeLoadState(LoadState.Loading);
        actor.CreationStepChanged += OnLoadedActorCreationStepChanged;
        yield return RoutineTools.CustomWhile(
            () => actor != null && !actor.IsCreationComplete,
            GetType().Name,
            "LoadActor - Waiting for loaded actor creation to be complete",
            SecondsBeforeWarning
        );
        // The car may have been destroyed with its menu, or the model doesn't exist.
        if (actor == null)
        {
            // A waiting UnloadActor would otherwise stay pending and unload the next car that
            // reaches Loaded.
            StopUnloading();
            _loadedActor = null;
            ChangeLoadState(LoadState.Unloaded);
            yield break;
        }
        // If the handler stayed attached, a later BundledResourcesUpdated step would hide the
        // finished car again.
        actor.CreationStepChanged -= OnLoadedActorCreationStepChanged;
        ShowCar(actor, true);
        ApplyGraphicSettings(actor);
        ChangeLoadState(LoadState.Loaded);
    }

    private IEnumerator UnloadActor()
    {
        yield return RoutineTools.CustomWhile(
            () => _currentLoadState != LoadState.Loaded,
            GetType().Name,
            "UnloadActor - Waiting for current load state to be Loaded",
            SecondsBeforeWarning
        );
        ChangeLoadState(LoadState.Sentenced);
        yield return UnloadDelaySeconds;
        if (LoadedActor is { } actor)
            EngineObject.DestroyNow(actor.SceneObject);
        _loadedActor = null;
        // Both fields are cleared before the state changes, so a listener that reacts to Unloaded
        // can call Load and Unload again at once.
        _sentencedRoutine = null;
        ChangeLoadState(LoadState.Unloaded);
    }

    private void StopUnloading()
    {
        _sentencedRoutine?.Stop();
        _sentencedRoutine = null;
    }

    private void ChangeLoadState(LoadState newState)
    {
        if (newState == _currentLoadState)
            return;
        LoadState oldState = _currentLoadState;
        _currentLoadState = newState;
        StateChanged(oldState, newState);
        _loadStateChangedEvent.Alive?.Invoke(newState);
    }
}
