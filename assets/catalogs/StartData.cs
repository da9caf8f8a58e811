using Database;
using GameSettings;
using RaceSettings;
using SeasonalContent;
using Zorvik.AI;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Catalogs.AiSettings;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Catalogs.Customization;
using Zorvik.Kivo.Catalogs.Experience;
using Zorvik.Kivo.Catalogs.GameSettings;
using Zorvik.Kivo.Catalogs.League;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>The tables and catalogs of the start level. Most catalogs are empty until the database has been loaded.</summary>
internal sealed class StartData : SharedAssets
{
    /// <summary>ID of the camera settings that all cars use.</summary>
    private const int StandardCamera = 0;

    private static readonly ICatalog[] _catalogs =
    [
        Make<LocalizationCatalog>(),
        Make<KivoDataCatalog>(),
        Make<KivoRacesCatalog>(),
        Make<KivoLeagueCatalog>(),
        Make<KivoExperienceCatalog>(),
        Make<KivoGameSettingsCatalog>(),
        Make<GameSettingsCatalog>(),
        Make<PurchaseCatalog>(),
        Make<RaceSettingsCatalog>(),
        Make<AiSettingsCatalog>(),
        CarMakers.MakeCatalog(),
        Make<SeasonalContentCatalog>(),
        Make<KivoCustomizationCatalog>(),
        Make<KivoRnDCatalog>(),
        .. OfAreas(),
    ];

    private static readonly DataAsset[] _tables = [.. TablesOfAreas()];

    private static readonly FlagDatabase _flags = new()
    {
        Name = nameof(FlagDatabase),
        _flags = Countries
            .All.Select(static country => new ResourceFlag
            {
                _path = Countries.PathOf(country.Code),
                _countryCode = country.Code,
                _continent = country.Continent,
                _weight = country.Weight,
            })
            .ToList(),
    };

    private static readonly FlashEventRarityColors _rarityColors = new()
    {
        Name = nameof(FlashEventRarityColors),
        _rarityColors =
        [
            new(0.72f, 0.76f, 0.8f),
            new(0.3f, 0.78f, 0.4f),
            new(0.2f, 0.55f, 0.95f),
            new(0.62f, 0.3f, 0.9f),
            new(1f, 0.62f, 0.1f),
        ],
    };

    private static readonly IPDifficultyLevels _difficultyLevels = new()
    {
        Name = nameof(IPDifficultyLevels),
        _difficultyLevels =
        [
            new() { _color = new(0.3f, 0.78f, 0.4f), _difficultyLabel = new LocalizedString("COMMON_EASY_DIFFICULTY") },
            new() { _color = new(1f, 0.76f, 0.24f), _difficultyLabel = new LocalizedString("COMMON_MEDIUM_DIFFICULTY") },
            new() { _color = new(0.93f, 0.3f, 0.22f), _difficultyLabel = new LocalizedString("COMMON_HARD_DIFFICULTY") },
        ],
    };

    /// <summary>The types of roads. There are only circuits.</summary>
    private static readonly RoadInfoCollection _roads = new()
    {
        Name = nameof(RoadInfoCollection),
        _defaultRoadInfo = new() { _name = "Circuit", _roadType = RoadType.Circuit },
    };

    private static readonly CameraRacingSettings _racingCamera = new()
    {
        Name = nameof(CameraRacingSettings),
        _uniqueID = StandardCamera,
        _nearCamera = MakeChase(distance: 5.6f, fastDistance: 4.7f, height: 1.75f, fastHeight: 1.5f, angle: 52f, fastAngle: 77f),
        _farCamera = MakeChase(distance: 8.2f, fastDistance: 7.3f, height: 2.7f, fastHeight: 2.45f, angle: 50f, fastAngle: 72f),
    };

    /// <summary>The game uses this list of files to determine the available languages.</summary>
    private static readonly VersionedFilesMap _files = new()
    {
        Name = nameof(VersionedFilesMap),
        _files = GameTexts
            .Languages.Select(
                static (language, i) =>
                    new MetaFile(SeriesIds.Texts + i, "localization_" + language.Code, IFileCategory.Localization)
                    {
                        Dirty = IFileDirtyStatus.Clean,
                    }
            )
            .ToList(),
    };

    private static readonly DataAsset[] _all =
    [
        .. _catalogs,
        CarMakers.Crafting,
        _files,
        _flags,
        _rarityColors,
        _difficultyLevels,
        _roads,
        _racingCamera,
        .. LanguageWords.All,
        .. _tables,
    ];

    protected override IEnumerable<(string Path, EngineObject Asset)> Assets =>
        _all.Select(static asset => ($"{nameof(StartData)}/{asset.Name}", (EngineObject)asset));

    /// <summary>Adds the managers of game data and of the language to the start level.</summary>
    public static void AddManagers(SceneObject holder)
    {
        holder.AddComponent<FileManager>()._standaloneVersionedFiles = _files;
        holder.AddComponent<ResourceManager>();
        holder.AddComponent<MemoryManager>();
        DatabaseManager database = holder.AddComponent<DatabaseManager>();
        database._database._catalogs = [.. _catalogs];
        database._dataAssets = [_flags, _rarityColors, _difficultyLevels, _roads, .. _tables];
        database._racingCameraSettings = [_racingCamera];
        holder.AddComponent<AiManager>();

        LanguageWords.AddTo(holder.AddComponent<GameLanguageManager>());
    }

    /// <summary>
    /// Creates the settings of a camera behind the car. At high speed, the field of view is wider. The camera is then closer, so that the car remains
    /// large.
    /// </summary>
    private static CameraRacingSettings.Data MakeChase(
        float distance,
        float fastDistance,
        float height,
        float fastHeight,
        float angle,
        float fastAngle
    ) =>
        new()
        {
            _velocityForLowSpeed = 8f,
            _velocityForHighSpeed = 75f,
            _distanceAtLowSpeed = distance,
            _distanceAtHighSpeed = fastDistance,
            _altitudeAtLowSpeed = height,
            _altitudeAtHighSpeed = fastHeight,
            _fovAtLowSpeed = angle,
            _fovAtHighSpeed = fastAngle,
            _pitchAtLowSpeed = 5.5f,
            _pitchAtHighSpeed = 3f,
            _lookAtZOffset = 3.5f,
        };

    [Gathers(typeof(IStartCatalog))]
    private static IEnumerable<ICatalog> OfAreas() =>
        new GathersAttribute(typeof(IStartCatalog)).All<ICatalog>(nameof(IStartCatalog.Catalog));

    [Gathers(typeof(IStartTables))]
    private static IEnumerable<DataAsset> TablesOfAreas() =>
        new GathersAttribute(typeof(IStartTables)).All<DataAsset[]>(nameof(IStartTables.Tables)).SelectMany(static tables => tables);

    private static T Make<T>()
        where T : ICatalog, new()
    {
        return new() { Name = typeof(T).Name };
    }
}
