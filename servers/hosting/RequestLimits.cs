namespace Zorvik.Servers;

/// <summary>What a caller may send. All that comes from outside passes here before anybody reads it.</summary>
public static class RequestLimits
{
    /// <summary>A whole request, unpacked: the game's own stay far below.</summary>
    public const int Bytes = 1024 * 1024;

    /// <summary>A question to the backend.</summary>
    public const int MaxFieldLength = 128 * 1024;

    /// <summary>Depth of lists and objects within each other. What is kept of a question lies a few deeper, and readers take 64.</summary>
    public const int Depth = 32;

    public const int Parts = 64;

    /// <summary>Fields of a form that isn't made of parts.</summary>
    public const int Fields = 8;

    /// <summary>Open connections from one address: several players may share it.</summary>
    public const int MaxConnectionsPerAddress = 32;
}
