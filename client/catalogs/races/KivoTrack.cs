/*
 * Describes a circuit by its names, figures, images and driving coefficients, which are kept in
 * serialized fields and read through getters. Shape and flag sprite paths are put together on
 * demand from folder constants and the track's name or flag key. Preview images are stored as
 * paths instead: one default and optional ones for each weather. If the preview for a weather is
 * missing, the default is returned with a warning.
 */
using Vehicle;
using Zorvik.AsyncResources;
using Zorvik.Catalogs;
using Zorvik.Graphics;
using Zorvik.Localization;
using Zorvik.Serialization;

namespace Zorvik.Kivo.Catalogs;

/// <summary>The main characteristic of a track.</summary>
public enum KivoTrackType
{
    Balanced = 0,
    Speed = 1,
    Handling = 2,
}

/// <summary>A circuit in the catalog. The track in its scene is a different class of the same name, in `track/scenery/circuit`.</summary>
public sealed class KivoTrack(int uniqueID) : StoredRecord, ITrack, IUnique
{
    /// <summary>
    /// The folders end in a slash and the suffixes start with an underscore, because the paths are
    /// joined without a separator.
    /// </summary>
    public const string TRACKS_SHAPES_SPRITES_FOLDER = "Kivo/Sprites/TrackShapes/";
    public const string TRACK_SHAPES_SUFFIX = "_Track_Shape";
    public const string FLAGS_SPRITES_FOLDER = "ZorvikCommon/Sprites/Flags/";
    public const string TRACKS_FLAGS_SPRITES_FOLDER = "Kivo/Sprites/Flags/";
    public const string TRACKS_LEVELS_FOLDER = "Levels/Circuit/";
    public const string TRACK_BACKGROUND_SUFFIX = "_Track_Background";

    /// <summary>
    /// KivoRacesCatalog stores the track under this id and races refer to it, so it must stay the
    /// same once the track is in the catalog.
    /// </summary>
    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>
    /// Also part of ShapeSpritePath, so a renamed track needs a shape sprite under the new name.
    /// </summary>
    [DtdSerializeField]
    internal string _name = "Unnamed";

    [DtdSerializeField]
    internal LocalizedString? _location = new();

    [DtdSerializeField]
    internal string _flagKey = "";

    [DtdSerializeField]
    internal float _lengthMeters;

    [DtdSerializeField]
    internal int _turnsCount;

    [DtdSerializeField]
    internal RoadType _roadType = RoadType.Circuit;

    [DtdSerializeField]
    internal float _lapBestTimeSeconds; // Stored; nothing reads it.

    /// <summary>
    /// The catalog looks tracks up by this name, and by default upper and lower case must match.
    /// </summary>
    [DtdSerializeField]
    internal string _levelName = "";

    [DtdSerializeField]
    internal float _rollingStartTime = KivoRace.StandardRollingStartTime;

    [DtdSerializeField]
    internal bool _allowInBuild = true;

    /// <summary>
    /// Null sets no limit. In a dictionary, a missing Low or Medium counts as false, so an entry
    /// for Medium alone forbids both. IsAllowedInQuality doesn't look at entries for higher
    /// qualities.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<GraphicsQualityMode, bool>? _allowedQualitySettings;

    [DtdSerializeField]
    internal int _difficultyPIOffset; // Stored; nothing reads it.

    [DtdSerializeField]
    internal float _racingLineTurnMaxVelocityCoefficient = 1f;

    [DtdSerializeField]
    internal float _racingLineTurnCurvatureCoefficient = 1f;

    [DtdSerializeField]
    internal List<RacingLineDistanceRangeRatio> _racingLineDistanceRangeRatios = [];

    [DtdSerializeField]
    internal float _collisionPreventionSystemLongitudinalSpeedCoefficient = 1f;

    [DtdSerializeField]
    internal float _collisionPreventionSystemLateralSpeedCoefficient = 1f;

    [DtdSerializeField]
    internal ResourcePath _trackPreviewPath = new();

    [DtdSerializeField]
    internal Dictionary<KivoWeather, ResourcePath>? _weathersTrackPreviewsPaths = [];

    /// <summary>
    /// Starts at 0, so a track is Balanced unless its data says otherwise.
    /// </summary>
    [DtdSerializeField]
    internal KivoTrackType _kivoTrackType;

    public int UniqueID => _uniqueID;
    public string Name => _name;

    /// <summary>The town or country, in the player's language.</summary>
    public LocalizedString? LocationKey => _location;
    public string FlagKey => _flagKey;
    public float LengthMeters => _lengthMeters;
    public int TurnsCount => _turnsCount;
    public RoadType RoadType => _roadType;
    public float LapRecordSeconds => _lapBestTimeSeconds;
    public string LevelName => _levelName;
    public float RollingStartTime => _rollingStartTime;
    public bool AllowInBuild => _allowInBuild;
    public Dictionary<GraphicsQualityMode, bool>? AllowedQualitySettings => _allowedQualitySettings;

    /// <summary>An offset for the performance index of the rivals. Has no effect.</summary>
    public int DifficultyPIOffset => _difficultyPIOffset;
    public float RacingLineTurnMaxVelocityCoefficient => _racingLineTurnMaxVelocityCoefficient;
    public float RacingLineTurnCurvatureCoefficient => _racingLineTurnCurvatureCoefficient;
    /// <summary>
    /// This is the stored list itself, so a caller that changes it changes the track.
    /// </summary>
    public List<RacingLineDistanceRangeRatio> RacingLineDistanceRangeRatios => _racingLineDistanceRangeRatios;
    public float CollisionPreventionSystemLongitudinalSpeedCoefficient => _collisionPreventionSystemLongitudinalSpeedCoefficient;
    public float CollisionPreventionSystemLateralSpeedCoefficient => _collisionPreventionSystemLateralSpeedCoefficient;

    /// <summary>The image for normal weather.</summary>
    public ResourcePath TrackPreviewPath => _trackPreviewPath;
    public KivoTrackType TrackType => _kivoTrackType;
    /// <summary>
    /// The name "Alpha" gives "Kivo/Sprites/TrackShapes/Alpha_Track_Shape".
    /// </summary>
    public string ShapeSpritePath => $"{TRACKS_SHAPES_SPRITES_FOLDER}{_name}{TRACK_SHAPES_SUFFIX}";
    public string FlagSpritePath => $"{FLAGS_SPRITES_FOLDER}{_flagKey}";

    /// <summary>
    /// Returns whether the track is available at a graphics quality. Low and medium are only allowed together, higher qualities always.
    /// </summary>
    public bool IsAllowedInQuality(GraphicsQualityMode mode) =>
        mode > GraphicsQualityMode.Medium
        || _allowedQualitySettings is not { } allowed
        || (allowed.GetValueOrDefault(GraphicsQualityMode.Low) && allowed.GetValueOrDefault(GraphicsQualityMode.Medium));

    public ResourcePath GetTrackPreviewPath(KivoWeather weather)
    {
        // None goes straight to the default image, so it causes no warning.
        if (weather == KivoWeather.None)
            return _trackPreviewPath;
        if (_weathersTrackPreviewsPaths is { } previews && previews.TryGetValue(weather, out ResourcePath? path))
            return path;
        Logger.LogWarning(nameof(KivoTrack), $"Unable to get {weather} weather preview for track {_name}");
        return _trackPreviewPath;
    }

    /// <summary>
    /// Picks the image by the race's weather. A null race gives the default image and a warning,
    /// not an exception.
    /// </summary>
    public ResourcePath GetTrackPreviewPath(KivoRace? race)
    {
        if (race is not null)
            return GetTrackPreviewPath(race.Weather);
        Logger.LogWarning(nameof(KivoTrack), $"Provided race is null : will return default preview path for track {_name}");
        return _trackPreviewPath;
    }

    /// <summary>
    /// The location is left out of the field comparison and compared by Identifier alone, so
    /// separate LocalizedString objects with the same identifier count as equal. A null location
    /// and a null identifier both become "", so they match as well. The cast needs other to be a
    /// KivoTrack and is reached only if the remaining fields are equal.
    /// </summary>
    protected override bool HasSameContent(StoredRecord other) =>
        StoredFields.AreEqual(this, other, nameof(_location))
        && (_location?.Identifier ?? "") == (((KivoTrack)other)._location?.Identifier ?? "");
}
