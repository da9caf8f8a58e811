namespace Zorvik.Network;

/// <summary>Which addresses the network services may use.</summary>
public static class WebAddress
{
    /// <summary>An address of the web, and not of a file on this machine.</summary>
    public static bool IsWeb(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp);

    /// <summary>Shows a page that game data names. Somebody else's services may have sent it: they lead the player nowhere else.</summary>
    public static bool OpenPage(string address) => (ServiceAddress.IsOwn || ServiceAddress.IsKnown(address)) && Device.OpenPage(address);

    /// <summary>Nobody on the way can read or change what is said: the address is encrypted, or this very machine answers.</summary>
    public static bool IsPrivate(string address) =>
        IsWeb(address) && new Uri(address) is var uri && (uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback);
}
