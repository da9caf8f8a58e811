using System.Reflection;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>
/// Handles the games' requests on one topic, such as achievements. The backend finds all implementing classes by reflection and creates an instance
/// of each.
/// </summary>
internal interface IServiceArea
{
    void AddTo(BackendService backend, ServiceParts parts);

    /// <summary>Called when a game requests its player's data. Updates outdated values, for example after an event has ended.</summary>
    void Refresh(PlayerEvent request) { }

    static IServiceArea[] MakeAll()
    {
        Type[] types = Assembly.GetExecutingAssembly().GetTypes();
        IEnumerable<Type> areas = types.Where(static type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IServiceArea)));
        return areas
            .OrderBy(static type => type.FullName, StringComparer.Ordinal)
            .Select(static type => (IServiceArea)Activator.CreateInstance(type, nonPublic: true)!)
            .ToArray();
    }
}

/// <summary>The objects that all areas of the services share.</summary>
/// <param name="ForDevelopers">Whether players may use the developers' shortcuts, such as unlocking everything or shifting their clock.</param>
internal sealed record ServiceParts(GameRules Rules, Wallets Wallets, Rewards Rewards, LeagueEvents Leagues, Club Club, bool ForDevelopers);
