using System.Globalization;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Common;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A file of game data that is sent to a player.</summary>
public sealed record ReplyFile(string Name, string Version, int UniqueId, int Category, byte[] Content);

/// <summary>A response of the services.</summary>
public sealed record ServiceReply(byte[] Body, string ContentType = "application/octet-stream", int Status = 200)
{
    /// <summary>Cookies for the client. Their values may hold neither ";" nor "=".</summary>
    public Dictionary<string, string> Cookies { get; init; } = [];

    /// <summary>The game's error code for a refused request, or 0.</summary>
    public uint ErrorCode { get; init; }

    /// <summary>The path of a file that is streamed instead of the body.</summary>
    public string? File { get; private init; }

    public long Length => File is null ? Body.Length : new FileInfo(File).Length;

    public static ServiceReply OfFile(string path) => new([]) { File = path };

    public static ServiceReply Text(string text) => new(Encoding.UTF8.GetBytes(text), "text/plain; charset=utf-8");

    public static ServiceReply Json(JsonNode json) => new(Encoding.UTF8.GetBytes(json.ToJsonString()), "application/json");

    public static ServiceReply Refusal(uint errorCode) => new([]) { ErrorCode = errorCode };

    /// <summary>
    /// Creates a response that contains files. The client expects no empty line before the content of a file, and no line break after it.
    /// </summary>
    public static ServiceReply Files(IEnumerable<ReplyFile> files)
    {
        string boundary = Guid.NewGuid().ToString("N");
        using var body = new MemoryStream();
        foreach (ReplyFile file in files)
        {
            string head =
                $"--{boundary}\r\nContent-Disposition: form-data"
                + Attribute(Server.Parameters.FileName, file.Name)
                + Attribute(Server.Parameters.FileVersion, file.Version)
                + Attribute(Server.Parameters.FileUniqueID, file.UniqueId.ToString(CultureInfo.InvariantCulture))
                + Attribute(Server.Parameters.FileCategory, file.Category.ToString(CultureInfo.InvariantCulture))
                + "\r\nContent-Type: application/octet-stream\r\n";
            body.Write(Encoding.UTF8.GetBytes(head));
            body.Write(file.Content);
        }
        body.Write(Encoding.UTF8.GetBytes($"--{boundary}--\r\n"));
        return new ServiceReply(body.ToArray(), $"multipart/form-data; boundary={boundary}");

        static string Attribute(Server.Parameter name, string value) =>
            $"; {name.Value}=\"{value.Replace("\"", "").ReplaceLineEndings("")}\"";
    }

    /// <summary>Returns the same response with a compressed body.</summary>
    public ServiceReply Compressed() =>
        this with
        {
            Body = Gzip.Compress(Body),
            Cookies = new Dictionary<string, string>(Cookies) { [Server.Parameters.Compressed.Value] = "All" },
        };

    /// <summary>Returns all headers except the content type.</summary>
    internal IEnumerable<KeyValuePair<string, string>> Headers()
    {
        if (Cookies.Count > 0)
            yield return new(Server.ZorvikCookiesHeader, string.Join(';', Cookies.Select(cookie => $"{cookie.Key}={cookie.Value}")));
        if (ErrorCode != 0)
            yield return new(Server.ErrorCodeHeader, ErrorCode.ToString(CultureInfo.InvariantCulture));
    }
}
