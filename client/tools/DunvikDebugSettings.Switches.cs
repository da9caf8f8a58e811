using Zorvik.Kivo.Debug;
using Zorvik.Vehicle;
using static GameManager;

// What the game asks, at each use.
public sealed partial class DunvikDebugSettings
{
    /// <summary>What is meant for other machines is there on this one, too.</summary>
    public bool IncludeUnavailableItems => _includeUnavailableItems;

    /// <summary>The game goes on when the servers don't answer.</summary>
    public bool AllowOfflineMode => _allowOfflineMode;

    /// <summary>The game runs without servers.</summary>
    public bool ForceOfflineMode => _forceOfflineMode;

    /// <summary>Friends of a social network are there on a desktop, too.</summary>
    public bool EnableFacebookInEditor => _enableFacebookInEditor;

    /// <summary>Makes the car of a player whose own this game doesn't know.</summary>
    public VehicleProfileGenerator? DefaultVehicleProfile => _defaultVehicleProfile != null ? _defaultVehicleProfile : null;

    /// <summary>Ghosts stay on this device and aren't sent.</summary>
    public bool SaveLocalGhosts => _saveLocalGhosts;

    /// <summary>Ghosts come from this device only.</summary>
    public bool LoadLocalGhosts => _loadLocalGhosts;

    /// <summary>Races begin without the film of the grid.</summary>
    public bool ForceRaceReplay => _forceRaceReplay;

    /// <summary>Rivals drive what the player has.</summary>
    public bool ReplaceDerbyOpponentsWithSelfVehicles => _replaceDerbyOpponentsWithSelfVehicles;

    /// <summary>Nobody is put back on the road.</summary>
    public bool NoBackOnTrack => _noBackOnTrack;

    /// <summary>Far rivals are simulated too.</summary>
    public bool NoFakeSimulation => _noFakeSimulation;

    /// <summary>Cars may race in both directions.</summary>
    public bool NoWrongWay => _noWrongWay;

    /// <summary>Tyres push at the middle of the wheel, as the cars were tuned.</summary>
    public bool HasMassTransferBug => _hasMassTransferBug;
    public bool HasMassTransferBugOnlyInDataExtractor => _hasMassTransferBugOnlyInDataExtractor;

    /// <summary>Each car of a race tells how thoroughly it is simulated and drawn.</summary>
    public bool DebugAREnabled => _enableDebugAR;

    /// <summary>The game is shown at an event of the series, with the series' own data.</summary>
    public bool LoadOfficialData { get => _loadOfficialData; set => _loadOfficialData = value; }

    /// <summary>Cars are followed along the main way only, however near another one is.</summary>
    public bool StayOnMainRacingLine { get => _stayOnMainRacingLine; set => _stayOnMainRacingLine = value; }

    /// <summary>In duels the cars that fill the grid drive as each game sees them.</summary>
    public bool OnlySynchronizeRivalInDuelMode { get => _onlySynchronizeRivalInDuelMode; set => _onlySynchronizeRivalInDuelMode = value; }

    public float OpponentMassCoefficient { get => _opponentMassCoefficient; set => _opponentMassCoefficient = Math.Max(0f, value); }
    public float ControlledRemotelyOpponentMassCoefficient
    {
        get => _controlledRemotelyOpponentMassCoefficient;
        set => _controlledRemotelyOpponentMassCoefficient = Math.Max(0f, value);
    }
    public float PositionLerpCoefficient { get => _positionLerpCoefficient; set => _positionLerpCoefficient = Maths.Clamp01(value); }
    public float ControlledRemotelyPositionLerpCoefficient
    {
        get => _controlledRemotelyPositionLerpCoefficient;
        set => _controlledRemotelyPositionLerpCoefficient = Maths.Clamp01(value);
    }
    public float RotationLerpCoefficient { get => _rotationLerpCoefficient; set => _rotationLerpCoefficient = Maths.Clamp01(value); }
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

    /// <summary>The map keeps the events that it was given.</summary>
    public bool IgnoreRefreshEventInMap => _ignoreRefreshEventInMap;

    /// <summary>Stars open nothing, since nothing is closed.</summary>
    public bool DisableChampionshipSoloLock => _disableChampionshipSoloLock;
    public bool ShowAllZones => _showAllZones;
    public bool ShowAllPvPEvents => _showAllPvPEvents;
    public bool ShowAllVehicleDealers => _showAllVehicleDealers;
    public bool ShowTutoRaceOnMap => _showRaceTutoOnMap;

    /// <summary>Films that open a level come every time.</summary>
    public bool AlwayShowLevelIntroCinematics => _alwayShowLevelIntroCinematics;

    public List<DebugSeasonalContentAgent> ActiveSeasonalAgents => _activeSeasonalAgents;

    // Nothing in the game depends on these. Stored settings have them.

    public bool SkipTutorial { get => _skipTutorial; set => _skipTutorial = value; }
    public bool NoFirstTimes { get => _noFirstTimes; set => _noFirstTimes = value; }
    public DunvikGameModes DefaultGameMode => _defaultGameMode;
    public bool MapDisplaysSaveController { get => _mapDisplaysSaveController; set => _mapDisplaysSaveController = value; }
    public bool PerfshopDisplaysSaveController { get => _perfshopDisplaysSaveController; set => _perfshopDisplaysSaveController = value; }
    public bool VehicleDealerDisplaysSaveController => _vehicleDealerDisplaysSaveController;
    public bool ForceGhostsInTimeAttack => _forceGhostsInTimeAttack;
    public bool UnlimitedRewinds => _unlimitedRewinds;
    public bool ReplaceMultiplayerGhostsWithSelfVehicles => _replaceMultiplayerGhostsWithSelfVehicles;
    public bool DebugCheckpointRace => _debugCheckpointRace;
    public float SimulationDelayTime => _simulationDelayTime;
    public bool NoVehicleVisibilityManagement => _noVehicleVisibilityManagement;
    public bool AllowStartMiniGame { get => _allowStartMiniGame; set => _allowStartMiniGame = value; }
    public bool DisplayDuelAiPi { get => _displayDuelAiPi; set => _displayDuelAiPi = value; }
    public bool DisplaySafetyRatingInDuelMode { get => _displaySafetyRatingInDuelMode; set => _displaySafetyRatingInDuelMode = value; }
    public bool DisplayNetworkDataInDuelMode { get => _displayNetworkDataInDuelMode; set => _displayNetworkDataInDuelMode = value; }
    public bool EnableForceModelDescUIDSForShoot => _enableForceModelDescUIDSForShoot;
    public ForcedModelDescUIDsForShoot? ForcedModelDescUIDsForShoot => _forcedModelDescUIDsForShoot != null ? _forcedModelDescUIDsForShoot : null;

    /// <summary>Before a race of the series.</summary>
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
