using System.Diagnostics;
using System.Net;
using System.Net.Http;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>The work of a transfer on worker threads.</summary>
public sealed partial class WebTransfer
{
    private const int PieceSize = 64 * 1024;
    private const string FilePrefix = "file://";

    private sealed record Outcome(int Status, string Error, bool IsNetworkError, IReadOnlyDictionary<string, string> Headers, byte[] Bytes);

    // The counters and the outcome are written by the worker thread and read between frames.
    private long _sent;
    private long _received;
    private long _expected;

    private volatile Outcome? _outcome;
    private readonly long _startTime = Stopwatch.GetTimestamp();

    private void Begin()
    {
        WebTransfers.Add(this);
        Task.Run(async () =>
        {
            try
            {
                _outcome = await Transfer(_abort.Token).ConfigureAwait(false);
            }
            catch (Exception error)
            {
                string cause = error is HttpRequestException { InnerException: { } inner } ? $" {inner.Message}" : "";
                _outcome = Failure(error.Message + cause);
            }
            WebTransfers.NotifyEnded();
        });
    }

    internal bool HasEnded => _outcome is not null;

    /// <summary>Seconds since the transfer started.</summary>
    internal double Age => Stopwatch.GetElapsedTime(_startTime).TotalSeconds;

    /// <summary>Updates the public properties from the worker's progress.</summary>
    internal void Report()
    {
        if (IsDone)
            return;
        DownloadedBytes = Interlocked.Read(ref _received);
        long expected = Interlocked.Read(ref _expected);
        DownloadProgress = expected > 0 ? Math.Min(1f, (float)DownloadedBytes / expected) : 0f;
        UploadProgress = _body is { Length: > 0 } ? (float)Interlocked.Read(ref _sent) / _body.Length : 0f;
        if (_outcome is not { } outcome)
            return;

        IsDone = true;
        (Status, Error, IsNetworkError, ReplyHeaders, Bytes) = outcome;
        if (!IsNetworkError)
        {
            DownloadProgress = 1f;
            UploadProgress = 1f;
        }
    }

    private static Outcome Failure(string reason) => new(0, reason, true, _noHeaders, []);

    private async Task<Outcome> Transfer(CancellationToken abort)
    {
        // Unlike a URL, a raw path may contain spaces, "#" and "%".
        string path = Address.StartsWith(FilePrefix, StringComparison.OrdinalIgnoreCase) ? Address[FilePrefix.Length..] : Address;
        if (Path.IsPathFullyQualified(path))
            return await ReadFile(path, abort).ConfigureAwait(false);
        if (!Uri.TryCreate(Address, UriKind.Absolute, out Uri? uri) || uri.Scheme is not ("http" or "https"))
            return Failure($"\"{Address}\" is no web address");

        using var request = new HttpRequestMessage(new HttpMethod(_method), uri);
        if (_body is not null)
            request.Content = new CountedContent(this, _body);
        foreach ((string name, string value) in _headers)
        {
            if (value.AsSpan().ContainsAny('\r', '\n'))
                return Failure($"The header {name} holds a line break");
            if (!request.Headers.TryAddWithoutValidation(name, value))
                request.Content?.Headers.TryAddWithoutValidation(name, value);
        }

        using var invoker = new HttpMessageInvoker(_handler, disposeHandler: false);
        using HttpResponseMessage reply = await invoker.SendAsync(request, abort).ConfigureAwait(false);
        int status = (int)reply.StatusCode;
        string error = status < 400 ? "" : $"{status} {reply.ReasonPhrase}";
        var headers = new Dictionary<string, string>();
        CopyHeaders(reply.Headers.NonValidated, headers);
        CopyHeaders(reply.Content.Headers.NonValidated, headers);

        using Stream content = await reply.Content.ReadAsStreamAsync(abort).ConfigureAwait(false);
        long length = reply.Content.Headers.ContentLength ?? 0;
        byte[] bytes = _method == "HEAD" ? [] : await Receive(content, length, abort).ConfigureAwait(false);
        return new Outcome(status, error, false, headers, bytes);
    }

    /// <summary>Copies the headers and merges repeated ones. Cookies are separated by semicolons, others by commas.</summary>
    private static void CopyHeaders(HttpHeadersNonValidated received, Dictionary<string, string> headers)
    {
        foreach (var (name, values) in received)
        {
            string key = name.ToUpperInvariant();
            headers[key] = string.Join(key.Contains("COOKIE") ? ";" : ", ", values);
        }
    }

    private async Task<Outcome> ReadFile(string path, CancellationToken abort)
    {
        if (!File.Exists(path))
            return new Outcome(404, "404 Not Found", false, _noHeaders, []);
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufferSize: 0, useAsync: true);
        return new Outcome(200, "", false, _noHeaders, await Receive(file, file.Length, abort).ConfigureAwait(false));
    }

    private async Task<byte[]> Receive(Stream source, long expected, CancellationToken abort)
    {
        Interlocked.Exchange(ref _expected, expected);
        // Don't trust the announced length: beyond 16 MB, allocate memory only as data arrives.
        using var whole = new MemoryStream((int)Math.Min(expected, 16 * 1024 * 1024));
        byte[] piece = new byte[PieceSize];
        int read;
        while ((read = await source.ReadAsync(piece, abort).ConfigureAwait(false)) > 0)
        {
            if (whole.Length + read > _maxBytes)
                throw new InvalidDataException($"The response is longer than {_maxBytes} bytes");
            whole.Write(piece, 0, read);
            Interlocked.Add(ref _received, read);
        }
        return whole.Length == whole.Capacity ? whole.GetBuffer() : whole.ToArray();
    }

    /// <summary>A request body that reports its progress while it is sent.</summary>
    private sealed class CountedContent(WebTransfer transfer, byte[] body) : HttpContent
    {
        protected override Task SerializeToStreamAsync(Stream stream, TransportContext? context) =>
            SerializeToStreamAsync(stream, context, CancellationToken.None);

        protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context, CancellationToken abort)
        {
            Interlocked.Exchange(ref transfer._sent, 0);
            for (int start = 0; start < body.Length; start += PieceSize)
            {
                int length = Math.Min(PieceSize, body.Length - start);
                await stream.WriteAsync(body.AsMemory(start, length), abort).ConfigureAwait(false);
                Interlocked.Add(ref transfer._sent, length);
            }
        }

        protected override bool TryComputeLength(out long length)
        {
            length = body.Length;
            return true;
        }
    }
}
