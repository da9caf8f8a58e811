namespace Zorvik.Network;

/// <summary>Checks which addresses the network services may use.</summary>
public static class WebAddress
{
    /// <summary>Returns whether the address is on the web, and not a file on this machine.</summary>
    public static bool IsWeb(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && (uri.Scheme == Uri.UriSchemeHttps || uri.Scheme == Uri.UriSchemeHttp);

    /// <summary>
    /// Opens a web page from a link in the game data. If the services run on another machine, only pages of their own domain are opened.
    /// </summary>
    public static bool OpenPage(string address) => (ServiceAddress.IsOwn || ServiceAddress.IsKnown(address)) && Device.OpenPage(address);

    /// <summary>Returns whether the connection to the address is encrypted or stays on this machine.</summary>
    public static bool IsPrivate(string address)
    {
        if (!IsWeb(address))
            return false;
        var uri = new Uri(address);
        return uri.Scheme == Uri.UriSchemeHttps || uri.IsLoopback;
    }
}
