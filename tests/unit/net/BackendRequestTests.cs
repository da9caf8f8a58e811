using Network;
using Zorvik.Common.Player;
using Zorvik.Kivo.Customization;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Tests.Net;

public sealed class BackendRequestTests : NetTest
{
    private readonly GSManager _backend;
    private readonly ScriptedLink _link = new();
    private readonly List<string> _received = [];

    public BackendRequestTests()
    {
        Manager.RequestRetryCount = 2;
        Manager.RequestTimeOutShort = 0.5f;
        Manager.TimeBetweenRequestRetriesInSeconds = 0.1f;
        _backend = new SceneObject("Backend").AddComponent<GSManager>();
        _backend.Link = _link;
        _backend.StartBackend(new BackendServerSettings());
    }

    /// <summary>The game may send a request several times. The caller gets one result, and the player sees at most one error.</summary>
    [Theory]
    [InlineData("good", 1, "success")]
    [InlineData("lost error good", 3, "success")]
    [InlineData("unreadable throws good", 3, "success")]
    [InlineData("silent good", 2, "success")]
    [InlineData("silent forbidden", 2, "refused")]
    [InlineData("forbidden", 1, "refused")]
    [InlineData(BackendProtocol.EventKey, 1, "refused")]
    [InlineData("error error error", 3, "failure", "error shown")]
    [InlineData("error error silent", 3, "failure", "error shown")]
    [InlineData("good, then the caller throws", 1, "success")]
    public void RetriedRequestReportsOneResult(string answers, int tries, params string[] ends)
    {
        _link.Responses = new Queue<string>(answers.Split(' '));
        _backend.AddRequest(new Question(_received) { CallerThrows = answers.EndsWith("caller throws", StringComparison.Ordinal) });
        StepUntil(() => _received.Count >= ends.Length);
        StepFrames(60);
        Assert.Equal(ends, _received);
        Assert.Equal(tries, _link.Requests.Count);
        Assert.Single(_link.Requests.Select(static request => request[BackendProtocol.RequestId].AsText).Distinct());
        ClearErrors();
    }

    [Fact]
    public void RequestWaitsForTheReconnection()
    {
        _link.Responses = new Queue<string>(["break", "good"]);
        _backend.AddRequest(new Question(_received));
        StepFrames(120);
        Assert.Empty(_received);
        _backend.Reboot(clearRequestPool: false);
        StepUntil(() => _received.Count > 0);
        Assert.Equal(["success"], _received);
        ClearErrors();
    }

    /// <summary>After a failed request, the next requests either fail too or wait until the queue resumes.</summary>
    [Theory]
    [InlineData(true, "failure", "error shown", "failure")]
    [InlineData(false, "failure", "error shown")]
    public void FailedRequestPausesOrFailsTheNextRequests(bool dropsOthers, params string[] ends)
    {
        _link.Responses = new Queue<string>(["error", "error", "error", "good"]);
        _backend.AddRequest(new Question(_received) { DropsOthers = dropsOthers });
        _backend.AddRequest(new Question(_received));
        StepFrames(120);
        Assert.Equal(ends, _received);
        _backend.PauseRequestsExecuter(false);
        StepFrames(10);
        Assert.Equal(dropsOthers ? ends : [.. ends, "success"], _received);
        ClearErrors();
    }

    /// <summary>An exception while an error is shown doesn't block the next requests.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ExceptionWhileShowingAnErrorDoesNotBlockTheQueue(bool isSilent)
    {
        _link.Responses = new Queue<string>(["error", "error", "error", "good"]);
        _backend.AddRequest(new Question(_received) { IsSilent = isSilent, ShowingThrows = true });
        _backend.AddRequest(new Question(_received));
        StepUntil(() => _received.Contains("success"));
        ClearErrors();
    }

    /// <summary>A silent request that fails doesn't block the next requests.</summary>
    [Fact]
    public void FailedSilentRequestDoesNotBlockTheNextRequests()
    {
        _link.Responses = new Queue<string>(["error", "error", "error", "good"]);
        _backend.AddRequest(new Question(_received) { IsSilent = true });
        _backend.AddRequest(new Question(_received));
        StepUntil(() => _received.Contains("success"));
        ClearErrors();
    }

    /// <summary>The customisation changes again while the previous change is still being sent. The new change must not be lost.</summary>
    [Fact]
    public void CustomizationChangedDuringAnUploadStaysDirty()
    {
        _link.Responses = new Queue<string>(["lost", "good"]);
        var looks = new KivoPlayerCustomizationProfile();
        bool isStored = false;
        _backend.AddRequest(new GSUpdateCustomizationRequest(looks, success => isStored = success));
        StepUntil(() => _link.Requests.Count == 1);
        looks._SetDirty();
        StepUntil(() => isStored);
        Assert.True(looks.IsDirty());
        ClearErrors();
    }

    [Theory]
    [InlineData(BackendProtocol.Banned, SigninState.FailSigned)]
    [InlineData(BackendProtocol.Locked, SigninState.FailSigned)]
    [InlineData("anything else", SigninState.FailSigned)]
    [InlineData("lost", SigninState.FailSigned)]
    [InlineData("silent", SigninState.FailSigned)]
    [InlineData("VirtualGoodNotFound", SigninState.Signed)]
    public void SignInFailsOnEveryErrorExceptAMissingVirtualGood(string answer, SigninState state)
    {
        _backend._connectionTimeout = 0.5f;
        _link.Responses = new Queue<string>([answer]);
        var player = new KivoPlayerProfile { AuthLogin = "driver" };
        _backend.AddRequest(new GSAuthenticateRequest(player, "", ""));
        StepFrames(60);
        Assert.Equal(state, player._State);
        Assert.Equal("driver", _link.Requests[0][BackendProtocol.Password].AsText);
        Assert.DoesNotContain(Errors, static error => error.Contains("An exception"));
        ClearErrors();
    }

    private sealed class Question(List<string> heard) : IGSRequest
    {
        public bool DropsOthers { get; init; }
        public bool CallerThrows { get; init; }
        public bool IsSilent { get; init; }
        public bool ShowingThrows { get; init; }
        public override HttpTimeOut Timeout => HttpTimeOut.Short;
        public override bool FailsSilently => IsSilent;
        protected override IReadOnlyCollection<string> RejectionKeys => ["forbidden"];

        public override bool HandleError()
        {
            heard.Add("error shown");
            if (ShowingThrows)
                throw new InvalidOperationException("no window");
            return DropsOthers;
        }

        protected override void SendRequest() => SendEvent("TEST");

        protected override bool Read(JSONNode data) =>
            data["kind"].AsText != "throws" ? data["kind"].AsText == "good" : throw new InvalidOperationException("unexpected");

        protected override void OnSuccess(JSONNode response)
        {
            heard.Add("success");
            if (CallerThrows)
                throw new InvalidOperationException("the caller's own");
        }

        protected override void OnFailure(JSONNode? response) => heard.Add(IsRejected ? "refused" : "failure");
    }

    /// <summary>
    /// Sends the responses that the test has set. The response "silent" means that the request is answered only after the next one was sent.
    /// </summary>
    private sealed class ScriptedLink : IRequestLink
    {
        private Action<JSONNode?>? _pendingResponse;

        public event Action<bool>? AvailabilityChanged;
        public event Action<string, JSONNode>? MessageReceived
        {
            add { }
            remove { }
        }

        public Queue<string> Responses { get; set; } = [];
        public List<JSONClass> Requests { get; } = [];
        public bool IsAuthenticated => true;

        public void Connect(string address) => AvailabilityChanged?.Invoke(true);

        public void Reconnect() => AvailabilityChanged?.Invoke(true);

        public void Disconnect() { }

        public void Send(JSONClass request, Action<JSONNode?> onAnswer)
        {
            // Ignore the reports of exceptions, which the game also sends to the backend.
            if (request[BackendProtocol.EventKey].AsText == Keys.Debug.UploadRequestExceptionEventKey.Value)
                return;
            Requests.Add(request);
            Action<JSONNode?>? late = _pendingResponse;
            _pendingResponse = null;
            string kind = Responses.TryDequeue(out string? next) ? next.TrimEnd(',') : "good";
            RoutineManager.Start(Answer());

            System.Collections.IEnumerator Answer()
            {
                yield return null;
                late?.Invoke(Good("good"));
                if (kind == "silent")
                {
                    _pendingResponse = onAnswer;
                }
                else
                {
                    onAnswer(
                        kind switch
                        {
                            "lost" or "break" => null,
                            "error" or "forbidden" or BackendProtocol.EventKey => new JSONClass
                            {
                                [BackendProtocol.Errors] = new JSONClass { [kind] = true },
                            },
                            _ when request[BackendProtocol.Kind].AsText == BackendProtocol.Authentication => new JSONClass
                            {
                                [BackendProtocol.Errors] = new JSONClass
                                {
                                    [kind == BackendProtocol.VirtualGoodNotFound ? kind : BackendProtocol.Details] = kind,
                                },
                            },
                            _ => Good(kind),
                        }
                    );
                }
                if (kind == "break")
                    AvailabilityChanged?.Invoke(false);
            }
        }

        private static JSONClass Good(string kind) => new() { [BackendProtocol.ScriptData] = new JSONClass { ["kind"] = kind } };
    }
}
