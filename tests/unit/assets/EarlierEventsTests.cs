using System.Globalization;
using Zorvik.Assets.Catalogs;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Event;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Assets;

/// <summary>
/// Tests that new circuits and teams don't change the events of version 1.3, in which players have times, points and prizes that they haven't collected.
/// </summary>
public sealed class EarlierEventsTests : GameTest
{
    [Fact]
    public void EventsOfVersion13AreUnchanged()
    {
        using var reader = new StreamReader(GetType().Assembly.GetManifestResourceStream("1.3 events")!);
        string[] stored = reader.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
        string[] current = [.. ListSeasons(), .. ListMapEvents()];
        string[] changed = [.. stored.Except(current)];
        Assert.True(
            changed.Length == 0,
            $"Players would lose results or prizes, because these events have changed:\n{string.Join('\n', changed)}"
        );
    }

    private static IEnumerable<string> ListSeasons()
    {
        GrandPrixRules rules = GrandPrixServiceRules.Build();
        foreach (GrandPrixSeason season in rules.Seasons)
        {
            string name = $"season {season.UID}";
            yield return $"{name}: {Write(season.Begin)} to {Write(season.End)}, results until {Write(season.Over)}";
            yield return $"{name}: prizes for {string.Join(", ", rules.TiersOf(season).Select(static tier => tier.Points))} points";
            if (season.EntryRules.Cars is { } cars)
                yield return $"{name}: cars {string.Join(", ", cars)}";
            foreach ((int place, GrandPrixEvent prix) in season.Events.Index())
                yield return $"{name}: grand prix {place} is {prix.UID} on {prix.Course} from {Write(prix.Begin)}";
            foreach (GrandPrixSpecial prize in season.Specials)
                yield return $"{name}: prize {prize.UID} on {Write(prize.Results)} for {string.Join(", ", prize.Events)}";
        }
    }

    private static IEnumerable<string> ListMapEvents()
    {
        MapElementCatalog map = MapRecords.Build();
        foreach (Event contest in map.ConstructMapElementEventsArray())
        {
            foreach (int race in contest.RacesUIDs)
                yield return $"event {contest.UniqueID}: race {race} on {map.FindMapElementRace(race)!.TrackUID}";
            if (contest is ChampionshipSolo cup)
                foreach (int car in cup.VehicleDescriptions)
                    yield return $"event {contest.UniqueID}: car {car}";
        }
        foreach (int car in ((CarDealer)map.FindLevel(MapRecords.Dealer)!).BaseVehicleList)
            yield return $"dealer: car {car}";
        foreach (SeasonalContent.CarEventDescription month in CarEventRecords.Build())
            yield return $"car event {month.UniqueID}: {month._purchasableBundleUniqueID}, {month.AgentOngoing._vehicleSettings._specificVehicle}";
        var drivers = new CareerPilots(new GameRules { Duels = DuelRecords.Build() });
        yield return $"contests: rivals {string.Join(", ", drivers.Compete(0, 1.0, 1.0).Select(static rival => rival.Pilot.ShortName))}";
    }

    private static string Write(DateTime time) => time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
}
