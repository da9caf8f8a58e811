/*
 * Holds at most one PurchaseDescription and passes questions about what can be bought on to it.
 * The description is stored in the catalog's data object, and the catalog's methods reach it
 * through the Description property. While there is none, lists come back empty, lookups return
 * null and the price check logs an error and fails. The builder registers callbacks for the
 * purchase file category, which read, set and remove the description of the catalog it is given.
 */
using Database;
using Purchase;
using Zorvik.Serialization;

public sealed class PurchaseCatalogData : IDatabaseData
{
    [DtdSerializeField]
    internal PurchaseDescription? _purchaseDescription;

    public PurchaseDescription? Description
    {
        get => _purchaseDescription;
        set => _purchaseDescription = value;
    }

    public Type GetCatalogType() => typeof(PurchaseCatalog);

    public void OnPreSerialize(ICatalog catalog) { }

    public void OnPostDeserialize(ICatalog catalog) { }
}

/// <summary>The entries that can be bought.</summary>
public sealed class PurchaseCatalog : ICatalog<PurchaseCatalog, PurchaseCatalogData, PurchaseCatalogBuilder>
{
    public PurchaseDescription? Description
    {
        get => _data.Description;
        set => _data.Description = value;
    }

    public PurchaseDescription? GetDescription() => Description;

    public bool HasDescription() => Description is not null;

    public void SetDescription(PurchaseDescription description) => Description = description;

    public IReadOnlyList<ItemDescription> Items => Description?.Items ?? [];

    public List<TaggedPurchasable> GetPurchasableItems() => Description?.GetPurchasableItems() ?? [];

    public ItemDescription? GetItemDescription(IPurchasable purchasable) => Description?.GetItemDescription(purchasable);

    public bool CheckPriceCoherency()
    {
        if (Description is { } description)
            return description.CheckPriceCoherency();
        Logger.LogError(nameof(PurchaseCatalog), "No purchase description found");
        return false;
    }

    public bool RemoveDescription(PurchaseDescription description) => RemoveDescription(description.UniqueID);

    /// <summary>Removes the description if it has this id. Returns whether it was removed.</summary>
    public bool RemoveDescription(int descriptionId)
    {
        // Without a description the left side is null, which differs from every int, so the method
        // returns false here.
        if (Description?.UniqueID != descriptionId)
            return false;
        Description = null;
        return true;
    }

    public override void Clear()
    {
        // Both steps belong together: without the second, the emptied catalog would still be
        // marked as loaded.
        Description = null;
        IsCatalogLoaded = false;
    }

    public override IFileCategory[] GetFileCategories() => [IFileCategory.PurchaseDesc];
}

/// <summary>Reads the purchase catalog from its file.</summary>
public sealed class PurchaseCatalogBuilder : ICatalogBuilder<PurchaseCatalog, PurchaseCatalogBuilder>
{
    protected override string OperationName => "Load Purchase catalog";
    protected override (string Tag, string Message) UnreadableFile =>
        ("[PurchaseCatalogBuilder]", " Unable to load the Purchase description from file.");

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        var own = (PurchaseCatalog)catalog;
        // The lambda reads Description when it is called, not now, so it returns the description
        // of that moment. Add throws if the category already has a handler.
        handlers.Add(
            IFileCategory.PurchaseDesc,
            new CatalogBuilderGenericFileBinder<PurchaseCatalog, PurchaseDescription>(
                () => [own.Description!],
                own.SetDescription,
                own.RemoveDescription
            )
        );
    }
}
