using Zorvik.Assets.Series;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Tools;
using Zorvik.Localization;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the records of the racing season: tyres, teams, drivers and helmets.</summary>
internal static class SeasonRecords
{
    public static KivoSeasonData Build()
    {
        var season = new KivoSeasonData(SeriesIds.Season) { _year = KivoConstants.SEASON_YEAR };
        foreach (TyrePlan plan in SeriesTyres.All)
            Add(season._tires, BuildTyre(plan));
        foreach (TeamPlan plan in SeriesTeams.All)
        {
            KivoTeam team = BuildTeam(SeriesIds.Cars + plan.Id * SeriesIds.CarsPerTeam, plan);
            Add(season._teams, team);
            season._teamsOrder.Add(team.UniqueID);
            AddDriver(season, team, plan, plan.First);
            AddDriver(season, team, plan, plan.SecondDriver);
        }
        Add(season._teams, BuildGenericTeam());
        foreach (KivoHelmet helmet in BuildOtherHelmets())
            Add(season._helmets, helmet);
        return season;
    }

    private static void Add<T>(Dictionary<int, T> records, T record)
        where T : IUnique
    {
        records.Add(record.UniqueID, record);
    }

    private static KivoTire BuildTyre(TyrePlan plan) =>
        new(SeriesIds.Tyres + plan.Id)
        {
            _name = new LocalizedString(plan.Name),
            _colorCode = plan.Color,
            _hardnessIndicator = plan.Hardness,
        };

    private static KivoTeam BuildTeam(int cars, TeamPlan plan) =>
        new(SeriesIds.Teams + plan.Id)
        {
            _name = plan.Name,
            _shortName = plan.ShortName,
            _carModel = plan.Car,
            _logoPath = SeriesPictures.LogoOf(plan),
            _squareLogoPath = SeriesPictures.SquareLogoOf(plan),
            _carTopDownViewPath = SeriesPictures.TopViewOf(plan),
            _mainColor = plan.Mark,
            _firstCarModelDescriptionUID = cars,
            _secondCarModelDescriptionUID = cars + 1,
            _purchasableCarModelDescriptionUID = cars + 2,
            _startGridTier = plan.Tier,
        };

    private static KivoTeam BuildGenericTeam() =>
        new(SeriesIds.GenericTeam)
        {
            _name = "Kivo Academy",
            _shortName = SeriesPictures.AcademyName,
            _carModel = "Academy",
            _carTopDownViewPath = SeriesPictures.TopViewOf(SeriesPictures.AcademyName),
            _mainColor = Color.Grey,
            _firstCarModelDescriptionUID = SeriesIds.GenericCar,
            _secondCarModelDescriptionUID = SeriesIds.GenericCar + 1,
            _purchasableCarModelDescriptionUID = SeriesIds.GenericCar + 2,
            _isGenericTeam = true,
        };

    private static void AddDriver(KivoSeasonData season, KivoTeam team, TeamPlan plan, DriverPlan driver)
    {
        var helmet = new KivoHelmet(SeriesIds.DriversHelmets + driver.Id)
        {
            _spritePath = SeriesPictures.HelmetOf(driver.ShortName),
            _texturePath = SeriesPictures.HelmetTextureOf(driver.ShortName),
            _isOfficial = true,
            _meshBundlePath = SeriesPictures.HelmetShape,
        };
        Add(season._helmets, helmet);
        Add(
            season._pilots,
            new KivoPilot(SeriesIds.Drivers + driver.Id)
            {
                _name = driver.Name,
                _shortName = driver.ShortName,
                _countryCode = driver.Country,
                _pilotNumber = driver.Number,
                _helmetUID = helmet.UniqueID,
                _teamUID = team.UniqueID,
                _useSecondTeamCar = driver == plan.SecondDriver,
            }
        );
    }

    private static IEnumerable<KivoHelmet> BuildOtherHelmets()
    {
        (int, string, bool)[] helmets =
        [
            (SeriesIds.DefaultHelmet, "PLAIN", false),
            (SeriesIds.OfflineHelmet, "SUNRISE", false),
            (SeriesIds.OtherHelmets, "CHEQUERED", false),
            (SeriesIds.OtherHelmets + 1, "CHAMPION", true),
        ];
        foreach ((int id, string name, bool isReward) in helmets)
        {
            yield return new KivoHelmet(id)
            {
                _localizedName = new LocalizedString($"HELMET_{name}"),
                _spritePath = SeriesPictures.HelmetOf(name),
                _texturePath = SeriesPictures.HelmetTextureOf(name),
                _isReward = isReward,
                _meshBundlePath = SeriesPictures.HelmetShape,
            };
        }
    }
}
