/*
 * Holds the stored data of one car model and ties it to its car. _CatalogLoaded does the linking:
 * it sets the car, the manufacturer and the crafting settings, then passes the catalog on to the
 * model's rules. Until then VehicleDescription is null, and reading GameplayDescription or
 * PhysicsDescription throws. The searches for parts, paints and decals and the creation of new
 * cars depend on the same step. The nested comparer needs linked models too, as it reads their
 * sub-class.
 */
using Zorvik.Catalogs;
using Zorvik.Serialization;

namespace Vehicle;

/// <summary>
/// A variant of a car that players can own. All parts, paints and decals of the car fit, unless the model has its own rules for them (custom
/// repartitions).
/// </summary>
public sealed partial class ModelDescription(int uniqueID) : StoredRecord, INumbered
{
    /// <summary>The offer id of models that aren't for sale.</summary>
    public static readonly string NotForSale = $"{int.MaxValue}";

    [DtdSerializeField]
    internal int _uniqueID = uniqueID;

    /// <summary>
    /// The value int.MaxValue stands until a car is linked. _CatalogLoaded overwrites the field
    /// with the id of the car that it is given, whatever was stored.
    /// </summary>
    [DtdSerializeField]
    internal int _vehicleUniqueID = int.MaxValue;

    [DtdSerializeField]
    internal string _name = "";

    [DtdSerializeField]
    internal string _localizedNameKey = "CARMODEL_";

    /// <summary>
    /// The id is text, so NotForSale is the string 2147483647 and not a number or null.
    /// </summary>
    [DtdSerializeField]
    internal string _purchasableBundleUniqueID = NotForSale;

    /// <summary>
    /// A missing key means that the car's whole collection for the type is offered. An entry
    /// replaces that collection, even if its rules accept nothing, so adding an empty entry isn't
    /// neutral. The same holds for the paint and decal targets below.
    /// </summary>
    [DtdSerializeField]
    internal Dictionary<int, ModelPartTypeCustomRepartition> _customRepartitionByPartType = [];

    [DtdSerializeField]
    internal Dictionary<PaintTarget, ModelPaintTargetCustomRepartition> _customRepartitionByPaintTarget = [];

    [DtdSerializeField]
    internal Dictionary<DecalTarget, ModelDecalTargetCustomRepartition> _customRepartitionByDecalTarget = [];

    [DtdSerializeField]
    internal bool _dontUploadGhosts = true;

    [DtdSerializeField]
    internal bool _canBePickedInFlashEvent;

    [DtdSerializeField]
    internal bool _mustCheckDlcManager;

    [DtdSerializeField]
    internal bool _availableInLocalMulti;

    [DtdSerializeField]
    internal bool _isPremium;

    [DtdSerializeField]
    internal ModelPremiumCharacteristics _premiumCharacteristics = new();

    [DtdSerializeField]
    internal int _customCraftingSettingsUID = int.MaxValue;

    [DtdSerializeField]
    internal bool _canBePickedAsOpponent = true;

    /// <summary>
    /// The model has the id 0 until _uniqueID is set, and the public property has no setter.
    /// </summary>
    public ModelDescription()
        : this(0) { }

    public int UniqueID => _uniqueID;
    public string Name => _name;
    public string LocalizedNameKey => _localizedNameKey;
    public string PurchasableBundleUniqueID => _purchasableBundleUniqueID;
    /// <summary>
    /// This and the next two properties hand out the stored dictionaries themselves, so a change by
    /// a caller changes the rules of the model.
    /// </summary>
    public Dictionary<int, ModelPartTypeCustomRepartition> CustomRepartitionByPartType => _customRepartitionByPartType;
    public Dictionary<PaintTarget, ModelPaintTargetCustomRepartition> CustomRepartitionByPaintTarget => _customRepartitionByPaintTarget;
    public Dictionary<DecalTarget, ModelDecalTargetCustomRepartition> CustomRepartitionByDecalTarget => _customRepartitionByDecalTarget;
    public bool DontUploadGhosts => _dontUploadGhosts;
    public bool CanBePickedInFlashEvent => _canBePickedInFlashEvent;
    public bool MustCheckDlcManager => _mustCheckDlcManager;
    public bool AvailableInLocalMulti => _availableInLocalMulti;
    public bool IsPremium => _isPremium;
    public ModelPremiumCharacteristics PremiumCharacteristics => _premiumCharacteristics;
    public int CustomCraftingSettingsUID => _customCraftingSettingsUID;
    public bool CanBePickedAsOpponent => _canBePickedAsOpponent;

    // Data of the model's car. Set once the catalog is loaded.

    public Description VehicleDescription { get; set; } = null!;

    /// <summary>The car's manufacturer, or null if it is unknown.</summary>
    public ConstructorDescription? ConstructorDescription { get; set; }

    /// <summary>The crafting settings of the car. Null if cars of this class can't be upgraded.</summary>
    public CraftingSettings? CraftingSettings { get; set; }
    public GameplayDescription GameplayDescription => VehicleDescription.GameplayDescription;
    public PhysicsDescription? PhysicsDescription => VehicleDescription.PhysicsDescription;

    /// <summary>
    /// If no text is found for the key, the player sees the internal name instead of an empty
    /// label.
    /// </summary>
    public string GetLocalizedName() => CatalogTexts.Find(_localizedNameKey) ?? _name;

    public void _CatalogLoaded(Catalog catalog, Description vehicleDescription)
    {
        // Has to come first, because GameplayDescription, which the lookups below use, is read
        // through the car.
        VehicleDescription = vehicleDescription;
        _vehicleUniqueID = vehicleDescription.UniqueID;
        ConstructorDescription = catalog.FindConstructorDescription(GameplayDescription.ConstructorUID);
        CraftingSettings = catalog.TryFindCraftingSettings(GameplayDescription.Class, _customCraftingSettingsUID);
        // Rules can't hand out parts before they are loaded. In ModelPartCustomRepartition, for
        // example, the part is null and the slots are empty until then.
        foreach (ModelPartTypeCustomRepartition parts in _customRepartitionByPartType.Values)
            parts._CatalogLoaded(catalog);
        foreach (ModelPaintTargetCustomRepartition paints in _customRepartitionByPaintTarget.Values)
            paints._CatalogLoaded(catalog);
        foreach (ModelDecalTargetCustomRepartition decals in _customRepartitionByDecalTarget.Values)
            decals._CatalogLoaded(catalog);
    }

    protected override bool HasSameContent(StoredRecord other) => StoredFields.AreEqual(this, other, nameof(_canBePickedAsOpponent));

    /// <summary>Sorts models by sub-class, manufacturer and name.</summary>
    public sealed class ModelDescriptionsComparer : IComparer<ModelDescription>
    {
        public int Compare(ModelDescription? xDesc, ModelDescription? yDesc)
        {
            // Sorts null before each model: null against a model gives 0 - 1 = -1, the reverse
            // gives 1, and two nulls give 0.
            if (xDesc is null || yDesc is null)
                return (xDesc is null ? 0 : 1) - (yDesc is null ? 0 : 1);
            // A later key only counts if the earlier ones are equal. Within a sub-class, models
            // without a known manufacturer come first, since string.Compare puts null before text.
            int order = xDesc.GameplayDescription.SubClass.CompareTo(yDesc.GameplayDescription.SubClass);
            if (order == 0)
                order = Compare(xDesc.ConstructorDescription?.Name, yDesc.ConstructorDescription?.Name);
            // Two different models with the same sub-class, manufacturer and name compare as 0, so
            // a sorted set with this comparer would keep just one of them.
            return order != 0 ? order : Compare(xDesc._name, yDesc._name);
        }

        /// <summary>
        /// The order follows the current culture and can differ between language settings, so
        /// positions in a sorted list aren't stable ids.
        /// </summary>
        private static int Compare(string? x, string? y) => string.Compare(x, y, StringComparison.CurrentCulture);
    }
}
