using System.Net;
using System.Net.Http;
using System.Text;
using Headers = System.Collections.Generic.IReadOnlyDictionary<string, string>;

namespace Engine;

/// <summary>
/// One request and its reply, looked at frame by frame: what it shows changes only between frames. It never throws for a bad address, a
/// missing server or a refusal, and has no time-out: who waits too long aborts it.
/// </summary>
public sealed partial class WebTransfer : IWaitable
{
    /// <summary>No reply is longer, unless who asks says less: then it breaks off as a network error.</summary>
    public const int MaxBytes = 96 * 1024 * 1024;

    private static readonly Headers _noHeaders = new Dictionary<string, string>();

    private readonly CancellationTokenSource _abort = new();
    private readonly string _method;
    private readonly byte[]? _body;
    private readonly Headers _headers;
    private readonly HttpMessageHandler _handler;
    private readonly int _maxBytes;
    private string? _text;

    private WebTransfer(string method, string address, byte[]? body, Headers? headers, HttpMessageHandler? handler,
        int mostBytes = MaxBytes)
    {
        Address = address;
        _method = method;
        _body = body;
        _headers = headers ?? _noHeaders;
        _handler = handler ?? DefaultHandler;
        _maxBytes = mostBytes;
        Begin();
    }

    /// <summary>Carries transfers without a handler of their own: the network, until the program puts its services here.</summary>
    public static HttpMessageHandler DefaultHandler { get; set; } = CreateNetwork();

    public string Address { get; }
    public bool IsDone { get; private set; }

    /// <summary>The server answers when it has something to tell, which may take minutes: frames stepped by hand don't wait for it.</summary>
    public bool IsLongPoll { get; set; }

    /// <summary>Shares sent and received, 0 to 1. A reply of unknown length stays at 0 until it is whole.</summary>
    public float UploadProgress { get; private set; }
    public float DownloadProgress { get; private set; }
    public long DownloadedBytes { get; private set; }

    /// <summary>The server's status code; 0 when none came.</summary>
    public int Status { get; private set; }

    /// <summary>Why the transfer failed; empty when all went well. A refusal reads like "500 Internal Server Error", anything else is a sentence.</summary>
    public string Error { get; private set; } = "";

    /// <summary>No server answered: a bad address, no connection, a reply that broke off, or an abort.</summary>
    public bool IsNetworkError { get; private set; }

    /// <summary>The reply's headers, by their names in upper case.</summary>
    public Headers ReplyHeaders { get; private set; } = _noHeaders;

    public byte[] Bytes { get; private set; } = [];

    /// <summary>The reply as UTF-8.</summary>
    public string Text => _text ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Bytes.AsSpan(3) : Bytes);

    /// <summary>Fetches a web address or a local file: "file://" and the raw path, or the bare path.</summary>
    public static WebTransfer Get(string address, Headers? headers = null, HttpMessageHandler? handler = null,
        int mostBytes = MaxBytes) => new("GET", address, null, headers, handler, mostBytes);

    /// <summary>Asks for the headers only.</summary>
    public static WebTransfer Head(string address, Headers? headers = null, HttpMessageHandler? handler = null) =>
        new("HEAD", address, null, headers, handler);

    public static WebTransfer Post(string address, byte[] body, Headers? headers = null, HttpMessageHandler? handler = null,
        int mostBytes = MaxBytes) => new("POST", address, body, headers, handler, mostBytes);

    public static WebTransfer Post(string address, WebForm form, HttpMessageHandler? handler = null, int mostBytes = MaxBytes) =>
        new("POST", address, form.Body, form.Headers, handler, mostBytes);

    /// <summary>Ends the transfer at once, as a network error.</summary>
    public void Abort()
    {
        if (IsDone) return;
        _abort.Cancel();
        IsDone = IsNetworkError = true;
        Error = "The transfer was aborted";
    }

    /// <summary>The network as the game wants it: no cookies of its own, no time-out, replies as they are sent.</summary>
    public static HttpMessageHandler CreateNetwork() => new SocketsHttpHandler
    {
        UseCookies = false,
        AutomaticDecompression = DecompressionMethods.None,
        PooledConnectionLifetime = TimeSpan.FromMinutes(5),
    };
}
