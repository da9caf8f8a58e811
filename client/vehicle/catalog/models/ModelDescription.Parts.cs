/*
 * Looks up the parts and sub-parts that fit the model and builds the part profiles of a new car.
 * For a part type, the model's rules replace the car's collection. For a sub-part, FindRepartition
 * climbs to the outermost parent, starts with the rules for its type and descends again one part
 * at a time; a missing rule on the way means that there are none. Part profiles form a tree in
 * which each one holds the profiles of its sub-parts.
 */
using QuorProfile;

namespace Vehicle;

// Finds the parts that fit the model, and the defaults for a new car.
public sealed partial class ModelDescription
{
    /// <summary>
    /// The typeUID is a part type for a part of the car itself, but a slot id for a sub-part. Both
    /// part ids start out equal, since a new profile has no other part that was bought.
    /// </summary>
    internal static QuorVehicleTypedPartProfile CreatePartProfile(int typeUID, PartDescription part) =>
        new(typeUID) { CurrentPartUniqueID = part.UniqueID, BestBoughtPartUniqueID = part.UniqueID };

    /// <summary>Returns a part with its default sub-parts.</summary>
    public static QuorVehicleTypedPartProfile CreateDefaultPartProfileWhenNoCustom(PartDescription part)
    {
        // The value int.MaxValue marks a part that sits in no slot. A part with slot 7 and type 3
        // is filed under 7, and one with slot int.MaxValue and type 3 under 3.
        QuorVehicleTypedPartProfile profile = CreatePartProfile(
            part.SubPartSlotUID != int.MaxValue ? part.SubPartSlotUID : part.PartTypeUID,
            part
        );
        // Goes down through all levels of sub-parts and ends at parts without slots, so a part
        // must not contain itself. A slot without a part of level 0 gets no profile.
        if (part.FullSubPartsBySlot is { } bySlot)
            foreach (PartDescriptionCollection parts in bySlot.Values)
                if (parts.GetPartByLevel(0) is { } subPart)
                    profile.SlotSubPartProfiles._CleanAdd(CreateDefaultPartProfileWhenNoCustom(subPart));
        return profile;
    }

    public PartDescription? FindPartDescription(int partTypeUID, int partUID) =>
        _customRepartitionByPartType.TryGetValue(partTypeUID, out ModelPartTypeCustomRepartition? rules)
            ? rules.GetPartIfInstallable(partUID)
            : FindParts(partTypeUID)?.GetValueOrDefault(partUID);

    /// <summary>
    /// Only the parent part is asked, not the model's rules, so a result doesn't prove that the
    /// model accepts the sub-part.
    /// </summary>
    public PartDescription? FindSubPartDescription(PartDescription partDescription, int partUID) =>
        partDescription.FindSubPartDescription(partUID);

    public PartDescription? GetRandomDefaultPart(int partTypeUID) =>
        _customRepartitionByPartType.TryGetValue(partTypeUID, out ModelPartTypeCustomRepartition? rules)
            ? rules.GetRandomDefaultPart()
            : FindParts(partTypeUID)?.GetPartByLevel(0);

    /// <summary>
    /// The parent's own part of level 0 is used in two cases: the model has no rules for the
    /// parent, or the rules have no fitting part for this slot.
    /// </summary>
    public PartDescription? GetRandomDefaultSubPart(PartDescription parentPart, int slotUID) =>
        FindRepartition(parentPart)?.GetRandomDefaultSubPart(slotUID) ?? FindSubParts(parentPart, slotUID)?.GetPartByLevel(0);

    public void RetrieveInstallableParts(int partTypeUID, List<PartDescription> installablePartDescriptions) =>
        CollectInstallable(
            _customRepartitionByPartType.TryGetValue(partTypeUID, out ModelPartTypeCustomRepartition? rules)
                ? rules.GetSortedParts()
                : FindParts(partTypeUID)?.Values,
            installablePartDescriptions
        );

    public int GetInstallablePartsCount(int partTypeUID)
    {
        List<PartDescription> parts = [];
        RetrieveInstallableParts(partTypeUID, parts);
        return parts.Count;
    }

    public void RetrieveInstallableSubParts(PartDescription parentPart, int slotUID, List<PartDescription> installableSubPartDescriptions)
    {
        // Once there are rules for the parent, a slot that they don't cover gives an empty list;
        // there is no return to the parent's own slots as in GetRandomDefaultSubPart.
        if (FindRepartition(parentPart) is not { } rules)
        {
            CollectInstallable(FindSubParts(parentPart, slotUID)?.Values, installableSubPartDescriptions);
            return;
        }
        rules.RetrieveInstallableSubParts(slotUID, installableSubPartDescriptions);
        // The rules list sub-parts without regard to availability, so the filter that
        // CollectInstallable applies in the other branch has to follow here.
        installableSubPartDescriptions.RemoveAll(static part => !part.AvailableInGame);
    }

    public int GetInstallableSubPartsCount(PartDescription parentPart, int slotUID)
    {
        List<PartDescription> parts = [];
        RetrieveInstallableSubParts(parentPart, slotUID, parts);
        return parts.Count;
    }

    /// <summary>Returns the part with this level. If no part has this level, the level is used as an index instead.</summary>
    public PartDescription? GetPartDescriptionByLevel(int partTypeUID, int wantedPartLevel)
    {
        List<PartDescription> parts = [];
        RetrieveInstallableParts(partTypeUID, parts);
        // If the list holds the levels 1, 2 and 3 in this order, a wanted level of 0 matches none
        // and gives index 0, the part of level 1. A wanted level of 5 is also past the end and
        // gives null.
        return parts.Find(part => part.Level == wantedPartLevel) ?? parts.ElementAtOrDefault(wantedPartLevel);
    }

    /// <summary>Lists the items that are available on this platform.</summary>
    private static void CollectInstallable<T>(IEnumerable<T>? offered, List<T> installable)
        where T : class, IVehicleInstallableDescription
    {
        // Clearing comes before reading, so the offered items must not come from the same list.
        // With nothing offered, the caller gets an empty list and not its old content.
        installable.Clear();
        if (offered is not null)
            installable.AddRange(offered.Where(static item => item.AvailableInGame));
    }

    private static PartDescriptionCollection? FindSubParts(PartDescription parentPart, int slotUID) =>
        parentPart.FullSubPartsBySlot?.GetValueOrDefault(slotUID);

    private PartDescriptionCollection? FindParts(int partTypeUID) =>
        VehicleDescription.PartDescriptionsByType.GetValueOrDefault(partTypeUID);

    /// <summary>Returns the rules for the sub-parts of a part, or null if the model has none.</summary>
    private ModelPartCustomRepartition? FindRepartition(PartDescription part) =>
        part.PartCollection.ParentPart is { } parent
            ? FindRepartition(parent)?.InstallableSubPartRepartitions?.GetValueOrDefault(part.UniqueID)
            : _customRepartitionByPartType
                .GetValueOrDefault(part.PartTypeUID)
                ?.InstallablePartRepartitions.GetValueOrDefault(part.UniqueID);
}
