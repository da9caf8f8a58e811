using QuorProfile;

namespace Zorvik.Vehicle;

/// <summary>Loads a car into a menu, and raises an event when the car is complete.</summary>
public sealed class ActorLoader(QuorVehicleProfile actorProfile) : IActorLoader(actorProfile)
{
    private Listeners<Action<ActorLoader>> _onActorLoaded;

    public event Action<ActorLoader> OnActorLoaded
    {
        add => _onActorLoaded.Add(value);
        remove => _onActorLoaded.Remove(value);
    }

    protected override void StateChanged(LoadState oldState, LoadState newState)
    {
        base.StateChanged(oldState, newState);
        if (newState != LoadState.Loaded)
            return;
        Action<ActorLoader>? handlers = _onActorLoaded.Alive;
        _onActorLoaded = default;
        handlers?.Invoke(this);
    }
}
