/*
 * Keeps a race's choice of climates, times of day and sun position, and copies it to or from the
 * climate filter of the current track. Load and ApplySettings look for that filter and write to
 * it; if there is no track yet, they subscribe to its pre-deform event and apply the settings
 * then. CloneFromClimateFilter goes the other way. The lists are copied in both directions, so
 * later changes to a list on one side don't reach the other.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;
using Zorvik.TrackCommon;

namespace Zorvik.Race;

/// <summary>The weather and times of day that a race allows, and the position of the sun.</summary>
public sealed class ClimateFilterSettings : StoredRecord
{
    [DtdSerializeField]
    internal List<string> _includedClimates = [];

    [DtdSerializeField]
    internal List<string> _excludedClimates = [];

    /// <summary>
    /// All four times of day are allowed by default, so GetDayTimeCount returns 4. It returns 0 if
    /// all are switched off.
    /// </summary>
    [DtdSerializeField]
    internal bool _morning = true;

    [DtdSerializeField]
    internal bool _midday = true;

    [DtdSerializeField]
    internal bool _evening = true;

    [DtdSerializeField]
    internal bool _night = true;

    /// <summary>
    /// The sun values are copied to the filter together with their switches, even while these are
    /// off.
    /// </summary>
    [DtdSerializeField]
    internal bool _enableSunAzimuth;

    [DtdSerializeField]
    internal int _sunAzimuth;

    [DtdSerializeField]
    internal bool _enableSunElevation;

    [DtdSerializeField]
    internal int _sunElevation;

    public List<string> IncludedClimates
    {
        get => _includedClimates;
        set => _includedClimates = value;
    }

    public List<string> ExcludedClimates
    {
        get => _excludedClimates;
        set => _excludedClimates = value;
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

    /// <summary>Returns whether the filter includes no climates. Such a filter isn't applied to the track.</summary>
    public bool IsEmpty() => _includedClimates.Count == 0;

    public int GetDayTimeCount() => (_morning ? 1 : 0) + (_midday ? 1 : 0) + (_evening ? 1 : 0) + (_night ? 1 : 0);

    /// <summary>
    /// MemberwiseClone copies just the references to the lists, so both get new ones here.
    /// Otherwise an edit of the clone's lists would change this object too.
    /// </summary>
    public ClimateFilterSettings Clone()
    {
        var clone = (ClimateFilterSettings)MemberwiseClone();
        clone._includedClimates = [.. _includedClimates];
        clone._excludedClimates = [.. _excludedClimates];
        return clone;
    }

    /// <summary>Passes the filter to the track, which chooses its climate when it is built.</summary>
    /// <param name="tryClimate">Whether a track that is already built chooses again.</param>
    public void Load(bool tryClimate) => ApplySettings(tryClimate);

    /// <inheritdoc cref="Load"/>
    public void ApplySettings(bool tryClimate)
    {
        // Only the included climates count. Settings that merely exclude climates or switch off
        // the night are not applied.
        if (IsEmpty())
            return;
        if (CurrentTrack.SceneObject is not { } track || track == null)
        {
            CurrentTrack.StaticPreDeformEvent += OnTrackPreDeform;
            return;
        }
        if (FindFilter(track) is not { } filter)
            return;
        ApplySettings(filter);
        if (tryClimate)
            filter.Try();
    }

    /// <summary>
    /// This overload doesn't test IsEmpty, so empty settings overwrite the filter too.
    /// </summary>
    public void ApplySettings(IClimateFilter filter)
    {
        filter.IncludesClimates = [.. _includedClimates];
        filter.ExcludeClimates = [.. _excludedClimates];
        filter.Morning = _morning;
        filter.Midday = _midday;
        filter.Evening = _evening;
        filter.Night = _night;
        filter.EnableSunAzimuth = _enableSunAzimuth;
        filter.SunAzimuth = _sunAzimuth;
        filter.EnableSunElevation = _enableSunElevation;
        filter.SunElevation = _sunElevation;
    }

    /// <summary>Copies the track's own filter if these settings are still empty.</summary>
    public void CloneFromClimateFilter()
    {
        // Settings that already include climates are kept. If the track's filter includes none,
        // the other values are still copied, but these settings remain empty.
        if (IsEmpty() && CurrentTrack.SceneObject is { } track && FindFilter(track) is { } filter)
            CloneFromClimateFilter(filter);
    }

    public void CloneFromClimateFilter(IClimateFilter filter)
    {
        _includedClimates = [.. filter.IncludesClimates];
        _excludedClimates = [.. filter.ExcludeClimates];
        _morning = filter.Morning;
        _midday = filter.Midday;
        _evening = filter.Evening;
        _night = filter.Night;
        _enableSunAzimuth = filter.EnableSunAzimuth;
        _sunAzimuth = filter.SunAzimuth;
        _enableSunElevation = filter.EnableSunElevation;
        _sunElevation = filter.SunElevation;
    }

    private void OnTrackPreDeform()
    {
        // Unsubscribes first, so that this subscription applies the settings once and the static
        // event no longer refers to this object.
        CurrentTrack.StaticPreDeformEvent -= OnTrackPreDeform;
        // The fields are read only now, so changes made during the wait still count. The track is
        // about to choose its climate, so it needn't be asked to choose again.
        ApplySettings(tryClimate: false);
    }

    private static IClimateFilter? FindFilter(SceneObject track)
    {
        // Searches from the root of the track's hierarchy and includes inactive objects. If there
        // is no filter, the callers change nothing.
        IClimateFilter? filter = track.Transform.Root.GetComponentInChildren<IClimateFilter>(includeInactive: true);
        if (filter is null)
            Logger.LogError(nameof(ClimateFilterSettings), $"Cannot find any ClimateFilter on this track : {track.Name}");
        return filter;
    }
}
