using System.Net;
using System.Text;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Net.Http.Headers;
using Zorvik.Common;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>A file that came with a form.</summary>
public sealed record PostedFile(string FileName, byte[] Content);

/// <summary>A request to the services, decompressed and decoded.</summary>
public sealed class ServiceRequest
{
    private int _bytesLeft;

    private ServiceRequest(string method, string path, int mostBytes) => (Method, Path, _bytesLeft) = (method, path, mostBytes);

    public string Method { get; }
    public string Path { get; }

    /// <summary>The part of the path after the name of the service, without surrounding slashes.</summary>
    public string RemainingPath { get; internal set; } = "";

    /// <summary>Whether the request comes from the game in whose process the services run.</summary>
    public bool IsOwn { get; internal set; }

    /// <summary>The machine from which the request comes.</summary>
    public IPAddress From { get; internal set; } = IPAddress.Loopback;
    public Dictionary<string, string> Headers { get; } = new(StringComparer.OrdinalIgnoreCase);
    public Dictionary<string, string> Cookies { get; } = [];
    public Dictionary<string, string> Fields { get; } = [];
    public Dictionary<string, PostedFile> Files { get; } = [];

    /// <summary>Reads a request. Throws an exception if the body is invalid.</summary>
    public static async Task<ServiceRequest> Read(
        string method,
        string path,
        IEnumerable<KeyValuePair<string, string>> headers,
        Stream body,
        int mostBytes,
        CancellationToken abort
    )
    {
        var request = new ServiceRequest(method, path, mostBytes);
        foreach ((string name, string value) in headers)
            request.Headers[name] = value;
        foreach (string cookie in request.Headers.GetValueOrDefault("Cookie", "").Split(';', StringSplitOptions.TrimEntries))
        {
            int end = cookie.IndexOf('=');
            if (end > 0)
                request.Cookies[cookie[..end]] = cookie[(end + 1)..];
        }
        if (!MediaTypeHeaderValue.TryParse(request.Headers.GetValueOrDefault("Content-Type"), out MediaTypeHeaderValue? type))
            return request;
        if (type.MediaType == "multipart/form-data")
            await request.ReadParts(HeaderUtilities.RemoveQuotes(type.Boundary).ToString(), body, abort);
        else if (type.MediaType == "application/x-www-form-urlencoded")
        {
            using var reader = new FormReader(body)
            {
                ValueCountLimit = RequestLimits.Fields,
                ValueLengthLimit = mostBytes / RequestLimits.Fields,
            };
            foreach (var field in await reader.ReadFormAsync(abort))
                request.Fields[field.Key] = field.Value.ToString();
        }
        return request;
    }

    private async Task ReadParts(string boundary, Stream body, CancellationToken abort)
    {
        var reader = new MultipartReader(boundary, body) { BodyLengthLimit = _bytesLeft };
        for (int count = 0; await reader.ReadNextSectionAsync(abort) is { } section; count++)
        {
            if (count == RequestLimits.Parts)
                throw new InvalidDataException("The request has too many parts");
            if (section.GetContentDispositionHeader() is not { } disposition)
                continue;
            string name = HeaderUtilities.RemoveQuotes(disposition.Name).ToString();
            using var content = new MemoryStream();
            await section.Body.CopyToAsync(content, abort);
            reader.BodyLengthLimit = _bytesLeft -= (int)content.Length;
            if (!disposition.IsFileDisposition())
                Fields[name] = Encoding.UTF8.GetString(content.ToArray());
            else
                Add(name, HeaderUtilities.RemoveQuotes(disposition.FileName).ToString(), content.ToArray());
        }
    }

    /// <summary>Adds a file, and decompresses it if necessary. Compressed parameters also come as a file, but are added to the fields.</summary>
    private void Add(string name, string fileName, byte[] content)
    {
        bool isCompressed = Cookies.TryGetValue(Server.Parameters.Compressed.Value, out string? mode);
        if (isCompressed)
        {
            content = Gzip.Decompress(content, _bytesLeft);
            _bytesLeft -= content.Length;
        }
        if (isCompressed && mode == "Fields")
            Fields[name] = Encoding.UTF8.GetString(content);
        else
            Files[name] = new PostedFile(fileName, content);
    }
}
