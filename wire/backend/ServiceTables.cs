namespace Zorvik.Network;

/// <summary>The rules of the game as its content has them, for the services: tables in a folder of their own.</summary>
public static class ServiceTables
{
    public const string Folder = "services";

    public const string GrandsPrix = "grandprix.json";
}
