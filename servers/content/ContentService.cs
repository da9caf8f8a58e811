using System.Net.Http;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Serves the game's downloadable content: the version file, and the bundles with their manifests.</summary>
public sealed class ContentService
{
    private const string Server = "Release";
    private const string Folder = "DownloadableData";

    // Only these files are served. Requests can't reach any others.
    private readonly Dictionary<string, string> _files = [];
    private readonly string _version = "";

    /// <param name="contentFolder">The game's content folder. Only its downloadable content is served.</param>
    public ContentService(string contentFolder)
    {
        string folder = Path.Combine(contentFolder, DownloadFolder.Name);
        string version = Path.Combine(folder, DownloadFolder.VersionFile);
        if (!File.Exists(version))
            return;
        _version = (string?)JsonNode.Parse(File.ReadAllBytes(version))?[DownloadFolder.VersionKey] ?? "";
        foreach (string file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            _files[Path.GetRelativePath(folder, file).Replace('\\', '/')] = file;
    }

    /// <summary>Returns a handler that answers requests for downloadable content within the game's own process.</summary>
    /// <param name="network">Handles requests to all other addresses.</param>
    public static HttpMessageHandler CreateHandler(string contentFolder, HttpMessageHandler network)
    {
        var host = new ServiceHost();
        new ContentService(contentFolder).AddTo(host);
        return new InProcessHandler(host, new Uri($"{ServiceAddress.Root}{ServiceAddress.Downloads}/"), network);
    }

    public void AddTo(ServiceHost host) => host.Add(ServiceAddress.Downloads, HandleRequest);

    private ServiceReply HandleRequest(ServiceRequest request)
    {
        string? name = request.Method is not ("GET" or "HEAD")
            ? null
            : request.RemainingPath.Split('/', 5, StringSplitOptions.RemoveEmptyEntries) switch
            {
                // The version file is the same for every system.
                [Server, Folder, _, DownloadFolder.VersionFile] => DownloadFolder.VersionFile,
                [Server, Folder, _, var version, var bundle] when version == _version && bundle != DownloadFolder.VersionFile => bundle,
                _ => null,
            };
        return name is not null && _files.TryGetValue(name, out string? file)
            ? ServiceReply.OfFile(file)
            : new ServiceReply([], Status: 404);
    }
}
