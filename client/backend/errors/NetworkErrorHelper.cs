using static Zorvik.Network.NetworkError;

namespace Zorvik.Network;

/// <summary>Defines how each network error is shown, and its weight.</summary>
public static partial class NetworkErrorHelper
{
    private const string UnknownErrorDialog = "NETWORKERROR_UNKNOWNERROR";

    private record struct Entry(
        string Dialog,
        NetworkErrorWeight Weight = NetworkErrorWeight.Heavy,
        bool Reconnects = false,
        bool HidesMessage = false
    );

    private static readonly Dictionary<NetworkErrorType, Entry> _entries = new()
    {
        [NetworkErrorType.Connection] = new("NETWORKERROR_CONNECTION"),
        [NetworkErrorType.Inactivity] = new("NETWORKERROR_INACTIVITY"),
        [NetworkErrorType.ReturnFromBackTask] = new("NETWORKERROR_RETURNFROMBACKTASK", Reconnects: true),
        [NetworkErrorType.LightServerError] = new(
            "NETWORKERROR_LIGHTSERVERERROR",
            NetworkErrorWeight.Light,
            Reconnects: true,
            HidesMessage: true
        ),
        [NetworkErrorType.HeavyServerError] = new("NETWORKERROR_HEAVYSERVERERROR", HidesMessage: true),
        [NetworkErrorType.NewClientVersionOnServer] = new("NETWORKERROR_NEWVERSION"),
        [NetworkErrorType.ObseletHardware] = new("NETWORKERROR_OBSOLETEHARDWARE"),
        [NetworkErrorType.ServerMaintenance] = new("NETWORKERROR_SERVERMAINTENANCE"),
        [NetworkErrorType.ServerDown] = new("NETWORKERROR_SERVERDOWN"),
        [NetworkErrorType.ServerUpdate] = new("NETWORKERROR_SERVERUPDATE"),
        [NetworkErrorType.DatabaseCorrupt] = new("NETWORKERROR_DATABASECORRUPTED"),
        [NetworkErrorType.PurchaseError] = new("NETWORKERROR_PURCHASEERROR"),
        [NetworkErrorType.CodeExceptionError] = new("NETWORKERROR_CODEEXCEPTIONERROR"),
        [NetworkErrorType.LoginMigration] = new("NETWORKERROR_LOGINMIGRATIONERROR"),
        [NetworkErrorType.GamepadConnect] = new(""),
        [NetworkErrorType.AccountAlreadyInUsed] = new("NETWORKERROR_ALREADYLOGGED"),
        [NetworkErrorType.AccountDeactivated] = new("NETWORKERROR_ACCOUNTDEACTIVATED"),
        [NetworkErrorType.MultiplayerConnectionError] = new("SWITCH_LEAGUE_CONNECTION"),
        [NetworkErrorType.MultiplayerAccountError] = new("SWITCH_LEAGUE_ACCOUNT_CONNECTION"),
        [NetworkErrorType.MultiplayerNetworkError] = new(
            "NETWORKERROR_MULTIPLAYERSERVERERROR",
            NetworkErrorWeight.Light,
            HidesMessage: true
        ),
        [NetworkErrorType.MultiplayerServerMaintenance] = new("NETWORKERROR_MULTIPLAYERSERVERMAINTENANCE"),
        [NetworkErrorType.MultiplayerServerDown] = new("NETWORKERROR_MULTIPLAYERSERVERDOWN"),
        [NetworkErrorType.MultiplayerServerUpdate] = new("NETWORKERROR_MULTIPLAYERSERVERUPDATE"),
        [NetworkErrorType.AuthenticationError] = new("NETWORKERROR_AUTHENTICATION"),
        [NetworkErrorType.UpdatedNFIsRetrievalError] = new("NETWORKERROR_UPDATEDNFISRETRIEVAL"),
        [NetworkErrorType.NFIDownloadError] = new("NETWORKERROR_NFIDOWNLOAD"),
        [NetworkErrorType.SocialConnectError] = new("NETWORKERROR_SOCIALCONNECTION"),
        [NetworkErrorType.SocialDisonnectError] = new("NETWORKERROR_SOCIALDISCONNECTION", NetworkErrorWeight.Light),
        [NetworkErrorType.DuplicateTransaction] = new("NETWORKERROR_PURCHASEERROR", NetworkErrorWeight.Light),
        [NetworkErrorType.ProgressionUpdateError] = new("NETWORKERROR_PROGRESSUPDATE"),
        [NetworkErrorType.TutorialProgressionUpdateError] = new("NETWORKERROR_TUTORIALUPDATE"),
        [NetworkErrorType.PlayerProfileFetchingError] = new("NETWORKERROR_PLAYERPROFILEFETCHING"),
        [NetworkErrorType.AdViewingError] = new("NETWORKERROR_ADVIEWING", NetworkErrorWeight.Light),
        [NetworkErrorType.MatchmakingError] = new("NETWORKERROR_MATCHMAKINGERROR", NetworkErrorWeight.Light),
        [NetworkErrorType.DuelLoadingError] = new("NETWORKERROR_MATCHLOADINGERROR"),
        [NetworkErrorType.RealTimeConnectionError] = new("NETWORKERROR_REALTIMECONNECTION"),
        [NetworkErrorType.MatchmakingBackgroundError] = new("NETWORKERROR_MATCHMAKINGBACKGROUND", NetworkErrorWeight.Light),
        [NetworkErrorType.HostLeft] = new("NETWORKERROR_HOSTLEFT"),
    };

    /// <summary>Completes an error according to its type: the dialog, the weight, and whether the game reconnects immediately.</summary>
    public static void GetErrorMessage(NetworkError error)
    {
        Entry entry = _entries.GetValueOrDefault(error.Type, new Entry(UnknownErrorDialog));
        error.DialogUID = entry.Dialog;
        error.ErrorWeight = entry.Weight;
        error.AutoReconnection = entry.Reconnects;
        if (error.Type == NetworkErrorType.Connection && global::Social.Club.IsGuest)
            error.DialogUID = "NETWORKERROR_HOSTAWAY";
        if (entry.HidesMessage)
            error.NetworkErrorMessage = "";
    }
}
