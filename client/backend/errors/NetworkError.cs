namespace Zorvik.Network;

/// <summary>An error between the game and its servers, and how it is shown to the player.</summary>
public sealed class NetworkError
{
    public enum NetworkErrorWeight
    {
        None = 0,

        /// <summary>The game waits while the connection is restored.</summary>
        Light = 1,

        /// <summary>The game restarts.</summary>
        Heavy = 2,
    }

    public enum NetworkErrorType
    {
        None = 0,
        Connection = 1,
        Inactivity = 2,
        ReturnFromBackTask = 3,
        LightServerError = 4,
        HeavyServerError = 5,
        NewClientVersionOnServer = 6,
        ObseletHardware = 7,
        ServerMaintenance = 8,
        ServerDown = 9,
        ServerUpdate = 10,
        DatabaseCorrupt = 11,
        PurchaseError = 12,
        CodeExceptionError = 13,
        LoginMigration = 14,
        GamepadConnect = 15,
        AccountAlreadyInUsed = 16,
        AccountDeactivated = 17,
        MultiplayerConnectionError = 18,
        MultiplayerAccountError = 19,
        MultiplayerNetworkError = 20,
        MultiplayerServerMaintenance = 21,
        MultiplayerServerDown = 22,
        MultiplayerServerUpdate = 23,
        AuthenticationError = 50,
        UpdatedNFIsRetrievalError = 51,
        NFIDownloadError = 52,
        SocialConnectError = 53,
        SocialDisonnectError = 54,
        DuplicateTransaction = 55,
        ProgressionUpdateError = 75,
        TutorialProgressionUpdateError = 76,
        PlayerProfileFetchingError = 100,
        AdViewingError = 150,
        MatchmakingError = 200,
        DuelLoadingError = 201,
        RealTimeConnectionError = 202,
        MatchmakingBackgroundError = 210,

        /// <summary>The host has closed the game. The host is the player whose device runs the backend.</summary>
        HostLeft = 220,
    }

    public NetworkErrorType Type { get; set; }

    /// <summary>Details for the dialog's body.</summary>
    public string NetworkErrorMessage { get; set; } = "";

    public string DialogUID { get; set; } = "";

    /// <summary>Whether the game reconnects immediately, without asking the player.</summary>
    public bool AutoReconnection { get; set; }
    public NetworkErrorWeight ErrorWeight { get; set; }

    public bool IsHeavy() => ErrorWeight == NetworkErrorWeight.Heavy;

    /// <summary>Resets everything except the weight.</summary>
    public void Clear()
    {
        Type = NetworkErrorType.None;
        DialogUID = "";
        NetworkErrorMessage = "";
        AutoReconnection = false;
    }
}
