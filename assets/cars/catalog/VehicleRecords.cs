using Vehicle;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Kivo.Customization;

namespace Zorvik.Assets.Cars;

/// <summary>Creates the descriptions and models of all cars. Each model allows only one livery.</summary>
internal static class VehicleRecords
{
    private const int PartsPerCar = 10;
    private const int PaintsPerCar = 10;

    /// <summary>Fixed, so that equal data results in equal files.</summary>
    private static readonly DateTime _date = new(2020, 3, 1, 0, 0, 0, DateTimeKind.Utc);

    public static VehicleCatalogData Build()
    {
        var data = new VehicleCatalogData();
        foreach (CarPartPlan plan in CarPartPlan.All)
            data.PartTypes.Add((int)plan.Type, plan.MakeType());
        for (int shape = 0; shape < VehicleModels.Cars.Length; shape++)
        {
            Description car = MakeCar(shape);
            AddModel(car, SeriesIds.GenericCar + shape, $"Academy {shape + 1}", SeriesIds.CarLiveries + shape);
            data.Descriptions.Add(car.UniqueID, car);
        }
        foreach (TeamPlan team in SeriesTeams.All)
        {
            int shape = VehicleModels.ShapeOf(team);
            int livery = SeriesIds.TeamLiveries + team.Id;
            int model = SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam;
            Description raced = data.Descriptions[SeriesIds.CarShapes + shape];
            Description sold = MakeVariant(raced, SeriesIds.SoldCars + team.Id, shape);
            sold.ThreeQuartersRightViewBundlePath = BundlePaths.CarSideFrontViews + team.ShortName.ToLowerInvariant();
            sold.FrontViewSpriteBundlePath = BundlePaths.CarFrontViews + team.ShortName.ToLowerInvariant();
            AddLivery(raced, livery, team.Name, team.ShortName);
            AddLivery(sold, livery, team.Name, team.ShortName);
            // One car of each team is available in local multiplayer.
            for (int i = 0; i < SeriesIds.CarsPerTeam - 1; i++)
                AddModel(raced, model + i, team.Car, livery)._availableInLocalMulti = i == 0;
            AddModel(sold, ModelOf(team), team.Car, livery)._purchasableBundleUniqueID = PurchaseRecords.BundleOf(team);
            data.Descriptions.Add(sold.UniqueID, sold);
        }
        AddModel(data.Descriptions[SeriesIds.CarShapes], KivoCustomizationHelpers.SpecialGenericCar, "Academy", SeriesIds.CarLiveries);
        return data;
    }

    /// <summary>Returns the team's car that players can buy.</summary>
    public static int ModelOf(TeamPlan team) => SeriesIds.Cars + team.Id * SeriesIds.CarsPerTeam + SeriesIds.CarsPerTeam - 1;

    /// <summary>Returns a catalog that only contains the cars.</summary>
    public static Catalog MakeCatalog()
    {
        Catalog catalog = CarMakers.MakeCatalog();
        catalog.SetDatabaseData(Build());
        catalog.RaiseLoadedEvent();
        return catalog;
    }

    private static Description MakeCar(int shape)
    {
        string name = VehicleModels.Cars[shape].Name;
        CarNumbers numbers = Array.Find(CarDescriptions.Cars, car => car.Name == name)!;
        (byte[] description, byte[] tuning) = CarDescriptions.Make(numbers);
        int id = SeriesIds.CarShapes + shape;
        var car = new Description(id)
        {
            HierarchyBundlePath = BundlePaths.CarHierarchies + name,
            ShadowBundlePath = BundlePaths.CarShade,
            AudioBundlePath = BundlePaths.CarSounds,
            FrontViewSpriteBundlePath = BundlePaths.CarFrontViews + name.ToLowerInvariant(),
            GameplayDescription = CarFigures.Describe(id, numbers, description),
            PhysicsDescription = new PhysicsDescription(id)
            {
                _content = [.. description],
                _levelingModels = [.. tuning],
                _contentDate = _date,
            },
        };
        car.GameplayDescription.ConstructorUID = SeriesIds.CarMakers + shape;
        car.PhysicsDescription.OnPostDeserialize();
        AddAppearance(car, shape);
        return car;
    }

    /// <summary>Creates another car with the same shape and the same handling.</summary>
    private static Description MakeVariant(Description car, int id, int shape)
    {
        var twin = new Description(id)
        {
            HierarchyBundlePath = car.HierarchyBundlePath,
            ShadowBundlePath = car.ShadowBundlePath,
            AudioBundlePath = car.AudioBundlePath,
            GameplayDescription = car.GameplayDescription,
            PhysicsDescription = car.PhysicsDescription,
        };
        AddAppearance(twin, shape);
        return twin;
    }

    private static void AddAppearance(Description car, int shape)
    {
        (string name, _, Livery livery) = VehicleModels.Cars[shape];
        for (int i = 0; i < CarPartPlan.All.Length; i++)
        {
            CarPartPlan plan = CarPartPlan.All[i];
            car.SetPartDescription(
                new PartDescription(SeriesIds.CarParts + shape * PartsPerCar + i)
                {
                    Name = plan.Name,
                    IngameNaming = PartIngameNaming.UseEditionName,
                    PartTypeUID = (int)plan.Type,
                    BundlePath = plan.PathOf(name),
                }
            );
        }
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
            car.SetPaintDescription(MakePaint(SeriesIds.CarPaints + shape * PaintsPerCar + (int)target, target, livery));
        AddLivery(car, SeriesIds.CarLiveries + shape, "Academy", name);
    }

    private static PaintDescription MakePaint(int id, PaintTarget target, Livery livery)
    {
        var paint = new PaintDescription(id, target);
        paint.PaintSettings.Name = livery.Team;
        switch (paint.PaintSettings)
        {
            case PaintPrimarySettings main:
                main.ColorA = target == PaintTarget.BodyPrimary ? livery.Base : livery.Rim;
                break;
            case PaintSecondarySettings second:
                second.DefaultColor = livery.Second;
                break;
        }
        return paint;
    }

    private static void AddLivery(Description car, int id, string name, string file) =>
        car.SetDecalDescription(
            new DecalDescription(id)
            {
                Name = name,
                Level = car.DecalDescriptions.Length,
                TextureBundlePath = (BundlePaths.CarLiveries + file).ToLowerInvariant(),
            }
        );

    private static ModelDescription AddModel(Description car, int id, string name, int livery)
    {
        var liveries = new ModelDecalTargetCustomRepartition(car.UniqueID, DecalTarget.BodyComplete);
        liveries.InstallableDecalRules.Add(
            livery,
            new()
            {
                Installable = true,
                Purchased = true,
                PotentialDefault = true,
            }
        );
        // Ghosts with these cars are uploaded, so that other players can race against them.
        var model = new ModelDescription(id)
        {
            _name = name,
            _vehicleUniqueID = car.UniqueID,
            _dontUploadGhosts = false,
        };
        model.CustomRepartitionByDecalTarget.Add(liveries.DecalTarget, liveries);
        car._modelDescriptions.Add(model);
        return model;
    }
}
