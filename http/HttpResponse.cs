using System.Globalization;
using System.Text;

namespace Zorvik.Network;

/// <summary>The response to a request: its code, its cookies and its content, decompressed if necessary.</summary>
public class HttpResponse : HttpMessage
{
    private const uint Success = (uint)HttpStatus.OK;
    private const uint FirstFailure = 300;

    private bool _isCompressed;
    private byte[] _decompressedBytes = [];
    private string _decompressedText = "";

    /// <summary>A status of HTTP, of the server or of the client; see <see cref="HttpStatus"/>.</summary>
    public uint ErrorCode { get; private set; } = Success;
    public string ErrorMessage { get; private set; } = "";

    public Dictionary<string, string> Cookies { get; } = [];
    public bool IsMultiPart { get; private set; }
    public HttpMultipartParser? MultiPartParser { get; private set; }

    public string Content => _isCompressed ? _decompressedText : EngineHttpRequest?.Text ?? "";
    public byte[] BytesContent => _isCompressed ? _decompressedBytes : EngineHttpRequest?.Bytes ?? [];

    public bool IsSuccess() => ErrorCode < FirstFailure;

    public bool IsFailed() => ErrorCode >= FirstFailure;

    /// <summary>Returns whether the server took too long.</summary>
    public bool IsDisposed() => ErrorCode == (uint)HttpStatus.RequestTimeOut;

    public bool IsAborted() => ErrorCode == (uint)HttpStatus.Aborted;

    public bool HasCookie(string key) => Cookies.ContainsKey(key);

    public string GetCookie(string key) => Cookies[key];

    /// <summary>Returns the value of a cookie, or an empty text if the response has no such cookie.</summary>
    public string TryGetCookie(string key) => Cookies.GetValueOrDefault(key, "");

    public override void Restart()
    {
        base.Restart();
        SetError(Success, "");
        Cookies.Clear();
        MultiPartParser = null;
        _isCompressed = false;
        IsMultiPart = false;
        _decompressedBytes = [];
        _decompressedText = "";
    }

    /// <summary>Reads the result of a transfer. Throws if the response is invalid.</summary>
    public void ProcessResponse(HttpRequest request, WebTransfer transfer, HttpErrorHandler? errorHandler)
    {
        EngineHttpRequest = transfer;
        HttpBody = null;
        SetError(Success, "");
        Headers = new Dictionary<string, string>(transfer.ReplyHeaders);
        if (!transfer.IsDone)
        {
            const uint timeOut = (uint)HttpStatus.RequestTimeOut;
            SetError(timeOut, $"{request} : {errorHandler?.GetErrorMessageFromCode(timeOut)}");
            if (request.NetworkManager != null && request.NetworkManager.NetworkDebugMode)
                Logger.LogWarning(GetType().Name, "Last Request has reach time out.");
            return;
        }

        if (transfer.Error.Length > 0)
            ReadError(transfer.Error);
        if (Headers.TryGetValue(Server.ErrorCodeHeader, out string? code) && code.Length > 0)
        {
            uint number = uint.Parse(code, NumberStyles.None, CultureInfo.InvariantCulture);
            SetError(number, request.MessageOf(number));
        }
        ReadHeaders();
        if (IsMultiPart)
            MultiPartParser = new HttpMultipartParser(HttpBody ?? [], request.MaxResponseBytes);
        else
            HttpResponseDecompressor.DecompressResponse(request, this);
    }

    internal void SetError(uint code, string message)
    {
        ErrorCode = code;
        ErrorMessage = message;
    }

    internal void SetDecompressed(byte[] content)
    {
        _isCompressed = true;
        _decompressedBytes = content;
        _decompressedText = Encoding.UTF8.GetString(content);
    }

    /// <summary>
    /// Reads the code from an error such as "500 Internal Server Error". An error without a code becomes <see cref="HttpStatus.BadRequest"/>.
    /// </summary>
    private void ReadError(string error)
    {
        string[] words = error.Split(' ');
        if (uint.TryParse(words[0], NumberStyles.None, CultureInfo.InvariantCulture, out uint code))
            SetError(code, string.Concat(words.Skip(1).Select(word => word + " ")));
        else
            SetError((uint)HttpStatus.BadRequest, error);
    }

    private void ReadHeaders()
    {
        Cookies.Clear();
        IsMultiPart = false;
        foreach ((string name, string value) in Headers)
        {
            IsMultiPart |=
                name.Contains("content-type", StringComparison.OrdinalIgnoreCase)
                && value.Contains("multipart", StringComparison.OrdinalIgnoreCase);
            if (!name.Contains(Server.ZorvikCookiesHeader, StringComparison.Ordinal))
                continue;
            foreach (string cookie in value.Split(';', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] pieces = cookie.Split('=', StringSplitOptions.RemoveEmptyEntries);
                if (pieces.Length < 2)
                    throw new FormatException($"The response's cookie {pieces.FirstOrDefault()} has no value");
                Cookies.Add(pieces[0], pieces[1]);
            }
        }
    }
}
