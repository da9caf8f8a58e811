namespace Zorvik.Assets.Series;

/// <summary>A driver. The short name is shown on timing screens.</summary>
/// <param name="Id">The ID of the driver and the helmet. See <see cref="SeriesIds"/>.</param>
/// <param name="Number">The number on the car.</param>
internal sealed record DriverPlan(int Id, string Name, string ShortName, string Country, int Number);

/// <summary>A team with its colours and its two drivers.</summary>
/// <param name="Id">The ID of the team and its cars. See <see cref="SeriesIds"/>.</param>
/// <param name="Tier">Its strength: 0 for the front of the field, 1 for the middle, 2 for the back.</param>
/// <param name="CarPoints">The price of its car in points. The cars of tier 0 are sold for tickets of the same value.</param>
internal sealed record TeamPlan(
    int Id,
    string Name,
    string ShortName,
    string Car,
    int Tier,
    int CarPoints,
    Color Main,
    Color Second,
    Color Accent,
    DriverPlan First,
    DriverPlan SecondDriver
)
{
    /// <summary>The team's colour on screens. A dark main colour would be invisible on their dark backgrounds.</summary>
    public Color Mark => MathF.Max(Main.R, MathF.Max(Main.G, Main.B)) < 0.3f ? Second : Main;
}

internal static class SeriesTeams
{
    /// <summary>The teams of the season, the strongest first. Other tables refer to a team by its Id, so a new one may stand anywhere.</summary>
    public static readonly TeamPlan[] All =
    [
        new(
            0,
            "Velmora Racing",
            "VEL",
            "Velmora V20",
            0,
            22100,
            Hex(0x1537A8),
            Hex(0xF4F6FA),
            Hex(0xFFC31F),
            new(0, "Corin Ashgrove", "ASH", "IE", 17),
            new(1, "Mireille Daval", "DAV", "FR", 52)
        ),
        new(
            1,
            "Brontide Motorsport",
            "BRO",
            "Brontide B4",
            0,
            17300,
            Hex(0xB3122B),
            Hex(0x16181D),
            Hex(0xFFFFFF),
            new(2, "Teodor Vinter", "VIN", "NO", 31),
            new(3, "Aiko Harukawa", "HRK", "JP", 28)
        ),
        new(
            2,
            "Quillvane GP",
            "QUI",
            "Quillvane Q7",
            0,
            13500,
            Hex(0x0FA08A),
            Hex(0x0C2230),
            Hex(0xE9FF5A),
            new(4, "Bram Osterlund", "OST", "NL", 12),
            new(5, "Noa Tsadok", "TSA", "IL", 64)
        ),
        new(
            3,
            "Tarnhelm Works",
            "TAR",
            "Tarnhelm T11",
            1,
            10600,
            Hex(0x2B2F3A),
            Hex(0xFF6A13),
            Hex(0xD7DCE4),
            new(6, "Lukas Ehrenfeld", "EHR", "DE", 46),
            new(7, "Priya Ramanuj", "RMJ", "IN", 71)
        ),
        new(
            4,
            "Osperwick Racing",
            "OSP",
            "Osperwick 58",
            1,
            8200,
            Hex(0x0B5B33),
            Hex(0xEADFC2),
            Hex(0xE0352B),
            new(8, "Freya Nethercott", "NET", "GB", 58),
            new(9, "Dario Castellane", "CST", "IT", 39)
        ),
        new(
            5,
            "Lumenforge",
            "LUM",
            "Lumenforge L2",
            1,
            6400,
            Hex(0xFFB400),
            Hex(0x1B1B22),
            Hex(0x18B6F0),
            new(10, "Tomás Arriola", "ARR", "ES", 25),
            new(11, "Wen Jiahui", "WEN", "CN", 83)
        ),
        new(
            6,
            "Kestrane Autosport",
            "KES",
            "Kestrane K9",
            1,
            5000,
            Hex(0x6C2BD9),
            Hex(0xF3F0FF),
            Hex(0x22E3A4),
            new(12, "Ruben Calderwood", "CLD", "NZ", 67),
            new(13, "Anneke Vossberg", "VOS", "BE", 36)
        ),
        new(
            7,
            "Drevenholt",
            "DRE",
            "Drevenholt D3",
            2,
            3900,
            Hex(0xE9EDF2),
            Hex(0x0E7CC4),
            Hex(0xE5243B),
            new(14, "Matei Corvinescu", "COR", "RO", 49),
            new(15, "Sofia Alcantro", "ALC", "PT", 73)
        ),
        new(
            8,
            "Solvanti Corse",
            "SOL",
            "Solvanti S8",
            2,
            3100,
            Hex(0xE5408A),
            Hex(0x22152E),
            Hex(0xFFE24A),
            new(16, "Emeka Adunola", "ADU", "NG", 41),
            new(17, "Luana Ferrazo", "FRZ", "BR", 95)
        ),
        new(
            9,
            "Pallasgrove",
            "PAL",
            "Pallasgrove P1",
            2,
            2400,
            Hex(0x7A8B3C),
            Hex(0x20261A),
            Hex(0xF7F3E3),
            new(18, "Kasper Rytterholm", "RYT", "DK", 62),
            new(19, "Zara Whitlock", "WHT", "AU", 86)
        ),
    ];

    public static TeamPlan Find(int id) => Array.Find(All, team => team.Id == id)!;

    private static Color Hex(int rgb) => new Color32((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, byte.MaxValue);
}
