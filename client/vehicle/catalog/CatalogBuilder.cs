/*
 * Gives each file category of the car catalog a binder with three parts: a getter for the matching
 * collection, an adder for a loaded record and a remover by id. PopulateHandledFileBinders fills
 * the passed dictionary, and its local functions share the catalog captured in own. Binders keep
 * delegates instead of data, so they act on the catalog as it is when they are called.
 */
namespace Vehicle;

/// <summary>Reads the car catalog from its files. Part types are read before the cars.</summary>
public sealed class CatalogBuilder : ICatalogBuilder<Catalog, CatalogBuilder>
{
    protected override string OperationName => "Load vehicle catalog";

    /// <summary>
    /// The last arm also catches categories without an arm of their own, so a new category reports
    /// the template paints message until it gets one.
    /// </summary>
    protected override (string Tag, string Message) DescribeUnreadableFile(IFileCategory category) =>
        category switch
        {
            IFileCategory.CarPartType => (nameof(Description), "Unable to load the part type from file."),
            IFileCategory.CarCraftingModuleType => (nameof(Description), "Unable to load the crafting module type from file."),
            IFileCategory.CarDesc => (nameof(Description), "Unable to load the vehicle description from file."),
            IFileCategory.CarRepairDesc => (nameof(Catalog), "Unable to load the repair description from file."),
            _ => (nameof(Catalog), " Unable to load the TemplatePaints description from file."),
        };

    public override void PopulateHandledFileBinders(ICatalog catalog, Dictionary<IFileCategory, ICatalogBuilderFileBinder> handlers)
    {
        // The cast throws an InvalidCastException if the builder is given another kind of catalog.
        var own = (Catalog)catalog;
        Handle(IFileCategory.CarPartType, () => own.PartTypes, OnPartTypeFileLoaded, own.RemovePartType);
        Handle(
            IFileCategory.CarCraftingModuleType,
            () => own.CraftingModuleTypes,
            OnCraftingModuleTypeFileLoaded,
            own.RemoveCraftingModuleType
        );
        Handle(IFileCategory.CarRepairDesc, () => own.SubClassRepair, own.AddRepairDescription, own.RemoveRepairDescription);
        Handle(IFileCategory.CarDesc, () => own.Descriptions, OnDescriptionFileLoaded, own.RemoveDescription);
        // There is only one set of template paints, so the id of its file doesn't matter.
        Handle<TemplatePaintsDescription>(
            IFileCategory.TemplatePaintsDesc,
            () => [own.TemplatePaintsDescription!],
            OnTemplatePaintsDescriptionFileLoaded,
            _ =>
            {
                // Read before the field is cleared, because the result tells whether there was
                // something to remove: a first call returns true, a second one false.
                bool hadPaints = own.TemplatePaintsDescription is not null;
                own.TemplatePaintsDescription = null;
                return hadPaints;
            }
        );

        void OnPartTypeFileLoaded(PartType partType)
        {
            // Removing first lets a type that is read again take the place of its earlier entry.
            own.RemovePartType(partType);
            own.AddPartType(partType);
        }

        void OnCraftingModuleTypeFileLoaded(CraftingModuleType moduleType)
        {
            own.RemoveCraftingModuleType(moduleType);
            own.AddCraftingModuleType(moduleType);
        }

        void OnDescriptionFileLoaded(Description car)
        {
            own.RemoveDescription(car);
            own.AddDescription(car);
            // The null check lets a car without physics load; only its post-load step is skipped.
            car.PhysicsDescription?.OnPostDeserialize();
        }

        void OnTemplatePaintsDescriptionFileLoaded(TemplatePaintsDescription paints) => own.TemplatePaintsDescription = paints;

        void Handle<T>(IFileCategory category, Func<ICollection<T>> getter, Action<T> adder, Func<int, bool> remover)
            where T : class, IUnique
        {
            // Add throws on a key that is already there, so a category can be registered once per
            // dictionary.
            handlers.Add(category, new CatalogBuilderGenericFileBinder<Catalog, T>(getter, adder, remover));
        }
    }
}
