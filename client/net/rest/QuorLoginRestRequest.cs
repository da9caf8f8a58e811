/*
 * Performs the login and prepares the client for signed requests. A caller first attaches a
 * profile, which fills the request's parameters, and then performs the request. When the reply is
 * read, the login, token, secret and support ID go into the shared HttpClient, and then the same
 * JSON fills the profile. The response event finally updates the multiplayer state, saves after a
 * success and notifies LoginEvent. Requests with Security.Sign take their signing values from that
 * client, so they belong after a login.
 */
using System.Collections;
using System.Globalization;
using Zorvik.Common.Player;
using Zorvik.Network;

namespace Network;

/// <summary>Logs the player in, and reads their profile from the response. The client can then sign requests.</summary>
public class QuorLoginRestRequest : QuorServiceRestRequest
{
    private const string Tag = nameof(QuorLoginRestRequest);

    /// <summary>The error code for an account that the server has closed.</summary>
    public static readonly uint DeactivatedUserProfileCode = 1015;

    /// <summary>
    /// Security.None is needed because the reply to this request is what brings the token. Before
    /// that, ComputeSign would find a null token and return an empty text, and CheckTokenValidity
    /// would have nothing to compare with.
    /// </summary>
    public QuorLoginRestRequest()
        : base(ReadState.Read, Security.None, HttpTimeOut.Long) =>
        ResponseEvent = isSuccess =>
        {
            // Without an attached profile only the state is skipped; LoginEvent is still called.
            if (PlayerProfile is { } player)
            {
                player._MultiplayerState = isSuccess
                    ? IPlayerProfile.MultiplayerSigningState.Signed
                    : IPlayerProfile.MultiplayerSigningState.FailSigned;
            }
            // Reading can fail after some parts of the profile were already changed, so only a
            // successful login is saved here.
            if (isSuccess)
                QuorPlayerProgressionHelper.SaveProfile();
            // Comes last, so listeners see the new multiplayer state and run after the save.
            LoginEvent?.Invoke(this, isSuccess);
        };

    /// <summary>
    /// Null until AttachPlayerProfile is called. That must happen before the reply arrives, because
    /// the completion and reading code uses the profile without a null check.
    /// </summary>
    public QuorPlayerProfile? PlayerProfile { get; private set; }

    /// <summary>Called with whether the login succeeded.</summary>
    public Action<QuorLoginRestRequest, bool>? LoginEvent { get; set; }

    public virtual string CurrentPlatform => Device.Platform.ToString();

    /// <summary>Sets the player to log in. Their `_AuthSecret` must already be set, because the request sends it to the server.</summary>
    public virtual void AttachPlayerProfile(QuorPlayerProfile playerProfile, ServerSettings? serverSettings)
    {
        PlayerProfile = playerProfile;
        // Taken once, so that the date and the UTC offset describe the same moment, even around a
        // daylight saving change. The offset is in hours and can be fractional or negative: 5.5
        // for UTC+05:30, -3 for UTC-03:00.
        DateTime now = DateTime.Now;
        SetParameters(
            new Hashtable
            {
                [QuorServer.Parameters.LogAuthLogin.Value] = playerProfile.AuthLogin,
                [QuorServer.Parameters.LogAuthPassword.Value] = playerProfile._AuthPassword,
                [QuorServer.Parameters.LogAuthSecret.Value] = playerProfile._AuthSecret,
                [QuorServer.Parameters.NotificationToken.Value] = playerProfile.NotificationToken,
                [QuorServer.Parameters.Date.Value] = now.ToString(INetworkManager.DateFormat, CultureInfo.InvariantCulture),
                [QuorServer.Parameters.UtcOffset.Value] = TimeZoneInfo.Local.GetUtcOffset(now).TotalHours,
                [QuorServer.Parameters.Platform.Value] = CurrentPlatform,
                [QuorServer.Parameters.ClientVersion.Value] = serverSettings != null ? serverSettings.ClientVersion : "",
            }
        );
    }

    public override bool Perform() => Perform(ClientRoot, QuorServer.EndPoints.AuthLoginEndPoint, QuorServer.Actions.AuthLoginAction);

    public override void _OnHttpComplete(HttpResponse httpResponse, bool httpSuccess)
    {
        // A success clears the flag, and code 1015 sets it. Other errors, such as a time-out, say
        // nothing about the account and leave the flag as it is. This precedes the base call, so
        // code run from there sees the new value.
        if (httpSuccess || httpResponse.ErrorCode == DeactivatedUserProfileCode)
            PlayerProfile!._SetDeactivated(!httpSuccess);
        base._OnHttpComplete(httpResponse, httpSuccess);
    }

    /// <summary>
    /// Reads only the profile; the client's token, secret and login are left alone.
    /// </summary>
    public bool ReadLoginData(HttpResponse httpResponse, JSONNode loginData) => SetProfilesFromJSON(PlayerProfile, loginData);

    protected override bool Read(HttpResponse response)
    {
        if (JSONNode.Parse(response.Content) is not { } loginData)
            return false;
        // The order matters: if the token or the secret is missing, && skips the profile, which
        // then stays unchanged. If only the profile is invalid, the client keeps the signing
        // values it has just received.
        bool isRead = ReadRestSecurityInfo(response, loginData) && ReadLoginData(response, loginData);
        // Falls back to the profile's login if the client has none, for example because the reply
        // had no login cookie. ComputeSign rejects a null login. It runs after the profile was
        // read, and also if reading failed.
        if (string.IsNullOrEmpty(HttpClient!.AuthLogin))
            HttpClient.AuthLogin = PlayerProfile!.AuthLogin;
        return isRead;
    }

    /// <summary>Reads the player's profile. If a part is invalid, returns false but still reads the others.</summary>
    protected virtual bool SetProfilesFromJSON(QuorPlayerProfile? profile, JSONNode loginData)
    {
        if (profile is null)
        {
            Logger.LogError(Tag, "Cannot update null player profile.");
            return false;
        }
        // Without the player node no other part is read, even if the response contains some.
        if (loginData[QuorServer.Parameters.LogQuorPlayer.Value] is not { } player)
        {
            Logger.LogError(Tag, "Cannot update player profile as there are missing informations in JSON response.");
            return false;
        }

        // Each part is read whatever happened to the ones before it, since &= doesn't
        // short-circuit. A single false makes the final result false, and later successes can't
        // turn it back.
        bool isRead = profile.SetFromJSON(player);
        isRead &= LogIfMalformed(profile.SetVehiclesFromJSON(loginData[QuorServer.Parameters.Vehicles.Value]), "vehicles");
        isRead &= LogIfMalformed(profile.SetJobProfilesFromJSON(loginData[QuorServer.Parameters.JobProfile.Value]), "jobs");
        isRead &= LogIfMalformed(profile.SetWalletsFromJSON(loginData[QuorServer.Parameters.Wallets.Value]), "wallets");
        isRead &= LogIfMalformed(profile.SetRewardsFromJSON(loginData[QuorServer.Parameters.Rewards.Value], additive: false), "rewards");
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.PlayerProgression.Value],
            json => profile.MergeProgressionFromJSON(json as JSONArray),
            "No progression find in the login response."
        );
        isRead &= ReadOptional(loginData[QuorServer.Parameters.Challenges.Value], json => profile.SetChallengesFromJSON(json as JSONArray));
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.PurchasedContexts.Value],
            json => profile.SetPurchasedContextsFromJSON(json, clear: true),
            "No purchased context found in the login response."
        );
        isRead &= ReadNeeded(
            loginData[QuorServer.Parameters.Achievements.Value],
            json => profile.SetAchievementsFromJSON(json as JSONArray),
            "No Achievements found in the login response."
        );
        // Stands outside the isRead chain: a parsing error is logged but doesn't fail the login.
        ReadABTests(profile, loginData[QuorServer.Parameters.ABTests.Value]);
        isRead &= ReadInventory(profile, loginData);
        isRead &= ReadOptional(loginData[QuorServer.Parameters.SeasonalContentProfiles.Value], json =>
            profile.SetSeasonalContentFromJSON(json as JSONArray)
        );
        return isRead;
    }

    /// <summary>Stores what requests are signed with.</summary>
    private bool ReadRestSecurityInfo(HttpResponse httpResponse, JSONNode loginData)
    {
        // Both values are checked before anything is assigned, so a failure here leaves the
        // client's former identity complete.
        if (loginData[QuorServer.Parameters.LogAuthToken.Value] is not { } token || string.IsNullOrEmpty(PlayerProfile!._AuthSecret))
            return false;
        var client = (QuorHttpClient)HttpClient!;
        client.AuthLogin = httpResponse.TryGetCookie(QuorServer.Parameters.LogAuthLogin.Value);
        client.AuthToken = token.AsText;
        // The login request sent this secret to the server, so later signatures must use it too.
        // It replaces the one that QuorHttpClient.SetUp generated.
        client.AuthSecret = PlayerProfile._AuthSecret;
        client.SupportId = httpResponse.TryGetCookie(QuorServer.Parameters.SupportId.Value);
        return true;
    }

    private static bool LogIfMalformed(bool isRead, string part)
    {
        if (!isRead)
            Logger.LogError(Tag, $"Json for {part} sent by server is malformed!");
        return isRead;
    }

    private static bool ReadNeeded(JSONNode? json, Func<JSONNode, bool> reader, string complaint)
    {
        // If the node exists, the reader's verdict is returned without a log entry here; the
        // complaint is only for a missing node.
        if (json is not null)
            return reader(json);
        Logger.LogError(Tag, complaint);
        return false;
    }

    private static bool ReadOptional(JSONNode? json, Func<JSONNode, bool> reader) => json is null || reader(json);

    /// <summary>Reads the player's A/B tests. A login also works without them.</summary>
    private void ReadABTests(QuorPlayerProfile profile, JSONNode? json)
    {
        // The manager can be absent, which counts as not debugging. Only the informative messages
        // depend on this; a parsing error is logged regardless.
        bool isDebugging = NetworkManager != null && NetworkManager.NetworkDebugMode;
        if (json is null)
        {
            if (isDebugging)
                Logger.Log(Tag, "No ABTests Profile found in the login response. It means no AB test is currently running on the server.");
        }
        else if (!profile.ABTestProfile.SetFromJSON(json))
            Logger.LogError(Tag, "Cannot parse the ABTests Profile.");
        else if (isDebugging)
            Logger.Log(Tag, profile.ABTestProfile);
    }

    private static bool ReadInventory(QuorPlayerProfile profile, JSONNode loginData)
    {
        // A missing inventory is only a warning and returns true, whereas a present but invalid
        // one returns false.
        if (!loginData.HasKey(QuorServer.Parameters.Inventory.Value))
        {
            Logger.LogWarning(Tag, "No Inventory found in the login response.");
            return true;
        }
        bool isRead = profile.InventoryProfile.SetFromJSON(loginData);
        if (loginData[QuorServer.Parameters.LastRealTransaction.Value] is { } date)
            profile.InventoryProfile.SetLastRealTransactionFromJSON(date);
        return isRead;
    }
}
