namespace Zorvik.Missions;

/// <summary>Knows whether there are missions for the player.</summary>
public class MissionsManager : Singleton<MissionsManager>
{
    private Listeners<Action> _missionsInitializedEvent;

    public event Action MissionsInitializedEvent
    {
        add => _missionsInitializedEvent.Add(value);
        remove => _missionsInitializedEvent.Remove(value);
    }

    public bool IsInitialized { get; private set; }
    public virtual bool IsAvailable => false;

    /// <summary>A reward waits to be collected.</summary>
    public virtual bool HasFinishedMissions => false;

    protected void TellInitialized()
    {
        IsInitialized = true;
        _missionsInitializedEvent.Alive?.Invoke();
    }
}
