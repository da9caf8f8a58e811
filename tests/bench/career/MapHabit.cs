using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Series = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Drives the next race on the world map from time to time, and one of the day's events.</summary>
internal sealed class MapHabit : ICareerHabit
{
    private const int DuelsBetween = 12;
    private const int Rank = 2;
    private const int Stars = 2;

    /// <summary>Time that the player spends in the menus before and after a race.</summary>
    private static readonly TimeSpan _travelTime = TimeSpan.FromMinutes(1);

    private CareerRules? _rules;
    private int _duels;
    private int _races;

    public void AfterRace(CareerPlayer player)
    {
        if (++_duels % DuelsBetween != 0)
            return;
        _rules ??= player.Rules.GetAreaRules<CareerRules>();
        JsonNode open = player.Map.Open();
        JsonNode? today = open[Keys.DailyEvents.Value]!.AsArray().FirstOrDefault(static daily => !(bool)daily![Keys.Complete.Value]!);
        if (today is not null && player.Map.Begin(today))
        {
            Play(player, _rules.Races[(int)today[Keys.Race.Value]!]);
            player.Map.Complete(today);
        }
        DriveNext(player, _rules, (JsonArray)open[Keys.AvailableEvents.Value]![Keys.PvE.Value]!);
        player.Map.Collect();
        player.SendEvent(Series.Player.GetPlayerDataEventKey);
    }

    private void DriveNext(CareerPlayer player, CareerRules rules, JsonArray zones)
    {
        (int Zone, int Cup, int Race)[] races =
        [
            .. rules
                .Zones.Where(zone => zones.Any(open => (int)open![Keys.UID.Value]! == zone.Id))
                .SelectMany(static zone => zone.Championships.SelectMany(cup => cup.Value.Select(race => (zone.Id, cup.Key, race)))),
        ];
        if (races.Length == 0)
            return;
        bool isNew = _races < races.Length;
        (int zone, int cup, int race) = races[_races++ % races.Length];
        Play(player, rules.Races[race]);
        player.Map.Drive(cup, race, rules.Races[race], Rank);
        player.Map.SendStars(zone, cup, race, Stars);
        if (isNew)
            player.RecordNews();
    }

    private static void Play(CareerPlayer player, CareerRace race) => player.Play(TimeSpan.FromSeconds(race.BestSeconds) + _travelTime);
}
