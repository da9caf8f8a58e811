using System.Collections;
using System.Security.Cryptography;
using Database;
using MessageBoard;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;

namespace Social;

/// <summary>A social network for the players of one host, in which all members are friends. Members sign in with a code, on any computer.</summary>
public sealed class Club : ISocialNetwork
{
    private const string CodeKey = "ClubCode";
    private const string MemberKey = "ClubMember";

    /// <summary>The maximum number of simultaneous requests. Pictures of many friends are requested at once.</summary>
    private const int MaxConcurrentRequests = 8;

    /// <summary>How long to wait for a response, in seconds of real time. The host responds late to a wrong code.</summary>
    private const double ResponseTimeout = 8.0;

    private string _token = "";
    private int _pendingRequests;

    /// <summary>False if the last request couldn't check the player's membership, for example because the host didn't respond.</summary>
    private bool _isMembershipKnown = true;

    /// <summary>The invitation for other players. If it is null, other players can't join and there is no club.</summary>
    public static ServerInvitation? Invitation { get; set; }

    /// <summary>Whether the player has joined another player's game.</summary>
    public static bool IsGuest => Invitation is not null && !ServiceAddress.IsOwn;

    /// <summary>Returns whether another player is connected to this host. Null for guests.</summary>
    public static Func<bool>? GuestTest { get; set; }

    public static bool HasGuests => GuestTest?.Invoke() == true;

    /// <summary>The command that an invited player types.</summary>
    public static string InvitationLine => $"./play --join {Invitation}";

    /// <summary>The member's code, in groups of four characters. Empty if there is none.</summary>
    public static string Code => string.Join('-', (KeyStore.Get(CodeKey) ?? "").Chunk(4).Select(static part => new string(part)));

    public string Name => LocalizationTools.GetText("CLUB_NAME");

    /// <summary>The game's ID on the network. Without a club, this is the ID for tests.</summary>
    public string AppId => IsAvailable ? FacebookAPI.ProductionAppId : FacebookAPI.TestAppId;
    public bool IsAvailable => Invitation is not null;
    public bool IsSignedIn => KeyStore.Get(CodeKey) is not null && StoredPrefsHelper.TryGetBool(MemberKey, out bool isMember) && isMember;

    /// <summary>The permissions that the player has given the game. Members have given all of them.</summary>
    public IReadOnlyCollection<string> Permissions { get; } =
    [FacebookAPI.FriendsPermission, FacebookAPI.UserLikesPermission, FacebookAPI.PublishPermission];

    public void Start(Action<NetworkResponse> callback) => callback(new NetworkResponse());

    public void SignIn(IReadOnlyList<string> permissions, Action<NetworkResponse> callback)
    {
        if (Scenes.FindComponent<ClubWindow>(includeInactive: true) is { } window)
            window.Open(Code, Enter, callback);
        else
            callback(new NetworkResponse(Error: "The club's window is missing"));
    }

    /// <summary>Ends the membership. The code stays on this machine, so that the player can return.</summary>
    public static void Leave() => StoredPrefsHelper.SetBool(MemberKey, false);

    /// <summary>Signs the player out and ends the membership. If the connection was lost, the player stays a member.</summary>
    public void SignOut()
    {
        if (_isMembershipKnown && (GSManager.TryGetInstance is null or { IsConnected: true }))
            Leave();
        _token = "";
    }

    public void SendRequest(string method, string path, Action<NetworkResponse> callback, WebForm? form = null) =>
        RoutineManager.Start(SendWithToken(method, path, callback));

    /// <summary>Reports an error, because the club has no page to post on.</summary>
    public void ShowFeedDialog(Publication publication, Action<NetworkResponse> callback) =>
        callback(new NetworkResponse(Error: "The club has no posts"));

    public void ShowRequestDialog(RequestParameters request, Action<NetworkResponse> callback) =>
        callback(new NetworkResponse(Error: "The club has no requests"));

    /// <summary>Copies the invitation to the clipboard, so that the player can send it to others.</summary>
    public void ShowInviteDialog(FacebookAppInvite invite, Action<NetworkResponse> callback)
    {
        Clipboard.Text = InvitationLine;
        ConfirmDialogData? dialog = ConfirmDialogManager.TryGetInstance?.QueueDialog(
            "CLUB_INVITATION",
            null,
            removeCloseButton: false,
            removeDefaultButton: false,
            shouldCloseMessageBoardAfterClick: true
        );
        if (dialog is not null)
        {
            dialog.AddReplacementString(DialogTextPart.Body, "%%line%%", InvitationLine);
            dialog.AddReplacementString(DialogTextPart.Body, "%%duel%%", LocalizationTools.GetText("FRIENDS_DUEL"));
        }
        callback(new NetworkResponse());
    }

    public void FindLaunchLink(Action<NetworkResponse> callback) => callback(new NetworkResponse());

    public void ProveIdentity(Action<JSONClass?> callback) =>
        SendRequest("GET", "me", answer =>
            callback(answer.Error.Length > 0 || _token.Length == 0 ? null : new JSONClass { [ClubProtocol.Token] = _token })
        );

    private static string Session => GSManager.TryGetInstance?.Session ?? "";

    private static string MakeCode() => RandomNumberGenerator.GetString(ClubProtocol.CodeCharacters, ClubProtocol.CodeLength);

    /// <summary>Signs the player in as a new or an existing member. Stores the code if that succeeds.</summary>
    /// <param name="code">The code that the player has typed, or null for a new member.</param>
    private void Enter(string? code, Action<NetworkResponse> callback)
    {
        string used = code is null ? MakeCode() : ClubProtocol.Clean(code);
        RoutineManager.Start(SignIn(used, isNew: code is null, OnAnswer));

        void OnAnswer(NetworkResponse answer)
        {
            if (answer.Error.Length == 0)
            {
                KeyStore.Set(CodeKey, used);
                StoredPrefsHelper.SetBool(MemberKey, true);
                StoredPrefsHelper.Save();
            }
            callback(answer);
        }
    }

    private IEnumerator SendWithToken(string method, string path, Action<NetworkResponse> callback)
    {
        while (_pendingRequests >= MaxConcurrentRequests)
            yield return null;
        _pendingRequests++;
        var answer = new NetworkResponse(Error: "The player has no code");
        // After a restart of the services, the token is invalid. Sign in again and repeat the request.
        for (int tries = 0; tries < 2 && IsSignedIn; tries++)
        {
            if (_token.Length == 0)
                yield return SignIn(KeyStore.Get(CodeKey)!, isNew: false, signedIn => answer = signedIn);
            if (_token.Length == 0)
                break;
            var form = new WebForm();
            form.AddField(ClubProtocol.Method, method);
            form.AddField(ClubProtocol.RequestPath, path);
            form.AddField(ClubProtocol.Token, _token);
            yield return Send(form, response => answer = response);
            if (answer.ErrorCode != ClubProtocol.Unknown)
                break;
            _token = "";
        }
        _pendingRequests--;
        callback(answer);
    }

    private IEnumerator SignIn(string code, bool isNew, Action<NetworkResponse> callback)
    {
        // After a lost connection, wait until the player is signed in again.
        double end = Clock.RealTimeExact + ResponseTimeout;
        while (Session.Length == 0 && Clock.RealTimeExact < end)
            yield return null;
        var form = new WebForm();
        form.AddField(ClubProtocol.Code, code);
        form.AddField(ClubProtocol.Session, Session);
        form.AddField(
            ClubProtocol.Name,
            KivoPlayerProfile.Current is { } player && NicknameManager.TryGetInstance is { } names ? names.RetrieveProfileName(player) : ""
        );
        if (isNew)
            form.AddField(ClubProtocol.IsNew, "true");
        if (CreateHelmetImage() is { Length: > 0 and <= ClubProtocol.MaxPictureBytes } picture)
            form.AddBinary(ClubProtocol.Picture, picture);
        yield return Send(form, answer =>
        {
            _token = answer.Data?[ClubProtocol.Token].AsText ?? "";
            callback(answer);
        });
    }

    private IEnumerator Send(WebForm form, Action<NetworkResponse> callback)
    {
        WebTransfer transfer = WebTransfer.Post($"{ServiceAddress.Root}{ClubProtocol.Path}", form, mostBytes: MaxResponseSizes.Default);
        double end = Clock.RealTimeExact + ResponseTimeout;
        while (!transfer.IsDone)
        {
            if (Clock.RealTimeExact >= end)
                transfer.Abort();
            yield return null;
        }
        JSONNode? data = transfer.Error.Length == 0 ? JSONNode.Parse(transfer.Text) : null;
        string error =
            transfer.Error.Length > 0 ? transfer.Error
            : data is null ? "The response is invalid"
            : data[ClubProtocol.Error]?[ClubProtocol.ErrorMessage].AsText ?? "";
        var answer = new NetworkResponse(data, error);
        _isMembershipKnown = data is not null && answer.ErrorCode != ClubProtocol.NoAccount;
        callback(answer);
    }

    /// <summary>Returns an image of the player's helmet, which is the member's picture.</summary>
    private static byte[] CreateHelmetImage()
    {
        if (
            KivoPlayerProfile.Current is not { } player
            || DatabaseManager.TryGetInstance?.GetCatalog<KivoDataCatalog>()?.GetKivoHelmet(player.Helmet) is not { } helmet
            || ResourceManager.TryGetInstance?.GetResource<Sprite>(helmet.SpritePath ?? "") is not { } sprite
        )
            return [];
        int left = (int)sprite.Rect.X;
        int bottom = (int)sprite.Rect.Y;
        int width = (int)sprite.Rect.Width;
        int height = (int)sprite.Rect.Height;
        Color32[] sheet = sprite.Texture.GetPixels32();
        int sheetWidth = sprite.Texture.Width;
        var pixels = new Color32[width * height];
        for (int y = 0; y < height; y++)
            sheet.AsSpan((bottom + y) * sheetWidth + left, width).CopyTo(pixels.AsSpan(y * width));
        var picture = new Texture(width, height);
        picture.SetPixels(pixels);
        ResourceManager.TryGetInstance?.DisposeResource(sprite);
        return picture.EncodePng();
    }
}
