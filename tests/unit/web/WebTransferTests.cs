/*
 * Checks web transfers against handlers inside the process, a real local server, and files on
 * disk. A transfer is started by Get, Post or Head and moves forward while GameLoop.Step runs, so
 * Finish steps the loop until it is done. An answer with an error status is kept apart from a
 * network error, for which Status is 0 and Error holds a text without a leading number.
 */
using System.Net;
using System.Net.Http;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.Logging;

namespace Zorvik.Tests.Web;

public sealed class WebTransferTests : EngineTest
{
    /// <summary>
    /// This limit makes a transfer without an answer fail its test instead of blocking it forever.
    /// </summary>
    private const int MaxFrames = 600;

    /// <summary>Services inside the process, made from a function that turns requests into responses.</summary>
    private sealed class Services(Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> answer) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken abort) =>
            answer(request, abort);
    }

    private static WebTransfer Finish(WebTransfer transfer)
    {
        // A transfer must not be done right after its start, even if its address is invalid, so
        // callers can rely on the result arriving in a later frame.
        Assert.False(transfer.IsDone);
        for (int i = 0; i < MaxFrames && !transfer.IsDone; i++)
            GameLoop.Step();
        Assert.True(transfer.IsDone, "no answer");
        return transfer;
    }

    private sealed class Endless : MemoryStream
    {
        /// <summary>
        /// Claims to have filled the buffer at each read and so never signals the end of the stream
        /// with 0. A reader without a limit would never stop.
        /// </summary>
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken abort = default) => new(buffer.Length);
    }

    [Fact]
    public void ResponseLargerThanTheLimitIsAborted()
    {
        using var endless = new Services(
            static (_, _) => Task.FromResult(new HttpResponseMessage { Content = new StreamContent(new Endless()) })
        );
        WebTransfer transfer = Finish(WebTransfer.Get("http://endless", handler: endless, mostBytes: 1_000_000));
        // Passing the limit counts as a network error, and the bytes received so far are not
        // handed out.
        Assert.Equal((true, 0), (transfer.IsNetworkError, transfer.Bytes.Length));
    }

    [Fact]
    public void HeadRequestReturnsTheLengthOfADownload()
    {
        using var files = new Services(
            static (_, _) =>
                Task.FromResult(new HttpResponseMessage { Content = new ByteArrayContent([]) { Headers = { ContentLength = 1234 } } })
        );
        var length = new ContentLengthDownloadHandler();
        length.Read(Finish(WebTransfer.Head("http://files", handler: files)));
        Assert.Equal(1234, length.ContentLenght);
    }

    [Fact]
    public async Task FormsHeadersAndErrorsWorkWithARealServer()
    {
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system pick a free one. The actual address is known only after the
        // start, so root is read after StartAsync.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        await using WebApplication server = builder.Build();
        server.MapPost("/form", async (HttpRequest request) =>
        {
            IFormCollection form = await request.ReadFormAsync();
            // The part after the semicolon is cut off, because for multipart it contains a
            // boundary that the test can't predict.
            var said = new StringBuilder(request.ContentType!.Split(';')[0]);
            foreach (var field in form)
                said.Append($"|{field.Key}={field.Value}");
            foreach (IFormFile file in form.Files)
                said.Append($"|{file.Name}:{file.FileName}:{file.ContentType}:{file.Length}");
            return said.ToString();
        });
        server.MapGet("/cookies", (HttpRequest request, HttpResponse reply) =>
        {
            // The custom header must reach the caller. The real cookie must not be stored and sent
            // with the next request.
            reply.Headers["Set-Zorvik-Cookies"] = "a=1;b=2";
            reply.Headers.SetCookie = "session=1";
            return $"cookies: {request.Headers.Cookie}";
        });
        server.MapGet("/broken", () => Results.StatusCode(500));
        await server.StartAsync(TestContext.Current.CancellationToken);
        string root = server.Urls.Single();

        var form = new WebForm();
        form.AddField("Action", "Größe & more=1");
        // A form with only text fields is sent URL-encoded, and its special characters must
        // survive the round trip.
        Assert.Equal("application/x-www-form-urlencoded|Action=Größe & more=1", Finish(WebTransfer.Post(root + "/form", form)).Text);
        // Binary data turns the same form into multipart, with the earlier field still in it.
        // Without a name and a type, the file is called after its field with .dat added and gets
        // the general binary type.
        form.AddBinary("Parameters", [0, 255, 13, 10], null, null);
        // The quotes would end the file name early in the part's header, so they arrive as %22.
        form.AddBinary("file", new byte[200_000], "a \"b\".nfi", "image/png");
        WebTransfer post = Finish(WebTransfer.Post(root + "/form", form));
        Assert.Equal(
            "multipart/form-data|Action=Größe & more=1|Parameters:Parameters.dat:application/octet-stream:4"
                + "|file:a %22b%22.nfi:image/png:200000",
            post.Text
        );
        Assert.Equal(1f, post.UploadProgress);
        Assert.Equal(1f, post.DownloadProgress);
        Assert.Equal(200, post.Status);
        Assert.Equal("", post.Error);

        var cookies = new Dictionary<string, string> { ["Cookie"] = "x=1;y=2;" };
        Assert.Equal("cookies: x=1;y=2;", Finish(WebTransfer.Get(root + "/cookies", cookies)).Text);
        WebTransfer second = Finish(WebTransfer.Get(root + "/cookies"));
        // The first reply set a session cookie. The empty list shows that transfers don't share
        // cookies.
        Assert.Equal("cookies: ", second.Text);
        // Reply headers are found regardless of upper and lower case.
        Assert.Equal("a=1;b=2", second.ReplyHeaders["SET-ZORVIK-COOKIES"]);

        WebTransfer broken = Finish(WebTransfer.Get(root + "/broken"));
        Assert.Equal(500, broken.Status);
        Assert.Equal("500 Internal Server Error", broken.Error);
        // The server did answer, so a status of 500 is an error but not a network error.
        Assert.False(broken.IsNetworkError);
        WebTransfer head = Finish(WebTransfer.Head(root + "/cookies"));
        // The route accepts only GET, so the server rejects HEAD with 405.
        Assert.True(head.Status == 405 && head.Bytes.Length == 0);
    }

    /// <summary>
    /// The cases are an empty address, one without a scheme, one without a host, a scheme that
    /// isn't supported, and a port where no one listens.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("relative/path")]
    [InlineData("http://")]
    [InlineData("ftp://127.0.0.1/a")]
    [InlineData("http://127.0.0.1:1/nobody-listens")]
    public void UnreachableAddressIsANetworkError(string address)
    {
        WebTransfer transfer = Finish(WebTransfer.Get(address));
        Assert.True(transfer.IsNetworkError);
        Assert.Equal(0, transfer.Status);
        // Errors with a status start with its number, such as 500, so a network error must start
        // with something else.
        Assert.False(transfer.Error.Length == 0 || char.IsAsciiDigit(transfer.Error[0]), transfer.Error);
    }

    [Fact]
    public void LocalFileNamesMayContainSpecialCharacters()
    {
        // In a URL, % begins an escape and # a fragment. In a local path both must be taken
        // literally, with or without the file prefix.
        string path = Path.Combine(DataFolder, "50% of #1 ü.txt");
        File.WriteAllText(path, "héllo", Encoding.UTF8);
        foreach (string address in new[] { path, "file://" + path })
        {
            WebTransfer transfer = Finish(WebTransfer.Get(address));
            Assert.Equal("héllo", transfer.Text);
            Assert.Equal("", transfer.Error);
            // Encoding.UTF8 writes a byte order mark of 3 bytes, and the text takes 6 because é
            // needs two. The mark counts as downloaded but does not appear in Text.
            Assert.Equal(9L, transfer.DownloadedBytes);
        }
        // A missing file is reported in the same form as a missing page.
        Assert.Equal("404 Not Found", Finish(WebTransfer.Get("file://" + path + "x")).Error);
    }

    [Fact]
    public void TransferReportsProgressAndCanBeAborted()
    {
        // The gate starts closed, so the service holds back its answer until the test releases it.
        using var gate = new SemaphoreSlim(0);
        bool sawAbort = false;
        var services = new Services(
            async (request, abort) =>
            {
                try
                {
                    // Reading the whole body first lets the upload reach 1 while the answer is
                    // still waiting.
                    await request.Content!.ReadAsByteArrayAsync(abort);
                    await gate.WaitAsync(abort);
                }
                catch (OperationCanceledException)
                {
                    sawAbort = true;
                    // The exception is passed on, so that the request itself also ends as
                    // cancelled.
                    throw;
                }
                return new HttpResponseMessage(HttpStatusCode.OK) { Content = new StringContent("answer") };
            }
        );

        WebTransfer transfer = WebTransfer.Post("http://services/a", new byte[100], handler: services);
        Upload(transfer);
        Assert.False(transfer.IsDone);
        Assert.Equal(1f, transfer.UploadProgress);
        Assert.Equal(0f, transfer.DownloadProgress);
        // This lets a single answer through. The second request finds the gate closed again and
        // waits until it is aborted.
        gate.Release();
        Assert.Equal("answer", Finish(transfer).Text);

        WebTransfer aborted = WebTransfer.Post("http://services/a", new byte[100], handler: services);
        Upload(aborted);
        aborted.Abort();
        // Abort takes effect at once, without another step of the game loop.
        Assert.True(aborted.IsDone && aborted.IsNetworkError && aborted.Error.Length > 0);
        // The service may notice the abort on another thread, so the test waits up to 5 seconds
        // for it.
        Assert.True(SpinWait.SpinUntil(() => sawAbort, 5000));

        static void Upload(WebTransfer transfer)
        {
            for (int i = 0; i < MaxFrames && transfer.UploadProgress < 1f; i++)
                GameLoop.Step();
        }
    }

    [Fact]
    public void HeaderWithALineBreakIsNotSent()
    {
        bool wasSent = false;
        var services = new Services(
            (_, _) =>
            {
                wasSent = true;
                return Task.FromResult(new HttpResponseMessage());
            }
        );
        // The line break would turn one header into two. The transfer must fail before the service
        // is called, which wasSent proves.
        var headers = new Dictionary<string, string> { ["Cookie"] = "a=1\r\nX-Admin: 1" };
        Assert.True(Finish(WebTransfer.Get("http://services/", headers, services)).IsNetworkError);
        Assert.False(wasSent);
    }
}
