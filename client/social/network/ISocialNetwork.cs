namespace Social;

/// <summary>
/// A social network outside of the game, as far as the game needs it. Answers come on the main thread, at once or later, once for each question.
/// </summary>
public interface ISocialNetwork
{
    /// <summary>For players to read.</summary>
    string Name { get; }

    /// <summary>The number under which the game is registered there.</summary>
    string AppId { get; }

    /// <summary>What the network makes for itself in the scene. Empty for one that needs nothing there.</summary>
    string ObjectName => "";

    /// <summary>It can be reached from this game. Who plays alone has none.</summary>
    bool IsAvailable { get; }

    /// <summary>Also from an earlier launch.</summary>
    bool IsSignedIn { get; }

    /// <summary>What the player has allowed the game there.</summary>
    IReadOnlyCollection<string> Permissions { get; }

    void Start(Action<NetworkResponse> callback);

    /// <summary>May ask the player who he is. Who wants to post for him asks for that in a way of its own, where the network has one.</summary>
    void SignIn(IReadOnlyList<string> permissions, Action<NetworkResponse> callback);

    void SignOut();

    /// <param name="method">GET, POST or DELETE.</param>
    /// <param name="path">With its query. Secrets have no place in it: the network knows by itself who asks.</param>
    void SendRequest(string method, string path, Action<NetworkResponse> callback, WebForm? form = null);

    // Its dialogs. What the player breaks off is cancelled.

    void ShowFeedDialog(Publication publication, Action<NetworkResponse> callback);
    void ShowRequestDialog(RequestParameters request, Action<NetworkResponse> callback);
    void ShowInviteDialog(FacebookAppInvite invite, Action<NetworkResponse> callback);

    /// <summary>The link that started the game, if one did.</summary>
    void FindLaunchLink(Action<NetworkResponse> callback);

    /// <summary>By what the game's own services find out who the player is there; none when he isn't signed in.</summary>
    void ProveIdentity(Action<JSONClass?> callback);
}

/// <summary>What a network says.</summary>
/// <param name="Data">The answer as JSON. With an error, what is known of it.</param>
/// <param name="Error">Empty when all went well.</param>
public sealed record NetworkResponse(JSONNode? Data = null, string Error = "")
{
    private const string Details = "error";

    public static NetworkResponse Cancelled { get; } = new(new JSONClass { ["cancelled"] = true });

    public bool IsCancelled => Error.Length == 0 && Data?["cancelled"].AsBool == true;

    public int ErrorCode => Error.Length == 0 ? 0 : Data?[Details]?["code"].AsInt ?? 0;
    public string ErrorMessage => Error.Length == 0 ? "" : Data?[Details]?["message"].AsText ?? "";

    /// <summary>For debugging. What gives access to an account stays out of it.</summary>
    public override string ToString() => LogSecrets.Mask(Data?.ToString() ?? "");
}
