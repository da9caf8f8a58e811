namespace Zorvik.Servers;

/// <summary>Limits for requests. Everything from outside is checked against them before it is used.</summary>
public static class RequestLimits
{
    /// <summary>Maximum size of a whole request, also after decompression. The game's requests are far smaller.</summary>
    public const int Bytes = 1024 * 1024;

    /// <summary>Maximum length of the form field that contains a request's JSON text, in characters.</summary>
    public const int MaxFieldLength = 128 * 1024;

    /// <summary>
    /// Maximum nesting depth of lists and objects. The services add a few levels when they store data, and parsers allow at most 64.
    /// </summary>
    public const int Depth = 32;

    public const int Parts = 64;

    /// <summary>Fields of a form that isn't multipart.</summary>
    public const int Fields = 8;

    /// <summary>Maximum number of open connections from one network, which several players may share.</summary>
    public const int MaxConnectionsPerNetwork = 32;
}
