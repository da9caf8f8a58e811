/*
 * Loads recorded races from the server or from this device, creates cars for them where wanted,
 * and hands the result to listeners. The long LoadGhosts stores the race's IDs, then either calls
 * LoadGhostLocally in debug mode or builds a request for the other LoadGhosts overload. Callbacks
 * report the outcome through _loadingState, which the coroutines poll until it leaves Waiting.
 * Because loads share that state, each takes a number from _loadId and stops waiting once a newer
 * one has started. A successful load ends in FinalizeGhostsLoading, which replaces the lists and
 * then raises the event.
 */
using System.Collections;
using Network;
using RaceData;
using Social;
using Vehicle;
using Zorvik.Defines;
using Zorvik.Vehicle;

/// <summary>State of loading or saving ghosts.</summary>
public enum VehicleManagerNetworkState
{
    /// <summary>
    /// Zero, so this is also the enum's default value. The loading coroutines keep polling while
    /// the state has this value.
    /// </summary>
    Waiting = 0,
    Error = 1,
    Success = 2,
    None = 3,
}

/// <summary>The loaded ghosts of a race.</summary>
public sealed class GhostsLoadedEventArgs(VehicleManagerNetworkState loadingState, GhostReader[] ghostReaders) : EventArgs
{
    public VehicleManagerNetworkState LoadingState { get; } = loadingState;
    public GhostReader[] GhostReaders { get; } = ghostReaders;
}

// Ghosts of other players and of the player's own best race.
public sealed partial class VehicleManager
{
    /// <summary>
    /// Car that ghosts are created from. While it is null, InstantiateGhostReader creates no cars
    /// and adds no readers to the list.
    /// </summary>
    private Actor? _ghostTemplate;
    private Transform? _ghostParentTransform;

    /// <summary>Incremented for each race and request, so that late responses are ignored.</summary>
    private int _loadId;
    private Listeners<EventHandler<GhostsLoadedEventArgs>> _ghostsLoaded;

    /// <summary>Raised when ghosts were loaded. Not raised if the loading has failed.</summary>
    public event EventHandler<GhostsLoadedEventArgs> GhostsLoadedEventHandler
    {
        add => _ghostsLoaded.Add(value);
        remove => _ghostsLoaded.Remove(value);
    }

    public VehicleManagerNetworkState LoadingState => _loadingState;

    /// <summary>Whether the player's own best race is displayed too.</summary>
    public bool IsPlayerGhostVisible
    {
        get => _isPlayerGhostVisible;
        // Only stores the choice. It is read when the player's own ghost is instantiated, so set
        // it before loading.
        set => _isPlayerGhostVisible = value;
    }

    /// <summary>Loads the ghosts of a race. Runs until they are loaded or the loading has failed.</summary>
    /// <param name="debugMode">Whether to load only the ghost that developers have saved on this device.</param>
    /// <param name="scoreMin">Minimum time of the ghosts. Only used by request modes with a time range.</param>
    /// <param name="vehicleID">Car of a specific ghost. Its player is <paramref name="userLogin"/>.</param>
    public IEnumerator LoadGhosts(
        int raceId,
        int eventId,
        string instance,
        int localGhostsCount,
        int networkGhostsCount,
        GhostsRequestMode requestMode,
        Actor? ghostTemplate,
        Transform? ghostParentTransform,
        bool debugMode,
        bool writeReplayDebug,
        bool readReplayDebug,
        float scoreMin,
        float scoreMax,
        List<Friend>? friendList,
        bool createGhostsActors,
        string? vehicleID,
        string? userLogin
    )
    {
        // The IDs are stored first because the name of a debug ghost is built from them. Event 12,
        // race 3 and instance "a" give "Debug/Ghost/12/3/a/", and an empty instance gives
        // "Debug/Ghost/12/3/".
        _raceId = raceId;
        _eventId = eventId;
        _instanceId = instance;
        _ghostTemplate = ghostTemplate;
        _ghostParentTransform = ghostParentTransform;
        _raceMarkerFrameCounts = null;
        foreach (PlayerVehicleData player in _playerVehicles)
            player.GhostReader = null;
        if (debugMode)
        {
            if (_playerVehicles.Length <= 1)
                yield return LoadGhostLocally(GenerateDebugGhostName());
            yield break;
        }
        // No request is sent here, so the loading state keeps its earlier value and the event
        // isn't raised.
        if (localGhostsCount + networkGhostsCount <= 0)
            yield break;
        GameManager? game = GameManager.TryGetInstance;
        IJSONExportable? custom = (game?.CurrentGameMode as IRaceMode)?.RaceModeData
            is CarEventRaceData { Modifier: RaceModeModifier.CarEvent } data
            ? data.GenerateCustomGhostInfo()
            : null;
        var race = new GhostRace(
            eventId,
            raceId,
            instance,
            game?.CurrentGameModeType ?? GameManager.DunvikGameModes.TimeAttack,
            localGhostsCount,
            networkGhostsCount,
            PlatformManager.FindCurrentPlatform(),
            custom
        );
        // A mode without an arm of its own asks for one specific ghost by car and login.
        yield return LoadGhosts(
            requestMode switch
            {
                GhostsRequestMode.TopRanked => new QuorGhostRequestParamsTopRanked(race),
                GhostsRequestMode.AroundMe => new QuorGhostRequestParamsAroundMe(race),
                GhostsRequestMode.JustMe => new QuorGhostRequestParamsJustMe(race),
                GhostsRequestMode.Bounded => new QuorGhostRequestParamsBounded(race, scoreMin, scoreMax),
                GhostsRequestMode.ExtremBounded => new QuorGhostRequestParamsExtremBounded(race, anyInstance: true, scoreMin, scoreMax),
                GhostsRequestMode.Friends => new QuorGhostRequestParamsFriends(race, friendList ?? [], scoreMin, scoreMax),
                GhostsRequestMode.WorstRanked => new QuorGhostRequestParamsWorstRanked(race),
                GhostsRequestMode.EventOverview => new QuorGhostRequestParamsEventOverview(race, scoreMin, scoreMax),
                _ => new QuorGhostRequestParamsSpecific(race, vehicleID ?? "", userLogin ?? ""),
            },
            createGhostsActors
        );
    }

    /// <summary>Loads ghosts from the server.</summary>
    public IEnumerator LoadGhosts(QuorGhostRequestParams ghostParams, bool createGhostsActors)
    {
        // Reset before the request, so that an answer arriving during the call isn't overwritten.
        // Raising the number also ends older loads: if load 4 is waiting, _loadId becomes 5, and
        // load 4 leaves its loop, destroys its cars and raises nothing.
        _loadingState = VehicleManagerNetworkState.Waiting;
        int load = ++_loadId;
        List<GhostReader> loading = [];
        List<IAsyncOperation> making = [];
        RequestHelper.Instance.PerformGetGhosts(
            ghostParams,
            (isSuccess, _, playerBestTime) =>
            {
                // The state is shared, so a late answer to an older request would otherwise end
                // the wait of the newer one.
                if (load == _loadId)
                    OnGhosts(isSuccess, playerBestTime);
            },
            file =>
            {
                if (file is null || load != _loadId)
                    return;
                var operation = new IAsyncOperation { Name = $"CreateGhostReader#{making.Count}" };
                operation.Enumerator = CreateNetworkGhostReader(file, loading, createGhostsActors);
                // Listed before it runs, so that the wait below covers it.
                making.Add(operation);
                operation.Execute();
            }
        );
        while (load == _loadId && _loadingState == VehicleManagerNetworkState.Waiting)
            yield return null;
        // Wait for cars that are still being created. They would otherwise appear during the race.
        while (making.Exists(static operation => !operation.IsDone))
            yield return null;
        // Checked again because a newer load may have started during the waits. A failed or
        // replaced load must destroy its cars itself, as they never reach the manager's lists.
        if (load == _loadId && _loadingState == VehicleManagerNetworkState.Success)
            FinalizeGhostsLoading(loading);
        else
            foreach (GhostReader reader in loading)
                if (reader.VehicleActor is { } actor)
                    EngineObject.Destroy(actor.SceneObject);
    }

    /// <param name="isBesideOthers">Whether to keep the existing ghosts. The new ghost then becomes the first of the list.</param>
    public IEnumerator LoadGhostLocally(string fileName, bool isBesideOthers = false)
    {
        _loadingState = VehicleManagerNetworkState.Waiting;
        int load = ++_loadId;
        var reader = new GhostReader();
        // Attached before Load, so that a result reported during the call isn't missed.
        reader.GhostLoadedEventHandler += (_, args) =>
        {
            if (load == _loadId)
                HandleGhostLoadedEvent(reader, args);
        };
        reader.Load(fileName);
        while (load == _loadId && _loadingState == VehicleManagerNetworkState.Waiting)
            yield return null;
        // No car has been created yet, so there is nothing to clean up.
        if (load != _loadId || _loadingState != VehicleManagerNetworkState.Success)
            yield break;
        List<GhostReader> loading = [];
        yield return InstantiateGhostReader(reader, loading);
        if (isBesideOthers)
            loading.AddRange(_ghostReaders);
        FinalizeGhostsLoading(loading);
    }

    private IEnumerator CreateNetworkGhostReader(QuorGhostFile ghostFile, List<GhostReader> loadingGhostReaders, bool createGhostsActors)
    {
        var reader = new GhostReader();
        // A file that is empty or can't be read is skipped. The loading state isn't touched, so
        // the other ghosts of the request still load.
        if (ghostFile.File?.BytesContent is not { Length: > 0 } content || !reader.Load(content))
        {
            Logger.LogError(
                nameof(VehicleManager),
                $"Loaded ghost has no content : {ghostFile.File?.Name} (UID = {ghostFile.File?.UniqueId})"
            );
            yield break;
        }
        // Must be set before instantiation, which recognises the player's own ghost by comparing
        // this login with the profile's ID.
        if (ghostFile.Info is { Login.Length: > 0 } info)
            reader.AuthLogin = info.Login;
        // Without cars, the reader is only listed. The special handling of the player's own ghost
        // is skipped too.
        if (createGhostsActors)
            yield return InstantiateGhostReader(reader, loadingGhostReaders);
        else
            loadingGhostReaders.Add(reader);
    }

    /// <summary>Creates the car of a ghost. The player's own ghost also provides their best times at the markers.</summary>
    private IEnumerator InstantiateGhostReader(GhostReader ghostReader, List<GhostReader> loadingGhostReaders)
    {
        if (
            _playerVehicles is [{ } player, ..]
            && GameManager.TryGetInstance?.PlayerProfile is { } profile
            && ghostReader.AuthLogin == profile.ServerUID
        )
        {
            if (ghostReader.TryReadRaceMarkerFrameCounts(out _raceMarkerFrameCounts) && _raceMarkerFrameCounts is { Length: > 0 })
                TryRemoveStartMarker(ref _raceMarkerFrameCounts);
            else
            {
                // Without markers, the best times are cleared too. A local ghost lasting 92.5
                // first sets both to 92.5 in HandleGhostLoadedEvent, and then they become 0 here.
                player.BestTime = 0f;
                player.PreviousBestTime = 0f;
            }
            // Assigned before the visibility check, so that a hidden ghost still serves as the
            // player's recording although it is missing from the loaded list.
            player.GhostReader = ghostReader;
            if (!_isPlayerGhostVisible)
                yield break;
        }
        if (_ghostTemplate == null)
            yield break;
        // Listed before its car is built, so that the order doesn't depend on which car is
        // finished first.
        loadingGhostReaders.Add(ghostReader);
        IAsyncOperation making = Actor.CreateInstanceAsyncOperation(
            _ghostTemplate,
            ghostReader.VehicleProfile,
            out Actor actor,
            _ghostParentTransform,
            ghostReader.Nickname,
            destroyMergedMeshes: AudioMixerGroup is not null
        );
        // The actor already exists before the operation runs, so it can be configured and attached
        // to its reader first.
        if (actor.HasDynamics)
            actor.Dynamics.SimulationMode = DynamicsSimulationMode.Simplified;
        ghostReader.VehicleActor = actor;
        making.Execute();
        while (!making.IsDone)
            yield return null;
        // The ghost's car may not exist in this game.
        if (making.IsSuccessFull)
            yield break;
        // Undoes the steps above for this ghost alone. The load itself still counts as successful.
        loadingGhostReaders.Remove(ghostReader);
        ghostReader.VehicleActor = null;
        EngineObject.Destroy(actor.SceneObject);
    }

    private void OnGhosts(bool isSuccess, float playerBestTime)
    {
        // The server's time applies only when there is exactly one player, whereas a local ghost
        // sets the times of the first of several.
        if (isSuccess && _playerVehicles is [{ } only])
        {
            only.BestTime = playerBestTime;
            only.PreviousBestTime = playerBestTime;
        }
        _loadingState = isSuccess ? VehicleManagerNetworkState.Success : VehicleManagerNetworkState.Error;
    }

    private void HandleGhostLoadedEvent(GhostReader reader, GhostLoadedEventArgs args)
    {
        if (args.IsSuccess && _playerVehicles is [{ } player, ..])
            player.PreviousBestTime = player.BestTime = reader.Duration;
        _loadingState = args.IsSuccess ? VehicleManagerNetworkState.Success : VehicleManagerNetworkState.Error;
    }

    private void FinalizeGhostsLoading(List<GhostReader> ghostReaders)
    {
        _ghostReaders = [.. ghostReaders];
        // Readers without a car are left out, so indexes don't match those of _ghostReaders: three
        // readers, one without a car, give two actors.
        GhostVehicleActors = [.. ghostReaders.Select(static reader => reader.VehicleActor).OfType<Actor>()];
        // Raised last, so that listeners see the new lists. They receive the same array that the
        // manager keeps, so changes to it affect both.
        _ghostsLoaded.Alive?.Invoke(this, new GhostsLoadedEventArgs(_loadingState, _ghostReaders));
    }
}
