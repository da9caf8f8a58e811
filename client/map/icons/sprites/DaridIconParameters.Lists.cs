using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

// The first matching entry of each list is used.
public static partial class DaridIconParameters
{
    /// <summary>Finds images by the cars that an event allows.</summary>
    [Storable]
    public class IconInfos<T>
        where T : ChampInfos
    {
        [Authored]
        internal List<T> _champInfosList = [];

        [Authored]
        internal List<RaceInfos> _raceInfosList = [];

        public List<T> ChampInfosList => _champInfosList;

        /// <summary>
        /// Returns the images for the event's cars, or the normal images if all cars are allowed. Returns null if there are no such images.
        /// </summary>
        public T? GetChampInfos(Event mapEvent)
        {
            if (mapEvent.VehicleClasses.Count > 0)
                return GetChampInfos(mapEvent.VehicleClasses.GetByte(0));
            if (mapEvent.VehicleSubClasses.Count > 0)
                return GetChampInfos(mapEvent.VehicleSubClasses.GetByte(0));
            if (mapEvent.VehicleDescriptions is [var vehicle, ..])
                return _champInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Vehicle && entry._vehicleId == vehicle);
            return _champInfosList.Find(static entry => entry._type == ChampInfos.ChampionshipIconType.Normal);
        }

        public T? GetChampInfos(Class vehicleClass) =>
            _champInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Class && entry._vehicleClass == vehicleClass);

        public T? GetChampInfos(SubClass vehicleSubClass) =>
            _champInfosList.Find(entry =>
                entry._type == ChampInfos.ChampionshipIconType.SubClass && entry._vehicleSubClass == vehicleSubClass
            );

        /// <summary>Returns the images for the event's cars, or the normal images if there are none.</summary>
        public RaceInfos? GetRaceInfos(Event mapEvent) => FindRaceInfos(mapEvent) ?? GetRaceInfosNormal();

        public RaceInfos? GetRaceInfos(Class vehicleClass) =>
            _raceInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Class && entry._vehicleClass == vehicleClass);

        public RaceInfos? GetRaceInfos(SubClass vehicleSubClass)
        {
            RaceInfos? infos = _raceInfosList.Find(entry =>
                entry._type == ChampInfos.ChampionshipIconType.SubClass && entry._vehicleSubClass == vehicleSubClass
            );
            if (infos is not null)
                return infos;
            return global::Vehicle.Catalog.ClassesBySubClass.TryGetValue(vehicleSubClass, out Class whole) ? GetRaceInfos(whole) : null;
        }

        public RaceInfos? GetRaceInfosNormal() =>
            _raceInfosList.Find(static entry => entry._type == ChampInfos.ChampionshipIconType.Normal);

        private RaceInfos? FindRaceInfos(Event mapEvent)
        {
            if (mapEvent.VehicleDescriptions is [var vehicle, ..])
            {
                Class vehicleClass = VehicleHelpers.GetVehicleClass(vehicle);
                return _raceInfosList.Find(entry => entry._vehicleClass == vehicleClass);
            }
            if (mapEvent.VehicleClasses.Count > 0)
                return GetRaceInfos(mapEvent.VehicleClasses.GetByte(0));
            return mapEvent.VehicleSubClasses.Count > 0 ? GetRaceInfos(mapEvent.VehicleSubClasses.GetByte(0)) : null;
        }
    }

    public sealed class IconInfosChamp : IconInfos<ChampInfos>;

    public sealed class IconInfosChampPvP : IconInfos<ChampPvPInfos>;

    public sealed class IconInfosChampSolo : IconInfos<ChampSoloInfos>;

    [Storable]
    public sealed class GameModeInfos
    {
        [Authored]
        internal List<GameModeSpriteInfos> _spriteInfos = [];

        public List<GameModeSpriteInfos> SpriteInfos => _spriteInfos;

        public GameModeSpriteInfos? GetInfos(MapElementType type) => _spriteInfos.Find(entry => entry._mapElementType == type);

        public GameModeSpriteInfos? GetInfos(RaceModeType type) => _spriteInfos.Find(entry => entry._raceModeType == type);
    }

    [Storable]
    public sealed class DailySoloInfos
    {
        [Authored]
        internal List<DailySoloSpriteInfos> _dailySpriteInfos = [];

        // Shared by all rarities.
        [Authored]
        internal Sprite? _unrevealed;

        [Authored]
        internal Sprite? _unrevealedPressed;

        [Authored]
        internal Sprite? _unrevealedOutScreen;

        [Authored]
        internal Sprite? _unrevealedOutScreenPressed;

        [Authored]
        internal Sprite? _locked;

        [Authored]
        internal Sprite? _lockedPressed;

        [Authored]
        internal Sprite? _lockedOutScreen;

        [Authored]
        internal Sprite? _lockedOutScreenPressed;

        [Authored]
        internal Sprite? _shortcutUnrevealed;

        [Authored]
        internal Sprite? _shortcutUnrevealedPressed;

        [Authored]
        internal Sprite? _shortcutLocked;

        [Authored]
        internal Sprite? _shortcutLockedPressed;

        public List<DailySoloSpriteInfos> DailySpriteInfos => _dailySpriteInfos;
        public Sprite? Unrevealed => _unrevealed;
        public Sprite? UnrevealedPressed => _unrevealedPressed;
        public Sprite? UnrevealedOutScreen => _unrevealedOutScreen;
        public Sprite? UnrevealedOutScreenPressed => _unrevealedOutScreenPressed;
        public Sprite? Locked => _locked;
        public Sprite? LockedPressed => _lockedPressed;
        public Sprite? LockedOutScreen => _lockedOutScreen;
        public Sprite? LockedOutScreenPressed => _lockedOutScreenPressed;
        public Sprite? ShortcutUnrevealed => _shortcutUnrevealed;
        public Sprite? ShortcutUnrevealedPressed => _shortcutUnrevealedPressed;
        public Sprite? ShortcutLocked => _shortcutLocked;
        public Sprite? ShortcutLockedPressed => _shortcutLockedPressed;

        public DailySoloSpriteInfos? GetInfos(DailyEventRarity rarity) => _dailySpriteInfos.Find(entry => entry._rarity == rarity);
    }

    [Storable]
    public sealed class VehicleDealerInfos
    {
        [Authored]
        internal List<VehicleDealerSpriteInfos> _spriteInfos = [];

        public List<VehicleDealerSpriteInfos> SpriteInfos => _spriteInfos;

        public VehicleDealerSpriteInfos? GetInfos(Class vehicleClass) =>
            _spriteInfos.Find(entry => entry._type == VehicleDealerSpriteInfos.IconType.Class && entry._vehicleClass == vehicleClass);

        public VehicleDealerSpriteInfos? GetInfos(SubClass vehicleSubClass) =>
            _spriteInfos.Find(entry =>
                entry._type == VehicleDealerSpriteInfos.IconType.SubClass && entry._vehicleSubClass == vehicleSubClass
            );

        public VehicleDealerSpriteInfos? GetInfos(int constructorId) =>
            _spriteInfos.Find(entry =>
                entry._type == VehicleDealerSpriteInfos.IconType.Constructor && entry._vehicleConstructor == constructorId
            );
    }
}
