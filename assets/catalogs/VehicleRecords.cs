using Vehicle;
using Zorvik.Assets.Series;

namespace Zorvik.Assets.Catalogs;

/// <summary>
/// Makes the records of the cars: a description for each shape, and the models that teams, players and the academy drive.
/// </summary>
internal static class VehicleRecords
{
    private const int CarsPerTeam = 3;

    /// <summary>The car of everybody who has none.</summary>
    private const int SharedCar = 64454;

    public static VehicleCatalogData Build()
    {
        var data = new VehicleCatalogData();
        for (int shape = 0; shape < VehicleModels.Cars.Length; shape++)
        {
            string name = VehicleModels.Cars[shape].Name;
            var car = new Description
            {
                _uniqueID = SeriesIds.CarShapes + shape, _hierarchyBundlePath = BundlePaths.CarModels + name,
                _gameplayDescription = new GameplayDescription
                {
                    _uniqueID = SeriesIds.CarShapes + shape, _name = name, _racingCameraSettingsUID = 0,
                },
            };
            car._modelDescriptions.Add(new ModelDescription { _uniqueID = SeriesIds.GenericCar + shape, _name = $"Academy {shape + 1}" });
            data.Descriptions.Add(car.UniqueID, car);
        }
        foreach (TeamPlan team in SeriesTeams.All)
            for (int i = 0; i < CarsPerTeam; i++)
                data.Descriptions[SeriesIds.CarShapes + team.Id % VehicleModels.Cars.Length]._modelDescriptions.Add(
                    new ModelDescription { _uniqueID = SeriesIds.Cars + team.Id * CarsPerTeam + i, _name = team.Car });
        data.Descriptions[SeriesIds.CarShapes]._modelDescriptions.Add(new ModelDescription { _uniqueID = SharedCar, _name = "Academy" });
        return data;
    }
}
