using System.Net;
using System.Net.Http;
using System.Text;
using Headers = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Engine;

/// <summary>A web request and its response. Its properties change between frames. Callers must abort transfers that take too long.</summary>
public sealed partial class WebTransfer : IWaitable
{
    /// <summary>Default maximum length of a response in bytes. Longer responses fail as a network error.</summary>
    public const int MaxBytes = 96 * 1024 * 1024;

    private static readonly Headers _noHeaders = new Dictionary<string, string>();

    private readonly CancellationTokenSource _abort = new();
    private readonly string _method;
    private readonly byte[]? _body;
    private readonly Headers _headers;
    private readonly HttpMessageHandler _handler;
    private readonly int _maxBytes;
    private string? _text;

    private WebTransfer(
        string method,
        string address,
        byte[]? body,
        Headers? headers,
        HttpMessageHandler? handler,
        int mostBytes = MaxBytes
    )
    {
        Address = address;
        _method = method;
        _body = body;
        _headers = headers ?? _noHeaders;
        _handler = handler ?? DefaultHandler;
        _maxBytes = mostBytes;
        Begin();
    }

    /// <summary>Handles all transfers that are created without a handler. Uses the network until the game sets its own handler.</summary>
    public static HttpMessageHandler DefaultHandler { get; set; } = CreateNetwork();

    public string Address { get; }
    public bool IsDone { get; private set; }

    /// <summary>Whether the server only responds when it has news, which may take minutes.</summary>
    public bool IsLongPoll { get; set; }

    /// <summary>Progress from 0 to 1. If the length of the response is unknown, <see cref="DownloadProgress"/> stays 0 until the end.</summary>
    public float UploadProgress { get; private set; }
    public float DownloadProgress { get; private set; }
    public long DownloadedBytes { get; private set; }

    /// <summary>The server's status code; 0 if there was no response.</summary>
    public int Status { get; private set; }

    /// <summary>Why the transfer failed, for example "500 Internal Server Error"; empty on success.</summary>
    public string Error { get; private set; } = "";

    /// <summary>Whether the transfer ended without a complete response, for example after a failed connection.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The response's headers, with names in upper case.</summary>
    public Headers ReplyHeaders { get; private set; } = _noHeaders;

    public byte[] Bytes { get; private set; } = [];

    /// <summary>The response decoded as UTF-8.</summary>
    public string Text => _text ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);

    /// <summary>Requests a web address or a local file. A file's address is its path, with or without "file://".</summary>
    public static WebTransfer Get(string address, Headers? headers = null, HttpMessageHandler? handler = null, int mostBytes = MaxBytes) =>
        new("GET", address, null, headers, handler, mostBytes);

    /// <summary>Requests the headers only.</summary>
    public static WebTransfer Head(string address, Headers? headers = null, HttpMessageHandler? handler = null) =>
        new("HEAD", address, null, headers, handler);

    public static WebTransfer Post(
        string address,
        byte[] body,
        Headers? headers = null,
        HttpMessageHandler? handler = null,
        int mostBytes = MaxBytes
    ) => new("POST", address, body, headers, handler, mostBytes);

    public static WebTransfer Post(string address, WebForm form, HttpMessageHandler? handler = null, int mostBytes = MaxBytes) =>
        new("POST", address, form.Body, form.Headers, handler, mostBytes);

    /// <summary>Ends the transfer immediately, as a network error.</summary>
    public void Abort()
    {
        if (IsDone)
            return;
        _abort.Cancel();
        IsNetworkError = true;
        IsDone = true;
        Error = "The transfer was aborted";
    }

    /// <summary>Creates the default network handler: without cookies, timeout or decompression.</summary>
    public static HttpMessageHandler CreateNetwork() =>
        new SocketsHttpHandler
        {
            UseCookies = false,
            AutomaticDecompression = DecompressionMethods.None,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5),
        };
}
