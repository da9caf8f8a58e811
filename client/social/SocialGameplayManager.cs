using Analytics;
using Social;
using Zorvik.GameManagement;

namespace SocialGameplay;

public enum Result
{
    Success = 0,
    Failed = 1,
    Cancelled = 2,

    /// <summary>The player is choosing between two saved games.</summary>
    DuringSaveTransfer = 3,
}

/// <summary>Speaks with the social networks that this device can reach. On a desktop there are none, and every wish fails.</summary>
public sealed class SocialGameplayManager : Singleton<SocialGameplayManager>
{
    [Authored] internal List<PublicationParameters> _publicationParameters = [];

    internal readonly List<SocialAPI> _networks = [];

    private Listeners<Action<SocialType, Result>> _networkConnected;

    /// <summary>The player has tried to connect a network.</summary>
    public event Action<SocialType, Result> NetworkConnected { add => _networkConnected.Add(value); remove => _networkConnected.Remove(value); }

    public bool IsSocialNetworkInUse(SocialType socialType) => GetSocialAPI(socialType) is not null;

    public bool IsConnected(SocialType socialType) => GetSocialAPI(socialType)?.IsConnected() == true;

    /// <summary>
    /// Called once networks have finished to connect by themselves. None does that here: the player connects them, so it is called at once.
    /// </summary>
    public static void AddAutoConnectListener(Action listener) => listener();

    public void Connect(SocialType socialType, Action<SocialType, Result> callback)
    {
        if (GetSocialAPI(socialType) is { } network)
            network.Connect(result =>
            {
                callback(socialType, result);
                _networkConnected.Alive?.Invoke(socialType, result);
            });
        else callback(socialType, Result.Failed);
    }

    /// <summary>The post of this name in the player's language; null when there is none.</summary>
    public PublicationContainer? GeneratePublication(
        PublicationContext type, SocialCarouselContext context, string publicationUID, string[] reservedStrings,
        string[] replacementStrings)
    {
        if (_publicationParameters.Find(entry => entry.UniqueID == publicationUID) is not { } post) return null;
        return new PublicationContainer(
            new Publication(post.GetMessage(reservedStrings, replacementStrings), post.Link, post.ImagePath), type, context);
    }

    public void Publish(PublicationContainer? container, Action<Result> callback)
    {
        if (container is not null && GetSocialAPI(SocialType.Facebook) is { } network) network.Publish(container.Publication, callback);
        else callback(Result.Failed);
    }

    public void SendConnectionAnalytics(SocialType socialType, SocialConnectionContext context) =>
        AnalyticsManager.TryGetInstance?.GetService<UserService>()?.UserSocialConnection(
            IPlayerProfileGameContext.GetAnalyticsPlayerData(), new AnalyticsSocialConnectionParameters { SocialPlatform = SocialPlatformType.Of(socialType), Context = context.Value });

    protected override void OnWake()
    {
        ReportIfDisabled();
        base.OnWake();
    }

    internal SocialAPI? GetSocialAPI(SocialType socialType) => _networks.Find(network => network.ApiType == socialType);
}
