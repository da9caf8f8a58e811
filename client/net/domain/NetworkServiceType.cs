/*
 * Lets a scene name the services it needs as one combined value and has the network manager create
 * them. List splits such a value into single flags, and Create accepts one flag at a time and maps
 * it to a service class. A new service therefore needs both an enum value and a case in Create.
 */
using Zorvik.Network;

namespace Network;

/// <summary>The REST services that a scene can request.</summary>
[Flags]
public enum NetworkServiceType
{
    None = 0,
    /// <summary>
    /// Each value is a separate bit, so that services can be combined with |. A new one must take
    /// the next unused power of two.
    /// </summary>
    PlayerProfileService = 1,
    ServerInfoService = 2,
    FileManagerService = 4,
    PurchaseService = 8,
    GhostManagerService = 16,
    EventService = 32,
    GameElementService = 64,
    ChallengeService = 128,
    RewardsService = 256,
    AchievementsService = 512,
    SeasonalService = 1024,
}

/// <summary>Maps the types to the services.</summary>
public static class NetworkServiceTypes
{
    /// <summary>The services for the world map.</summary>
    public const NetworkServiceType Career =
        NetworkServiceType.PlayerProfileService
        | NetworkServiceType.GhostManagerService
        | NetworkServiceType.EventService
        | NetworkServiceType.ChallengeService
        | NetworkServiceType.RewardsService;

    /// <summary>
    /// Splits a combination into its flags in ascending order: 5 gives PlayerProfileService (1) and
    /// FileManagerService (4). None has to be excluded explicitly, because HasFlag is true for zero
    /// whatever the value.
    /// </summary>
    public static IEnumerable<NetworkServiceType> List(NetworkServiceType types) =>
        Enum.GetValues<NetworkServiceType>().Where(type => type != NetworkServiceType.None && types.HasFlag(type));

    /// <summary>
    /// Expects a single flag. A combination such as 5 equals no case and ends in the default
    /// branch, so pass it through List first.
    /// </summary>
    public static void Create(INetworkManager manager, NetworkServiceType type)
    {
        switch (type)
        {
            case NetworkServiceType.PlayerProfileService:
                manager.CreateService<QuorPlayerProfileService>();
                break;
            case NetworkServiceType.ServerInfoService:
                manager.CreateService<QuorServerService>();
                break;
            case NetworkServiceType.FileManagerService:
                manager.CreateService<QuorFileManagerService>();
                break;
            case NetworkServiceType.GhostManagerService:
                manager.CreateService<QuorGhostManagerService>();
                break;
            case NetworkServiceType.EventService:
                manager.CreateService<QuorEventService>();
                break;
            case NetworkServiceType.ChallengeService:
                manager.CreateService<QuorChallengeService>();
                break;
            case NetworkServiceType.RewardsService:
                manager.CreateService<QuorRewardService>();
                break;
            case NetworkServiceType.PurchaseService:
                manager.CreateService<QuorPurchaseService>();
                break;
            case NetworkServiceType.GameElementService:
                manager.CreateService<QuorGameElementService>();
                break;
            case NetworkServiceType.AchievementsService:
                manager.CreateService<QuorAchievementService>();
                break;
            case NetworkServiceType.SeasonalService:
                manager.CreateService<QuorSeasonalService>();
                break;
            default:
                // None and unknown values get here too. They are only logged, so a caller that
                // loops over several types can go on to the next one.
                Logger.LogError(manager.GetType().Name, $"This game has no {type}");
                break;
        }
    }
}
