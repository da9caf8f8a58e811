using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Completes missions and collects their rewards.</summary>
internal sealed class MissionHabit : ICareerHabit
{
    private const int DuelsPerMission = 3;
    private const int MissionsPerDay = 3;

    private readonly HashSet<int> _done = [];
    private DateTime _day;
    private int _duels;
    private int _today;

    public void AfterRace(CareerPlayer player)
    {
        Dictionary<int, MissionRules> missions = player.Rules.Rewards.Missions;
        foreach ((int id, _) in missions.Where(static mission => mission.Value.Duels > 0))
            Collect(player, id);
        if (++_duels % DuelsPerMission != 0)
            return;
        if (_day != player.Now.UtcDateTime.Date)
        {
            _day = player.Now.UtcDateTime.Date;
            _today = 0;
        }
        if (
            missions.FirstOrDefault(mission => mission.Value is { IsOneTime: true, Duels: 0 } && !_done.Contains(mission.Key)) is
            { Value: not null } next
        )
        {
            _done.Add(next.Key);
            if (Collect(player, next.Key))
                player.RecordNews();
        }
        else if (
            _today < MissionsPerDay
            && missions.Where(static mission => mission.Value is { IsOneTime: false, Duels: 0 }).ElementAtOrDefault(_duels % MissionsPerDay)
                is { Value: not null } daily
            && Collect(player, daily.Key)
        )
            _today++;
    }

    private static bool Collect(CareerPlayer player, int id) =>
        player.SendEvent(Keys.Player.UpdateMissionsProfileEventKey, new JsonObject { [Keys.Missions.CollectedMissionId.Value] = id });
}
