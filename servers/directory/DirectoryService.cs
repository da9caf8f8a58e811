using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>
/// Tells the game which servers there are, how they are, and which versions of the game they take. Whoever runs the services changes
/// that in one file, at any time.
/// </summary>
public sealed class DirectoryService(string file)
{
    /// <summary>One server that is up and takes every version.</summary>
    private static readonly JsonArray _usual = [];

    public void AddTo(ServiceHost host) => host
        .Add($"/{ServerDirectory.StampFile}", _ => ServiceReply.Text(Stamp().ToString(System.Globalization.CultureInfo.InvariantCulture)))
        .Add($"/{ServerDirectory.ListFile}", _ => ServiceReply.Json(Read()));

    private long Stamp() => File.Exists(file) ? File.GetLastWriteTimeUtc(file).Ticks : 1;

    private JsonNode Read() => File.Exists(file) ? JsonNode.Parse(File.ReadAllBytes(file), documentOptions: new JsonDocumentOptions
    {
        AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip,
    })! : _usual.DeepClone();
}
