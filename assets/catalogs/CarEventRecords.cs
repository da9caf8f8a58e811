using SeasonalContent;
using Zorvik.Assets.Cars;
using Zorvik.Assets.Series;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Assets.Catalogs;

/// <summary>Makes the events around one car: each month another one that players can also buy.</summary>
internal static class CarEventRecords
{
    private const int FirstYear = 2026, Months = 36;

    // Of a month.
    private const int FirstRaceDay = 4, LastRaceDay = 28;

    /// <summary>Longer races against better drivers from tier to tier.</summary>
    private static readonly (int[] Circuits, int Laps, float WorstRival, float BestRival)[] _tiers =
        [([0, 1], 2, 0.5f, 0.8f), ([2, 3], 3, 0.6f, 0.9f), ([4, 5, 6], 4, 0.7f, 1f)];

    public static IEnumerable<CarEventDescription> Build() => Enumerable.Range(0, Months).Select(static month =>
    {
        DateTime first = new DateTime(FirstYear, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddMonths(month);
        DateTime begin = first.AddDays(FirstRaceDay - 1), end = first.AddDays(LastRaceDay);
        TeamPlan team = SeriesTeams.All[month % MapRecords.DealerCars];
        return new CarEventDescription(SeriesIds.CarEvents + month)
        {
            _name = $"{team.Car} {first:yyyy-MM}", _mapElementEventId = SeriesIds.MapLentCarContests,
            _agentPreview = new() { _utcStart = first, _utcEnd = begin, _vehicleSettings = Lend(team), _raceUID = SeriesIds.MapPackRaces },
            _agentOngoing = new() { _utcStart = begin, _utcEnd = end, _vehicleSettings = Lend(team) },
            _agentClosed = new() { _utcStart = end, _utcEnd = first.AddMonths(1) },
            _racingTiers = [.. _tiers.Select(static tier => new CarEventTierDescription
            {
                _tierRaces = [.. tier.Circuits.Select(circuit => new CarEventRaceDescription
                {
                    _raceUID = SeriesIds.MapPackRaces + circuit,
                    _overrider = new RaceOverrider
                    {
                        _overrideFlags = MapRace.OverrideTarget.LapCount | MapRace.OverrideTarget.AiSetup, _lapCount = tier.Laps,
                        _aiSetup = RaceRecords.MakeRivals(tier.WorstRival, tier.BestRival),
                    },
                })],
            })],
        };
    });

    private static VehicleProfileGeneratorSettings Lend(TeamPlan team) => new()
    {
        _vehicleDescriptionChoice = DescriptionChoiceType.SpecificModel, _specificVehicle = VehicleRecords.ModelOf(team), _modifyParts = false,
        _paintsChoice = PaintChoiceType.FirstDefault,
    };
}
