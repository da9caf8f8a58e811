using System.Text.Json.Nodes;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Collects each reward of the league progression as soon as it is reached.</summary>
internal sealed class LeagueHabit : ICareerHabit
{
    private int _next;

    public void AfterRace(CareerPlayer player)
    {
        while (
            _next < player.Rules.Rewards.LeagueProgression.Count
            && player.SendEvent(Keys.Ranking.ConsumeLeagueProgressionRewardsEventKey, new JsonObject { [Keys.Index.Value] = _next })
        )
        {
            _next++;
            player.RecordNews();
        }
    }
}
