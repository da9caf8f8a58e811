using System.Text.Json.Nodes;
using SeasonalContent;
using Zorvik.Assets.Catalogs;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;

namespace Zorvik.Benchmarks;

/// <summary>Races in car events, collects their prizes and finally buys the car of the event.</summary>
internal sealed class CarEventHabit : ICareerHabit
{
    private const int DuelsBetween = 9;
    private const int Rank = 2;

    /// <summary>Time that the player spends in the menus before and after a race.</summary>
    private static readonly TimeSpan _travelTime = TimeSpan.FromMinutes(1);

    private readonly List<CarEventDescription> _events = [.. CarEventRecords.Build()];
    private CarEventDescription? _current;
    private int _duels;
    private int _races;
    private bool _hasCar;

    public void AfterRace(CareerPlayer player)
    {
        if (++_duels % DuelsBetween != 0 || _events.Find(each => each.AgentOngoing.Matches(player.Now.UtcDateTime)) is not { } open)
            return;
        if (!ReferenceEquals(open, _current))
        {
            _current = open;
            _races = 0;
            _hasCar = false;
        }
        if (open.FindRaceFromGlobalIndex(_races) is { } next)
            Drive(player, open, next);
        else if (!_hasCar && Buy(player, open.PurchasableBundleUniqueID))
            _hasCar = Enjoy(player, "the car of an event");
    }

    private static bool Enjoy(CareerPlayer player, string thing)
    {
        player.RecordPurchase(thing);
        player.RecordNews();
        return true;
    }

    private void Drive(CareerPlayer player, CarEventDescription open, CarEventRaceDescription next)
    {
        CareerRace race = player.Rules.GetAreaRules<CareerRules>().FindRace(open.MapElementEventId, next.RaceUID)!;
        player.Play(TimeSpan.FromSeconds(race.BestSeconds) + _travelTime);
        player.Map.Drive(open.MapElementEventId, next.RaceUID, race, Rank);
        int before = open.ComputeTierIndexFromRaceIndex(_races++);
        if (open.ComputeTierIndexFromRaceIndex(_races) > before && Buy(player, open.RacingTiers[before].TierPurchasableUniqueID))
            Enjoy(player, "a stage's prize");
    }

    /// <summary>Buys an item and sends the progress in the event, which the services check.</summary>
    private bool Buy(CareerPlayer player, string id) => player.Buy(id, new JsonObject { [Keys.CurrentRaceIndex.Value] = $"{_races}" });
}
