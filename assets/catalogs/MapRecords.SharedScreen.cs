/*
 * Builds the map element for races on a shared screen: a list of single races, an arcade entry per
 * circuit, and the championships from `_tours`. `AddSharedScreen` only refers to races by ID.
 * `Build` registers the races themselves through `AddCourse`, for the forward and the reversed
 * courses, so the ID arithmetic in both places has to agree.
 */
using Zorvik.Assets.Series;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.Assets.Catalogs;

// Races and championships for two to four players who share a screen. Images are named after the circuits' levels.
internal sealed partial class MapRecords
{
    /// <summary>The circuits of each championship, in race order. The last circuit provides the championship's image.</summary>
    private static readonly (string Name, int[] Circuits)[] _tours =
    [
        ("Sprint Tour", [0, 1, 2]),
        ("Desert Tour", [2, 3, 4]),
        ("Island Tour", [1, 5, 0, 6]),
        ("Grand Tour", [0, 2, 3, 6, 5]),
    ];

    /// <summary>
    /// A number in `_tours` serves as a circuit's ID for the race and as its position in
    /// `SeriesCircuits.All` for the image, so the two must match. Island Tour ends with 6: its last
    /// race is `MapPackRaces` + 6 and its image that of `All[6]`. A circuit without a reversed
    /// course gets `Element.NoId` as its reverse race.
    /// </summary>
    private static void AddSharedScreen(MapElementCatalog map) =>
        map.AddElement(
            new LocalMultiplayerConfiguration
            {
                _uniqueID = SeriesIds.MapSettings + 1,
                _localMultiplayerRaces =
                [
                    .. SeriesCircuits.All.Select(static circuit => GetPackRace(circuit.Id)),
                    .. _reversedCourses.Value.Select(static course => SeriesIds.MapReversedRaces + course.Circuit.Id),
                ],
                _arcadeConfigurations = SeriesCircuits
                    .All.Select(static circuit => new ArcadeConfiguration
                    {
                        _regularRaceUID = GetPackRace(circuit.Id),
                        _thumbnailSpriteIdentifier = circuit.LevelName,
                        _reverseRaceUID = Array.Exists(_reversedCourses.Value, course => course.Circuit == circuit)
                            ? SeriesIds.MapReversedRaces + circuit.Id
                            : Element.NoId,
                    })
                    .ToList(),
                _championshipConfigurations = _tours
                    .Select(static tour => new ChampionshipConfiguration
                    {
                        _name = tour.Name,
                        _races = [.. tour.Circuits.Select(GetPackRace)],
                        _thumbnailSpriteIdentifier = SeriesCircuits.All[tour.Circuits[^1]].LevelName,
                    })
                    .ToList(),
            }
        );

    /// <summary>
    /// Must give the same ID as `AddCourse`, which adds the circuit's ID to `MapPackRaces`.
    /// </summary>
    private static int GetPackRace(int circuit) => SeriesIds.MapPackRaces + circuit;
}
