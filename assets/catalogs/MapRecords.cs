using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes all that is on the world map: where one races, what leads from one championship to the next, and what players on one screen choose from.</summary>
internal sealed partial class MapRecords : IStartCatalog
{
    public const int Dealer = SeriesIds.MapDealer;

    /// <summary>The cars of so many teams are for sale there.</summary>
    public const int DealerCars = 5;

    private const int PackLaps = 3, PackRivals = 7;

    /// <summary>Where each circuit lies on the map, in the order of the calendar.</summary>
    public static readonly Vector3[] Places =
    [
        new(-62f, 0f, -52f), new(-34f, 0f, -62f), new(-58f, 0f, -14f),
        new(18f, 0f, -58f), new(54f, 0f, -30f),
        new(44f, 0f, 36f), new(-8f, 0f, 52f),
    ];

    /// <summary>Where the arena of the league stands.</summary>
    public static readonly Vector3 LeaguePlace = new(-12f, 0f, -8f);

    /// <summary>Where each circuit's times are taken. Found once, as many races need them.</summary>
    private static readonly Lazy<float[][]> _sectors = new(static () => [.. SeriesCircuits.All.Select(static circuit => SectorLines.Find(circuit.Design, circuit.Road))]);

    public static ICatalog Catalog { get; } = new MapElementCatalog { Name = nameof(MapElementCatalog) };

    /// <summary>The cars that the dealer sells.</summary>
    private static IEnumerable<TeamPlan> SoldTeams => SeriesTeams.All.Take(DealerCars);

    public static IDatabaseData BuildData()
    {
        var map = new MapElementCatalog();
        foreach (CircuitPlan circuit in SeriesCircuits.All)
        {
            map.AddTrack(new TrackElement
            {
                _uniqueID = SeriesIds.Circuits + circuit.Id, _position = Places[circuit.Id], _levelName = circuit.LevelName,
                _name = circuit.Name, _roadType = RoadType.Circuit,
            });
            map.AddRace(BuildRace(SeriesIds.MapPackRaces + circuit.Id, MapElementType.RaceDerby, circuit, PackLaps, 0.6f, 1f));
        }
        map.AddLevel(new CarDealer
        {
            _uniqueID = Dealer, _position = new(-44f, 0f, -36f), _levelName = SceneNames.CarDealer, _baseVehicleList = [.. SoldTeams.Select(VehicleRecords.ModelOf)],
        });
        AddCareer(map);
        AddSharedScreen(map);
        AddContests(map);
        return map.GetDatabaseData();
    }

    private static MapRace BuildRace(int id, MapElementType type, CircuitPlan circuit, int laps, float worstRival, float bestRival)
    {
        float[] sectors = _sectors.Value[circuit.Id];
        return new MapRace(type)
        {
            _uniqueID = id, _position = Places[circuit.Id], _trackId = SeriesIds.Circuits + circuit.Id, _lapCount = laps, _opponentCount = PackRivals,
            _checkpointCount = sectors.Length - 1, _markerTimes = [.. sectors], _climateSettings = new CircuitClimates(circuit.Design).ForRaces(),
            _aiSetup = RaceRecords.MakeRivals(worstRival, bestRival),
        };
    }
}
