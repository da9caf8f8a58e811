/*
 * Keeps product analytics in memory: an event becomes its name and its properties as JSON without
 * quotes, and player properties merge into one dictionary where the latest value wins. Events are
 * recorded whether or not Start was called.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Analytics;

namespace Zorvik.Tests.Analytics;

/// <summary>An analytics service that records what it receives.</summary>
internal sealed class RecordingAnalytics : IProductAnalytics
{
    private static readonly JsonSerializerOptions _options = new()
    {
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new JsonStringEnumConverter() },
    };

    public List<string> Events { get; } = [];
    public EventProperties Player { get; } = [];
    public bool IsStarted { get; set; }

    public void Start(string apiKey, string userId, bool isVerbose)
    {
        IsStarted = true;
        Player["user"] = userId;
    }

    public void SetUserId(string userId) => Player["user"] = userId;

    public void SetUserProperties(EventProperties properties)
    {
        foreach ((string name, object? value) in properties)
            Player[name] = value;
    }

    /// <summary>
    /// Null properties are recorded as the word null, so an event "race" without any gives "race
    /// null".
    /// </summary>
    public void LogEvent(string name, EventProperties? properties) =>
        Events.Add($"{name} {JsonSerializer.Serialize(properties, _options).Replace("\"", "")}");
}
