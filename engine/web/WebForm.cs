using System.Net.Http;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>The body of a posted form with text and binary fields.</summary>
public sealed class WebForm
{
    private readonly record struct BinaryField(string Name, byte[] Content, string FileName, string MimeType);

    private readonly List<KeyValuePair<string, string>> _texts = [];
    private readonly List<BinaryField> _binaries = [];
    private byte[]? _body;
    private string _contentType = "";

    public byte[] Body
    {
        get
        {
            Encode();
            return _body!;
        }
    }

    /// <summary>The headers to send with the body.</summary>
    public IReadOnlyDictionary<string, string> Headers
    {
        get
        {
            Encode();
            return new Dictionary<string, string> { ["Content-Type"] = _contentType };
        }
    }

    public void AddField(string name, string value)
    {
        _texts.Add(new(name, value));
        _body = null;
    }

    /// <summary>Adds binary data. Servers treat data without a file name as text, so there is always a name.</summary>
    public void AddBinary(string name, byte[] content, string? fileName = null, string? mimeType = null)
    {
        _binaries.Add(
            new(
                name,
                content,
                string.IsNullOrEmpty(fileName) ? name + ".dat" : fileName,
                string.IsNullOrEmpty(mimeType) ? "application/octet-stream" : mimeType
            )
        );
        _body = null;
    }

    private void Encode()
    {
        if (_body is not null)
            return;
        using HttpContent content = _binaries.Count == 0 ? new FormUrlEncodedContent(_texts) : ToMultipart();
        using var body = new MemoryStream();
        content.CopyTo(body, null, CancellationToken.None);
        _contentType = content.Headers.ContentType!.ToString();
        _body = body.ToArray();
    }

    private MultipartFormDataContent ToMultipart()
    {
        // Some servers don't support a quoted boundary.
        string boundary = Guid.NewGuid().ToString("N");
        var parts = new MultipartFormDataContent(boundary);
        parts.Headers.ContentType = MediaTypeHeaderValue.Parse($"multipart/form-data; boundary={boundary}");
        foreach ((string name, string value) in _texts)
            parts.Add(new StringContent(value), Quote(name));
        foreach (BinaryField field in _binaries)
        {
            var part = new ByteArrayContent(field.Content);
            part.Headers.TryAddWithoutValidation("Content-Type", field.MimeType);
            string place = $"form-data; name={Quote(field.Name)}; filename={Quote(field.FileName)}";
            part.Headers.TryAddWithoutValidation("Content-Disposition", place);
            parts.Add(part);
        }
        return parts;

        static string Quote(string text) => $"\"{text.Replace("\"", "%22").Replace("\r", "%0D").Replace("\n", "%0A")}\"";
    }
}
