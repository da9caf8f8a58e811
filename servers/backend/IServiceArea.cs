using System.Reflection;
using Zorvik.Network;

namespace Zorvik.Servers;

/// <summary>
/// An area's side of the services. The backend makes one of every class of this kind, with a constructor without parameters, and lets it add
/// its answers.
/// </summary>
internal interface IServiceArea
{
    void AddTo(BackendService backend, ServiceParts parts);

    /// <summary>What belongs to a player who asks for his data: what a new day brings, what has ended meanwhile.</summary>
    void Refresh(PlayerEvent asked)
    {
    }

    static IServiceArea[] MakeAll() =>
    [
        .. Assembly.GetExecutingAssembly().GetTypes().Where(static type => type.IsClass && !type.IsAbstract && type.IsAssignableTo(typeof(IServiceArea)))
            .OrderBy(static type => type.FullName, StringComparer.Ordinal).Select(static type => (IServiceArea)Activator.CreateInstance(type, nonPublic: true)!),
    ];
}

/// <summary>What all areas of the services share.</summary>
/// <param name="ForDevelopers">Players may give themselves what they want.</param>
internal sealed record ServiceParts(GameRules Rules, Wallets Wallets, Rewards Rewards, LeagueEvents Leagues, Club Club, bool ForDevelopers);
