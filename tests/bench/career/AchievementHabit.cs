using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Unlocks achievements: the first after half an hour, the later ones at growing intervals.</summary>
internal sealed class AchievementHabit : ICareerHabit
{
    private const float FirstMinutes = 30f;
    private const float Growth = 1.12f;

    private float _wait = FirstMinutes;
    private float _nextMinutes = FirstMinutes;
    private int _next;

    public void AfterRace(CareerPlayer player)
    {
        string[] all = [.. player.Rules.GetAreaRules<AchievementRules>().Rewards.Keys];
        if (_next >= all.Length || player.Played.TotalMinutes < _nextMinutes)
            return;
        _wait *= Growth;
        _nextMinutes += _wait;
        if (player.SendEvent(Keys.Player.UnlockAchievementEventKey, new JsonObject { [Keys.UID.Value] = all[_next++] }))
            player.RecordNews();
    }
}
