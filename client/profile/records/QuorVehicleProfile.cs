/*
 * Holds what makes up one car and tracks whether it changed. Setters such as that of DescUniqueID
 * edit through Change; paints and decals can also be reached by target, with PaintOf and DecalOf
 * mapping a target to its field. Parts, modules and the sticker track their own changes, so
 * IsDirty and _CleanDirty combine them with the car's flag. Clear and the JSON code write fields
 * directly, and Clear ends by marking the car clean.
 */
using System.Runtime.CompilerServices;
using Vehicle;
using Zorvik.Rendering.Sticker;
using Zorvik.Savegame;
using Zorvik.Serialization;

namespace QuorProfile;

/// <summary>The setup of a car: model, parts, paints and livery. <see cref="int.MaxValue"/> stands for none.</summary>
public sealed partial class QuorVehicleProfile : IProfile, ISavable
{
    /// <summary>Stands for a car without an ID.</summary>
    public const int NoUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _descUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _modelDescUniqueID = int.MaxValue;

    [DtdSerializeField]
    private string _name = "";

    /// <summary>
    /// The list object is never replaced: reading and clearing change its content, so a reference
    /// obtained through TypedPartProfiles keeps showing the car's present parts. The same goes for
    /// the modules below.
    /// </summary>
    [DtdSerializeField]
    private readonly DirtyList<QuorVehicleTypedPartProfile> _typedPartProfiles = new();

    [DtdSerializeField]
    private readonly DirtyList<QuorCraftingModuleProfile> _moduleProfiles = new();

    [DtdSerializeField]
    private int _paintBodyPrimaryUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _paintBodySecondaryUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _paintWheelPrimaryUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _paintWheelSecondaryUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _decalBodyCompleteUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _decalSteeringWheelUniqueID = int.MaxValue;

    [DtdSerializeField]
    private int _uniqueID = int.MaxValue;

    /// <summary>
    /// Changed only by copying, Clear and SetFromJSON; the Wear property neither shows nor sets it.
    /// ToJSONString, WearUI and Equals use this field.
    /// </summary>
    [DtdSerializeField]
    private int _wear = WearHelper.MAX_WEAR;

    [DtdSerializeField]
    private IStickerDescription _sticker = StickerHelper.CreateStickerDescription();

    public QuorVehicleProfile() { }

    /// <summary>Creates a copy that shares no objects.</summary>
    public QuorVehicleProfile(QuorVehicleProfile other, int uniqueID)
    {
        _uniqueID = uniqueID;
        _descUniqueID = other._descUniqueID;
        _modelDescUniqueID = other._modelDescUniqueID;
        _name = other._name;
        _wear = other._wear;
        CopyCosmeticsFrom(other);
        // Cloned, because a sticker can be edited in place and both cars would otherwise share one
        // livery.
        _sticker = other._sticker.Clone();
        // Each part gets its own object for the same reason: with shared parts, a change on one
        // car would show on the other.
        foreach (QuorVehicleTypedPartProfile part in other._typedPartProfiles)
            _typedPartProfiles._CleanAdd(new QuorVehicleTypedPartProfile(part));
        foreach (QuorCraftingModuleProfile module in other._moduleProfiles)
            _moduleProfiles._CleanAdd(new QuorCraftingModuleProfile(module));
        _SetDirty();
    }

    /// <summary>The ID among the owner's cars. Changing the ID doesn't mark the profile as changed.</summary>
    public int UniqueID
    {
        get => _uniqueID;
        set => _uniqueID = value;
    }

    public int DescUniqueID
    {
        get => _descUniqueID;
        set => Change(ref _descUniqueID, value);
    }

    public int ModelDescUniqueID
    {
        get => _modelDescUniqueID;
        set => Change(ref _modelDescUniqueID, value);
    }

    public string Name
    {
        get => _name;
        set => Change(ref _name, value);
    }

    public int PaintBodyPrimaryUniqueID
    {
        get => _paintBodyPrimaryUniqueID;
        set => Change(ref _paintBodyPrimaryUniqueID, value);
    }

    public int PaintBodySecondaryUniqueID
    {
        get => _paintBodySecondaryUniqueID;
        set => Change(ref _paintBodySecondaryUniqueID, value);
    }

    public int PaintWheelPrimaryUniqueID
    {
        get => _paintWheelPrimaryUniqueID;
        set => Change(ref _paintWheelPrimaryUniqueID, value);
    }

    public int PaintWheelSecondaryUniqueID
    {
        get => _paintWheelSecondaryUniqueID;
        set => Change(ref _paintWheelSecondaryUniqueID, value);
    }

    public int DecalBodyCompleteUniqueID
    {
        get => _decalBodyCompleteUniqueID;
        set => Change(ref _decalBodyCompleteUniqueID, value);
    }

    public int DecalSteeringWheelUniqueID
    {
        get => _decalSteeringWheelUniqueID;
        set => Change(ref _decalSteeringWheelUniqueID, value);
    }

    public DirtyList<QuorVehicleTypedPartProfile> TypedPartProfiles => _typedPartProfiles;
    public DirtyList<QuorCraftingModuleProfile> ModuleProfiles => _moduleProfiles;

    /// <summary>The car's condition. Always the value of a new car, because cars don't wear out.</summary>
    public int Wear
    {
        get => WearHelper.MAX_WEAR;
        set { }
    }

    /// <summary>
    /// Reads the stored wear, not Wear: 75 / 100f gives 0.75. Dividing by the int 100 would cut
    /// that to 0.
    /// </summary>
    public float WearUI => _wear / 100f;

    /// <summary>
    /// Compared by reference, so a different object with the same content still marks the car as
    /// changed. Edits inside the present sticker are left to its own flag, which IsDirty asks for.
    /// </summary>
    public IStickerDescription Sticker
    {
        get => _sticker;
        set
        {
            if (!ReferenceEquals(_sticker, value))
                _SetDirty();
            _sticker = value;
        }
    }

    public int GetPaintUniqueID(PaintTarget target) => PaintOf(target);

    public void SetPaintUniqueID(PaintTarget target, int uniqueID) => Change(ref PaintOf(target), uniqueID);

    public int GetDecalUniqueID(DecalTarget target) => DecalOf(target);

    public void SetDecalUniqueID(DecalTarget target, int uniqueID) => Change(ref DecalOf(target), uniqueID);

    /// <summary>Copies paints and decals.</summary>
    public void CopyCosmeticsFrom(QuorVehicleProfile profile)
    {
        // Going through the setters lets Change handle each value. Looping over the enum includes
        // a new target automatically, but PaintOf or DecalOf must handle it, or this throws.
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
            SetPaintUniqueID(target, profile.PaintOf(target));
        foreach (DecalTarget target in Enum.GetValues<DecalTarget>())
            SetDecalUniqueID(target, profile.DecalOf(target));
    }

    /// <summary>
    /// Returns null without a database instance, a catalog or an entry for the car's type. The
    /// check with ContainsDescriptionId comes before FindDescription, whose result is used without
    /// a null check.
    /// </summary>
    public ModelDescription? FindModelDescription() =>
        DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is { } catalog && catalog.ContainsDescriptionId(_descUniqueID)
            ? catalog.FindDescription(_descUniqueID)!.FindModelDescription(_modelDescUniqueID)
            : null;

    /// <summary>
    /// Works in two steps: the car's entry for the type, then the model's description of the part
    /// now fitted. Returns null if the model is unknown or the car has no such entry.
    /// </summary>
    public PartDescription? FindCurrentPartDescriptionByType(int partTypeUID) =>
        FindModelDescription() is { } model && _typedPartProfiles.Find(part => part.TypeUniqueID == partTypeUID) is { } part
            ? model.FindPartDescription(part.TypeUniqueID, part.CurrentPartUniqueID)
            : null;

    public void Clear()
    {
        _descUniqueID = int.MaxValue;
        _modelDescUniqueID = int.MaxValue;
        _uniqueID = int.MaxValue;
        ClearCustomization();
        _name = "";
        _typedPartProfiles.Clear();
        _moduleProfiles.Clear();
        _wear = 100;
        _sticker.Clear();
        _CleanDirty();
    }

    public override bool IsDirty() => base.IsDirty() || IsTypedPartProfilesDirty() || IsModuleProfilesDirty() || _sticker.IsDirty();

    public bool IsTypedPartProfilesDirty() => ProfileList.IsDirty(_typedPartProfiles);

    public bool IsModuleProfilesDirty() => ProfileList.IsDirty(_moduleProfiles);

    public override void _CleanDirty()
    {
        base._CleanDirty();
        ProfileList.CleanDirty(_typedPartProfiles);
        ProfileList.CleanDirty(_moduleProfiles);
        _sticker._CleanDirty();
    }

    /// <summary>
    /// Includes _uniqueID, so a copy made under a new ID isn't equal to its source even with the
    /// same setup. Simple comparisons run first, and &amp;&amp; stops at the first difference.
    /// </summary>
    public override bool Equals(object? obj) =>
        obj is QuorVehicleProfile other
        && _descUniqueID == other._descUniqueID
        && _modelDescUniqueID == other._modelDescUniqueID
        && _name == other._name
        && _uniqueID == other._uniqueID
        && _wear == other._wear
        && Array.TrueForAll(Enum.GetValues<PaintTarget>(), target => PaintOf(target) == other.PaintOf(target))
        && Array.TrueForAll(Enum.GetValues<DecalTarget>(), target => DecalOf(target) == other.DecalOf(target))
        && _sticker.Equals(other._sticker)
        && ProfileList.AreEqual(_typedPartProfiles, other._typedPartProfiles)
        && ProfileList.AreEqual(_moduleProfiles, other._moduleProfiles);

    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    public override string ToString() => $"Car : {_name} {_descUniqueID} / Model : {_modelDescUniqueID}";

    /// <summary>
    /// Writes through the returned references, so Change isn't involved and nothing is marked as
    /// changed here. int.MaxValue means no paint or decal.
    /// </summary>
    private void ClearCustomization()
    {
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
            PaintOf(target) = int.MaxValue;
        foreach (DecalTarget target in Enum.GetValues<DecalTarget>())
            DecalOf(target) = int.MaxValue;
    }

    /// <summary>
    /// Returns a reference to the field and not its value, so callers can read it, assign to it or
    /// pass it on to Change. PaintOf(target) = 5 therefore stores 5 in the car.
    /// </summary>
    private ref int PaintOf(PaintTarget target)
    {
        switch (target)
        {
            case PaintTarget.BodyPrimary:
                return ref _paintBodyPrimaryUniqueID;
            case PaintTarget.BodySecondary:
                return ref _paintBodySecondaryUniqueID;
            case PaintTarget.WheelPrimary:
                return ref _paintWheelPrimaryUniqueID;
            case PaintTarget.WheelSecondary:
                return ref _paintWheelSecondaryUniqueID;
            default:
                throw new ArgumentException($"Paint target {target} is not handled");
        }
    }

    private ref int DecalOf(DecalTarget target)
    {
        switch (target)
        {
            case DecalTarget.BodyComplete:
                return ref _decalBodyCompleteUniqueID;
            case DecalTarget.SteeringWheel:
                return ref _decalSteeringWheelUniqueID;
            // A decal target without a case above throws, which would also stop Clear, since it
            // loops over the whole enum.
            default:
                throw new ArgumentException($"Decal target {target} is not handled");
        }
    }
}
