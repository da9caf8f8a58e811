using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.Channels;

namespace Analytics;

/// <summary>
/// Writes events as lines of JSON to a local folder. Nothing leaves the machine. Each event contains the player's properties that have changed since
/// the previous event.
/// </summary>
public sealed class LocalAnalyticsLog(string folder) : IProductAnalytics
{
    private const string FileName = "notes.jsonl";
    private const string OlderFileName = "notes.older.jsonl";

    /// <summary>Size from which a new file is begun. Only the previous file is kept.</summary>
    private const long MaxFileBytes = 2_500_000;

    private static readonly TimeSpan _shutdownTimeout = TimeSpan.FromSeconds(2);

    private static readonly JsonSerializerOptions _options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals,
        Converters = { new JsonStringEnumConverter() },
    };

    private Channel<Note>? _entries;
    private Task _writingTask = Task.CompletedTask;
    private bool _isVerbose;

    // Only used by the writing task.

    /// <summary>The player's properties. Values are JSON.</summary>
    private readonly Dictionary<string, string> _player = [];

    /// <summary>The properties that aren't in the file yet. Values are JSON.</summary>
    private readonly Dictionary<string, string> _changedProperties = [];
    private bool _hasFailed;

    public bool IsStarted => _entries is not null;

    public void Start(string apiKey, string userId, bool isVerbose)
    {
        _isVerbose = isVerbose;
        if (_entries is null)
        {
            _entries = Channel.CreateUnbounded<Note>(new UnboundedChannelOptions { SingleReader = true });
            ChannelReader<Note> reader = _entries.Reader;
            _writingTask = Task.Run(() => Write(reader));
            GameLoop.Ended += End;
        }
        SetUserProperties(new EventProperties { ["project"] = apiKey, ["user"] = userId });
    }

    public void SetUserId(string userId) => SetUserProperties(new EventProperties { ["user"] = userId });

    public void SetUserProperties(EventProperties properties) => _entries?.Writer.TryWrite(new Note(DateTime.UtcNow, null, properties));

    public void LogEvent(string name, EventProperties? properties)
    {
        if (_isVerbose)
            Logger.Log(nameof(LocalAnalyticsLog), $"{name} {JsonSerializer.Serialize(properties, _options)}");
        _entries?.Writer.TryWrite(new Note(DateTime.UtcNow, name, properties));
    }

    /// <summary>Waits until everything is written, unless the disk takes too long.</summary>
    public void End()
    {
        GameLoop.Ended -= End;
        _entries?.Writer.TryComplete();
        _entries = null;
        _writingTask.Wait(_shutdownTimeout);
    }

    private async Task Write(ChannelReader<Note> reader)
    {
        var lines = new StringBuilder();
        while (await reader.WaitToReadAsync().ConfigureAwait(false))
        {
            try
            {
                RotateFiles();
                while (lines.Length < MaxFileBytes / 10 && reader.TryRead(out Note? note))
                    Add(note, lines);
                Append(lines.ToString());
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or NotSupportedException)
            {
                if (!_hasFailed)
                    Logger.LogWarning(nameof(LocalAnalyticsLog), $"Can't store events: {error.Message}", error);
                _hasFailed = true;
                // The events are lost, but the next event contains all of the player's properties.
                while (reader.TryRead(out Note? note))
                    Add(note, lines);
                ReportAllPlayerProperties();
            }
            lines.Clear();
        }
    }

    private void RotateFiles()
    {
        Directory.CreateDirectory(folder);
        var file = new FileInfo(Path.Combine(folder, FileName));
        if (file.Exists && file.Length < MaxFileBytes)
            return;
        if (file.Exists)
            file.MoveTo(Path.Combine(folder, OlderFileName), overwrite: true);
        ReportAllPlayerProperties();
    }

    /// <summary>Adds all of the player's properties to the next event.</summary>
    private void ReportAllPlayerProperties()
    {
        foreach ((string name, string value) in _player)
            _changedProperties[name] = value;
    }

    private void Add(Note note, StringBuilder lines)
    {
        if (note.Event is null)
        {
            foreach ((string name, object? value) in note.Properties!)
            {
                string text = JsonSerializer.Serialize(value, _options);
                if (_player.GetValueOrDefault(name) != text)
                    _player[name] = _changedProperties[name] = text;
            }
            return;
        }
        lines.Append(
            CultureInfo.InvariantCulture,
            $"{{\"time\":\"{note.Time:yyyy-MM-ddTHH:mm:ss.fffZ}\",\"event\":{JsonSerializer.Serialize(note.Event, _options)}"
        );
        if (note.Properties is not null)
            lines.Append(",\"with\":").Append(JsonSerializer.Serialize(note.Properties, _options));
        if (_changedProperties.Count > 0)
        {
            lines
                .Append(",\"player\":{")
                .AppendJoin(',', _changedProperties.Select(static pair => $"\"{pair.Key}\":{pair.Value}"))
                .Append('}');
        }
        lines.Append("}\n");
        _changedProperties.Clear();
    }

    /// <summary>Writes lines to the file. Begins a new line if a crash has left an incomplete one.</summary>
    private void Append(string lines)
    {
        if (lines.Length == 0)
            return;
        using var file = new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
        if (file.Length > 0)
        {
            file.Seek(-1, SeekOrigin.End);
            if (file.ReadByte() != '\n')
                file.WriteByte((byte)'\n');
        }
        file.Write(Encoding.UTF8.GetBytes(lines));
    }

    /// <param name="Event">Null for the player's properties.</param>
    private sealed record Note(DateTime Time, string? Event, EventProperties? Properties);
}
