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

/// <summary>The occasions on which incentives are offered.</summary>
public enum IncentiveContext
{
    LevelUp = 0,
    PerfectRace = 1,
    PerfectChampionship = 2,
    Count = 3,
}

/// <summary>The incentives, and the first one for each context.</summary>
public sealed class IncentivizationSettings
{
    /// <summary>The classes that carry out the incentives.</summary>
    public static readonly IReadOnlyDictionary<IncentiveType, Type> IncentiveAgentTypes = new Dictionary<IncentiveType, Type>
    {
        [IncentiveType.FacebookLike] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.TwitterFollow] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.InstagramFollow] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.YoutubeSubscription] = typeof(SocialNetworkFollowAgent),
        [IncentiveType.FacebookShare] = typeof(FacebookShareAgent),
    };

    [DtdSerializeField]
    internal List<ISocialNetworkIncentive> _incentives = [];

    [DtdSerializeField]
    internal List<IncentiveContextSettings> _contexts = [];

    public IncentiveContextSettings? GetContextSettings(IncentiveContext context) => _contexts.Find(entry => entry.Context == context);

    public ISocialNetworkIncentive? GetIncentive(IncentiveType type) => _incentives.Find(entry => entry.Type == type);

    /// <summary>Returns the next incentive; after the last one always `FacebookShare`.</summary>
    /// <param name="progressDelta">Number of incentives to skip, because the player has already followed them or has seen them often enough.</param>
    public ISocialNetworkIncentive? GetNextIncentive(IncentiveContextSettings contextSettings, int progressDelta)
    {
        int next = (int)contextSettings.StartingPoint + progressDelta;
        return GetIncentive(next < IncentiveAgentTypes.Count ? (IncentiveType)next : IncentiveType.FacebookShare);
    }
}

/// <summary>The incentives offered in one context.</summary>
public sealed class IncentiveContextSettings
{
    [DtdSerializeField]
    internal IncentiveContext _context = IncentiveContext.Count;

    [DtdSerializeField]
    internal IncentiveType _startingPoint;

    [DtdSerializeField]
    internal PublicationContext _publicationContext;

    [DtdSerializeField]
    internal string _publicationUID = "";

    [DtdSerializeField]
    internal SocialActionType _socialActionType = SocialActionType.SocialNetworkLike;

    public IncentiveContext Context => _context;
    public IncentiveType StartingPoint => _startingPoint;
    public PublicationContext PublicationContext => _publicationContext;
    public string PublicationUID => _publicationUID;
    public SocialActionType SocialActionType => _socialActionType;
}
