/*
 * Sends the same requests to services called directly and through a web server, and expects equal
 * results. GameServices wraps the services in a handler that becomes WebTransfer.DefaultHandler;
 * requests to ServiceAddress.Root go to the services, others go on to the previous handler. That
 * handler is static state, so it is put back even if a check fails.
 */
using System.Net.Http;
using Network;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

public sealed class ServicesTests : NetTest
{
    /// <summary>The services give the same response whether they are called directly or over a web server.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ServicesRespondTheSameDirectlyAndOverAWebServer(bool overWebServer)
    {
        Services
            .Add("/broken", _ => throw new InvalidOperationException("a fault in a service"))
            .Add("/files", request =>
            {
                // The reply repeats the field, path, content and cookie of the request, so a value
                // damaged on the way in or out shows up in the checks.
                var file = new ReplyFile(request.Fields["file_name"], request.RemainingPath, 1, 2, request.Files["part"].Content);
                return ServiceReply.Files([file]) with { Cookies = new() { ["a"] = request.Cookies["b"] } };
            });
        HttpMessageHandler network = WebTransfer.DefaultHandler;
        using var services = new GameServices(Services, network, overWebServer);
        WebTransfer.DefaultHandler = services.Handler;
        try
        {
            // The path has a non-ASCII letter, a blank and a slash, and the data contains a line
            // break (13, 10), which multipart text also uses as a separator.
            TestRequest request = Request("/files/ü 1/2");
            request.BaseEndPoint = ServiceAddress.Root;
            request.AddField("file_name", "f");
            request.AddBinaryData("part", [0, 13, 10, 255]);
            request.SetCookie("b", "1");
            Finish(request);
            HttpPart part = Assert.Single(request.Response.MultiPartParser!.HttpParts);
            Assert.Equal("f", part.Filename);
            Assert.Equal("ü 1/2", part.Fileversion);
            Assert.Equal("1", request.Response.GetCookie("a"));
            Assert.Equal([0, 13, 10, 255], part.FileContent);

            // A service that throws gives 500, a path without a service gives 404.
            foreach ((string path, uint code) in (IEnumerable<(string, uint)>)[("/broken", 500), ("/nothing", 404)])
            {
                TestRequest failing = Request(path);
                failing.BaseEndPoint = ServiceAddress.Root;
                Assert.Equal(code, Finish(failing).Code);
                ExpectError($" : {code} : ");
            }
            ExpectError("a fault in a service");
            // Any other address still reaches the network.
            Assert.Equal(404u, Finish(Request("/nothing")).Code);
            ExpectError(" : 404 : ");
        }
        finally
        {
            WebTransfer.DefaultHandler = network;
        }
    }
}
