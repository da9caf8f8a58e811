using Social;

namespace Zorvik.Tests.Social;

/// <summary>A social network that says what a test wants.</summary>
internal sealed class TestNetwork : ISocialNetwork
{
    /// <summary>By method and path, without the query. What isn't here is an empty list.</summary>
    public Dictionary<string, string> Answers { get; } = new()
    {
        ["GET me/permissions"] = """{"data":[{"permission":"user_friends","status":"granted"},{"permission":"publish_actions","status":"granted"}]}""",
        ["GET /me"] = """{"id":"7","name":"Ada Stone"}""",
    };

    public List<string> Questions { get; } = [];
    public List<Publication> Posts { get; } = [];

    /// <summary>Answers wait here instead of coming at once.</summary>
    public Queue<Action>? Held { get; set; }

    /// <summary>Who signs in waits until the test has decided.</summary>
    public Action<NetworkAnswer>? SigningIn { get; private set; }

    public string Name => "Podium";
    public string ObjectName { get; set; } = "";
    public string AppId { get; set; } = "";
    public bool IsAvailable { get; set; } = true;
    public bool IsSignedIn { get; set; }
    public IReadOnlyCollection<string> Permissions { get; set; } = [];

    /// <summary>Takes the place of the game's own.</summary>
    public static TestNetwork Use()
    {
        var network = new TestNetwork();
        SocialManager.GetSocialAPI<FacebookAPI>()!.Network = network;
        return network;
    }

    public void Start(Action<NetworkAnswer> callback) => callback(new NetworkAnswer());
    public void SignIn(IReadOnlyList<string> permissions, Action<NetworkAnswer> callback) => SigningIn = callback;
    public void SignOut() => IsSignedIn = false;

    public void Decide(bool isSignedIn)
    {
        IsSignedIn = isSignedIn;
        SigningIn!(isSignedIn ? new NetworkAnswer() : NetworkAnswer.Cancelled);
    }

    public void Ask(string method, string path, Action<NetworkAnswer> callback, WebForm? form = null)
    {
        Questions.Add($"{method} {path}");
        JSONNode? data = JSONNode.Parse(Answers.GetValueOrDefault($"{method} {path.Split('?')[0]}", """{"data":[]}"""));
        string error = data?["error"]?["message"].AsText ?? "";
        Answer(() => callback(new NetworkAnswer(data, error)));
    }

    public void ShowFeedDialog(Publication publication, Action<NetworkAnswer> callback)
    {
        Posts.Add(publication);
        Answer(() => callback(new NetworkAnswer()));
    }

    public void ShowRequestDialog(RequestParameters request, Action<NetworkAnswer> callback) =>
        Answer(() => callback(new NetworkAnswer(JSONNode.Parse("""{"request":"5","to":["8","9"]}"""))));

    public void ShowInviteDialog(FacebookAppInvite invite, Action<NetworkAnswer> callback) => Answer(() => callback(NetworkAnswer.Cancelled));
    public void FindLaunchLink(Action<NetworkAnswer> callback) => Answer(() => callback(new NetworkAnswer()));
    public void ProveIdentity(Action<JSONClass?> callback) => Answer(() => callback(new JSONClass()));

    private void Answer(Action answer)
    {
        if (Held is { } held) held.Enqueue(answer);
        else answer();
    }
}
