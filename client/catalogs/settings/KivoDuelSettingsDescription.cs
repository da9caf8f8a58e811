using System.Globalization;
using Zorvik.Catalogs;
using Zorvik.Kivo.Race;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs.DuelSettings;

/// <summary>The settings for the matchmaking, timing and fairness of duels between two players.</summary>
public sealed class KivoDuelSettingsDescription : StoredRecord
{
    [DtdSerializeField]
    internal int _sendLoadTimeAllowedMS = 3000;

    [DtdSerializeField]
    internal int _loadingTimeAllowedMS = 60000;

    /// <summary>Time for synchronising the clocks before the start.</summary>
    [DtdSerializeField]
    internal int _synchronizationTimeAllowedMS = 3000;

    [DtdSerializeField]
    internal int _synchronizationPacketsDesired = 10;

    [DtdSerializeField]
    internal int _timeBeforeStartMS = 2000;

    [DtdSerializeField]
    internal List<float> _kivoTicketsProbabilities = [];

    /// <summary>Resource points for each sector won, before the league's multiplier.</summary>
    [DtdSerializeField]
    internal int _resourcePointsPerSector = 10;

    [DtdSerializeField]
    internal bool _isPingCheckEnabled;

    [DtdSerializeField]
    internal int _maxPingAllowedMS = 500;

    [DtdSerializeField]
    internal int _overPingsCountAllowed = 3;

    [DtdSerializeField]
    internal int _disconnectionToleranceMS = 2000;

    /// <summary>Stored; nothing reads it. The thresholds below apply to values from 0 (unsafe) to 1 (safe).</summary>
    [DtdSerializeField]
    internal float _defaultSafetyRatingValue;

    [DtdSerializeField]
    internal float _badSafetyRatingThreshold = 0.3f;

    [DtdSerializeField]
    internal float _goodSafetyRatingThreshold = 0.6f;

    [DtdSerializeField]
    internal int _minMatchsCountForSafetyRating = 2;

    [DtdSerializeField]
    internal float _badRaceSafenessThreshold = 0.3f;

    [DtdSerializeField]
    internal float _goodRaceSafenessThreshold = 0.6f;

    [DtdSerializeField]
    internal int _clockRepeaterIntervalMS = 1000;

    [DtdSerializeField]
    internal bool _isClientClockRepeaterFailSafeEnabled = true;

    /// <summary>Number of intervals without a clock message after which the client disconnects.</summary>
    [DtdSerializeField]
    internal int _clientClockRepeaterFailSafeCount = 5;

    [DtdSerializeField]
    internal bool _isDebugEnabled = true;

    [DtdSerializeField]
    internal bool _isLogEnabled = true;

    [DtdSerializeField]
    internal bool _isLiveLogEnabled = true;

    /// <summary>
    /// The worst league in which collisions between rivals can be disabled. 0 is the best league; -1 means that collisions are never disabled.
    /// </summary>
    [DtdSerializeField]
    internal int _mininumLeagueTierToRemoveCollision = -1;

    [DtdSerializeField]
    internal bool _displayRemoveCollisionEnabledInMatchmaking;

    /// <summary>
    /// Cars don't collide if their longitudinal speeds differ by at least this much, in m/s. The next field is the limit for lateral speeds.
    /// </summary>
    [DtdSerializeField]
    internal float _diffLongitudinalVelocityToRemoveCollision = 20f;

    [DtdSerializeField]
    internal float _diffLateralVelocityToRemoveCollision = 15f;

    /// <summary>Collisions between two cars are disabled after this many seconds of contact. The durations below are in seconds, too.</summary>
    [DtdSerializeField]
    internal float _durationOfContactToBeContinuous = 2f;

    [DtdSerializeField]
    internal CollisionPreventionSystem.CurvatureRadiusScale _minCurvatureRadiusScale;

    [DtdSerializeField]
    internal CollisionPreventionSystem.CurvatureRadiusScale _maxCurvatureRadiusScale;

    [DtdSerializeField]
    internal float _durationToReactivateCollision = 1f;

    [DtdSerializeField]
    internal float _durationInactivateCollisionAtBeginOfSprint = 5f;

    [DtdSerializeField]
    internal float _durationInactivateCollisionAtBeginOfGrid;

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

    /// <summary>Returns the probabilities that the winner of a duel gets 0 tickets, at most 1 ticket, at most 2 tickets and so on.</summary>
    public JSONArray KivoTicketsCumulativeProbabilities()
    {
        var sums = new JSONArray();
        float sum = 0f;
        foreach (float probability in _kivoTicketsProbabilities)
        {
            sum += probability;
            sums.Add(sum.ToString(CultureInfo.InvariantCulture));
        }
        return sums;
    }

    /// <summary>Returns how long collisions are disabled after the start.</summary>
    public float GetDurationdurationInactivateCollisionAtBeginOfRace(SegmentType segmentType) =>
        segmentType switch
        {
            SegmentType.RaceStart => _durationInactivateCollisionAtBeginOfGrid,
            SegmentType.Overtaking => _durationInactivateCollisionAtBeginOfSprint,
            _ => 0f,
        };
}
