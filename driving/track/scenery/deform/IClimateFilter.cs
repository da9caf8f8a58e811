namespace Zorvik.TrackCommon;

/// <summary>Restricts the climates that can be selected for a track. Part of the track's scene.</summary>
public interface IClimateFilter
{
    /// <summary>Sets the first entry of <see cref="IncludesClimates"/>. The getter returns an empty string.</summary>
    string IncludeClimate { get; set; }
    List<string> IncludesClimates { get; set; }
    List<string> ExcludeClimates { get; set; }
    bool Morning { get; set; }
    bool Midday { get; set; }
    bool Evening { get; set; }
    bool Night { get; set; }
    bool EnableSunAzimuth { get; set; }

    /// <summary>The index of the sun's azimuth, not an angle. <see cref="SunElevation"/> is an index, too.</summary>
    int SunAzimuth { get; set; }
    bool EnableSunElevation { get; set; }
    int SunElevation { get; set; }

    /// <summary>Selects a climate for the current track again.</summary>
    void Try();
}
