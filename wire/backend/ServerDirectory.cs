namespace Zorvik.Network;

/// <summary>The two files that tell which servers there are: a stamp of the list, and the list.</summary>
public static class ServerDirectory
{
    public const string StampFile = "rsd";
    public const string ListFile = "rsj";

    // Members of each server in the list.
    public const string Code = "c";
    public const string State = "s";
    public const string AllowedClientVersions = "acv";

    /// <summary>When the server closes, as "2026-12-31T22:00Z". Players are told before.</summary>
    public const string ClosingTime = "close";
}
