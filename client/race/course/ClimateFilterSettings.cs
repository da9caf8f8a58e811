using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Zorvik.Race;

/// <summary>In which weather and at which times of day a race may be run, and where the sun stands.</summary>
public sealed class ClimateFilterSettings : StoredRecord
{
    [DtdSerializeField] internal List<string> _includedClimates = [];
    [DtdSerializeField] internal List<string> _excludedClimates = [];
    [DtdSerializeField] internal bool _morning = true;
    [DtdSerializeField] internal bool _midday = true;
    [DtdSerializeField] internal bool _evening = true;
    [DtdSerializeField] internal bool _night = true;
    [DtdSerializeField] internal bool _enableSunAzimuth;
    [DtdSerializeField] internal int _sunAzimuth;
    [DtdSerializeField] internal bool _enableSunElevation;
    [DtdSerializeField] internal int _sunElevation;

    public List<string> IncludedClimates { get => _includedClimates; set => _includedClimates = value; }
    public List<string> ExcludedClimates { get => _excludedClimates; set => _excludedClimates = value; }
    public bool Morning { get => _morning; set => _morning = value; }
    public bool Midday { get => _midday; set => _midday = value; }
    public bool Evening { get => _evening; set => _evening = value; }
    public bool Night { get => _night; set => _night = value; }
    public bool EnableSunAzimuth { get => _enableSunAzimuth; set => _enableSunAzimuth = value; }
    public int SunAzimuth { get => _sunAzimuth; set => _sunAzimuth = value; }
    public bool EnableSunElevation { get => _enableSunElevation; set => _enableSunElevation = value; }
    public int SunElevation { get => _sunElevation; set => _sunElevation = value; }

    /// <summary>An empty filter changes nothing.</summary>
    public bool IsEmpty() => _includedClimates.Count == 0;

    public int GetDayTimeCount() => (_morning ? 1 : 0) + (_midday ? 1 : 0) + (_evening ? 1 : 0) + (_night ? 1 : 0);

    public ClimateFilterSettings Clone()
    {
        var clone = (ClimateFilterSettings)MemberwiseClone();
        clone._includedClimates = [.. _includedClimates];
        clone._excludedClimates = [.. _excludedClimates];
        return clone;
    }
}
