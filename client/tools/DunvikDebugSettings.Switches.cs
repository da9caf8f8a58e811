using Zorvik.Kivo.Debug;
using Zorvik.Vehicle;
using static GameManager;

// The properties for the settings.
public sealed partial class DunvikDebugSettings
{
    /// <summary>Whether items for other platforms are available, too.</summary>
    public bool IncludeUnavailableItems => _includeUnavailableItems;

    /// <summary>Whether the game continues when the servers don't respond.</summary>
    public bool AllowOfflineMode => _allowOfflineMode;

    /// <summary>Whether the game runs without servers.</summary>
    public bool ForceOfflineMode => _forceOfflineMode;

    /// <summary>Whether the game tries to use the social network even if the network reports that it is unavailable. For tests.</summary>
    public bool EnableFacebookInEditor => _enableFacebookInEditor;

    /// <summary>Creates a car for races that are started without one.</summary>
    public VehicleProfileGenerator? DefaultVehicleProfile => _defaultVehicleProfile.Alive;

    /// <summary>Whether ghosts are only stored on this device instead of being uploaded.</summary>
    public bool SaveLocalGhosts => _saveLocalGhosts;

    /// <summary>Whether to load ghosts only from this device.</summary>
    public bool LoadLocalGhosts => _loadLocalGhosts;

    /// <summary>Whether races begin without the cinematic that shows the grid.</summary>
    public bool ForceRaceReplay => _forceRaceReplay;

    /// <summary>Whether rivals should use the player's own cars. The game doesn't support this.</summary>
    public bool ReplaceDerbyOpponentsWithSelfVehicles => _replaceDerbyOpponentsWithSelfVehicles;

    /// <summary>Whether cars are never put back on the road.</summary>
    public bool NoBackOnTrack => _noBackOnTrack;

    /// <summary>Whether distant rivals are fully simulated.</summary>
    public bool NoFakeSimulation => _noFakeSimulation;

    /// <summary>Whether cars may race in both directions.</summary>
    public bool NoWrongWay => _noWrongWay;

    /// <summary>Whether drive and brake forces act near the centre of mass instead of at the tyres. The cars are tuned for this.</summary>
    public bool HasMassTransferBug => _hasMassTransferBug;
    public bool HasMassTransferBugOnlyInDataExtractor => _hasMassTransferBugOnlyInDataExtractor;

    /// <summary>Whether rivals have labels that show their level of simulation and detail.</summary>
    public bool DebugAREnabled => _enableDebugAR;

    /// <summary>Whether the game runs as a demo for visitors of a racing event.</summary>
    public bool LoadOfficialData
    {
        get => _loadOfficialData;
        set => _loadOfficialData = value;
    }

    /// <summary>Whether cars are always tracked along the main racing line, even if another racing line is nearer.</summary>
    public bool StayOnMainRacingLine
    {
        get => _stayOnMainRacingLine;
        set => _stayOnMainRacingLine = value;
    }

    /// <summary>Whether duels only synchronise the rival's car. Each game then simulates the other cars itself.</summary>
    public bool OnlySynchronizeRivalInDuelMode
    {
        get => _onlySynchronizeRivalInDuelMode;
        set => _onlySynchronizeRivalInDuelMode = value;
    }

    public float OpponentMassCoefficient
    {
        get => _opponentMassCoefficient;
        set => _opponentMassCoefficient = Math.Max(0f, value);
    }

    public float ControlledRemotelyOpponentMassCoefficient
    {
        get => _controlledRemotelyOpponentMassCoefficient;
        set => _controlledRemotelyOpponentMassCoefficient = Math.Max(0f, value);
    }

    public float PositionLerpCoefficient
    {
        get => _positionLerpCoefficient;
        set => _positionLerpCoefficient = Maths.Clamp01(value);
    }

    public float ControlledRemotelyPositionLerpCoefficient
    {
        get => _controlledRemotelyPositionLerpCoefficient;
        set => _controlledRemotelyPositionLerpCoefficient = Maths.Clamp01(value);
    }

    public float RotationLerpCoefficient
    {
        get => _rotationLerpCoefficient;
        set => _rotationLerpCoefficient = Maths.Clamp01(value);
    }

    public float ControlledRemotelyRotationLerpCoefficient
    {
        get => _controlledRemotelyRotationLerpCoefficient;
        set => _controlledRemotelyRotationLerpCoefficient = Maths.Clamp01(value);
    }

    public float MotionDamperPositionLerpCoefficient
    {
        get => _motionDamperPositionLerpCoefficient;
        set => _motionDamperPositionLerpCoefficient = Maths.Clamp01(value);
    }

    public float MotionDamperRotationLerpCoefficient
    {
        get => _motionDamperRotationLerpCoefficient;
        set => _motionDamperRotationLerpCoefficient = Maths.Clamp01(value);
    }

    public float MotionDamperCorrectionDeltaTime
    {
        get => _motionDamperCorrectionDeltaTime;
        set => _motionDamperCorrectionDeltaTime = Math.Max(0f, value);
    }

    /// <summary>Whether the map opens without requesting its events. It still requests new events when one has ended.</summary>
    public bool IgnoreRefreshEventInMap => _ignoreRefreshEventInMap;

    /// <summary>Whether all championships are open, regardless of stars.</summary>
    public bool DisableChampionshipSoloLock => _disableChampionshipSoloLock;
    public bool ShowAllZones => _showAllZones;
    public bool ShowAllPvPEvents => _showAllPvPEvents;
    public bool ShowAllVehicleDealers => _showAllVehicleDealers;
    public bool ShowTutoRaceOnMap => _showRaceTutoOnMap;

    /// <summary>Whether intros of levels are shown every time.</summary>
    public bool AlwayShowLevelIntroCinematics => _alwayShowLevelIntroCinematics;

    public List<DebugSeasonalContentAgent> ActiveSeasonalAgents => _activeSeasonalAgents;

    // The game doesn't use these, but stored settings contain them.

    public bool SkipTutorial
    {
        get => _skipTutorial;
        set => _skipTutorial = value;
    }

    public bool NoFirstTimes
    {
        get => _noFirstTimes;
        set => _noFirstTimes = value;
    }

    public DunvikGameModes DefaultGameMode => _defaultGameMode;
    public bool MapDisplaysSaveController
    {
        get => _mapDisplaysSaveController;
        set => _mapDisplaysSaveController = value;
    }

    public bool PerfshopDisplaysSaveController
    {
        get => _perfshopDisplaysSaveController;
        set => _perfshopDisplaysSaveController = value;
    }

    public bool VehicleDealerDisplaysSaveController => _vehicleDealerDisplaysSaveController;
    public bool ForceGhostsInTimeAttack => _forceGhostsInTimeAttack;
    public bool UnlimitedRewinds => _unlimitedRewinds;
    public bool ReplaceMultiplayerGhostsWithSelfVehicles => _replaceMultiplayerGhostsWithSelfVehicles;
    public bool DebugCheckpointRace => _debugCheckpointRace;
    public float SimulationDelayTime => _simulationDelayTime;
    public bool NoVehicleVisibilityManagement => _noVehicleVisibilityManagement;
    public bool AllowStartMiniGame
    {
        get => _allowStartMiniGame;
        set => _allowStartMiniGame = value;
    }

    public bool DisplayDuelAiPi
    {
        get => _displayDuelAiPi;
        set => _displayDuelAiPi = value;
    }

    public bool DisplaySafetyRatingInDuelMode
    {
        get => _displaySafetyRatingInDuelMode;
        set => _displaySafetyRatingInDuelMode = value;
    }

    public bool DisplayNetworkDataInDuelMode
    {
        get => _displayNetworkDataInDuelMode;
        set => _displayNetworkDataInDuelMode = value;
    }

    public bool EnableForceModelDescUIDSForShoot => _enableForceModelDescUIDSForShoot;
    public ForcedModelDescUIDsForShoot? ForcedModelDescUIDsForShoot => _forcedModelDescUIDsForShoot.Alive;

    /// <summary>Applies the settings for collisions and received positions before a race.</summary>
    internal void ApplyTo(DynamicsManager vehicles)
    {
        vehicles.OpponentMassCoefficient = _opponentMassCoefficient;
        vehicles.ControlledRemotelyOpponentMassCoefficient = _controlledRemotelyOpponentMassCoefficient;
        vehicles.PositionLerpCoefficient = _positionLerpCoefficient;
        vehicles.ControlledRemotelyPositionLerpCoefficient = _controlledRemotelyPositionLerpCoefficient;
        vehicles.RotationLerpCoefficient = _rotationLerpCoefficient;
        vehicles.ControlledRemotelyRotationLerpCoefficient = _controlledRemotelyRotationLerpCoefficient;
        vehicles.MotionDamperPositionLerpCoefficient = _motionDamperPositionLerpCoefficient;
        vehicles.MotionDamperRotationLerpCoefficient = _motionDamperRotationLerpCoefficient;
        vehicles.MotionDamperCorrectionDeltaTime = _motionDamperCorrectionDeltaTime;
    }
}
