using System.Globalization;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Threading.Channels;

namespace Analytics;

/// <summary>
/// Writes lines of JSON into a folder of the player's own. Nothing leaves the machine. Each event carries what has changed about the player since the one
/// before. When the file is full it takes the place of the older one, so that the last of them are always there.
/// </summary>
public sealed class PlayNotes(string folder) : IProductAnalytics
{
    private const string FileName = "notes.jsonl", OlderFileName = "notes.older.jsonl";

    /// <summary>Half of what both files may hold.</summary>
    private const long MostBytes = 2_500_000;

    private static readonly TimeSpan _longestEnd = TimeSpan.FromSeconds(2);

    private static readonly JsonSerializerOptions _options = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, NumberHandling = JsonNumberHandling.AllowNamedFloatingPointLiterals, Converters = { new JsonStringEnumConverter() },
    };

    private Channel<Note>? _notes;
    private Task _writing = Task.CompletedTask;
    private bool _isVerbose;

    // Only the one who writes uses these.

    /// <summary>What is true of the player, and what of it the file doesn't tell yet. Values are JSON.</summary>
    private readonly Dictionary<string, string> _player = [], _changed = [];
    private bool _hasFailed;

    public bool IsStarted => _notes is not null;

    public void Start(string apiKey, string userId, bool isVerbose)
    {
        _isVerbose = isVerbose;
        if (_notes is null)
        {
            _notes = Channel.CreateUnbounded<Note>(new UnboundedChannelOptions { SingleReader = true });
            ChannelReader<Note> told = _notes.Reader;
            _writing = Task.Run(() => Write(told));
            GameLoop.Ended += End;
        }
        SetUserProperties(new EventProperties { ["project"] = apiKey, ["user"] = userId });
    }

    public void SetUserId(string userId) => SetUserProperties(new EventProperties { ["user"] = userId });

    public void SetUserProperties(EventProperties properties) => _notes?.Writer.TryWrite(new Note(DateTime.UtcNow, null, properties));

    public void LogEvent(string name, EventProperties? properties)
    {
        if (_isVerbose) Logger.Log(nameof(PlayNotes), $"{name} {JsonSerializer.Serialize(properties, _options)}");
        _notes?.Writer.TryWrite(new Note(DateTime.UtcNow, name, properties));
    }

    /// <summary>All that was told is written, unless the disk takes too long.</summary>
    public void End()
    {
        GameLoop.Ended -= End;
        _notes?.Writer.TryComplete();
        _notes = null;
        _writing.Wait(_longestEnd);
    }

    private async Task Write(ChannelReader<Note> told)
    {
        var lines = new StringBuilder();
        while (await told.WaitToReadAsync().ConfigureAwait(false))
        {
            try
            {
                MakeRoom();
                while (lines.Length < MostBytes / 10 && told.TryRead(out Note? note)) Add(note, lines);
                Append(lines.ToString());
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException or JsonException or NotSupportedException)
            {
                if (!_hasFailed) Logger.LogWarning(nameof(PlayNotes), $"Notes can't be kept: {error.Message}", error);
                _hasFailed = true;
                // The events are lost, but what is true of the player isn't.
                while (told.TryRead(out Note? note)) Add(note, lines);
                TellAllOfPlayer();
            }
            lines.Clear();
        }
    }

    private void MakeRoom()
    {
        Directory.CreateDirectory(folder);
        var file = new FileInfo(Path.Combine(folder, FileName));
        if (file.Exists && file.Length < MostBytes) return;
        if (file.Exists) file.MoveTo(Path.Combine(folder, OlderFileName), overwrite: true);
        TellAllOfPlayer();
    }

    /// <summary>With the next event.</summary>
    private void TellAllOfPlayer()
    {
        foreach ((string name, string value) in _player) _changed[name] = value;
    }

    private void Add(Note note, StringBuilder lines)
    {
        if (note.Event is null)
        {
            foreach ((string name, object? value) in note.Properties!)
            {
                string text = JsonSerializer.Serialize(value, _options);
                if (_player.GetValueOrDefault(name) != text) _player[name] = _changed[name] = text;
            }
            return;
        }
        lines.Append(CultureInfo.InvariantCulture, $"{{\"time\":\"{note.Time:yyyy-MM-ddTHH:mm:ss.fffZ}\",\"event\":{JsonSerializer.Serialize(note.Event, _options)}");
        if (note.Properties is not null) lines.Append(",\"with\":").Append(JsonSerializer.Serialize(note.Properties, _options));
        if (_changed.Count > 0) lines.Append(",\"player\":{").AppendJoin(',', _changed.Select(static pair => $"\"{pair.Key}\":{pair.Value}")).Append('}');
        lines.Append("}\n");
        _changed.Clear();
    }

    /// <summary>A line that a crash has cut off stays alone.</summary>
    private void Append(string lines)
    {
        if (lines.Length == 0) return;
        using var file = new FileStream(Path.Combine(folder, FileName), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
        if (file.Length > 0)
        {
            file.Seek(-1, SeekOrigin.End);
            if (file.ReadByte() != '\n') file.WriteByte((byte)'\n');
        }
        file.Write(Encoding.UTF8.GetBytes(lines));
    }

    /// <param name="Event">None for what is true of the player.</param>
    private sealed record Note(DateTime Time, string? Event, EventProperties? Properties);
}
