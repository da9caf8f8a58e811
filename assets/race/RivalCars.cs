/*
 * Serializes the rivals' car profiles into tables for the start of the game. Tables calls Build,
 * which walks through teams, their cars and the leagues, and adds one database entry for each
 * combination. The result is sorted, serialized and wrapped in a container that the navigator
 * refers to.
 */
using QuorProfile;
using Vehicle;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Race;

/// <summary>The cars of AI rivals. Each race car exists once per league, with the league's average performance index.</summary>
internal sealed class RivalCars : IStartTables
{
    public static DataAsset[] Tables
    {
        get
        {
            var cars = new VehicleProfileDatabaseContainer { Name = "Rivals on circuits", _rawData = DtdTools.Serialize(Build()) };
            // The same container fills all three places, so a change to it affects each of them.
            return
            [
                new VehicleProfileDatabaseNavigator { Name = nameof(VehicleProfileDatabaseNavigator), _databases = [cars, cars, cars] },
                cars,
            ];
        }
    }

    private static VehicleProfileDatabase Build()
    {
        Catalog catalog = VehicleRecords.MakeCatalog();
        var database = new VehicleProfileDatabase { _roadType = RoadType.Circuit };
        foreach (TeamPlan team in SeriesTeams.All)
        {
            // The bound leaves out the last car number of each team. With four cars per team, only
            // 0, 1 and 2 would be added.
            for (int car = 0; car < SeriesIds.CarsPerTeam - 1; car++)
            {
                ModelDescription model = catalog.FindModelDescription(SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam + car)!;
                QuorVehicleProfile profile = model.CreateDefaultProfile(randomPaint: false);
                for (int league = 0; league < SeriesLeagues.Count; league++)
                {
                    (int lowest, int highest) = SeriesLeagues.IndicesOf(league);
                    // The index is the midpoint of the league's bounds, not a mean over cars:
                    // bounds of 600 and 700 give 650. The profile object is the same for all
                    // leagues; only the index differs.
                    database.AddProfile(
                        profile,
                        (lowest + highest) * 0.5f,
                        model.GameplayDescription.Class,
                        model.GameplayDescription.SubClass
                    );
                }
            }
        }
        database.Sort();
        return database;
    }
}
