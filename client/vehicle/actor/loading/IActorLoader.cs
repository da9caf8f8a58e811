using System.Collections;
using QuorProfile;
using Vehicle;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Kivo.Rendering;
using Zorvik.Rendering;

/// <summary>
/// Brings one car into a menu and takes it away again. Both may be asked for at any moment: the last request counts, and a car that goes
/// stays for another moment, in case it is wanted back.
/// </summary>
public class IActorLoader(QuorVehicleProfile? actorProfile)
{
    private const string CarName = "Car";

    /// <summary>Seconds of waiting after which a line says so.</summary>
    private const float SecondsBeforeWarning = 5f;

    /// <summary>How long a car that is to go may still be wanted again, in real time.</summary>
    private const float UnloadDelaySeconds = 0.5f;

    private Actor? _loadedActor;
    private RoutineEx? _sentencedRoutine;
    private LoadState _currentLoadState;
    private Listeners<Action<LoadState>> _loadStateChangedEvent;

    public enum LoadState
    {
        Unloaded = 0,
        Loading = 1,
        Loaded = 2,

        /// <summary>The car goes in a moment, unless somebody wants it back.</summary>
        Sentenced = 3,
    }

    public event Action<LoadState> LoadStateChanged
    {
        add => _loadStateChangedEvent.Add(value);
        remove => _loadStateChangedEvent.Remove(value);
    }

    public QuorVehicleProfile? ActorProfile { get; set; } = actorProfile;

    /// <summary>The car. It is there from the first moment of loading on.</summary>
    public Actor? LoadedActor => _loadedActor != null ? _loadedActor : null;
    public LoadState CurrentLoadState => _currentLoadState;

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
        if (_currentLoadState is LoadState.Loading or LoadState.Loaded && _sentencedRoutine is null)
            _sentencedRoutine = RoutineManager.Start(UnloadActor());
    }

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

    /// <summary>Makes the car mirror the place where it stands.</summary>
    public void ApplyReflection(Actor actor)
    {
        if (IRenderSettings.CurrentRenderSettings is RenderSettings)
            Zorvik.Racing.Rendering.GraphicsHelper.ApplyVehicleReflection(actor.SceneObject, noSpecular: false);
    }

    /// <summary>A car that was a ghost before is solid again.</summary>
    public void ApplyFadeSettings(Actor actor) => KivoCarPreviewAlpha.ApplyBaseAlpha(actor);

    /// <summary>Nobody sees the car before it is complete.</summary>
    public void OnLoadedActorCreationStepChanged(Actor actor, ActorCreationStep step)
    {
        actor.SceneObject.SetLayerRecursively(actor.SceneObject.Layer);
        if (step == ActorCreationStep.BundledResourcesUpdated) ShowCar(actor, false);
    }

    protected virtual void StateChanged(LoadState oldState, LoadState newState)
    {
    }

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
        if (parentTransform is not null && actor.SceneObject.Layer == 0) actor.SceneObject.SetLayerRecursively(parentTransform.SceneObject.Layer);
        ChangeLoadState(LoadState.Loading);
        actor.CreationStepChanged += OnLoadedActorCreationStepChanged;
        yield return RoutineTools.CustomWhile(() => actor != null && !actor.IsCreationComplete, GetType().Name,
            "LoadActor - Waiting for loaded actor creation to be complete", SecondsBeforeWarning);
        // It may have gone with its menu, or there is no such car.
        if (actor == null)
        {
            StopUnloading();
            _loadedActor = null;
            ChangeLoadState(LoadState.Unloaded);
            yield break;
        }
        actor.CreationStepChanged -= OnLoadedActorCreationStepChanged;
        ShowCar(actor, true);
        ApplyGraphicSettings(actor);
        ChangeLoadState(LoadState.Loaded);
    }

    private IEnumerator UnloadActor()
    {
        yield return RoutineTools.CustomWhile(() => _currentLoadState != LoadState.Loaded, GetType().Name,
            "UnloadActor - Waiting for current load state to be Loaded", SecondsBeforeWarning);
        ChangeLoadState(LoadState.Sentenced);
        yield return UnloadDelaySeconds;
        if (LoadedActor is { } actor) EngineObject.DestroyNow(actor.SceneObject);
        _loadedActor = null;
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
        if (newState == _currentLoadState) return;
        LoadState oldState = _currentLoadState;
        _currentLoadState = newState;
        StateChanged(oldState, newState);
        _loadStateChangedEvent.Alive?.Invoke(newState);
    }
}
