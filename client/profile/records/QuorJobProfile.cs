/*
 * Holds the data of a timed job at a building: its start, length and type, and how it was cut
 * short. Property setters pass through Change, while the constructor and SetFromJSON write the
 * fields directly. The savegame uses the same JSON as ToJSONString and SetFromJSON, to which
 * SaveToJSON and LoadFromJSON forward.
 */
using System.Globalization;
using Jobs;
using Zorvik.Network;
using Zorvik.Savegame;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace QuorProfile;

/// <summary>The stored data of a timed job.</summary>
public class QuorJobProfile : IProfile, ISavable
{
    /// <summary>Seconds for a job without a known duration.</summary>
    private const float UnknownDuration = 10f;

    /// <summary>
    /// A new job starts at the moment its object is created; another start has to be set through
    /// StartTime or read from JSON.
    /// </summary>
    private DateTime _startTime = ZorvikTime.Now;
    private float _fullDuration = float.MaxValue;
    private float _fastTrackRatio;
    private int _targetBuildingUID;
    private JobType _jobType = JobType.Count;
    private JobFinishAction _jobFinishAction = JobFinishAction.None;

    public QuorJobProfile() { }

    /// <param name="fullDuration">Seconds.</param>
    public QuorJobProfile(float fullDuration, int targetBuildingUID, JobType jobType)
    {
        _fullDuration = fullDuration;
        _targetBuildingUID = targetBuildingUID;
        _jobType = jobType;
        _SetDirty();
    }

    public string JobId => $"{_targetBuildingUID}-{_startTime}";
    public DateTime StartTime
    {
        get => _startTime;
        set => Change(ref _startTime, value);
    }

    public float FullDuration
    {
        get => _fullDuration;
        set => Change(ref _fullDuration, value);
    }

    public int TargetBuildingUID
    {
        get => _targetBuildingUID;
        set => Change(ref _targetBuildingUID, value);
    }

    public JobType JobType
    {
        get => _jobType;
        set => Change(ref _jobType, value);
    }

    /// <summary>How the job was ended early.</summary>
    public JobFinishAction JobFinishAction
    {
        get => _jobFinishAction;
        set => Change(ref _jobFinishAction, value);
    }

    /// <summary>Fraction of the duration that was left when the job was ended early.</summary>
    public float FastTrackRatio
    {
        get => _fastTrackRatio;
        set => Change(ref _fastTrackRatio, value);
    }

    /// <summary>
    /// The date is written with a fixed format and the invariant culture, the same pair SetFromJSON
    /// parses with, so a player's regional settings don't affect it.
    /// </summary>
    public override JSONNode ToJSONString(bool ignoreDirty) =>
        new JSONClass
        {
            [Keys.StartTime.Value] = _startTime.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
            [Keys.FullDuration.Value] = JSONNode.Text(_fullDuration),
            [Keys.TargetBuildingUID.Value] = JSONNode.Text(_targetBuildingUID),
            [Keys.JobType.Value] = JSONNode.Text((int)_jobType),
            [Keys.JobFinishAction.Value] = JSONNode.Text((int)_jobFinishAction),
            [Keys.SpeedUpRatio.Value] = JSONNode.Text(_fastTrackRatio),
        };

    /// <summary>
    /// Start, building and type are required; if one is missing, the job stays unchanged.
    /// </summary>
    public override bool SetFromJSON(JSONNode? profileJSON)
    {
        if (
            profileJSON?[Keys.StartTime.Value] is not { } start
            || profileJSON[Keys.TargetBuildingUID.Value] is not { } building
            || profileJSON[Keys.JobType.Value] is not { } type
        )
            return false;
        _startTime = Utils.TryParseDate(start.AsText, INetworkManager.DateFormat, CultureInfo.InvariantCulture);
        _targetBuildingUID = building.AsInt;
        _jobType = (JobType)type.AsInt;
        // A missing duration becomes 10 seconds and not the float.MaxValue of a new object, which
        // would make the job practically endless.
        _fullDuration = profileJSON[Keys.FullDuration.Value] is { } duration ? duration.AsFloat : UnknownDuration;
        // Action and ratio are taken only as a pair; if one is missing, both fields keep their
        // current values.
        if (profileJSON[Keys.JobFinishAction.Value] is { } action && profileJSON[Keys.SpeedUpRatio.Value] is { } ratio)
        {
            _jobFinishAction = (JobFinishAction)action.AsInt;
            _fastTrackRatio = ratio.AsFloat;
        }
        return true;
    }

    public JSONNode SaveToJSON(Savegame.Param? param) => ToJSONString(ignoreDirty: true);

    public bool LoadFromJSON(JSONNode? json, Savegame.Param? param) => SetFromJSON(json);

    /// <summary>
    /// The type comparison keeps an object of a derived class from being equal to a plain
    /// QuorJobProfile. Floats are compared with Equals, under which NaN equals itself, unlike with
    /// ==.
    /// </summary>
    public override bool Equals(object? obj) =>
        obj?.GetType() == GetType()
        && obj is QuorJobProfile other
        && _startTime == other._startTime
        && _fullDuration.Equals(other._fullDuration)
        && _targetBuildingUID == other._targetBuildingUID
        && _jobType == other._jobType
        && _jobFinishAction == other._jobFinishAction
        && _fastTrackRatio.Equals(other._fastTrackRatio);

    /// <summary>
    /// Uses three of the values that Equals compares, so equal jobs get equal hashes. These values
    /// can change, so a job mustn't be edited while it is a key in a hash table.
    /// </summary>
    public override int GetHashCode() => HashCode.Combine(_startTime, _targetBuildingUID, _jobType);
}
