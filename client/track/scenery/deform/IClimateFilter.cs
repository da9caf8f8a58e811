namespace Zorvik.TrackCommon;

/// <summary>Narrows the choice of a track's climate. Lies in the track's scene.</summary>
public interface IClimateFilter
{
    /// <summary>Sets the first of the climates to choose from.</summary>
    string IncludeClimate { get; set; }
    List<string> IncludesClimates { get; set; }
    List<string> ExcludeClimates { get; set; }
    bool Morning { get; set; }
    bool Midday { get; set; }
    bool Evening { get; set; }
    bool Night { get; set; }
    bool EnableSunAzimuth { get; set; }

    /// <summary>One of the sun's places, as the elevation.</summary>
    int SunAzimuth { get; set; }
    bool EnableSunElevation { get; set; }
    int SunElevation { get; set; }

    /// <summary>Chooses the climate of the current track anew.</summary>
    void Try();
}
