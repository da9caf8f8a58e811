/*
 * Exercises the HTTP client's request queue: order, time limits, retries, broken responses,
 * refusals, error dialogs, aborts and cancellation. Each test adds handlers to a local server,
 * performs requests and steps the game until they finish, since the queue only advances with the
 * game's frames. Handlers run on other threads and write the calls they receive to a shared list,
 * which is compared with what should have been sent. Many tests end with one more ordinary
 * request, because a failure must not leave the queue stuck.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using Network;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

public sealed class HttpClientTests : NetTest
{
    private readonly List<string> _arrivals = [];

    private ServiceReply Note(ServiceRequest request)
    {
        // Handlers may run on several server threads at once, and a list does not support
        // concurrent additions.
        lock (_arrivals)
            _arrivals.Add($"{request.Method} {request.Path}");
        return ServiceReply.Text("ok");
    }

    [Fact]
    public void RequestsAreSentOneByOneInOrder()
    {
        int open = 0;
        int mostOpen = 0;
        Services.Add("/", async (request, abort) =>
        {
            mostOpen = Math.Max(mostOpen, Interlocked.Increment(ref open));
            // The first request is much slower than the second. If both were sent together, more
            // than one would be open and "/quick" would be noted first, as the note is only made
            // after the delay.
            await Task.Delay(request.Path == "/slow" ? 100 : 1, abort);
            Interlocked.Decrement(ref open);
            return Note(request);
        });
        bool isLast = false;
        TestRequest late = Request("/late", TimeSpan.FromSeconds(0.5));
        TestRequest behind = Request("/behind");
        foreach (TestRequest request in new[] { Request("/slow"), Request("/quick"), late, behind })
            request.Perform();
        // Looks at the delayed request at the very moment this one completes, when it must already
        // be done.
        behind.Completed = _ => isLast = late.State == HttpRequestState.Done;
        // Perform only queues a request. No frame has passed yet, so all four are still waiting.
        Assert.Equal((true, 4), (Client.HasRequestsRunning(), Client.WaitingRequests.Count));
        StepUntil(() => behind.Completions > 0);

        // The delayed request holds back those behind it.
        Assert.True(isLast && Clock.RealTime >= 0.5f);
        Assert.Equal(["GET /slow", "GET /quick", "GET /late", "GET /behind"], _arrivals);
        Assert.Equal(1, mostOpen);
        Assert.Equal(4u, Client.HttpStats.TotalRequestCount);
        Assert.Equal(4u, Client.HttpStats.SuccessRequestCount);
        StepFrames(1);
        Assert.Equal((false, 1f), (Client.HasRequestsRunning(), Client.Progress));
    }

    [Fact]
    public void TimedOutRequestIsRetriedUpToTheLimit()
    {
        Services.Add("/", async (request, abort) =>
        {
            Note(request);
            await Task.Delay(Timeout.Infinite, abort);
            return ServiceReply.Text("never");
        });
        // Two retries make three tries: 3 * 0.3 s for the time limits plus 2 * 0.2 s for the
        // pauses is 1.3 s, the lower limit checked below.
        Manager.RequestTimeOutShort = 0.3f;
        Manager.RequestRetryCount = 2;
        Manager.TimeBetweenRequestRetriesInSeconds = 0.2f;
        TestRequest request = Finish(Request("/stalls"));
        ExpectError($"{request} : 408 : {request} : Unknown Error");
        Assert.Equal(408u, request.Code);
        Assert.Equal(HttpRequestState.Error, request.State);
        // The listener hears only of the final outcome, not of each try, while the statistics
        // below hold one entry per try.
        Assert.Equal(1, request.Completions);
        Assert.Equal(3, Client.GetIndividualStats().Count);
        // A busy machine may give up a request before the server has received it.
        Assert.InRange(_arrivals.Count, 1, 3);
        Assert.InRange(Clock.RealTime, 1.3f, 1.6f);

        // In offline mode the request is not retried, so it adds a single entry: 3 + 1 = 4.
        Client.AllowOfflineMode = true;
        Finish(Request("/stalls"));
        ExpectError("408");
        Assert.Equal(4, Client.GetIndividualStats().Count);
    }

    [Fact]
    public void RetryAfterATimeoutCanSucceed()
    {
        int count = 0;
        Services.Add("/", async (_, abort) =>
        {
            // Only the first call stalls. The counter is raised atomically, since a retry can
            // arrive while the stalled call is still ending.
            if (Interlocked.Increment(ref count) == 1)
                await Task.Delay(Timeout.Infinite, abort);
            return ServiceReply.Text("second try");
        });
        // On a busy machine, the second try may also time out. The test allows more tries.
        Manager.RequestTimeOutShort = 0.2f;
        Manager.RequestRetryCount = 10;
        TestRequest request = Finish(Request());
        Assert.True(count > 1);
        Assert.Equal(200u, request.Code);
        Assert.Equal(HttpRequestState.Done, request.State);
        Assert.Equal("second try", request.Response.Content);
    }

    /// <summary>Every request ends with a code, even if the server's response is invalid.</summary>
    [Theory]
    [InlineData("HTTP/1.1 500 Internal Server Error\r\nContent-Length: 0\r\n\r\n", 500u, "Internal Server Error ")]
    [InlineData("HTTP/1.1 200 OK\r\nX-Error-Code: 10026\r\nContent-Length: 0\r\n\r\n", 10026u, "Unknown Error")]
    [InlineData("HTTP/1.1 200 OK\r\nX-Error-Code: many\r\nContent-Length: 0\r\n\r\n", 600u, "Unknown Error")]
    [InlineData("HTTP/1.1 200 OK\r\nSet-Zorvik-Cookies: a=1;b\r\nContent-Length: 0\r\n\r\n", 600u, "Unknown Error")]
    [InlineData("HTTP/1.1 200 OK\r\nSet-Zorvik-Cookies: a=1\r\nSet-Zorvik-Cookies: a=2\r\nContent-Length: 0\r\n\r\n", 600u, null)]
    [InlineData("HTTP/1.1 200 OK\r\nSet-Zorvik-Cookies: compressed=All\r\nContent-Length: 4\r\n\r\nabcd", 600u, "Unknown Error")]
    [InlineData("HTTP/1.1 200 OK\r\nContent-Length: 400\r\n\r\ncut o", 400u, null)]
    [InlineData(
        "HTTP/1.1 200 OK\r\nContent-Type: multipart/form-data; boundary=b\r\nContent-Length: 109\r\n\r\n"
            + "--b\r\nContent-Disposition: form-data; file_name=\"a\"; compressed=\"odd\"\r\n"
            + "Content-Type: application/octet-stream\r\n1",
        600u,
        null
    )]
    [InlineData("what?\r\n\r\n", 400u, null)]
    [InlineData("", 400u, null)]
    public void InvalidResponseEndsWithAnErrorCode(string answer, uint code, string? message)
    {
        // A bare socket can send answers that a real web server would refuse to produce. Port 0
        // lets the system choose a free port.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Task.Run(async () =>
        {
            // A client may repeat a call by itself if there was no response.
            while (true)
            {
                using TcpClient caller = await server.AcceptTcpClientAsync();
                // Reads just the start of the request before answering. The connection closes at
                // the end of each round, which is what cuts the body short when the promised
                // length is 400.
                await caller.GetStream().ReadExactlyAsync(new byte[10]);
                await caller.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer));
            }
        });
        Services.Add("/", Note);
        TestRequest request = Request();
        // The endpoint prints as address and port, so only this request goes to the socket.
        // "/next" below uses the normal server again.
        request.BaseEndPoint = $"http://{server.LocalEndpoint}/";
        Finish(request);
        ExpectError($"{request} : {code} : ");
        if (code == 600)
            ExpectError("received an unreadable response");
        Assert.Equal((code, HttpRequestState.Error), (request.Code, request.State));
        if (message is not null)
            Assert.Equal(message, request.Response.ErrorMessage);
        Assert.Equal(200u, Finish(Request("/next")).Code);
    }

    [Fact]
    public void ThrowingListenerDoesNotBlockTheQueue()
    {
        Services.Add("/", Note);
        TestRequest request = Request("/1");
        // The server answers properly, but the listener's exception turns the request into a
        // failed one with code 600.
        request.Completed = _ => throw new InvalidOperationException("clumsy");
        Finish(request);
        ExpectError("clumsy");
        Assert.Equal((600u, HttpRequestState.Error), (request.Code, request.State));

        // A named local function is needed so that the same listener can be removed again. If it
        // stayed, the later requests would fail as well.
        void Started() => throw new InvalidOperationException("no start");
        Client.OnRequestStart += Started;
        Assert.Equal(600u, Finish(Request("/2")).Code);
        ExpectError("no start");
        Client.OnRequestStart -= Started;

        TestRequest refused = Request("/3");
        // An emitter that throws has the same effect as one that says no: code 10033.
        refused.RequestEmitter = new Emitter(() => throw new InvalidOperationException("no answer"));
        Assert.Equal(10033u, Finish(refused).Code);
        ExpectError("no answer");
        Assert.Equal(200u, Finish(Request("/4")).Code);
    }

    [Fact]
    public void RefusedRequestIsNeverSent()
    {
        Services.Add("/", Note);
        TestRequest unwanted = Request("/a");
        unwanted.RequestEmitter = new Emitter(() => false);
        Finish(unwanted);
        Assert.Equal((10033u, HttpRequestState.Error), (unwanted.Code, unwanted.State));
        Assert.Equal($"{unwanted} : Unknown Error", unwanted.Response.ErrorMessage);
        // The refusal comes before sending, so the request does not even enter the statistics.
        Assert.Equal(0u, Client.HttpStats.TotalRequestCount);

        // Requests of unknown kinds, local files and unencrypted addresses are refused.
        var plain = new HttpRequest(HttpTimeOut.Short) { HttpClient = Client, Url = Root };
        plain.Perform();
        StepUntil(() => plain.State == HttpRequestState.Error);
        Assert.Equal(400u, plain.Response.ErrorCode);
        ExpectError("QuorHttpClient cannot handle this kind of request HttpRequest");
        ExpectError("is not valid, we cannot continue.");

        // Plain http is accepted for the loopback address, as InvalidResponseEndsWithAnErrorCode
        // shows, but not for this host.
        foreach (string address in new[] { "file:///etc/passwd", "http://example.com/Users" })
        {
            TestRequest unsafeRequest = Request();
            unsafeRequest.BaseEndPoint = address;
            // These addresses are rejected within Perform itself. It returns false and the
            // listener has been called once, without a frame passing.
            Assert.False(unsafeRequest.Perform());
            Assert.Equal((400u, 1), (unsafeRequest.Code, unsafeRequest.Completions));
            ExpectError("is not encrypted");
        }
        Assert.Empty(_arrivals);
    }

    [Fact]
    public void FailedRequestBlocksTheQueueUntilTheDialogRetriesIt()
    {
        int count = 0;
        // The first two calls fail and the third succeeds. This handler makes no note, so the
        // arrivals list shows only "/next".
        Services.Add("/fails", request => new ServiceReply([], Status: ++count < 3 ? 503 : 200)).Add("/", Note);
        var handler = new Dialog();
        Client.ConnectErrorHandler(handler);
        // The second handler is rejected with an error, and the first one stays in charge.
        Client.ConnectErrorHandler(new Dialog());
        ExpectError("Only one request error handler allowed.");
        var wentWell = new List<bool>();
        Client.OnRequestComplete += wentWell.Add;
        Client.OnRequestComplete += wentWell.Add;

        TestRequest failing = Request("/fails");
        TestRequest next = Request("/next");
        failing.Perform();
        next.Perform();
        StepUntil(() => handler.Shown == 1);
        // Gives the queue time to go wrong: in these frames neither the listener may be called nor
        // "/next" be sent.
        StepFrames(10);
        Assert.Equal(0, failing.Completions);
        Assert.Empty(_arrivals);
        Assert.Equal(failing, Client.PendingRequest);
        ExpectError(" : 503 : ");

        Client.RestartPendingRequest();
        StepUntil(() => handler.Shown == 2);
        ExpectError(" : 503 : ");
        Client.RestartPendingRequest();
        StepUntil(() => next.Completions > 0);
        Assert.Equal((1, 200u), (failing.Completions, failing.Code));
        Assert.Equal([false, false, true, true], wentWell);

        // Nothing is held any more. The client first complains that it is not paused, and only
        // when paused that there is no request to restart.
        Client.RestartPendingRequest();
        ExpectError("The engine must be paused to restart a pending request.");
        Client.PauseEngine(true);
        Client.RestartPendingRequest();
        ExpectError("There is no pending request to restart.");
        // Without this the queue would stay paused and the next request would never be sent.
        Client.PauseEngine(false);

        // Makes "/fails" answer with 503 again. The dialog's own count goes on, so its next
        // display is the third.
        count = 0;
        TestRequest given = Request("/fails");
        given.Perform();
        StepUntil(() => handler.Shown == 3);
        ExpectError(" : 503 : ");
        // Giving up, unlike restarting, ends the request: its listener is called once with the
        // error, and the queue moves on.
        Client.TerminatePendingRequest();
        Assert.Equal(1, given.Completions);
        Assert.Equal(HttpRequestState.Error, given.State);
        Assert.Null(Client.PendingRequest);
        Assert.Equal(200u, Finish(Request("/next")).Code);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AbortedRequestLeavesTheQueueImmediately(bool isHeld)
    {
        bool hasCome = false;
        bool sawAbort = false;
        Services
            .Add("/fails", _ => new ServiceReply([], Status: 503))
            .Add("/", Note)
            .Add("/stalls", async (_, abort) =>
            {
                hasCome = true;
                try
                {
                    await Task.Delay(Timeout.Infinite, abort);
                }
                finally
                {
                    // Reached when the client drops the connection, which cancels the endless
                    // delay.
                    sawAbort = true;
                }
                return ServiceReply.Text("");
            });
        var handler = new Dialog();
        Client.ConnectErrorHandler(handler);
        // Covers both places where a request can be aborted: held by the dialog after a failure,
        // or still waiting for the server.
        TestRequest request = Request(isHeld ? "/fails" : "/stalls");
        TestRequest waiting = Request("/waits");
        TestRequest next = Request("/next");
        request.Perform();
        waiting.Perform();
        next.Perform();
        if (isHeld)
            StepUntil(() => handler.Shown == 1);
        else
            StepUntil(() => hasCome);
        if (isHeld)
            ExpectError(" : 503 : ");
        request.Abort();
        waiting.Abort();
        StepUntil(() => next.Completions > 0);
        // Aborted requests end without calling their listeners.
        Assert.Equal(0, request.Completions + waiting.Completions);
        Assert.Equal(HttpRequestState.Aborted, request.State);
        // Aborting a running request is not an error, so the dialog appears only for the 503 that
        // came before.
        Assert.Equal(isHeld ? 1 : 0, handler.Shown);
        Assert.Equal(["GET /next"], _arrivals);
        // The server notices the lost connection on another thread and some time later, hence the
        // wait of up to five seconds.
        Assert.True(isHeld || SpinWait.SpinUntil(() => sawAbort, 5000));
    }

    [Fact]
    public void RequestsAddedWhileTheQueueIsCancelledAreSent()
    {
        Services.Add("/", Note);
        TestRequest again = Request("/again");
        TestRequest[] waiting = [Request("/1"), Request("/2")];
        foreach (TestRequest request in waiting)
        {
            // Adds a request from within the cancellation, which must not be swept away with those
            // being cancelled.
            request.Completed = _ => again.Perform();
            request.Perform();
        }
        // Leaves only the first request to perform "/again", so that it is queued once.
        waiting[1].Completed = null;
        // No frame has passed since Perform, so neither request has reached the server.
        Client._EndWaitingRequestsWithError();
        Assert.All(waiting, ended => Assert.Equal((10023u, 1, HttpRequestState.Error), (ended.Code, ended.Completions, ended.State)));
        StepUntil(() => again.Completions > 0);
        Assert.Equal(["GET /again"], _arrivals);
    }

    /// <summary>
    /// Takes a function rather than a fixed value, so a test can also make the answer throw.
    /// </summary>
    private sealed class Emitter(Func<bool> answer) : IHttpRequestEmitter
    {
        public bool CanPerformRequest(HttpRequest request) => answer();
    }

    /// <summary>Holds every failed request, like the game's error dialog.</summary>
    private sealed class Dialog : IHttpRequestErrorHandler
    {
        public int Shown { get; private set; }

        public void OnRequestError(HttpRequest request) => Shown++;

        /// <summary>
        /// Not ending the request while pausing the engine is what keeps it pending. The queue then
        /// stands still until the test restarts, terminates or aborts it.
        /// </summary>
        public bool TerminateOnError(HttpRequest request) => false;

        public bool PauseEngineOnError(HttpRequest request) => true;
    }
}
