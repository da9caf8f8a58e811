using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>Reads what games tell, and what is kept of players, whatever kind of number or text it is. What makes no sense reads as nothing.</summary>
internal static class JsonValues
{
    /// <summary>A whole question. One that nests deeper than any game's throws, or what is kept of it couldn't be read again.</summary>
    public static JsonNode? Parse(string question) => JsonNode.Parse(question, documentOptions: new JsonDocumentOptions { MaxDepth = RequestLimits.Depth });

    /// <summary>The game writes some numbers as texts.</summary>
    public static long Long(JsonNode? number) =>
        long.TryParse(number?.ToString(), NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long value) ? value : 0;

    public static int Int(JsonNode? number) => (int)Math.Clamp(Long(number), int.MinValue, int.MaxValue);

    public static string Text(JsonNode? text) => text is JsonValue ? text.ToString() : "";

    public static int Int(PlayerEvent asked, Server.Parameter key) => Int(asked.Attributes[key.Value]);

    public static string Text(PlayerEvent asked, Server.Parameter key) => Text(asked.Attributes[key.Value]);
}
