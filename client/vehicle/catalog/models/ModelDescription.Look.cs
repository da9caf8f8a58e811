/*
 * Answers which paints and decals the model accepts and which ones a new car gets. If the model
 * has its own rules for a target, they alone decide; otherwise, the car's collection for that
 * target does. A target that neither of them knows gives null or an empty list. The car must be
 * set by _CatalogLoaded before the collections can be read.
 */
namespace Vehicle;

// Finds the paints and decals that fit the model, and the defaults for a new car.
public sealed partial class ModelDescription
{
    /// <summary>
    /// Null from the rules is final and doesn't lead to the car's collection. AvailableInGame isn't
    /// checked here, whereas RetrieveInstallablePaints leaves unavailable paints out.
    /// </summary>
    public PaintDescription? FindPaintDescription(PaintTarget paintTarget, int paintUID) =>
        _customRepartitionByPaintTarget.TryGetValue(paintTarget, out ModelPaintTargetCustomRepartition? rules)
            ? rules.GetPaintIfInstallable(paintUID)
            : FindPaints(paintTarget)?.GetValueOrDefault(paintUID);

    public PaintDescription? GetRandomDefaultPaint(PaintTarget paintTarget) => GetDefaultPaint(paintTarget, random: true);

    /// <summary>
    /// The caller's list is emptied first, so results for several targets can't be gathered in one
    /// list.
    /// </summary>
    public void RetrieveInstallablePaints(PaintTarget paintTarget, List<PaintDescription> installablePaintDescriptions) =>
        CollectInstallable(
            _customRepartitionByPaintTarget.TryGetValue(paintTarget, out ModelPaintTargetCustomRepartition? rules)
                ? rules.GetSortedPaints()
                : FindPaints(paintTarget)?.Values,
            installablePaintDescriptions
        );

    public int GetInstallablePaintsCount(PaintTarget paintTarget)
    {
        List<PaintDescription> paints = [];
        RetrieveInstallablePaints(paintTarget, paints);
        return paints.Count;
    }

    public DecalDescription? FindDecalDescription(DecalTarget decalTarget, int decalUID) =>
        _customRepartitionByDecalTarget.TryGetValue(decalTarget, out ModelDecalTargetCustomRepartition? rules)
            ? rules.GetDecalIfInstallable(decalUID)
            : FindDecals(decalTarget)?.GetValueOrDefault(decalUID);

    /// <summary>
    /// Decals have no counterpart to the random switch of GetDefaultPaint, so CreateDefaultProfile
    /// takes its decals from here even if randomPaint is false.
    /// </summary>
    public DecalDescription? GetRandomDefaultDecal(DecalTarget decalTarget) =>
        _customRepartitionByDecalTarget.TryGetValue(decalTarget, out ModelDecalTargetCustomRepartition? rules)
            ? rules.GetRandomDefaultDecal()
            : FindDecals(decalTarget)?.GetDecalByLevel(0);

    public void RetrieveInstallableDecals(DecalTarget decalTarget, List<DecalDescription> installableDecalDescriptions) =>
        CollectInstallable(
            _customRepartitionByDecalTarget.TryGetValue(decalTarget, out ModelDecalTargetCustomRepartition? rules)
                ? rules.GetSortedDecals()
                : FindDecals(decalTarget)?.Values,
            installableDecalDescriptions
        );

    public int GetInstallableDecalsCount(DecalTarget decalTarget)
    {
        List<DecalDescription> decals = [];
        RetrieveInstallableDecals(decalTarget, decals);
        return decals.Count;
    }

    /// <summary>
    /// The switch only matters for models with rules for the target. Without them, both settings
    /// give the paint of level 0.
    /// </summary>
    private PaintDescription? GetDefaultPaint(PaintTarget paintTarget, bool random) =>
        _customRepartitionByPaintTarget.TryGetValue(paintTarget, out ModelPaintTargetCustomRepartition? rules)
            ? rules.GetDefaultPaint(random)
            : FindPaints(paintTarget)?.GetPaintByLevel(0);

    private PaintDescriptionCollection? FindPaints(PaintTarget target) =>
        VehicleDescription.PaintDescriptionsByTarget.GetValueOrDefault(target);

    private DecalDescriptionCollection? FindDecals(DecalTarget target) =>
        VehicleDescription.DecalDescriptionsByTarget.GetValueOrDefault(target);
}
