namespace Vehicle;

/// <summary>Ids of the cars in old data, which names a car but not its model.</summary>
public enum CatalogVehiclesUID
{
    Car26 = 26,
    Car676 = 676,
    Car1618 = 1618,
    Car3629 = 3629,
    Car6113 = 6113,
    Car6285 = 6285,
    Car8149 = 8149,
    Car8454 = 8454,
    Car10691 = 10691,
    Car10966 = 10966,
    Car11228 = 11228,
    Car11328 = 11328,
    Car11492 = 11492,
    Car11575 = 11575,
    Car11675 = 11675,
    Car14793 = 14793,
}

/// <summary>Ids of part types, for code that refers to a certain type.</summary>
public enum CatalogPartTypeUID
{
    Engine = 446,
    Tires = 447,
    Aerodynamism = 451,
    BodyWeight = 452,
    Gearbox = 453,
    Brakes = 454,
    Spoiler = 455,
    FrontBumper = 456,
    RearBumper = 457,
    SideSkirts = 458,
    ExhaustPipe = 462,
    Body = 463,
    Interior = 464,
    FrontHood = 6481,
    RearHood = 6482,
    Caliper = 10343,
    Pilot = 10653,
    Rims = 10864,
    Roof = 16510,
    TiresRally = 16848,
    Transmission = 16849,
    Suspension = 16850,
    SteeringWheel = 19935,
}

/// <summary>The models of each car, with the default model first. Needed for old data, which only names the car.</summary>
public static class CatalogUIDHelper
{
    public static readonly Dictionary<CatalogVehiclesUID, int[]> ModelsByVehicle = new()
    {
        [CatalogVehiclesUID.Car10691] = [10768, 11100],
        [CatalogVehiclesUID.Car676] = [10569, 10585, 11652],
        [CatalogVehiclesUID.Car14793] = [14886],
        [CatalogVehiclesUID.Car11328] = [11397],
        [CatalogVehiclesUID.Car11575] = [11648],
        [CatalogVehiclesUID.Car3629] = [10571, 10773],
        [CatalogVehiclesUID.Car6285] = [10573, 10952],
        [CatalogVehiclesUID.Car11492] = [11571],
        [CatalogVehiclesUID.Car10966] = [11038],
        [CatalogVehiclesUID.Car11675] = [11748],
        [CatalogVehiclesUID.Car6113] = [10575, 11097],
        [CatalogVehiclesUID.Car11228] = [11303],
        [CatalogVehiclesUID.Car26] = [10577],
        [CatalogVehiclesUID.Car1618] = [10579],
        [CatalogVehiclesUID.Car8149] = [10581],
        [CatalogVehiclesUID.Car8454] = [10583],
    };
}
