using Vehicle;
using Zorvik.Racing.Rendering;
using Zorvik.Vehicle;

public delegate void VehicleManagerEvent(VehicleManager sender, VehicleManagerEventType eventType);

public enum VehicleManagerEventType
{
    /// <summary>The replay of the race has restarted.</summary>
    ReplayRestart = 0,
    Count = 1,
}

/// <summary>Contains all cars of the current race: players, opponents and ghosts. Cleared for each race.</summary>
public sealed partial class VehicleManager : TrueSingleton<VehicleManager>
{
    private PlayerVehicleData[] _playerVehicles = [];
    private GhostWriter[] _aiGhostWriters = [];
    private GhostReader[] _ghostReaders = [];
    private Actor[] _aiVehicleActors = [];
    private Actor[] _ghostVehicleActors = [];
    private Actor[] _vehicleActors = [];
    private GhostCar[] _recordedCars = [];
    private int _raceId;
    private int _eventId;
    private string _instanceId = "";
    private VehicleManagerNetworkState _loadingState = VehicleManagerNetworkState.None;
    private bool _isPlayerGhostVisible;
    private Listeners<VehicleManagerEvent> _eventHandler;

    public event VehicleManagerEvent EventHandler
    {
        add => _eventHandler.Add(value);
        remove => _eventHandler.Remove(value);
    }

    public int RaceId => _raceId;
    public int EventId => _eventId;

    /// <summary>Distinguishes the repetitions of a recurring event. Usually empty.</summary>
    public string InstanceId => _instanceId;
    public bool IsMultiplayer { get; private set; } = true;

    /// <summary>Whether ghosts are stored in the savegame instead of their own files. Always false in this game.</summary>
    public bool UseSavegame { get; internal set; }

    /// <summary>The sound group of the cars in the race.</summary>
    public SoundGroup? AudioMixerGroup { get; private set; }

    /// <summary>The local players. The first one is the main player.</summary>
    public IReadOnlyList<PlayerVehicleData> PlayerVehicles => _playerVehicles;

    /// <summary>Players, then ghosts, then opponents.</summary>
    public IReadOnlyList<Actor> VehicleActors => _vehicleActors;
    public IReadOnlyList<GhostWriter> AIGhostWriters => _aiGhostWriters;
    public IReadOnlyList<GhostReader> GhostReaders => _ghostReaders;
    public int OpponentCount => _aiVehicleActors.Length;

    /// <summary>The AI's cars. Each of them is recorded.</summary>
    public IReadOnlyList<Actor> AIVehicleActors
    {
        get => _aiVehicleActors;
        set
        {
            _aiVehicleActors = [.. value];
            _aiGhostWriters = Array.ConvertAll(_aiVehicleActors, static actor => new GhostWriter { VehicleActor = actor });
            UpdateVehicleLists();
        }
    }

    public IReadOnlyList<Actor> GhostVehicleActors
    {
        get => _ghostVehicleActors;
        set
        {
            _ghostVehicleActors = [.. value];
            UpdateVehicleLists();
        }
    }

    public void Initialize(int raceId, int eventId, string instanceId, bool isMultiplayer, SoundGroup? audioMixerGroup)
    {
        _raceId = raceId;
        _eventId = eventId;
        _instanceId = instanceId;
        IsMultiplayer = isMultiplayer;
        AudioMixerGroup = audioMixerGroup;
    }

    /// <summary>Sets the players' cars. Each of them is recorded.</summary>
    public void SetPlayerVehicles(params IReadOnlyList<Actor> actors)
    {
        ClearPlayers();
        _playerVehicles = [.. actors.Select(static actor => new PlayerVehicleData(actor))];
        if (_playerVehicles is [{ Dynamics: { } main }, ..])
            main.ReplayEventHandler += HandleReplayEvent;
        UpdateVehicleLists();
    }

    /// <summary>Resets everything for the next race, except the sound group. Also ends an unfinished rewind.</summary>
    public void Clear()
    {
        Initialize(0, 0, "", isMultiplayer: true, AudioMixerGroup);
        _loadId++;
        IsRewinding = false;
        _raceMarkerFrameCounts = null;
        _isPlayerGhostVisible = false;
        _loadingState = VehicleManagerNetworkState.None;
        _ghostTemplate = null;
        _ghostParentTransform = null;
        ClearPlayers();
        _ghostReaders = [];
        _ghostVehicleActors = [];
        _aiVehicleActors = [];
        _aiGhostWriters = [];
        UpdateVehicleLists();
    }

    /// <summary>Clears the race and destroys the ghosts' cars.</summary>
    public void OnGameModeStop()
    {
        foreach (Actor ghost in _ghostVehicleActors)
            if (ghost != null)
                EngineObject.Destroy(ghost.SceneObject);
        Clear();
    }

    /// <summary>Resets the opacity of all cars. The opacity of ghosts depends on their distance again. Returns false if there are no cars.</summary>
    public bool TryShowVehicles()
    {
        foreach (Actor actor in _vehicleActors)
            GhostRenderManager.TryGetInstance?.ShowActor(actor.Transform);
        return _vehicleActors.Length > 0;
    }

    /// <summary>Raises an event. Returns false if it has no listeners.</summary>
    public bool TryRaiseEvent(VehicleManagerEventType eventType)
    {
        if (_eventHandler.Alive is not { } listeners)
            return false;
        listeners(this, eventType);
        return true;
    }

    protected override void OnNullify()
    {
        base.OnNullify();
        Clear();
    }

    private void ClearPlayers()
    {
        if (_playerVehicles is [{ Dynamics: { } main }, ..])
            main.ReplayEventHandler -= HandleReplayEvent;
        _playerVehicles = [];
    }

    private void UpdateVehicleLists()
    {
        _vehicleActors = [.. _playerVehicles.Select(static player => player.Actor), .. _ghostVehicleActors, .. _aiVehicleActors];
        _recordedCars = [.. _ghostReaders, .. _playerVehicles.Select(static player => player.GhostWriter), .. _aiGhostWriters];
    }

    /// <summary>Restarts the replay of the race at its end.</summary>
    private void HandleReplayEvent(object sender, EventType eventType)
    {
        if (eventType != EventType.ReplayStop)
            return;
        TryStartGhostReaders(isMotionLocked: false, hasRewindMode: true);
        TryStartReadingReplays(isMotionLocked: false);
        TryShowVehicles();
        TryRaiseEvent(VehicleManagerEventType.ReplayRestart);
    }
}
