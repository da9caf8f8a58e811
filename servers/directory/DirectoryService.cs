using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Lists the servers, their states and the accepted versions of the game. The host can edit the list at any time.</summary>
public sealed class DirectoryService(string file, TimeProvider time)
{
    /// <summary>The game's number for the state of a server that is closed for maintenance.</summary>
    private const int Maintenance = 1;

    private static readonly JsonDocumentOptions _jsonOptions = new()
    {
        AllowTrailingCommas = true,
        CommentHandling = JsonCommentHandling.Skip,
    };

    /// <summary>
    /// When the current or next maintenance begins. If the servers have different times, this is the latest. Null if none is planned or the file
    /// can't be read.
    /// </summary>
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
                // Requests for the list report the error.
                return null;
            }
        }
    }

    public bool IsClosed => IsOver(ClosingTime);

    public void AddTo(ServiceHost host) =>
        host.Add($"/{ServerDirectory.ROOT_SERVER_DATE_FILE_NAME}", _ => ServiceReply.Text(Stamp().ToString(CultureInfo.InvariantCulture)))
            .Add($"/{ServerDirectory.ROOT_SERVER_JSON_FILE_NAME}", _ => ServiceReply.Json(Write()));

    private static DateTimeOffset? FindClosingTime(JsonNode? server) =>
        DateTimeOffset.TryParse(
            (string?)server?[ServerDirectory.ClosingTime],
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal,
            out DateTimeOffset closing
        )
            ? closing
            : null;

    private bool IsOver(DateTimeOffset? closing) => closing <= time.GetUtcNow();

    /// <summary>Returns a number that changes with the list. Games fetch the list again when it has changed.</summary>
    private long Stamp() => (File.Exists(file) ? File.GetLastWriteTimeUtc(file).Ticks : 1) + (IsClosed ? 1 : 0);

    private JsonArray Write()
    {
        JsonArray servers = Read();
        foreach (JsonNode? server in servers)
            if (IsOver(FindClosingTime(server)))
                server![ServerDirectory.STATE_KEY] = Maintenance;
        return servers;
    }

    /// <summary>Returns the list of servers. Games that get an empty list use the settings that they shipped with.</summary>
    private JsonArray Read() => File.Exists(file) ? JsonNode.Parse(File.ReadAllBytes(file), documentOptions: _jsonOptions)!.AsArray() : [];
}
