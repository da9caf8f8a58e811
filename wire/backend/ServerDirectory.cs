namespace Zorvik.Network;

/// <summary>The two files about the servers: the list of servers, and a number that changes with the list.</summary>
public static class ServerDirectory
{
    public const string ROOT_SERVER_DATE_FILE_NAME = "rsd";
    public const string ROOT_SERVER_JSON_FILE_NAME = "rsj";

    // Members of each server in the list.
    public const string CODE_KEY = "c";
    public const string STATE_KEY = "s";
    public const string ALLOWED_CLIENT_VERSIONS_KEY = "acv";

    /// <summary>When the server closes, for example "2026-12-31T22:00Z". Players are warned before.</summary>
    public const string ClosingTime = "close";
}
