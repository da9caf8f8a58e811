using Database;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Circuits;
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

/// <summary>Creates the content of the world map, for example its circuits, championships and contests.</summary>
internal sealed partial class MapRecords : IStartCatalog
{
    public const int Dealer = SeriesIds.MapDealer;

    /// <summary>Laps of the freely selectable races.</summary>
    private const int PackLaps = 3;

    private const int PackRivals = 7;

    /// <summary>The teams whose cars the dealer sells, by ID.</summary>
    public static readonly TeamPlan[] SoldTeams = [.. new[] { 0, 1, 2, 3, 4 }.Select(SeriesTeams.Find)];

    /// <summary>Positions of the circuits on the map, in calendar order.</summary>
    public static readonly Vector3[] Places =
    [
        new(-104f, 0f, -34f),
        new(-46f, 0f, -66f),
        new(-98f, 0f, 26f),
        new(34f, 0f, -72f),
        new(100f, 0f, -28f),
        new(82f, 0f, 46f),
        new(-40f, 0f, 64f),
    ];

    // Positions of the league's arena, which has an icon above it, and of the dealer.
    public static readonly Vector3 LeaguePlace = new(-14f, 0f, 14f);
    public static readonly Vector3 DealerPlace = new(-40f, 0f, -14f);

    /// <summary>The circuits with their sector lines. Computed once, because many races need them.</summary>
    private static readonly Lazy<Course[]> _courses = new(static () =>
        SeriesCircuits
            .All.Select(static circuit => new Course(
                SeriesIds.Circuits + circuit.Id,
                circuit,
                circuit.Design,
                SectorLines.Find(circuit.Design, circuit.Road)
            ))
            .ToArray()
    );

    private static readonly Lazy<Course[]> _reversedCourses = new(static () =>
        SeriesCircuits
            .Reversed.Select(static each => new Course(
                SeriesIds.MapReversedTracks + each.Circuit.Id,
                each.Circuit,
                each.Design,
                SectorLines.Find(each.Design, each.Design.BuildRoad())
            ))
            .ToArray()
    );

    /// <param name="Sectors">The position at which each sector begins, from 0 to 1 along the track.</param>
    private sealed record Course(int Track, CircuitPlan Circuit, CircuitDesign Design, float[] Sectors);

    public static ICatalog Catalog { get; } = new MapElementCatalog { Name = nameof(MapElementCatalog) };

    public static IDatabaseData BuildData() => Build().GetDatabaseData();

    internal static MapElementCatalog Build()
    {
        var map = new MapElementCatalog();
        foreach (Course course in _courses.Value)
            AddCourse(map, course, SeriesIds.MapPackRaces);
        foreach (Course course in _reversedCourses.Value)
            AddCourse(map, course, SeriesIds.MapReversedRaces);
        map.AddLevel(
            new CarDealer
            {
                _uniqueID = Dealer,
                _position = DealerPlace,
                _levelName = SceneNames.CarDealer,
                _baseVehicleList = [.. SoldTeams.Select(VehicleRecords.ModelOf)],
            }
        );
        AddCareer(map);
        AddSharedScreen(map);
        AddContests(map);
        return map;
    }

    /// <summary>Adds a circuit with a freely selectable race.</summary>
    private static void AddCourse(MapElementCatalog map, Course course, int firstRace)
    {
        map.AddTrack(
            new TrackElement
            {
                _uniqueID = course.Track,
                _position = Places[course.Circuit.Id],
                _levelName = course.Design.LevelName,
                _name = course.Circuit.Name,
                _roadType = RoadType.Circuit,
            }
        );
        map.AddRace(BuildRace(firstRace + course.Circuit.Id, MapElementType.RaceDerby, course, PackLaps, 0.6f, 1f));
    }

    private static MapRace BuildRace(int id, MapElementType type, Course course, int laps, float worstRival, float bestRival) =>
        new(type)
        {
            _uniqueID = id,
            _position = Places[course.Circuit.Id],
            _trackId = course.Track,
            _lapCount = laps,
            _opponentCount = PackRivals,
            _checkpointCount = course.Sectors.Length - 1,
            _markerTimes = [.. course.Sectors],
            _climateSettings = new CircuitClimates(course.Design).ForRaces(),
            _aiSetup = RaceRecords.MakeRivals(worstRival, bestRival),
            _suggestedIPOverride = SeriesLeagues.IndicesOf(course.Circuit.League).Lowest,
        };
}
