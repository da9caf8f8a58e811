namespace Zorvik.Assets.Series;

/// <summary>Paths of the season's images.</summary>
internal static class SeriesPictures
{
    public const string HelmetShape = "vehicles/helmets/helmet";

    /// <summary>The short name of the academy's team. Players start with the team's car, but the team doesn't compete in the racing series.</summary>
    public const string AcademyName = "KIV";

    public static string LogoOf(TeamPlan team) => $"Kivo/Sprites/Teams/{team.ShortName}_Logo";

    public static string SquareLogoOf(TeamPlan team) => LogoOf(team);

    public static string TopViewOf(TeamPlan team) => TopViewOf(team.ShortName);

    public static string TopViewOf(string team) => $"Kivo/Sprites/Teams/{team}_Top";

    public static string HelmetOf(string name) => $"Kivo/Sprites/Helmets/{name}";

    public static string HelmetTextureOf(string name) => $"Kivo/Textures/Helmets/{name}";
}
