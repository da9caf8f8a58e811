using Analytics;
using Social;
using Zorvik.GameManagement;

namespace SocialGameplay;

// Tells the statistics what players do on networks.
public sealed partial class SocialGameplayManager
{
    public void SendConnectionAnalytics(SocialType socialType, SocialConnectionContext context) =>
        AnalyticsManager.TryGetInstance?.GetService<UserService>()?.SocialNetworkConnected(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(), socialType, context);

    public void SendSharingAnalytics(SocialType socialType, SocialCarouselContext context)
    {
    }

    private void SendFacebookInformationsAnalytics()
    {
    }
}
