using Social;
using Zorvik.Serialization;

namespace GameSettings;

/// <summary>What players are asked to do on social networks.</summary>
public enum IncentiveType
{
    FacebookLike = 0,
    TwitterFollow = 1,
    InstagramFollow = 2,
    YoutubeSubscription = 3,
    FacebookShare = 4,
}

/// <summary>The moments at which players are asked.</summary>
public enum IncentiveContext
{
    LevelUp = 0,
    PerfectRace = 1,
    PerfectChampionship = 2,
    Count = 3,
}

/// <summary>Which incentives there are, and which moment begins with which.</summary>
public sealed class IncentivizationSettings
{
    /// <summary>The classes that carry out each of the incentives.</summary>
    public static readonly IReadOnlyDictionary<IncentiveType, Type> IncentiveAgentTypes = new Dictionary<IncentiveType, Type>
    {
        [IncentiveType.FacebookLike] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.TwitterFollow] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.InstagramFollow] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.YoutubeSubscription] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.FacebookShare] = typeof(FacebookShareAgent),
    };

    [DtdSerializeField] internal List<ISocialNetworkIncentive> _incentives = [];
    [DtdSerializeField] internal List<IncentiveContextSettings> _contexts = [];

    public IncentiveContextSettings? GetContextSettings(IncentiveContext context) => _contexts.Find(entry => entry.Context == context);

    public ISocialNetworkIncentive? GetIncentive(IncentiveType type) => _incentives.Find(entry => entry.Type == type);

    /// <summary>The incentive that follows. Behind the last one there is always the share.</summary>
    /// <param name="progressDelta">How many the player has seen in that context.</param>
    public ISocialNetworkIncentive? GetNextIncentive(IncentiveContextSettings contextSettings, int progressDelta)
    {
        int next = (int)contextSettings.StartingPoint + progressDelta;
        return GetIncentive(next < IncentiveAgentTypes.Count ? (IncentiveType)next : IncentiveType.FacebookShare);
    }
}

/// <summary>What one moment of the game offers.</summary>
public sealed class IncentiveContextSettings
{
    [DtdSerializeField] internal IncentiveContext _context = IncentiveContext.Count;
    [DtdSerializeField] internal IncentiveType _startingPoint;
    [DtdSerializeField] internal PublicationContext _publicationContext;
    [DtdSerializeField] internal string _publicationUID = "";
    [DtdSerializeField] internal SocialActionType _socialActionType = SocialActionType.SocialNetworkLike;

    public IncentiveContext Context => _context;
    public IncentiveType StartingPoint => _startingPoint;
    public PublicationContext PublicationContext => _publicationContext;
    public string PublicationUID => _publicationUID;
    public SocialActionType SocialActionType => _socialActionType;
}
