namespace Social;

/// <summary>
/// An external social network, as far as the game needs it. Callbacks are called on the main thread, immediately or later, once for each request.
/// </summary>
public interface ISocialNetwork
{
    /// <summary>The name that players see.</summary>
    string Name { get; }

    /// <summary>The ID of the game's registration with the network.</summary>
    string AppId { get; }

    /// <summary>The name of the object that the network creates in the scene. Empty if it needs none.</summary>
    string ObjectName => "";

    /// <summary>
    /// Whether the player can use the network. The <see cref="Club"/>, for example, is only available if other players can join the game.
    /// </summary>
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
    /// Gets the data with which the game's own services can verify the player's identity on this network. The callback gets null if the player isn't
    /// signed in or if the request fails.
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

    /// <summary>Returns the data as text for debugging. Everything that gives access to an account is masked.</summary>
    public override string ToString() => LogSecrets.Mask(Data?.ToString() ?? "");
}
