using System.IO.Compression;
using System.Text;

namespace Engine;

/// <summary>Computes the hash of a bundle's unpacked content, because the packed data may differ between machines.</summary>
internal static class BundleHash
{
    /// <summary>The largest unpacked size that is accepted, as a protection against zip bombs.</summary>
    private const long MaxBytes = 1024 * 1024 * 1024;

    /// <summary>Combines the hashes of a bundle's files into one hash.</summary>
    /// <param name="files">Sorted by name.</param>
    public static ContentHash Of(IEnumerable<(string Name, ContentHash Hash)> files)
    {
        using var all = new MemoryStream();
        foreach ((string name, ContentHash hash) in files)
            all.Write(Encoding.UTF8.GetBytes($"{name} {hash}\n"));
        return ContentHash.Of(all.ToArray());
    }

    /// <summary>Returns the hash of a packed bundle, or default if the data is no valid bundle. Thread-safe.</summary>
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
