namespace Zorvik.Network;

/// <summary>Where the game finds its own services. The name exists on no network: the program decides what stands behind it.</summary>
public static class ServiceAddress
{
    public const string Root = "https://services.kivo.invalid";

    private const string Domain = ".kivo.invalid";

    /// <summary>Downloaded settings may send the game to its own servers only.</summary>
    public static bool IsKnown(string address) => Uri.TryCreate(address, UriKind.Absolute, out Uri? uri)
        && uri.Scheme == Uri.UriSchemeHttps && uri.UserInfo.Length == 0 && uri.Host.EndsWith(Domain, StringComparison.OrdinalIgnoreCase);
}
