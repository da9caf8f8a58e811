namespace Zorvik.Servers;

/// <summary>Limits for requests. Everything from outside is checked against them before it is used.</summary>
public static class RequestLimits
{
    /// <summary>Size of a whole request after decompression. The game's own are far smaller.</summary>
    public const int Bytes = 1024 * 1024;

    /// <summary>Length of a request's JSON text, in characters.</summary>
    public const int MaxFieldLength = 128 * 1024;

    /// <summary>Nesting depth of lists and objects. Stored data adds a few levels, and parsers allow 64 in total.</summary>
    public const int Depth = 32;

    public const int Parts = 64;

    /// <summary>Fields of a form that isn't multipart.</summary>
    public const int Fields = 8;

    /// <summary>Maximum number of open connections from one address, which several players may share.</summary>
    public const int MaxConnectionsPerAddress = 32;
}
