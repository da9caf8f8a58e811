using System.Net;
using System.Net.Http;

namespace Zorvik.Servers;

/// <summary>Passes requests for one address to the services inside the game's own process. All other requests go to the network.</summary>
public sealed class InProcessHandler(ServiceHost host, Uri address, HttpMessageHandler network) : DelegatingHandler(network)
{
    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort)
    {
        if (request.RequestUri is not { } target || !address.IsBaseOf(target))
            return await base.SendAsync(request, abort);
        var headers = request
            .Headers.Concat(request.Content?.Headers ?? Enumerable.Empty<KeyValuePair<string, IEnumerable<string>>>())
            .Select(header => KeyValuePair.Create(header.Key, string.Join(", ", header.Value)));
        // Reading the body updates the caller's upload progress.
        using var body = new MemoryStream(request.Content is null ? [] : await request.Content.ReadAsByteArrayAsync(abort));
        ServiceReply reply = await host.HandleRequest(
            request.Method.Method,
            Uri.UnescapeDataString(target.AbsolutePath),
            headers,
            body,
            abort,
            isOwn: true
        );

        var message = new HttpResponseMessage((HttpStatusCode)reply.Status)
        {
            RequestMessage = request,
            Content =
                reply.File is { } file && request.Method != HttpMethod.Head
                    ? new StreamContent(File.OpenRead(file))
                    : new ByteArrayContent(reply.Body),
        };
        message.Content.Headers.ContentLength = reply.Length;
        message.Content.Headers.TryAddWithoutValidation("Content-Type", reply.ContentType);
        foreach ((string name, string value) in reply.Headers())
            message.Headers.TryAddWithoutValidation(name, value);
        return message;
    }
}
