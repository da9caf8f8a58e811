using Zorvik.Assets.Circuits;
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
    /// <summary>One that is there to be driven: what one reads about it comes from its road.</summary>
    public CircuitPlan(CircuitDesign design, string location, string country, float lapRecord, KivoTrackType type, int league)
        : this(design.Name, location, country, 0f, 0, lapRecord, type, league)
    {
        Road = design.LayRoad();
        (Length, Turns) = (Road.Length, Corner.Find(Road).Count);
    }

    /// <summary>None as long as it is only planned.</summary>
    public Road? Road { get; }

    /// <summary>The scene that holds it.</summary>
    public string LevelName => Name.Replace(" ", "");
}

/// <summary>The circuits of the season, in the order of the calendar.</summary>
internal static class SeriesCircuits
{
    public static readonly CircuitPlan[] All =
    [
        new("Karsholm", "TRACK_KARSHOLM", "NO", 4310f, 13, 74.2f, KivoTrackType.Balanced, 9),
        new(PortLanterne.Design, "TRACK_PORTLANTERNE", "GR", 71.9f, KivoTrackType.Handling, 9),
        new(Larkmoor.Design, "TRACK_LARKMOOR", "IE", 72.4f, KivoTrackType.Speed, 8),
        new("Valdoro", "TRACK_VALDORO", "CL", 4770f, 16, 84.1f, KivoTrackType.Handling, 7),
        new("Mirage Flats", "TRACK_MIRAGEFLATS", "KE", 5680f, 11, 79.6f, KivoTrackType.Speed, 6),
        new("Hollow Sound", "TRACK_HOLLOWSOUND", "NZ", 4450f, 14, 77.3f, KivoTrackType.Balanced, 5),
        new("Skarfjall", "TRACK_SKARFJALL", "IS", 5020f, 18, 88.7f, KivoTrackType.Balanced, 4),
    ];
}
