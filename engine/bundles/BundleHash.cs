using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>Names the content of a whole bundle. How it is packed doesn't count, for that may differ between machines.</summary>
internal static class BundleHash
{
    /// <summary>No bundle unfolds to more; what does is an attack.</summary>
    private const long MaxBytes = 1024 * 1024 * 1024;

    /// <param name="files">In the order of their names.</param>
    public static ContentHash Of(IEnumerable<(string Name, ContentHash Hash)> files)
    {
        using var all = new MemoryStream();
        foreach ((string name, ContentHash hash) in files) all.Write(Encoding.UTF8.GetBytes($"{name} {hash}\n"));
        return ContentHash.Of(all.ToArray());
    }

    /// <summary>The hash of a bundle as it is stored and sent. None for anything else. Safe on any thread.</summary>
    public static ContentHash OfPacked(byte[] bundle)
    {
        try
        {
            using var zip = new ZipArchive(new MemoryStream(bundle, writable: false), ZipArchiveMode.Read);
            long left = MaxBytes;
            var files = new List<(string, ContentHash)>();
            foreach (ZipArchiveEntry entry in zip.Entries.OrderBy(static entry => entry.FullName, StringComparer.Ordinal))
            {
                using Stream content = entry.Open();
                files.Add((entry.FullName, ContentHash.Of(content, ref left)));
            }
            return Of(files);
        }
        catch (InvalidDataException)
        {
            return default;
        }
    }
}
