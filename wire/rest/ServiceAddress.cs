namespace Zorvik.Network;

/// <summary>The address of the game's own services. It exists on no network: the program decides which services handle it.</summary>
public static class ServiceAddress
{
    public const string Root = "https://services.kivo.invalid";

    /// <summary>The path of the content that doesn't ship with the game, for example tracks.</summary>
    public const string Downloads = "/content";

    private const string Domain = ".kivo.invalid";

    /// <summary>Whether the services run in this game, so that nothing they send comes from another machine.</summary>
    public static bool IsOwn { get; set; }

    /// <summary>Returns whether the address belongs to the services. Data from the services may not lead the game anywhere else.</summary>
    public static bool IsKnown(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && uri.Scheme == Uri.UriSchemeHttps && uri.UserInfo.Length == 0 && uri.Host.EndsWith(Domain, StringComparison.OrdinalIgnoreCase);
}
