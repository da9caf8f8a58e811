using Zorvik.Assets.Circuits;
using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Series;

/// <summary>A circuit of the calendar.</summary>
/// <param name="Id">See <see cref="SeriesIds"/>.</param>
/// <param name="Location">The ID of the text with its location.</param>
/// <param name="LapRecord">Slightly below the lap times of computer-controlled drivers, in seconds. Target times and rewards are based on it.</param>
/// <param name="LeastLapSeconds">A lap time that not even the best car can reach. The services reject times below it.</param>
/// <param name="RollingStart">The position of a rolling start, in metres before the line. Cars cover this distance during the countdown.</param>
/// <param name="League">
/// Duels on this circuit take place in this league and all better ones; 0 is the best league. Also determines how strong the rivals are.
/// </param>
/// <param name="DuelRollingStart">
/// Like RollingStart, but for duels, in which the cars cover less distance. Must not be in the middle of a corner.
/// </param>
internal sealed record CircuitPlan(
    int Id,
    CircuitDesign Design,
    string Location,
    string Country,
    float LapRecord,
    float LeastLapSeconds,
    float RollingStart,
    KivoTrackType Type,
    int League,
    float DuelRollingStart = 225f
)
{
    public string Name => Design.Name;
    public string LevelName => Design.LevelName;
    public Road Road { get; } = Design.BuildRoad();
    public TimeSpan MinLapTime => TimeSpan.FromSeconds(LeastLapSeconds);
    public int Turns => Corner.Find(Road).Count;
}

/// <summary>The circuits of the season, in the order of the calendar.</summary>
internal static class SeriesCircuits
{
    /// <summary>The circuits of version 1.0. The seasons' prizes and calendars are based on them, so this list never changes.</summary>
    public static readonly CircuitPlan[] First =
    [
        new(0, Karsholm.Design, "TRACK_KARSHOLM", "NO", 91.4f, 67.5f, 275f, KivoTrackType.Balanced, 9, DuelRollingStart: 203f),
        new(1, PortLanterne.Design, "TRACK_PORTLANTERNE", "GR", 92.3f, 76f, 281f, KivoTrackType.Handling, 9),
        new(2, Larkmoor.Design, "TRACK_LARKMOOR", "IE", 82.6f, 65.5f, 308f, KivoTrackType.Speed, 8),
        new(3, Valdoro.Design, "TRACK_VALDORO", "CL", 104.7f, 83f, 308f, KivoTrackType.Handling, 7),
        new(4, MirageFlats.Design, "TRACK_MIRAGEFLATS", "KE", 98.2f, 73f, 304f, KivoTrackType.Speed, 6),
        new(5, HollowSound.Design, "TRACK_HOLLOWSOUND", "NZ", 87.1f, 59.5f, 281f, KivoTrackType.Balanced, 5),
        new(6, Skarfjall.Design, "TRACK_SKARFJALL", "IS", 107.9f, 80.5f, 290f, KivoTrackType.Balanced, 4),
    ];

    /// <summary>
    /// Later circuits, the newest last, each with the date of the release that adds it. Monthly seasons that begin after that date include it.
    /// </summary>
    public static readonly (DateTime Release, CircuitPlan Circuit)[] Later = [];

    public static readonly CircuitPlan[] All = [.. First, .. Later.Select(static each => each.Circuit)];

    /// <summary>Circuits that can also be driven in the opposite direction.</summary>
    public static readonly (CircuitPlan Circuit, CircuitDesign Design)[] Reversed =
    [
        (All[2], LarkmoorReverse.Design),
        (All[4], MirageFlatsReverse.Design),
    ];
}
