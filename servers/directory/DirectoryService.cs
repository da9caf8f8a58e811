using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>
/// Tells the game which servers there are, how they are, and which versions of the game they take. Whoever runs the services changes
/// that in one file, at any time.
/// </summary>
public sealed class DirectoryService(string file, TimeProvider time)
{
    /// <summary>As the game knows it.</summary>
    private const int Maintenance = 1;

    private static readonly JsonDocumentOptions _jsonOptions = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>When these services close for a while, or have closed; null when nobody says so.</summary>
    public DateTimeOffset? ClosingTime
    {
        get
        {
            try
            {
                return Read().Select(FindClosingTime).Max();
            }
            catch (Exception error) when (error is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
            {
                // Whoever asks for the list hears of it.
                return null;
            }
        }
    }

    public bool IsClosed => IsOver(ClosingTime);

    public void AddTo(ServiceHost host) => host
        .Add($"/{ServerDirectory.ROOT_SERVER_DATE_FILE_NAME}", _ => ServiceReply.Text(Stamp().ToString(CultureInfo.InvariantCulture)))
        .Add($"/{ServerDirectory.ROOT_SERVER_JSON_FILE_NAME}", _ => ServiceReply.Json(Write()));

    private static DateTimeOffset? FindClosingTime(JsonNode? server) =>
        DateTimeOffset.TryParse((string?)server?[ServerDirectory.ClosingTime], CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out DateTimeOffset closing)
            ? closing : null;

    private bool IsOver(DateTimeOffset? closing) => closing <= time.GetUtcNow();

    /// <summary>Games fetch the list again when this is another number.</summary>
    private long Stamp() => (File.Exists(file) ? File.GetLastWriteTimeUtc(file).Ticks : 1) + (IsClosed ? 1 : 0);

    private JsonArray Write()
    {
        JsonArray servers = Read();
        foreach (JsonNode? server in servers)
            if (IsOver(FindClosingTime(server))) server![ServerDirectory.STATE_KEY] = Maintenance;
        return servers;
    }

    /// <summary>Usually one server is up and takes every version: then there is nothing to say.</summary>
    private JsonArray Read() => File.Exists(file) ? JsonNode.Parse(File.ReadAllBytes(file), documentOptions: _jsonOptions)!.AsArray() : [];
}
