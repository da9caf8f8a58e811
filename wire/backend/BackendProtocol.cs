namespace Zorvik.Network;

/// <summary>How the game and its backend talk: each request and each answer is a JSON object with these members.</summary>
public static class BackendProtocol
{
    public const string Path = "/backend";

    /// <summary>Waits until the backend has something to say, then answers a list of messages. They stay until the next question.</summary>
    public const string MessagesPath = Path + "/messages";

    /// <summary>The form field that holds the request.</summary>
    public const string Field = "request";

    // What is asked.
    public const string Kind = "kind";
    public const string Hello = "hello";
    public const string Authentication = "authentication";
    public const string Registration = "registration";
    public const string Event = "event";
    public const string Download = "download";
    public const string SocialDisconnection = "socialDisconnection";
    public const string NameChange = "nameChange";

    /// <summary>Who is ahead on a board, which its short code names.</summary>
    public const string Leaderboard = "leaderboard";
    public const string Session = "session";

    /// <summary>The name under which a push-messaging service knows the player's device.</summary>
    public const string PushRegistration = "pushRegistration", DeviceOS = "deviceOS", PushId = "pushId";

    /// <summary>The same in all tries of one request: what was done for it already is answered again, not done again.</summary>
    public const string RequestId = "requestId";

    /// <summary>With a sign-in: the running game, and which of its sign-ins this is. One that comes late, over a line of before, ends no later one.</summary>
    public const string Game = "game", Turn = "turn";
    public const string UserName = "userName";
    public const string Password = "password";

    /// <summary>With a registration: this device had another login, which can't be read any more.</summary>
    public const string HasLostLogin = "hasLostLogin";
    public const string EventKey = "eventKey";
    public const string Attributes = "attributes";

    /// <summary>The name of something to download.</summary>
    public const string ShortCode = "shortCode";

    public const string DisplayName = "displayName";

    // So many rows of a board: about the player, at its head and at its foot.
    public const string EntryCount = "entryCount";
    public const string IncludeFirst = "includeFirst";
    public const string IncludeLast = "includeLast";

    /// <summary>A social network, by two letters.</summary>
    public const string SystemId = "systemId";

    // What is answered. An answer with errors is a refusal.
    public const string ScriptData = "scriptData";
    public const string Errors = "error";
    public const string UserId = "userId";
    public const string NewPlayer = "newPlayer";

    /// <summary>Where the download lies.</summary>
    public const string Url = "url";

    // A message. The next question names the number of the last one that has arrived.
    public const string Number = "number";
    public const string ExtensionCode = "extensionCode";
    public const string Data = "data";

    /// <summary>The code of a message: the same account has signed in elsewhere.</summary>
    public const string SessionTerminated = "sessionTerminated";

    /// <summary>The code of a message: what the services know of the player had to be restored.</summary>
    public const string Restored = "restored";

    /// <summary>The code of a message: the game was killed in a duel, and that has cost so many cups.</summary>
    public const string DuelLeft = "duelLeft";

    /// <summary>The code of a message: whoever holds the services closes his game. It counts at that moment only, and is never kept.</summary>
    public const string HostClosing = "hostLeaves";

    /// <summary>The error of whoever has to sign in first.</summary>
    public const string NotAuthorized = "NOTAUTHORIZED";

    // Errors of accounts, by member.
    public const string Details = "DETAILS";
    public const string Unrecognised = "UNRECOGNISED";
    public const string Locked = "LOCKED";
    public const string Banned = "BANNED";

    /// <summary>An account from an older server has lost something that doesn't exist any more. The player is signed in all the same.</summary>
    public const string VirtualGoodNotFound = "VirtualGoodNotFound";
    public const string UserNameError = "USERNAME";
    public const string Taken = "TAKEN";
}
