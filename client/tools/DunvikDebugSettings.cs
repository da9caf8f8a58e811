using SeasonalContent;
using Zorvik.Kivo.Debug;
using static GameManager;

/// <summary>Settings for developers, shipped with the game.</summary>
public sealed partial class DunvikDebugSettings : DataAsset
{
    [Authored] internal bool _skipTutorial, _noFirstTimes, _includeUnavailableItems;
    [Authored] internal DunvikGameModes _defaultGameMode;
    [Authored] internal bool _mapDisplaysSaveController, _perfshopDisplaysSaveController, _vehicleDealerDisplaysSaveController;
    [Authored] internal bool _allowOfflineMode, _forceOfflineMode, _enableFacebookInEditor;
    [Authored(Optional = true)] internal VehicleProfileGenerator? _defaultVehicleProfile;
    [Authored] internal bool _saveLocalGhosts, _loadLocalGhosts, _forceGhostsInTimeAttack, _forceRaceReplay, _unlimitedRewinds;
    [Authored] internal bool _replaceDerbyOpponentsWithSelfVehicles, _replaceMultiplayerGhostsWithSelfVehicles, _debugCheckpointRace;
    [Authored] internal float _simulationDelayTime;
    [Authored] internal bool _noBackOnTrack, _noFakeSimulation = true, _noVehicleVisibilityManagement, _noWrongWay;
    [Authored] internal bool _hasMassTransferBug = true, _hasMassTransferBugOnlyInDataExtractor;
    [Authored] internal bool _enableDebugAR, _loadOfficialData, _allowStartMiniGame = true, _stayOnMainRacingLine;
    [Authored] internal bool _displayDuelAiPi, _displaySafetyRatingInDuelMode, _displayNetworkDataInDuelMode, _onlySynchronizeRivalInDuelMode;

    // How cars collide and follow received positions. "ControlledRemotely" refers to cars that another game simulates.
    [Authored] internal float _opponentMassCoefficient = 1f, _controlledRemotelyOpponentMassCoefficient = 1f;
    [Authored] internal float _positionLerpCoefficient = 0.01f, _controlledRemotelyPositionLerpCoefficient = 0.01f;
    [Authored] internal float _rotationLerpCoefficient = 0.01f, _controlledRemotelyRotationLerpCoefficient = 0.8f;
    [Authored] internal float _motionDamperPositionLerpCoefficient = 0.8f, _motionDamperRotationLerpCoefficient = 0.2f;

    /// <summary>In seconds.</summary>
    [Authored] internal float _motionDamperCorrectionDeltaTime = 0.1f;

    [Authored] internal bool _ignoreRefreshEventInMap, _disableChampionshipSoloLock, _showAllZones, _showAllPvPEvents, _showAllVehicleDealers;
    [Authored] internal bool _showRaceTutoOnMap, _alwayShowLevelIntroCinematics;
    [Authored] internal List<DebugSeasonalContentAgent> _activeSeasonalAgents = [];
    [Authored] internal bool _enableForceModelDescUIDSForShoot;
    [Authored(Optional = true)] internal ForcedModelDescUIDsForShoot? _forcedModelDescUIDsForShoot;

    /// <summary>Deletes all preferences that are stored on this device, such as which intros were seen.</summary>
    public void DeleteStoredPrefs()
    {
        StoredPrefsHelper.ResetAll();
        Logger.Log(nameof(DunvikDebugSettings), "Player prefs has been deleted.");
    }

    /// <summary>Forces a seasonal content into a phase, regardless of its dates.</summary>
    [Storable]
    public sealed class DebugSeasonalContentAgent
    {
        [Authored] public int SeasonalContentUid = int.MaxValue;
        [Authored] public SeasonalContentPhase SeasonalContentPhase = SeasonalContentPhase.Ongoing;
    }
}
