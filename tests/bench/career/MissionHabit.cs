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
        int[] open = FindMissions(missions, isOneTime: true);
        int next = Array.FindIndex(open, id => !_done.Contains(id));
        if (next >= 0)
        {
            _done.Add(open[next]);
            if (Collect(player, open[next]))
                player.RecordNews();
            return;
        }
        int[] daily = FindMissions(missions, isOneTime: false);
        int chosen = _duels % MissionsPerDay;
        if (_today < MissionsPerDay && chosen < daily.Length && Collect(player, daily[chosen]))
            _today++;
    }

    private static int[] FindMissions(Dictionary<int, MissionRules> missions, bool isOneTime) =>
        [.. missions.Where(entry => entry.Value.Duels == 0 && entry.Value.IsOneTime == isOneTime).Select(static entry => entry.Key)];

    private static bool Collect(CareerPlayer player, int id) =>
        player.SendEvent(Keys.Player.UpdateMissionsProfileEventKey, new JsonObject { [Keys.Missions.CollectedMissionId.Value] = id });
}
