/*
 * Holds the authored image sets for icons on the world map and picks the set that fits an event,
 * race, daily event or dealer. Championship and race lookups by event first ask GetPvPInfos for a
 * multiplayer set and turn to the solo set when it returns null. The other lookups go straight to
 * one table's GetInfos. Single results are nullable, so a caller has to cope with a missing entry.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.UI;

public static partial class DaridIconParameters
{
    /// <summary>The images of all icons on the world map.</summary>
    public sealed class MapDaridIconParameters : DataAsset
    {
        /// <summary>
        /// Serves the events for which AsEventPvP returns null, and the lookups that ask for solo
        /// images by name.
        /// </summary>
        [Authored]
        internal IconInfosChampSolo _champSoloInfos = new();

        /// <summary>
        /// Serves the multiplayer events that are left over: not ranked and not in need of tickets.
        /// </summary>
        [Authored]
        internal IconInfosChampPvP _champPvPInfos = new();

        [Authored]
        internal IconInfosChampPvP _champPvPTicketInfos = new();

        /// <summary>
        /// Serves ranked events, even those that need tickets, because GetPvPInfos tests for
        /// EventRanked before it looks at TicketsNeeded.
        /// </summary>
        [Authored]
        internal IconInfosChampPvP _champLeagueInfos = new();

        [Authored]
        internal GameModeInfos _gameModeInfos = new();

        [Authored]
        internal DailySoloInfos _dailyEventSoloInfos = new();

        [Authored]
        internal VehicleDealerInfos _vehicleDealerInfos = new();

        public IconInfosChampSolo ChampSoloInfos => _champSoloInfos;
        public IconInfosChampPvP ChampPvPInfos => _champPvPInfos;
        public IconInfosChampPvP ChampPvPTicketInfos => _champPvPTicketInfos;
        public IconInfosChampPvP ChampLeagueInfos => _champLeagueInfos;
        public GameModeInfos GameModeSpriteInfos => _gameModeInfos;
        public DailySoloInfos DailySpriteInfos => _dailyEventSoloInfos;
        public VehicleDealerInfos VehicleDealerInfos => _vehicleDealerInfos;

        /// <summary>
        /// The kind of event decides, not the result found: if the multiplayer set answers null,
        /// the solo set is not tried as a second choice.
        /// </summary>
        public ChampInfos? GetChampInfos(Event mapEvent) =>
            GetPvPInfos(mapEvent) is { } versus ? versus.GetChampInfos(mapEvent) : _champSoloInfos.GetChampInfos(mapEvent);

        public RaceInfos? GetRaceInfos(Event mapEvent) =>
            GetPvPInfos(mapEvent) is { } versus ? versus.GetRaceInfos(mapEvent) : _champSoloInfos.GetRaceInfos(mapEvent);

        /// <summary>
        /// Skips the multiplayer check that GetChampInfos makes, so the solo set is searched
        /// whatever the kind of event.
        /// </summary>
        public ChampSoloInfos? GetChampSoloInfos(Event mapEvent) => _champSoloInfos.GetChampInfos(mapEvent);

        public ChampSoloInfos? GetChampSoloInfos(Class vehicleClass) => _champSoloInfos.GetChampInfos(vehicleClass);

        public ChampSoloInfos? GetChampSoloInfos(SubClass vehicleSubClass) => _champSoloInfos.GetChampInfos(vehicleSubClass);

        public RaceInfos? GetRaceSoloInfosNormal() => _champSoloInfos.GetRaceInfosNormal();

        /// <summary>
        /// Passes on just the race's Type, so races of the same mode share their images.
        /// </summary>
        public GameModeSpriteInfos? GetRaceGameModeInfos(MapRace race) => _gameModeInfos.GetInfos(race.Type);

        public GameModeSpriteInfos? GetRaceGameModeInfos(RaceModeType raceMode) => _gameModeInfos.GetInfos(raceMode);

        public DailySoloSpriteInfos? GetDailyEventSoloInfos(DailyEventSolo dailyEvent) => _dailyEventSoloInfos.GetInfos(dailyEvent.Rarity);

        public DailySoloSpriteInfos? GetDailyEventSoloInfos(DailyEventRarity rarity) => _dailyEventSoloInfos.GetInfos(rarity);

        /// <summary>Returns the images for the dealer's sub-classes, followed by the images for its constructors. Missing images are null.</summary>
        public List<VehicleDealerSpriteInfos?> GetVehicleDealerInfos(CarDealer dealer) =>
            [
                .. dealer.GetSubClassList(checkVehicleExist: false).Select(_vehicleDealerInfos.GetInfos),
                .. dealer.GetConstructorList(checkVehicleExist: false).Select(_vehicleDealerInfos.GetInfos),
            ];

        /// <summary>
        /// The id is a plain int, so a vehicle id would compile here too and be looked up as a
        /// constructor.
        /// </summary>
        public VehicleDealerSpriteInfos? GetVehicleDealerInfosForConstructor(int constructorId) =>
            _vehicleDealerInfos.GetInfos(constructorId);

        /// <summary>Returns the images for a multiplayer event, or null for single-player events.</summary>
        private IconInfosChampPvP? GetPvPInfos(Event mapEvent) =>
            mapEvent.AsEventPvP() switch
            {
                null => null,
                EventRanked => _champLeagueInfos,
                { TicketsNeeded: true } => _champPvPTicketInfos,
                _ => _champPvPInfos,
            };
    }
}
