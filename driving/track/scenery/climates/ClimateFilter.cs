using System.Globalization;
using Zorvik.TrackCommon;

namespace Zorvik.TrackNetwork;

/// <summary>The climates, times of day and sun positions that a track allows. A race may replace them with its own settings.</summary>
public sealed class ClimateFilter : Engine.Component, IClimateFilter
{
    [Authored]
    internal List<string> _includesClimates = [];

    [Authored]
    internal List<string> _excludeClimates = [];

    [Authored]
    internal bool _morning = true;

    [Authored]
    internal bool _midday = true;

    [Authored]
    internal bool _evening = true;

    [Authored]
    internal bool _night = true;

    [Authored]
    internal bool _enableSunAzimuth;

    [Authored]
    internal int _sunAzimuth;

    [Authored]
    internal bool _enableSunElevation;

    [Authored]
    internal int _sunElevation;

    public List<string> IncludesClimates
    {
        get => _includesClimates;
        set => _includesClimates = value;
    }

    public List<string> ExcludeClimates
    {
        get => _excludeClimates;
        set => _excludeClimates = value;
    }

    public bool Morning
    {
        get => _morning;
        set => _morning = value;
    }

    public bool Midday
    {
        get => _midday;
        set => _midday = value;
    }

    public bool Evening
    {
        get => _evening;
        set => _evening = value;
    }

    public bool Night
    {
        get => _night;
        set => _night = value;
    }

    public bool EnableSunAzimuth
    {
        get => _enableSunAzimuth;
        set => _enableSunAzimuth = value;
    }

    public int SunAzimuth
    {
        get => _sunAzimuth;
        set => _sunAzimuth = value;
    }

    public bool EnableSunElevation
    {
        get => _enableSunElevation;
        set => _enableSunElevation = value;
    }

    public int SunElevation
    {
        get => _sunElevation;
        set => _sunElevation = value;
    }

    public string IncludeClimate
    {
        get => "";
        set
        {
            if (_includesClimates.Count == 0)
                _includesClimates.Add(value);
            else
                _includesClimates[0] = value;
        }
    }

    /// <summary>Returns whether the filter allows a climate, by parts of its name.</summary>
    public bool MatchClimate(string climateName) =>
        (_includesClimates.Count == 0 || _includesClimates.Exists(climateName.Contains)) && !_excludeClimates.Exists(climateName.Contains);

    public bool MatchDayTime(ClimateDayTimes dayTime) =>
        dayTime switch
        {
            ClimateDayTimes.Morning => _morning,
            ClimateDayTimes.Midday => _midday,
            ClimateDayTimes.Evening => _evening,
            ClimateDayTimes.Night => _night,
            _ => false,
        };

    public void Try()
    {
        IDeformedTrack? track = Track.Current;
        track ??= OlderTrack.Track.Current;
        if (track is not null)
            Climates.Choose(track);
    }

    /// <summary>Returns the value to store when a tool enables or disables a time of day. The last enabled time can't be disabled.</summary>
    public bool TrySetDayTime(bool value) => value || new[] { _morning, _midday, _evening, _night }.Count(static isOn => isOn) < 2;

    /// <summary>Lists the values of <see cref="SunAzimuth"/> with their angles, for tools.</summary>
    public static void ComboSunAzimuth(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunAzimuthCount; i++)
            Add(items, labels, i, Climates.GetSunAzimuth(i));
    }

    /// <summary>Lists the values of <see cref="SunElevation"/> with their angles, for tools.</summary>
    public static void ComboSunElevation(List<int> items, List<string> labels)
    {
        for (int i = 0; i < Climates.SunElevations.Length; i++)
            Add(items, labels, i, Climates.SunElevations[i]);
    }

    /// <summary>Lists the climates of the loaded track, for tools.</summary>
    public static void ComboClimate(List<string> items, List<string> labels)
    {
        foreach (Climates.Climate climate in Track.Current?.Environment?.Climates?.Items ?? [])
        {
            items.Add(climate.Name);
            labels.Add(climate.Name);
        }
    }

    private static void Add(List<int> items, List<string> labels, int index, float angle)
    {
        items.Add(index);
        labels.Add(angle.ToString(CultureInfo.InvariantCulture));
    }
}
