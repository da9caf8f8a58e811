namespace Zorvik.Network;

/// <summary>The protocol between the game and its backend. Requests and responses are JSON.</summary>
public static class BackendProtocol
{
    public const string Path = "/backend";

    /// <summary>
    /// The request for messages. If there are none, the backend waits for the next one, and returns an empty list after a while. Messages stay stored
    /// until the game's next request confirms them.
    /// </summary>
    public const string MessagesPath = Path + "/messages";

    /// <summary>The form field that holds the request.</summary>
    public const string Field = "request";

    // Requests.
    public const string Kind = "kind";
    public const string Hello = "hello";
    public const string Authentication = "authentication";
    public const string Registration = "registration";
    public const string Event = "event";
    public const string Download = "download";
    public const string SocialDisconnection = "socialDisconnection";
    public const string NameChange = "nameChange";

    /// <summary>The request for a leaderboard, which is identified by its short code.</summary>
    public const string Leaderboard = "leaderboard";
    public const string Session = "session";

    // The request that registers the device for push messages, and its fields.
    public const string PushRegistration = "pushRegistration";
    public const string DeviceOS = "deviceOS";
    public const string PushId = "pushId";

    /// <summary>The ID of a request. A repeated request keeps its ID, so that the server makes the changes only once.</summary>
    public const string RequestId = "requestId";

    // In a sign-in: the ID of the running game, and the number of the sign-in. The number prevents a delayed sign-in from ending a newer session.
    public const string Game = "game";
    public const string Turn = "turn";

    public const string UserName = "userName";
    public const string Password = "password";

    /// <summary>In a registration: this device had another login, which can no longer be read.</summary>
    public const string HasLostLogin = "hasLostLogin";
    public const string EventKey = "eventKey";
    public const string Attributes = "attributes";

    /// <summary>The ID of a download, or the name of a leaderboard.</summary>
    public const string ShortCode = "shortCode";

    public const string DisplayName = "displayName";

    // Numbers of rows of a leaderboard: around the player, at the top and at the bottom.
    public const string EntryCount = "entryCount";
    public const string IncludeFirst = "includeFirst";
    public const string IncludeLast = "includeLast";

    /// <summary>A social network, identified by two letters.</summary>
    public const string SystemId = "systemId";

    // Responses.
    public const string ScriptData = "scriptData";
    public const string Errors = "error";
    public const string UserId = "userId";
    public const string NewPlayer = "newPlayer";

    /// <summary>The address of the download.</summary>
    public const string Url = "url";

    // A message. The next request contains the number of the last message that has arrived.
    public const string Number = "number";
    public const string ExtensionCode = "extensionCode";
    public const string Data = "data";

    /// <summary>The code of a message: the same account has signed in elsewhere.</summary>
    public const string SessionTerminated = "sessionTerminated";

    /// <summary>The code of a message: the player's data had to be restored.</summary>
    public const string Restored = "restored";

    /// <summary>The code of a message: the player dropped out of a duel and lost cups.</summary>
    public const string DuelLeft = "duelLeft";

    /// <summary>The code of a message: the host is closing the game. This message is never stored.</summary>
    public const string HostClosing = "hostLeaves";

    /// <summary>The error for players who have to sign in first.</summary>
    public const string NotAuthorized = "NOTAUTHORIZED";

    // The member for errors of a sign-in, and its values.
    public const string Details = "DETAILS";
    public const string Unrecognised = "UNRECOGNISED";
    public const string Locked = "LOCKED";
    public const string Banned = "BANNED";

    /// <summary>The error for an account with an item that no longer exists. The player is signed in anyway.</summary>
    public const string VirtualGoodNotFound = "VirtualGoodNotFound";
    public const string UserNameError = "USERNAME";
    public const string Taken = "TAKEN";
}
