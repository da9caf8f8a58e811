namespace Engine;

/// <summary>
/// Downloaded bundles on this machine, several versions of each side by side. A bundle goes by the last part of its address without the query,
/// a version by its hash. Questions are answered from memory.
/// </summary>
public static class BundleCache
{
    private const string FolderName = "bundles";

    private static Dictionary<string, HashSet<ContentHash>>? _versions;

    static BundleCache() => GameLoop.Ended += static () => _versions = null;

    private static Dictionary<string, HashSet<ContentHash>> Versions => _versions ??= ReadFolder();

    public static string NameOf(string address)
    {
        int query = address.IndexOf('?');
        if (query >= 0) address = address[..query];
        return address[(address.LastIndexOf('/') + 1)..];
    }

    public static bool Has(string address, ContentHash version) => Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions)
        && versions.Contains(version);

    /// <summary>Fetches a bundle into the cache unless that version is there already.</summary>
    /// <param name="checkSum">When not 0, the content must have this sum.</param>
    public static BundleDownload Download(string address, ContentHash version, uint checkSum = 0) => new(address, version, checkSum);

    public static void Clear(string address, ContentHash version)
    {
        if (!Has(address, version)) return;
        Versions[NameOf(address)].Remove(version);
        File.Delete(FileOf(address, version)!);
    }

    /// <summary>Keeps only one version of a bundle.</summary>
    public static void ClearOthers(string address, ContentHash kept)
    {
        if (!Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions)) return;
        foreach (ContentHash version in versions.ToArray())
            if (version != kept) Clear(address, version);
    }

    /// <summary>Null for names that can't be a file's.</summary>
    internal static string? FileOf(string address, ContentHash version)
    {
        string name = NameOf(address);
        return name.Length == 0 || name is "." or ".." ? null
            : ContentFolder.Within(Path.Combine(Device.PersistentFolder, FolderName), $"{name}/{version}");
    }

    internal static void Remember(string address, ContentHash version)
    {
        if (!Versions.TryGetValue(NameOf(address), out HashSet<ContentHash>? versions)) Versions[NameOf(address)] = versions = [];
        versions.Add(version);
    }

    private static Dictionary<string, HashSet<ContentHash>> ReadFolder()
    {
        var folder = new DirectoryInfo(Path.Combine(Device.PersistentFolder, FolderName));
        if (!folder.Exists) return [];
        return folder.GetDirectories().ToDictionary(static bundle => bundle.Name,
            static bundle => bundle.GetFiles().Select(static file => ContentHash.Parse(file.Name)).Where(static version => !version.IsNone)
                .ToHashSet());
    }
}

/// <summary>A bundle on its way into the cache. It is opened only when someone takes it.</summary>
public sealed class BundleDownload : IWaitable
{
    private readonly ContentHash _version;
    private readonly uint _checkSum;
    private readonly WebTransfer? _transfer;
    private Task<string>? _storing;

    internal BundleDownload(string address, ContentHash version, uint checkSum)
    {
        (Address, _version, _checkSum) = (address, version, checkSum);
        if (BundleCache.Has(address, version)) IsDone = true;
        else
        {
            _transfer = WebTransfer.Get(address);
            MainThread.Post(Look);
        }
    }

    public string Address { get; }
    public bool IsDone { get; private set; }
    public float Progress => IsDone ? 1f : _transfer!.DownloadProgress;

    /// <summary>The server's status code; 0 when none came or none was needed.</summary>
    public int Status => _transfer?.Status ?? 0;

    /// <summary>Empty when the bundle lies in the cache.</summary>
    public string Error { get; private set; } = "";

    /// <summary>The failure is none that a server answered with: no connection, a broken file, a full disk.</summary>
    public bool IsNetworkError => Error.Length > 0 && _transfer!.Error.Length == 0 || _transfer?.IsNetworkError == true;

    /// <summary>Opens the bundle from the cache.</summary>
    public ContentBundle? Open() => IsDone && Error.Length == 0 ? ContentBundle.Open(BundleCache.FileOf(Address, _version)!) : null;

    public void Abort() => _transfer?.Abort();

    private void Look()
    {
        if (_transfer!.IsDone && _storing is null)
        {
            if (_transfer.Error.Length > 0)
            {
                End(_transfer.Error);
                return;
            }
            _storing = Task.Run(Store);
        }
        if (_storing is not null && (_storing.IsCompleted || !GameLoop.Options.HasWindow)) End(_storing.Result);
        else MainThread.Post(Look);
    }

    /// <summary>Answers what went wrong, if anything.</summary>
    private string Store()
    {
        if (_checkSum != 0 && ContentHash.CheckSum(_transfer!.Bytes) != _checkSum) return "The bundle's check sum is wrong";
        if (BundleCache.FileOf(Address, _version) is not { } file) return "The bundle has no name";
        try
        {
            SafeFile.Write(file, _transfer!.Bytes);
            return "";
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return error.Message;
        }
    }

    private void End(string error)
    {
        Error = error;
        IsDone = true;
        if (error.Length == 0) BundleCache.Remember(Address, _version);
    }
}
