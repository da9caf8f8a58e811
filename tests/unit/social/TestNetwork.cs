using Social;

namespace Zorvik.Tests.Social;

/// <summary>A social network whose responses are set by the test.</summary>
internal sealed class TestNetwork : ISocialNetwork
{
    /// <summary>Responses by method and path, without the query. All other requests return an empty list.</summary>
    public Dictionary<string, string> Responses { get; } =
        new()
        {
            ["GET me/permissions"] =
                """{"data":[{"permission":"user_friends","status":"granted"},{"permission":"publish_actions","status":"granted"}]}""",
            ["GET /me"] = """{"id":"7","name":"Ada Stone"}""",
        };

    public List<string> Requests { get; } = [];
    public List<Publication> Posts { get; } = [];

    /// <summary>If set, responses wait here instead of being sent immediately.</summary>
    public Queue<Action>? PendingResponses { get; set; }

    /// <summary>The callback of a pending sign-in, whose result the test decides.</summary>
    public Action<NetworkResponse>? SigningIn { get; private set; }

    public string Name => "Podium";
    public string ObjectName { get; set; } = "";
    public string AppId { get; set; } = "";
    public bool IsAvailable { get; set; } = true;
    public bool IsSignedIn { get; set; }
    public IReadOnlyCollection<string> Permissions { get; set; } = [];

    /// <summary>Replaces the game's own network.</summary>
    public static TestNetwork Use()
    {
        var network = new TestNetwork();
        SocialManager.GetSocialAPI<FacebookAPI>()!.Network = network;
        return network;
    }

    public void Start(Action<NetworkResponse> callback) => callback(new NetworkResponse());

    public void SignIn(IReadOnlyList<string> permissions, Action<NetworkResponse> callback) => SigningIn = callback;

    public void SignOut() => IsSignedIn = false;

    public void Decide(bool isSignedIn)
    {
        IsSignedIn = isSignedIn;
        SigningIn!(isSignedIn ? new NetworkResponse() : NetworkResponse.Cancelled);
    }

    public void SendRequest(string method, string path, Action<NetworkResponse> callback, WebForm? form = null)
    {
        Requests.Add($"{method} {path}");
        JSONNode? data = JSONNode.Parse(Responses.GetValueOrDefault($"{method} {path.Split('?')[0]}", """{"data":[]}"""));
        string error = data?["error"]?["message"].AsText ?? "";
        Respond(() => callback(new NetworkResponse(data, error)));
    }

    public void ShowFeedDialog(Publication publication, Action<NetworkResponse> callback)
    {
        Posts.Add(publication);
        Respond(() => callback(new NetworkResponse()));
    }

    public void ShowRequestDialog(RequestParameters request, Action<NetworkResponse> callback) =>
        Respond(() => callback(new NetworkResponse(JSONNode.Parse("""{"request":"5","to":["8","9"]}"""))));

    public void ShowInviteDialog(FacebookAppInvite invite, Action<NetworkResponse> callback) =>
        Respond(() => callback(NetworkResponse.Cancelled));

    public void FindLaunchLink(Action<NetworkResponse> callback) => Respond(() => callback(new NetworkResponse()));

    public void ProveIdentity(Action<JSONClass?> callback) => Respond(() => callback(new JSONClass()));

    private void Respond(Action answer)
    {
        if (PendingResponses is { } pending)
            pending.Enqueue(answer);
        else
            answer();
    }
}
