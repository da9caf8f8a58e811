/*
 * Stores the data of one car and defines its identity, purchase details and equality. The fields
 * marked for serialization are the stored state, and the properties pass them on without checks.
 * Name is taken from the gameplay description, and the lists of items are the source from which
 * the rest of the class derives its lookups by id, type and target. Equality compares the stored
 * fields, with the four lists handled separately.
 */
using Purchase;
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>A car of the catalog, with everything that it can have.</summary>
public sealed partial class Description : PurchasedRecord, IUnique, IEquatable<Description>
{
    [DtdSerializeField]
    internal int _uniqueID;

    [DtdSerializeField]
    internal string _hierarchyBundlePath = "";

    [DtdSerializeField]
    internal string _audioBundlePath = "";

    [DtdSerializeField]
    internal string _shadowBundlePath = "";

    [DtdSerializeField]
    internal string _windTunnelFxBundlePath = ""; // Stored; nothing reads it.

    [DtdSerializeField]
    internal string _sideViewSpritePath = "";

    [DtdSerializeField]
    internal string _frontViewSpritePath = "";

    [DtdSerializeField]
    internal string _threeQuartersRightViewBundlePath = "";

    /// <summary>
    /// The order matters when ids repeat, as the first item wins on loading, but not for equality.
    /// Another list whose order should be ignored must be both named in the exclusions of
    /// HasSameContent and compared there with HasSameItems.
    /// </summary>
    [DtdSerializeField]
    internal List<PartDescription> _partDescriptions = [];

    /// <summary>
    /// Stays null after the constructors that take no id or only the car's id. Set it before using
    /// Name.
    /// </summary>
    [DtdSerializeField]
    internal GameplayDescription? _gameplayDescription;

    [DtdSerializeField]
    internal PhysicsDescription? _physicsDescription;

    [DtdSerializeField]
    internal List<PaintDescription> _paintDescriptions = [];

    [DtdSerializeField]
    internal List<DecalDescription> _decalDescriptions = [];

    /// <summary>
    /// The first entry is the one that FirstModelDescription returns, so inserting at the front
    /// changes that result.
    /// </summary>
    [DtdSerializeField]
    internal List<ModelDescription> _modelDescriptions = [];

    public Description() { }

    public Description(int uniqueID) => _uniqueID = uniqueID;

    /// <summary>
    /// Creates both nested descriptions with their own ids, so Name works at once and returns the
    /// default name.
    /// </summary>
    public Description(int uniqueID, int gameplayDescriptionUniqueID, int physicsDescriptionUniqueID)
        : this(uniqueID)
    {
        _gameplayDescription = new(gameplayDescriptionUniqueID);
        _physicsDescription = new(physicsDescriptionUniqueID);
    }

    public int UniqueID
    {
        get => _uniqueID;
        // Parts, paints and decals that were given the old id by the Set methods aren't updated
        // when this changes.
        set => _uniqueID = value;
    }

    public string Name => GameplayDescription.Name;

    /// <summary>Bundle of the nodes to which the car's parts are attached.</summary>
    public string HierarchyBundlePath
    {
        get => _hierarchyBundlePath;
        set => _hierarchyBundlePath = value;
    }

    public string AudioBundlePath
    {
        get => _audioBundlePath;
        set => _audioBundlePath = value;
    }

    public string ShadowBundlePath
    {
        get => _shadowBundlePath;
        set => _shadowBundlePath = value;
    }

    public string WindTunnelFxBundlePath
    {
        get => _windTunnelFxBundlePath;
        set => _windTunnelFxBundlePath = value;
    }

    public string SideViewSpriteBundlePath
    {
        get => _sideViewSpritePath;
        set => _sideViewSpritePath = value;
    }

    public string FrontViewSpriteBundlePath
    {
        get => _frontViewSpritePath;
        set => _frontViewSpritePath = value;
    }

    public string ThreeQuartersRightViewBundlePath
    {
        get => _threeQuartersRightViewBundlePath;
        set => _threeQuartersRightViewBundlePath = value;
    }

    /// <summary>The car's name, class, performance and cameras. Never null in a loaded catalog.</summary>
    public GameplayDescription GameplayDescription
    {
        get => _gameplayDescription!;
        set => _gameplayDescription = value;
    }

    /// <summary>
    /// Can be null, and callers have to check. The catalog builder skips its post-load step for
    /// such a car.
    /// </summary>
    public PhysicsDescription? PhysicsDescription
    {
        get => _physicsDescription;
        set => _physicsDescription = value;
    }

    /// <summary>
    /// Needs a physics description: the exclamation mark only quiets the compiler, and null would
    /// throw here. The same holds for OnPostDeserialize. Neither uses the catalog.
    /// </summary>
    public void OnPreSerialize(ICatalog catalog) => _physicsDescription!.OnPreSerialize();

    public void OnPostDeserialize(ICatalog catalog) => _physicsDescription!.OnPostDeserialize();

    /// <summary>
    /// The plain number as text: car 676 gives "676".
    /// </summary>
    public override string GetItemId() => $"{_uniqueID}";

    public override string GetName() => Name;

    public override PurchaseType GetPurchasableType() => PurchaseType.Vehicle;

    /// <summary>
    /// The cast selects the inherited overload for objects, so both ways of comparing agree.
    /// Without it the method would call itself without end.
    /// </summary>
    public bool Equals(Description? other) => Equals((object?)other);

    /// <summary>Compares the content. Ignores the order of the lists.</summary>
    protected override bool HasSameContent(StoredRecord other) =>
        other is Description car
        && StoredFields.AreEqual(
            this,
            car,
            nameof(_partDescriptions),
            nameof(_paintDescriptions),
            nameof(_decalDescriptions),
            nameof(_modelDescriptions)
        )
        && _partDescriptions.HasSameItems(car._partDescriptions)
        && _paintDescriptions.HasSameItems(car._paintDescriptions)
        && _decalDescriptions.HasSameItems(car._decalDescriptions)
        && _modelDescriptions.HasSameItems(car._modelDescriptions);
}
