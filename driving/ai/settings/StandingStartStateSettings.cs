using Zorvik.Serialization;

namespace Zorvik.Ai.Settings;

/// <summary>Settings for leaving the grid.</summary>
public class StandingStartStateSettings(int uniqueID) : DrivingStateSettings(uniqueID)
{
    /// <summary>The end of the standing start, in seconds after the start of the race.</summary>
    [DtdSerializeField]
    internal float _maxStartTime = 1f;

    public float MaxStartTime => _maxStartTime;
}
