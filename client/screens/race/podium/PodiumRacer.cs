/*
 * Loads a winner's car onto its place on the podium and fills in the card. Display starts the load
 * through an ActorLoader, and OnLoadStateChanged follows it: a placeholder stands in while the car
 * loads, then ActorLoadedEvent tells listeners that it is there. The loader is kept between calls
 * and replaced when the vehicle profile changes. Display needs a winner with a VehicleProfile.
 */
using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.UI;

/// <summary>A position on the podium with the driver's car and a card.</summary>
public sealed class PodiumRacer : Component
{
    [Authored]
    internal Transform _actorParent = null!;

    [Authored]
    internal Actor _actorTemplate = null!;

    [Authored]
    internal PodiumRacerAR? _podiumRacerAR;

    /// <summary>Shown until the car is loaded.</summary>
    [Authored]
    internal SceneObject? _loaderObjectTemplate;

    [Authored]
    internal EngineEvent _onDisplayRacer = new();

    /// <summary>Invoked if the driver at this position is the local player.</summary>
    [Authored]
    internal EngineEvent _onDisplayCurrentPlayer = new();

    private ActorLoader? _actorLoader;
    private SceneObject? _loaderObject;
    private Listeners<Action<PodiumRacer>> _actorLoadedEvent;

    public event Action<PodiumRacer> ActorLoadedEvent
    {
        add => _actorLoadedEvent.Add(value);
        remove => _actorLoadedEvent.Remove(value);
    }

    /// <summary>Whether the car of the driver who was last passed to <see cref="Display"/> is loaded.</summary>
    public bool IsLoaded => _actorLoader is { CurrentLoadState: IActorLoader.LoadState.Loaded };

    public void Display(EventWinner eventWinner)
    {
        LoadActor(eventWinner);
        if (_podiumRacerAR != null)
            _podiumRacerAR.Display(eventWinner);
        _onDisplayRacer.Invoke();
        if (IsCurrentPlayer(eventWinner))
            _onDisplayCurrentPlayer.Invoke();
    }

    /// <summary>Returns whether the winner is the local player. Compares the public ids.</summary>
    internal static bool IsCurrentPlayer(EventWinner winner) =>
        GameManager.TryGetInstance?.PlayerProfile?.ServerUID is { Length: > 0 } own && own == winner.Login;

    protected override void OnDestroy()
    {
        DeleteActor();
        DestroyLoaderObject();
    }

    private void LoadActor(EventWinner winner)
    {
        // For the same profile the loader stays, and its car may be loaded already, so a caller
        // has to check IsLoaded after Display as well as listen to the event.
        if (_actorLoader is null || _actorLoader.ActorProfile != winner.VehicleProfile)
        {
            DeleteActor();
            _actorLoader = new ActorLoader(winner.VehicleProfile!);
            // Subscribed before Load, so that the Loading state reaches the handler.
            _actorLoader.LoadStateChanged += OnLoadStateChanged;
        }
        _actorLoader.Load(_actorTemplate, _actorParent);
    }

    private void DeleteActor()
    {
        if (_actorLoader is null)
            return;
        // Removed before Delete, so that a state change during the deletion doesn't reach this
        // component.
        _actorLoader.LoadStateChanged -= OnLoadStateChanged;
        _actorLoader.Delete();
        _actorLoader = null;
    }

    private void OnLoadStateChanged(IActorLoader.LoadState state)
    {
        if (state == IActorLoader.LoadState.Loading)
        {
            // A placeholder left from an earlier load is used again, so there is one at a time.
            if (_loaderObject == null && _loaderObjectTemplate != null)
                _loaderObject = Clone(_loaderObjectTemplate, _actorParent);
            return;
        }
        if (state == IActorLoader.LoadState.Loaded)
            _actorLoadedEvent.Alive?.Invoke(this);
        // States other than Loading and Loaded get here too, so a load that ends without a car
        // removes the placeholder but raises no event.
        DestroyLoaderObject();
    }

    private void DestroyLoaderObject()
    {
        if (_loaderObject != null)
            Destroy(_loaderObject);
        _loaderObject = null;
    }
}
