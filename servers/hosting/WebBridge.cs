using Microsoft.AspNetCore.Http;

namespace Zorvik.Servers;

/// <summary>Passes HTTP requests to the services, and writes their replies.</summary>
internal static class WebBridge
{
    public static async Task HandleRequest(ServiceHost host, HttpContext context)
    {
        HttpRequest request = context.Request;
        var headers = request.Headers.Select(header => KeyValuePair.Create(header.Key, header.Value.ToString()));
        ServiceReply reply = await host.HandleRequest(
            request.Method,
            request.Path.Value ?? "",
            headers,
            request.Body,
            context.RequestAborted,
            from: context.Connection.RemoteIpAddress
        );
        context.Response.StatusCode = reply.Status;
        context.Response.ContentType = reply.ContentType;
        context.Response.ContentLength = reply.Length;
        foreach ((string name, string value) in reply.Headers())
            context.Response.Headers[name] = value;
        if (HttpMethods.IsHead(request.Method))
            return;
        if (reply.File is { } file)
            await context.Response.SendFileAsync(file, context.RequestAborted);
        else
            await context.Response.Body.WriteAsync(reply.Body, context.RequestAborted);
    }
}
