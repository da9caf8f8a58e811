using Zorvik.Vehicle;

/// <summary>Switches for developers, packed with the game.</summary>
public sealed class DunvikDebugSettings : DataAsset
{
    [Authored] internal bool _allowOfflineMode;
    [Authored] internal bool _forceOfflineMode;
    [Authored] internal bool _hasMassTransferBug = true;
    [Authored] internal bool _hasMassTransferBugOnlyInDataExtractor;
    [Authored] internal bool _noBackOnTrack;
    [Authored] internal bool _noFakeSimulation;
    [Authored] internal bool _forceRaceReplay;
    [Authored] internal bool _alwayShowLevelIntroCinematics;
    [Authored(Optional = true)] internal VehicleProfileGenerator? _defaultVehicleProfile;
    [Authored] internal bool _includeUnavailableItems;
    [Authored] internal bool _loadOfficialChampionship;
    [Authored] internal bool _debugAREnabled;
    [Authored] internal bool _noWrongWay;
    [Authored] internal bool _stayOnMainRacingLine;

    /// <summary>In duels the cars that fill the grid drive as each game sees them.</summary>
    [Authored] internal bool _onlySynchronizeRivalInDuelMode;

    // How cars follow other players; the remote ones are those that another game simulates.
    [Authored] internal float _opponentMassCoefficient = 1f, _controlledRemotelyOpponentMassCoefficient = 1f;
    [Authored] internal float _positionLerpCoefficient = 0.05f, _controlledRemotelyPositionLerpCoefficient = 0.05f;
    [Authored] internal float _rotationLerpCoefficient = 0.05f, _controlledRemotelyRotationLerpCoefficient = 0.1f;
    [Authored] internal float _motionDamperPositionLerpCoefficient = 0.8f, _motionDamperRotationLerpCoefficient = 0.2f;
    [Authored] internal float _motionDamperCorrectionDeltaTime = 1f;

    public bool OnlySynchronizeRivalInDuelMode => _onlySynchronizeRivalInDuelMode;

    /// <summary>The game goes on when the servers don't answer.</summary>
    public bool AllowOfflineMode => _allowOfflineMode;

    /// <summary>The game runs without servers.</summary>
    public bool ForceOfflineMode => _forceOfflineMode;

    /// <summary>Tyres push at the middle of the wheel, as the cars were tuned.</summary>
    public bool HasMassTransferBug => _hasMassTransferBug;
    public bool HasMassTransferBugOnlyInDataExtractor => _hasMassTransferBugOnlyInDataExtractor;

    /// <summary>Nobody is put back on the road.</summary>
    public bool NoBackOnTrack => _noBackOnTrack;

    /// <summary>Far rivals are simulated too.</summary>
    public bool NoFakeSimulation => _noFakeSimulation;

    /// <summary>Races begin without the film of the grid.</summary>
    public bool ForceRaceReplay => _forceRaceReplay;

    /// <summary>Films that open a level come every time.</summary>
    public bool AlwayShowLevelIntroCinematics => _alwayShowLevelIntroCinematics;

    /// <summary>Makes the car of a player whose own this game doesn't know.</summary>
    public VehicleProfileGenerator? DefaultVehicleProfile => _defaultVehicleProfile != null ? _defaultVehicleProfile : null;

    /// <summary>What is meant for other machines is there on this one, too.</summary>
    public bool IncludeUnavailableItems => _includeUnavailableItems;

    /// <summary>The game is shown at an event of the series, with the series' own data.</summary>
    public bool LoadOfficialChampionship => _loadOfficialChampionship;

    /// <summary>Each car of a race tells how thoroughly it is simulated and drawn.</summary>
    public bool DebugAREnabled => _debugAREnabled;

    /// <summary>Cars may race in both directions.</summary>
    public bool NoWrongWay => _noWrongWay;

    /// <summary>Cars are followed along the main way only, however near another one is.</summary>
    public bool StayOnMainRacingLine => _stayOnMainRacingLine;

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
