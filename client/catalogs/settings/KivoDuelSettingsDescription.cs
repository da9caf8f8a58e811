using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.DuelSettings;

/// <summary>How a duel between two players is found, timed and kept fair.</summary>
public sealed class KivoDuelSettingsDescription : StoredRecord
{
    [DtdSerializeField] internal int _sendLoadTimeAllowedMS = 3000;
    [DtdSerializeField] internal int _loadingTimeAllowedMS = 60000;

    /// <summary>The packets that set both clocks are spread over this time.</summary>
    [DtdSerializeField] internal int _synchronizationTimeAllowedMS = 3000;
    [DtdSerializeField] internal int _synchronizationPacketsDesired = 10;
    [DtdSerializeField] internal int _timeBeforeStartMS = 2000;
    [DtdSerializeField] internal List<float> _kivoTicketsProbabilities = [];

    /// <summary>The points for a sector that is won; multiplied by the league's factor.</summary>
    [DtdSerializeField] internal int _resourcePointsPerSector = 10;
    [DtdSerializeField] internal bool _isPingCheckEnabled;
    [DtdSerializeField] internal int _maxPingAllowedMS = 500;
    [DtdSerializeField] internal int _overPingsCountAllowed = 3;
    [DtdSerializeField] internal int _disconnectionToleranceMS = 2000;

    /// <summary>The safety rating of a player who has none yet. Ratings and safeness go from 0 to 1.</summary>
    [DtdSerializeField] internal float _defaultSafetyRatingValue;
    [DtdSerializeField] internal float _badSafetyRatingThreshold = 0.3f;
    [DtdSerializeField] internal float _goodSafetyRatingThreshold = 0.6f;
    [DtdSerializeField] internal int _minMatchsCountForSafetyRating = 2;
    [DtdSerializeField] internal float _badRaceSafenessThreshold = 0.3f;
    [DtdSerializeField] internal float _goodRaceSafenessThreshold = 0.6f;
    [DtdSerializeField] internal int _clockRepeaterIntervalMS = 1000;
    [DtdSerializeField] internal bool _isClientClockRepeaterFailSafeEnabled = true;

    /// <summary>The client waits for so many intervals without word.</summary>
    [DtdSerializeField] internal int _clientClockRepeaterFailSafeCount = 5;
    [DtdSerializeField] internal bool _isDebugEnabled = true;
    [DtdSerializeField] internal bool _isLogEnabled = true;
    [DtdSerializeField] internal bool _isLiveLogEnabled = true;

    /// <summary>Up to this league rivals can't spoil each other's race; -1 means nowhere.</summary>
    [DtdSerializeField] internal int _mininumLeagueTierToRemoveCollision = -1;
    [DtdSerializeField] internal bool _displayRemoveCollisionEnabledInMatchmaking;

    /// <summary>Differences of speed from which two cars pass through each other.</summary>
    [DtdSerializeField] internal float _diffLongitudinalVelocityToRemoveCollision = 20f;
    [DtdSerializeField] internal float _diffLateralVelocityToRemoveCollision = 15f;

    /// <summary>Seconds, like the durations below.</summary>
    [DtdSerializeField] internal float _durationOfContactToBeContinuous = 2f;
    [DtdSerializeField] internal CollisionPreventionSystem.CurvatureRadiusScale _minCurvatureRadiusScale;
    [DtdSerializeField] internal CollisionPreventionSystem.CurvatureRadiusScale _maxCurvatureRadiusScale;
    [DtdSerializeField] internal float _durationToReactivateCollision = 1f;
    [DtdSerializeField] internal float _durationInactivateCollisionAtBeginOfSprint = 5f;
    [DtdSerializeField] internal float _durationInactivateCollisionAtBeginOfGrid;

    public int SendLoadTimeAllowedMS => _sendLoadTimeAllowedMS;
    public int LoadingTimeAllowedMS => _loadingTimeAllowedMS;
    public int SynchronizationTimeAllowedMS => _synchronizationTimeAllowedMS;
    public int SynchronizationPacketsDesired => _synchronizationPacketsDesired;
    public int TimeBeforeStartMS => _timeBeforeStartMS;
    public List<float> KivoTicketsProbabilities => _kivoTicketsProbabilities;
    public int ResourcePointsPerSector => _resourcePointsPerSector;
    public bool IsPingCheckEnabled => _isPingCheckEnabled;
    public int MaxPingAllowedMS => _maxPingAllowedMS;
    public int OverPingsCountAllowed => _overPingsCountAllowed;
    public int DisconnectionToleranceMS => _disconnectionToleranceMS;
    public float DefaultSafetyRatingValue => _defaultSafetyRatingValue;
    public float BadSafetyRatingThreshold => _badSafetyRatingThreshold;
    public float GoodSafetyRatingThreshold => _goodSafetyRatingThreshold;
    public int MinMatchsCountForSafetyRating => _minMatchsCountForSafetyRating;
    public float BadRaceSafenessThreshold => _badRaceSafenessThreshold;
    public float GoodRaceSafenessThreshold => _goodRaceSafenessThreshold;
    public int ClockRepeaterIntervalMS => _clockRepeaterIntervalMS;
    public bool IsClientClockRepeaterFailSafeEnabled => _isClientClockRepeaterFailSafeEnabled;
    public int ClientClockRepeaterFailSafeCount => _clientClockRepeaterFailSafeCount;
    public bool IsDebugEnabled => _isDebugEnabled;
    public bool IsLogEnabled => _isLogEnabled;
    public bool IsLiveLogEnabled => _isLiveLogEnabled;
    public int MininumLeagueTierToRemoveCollision => _mininumLeagueTierToRemoveCollision;
    public bool DisplayRemoveCollisionEnabledInMatchmaking => _displayRemoveCollisionEnabledInMatchmaking;
    public float DiffLongitudinalVelocityToRemoveCollision => _diffLongitudinalVelocityToRemoveCollision;
    public float DiffLateralVelocityToRemoveCollision => _diffLateralVelocityToRemoveCollision;
    public float DurationOfContactToBeContinuous => _durationOfContactToBeContinuous;
    public CollisionPreventionSystem.CurvatureRadiusScale MinCurvatureRadiusScale => _minCurvatureRadiusScale;
    public CollisionPreventionSystem.CurvatureRadiusScale MaxCurvatureRadiusScale => _maxCurvatureRadiusScale;
    public float DurationToReactivateCollision => _durationToReactivateCollision;
    public float DurationInactivateCollisionAtBeginOfSprint => _durationInactivateCollisionAtBeginOfSprint;
    public float DurationInactivateCollisionAtBeginOfGrid => _durationInactivateCollisionAtBeginOfGrid;

    /// <summary>The running sums, as the backend takes them.</summary>
    public JSONArray KivoTicketsCumulativeProbabilities()
    {
        var sums = new JSONArray();
        float sum = 0f;
        foreach (float probability in _kivoTicketsProbabilities) sums.Add((sum += probability).ToString(CultureInfo.InvariantCulture));
        return sums;
    }

    /// <summary>How long cars can't touch after the start.</summary>
    public float GetDurationdurationInactivateCollisionAtBeginOfRace(SegmentType segmentType) => segmentType switch
    {
        SegmentType.RaceStart => _durationInactivateCollisionAtBeginOfGrid,
        SegmentType.Overtaking => _durationInactivateCollisionAtBeginOfSprint,
        _ => 0f,
    };
}
