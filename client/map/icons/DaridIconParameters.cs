/*
 * Looks up the pictures for a map icon by the vehicles that an event allows. IconInfos keeps one
 * list for championships and one for races, and each lookup returns the first entry that matches.
 * A championship without a matching entry gets null, while a race falls back from its sub-class to
 * the whole class and at last to the normal entry.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>Which pictures the icons on the world map bear.</summary>
public static class DaridIconParameters
{
    /// <summary>The pictures of a button that may be locked.</summary>
    [Storable]
    public class SpriteInfosLockable
    {
        /// <summary>
        /// The pictures are optional, so users of the properties below must expect null.
        /// </summary>
        [Authored(Optional = true)] internal Sprite? _normal, _pressed, _locked, _lockedPressed;

        public Sprite? Normal => _normal;
        public Sprite? Pressed => _pressed;
        public Sprite? Locked => _locked;
        public Sprite? LockedPressed => _lockedPressed;
    }

    /// <summary>For the championships of a class, a sub-class or one vehicle, or for all others.</summary>
    public class ChampInfos : SpriteInfosLockable
    {
        public enum ChampionshipIconType
        {
            Normal = 0,
            Class = 1,
            Vehicle = 2,
            SubClass = 3,
        }

        /// <summary>
        /// Decides which of the fields below identifies the entry. For example, the lookups compare
        /// _vehicleId if the type is Vehicle and ignore it otherwise.
        /// </summary>
        [Authored] internal ChampionshipIconType _type;
        [Authored] internal Class _vehicleClass;
        [Authored] internal SubClass _vehicleSubClass;
        [Authored] internal int _vehicleId;
    }

    /// <summary>
    /// Adds no members. The separate type lets IconInfos&lt;T&gt; keep these entries in a list of
    /// their own type.
    /// </summary>
    public sealed class ChampPvPInfos : ChampInfos;

    public sealed class ChampSoloInfos : ChampInfos;

    /// <summary>For races, which know no single vehicles.</summary>
    public sealed class RaceInfos : SpriteInfosLockable
    {
        [Authored] internal ChampInfos.ChampionshipIconType _type;
        [Authored] internal Class _vehicleClass;
        [Authored] internal SubClass _vehicleSubClass;
    }

    /// <summary>Finds the pictures by the cars that an event allows.</summary>
    [Storable]
    public class IconInfos<T> where T : ChampInfos
    {
        /// <summary>
        /// The order matters if two entries have the same type and key: the search stops at the
        /// first, so the second stays hidden.
        /// </summary>
        [Authored] internal List<T> _champInfosList = [];
        [Authored] internal List<RaceInfos> _raceInfosList = [];

        /// <summary>
        /// This is the list itself, not a copy, so changes made through it affect the lookups.
        /// </summary>
        public List<T> ChampInfosList => _champInfosList;

        /// <summary>None if the event's own kind has no pictures.</summary>
        public T? GetChampInfos(Event mapEvent)
        {
            // The first restriction found decides: class, then sub-class, then vehicle, and of
            // each just the first element. An event with a class and vehicle 7 gets the entry of
            // the class, or null if there is none; vehicle 7 is not tried. The normal entry is for
            // events without any of the three.
            if (mapEvent.VehicleClasses.Count > 0) return GetChampInfos(mapEvent.VehicleClasses.GetByte(0));
            if (mapEvent.VehicleSubClasses.Count > 0) return GetChampInfos(mapEvent.VehicleSubClasses.GetByte(0));
            if (mapEvent.VehicleDescriptions is [var vehicle, ..])
                return _champInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Vehicle && entry._vehicleId == vehicle);
            return _champInfosList.Find(static entry => entry._type == ChampInfos.ChampionshipIconType.Normal);
        }

        public T? GetChampInfos(Class vehicleClass) =>
            _champInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Class && entry._vehicleClass == vehicleClass);

        /// <summary>
        /// Unlike the race lookup for a sub-class, this doesn't fall back to the whole class.
        /// </summary>
        public T? GetChampInfos(SubClass vehicleSubClass) =>
            _champInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.SubClass && entry._vehicleSubClass == vehicleSubClass);

        /// <summary>The usual pictures if the event's own kind has none.</summary>
        public RaceInfos? GetRaceInfos(Event mapEvent) => FindRaceInfos(mapEvent) ?? GetRaceInfosNormal();

        public RaceInfos? GetRaceInfos(Class vehicleClass) =>
            _raceInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.Class && entry._vehicleClass == vehicleClass);

        /// <summary>
        /// If the sub-class has no entry of its own, the catalog names the class it belongs to and
        /// that class is looked up. Null means that neither has pictures.
        /// </summary>
        public RaceInfos? GetRaceInfos(SubClass vehicleSubClass) =>
            _raceInfosList.Find(entry => entry._type == ChampInfos.ChampionshipIconType.SubClass && entry._vehicleSubClass == vehicleSubClass)
            ?? (global::Vehicle.Catalog.ClassesBySubClass.TryGetValue(vehicleSubClass, out Class whole) ? GetRaceInfos(whole) : null);

        /// <summary>
        /// The last resort for races. If the list lacks a normal entry, GetRaceInfos also returns
        /// null for an event.
        /// </summary>
        public RaceInfos? GetRaceInfosNormal() => _raceInfosList.Find(static entry => entry._type == ChampInfos.ChampionshipIconType.Normal);

        private RaceInfos? FindRaceInfos(Event mapEvent)
        {
            if (mapEvent.VehicleDescriptions is [var vehicle, ..])
            {
                // Race entries hold no vehicle id, so the first vehicle is reduced to its class.
                Class wanted = VehicleHelpers.GetVehicleClass(vehicle);
                return _raceInfosList.Find(entry => entry._vehicleClass == wanted);
            }
            if (mapEvent.VehicleClasses.Count > 0) return GetRaceInfos(mapEvent.VehicleClasses.GetByte(0));
            return mapEvent.VehicleSubClasses.Count > 0 ? GetRaceInfos(mapEvent.VehicleSubClasses.GetByte(0)) : null;
        }
    }

    public sealed class IconInfosChamp : IconInfos<ChampInfos>;

    public sealed class IconInfosChampPvP : IconInfos<ChampPvPInfos>;

    public sealed class IconInfosChampSolo : IconInfos<ChampSoloInfos>;
}
