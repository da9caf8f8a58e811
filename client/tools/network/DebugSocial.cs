using Analytics;
using Network;
using Social;
using SocialGameplay;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Network;
using ResultState = Social.SocialAPI.ResultState;

/// <summary>For developers: tests the requests of the social network and logs the responses.</summary>
public sealed partial class DebugSocial : DebugPanel
{
    private const string ShortName = "FB";
    private const int InvitableFriends = 10;

    private Texture? _facebookUserImage;

    private static FacebookAPI? Service => SocialManager.TryGetInstance?.GetAvailableSocialAPI<FacebookAPI>();

    private protected override void Fill(DeveloperWindow window)
    {
        window.Buttons(
            3,
            ("Get Pages likes", GetPageLikes),
            ("Initialize", static () => Service?.Initialize(static result => LogAnswer($"Initialize Response : {result}"))),
            ("Connect", Connect),
            ("Image", GetImage),
            ("Close", static () => Service?.Close())
        );
        window.Buttons(
            2,
            ($"{ShortName} Invite All", InviteAll),
            ($"{ShortName} Invite to Friends", InviteFriends),
            ($"{ShortName} Send To Friends", SendGift),
            ($"{ShortName} Publish With Auth", static () => PublishLink(askForPermission: true)),
            ($"{ShortName} Publish Without Auth", static () => PublishLink(askForPermission: false)),
            ($"{ShortName} Publish Image Without Auth", PublishOwnImage),
            ($"{ShortName} Publish Image With Auth", PublishImage),
            ("Fetch Friends With Auth", FetchFriendsWithAuth),
            ("App Invite", SendAppInvite),
            ("Fetch Friends Without Auth", static () => FetchFriends(askForPermission: false)),
            ("Read Pending Requests", ReadRequests),
            ("Delete Pending Request", static () => Service?.DeleteAllPendingRequests()),
            ("Publish OpenGraph Story", PublishStory),
            ("Publish Turn", SendTurn)
        );
        window.Picture(() => _facebookUserImage);
    }

    private static void LogAnswer(string answer) => Log.Info($"[{nameof(DebugSocial)}] {SocialType.Facebook} {answer}");

    private static void Warn(string answer) => Log.Warning($"[{nameof(DebugSocial)}] {SocialType.Facebook} {answer}");

    private static void GetPageLikes() =>
        Service?.GetPageLike("", askForPermission: true, static (_, isLiked) => LogAnswer($"Page  like : {isLiked}"));

    private static void Connect()
    {
        if (Service is not { } service)
            return;
        LogAnswer($"Auto connect : {service.CanAutoConnect()}");
        service.Connect(result =>
        {
            LogAnswer($"ConnectResponse : {result}");
            ReportPlayer(service, result);
        });
    }

    /// <summary>Reports the player's social account to analytics, and checks whether another player uses that account.</summary>
    private static void ReportPlayer(FacebookAPI service, ResultState result)
    {
        AnalyticsManager
            .TryGetInstance?.GetService<UserService>()
            ?.UserSocialInformation(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                SocialGameplayManager.CreateAnalyticsParameters(service.FacebookProfile)
            );
        if (result != ResultState.Success)
            return;
        CareerConnection.WithCareer(career =>
        {
            if (career is not null)
            {
                CareerConnection
                    .Find<QuorPlayerProfileService>()
                    ?.PerformCheckSocialStatus(career, SocialType.Facebook, service.FacebookProfile.UserId, OnStatus);
            }
        });

        static void OnStatus(bool isSuccess, QuorSocialStatus? status)
        {
            if (isSuccess)
                Log.Info($"[{nameof(DebugSocial)}] status : {status}");
            else
                Log.Error($"[{nameof(DebugSocial)}] {SocialType.Facebook} PerformCheckSocialStatus : failed");
        }
    }

    private void GetImage() =>
        Service?.GetImage(
            (picture, _, _) =>
            {
                LogAnswer($"ImageResponse : {picture != null}");
                _facebookUserImage = picture;
            },
            -1,
            -1
        );

    private static void FetchFriendsWithAuth()
    {
        Service?.FetchInvitableFriends(InvitableFriends, askForPermission: true, InviteFriends);
        FetchFriends(askForPermission: true);

        static void InviteFriends(ResultState result, FacebookInvitableFriend[]? friends)
        {
            if (result != ResultState.Success)
            {
                Warn("Fail to FetchInvitableFriends with auth.");
                return;
            }
            LogAnswer($"FetchInvitableFriends with auth : [{string.Concat<FacebookInvitableFriend>(friends ?? [])}]");
            Service?.SendRequest(
                new RequestParameters(
                    "Invite your friends!",
                    GiftMessage,
                    GiftData,
                    [.. (friends ?? []).Select(static friend => friend.UserId)]
                ),
                null
            );
        }
    }

    private static void FetchFriends(bool askForPermission)
    {
        Service?.FetchFriends(askForPermission, static result =>
        {
            if (result == ResultState.Success)
                LogAnswer($"FetchFriends with auth : {Describe(Service)}");
            else
                Warn("Fail to FetchFriends with auth.");
        });
    }

    internal static string Describe(SocialAPI? service) =>
        $"[{string.Concat((service?.Friends ?? []).Select(static friend => $"{friend.UserId} : {friend.Name},"))}]";
}
