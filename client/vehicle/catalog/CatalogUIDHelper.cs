namespace Vehicle;

/// <summary>Models of the first cars, for profiles that are older than models.</summary>
public static class CatalogUIDHelper
{
    /// <summary>By the car's number.</summary>
    public static readonly Dictionary<int, int[]> ModelsByVehicle = new()
    {
        [10691] = [10768, 11100], [676] = [10569, 10585, 11652], [14793] = [14886], [11328] = [11397], [11575] = [11648],
        [3629] = [10571, 10773], [6285] = [10573, 10952], [11492] = [11571], [10966] = [11038], [11675] = [11748],
        [6113] = [10575, 11097], [11228] = [11303], [26] = [10577], [1618] = [10579], [8149] = [10581], [8454] = [10583],
    };
}
