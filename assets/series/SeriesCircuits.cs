using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Series;

/// <summary>A circuit of the calendar.</summary>
/// <param name="Name">Also names its scene and its pictures.</param>
/// <param name="Location">The text that says where it lies.</param>
/// <param name="LapRecord">Seconds.</param>
/// <param name="League">From which league on single races are held there. The best league is 0.</param>
internal sealed record CircuitPlan(
    string Name, string Location, string Country, float Length, int Turns, float LapRecord, KivoTrackType Type, int League)
{
    /// <summary>The scene that holds it.</summary>
    public string LevelName => Name.Replace(" ", "");
}

/// <summary>The circuits of the season, in the order of the calendar.</summary>
internal static class SeriesCircuits
{
    public static readonly CircuitPlan[] All =
    [
        new("Karsholm", "TRACK_KARSHOLM", "NO", 4310f, 13, 74.2f, KivoTrackType.Balanced, 9),
        new("Port Lanterne", "TRACK_PORTLANTERNE", "GR", 3620f, 17, 71.9f, KivoTrackType.Handling, 9),
        new("Thornwick", "TRACK_THORNWICK", "IE", 5240f, 15, 82.4f, KivoTrackType.Speed, 8),
        new("Valdoro", "TRACK_VALDORO", "CL", 4770f, 16, 84.1f, KivoTrackType.Handling, 7),
        new("Mirage Flats", "TRACK_MIRAGEFLATS", "KE", 5680f, 11, 79.6f, KivoTrackType.Speed, 6),
        new("Hollow Sound", "TRACK_HOLLOWSOUND", "NZ", 4450f, 14, 77.3f, KivoTrackType.Balanced, 5),
        new("Skarfjall", "TRACK_SKARFJALL", "IS", 5020f, 18, 88.7f, KivoTrackType.Balanced, 4),
    ];
}
