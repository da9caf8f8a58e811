namespace Zorvik.Network;

/// <summary>Where the game finds its own services. The name exists on no network: the program decides what stands behind it.</summary>
public static class ServiceAddress
{
    public const string Root = "https://services.kivo.invalid";

    /// <summary>Circuits and whatever else doesn't ship with the game.</summary>
    public const string Downloads = "/content";

    private const string Domain = ".kivo.invalid";

    /// <summary>The services run in this very game: nothing they send comes from far away, or from strangers.</summary>
    public static bool IsOwn { get; set; }

    /// <summary>Whatever comes from the services may send the game to them only.</summary>
    public static bool IsKnown(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && uri.Scheme == Uri.UriSchemeHttps && uri.UserInfo.Length == 0 && uri.Host.EndsWith(Domain, StringComparison.OrdinalIgnoreCase);
}
