/*
 * Gathers the game's catalogs and writes them into a single database file. Build asks BuildData
 * for the list, lets each catalog prepare itself and adds it to the database, which is serialized
 * at the end. Catalogs of other areas join through IStartCatalog and come after the fixed ones.
 */
using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Kivo.Catalogs;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>The snapshot of all game data that is loaded at the start.</summary>
internal sealed class CatalogDatabase : ContentPiece
{
    private const string File = "Configs/Database/Database.db";

    /// <summary>Fixed, so that equal data results in equal files.</summary>
    private static readonly DateTime _date = new(2020, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>Returns the data for each catalog in <see cref="StartData"/>.</summary>
    public static IDatabaseData[] BuildData() =>
        [
            BuildTexts(),
            BuildSeasons(),
            RaceRecords.Build(),
            LeagueRecords.Build(),
            LeagueRecords.BuildLevels(),
            SettingsRecords.Build(),
            SettingsRecords.BuildFramework(),
            PurchaseRecords.Build(),
            RaceSettingsRecords.Build(),
            AiSettingsRecords.Build(),
            VehicleRecords.Build(),
            GrandPrixRecords.Build(),
            ResearchRecords.Build(),
            Gamertags.BuildRecords(),
            .. OfAreas(),
        ];

    public override void Build(ContentOutput content)
    {
        var database = new Database.Database { GenerationDate = _date };
        foreach (IDatabaseData data in BuildData())
        {
            // Has to happen before Serialize below. The argument is null, so no catalog may rely
            // on it in this callback.
            data.OnPreSerialize(null!);
            database._databaseData.Add(data);
        }
        content.File(File, DtdTools.Serialize(database));
    }

    /// <summary>
    /// BuildData is called by its name on each gathered type. A result that isn't an IDatabaseData
    /// fails in the cast, while the list is being built.
    /// </summary>
    [Gathers(typeof(IStartCatalog))]
    private static IEnumerable<IDatabaseData> OfAreas() =>
        new GathersAttribute(typeof(IStartCatalog)).Types.Select(static area =>
            (IDatabaseData)GathersAttribute.Call(area, nameof(IStartCatalog.BuildData))!
        );

    private static LocalizationCatalogData BuildTexts()
    {
        var data = new LocalizationCatalogData();
        foreach (Localization.Localization language in GameTexts.Build())
            data.Localizations.Add(language.LanguageCode, language);
        return data;
    }

    /// <summary>
    /// The catalog can hold several seasons by ID but gets just this one.
    /// </summary>
    private static KivoDataCatalogData BuildSeasons()
    {
        var data = new KivoDataCatalogData();
        data.Seasons.Add(SeriesIds.Season, SeasonRecords.Build());
        return data;
    }
}
