using Social;
using Zorvik.Kivo.MainMenu.UI;
using ResultState = Social.SocialAPI.ResultState;

/// <summary>For developers: tests the service for invitations and chats.</summary>
public sealed class DebugGetSocial : DebugPanel
{
    private const string ApiName = nameof(GetSocialAPI);

    // Public ids of players.
    [Authored]
    internal string chatTarget = "";

    [Authored]
    internal string currentUser = "";

    private static GetSocialAPI? Service => SocialManager.TryGetInstance?.GetAvailableSocialAPI<GetSocialAPI>();

    private protected override void Fill(DeveloperWindow window)
    {
        TextField[] players = window.Fields(("Player", currentUser), ("Partner of the chat", chatTarget));
        players[0].Changed.AddListener(text => currentUser = text);
        players[1].Changed.AddListener(text => chatTarget = text);
        window.Buttons(
            3,
            ("Initialize", static () =>
                Service?.Initialize(static result => Log.Info($"[DebugSocial] {ApiName} Initialize Response : {result}"))
            ),
            ("Connect", Connect),
            ("Close", static () => Service?.Close()),
            ("Chat Room", static () => Service?.OpenChatRoom("global", "roomTitle", null)),
            ("Open Chat", () => Service?.OpenChat(chatTarget, null)),
            ("Fetch Friends", FetchFriends),
            ("Custom Invite", Invite),
            ("AutoInvite", static () => Service?.AutoInvite(null))
        );
    }

    private static void LogAnswer(string answer) => Logger.Log(nameof(DebugGetSocial), answer);

    private void Connect()
    {
        Service?.Connect(currentUser, result =>
        {
            Log.Info($"[DebugSocial] {ApiName} ConnectResponse : {result}");
            Service?.SetNickname(currentUser, null);
        });
    }

    private static void FetchFriends()
    {
        Service?.FetchFriends(askForPermission: false, static result =>
        {
            if (result == ResultState.Success)
                LogAnswer($" {ApiName} FetchFriends : {DebugSocial.Describe(Service)}");
            else
                Logger.LogWarning(nameof(DebugGetSocial), $"{ApiName} Fail to FetchFriends.");
        });
    }

    private static void Invite() =>
        Service?.GetInviteProviders(
            static (result, providers) =>
            {
                if (result != ResultState.Success || providers is null)
                {
                    Logger.LogError(nameof(DebugGetSocial), "Can't Get Invite Providers.");
                    return;
                }
                LogAnswer($"Invite Providers : {string.Concat(providers.Select(static provider => $"{provider}, "))}");
                string provider = GetSocialAPI.GetProviderIdentity(SocialType.Twitter);
                if (providers.Contains(provider))
                    Service?.Invite(provider, "MyCustomSubject", $"MyCustomText : {ExternalLinksHelper.GetGamePageUrl()}", null);
            }
        );
}
