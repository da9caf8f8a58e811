/*
 * Stores the values behind the developers' settings; the other part of the class exposes them as
 * properties. DunvikDebugManager loads the asset from the resources or, if there is none, creates
 * an instance, which then has the defaults written here. Switches are off by default except for
 * the three that are initialised to true. The fields are internal, and writing to them directly
 * bypasses the limits that the property setters enforce.
 */
using SeasonalContent;
using Zorvik.Kivo.Debug;
using static GameManager;

/// <summary>Settings for developers, shipped with the game.</summary>
public sealed partial class DunvikDebugSettings : DataAsset
{
    [Authored]
    internal bool _skipTutorial;

    [Authored]
    internal bool _noFirstTimes;

    [Authored]
    internal bool _includeUnavailableItems;

    [Authored]
    internal DunvikGameModes _defaultGameMode;

    [Authored]
    internal bool _mapDisplaysSaveController;

    [Authored]
    internal bool _perfshopDisplaysSaveController;

    [Authored]
    internal bool _vehicleDealerDisplaysSaveController;

    [Authored]
    internal bool _allowOfflineMode;

    [Authored]
    internal bool _forceOfflineMode;

    [Authored]
    internal bool _enableFacebookInEditor;

    /// <summary>
    /// May be null. DunvikDebugManager.CreateDefaultRaceProfile then logs a warning and uses the
    /// first model of the catalog with random paint.
    /// </summary>
    [Authored]
    internal VehicleProfileGenerator? _defaultVehicleProfile;

    [Authored]
    internal bool _saveLocalGhosts;

    [Authored]
    internal bool _loadLocalGhosts;

    [Authored]
    internal bool _forceGhostsInTimeAttack;

    [Authored]
    internal bool _forceRaceReplay;

    [Authored]
    internal bool _unlimitedRewinds;

    [Authored]
    internal bool _replaceDerbyOpponentsWithSelfVehicles;

    [Authored]
    internal bool _replaceMultiplayerGhostsWithSelfVehicles;

    [Authored]
    internal bool _debugCheckpointRace;

    [Authored]
    internal float _simulationDelayTime;

    [Authored]
    internal bool _noBackOnTrack;

    /// <summary>
    /// On by default, so without a stored asset distant rivals get the full simulation as well.
    /// </summary>
    [Authored]
    internal bool _noFakeSimulation = true;

    [Authored]
    internal bool _noVehicleVisibilityManagement;

    [Authored]
    internal bool _noWrongWay;

    [Authored]
    internal bool _hasMassTransferBug = true;

    [Authored]
    internal bool _hasMassTransferBugOnlyInDataExtractor;

    [Authored]
    internal bool _enableDebugAR;

    [Authored]
    internal bool _loadOfficialData;

    [Authored]
    internal bool _allowStartMiniGame = true;

    [Authored]
    internal bool _stayOnMainRacingLine;

    [Authored]
    internal bool _displayDuelAiPi;

    [Authored]
    internal bool _displaySafetyRatingInDuelMode;

    [Authored]
    internal bool _displayNetworkDataInDuelMode;

    [Authored]
    internal bool _onlySynchronizeRivalInDuelMode;

    // How cars collide and follow received positions. "ControlledRemotely" refers to cars that another game simulates.
    [Authored]
    internal float _opponentMassCoefficient = 1f;

    /// <summary>
    /// ApplyTo copies the nine numbers of this group as values, so a change after that call doesn't
    /// reach the DynamicsManager by itself.
    /// </summary>
    [Authored]
    internal float _controlledRemotelyOpponentMassCoefficient = 1f;

    /// <summary>
    /// The setters of the lerp coefficients clamp to the range from 0 to 1, so 1.5 becomes 1. Those
    /// of the masses and the delta time only raise negative values to 0.
    /// </summary>
    [Authored]
    internal float _positionLerpCoefficient = 0.01f;

    [Authored]
    internal float _controlledRemotelyPositionLerpCoefficient = 0.01f;

    [Authored]
    internal float _rotationLerpCoefficient = 0.01f;

    [Authored]
    internal float _controlledRemotelyRotationLerpCoefficient = 0.8f;

    [Authored]
    internal float _motionDamperPositionLerpCoefficient = 0.8f;

    [Authored]
    internal float _motionDamperRotationLerpCoefficient = 0.2f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _motionDamperCorrectionDeltaTime = 0.1f;

    [Authored]
    internal bool _ignoreRefreshEventInMap;

    [Authored]
    internal bool _disableChampionshipSoloLock;

    [Authored]
    internal bool _showAllZones;

    [Authored]
    internal bool _showAllPvPEvents;

    [Authored]
    internal bool _showAllVehicleDealers;

    [Authored]
    internal bool _showRaceTutoOnMap;

    [Authored]
    internal bool _alwayShowLevelIntroCinematics;

    /// <summary>
    /// Must not be null, because FindActiveSeasonalAgents enumerates it unchecked. Several entries
    /// for one content add up, and a content without a matching entry follows its dates.
    /// </summary>
    [Authored]
    internal List<DebugSeasonalContentAgent> _activeSeasonalAgents = [];

    [Authored]
    internal bool _enableForceModelDescUIDSForShoot;

    [Authored]
    internal ForcedModelDescUIDsForShoot? _forcedModelDescUIDsForShoot;

    /// <summary>Deletes all preferences that are stored on this device, such as which intros were seen.</summary>
    public void DeleteStoredPrefs()
    {
        // Affects the stored preferences, not the fields of this asset.
        StoredPrefsHelper.ResetAll();
        Logger.Log(nameof(DunvikDebugSettings), "Player prefs has been deleted.");
    }

    /// <summary>Forces a seasonal content into a phase, regardless of its dates.</summary>
    [Storable]
    public sealed class DebugSeasonalContentAgent
    {
        /// <summary>
        /// Compared with the UniqueID of a content. The default keeps a new entry from matching a
        /// content whose ID is 0.
        /// </summary>
        [Authored]
        public int SeasonalContentUid = int.MaxValue;

        /// <summary>
        /// The phase whose agents are forced open. If the content has no agents for it, the entry
        /// has no effect.
        /// </summary>
        [Authored]
        public SeasonalContentPhase SeasonalContentPhase = SeasonalContentPhase.Ongoing;
    }
}
