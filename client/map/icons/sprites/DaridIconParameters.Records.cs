/*
 * Defines the records that tie map icon images to the thing they stand for, such as a class, a
 * sub-class, a vehicle, a race mode or a rarity. Records that can stand for several kinds of thing
 * carry a type tag, and only the key field named by that tag has a meaning; the other key fields
 * keep their defaults. Readers therefore check Type before they use a key. The constructors that
 * take a key leave the images null, to be filled in from authored data or through the setters that
 * some images have.
 */
using Vehicle;
using Zorvik.Brenik.Catalogs.MapElement;

namespace Zorvik.UI;

/// <summary>The images of the icons on the world map.</summary>
public static partial class DaridIconParameters
{
    /// <summary>
    /// Base of the championship, race and daily event records. GameModeSpriteInfos and
    /// VehicleDealerSpriteInfos stand outside this hierarchy and declare their own normal and
    /// pressed images, so they can't be passed as a SpriteInfos.
    /// </summary>
    [Storable]
    public class SpriteInfos
    {
        [Authored]
        internal Sprite? _spriteNormal;

        [Authored]
        internal Sprite? _spritePressed;

        public Sprite? SpriteNormal => _spriteNormal;
        public Sprite? SpritePressed
        {
            get => _spritePressed;
            set => _spritePressed = value;
        }

        /// <summary>
        /// ChampInfos and RaceInfos override this to describe their key and embed it in their
        /// ToString. The base ToString does not call it, so a subclass that overrides only this
        /// method still prints "none".
        /// </summary>
        protected virtual string GetTypeString() => "none";

        public override string ToString() => "none";
    }

    /// <summary>Images of a button that can be locked.</summary>
    public class SpriteInfosLockable : SpriteInfos
    {
        [Authored]
        internal Sprite? _spriteLocked;

        [Authored]
        internal Sprite? _spriteLockedPressed;

        public Sprite? SpriteLocked
        {
            get => _spriteLocked;
            set => _spriteLocked = value;
        }

        public Sprite? SpriteLockedPressed
        {
            get => _spriteLockedPressed;
            set => _spriteLockedPressed = value;
        }
    }

    /// <summary>Images for championships of a class, a sub-class or one vehicle, or for all others.</summary>
    public class ChampInfos : SpriteInfosLockable
    {
        /// <summary>
        /// Tells which key field of a ChampInfos or RaceInfos counts. The values are fixed by hand
        /// and don't follow the order from broad to narrow: SubClass is 3, after Vehicle.
        /// Renumbering them would change the meaning of data that holds the numbers.
        /// </summary>
        public enum ChampionshipIconType
        {
            /// <summary>
            /// Being 0, this is the type of a record whose constructor sets none. No key field
            /// applies to it.
            /// </summary>
            Normal = 0,
            Class = 1,
            /// <summary>
            /// Used by ChampInfos alone. RaceInfos has no vehicle id to go with it.
            /// </summary>
            Vehicle = 2,
            SubClass = 3,
        }

        /// <summary>
        /// The constructors set this together with the matching key, so that the two agree. Code
        /// that writes the fields directly has to keep them in step.
        /// </summary>
        [Authored]
        internal ChampionshipIconType _type;

        /// <summary>
        /// Counts only when _type is Class. In other records it holds the default value, so
        /// comparing it without checking the type can give a false match.
        /// </summary>
        [Authored]
        internal Class _vehicleClass;

        /// <summary>
        /// Starts at A1, so finding A1 here doesn't show that the record is for that sub-class. For
        /// example, new ChampInfos(5) has type Vehicle, vehicle id 5 and still sub-class A1.
        /// </summary>
        [Authored]
        internal SubClass _vehicleSubClass = SubClass.A1;

        /// <summary>
        /// Counts only when _type is Vehicle and is 0 in records made by the other constructors.
        /// </summary>
        [Authored]
        internal int _vehicleId;

        public ChampInfos() { }

        public ChampInfos(Class vehicleClass) => (_type, _vehicleClass) = (ChampionshipIconType.Class, vehicleClass);

        public ChampInfos(SubClass vehicleSubClass) => (_type, _vehicleSubClass) = (ChampionshipIconType.SubClass, vehicleSubClass);

        /// <summary>
        /// An int means a vehicle id here, whereas the int constructor of VehicleDealerSpriteInfos
        /// takes a constructor id.
        /// </summary>
        public ChampInfos(int vehicleId) => (_type, _vehicleId) = (ChampionshipIconType.Vehicle, vehicleId);

        public ChampionshipIconType Type => _type;
        public Class VehicleClass => _vehicleClass;
        public SubClass VehicleSubClass => _vehicleSubClass;
        public int VehicleId => _vehicleId;

        /// <summary>
        /// Lets code that holds a ChampInfos reach the solo images without a cast. ChampSoloInfos
        /// overrides it to return itself, and other records answer null.
        /// </summary>
        public virtual ChampSoloInfos? AsChampSoloInfo() => null;

        /// <summary>
        /// Counterpart of AsChampSoloInfo for multiplayer: ChampPvPInfos returns itself, so at most
        /// one of the two methods gives a result for a record.
        /// </summary>
        public virtual ChampPvPInfos? AsChampPvPInfo() => null;

        public override string ToString() => $"Championship info : {GetTypeString()}";

        /// <summary>
        /// Formats just the key that _type selects. The vehicle's name is looked up on each call,
        /// and "(no car)" replaces it if the vehicle or its name is missing: id 12 without a match
        /// gives "Vehicle (12) (no car)". The last arm catches numbers outside the enum.
        /// </summary>
        protected override string GetTypeString() =>
            _type switch
            {
                ChampionshipIconType.Normal => "Normal",
                ChampionshipIconType.Class => $"Class {_vehicleClass}",
                ChampionshipIconType.SubClass => $"SubClass {_vehicleSubClass}",
                ChampionshipIconType.Vehicle => $"Vehicle ({_vehicleId}) {VehicleHelpers.Find(_vehicleId)?.Name ?? "(no car)"}",
                _ => "error",
            };
    }

    /// <summary>
    /// Extends the lockable images with two levels of progress. Type, keys and GetTypeString come
    /// from ChampInfos, so the constructors only pass their key on to the base.
    /// </summary>
    public sealed class ChampSoloInfos : ChampInfos
    {
        // For championships with all stars.
        [Authored]
        internal Sprite? _spriteComplete;

        [Authored]
        internal Sprite? _spriteCompletePressed;

        // For championships with at least one star in each race.
        [Authored]
        internal Sprite? _spriteValidated;

        [Authored]
        internal Sprite? _spriteValidatedPressed;

        public ChampSoloInfos() { }

        public ChampSoloInfos(Class vehicleClass)
            : base(vehicleClass) { }

        public ChampSoloInfos(SubClass vehicleSubClass)
            : base(vehicleSubClass) { }

        public ChampSoloInfos(int vehicleId)
            : base(vehicleId) { }

        public Sprite? SpriteComplete => _spriteComplete;
        public Sprite? SpriteCompletePressed => _spriteCompletePressed;
        public Sprite? SpriteValidated => _spriteValidated;
        public Sprite? SpriteValidatedPressed => _spriteValidatedPressed;

        /// <summary>
        /// Narrows the return type to non-null, so code that already has a ChampSoloInfos needs no
        /// null check.
        /// </summary>
        public override ChampSoloInfos AsChampSoloInfo() => this;

        public override string ToString() => $"Championship Solo info : {GetTypeString()}";
    }

    /// <summary>
    /// Can be built for a class or a vehicle but, unlike ChampSoloInfos, has no constructor for a
    /// sub-class. A sub-class record needs its type and key set through the fields.
    /// </summary>
    public sealed class ChampPvPInfos : ChampInfos
    {
        [Authored]
        internal Sprite? _spriteComingSoon; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteComingSoonPressed; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteFinished; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteFinishedPressed; // Stored; nothing reads it.

        public ChampPvPInfos() { }

        public ChampPvPInfos(Class vehicleClass)
            : base(vehicleClass) { }

        public ChampPvPInfos(int vehicleId)
            : base(vehicleId) { }

        public Sprite? SpriteComingSoon
        {
            get => _spriteComingSoon;
            set => _spriteComingSoon = value;
        }

        public Sprite? SpriteComingSoonPressed
        {
            get => _spriteComingSoonPressed;
            set => _spriteComingSoonPressed = value;
        }

        public Sprite? SpriteFinished
        {
            get => _spriteFinished;
            set => _spriteFinished = value;
        }

        public Sprite? SpriteFinishedPressed
        {
            get => _spriteFinishedPressed;
            set => _spriteFinishedPressed = value;
        }

        public override ChampPvPInfos AsChampPvPInfo() => this;

        public override string ToString() => $"Championship PvP info : {GetTypeString()}";
    }

    /// <summary>Images for races. They can't be specific to one vehicle.</summary>
    public sealed class RaceInfos : SpriteInfosLockable
    {
        /// <summary>
        /// Borrows the championship enum, but the constructors here produce only Normal, Class and
        /// SubClass.
        /// </summary>
        [Authored]
        internal ChampInfos.ChampionshipIconType _type;

        [Authored]
        internal Class _vehicleClass;

        [Authored]
        internal SubClass _vehicleSubClass = SubClass.A1;

        /// <summary>
        /// Leaves the type at Normal, which marks images that are not tied to a class or sub-class.
        /// </summary>
        public RaceInfos() { }

        public RaceInfos(Class vehicleClass) => (_type, _vehicleClass) = (ChampInfos.ChampionshipIconType.Class, vehicleClass);

        public RaceInfos(SubClass vehicleSubClass) =>
            (_type, _vehicleSubClass) = (ChampInfos.ChampionshipIconType.SubClass, vehicleSubClass);

        public ChampInfos.ChampionshipIconType Type => _type;
        public Class VehicleClass => _vehicleClass;
        public SubClass VehicleSubClass => _vehicleSubClass;

        public override string ToString() => $"Race info : {GetTypeString()}";

        /// <summary>
        /// Has no arm for Vehicle, so that value gives "error", just like a number outside the
        /// enum.
        /// </summary>
        protected override string GetTypeString() =>
            _type switch
            {
                ChampInfos.ChampionshipIconType.Normal => "Normal",
                ChampInfos.ChampionshipIconType.Class => $"Class {_vehicleClass}",
                ChampInfos.ChampionshipIconType.SubClass => $"SubClass {_vehicleSubClass}",
                _ => "error",
            };
    }

    /// <summary>Images for a race mode.</summary>
    [Storable]
    public sealed class GameModeSpriteInfos
    {
        /// <summary>
        /// A new record stands for time attack in both keys. The two keys are stored independently:
        /// the constructor takes both and derives neither from the other.
        /// </summary>
        [Authored]
        internal MapElementType _mapElementType = MapElementType.RaceTimeAttack;

        [Authored]
        internal RaceModeType _raceModeType = RaceModeType.TimeAttack;

        [Authored]
        internal Sprite? _spriteNormal;

        [Authored]
        internal Sprite? _spritePressed;

        [Authored]
        internal Sprite? _spriteMiniNormal;

        [Authored]
        internal Sprite? _spriteMiniPressed; // Stored; nothing reads it.

        public GameModeSpriteInfos() { }

        public GameModeSpriteInfos(MapElementType mapElementType, RaceModeType raceModeType) =>
            (_mapElementType, _raceModeType) = (mapElementType, raceModeType);

        public MapElementType MapElementType => _mapElementType;
        public RaceModeType RaceModeType => _raceModeType;
        public Sprite? SpriteNormal => _spriteNormal;
        public Sprite? SpritePressed => _spritePressed;
        public Sprite? SpriteMiniNormal => _spriteMiniNormal;
        public Sprite? SpriteMiniPressed => _spriteMiniPressed;
    }

    /// <summary>Images for the daily events of one rarity.</summary>
    public sealed class DailySoloSpriteInfos : SpriteInfos
    {
        /// <summary>
        /// The record's only key. There is no type tag, because these records differ by nothing but
        /// rarity.
        /// </summary>
        [Authored]
        internal DailyEventRarity _rarity;

        // Shown at the screen's edge.
        [Authored]
        internal Sprite? _spriteOutScreen;

        [Authored]
        internal Sprite? _spriteOutScreenPressed;

        [Authored]
        internal Sprite? _spriteNormalCooldown; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteNormalCooldownPressed; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteOutScreenCooldown; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteOutScreenCooldownPressed; // Stored; nothing reads it.

        [Authored]
        internal Sprite? _spriteShortcut;

        [Authored]
        internal Sprite? _spriteShortcutPressed;

        /// <summary>
        /// Leaves the rarity at its default value, so the record looks the same as one made for
        /// that rarity.
        /// </summary>
        public DailySoloSpriteInfos() { }

        public DailySoloSpriteInfos(DailyEventRarity rarity) => _rarity = rarity;

        public DailyEventRarity Rarity => _rarity;
        public Sprite? SpriteOutScreen => _spriteOutScreen;
        public Sprite? SpriteOutScreenPressed => _spriteOutScreenPressed;
        public Sprite? SpriteNormalCooldown => _spriteNormalCooldown;
        public Sprite? SpriteNormalCooldownPressed => _spriteNormalCooldownPressed;
        public Sprite? SpriteOutScreenCooldown => _spriteOutScreenCooldown;
        public Sprite? SpriteOutScreenCooldownPressed => _spriteOutScreenCooldownPressed;
        public Sprite? SpriteShortcut => _spriteShortcut;
        public Sprite? SpriteShortcutPressed => _spriteShortcutPressed;

        /// <summary>
        /// Prints the rarity directly and doesn't go through GetTypeString, which still answers
        /// "none" for this type.
        /// </summary>
        public override string ToString() => $"DailyEvent info : {_rarity}";
    }

    /// <summary>Images for what a dealer sells: a class, a sub-class or a constructor.</summary>
    [Storable]
    public sealed class VehicleDealerSpriteInfos
    {
        /// <summary>
        /// The numbers differ from those of ChampionshipIconType: 1 is Constructor here but Class
        /// there, and SubClass is 2 here but 3 there. A cast from one enum to the other would
        /// select the wrong key.
        /// </summary>
        public enum IconType
        {
            Class = 0,
            Constructor = 1,
            SubClass = 2,
        }

        /// <summary>
        /// Selects which of the three keys below counts: class, sub-class or constructor.
        /// </summary>
        [Authored]
        internal IconType _type;

        [Authored]
        internal Class _vehicleClass;

        [Authored]
        internal SubClass _vehicleSubClass = SubClass.A1;

        [Authored]
        internal int _vehicleConstructor;

        [Authored]
        internal Sprite? _spriteNormal;

        [Authored]
        internal Sprite? _spritePressed;

        public VehicleDealerSpriteInfos() { }

        /// <summary>
        /// Sets no type, because the default 0 already is IconType.Class. This constructor depends
        /// on that number, so Class has to stay 0.
        /// </summary>
        public VehicleDealerSpriteInfos(Class vehicleClass) => _vehicleClass = vehicleClass;

        public VehicleDealerSpriteInfos(SubClass vehicleSubClass) => (_type, _vehicleSubClass) = (IconType.SubClass, vehicleSubClass);

        /// <summary>
        /// Takes a constructor id. The type has to be set here, since without it the record would
        /// count as one for a class.
        /// </summary>
        public VehicleDealerSpriteInfos(int constructorId) => (_type, _vehicleConstructor) = (IconType.Constructor, constructorId);

        /// <summary>
        /// Has no setter, although the keys do. Assigning VehicleConstructor to a record of type
        /// Class stores the id but leaves the type at Class, so a record changes its kind only
        /// through the field.
        /// </summary>
        public IconType Type => _type;
        public Class VehicleClass
        {
            get => _vehicleClass;
            set => _vehicleClass = value;
        }

        public SubClass VehicleSubClass
        {
            get => _vehicleSubClass;
            set => _vehicleSubClass = value;
        }

        public int VehicleConstructor
        {
            get => _vehicleConstructor;
            set => _vehicleConstructor = value;
        }

        public Sprite? SpriteNormal
        {
            get => _spriteNormal;
            set => _spriteNormal = value;
        }

        public Sprite? SpritePressed
        {
            get => _spritePressed;
            set => _spritePressed = value;
        }
    }
}
