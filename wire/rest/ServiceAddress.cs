namespace Zorvik.Network;

/// <summary>A placeholder address for the game's services. The services run in this game or on another machine.</summary>
public static class ServiceAddress
{
    public const string Root = "https://services.kivo.invalid";

    /// <summary>The path of the content that doesn't ship with the game, for example tracks.</summary>
    public const string Downloads = "/content";

    private const string Domain = ".kivo.invalid";

    /// <summary>Whether the services run in this game and not on another machine.</summary>
    public static bool IsOwn { get; set; }

    /// <summary>
    /// Returns whether the address belongs to the services. Addresses sent by another machine must pass this test before the game uses them.
    /// </summary>
    public static bool IsKnown(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && uri.Scheme == Uri.UriSchemeHttps
        && uri.UserInfo.Length == 0
        && uri.Host.EndsWith(Domain, StringComparison.OrdinalIgnoreCase);
}
