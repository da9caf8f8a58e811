namespace Zorvik.TrackNetwork;

public enum ClimateDayTimes
{
    Morning = 0,
    Midday = 1,
    Evening = 2,
    Night = 3,
}

/// <summary>The possible lighting conditions of a track. Each is loaded from a content bundle.</summary>
public sealed partial class Climates : DataAsset
{
    public const int SunAzimuthCount = 8;

    /// <summary>The possible elevations of the sun above the horizon, in degrees.</summary>
    public static readonly float[] SunElevations = [15f, 25f, 40f];

    [Authored]
    internal List<Climate> _items = [];

    [Authored]
    internal int _defaultSunAzimuth;

    [Authored]
    internal int _defaultSunElevation;

    [Authored]
    internal string _defaulAssetBundle = "";

    [Authored]
    internal bool _enabled;

    [Authored]
    internal bool _randomizeInEditor;

    [Authored]
    internal bool _useAssetBundlesInEditorOnPlay = true; // Stored; nothing reads it.

    /// <summary>The index of the current sun position, for shadow data that depends on it.</summary>
    public static int CurrentShadowProbeIndex { get; set; }
    public static int DayTimesCount { get; } = Enum.GetNames<ClimateDayTimes>().Length;
    public static int SunRotationCount => SunAzimuthCount * SunElevations.Length;

    public List<Climate> Items
    {
        get => _items;
        set => _items = value;
    }

    // The defaults if no climate matches. Sun positions are given by index.
    public int DefaultSunAzimuth
    {
        get => _defaultSunAzimuth;
        set => _defaultSunAzimuth = value;
    }

    public int DefaultSunElevation
    {
        get => _defaultSunElevation;
        set => _defaultSunElevation = value;
    }

    public string DefaultAssetBundle
    {
        get => _defaulAssetBundle;
        set => _defaulAssetBundle = value;
    }

    public bool Enabled
    {
        get => _enabled;
        set => _enabled = value;
    }

    /// <summary>Whether the track editor selects a random climate, as the game does.</summary>
    public bool RandomizeInEditor
    {
        get => _randomizeInEditor;
        set => _randomizeInEditor = value;
    }

    public bool UseAssetBundlesInEditorOnPlay
    {
        get => _useAssetBundlesInEditorOnPlay;
        set => _useAssetBundlesInEditorOnPlay = value;
    }

    public void AddClimate() => _items.Add(new Climate());

    /// <summary>Returns the azimuth in degrees.</summary>
    public static float GetSunAzimuth(int index) => index / (float)SunAzimuthCount * 360f;

    public static Quaternion GetSunRotation(int elevationIndex, int azimuthIndex) =>
        Quaternion.Euler(SunElevations[elevationIndex], GetSunAzimuth(azimuthIndex), 0f);

    public static int GetShadowProbeIndex(int elevationIndex, int azimuthIndex) => elevationIndex + azimuthIndex * SunElevations.Length;

    public static Quaternion GetCurrentSunRotation() =>
        GetSunRotation(CurrentShadowProbeIndex % SunElevations.Length, CurrentShadowProbeIndex / SunElevations.Length);

    /// <summary>Returns the direction of sunlight for each position, by index.</summary>
    public static Quaternion[] GetSunRotations() =>
        [.. Enumerable.Range(0, SunRotationCount).Select(static i => GetSunRotation(i % SunElevations.Length, i / SunElevations.Length))];

    /// <summary>A kind of weather at several times of day.</summary>
    [Storable]
    public sealed class Climate
    {
        [Authored]
        internal string _name = "";

        [Authored]
        internal List<DayTimeElevation> _dayTimeElevations = Enum.GetValues<ClimateDayTimes>()
            .Select(static time => new DayTimeElevation { _dayTime = time, _elevationIndex = Math.Min((int)time, 2) })
            .ToList();

        public string Name
        {
            get => _name;
            set => _name = value;
        }

        public List<DayTimeElevation> DayTimeElevations
        {
            get => _dayTimeElevations;
            set => _dayTimeElevations = value;
        }
    }

    /// <summary>The sun's elevation and the lighting bundle for one time of day.</summary>
    [Storable]
    public sealed class DayTimeElevation
    {
        [Authored]
        internal ClimateDayTimes _dayTime;

        [Authored]
        internal int _elevationIndex;

        [Authored]
        internal string _assetBundle = "";

        public string Name => _dayTime.ToString();
        public ClimateDayTimes DayTime
        {
            get => _dayTime;
            set => _dayTime = value;
        }

        /// <summary>An index into <see cref="SunElevations"/>.</summary>
        public int Elevation
        {
            get => _elevationIndex;
            set => _elevationIndex = value;
        }

        public string AssetBundle
        {
            get => _assetBundle;
            set => _assetBundle = value;
        }

        public string AssetBundlePath
        {
            get => _assetBundle;
            set => _assetBundle = value;
        }
    }
}
