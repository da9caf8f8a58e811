using Zorvik.Kivo.Catalogs;

namespace Zorvik.Assets.Series;

/// <summary>A country of players and drivers.</summary>
/// <param name="Weight">How often random rivals come from there.</param>
internal sealed record Country(string Code, Continent Continent, float Weight);

internal static class Countries
{
    public static readonly Country[] All =
    [
        new("AR", Continent.AMERICA, 2f),
        new("AU", Continent.OCEANIA, 2f),
        new("BE", Continent.EUROPE, 2f),
        new("BR", Continent.AMERICA, 4f),
        new("CA", Continent.AMERICA, 2f),
        new("CL", Continent.AMERICA, 1f),
        new("CN", Continent.ASIA, 4f),
        new("DE", Continent.EUROPE, 4f),
        new("DK", Continent.EUROPE, 1f),
        new("ES", Continent.EUROPE, 3f),
        new("FI", Continent.EUROPE, 1f),
        new("FR", Continent.EUROPE, 4f),
        new("GB", Continent.EUROPE, 4f),
        new("GR", Continent.EUROPE, 1f),
        new("IE", Continent.EUROPE, 1f),
        new("IL", Continent.ASIA, 1f),
        new("IN", Continent.ASIA, 4f),
        new("IS", Continent.EUROPE, 1f),
        new("IT", Continent.EUROPE, 4f),
        new("JP", Continent.ASIA, 3f),
        new("KE", Continent.AFRICA, 1f),
        new("KR", Continent.ASIA, 2f),
        new("MX", Continent.AMERICA, 3f),
        new("NG", Continent.AFRICA, 2f),
        new("NL", Continent.EUROPE, 2f),
        new("NO", Continent.EUROPE, 1f),
        new("NZ", Continent.OCEANIA, 1f),
        new("PL", Continent.EUROPE, 2f),
        new("PT", Continent.EUROPE, 1f),
        new("RO", Continent.EUROPE, 1f),
        new("SE", Continent.EUROPE, 1f),
        new("TR", Continent.EUROPE, 2f),
        new("US", Continent.AMERICA, 4f),
        new("ZA", Continent.AFRICA, 1f),
    ];

    public static string PathOf(string code) => KivoTrack.FLAGS_SPRITES_FOLDER + code;
}
