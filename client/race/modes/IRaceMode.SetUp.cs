using System.Collections;
using QuorProfile;
using RaceData;
using Vehicle;
using Zorvik.Ai;
using Zorvik.AI;
using Zorvik.Graphics;
using Zorvik.Inputs;
using Zorvik.Kivo.Catalogs;
using Zorvik.Network;
using Zorvik.Race.UI;
using Zorvik.Races;
using Zorvik.Racing.Rendering;
using Zorvik.TrackNetwork;
using Zorvik.Vehicle;

// Sets up the race, from the request until the cars are on the grid.
public abstract partial class IRaceMode
{
    /// <summary>The parts of the bumper that can come off in a crash.</summary>
    private static readonly string[] _damageableParts = ["H_FrontBumperLeft", "H_FrontBumperRight"];

    private RaceRewindInitializer? _rewindInitializer;
    private RacerView? _noRacerView;
    private RaceModeCameraType _formerCameraType = RaceModeCameraType.Follow;

    protected override void OnGameModePreStart(QueuedAsyncOperations gameModeRequiredOperations)
    {
        base.OnGameModePreStart(gameModeRequiredOperations);
        AreRacersGenerated = false;
        if (EventId < 1 || RaceId <= 0)
            RefreshIds();
        var group = new ParallelAsyncOperations();
        if (RaceModeSettings is { } settings && GetRace() is { } race)
            group.AddOperation(settings.Load(race));
        if (RaceModeData is { } data)
        {
            ReadLocalGhost = data.GetParameterState(RaceModeDataParameters.ReadLocalGhost);
            DynamicsManager.Instance.IsRewindModeEnabled = !data.GetParameterState(RaceModeDataParameters.NoRewind);
            (data as CarEventRaceData)?.ApplyRaceModeOverrides();
        }
        CreatePlayers(group);
        if (Data?.GetMultiPlayerMode() == MultiPlayerMode.ThreePlayers)
        {
            _noRacerView?.Delete();
            _noRacerView = new RacerView(null);
            _noRacerView.SetupView(_viewSettings, RacerViewType.Split_4, 3);
        }
        if (RaceModeData?.RaceSettingsOverride is { } chosen)
            DynamicsManager.Instance.IsCollisionBetweenVehiclesEnabled = chosen.EnableCollisions;
        gameModeRequiredOperations.AddOperation(group);
    }

    /// <summary>The difficulty of the rivals; null to use the player's own setting.</summary>
    protected virtual GameDifficulty? Difficulty => RaceModeData?.RaceSettingsOverride?.AiDifficulty;

    protected override void OnPreStartOperationsComplete(IAsyncOperation operation)
    {
        base.OnPreStartOperationsComplete(operation);
        ApplyChosenLaps();
        // The cars are still in the order in which they were loaded. The following steps need the order of the grid.
        _racers = [.. _racers.OrderBy(static racer => racer.StartGridPosition)];
        MainRacer = SelectMainRacer();
        if (Zorvik.AI.AiManager.TryGetInstance is { } strengths)
            strengths.RaceDifficulty = Difficulty;
        if (MainRacer?.Actor is { } player && GetRace() is { } race)
            foreach (Racer racer in _racers)
                if (racer.Type == ActorType.RaceAI)
                    racer.Actor?.Controller?.Init(player, racer.Actor, race, Difficulty);
        foreach (IRaceModeSequence sequence in GetComponents<IRaceModeSequence>())
        {
            _sequences![(int)sequence.SequenceType] = sequence;
            sequence.InitSequence(this, RaceModeSettings);
        }
        BeginChampionship();
        ApplyAiSettings();
        AreRacersGenerated = true;
        Utils.InvokeEach(_racersGeneratedEvent.Alive, static handler => handler());
        InitPause();
    }

    protected override void OnGameModeStart()
    {
        base.OnGameModeStart();
        SyncMultiplayerManager.Instance.EventHandler += OnNetworkMessage;
        int devices = (int)(Data?.GetMultiPlayerMode() ?? MultiPlayerMode.SinglePlayer) + 1;
        // Don't wait for the devices of players who left before the race.
        if (IsLocalMultiplayer && RaceModeData is { } data)
            InputManager.ChoosePlayersDevices([.. data.PlayerVehicles.Select(static player => player.DeviceRelated)]);
        InputManager.SetMinMaxActiveDevices(devices, devices, forceShowSystemDevicesSelection: false);
        Sequencer = GetComponent<Sequencer>();
        if (Sequencer is not null)
            Sequencer.SequenceChanged += OnSequenceChanged;
        StartRacers();
        CreateVehiclePlacer();
        PlaceVehiclesOnGrid(-1);
        RefreshIds();
        InitializeVehicleManager();
        InitializeGraphics();
        if (RaceModeData?.GetParameterState(RaceModeDataParameters.CinematicAutoStart) == true)
            StartIntroductionCinematic(null);
        RetrieveInfoForAnalytics();
        if (PlayerSettings is { } player)
        {
            player.AssistanceChangedEvent += OnAssistanceChanged;
            player.AnyAssistanceChangedEvent += OnAnyAssistanceChanged;
        }
        if (IAsyncResourceManager.HasInstance)
            IAsyncResourceManager.Instance.RemoveUnusedResources(0f);
        Ranking = new LiveRanking();
        InitRanking();
        DynamicsLODSwitcher = new DynamicsLODSwitcher();
        DynamicsLODSwitcher.Init(Ranking);
        NextRace = new Zorvik.Race.NextRace();
        NextRace.Init(this);
        if (_raceModeUITemplate != null)
        {
            SceneObject display = Clone(_raceModeUITemplate, Transform);
            RaceModeUI = display.GetComponent<IRaceModeUI>();
            RaceModeUI?.Init(this);
        }
        if (Zorvik.Race.Rewind.TryGetInstance is { } rewind)
            rewind.RewindStartEndEvent += OnRewindStarted;
        AiManager?.RaiseEvent((int)IAiManager.EventType.RaceInit, null);
    }

    /// <summary>Creates a player's car, and its racer as soon as the car is complete.</summary>
    protected virtual IAsyncOperation CreatePlayerVehicleActorOperation(
        QuorVehicleProfile? profile,
        int playerVehicleProfileIndex,
        bool isLocalMultiplayer,
        string[]? damageablePartNames,
        out Actor actor
    )
    {
        NicknameManager? names = NicknameManager.TryGetInstance;
        string name = (isLocalMultiplayer ? names?.RetrieveLocalMultiplayerNickname(playerVehicleProfileIndex) : names?.RetrieveOwnName())
            ?? "";
        IAsyncOperation operation = Actor.CreateInstanceAsyncOperation(
            _vehicleTemplate!,
            profile,
            out Actor car,
            Transform,
            name,
            isLocalMultiplayer: isLocalMultiplayer,
            damageablePartNames: damageablePartNames,
            shortName: isLocalMultiplayer
                ? ShortenSeatName(name, playerVehicleProfileIndex)
                : (GameManager.TryGetInstance?.PlayerProfile as Zorvik.Kivo.Player.KivoPlayerProfile)?.ShownShortName,
            audioMixerGroupCar: _audioMixerGroupCar
        );
        actor = car;
        operation.Done += done =>
        {
            if (!done.IsSuccessFull || car == null)
                return;
            PlayerVehicleData? player = RaceModeData?.PlayerVehicles.ElementAtOrDefault(playerVehicleProfileIndex);
            AddPlayer(car, player, playerVehicleProfileIndex);
            AssignId(profile, isLocalMultiplayer);
        };
        return operation;
    }

    /// <summary>Creates a player's racer. A single player gets the device that is currently in use.</summary>
    protected virtual void AddPlayer(Actor car, PlayerVehicleData? player, int index)
    {
        InputDevice device = IsLocalMultiplayer && player is not null ? player.DeviceRelated : InputManager.MainDevice;
        _racers.Add(
            new Racer(
                this,
                car,
                ComputeViewType(car.ActorType, index),
                index,
                device.JoystickId,
                FindControls(player),
                player?.PlayerControls,
                -1
            )
        );
    }

    /// <summary>Returns the player's controls. In single-player races, the settings decide on vibration and can turn on manual shifting.</summary>
    private TouchController.Config FindControls(PlayerVehicleData? player)
    {
        TouchController.Config own = player?.PlayerControls.Config ?? TouchController.Config.None;
        bool shakes = GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.UseHapticFeedbacks != false;
        return IsLocalMultiplayer && player is not null
            ? own
            : (shakes ? own | TouchController.Config.UseVibration : own & ~TouchController.Config.UseVibration)
                | ((PlayerSettings?.ControllerConfig ?? TouchController.Config.None) & TouchController.Config.ManualTransmission);
    }

    /// <summary>Gives a car on a split screen an id if it has none yet.</summary>
    protected void AssignId(QuorVehicleProfile? profile, bool isLocalMultiplayer)
    {
        if (isLocalMultiplayer && profile is { UniqueID: QuorVehicleProfile.NoUniqueID })
            profile.UniqueID = FirstRivalId + _racers.Count;
    }

    protected virtual void CreateVehiclePlacer() => StartingPlacer = new VehiclePlacer(this, GetRace(), RaceModeSettings);

    protected virtual void PlaceVehiclesOnGrid(int seed) => RoutineManager.Start(StartingPlacer!.SpawnRacersInStaggeredRowsRoutine());

    /// <summary>Raises <see cref="VehiclePlacedEvent"/> when the cars have been placed.</summary>
    protected virtual void StartVehiclePlacement(RoutineEx? routine)
    {
        if (routine is null)
            _vehiclePlacedEvent.Alive?.Invoke();
        else
            StartRoutine(AwaitPlacement(routine));

        IEnumerator AwaitPlacement(RoutineEx placement)
        {
            while (!placement.IsDone)
                yield return null;
            _vehiclePlacedEvent.Alive?.Invoke();
        }
    }

    protected virtual Transform? InitializeGraphics()
    {
        RaceGraphicsInitializer = new RaceGraphicsInitializer(
            this,
            StartingPlacer?.VehicleSpawnPoint,
            Scenes.FindComponent<VehicleProjectorManager>(),
            Scenes.FindComponent<Zorvik.TrackCommon.BillboardTrackManager>()
        );
        return RaceGraphicsInitializer.InitializeGraphics();
    }

    protected virtual void InitRanking() => Ranking!.Init(RetrieveRacingActors(), MainRacer?.Actor, null);

    protected virtual void InitPause() => DynamicsManager.Instance.IsSimulationPauseDisabled = false;

    private void RefreshIds()
    {
        GetEventAndRaceIds(out int eventId, out int raceId, out string instance, out bool isMultiplayer);
        EventId = eventId;
        RaceId = raceId;
        Instance = instance;
        IsMultiplayer = isMultiplayer;
    }

    private void CreatePlayers(ParallelAsyncOperations group)
    {
        QuorVehicleProfile?[] profiles = RetrievePlayersVehicleProfiles();
        var actors = new Actor[profiles.Length];
        string[]? damageable = RaceModeData?.GetParameterState(RaceModeDataParameters.NoBreakPart) == true ? null : _damageableParts;
        for (int i = 0; i < profiles.Length; i++)
            group.AddOperation(CreatePlayerVehicleActorOperation(profiles[i], i, profiles.Length > 1, damageable, out actors[i]));
        VehicleManager.Instance.SetPlayerVehicles(actors);
    }

    private void StartRacers()
    {
        RaceChrono? chrono = RaceModeSettings?.Chrono;
        Checkpoint[]? checkpoints = chrono?.MakeCheckpoints();
        ApplyChosenLaps();
        foreach (Racer racer in _racers)
        {
            if (IsLocalMultiplayer && racer.Actor is { } car)
                car.AreAllWheelsVisible = true;
            racer.OnGameModeStart(chrono, checkpoints, RaceModeSettings?.LapCount ?? -1, Racer.NoDevice);
        }
    }

    /// <summary>Applies the number of laps that the player has chosen, if the course has laps.</summary>
    private void ApplyChosenLaps()
    {
        if (RaceModeSettings is not { } settings)
            return;
        if (RaceModeData?.RaceSettingsOverride is { LapCount: >= 1 and var laps } && settings.IsRaceMultiLap())
            settings.LapCount = laps;
        if (RaceModeData?.Race is { } race)
            race.LapCount = settings.LapCount;
    }

    private void InitializeVehicleManager()
    {
        VehicleManager manager = VehicleManager.Instance;
        manager.AIVehicleActors =
            Opponents == OpponentsMode.AI
                ? [.. _racers.Where(static racer => racer.Type != ActorType.RacePlayer).Select(static racer => racer.Actor).OfType<Actor>()]
                : [];
        manager.Initialize(RaceId, EventId, Instance, IsMultiplayer, _audioMixerGroupCar);
        (_rewindInitializer ??= new RaceRewindInitializer(this)).InitializeRewindData();
        manager.StartGhostWriters(ReplayMode.Empty, ReplayMode.Empty, IsRewindAllowed());
    }
}
