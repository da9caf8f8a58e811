using Analytics;
using Social;
using Zorvik.GameManagement;

namespace SocialGameplay;

// Reports the player's actions on social networks to analytics services. Early reports wait until the analytics session starts.
public sealed partial class SocialGameplayManager
{
    private const string InviteAcceptedContext = "SOCIAL_INVITEACCEPTED";

    private readonly List<Action> _analyticsBuffer = [];

    public void SendConnectionAnalytics(SocialType socialType, SocialConnectionContext context)
    {
        DebugLog($"Sending connection analytic | SocialType: {socialType} / Context: {context.Value}");
        ReportWhenStarted(
            () => SendConnectionAnalytics(socialType, context),
            (users, player) =>
                users.UserSocialConnection(
                    player,
                    new AnalyticsSocialConnectionParameters
                    {
                        SocialPlatform = SocialManager.GetPlatformType(socialType),
                        Context = context.Value,
                    }
                )
        );
    }

    public void SendSharingAnalytics(SocialType socialType, SocialCarouselContext context)
    {
        DebugLog($"Sending sharing analytic | SocialType: {socialType} / Context: {context.Value}");
        ReportWhenStarted(
            () => SendSharingAnalytics(socialType, context),
            Interaction(socialType, context.Value, AnalyticsSocialInteractionType.Share)
        );
    }

    public void SendInviteSentAnalytics(SocialType socialType, SocialInviteContext context)
    {
        DebugLog($"Sending invite sent analytic | SocialType: {socialType} / Context: {context.Value}");
        ReportWhenStarted(
            () => SendInviteSentAnalytics(socialType, context),
            Interaction(socialType, context.Value, AnalyticsSocialInteractionType.InviteSent)
        );
    }

    public void SendInviteAcceptedAnalytics(SocialType socialType)
    {
        DebugLog($"Sending invite accepted analytic | SocialType: {socialType}");
        ReportWhenStarted(
            () => SendInviteAcceptedAnalytics(socialType),
            Interaction(socialType, InviteAcceptedContext, AnalyticsSocialInteractionType.InviteAccepted)
        );
    }

    internal static AnalyticsSocialInformationParameters CreateAnalyticsParameters(FacebookProfile profile) =>
        new()
        {
            Gender = FindGender(profile.Gender.ToUpperInvariant()),
            AgeRangeMin = profile.AgeRangeMin,
            AgeRangeMax = profile.AgeRangeMax,
        };

    private static GenderType FindGender(string gender)
    {
        if (gender == GenderType.Male.Value)
            return GenderType.Male;
        return gender == GenderType.Female.Value ? GenderType.Female : GenderType.Unknown;
    }

    private static Action<UserService, PlayerData> Interaction(
        SocialType socialType,
        string context,
        AnalyticsSocialInteractionType type
    ) =>
        (users, player) =>
            users.SocialInteraction(
                player,
                new AnalyticsSocialInteractionParameters
                {
                    SocialPlatform = SocialManager.GetPlatformType(socialType),
                    Context = context,
                    Type = type,
                }
            );

    private void SendFacebookInformationsAnalytics()
    {
        if ((GetSocialAPI(SocialType.Facebook) as FacebookAPI)?.FacebookProfile is not { } profile)
            return;
        ReportWhenStarted(SendFacebookInformationsAnalytics, (users, player) =>
            users.UserSocialInformation(player, CreateAnalyticsParameters(profile))
        );
    }

    /// <param name="again">Repeats the report when the session has started.</param>
    private void ReportWhenStarted(Action again, Action<UserService, PlayerData> tell)
    {
        if (AnalyticsManager.TryGetInstance is not { } analytics || analytics.GetService<GameService>() is not { } visits)
            return;
        if (visits.IsSessionOpened)
        {
            if (analytics.GetService<UserService>() is { } users)
                tell(users, IPlayerProfileGameContext.GetAnalyticsPlayerData());
            return;
        }
        _analyticsBuffer.Add(again);
        visits.OnSessionOpened += OnAnalyticsSessionOpened;
    }

    private void OnAnalyticsSessionOpened()
    {
        if (AnalyticsManager.TryGetInstance?.GetService<GameService>() is not { IsSessionOpened: true } visits)
            return;
        visits.OnSessionOpened -= OnAnalyticsSessionOpened;
        Action[] waiting = [.. _analyticsBuffer];
        _analyticsBuffer.Clear();
        foreach (Action tell in waiting)
            tell();
    }
}
