using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Reads values from requests and stored data. Invalid values become 0 or an empty text.</summary>
internal static class JsonValues
{
    /// <summary>Parses a request. Throws if the data is nested too deeply to be stored and read again.</summary>
    public static JsonNode? Parse(string question) =>
        JsonNode.Parse(question, documentOptions: new JsonDocumentOptions { MaxDepth = RequestLimits.Depth });

    /// <summary>Reads a number, also from text, because the game writes some numbers as text.</summary>
    public static long Long(JsonNode? number) =>
        long.TryParse(number?.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long value) ? value : 0;

    public static int Int(JsonNode? number) => (int)Math.Clamp(Long(number), int.MinValue, int.MaxValue);

    public static string Text(JsonNode? text) => text is JsonValue ? text.ToString() : "";

    /// <summary>Returns the list's entry with this ID, or null.</summary>
    public static JsonObject? FindEntry(JsonNode? list, Server.Parameter idKey, int id) =>
        (list as JsonArray)?.OfType<JsonObject>().FirstOrDefault(entry => Int(entry[idKey.Value]) == id);

    public static int Int(PlayerEvent request, Server.Parameter key) => Int(request.Attributes[key.Value]);

    public static string Text(PlayerEvent request, Server.Parameter key) => Text(request.Attributes[key.Value]);
}
