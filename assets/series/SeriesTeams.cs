namespace Zorvik.Assets.Series;

/// <summary>A driver: the short name is what timing screens show.</summary>
internal sealed record DriverPlan(string Name, string ShortName, string Country, int Number);

/// <summary>A team with its colours and its two drivers.</summary>
/// <param name="Tier">Where it stands: 0 in front, 1 in the middle, 2 behind.</param>
internal sealed record TeamPlan(
    string Name, string ShortName, string Car, int Tier, Color Main, Color Second, Color Accent, DriverPlan First, DriverPlan SecondDriver);

/// <summary>The teams of the season, in the order of their standing.</summary>
internal static class SeriesTeams
{
    public static readonly TeamPlan[] All =
    [
        new("Velmora Racing", "VEL", "Velmora V20", 0, Hex(0x1537A8), Hex(0xF4F6FA), Hex(0xFFC31F),
            new("Corin Ashgrove", "ASH", "IE", 17), new("Mireille Daval", "DAV", "FR", 52)),
        new("Brontide Motorsport", "BRO", "Brontide B4", 0, Hex(0xB3122B), Hex(0x16181D), Hex(0xFFFFFF),
            new("Teodor Vinter", "VIN", "NO", 31), new("Aiko Harukawa", "HRK", "JP", 28)),
        new("Quillvane GP", "QUI", "Quillvane Q7", 0, Hex(0x0FA08A), Hex(0x0C2230), Hex(0xE9FF5A),
            new("Bram Osterlund", "OST", "NL", 12), new("Noa Tsadok", "TSA", "IL", 64)),
        new("Tarnhelm Works", "TAR", "Tarnhelm T11", 1, Hex(0x2B2F3A), Hex(0xFF6A13), Hex(0xD7DCE4),
            new("Lukas Ehrenfeld", "EHR", "DE", 46), new("Priya Ramanuj", "RMJ", "IN", 71)),
        new("Osperwick Racing", "OSP", "Osperwick 58", 1, Hex(0x0B5B33), Hex(0xEADFC2), Hex(0xE0352B),
            new("Freya Nethercott", "NET", "GB", 58), new("Dario Castellane", "CST", "IT", 39)),
        new("Lumenforge", "LUM", "Lumenforge L2", 1, Hex(0xFFB400), Hex(0x1B1B22), Hex(0x18B6F0),
            new("Tomás Arriola", "ARR", "ES", 25), new("Wen Jiahui", "WEN", "CN", 83)),
        new("Kestrane Autosport", "KES", "Kestrane K9", 1, Hex(0x6C2BD9), Hex(0xF3F0FF), Hex(0x22E3A4),
            new("Ruben Calderwood", "CLD", "NZ", 67), new("Anneke Vossberg", "VOS", "BE", 36)),
        new("Drevenholt", "DRE", "Drevenholt D3", 2, Hex(0xE9EDF2), Hex(0x0E7CC4), Hex(0xE5243B),
            new("Matei Corvinescu", "COR", "RO", 49), new("Sofia Alcantro", "ALC", "PT", 73)),
        new("Solvanti Corse", "SOL", "Solvanti S8", 2, Hex(0xE5408A), Hex(0x22152E), Hex(0xFFE24A),
            new("Emeka Adunola", "ADU", "NG", 41), new("Luana Ferrazo", "FRZ", "BR", 95)),
        new("Pallasgrove", "PAL", "Pallasgrove P1", 2, Hex(0x7A8B3C), Hex(0x20261A), Hex(0xF7F3E3),
            new("Kasper Rytterholm", "RYT", "DK", 62), new("Zara Whitlock", "WHT", "AU", 86)),
    ];

    private static Color Hex(int rgb) => new Color32((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb, byte.MaxValue);
}
