using System.Text.Json.Nodes;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Takes every reward that waits on the way through the leagues.</summary>
internal sealed class LeagueHabit : ICareerHabit
{
    private int _next;

    public void AfterRace(CareerPlayer player)
    {
        while (_next < player.Rules.Rewards.LeagueProgression.Count
            && player.Do(Keys.Ranking.ConsumeLeagueProgressionRewardsEventKey, new JsonObject { [Keys.Index.Value] = _next }))
        {
            _next++;
            player.Enjoy();
        }
    }
}
