namespace Social;

/// <summary>What the game needs from a social network. Each request calls its callback once, on the main thread and sometimes immediately.</summary>
public interface ISocialNetwork
{
    /// <summary>The name that players see.</summary>
    string Name { get; }

    /// <summary>The ID of the game's registration with the network.</summary>
    string AppId { get; }

    /// <summary>The name of the object that the network creates in the scene. Empty if there is none.</summary>
    string ObjectName => "";

    /// <summary>Whether the player can use the network.</summary>
    bool IsAvailable { get; }

    /// <summary>Whether the player is signed in. Also true after a sign-in in an earlier launch.</summary>
    bool IsSignedIn { get; }

    /// <summary>The permissions that the player has given the game.</summary>
    IReadOnlyCollection<string> Permissions { get; }

    void Start(Action<NetworkResponse> callback);

    /// <summary>Signs the player in, and requests permissions for the game. The network may show dialogs for both.</summary>
    void SignIn(IReadOnlyList<string> permissions, Action<NetworkResponse> callback);

    void SignOut();

    /// <param name="method">GET, POST or DELETE.</param>
    /// <param name="path">Includes the query. It must contain no secrets: the network identifies the player itself.</param>
    void SendRequest(string method, string path, Action<NetworkResponse> callback, WebForm? form = null);

    // The network's dialogs. The result is cancelled if the player closes one.

    void ShowFeedDialog(Publication publication, Action<NetworkResponse> callback);
    void ShowRequestDialog(RequestParameters request, Action<NetworkResponse> callback);
    void ShowInviteDialog(FacebookAppInvite invite, Action<NetworkResponse> callback);

    /// <summary>Gets the link that started the game, if there was one.</summary>
    void FindLaunchLink(Action<NetworkResponse> callback);

    /// <summary>
    /// Requests a proof of the player's identity on this network, for the game's own services. The callback gets null if there is none.
    /// </summary>
    void ProveIdentity(Action<JSONClass?> callback);
}

/// <summary>A response of a network.</summary>
/// <param name="Data">The response as JSON. After an error, it contains the details, if there are any.</param>
/// <param name="Error">Empty after a success.</param>
public sealed record NetworkResponse(JSONNode? Data = null, string Error = "")
{
    private const string Details = "error";

    public static NetworkResponse Cancelled { get; } = new(new JSONClass { ["cancelled"] = true });

    public bool IsCancelled => Error.Length == 0 && Data?["cancelled"].AsBool == true;

    public int ErrorCode => Error.Length == 0 ? 0 : Data?[Details]?["code"].AsInt ?? 0;
    public string ErrorMessage => Error.Length == 0 ? "" : Data?[Details]?["message"].AsText ?? "";

    /// <summary>Returns the data for the log. Secrets are masked.</summary>
    public override string ToString() => LogSecrets.Mask(Data?.ToString() ?? "");
}
