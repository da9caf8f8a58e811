/*
 * Builds a tree of parts that mirrors the tree of part profiles, and keeps the two in step. The
 * constructor of a top part first creates all sub-parts and then calls ApplyProfile, which chooses
 * descriptions from the top down, since the choice for a sub-part depends on the description of
 * its parent. SetDescriptions walks the tree in the same order with a list of parts. Both end in
 * SetDescription, which updates the bundle path and, on request, the profile.
 */
using QuorProfile;
using Zorvik.Common;

namespace Vehicle;

/// <summary>A part of a car, or a sub-part of another part. Unknown parts are replaced by default parts, also in the profile.</summary>
public sealed partial class ActorPart : IDeletable
{
    /// <summary>
    /// The key is the slot's UniqueID, which the profile of a sub-part holds as its TypeUniqueID.
    /// </summary>
    private readonly Dictionary<int, ActorPart> _subPartsBySlot = [];
    /// <summary>
    /// The lookups write this field directly to leave the profile alone; the BestDescription setter
    /// also stores the id.
    /// </summary>
    private PartDescription? _bestDescription;

    /// <param name="parentPart">Null for a part of the car itself.</param>
    public ActorPart(ModelDescription modelDescription, QuorVehicleTypedPartProfile profile, ActorPart? parentPart = null)
    {
        ParentActorPart = parentPart;
        if (parentPart is null)
            PartType = FindPartType(profile.TypeUniqueID);
        else
        {
            // For a sub-part, TypeUniqueID is the id of a slot in the parent's type, not of a part
            // type. The type comes from the slot's link.
            PartTypeSubPartSlot = parentPart.PartType?.EligibleSubParts?.Slots.Find(slot => slot.UniqueID == profile.TypeUniqueID);
            PartType = PartTypeSubPartSlot?.LinkedType;
            if (PartTypeSubPartSlot is null)
            {
                Logger.LogError(
                    nameof(ActorPart),
                    $"The part {profile.CurrentPartUniqueID}, sub part of {parentPart.Description?.Name} "
                        + "corresponds to a slot that does not seem to exist in the catalog ! "
                        + $"Saved slot UID : {profile.TypeUniqueID}. Loaded vehicle model : {modelDescription.Name}"
                );
                return;
            }
        }
        Profile = profile;
        if (PartType is { HasGraphics: true })
            PartGraphics = new ActorPartGraphics(this);
        CreateSubParts(modelDescription, profile);
        // A sub-part can't choose yet, because its parent has no Description while the tree is
        // being built. The top part's call reaches the sub-parts later.
        if (parentPart is null)
            ApplyProfile(modelDescription, profile);
    }

    public QuorVehicleTypedPartProfile? Profile { get; private set; }
    public PartDescription? Description { get; private set; }
    public PartType? PartType { get; private set; }
    public PartTypeSubPartSlot? PartTypeSubPartSlot { get; private set; }
    public ActorPart? ParentActorPart { get; private set; }
    public IReadOnlyDictionary<int, ActorPart> SubPartsBySlot => _subPartsBySlot;

    /// <summary>The best part that was ever bought.</summary>
    public PartDescription? BestDescription
    {
        get => _bestDescription;
        set
        {
            _bestDescription = value;
            if (Profile is { } profile)
                profile.BestBoughtPartUniqueID = value?.UniqueID ?? int.MaxValue;
        }
    }

    public void ApplyProfile(ModelDescription modelDescription, QuorVehicleTypedPartProfile profile)
    {
        Profile = profile;
        PartDescription? chosen = ParentActorPart is null ? FindPart(modelDescription, profile) : FindSubPart(modelDescription, profile);
        SetDescription(chosen, applyToProfile: true);
        foreach ((int slot, ActorPart part) in _subPartsBySlot)
            if (profile.SlotSubPartProfiles.Find(sub => sub.TypeUniqueID == slot) is { } saved)
                part.ApplyProfile(modelDescription, saved);
    }

    public void SetDescription(PartDescription? description, bool applyToProfile)
    {
        // The same description leaves the bundle path alone, and SetBundlePath ignores an equal
        // path, so the graphics are only marked for loading when the path really differs.
        if (!ReferenceEquals(description, Description))
        {
            Description = description;
            SetBundlePath(description is not null && PartType is { HasGraphics: true } ? description.BundlePath : "");
        }
        // Runs even if the description is unchanged, because ApplyProfile may just have switched
        // to another profile.
        if (!applyToProfile || Profile is not { } profile)
            return;
        profile.CurrentPartUniqueID = description?.UniqueID ?? int.MaxValue;
        RefreshBestPartDescription();
    }

    /// <summary>
    /// Replaces this part and its sub-parts by matching parts from a list. A part without a match stays if it still fits its parent part.
    /// </summary>
    public void SetDescriptions(ModelDescription modelDescription, List<PartDescription> descriptions, bool applyToProfile)
    {
        // The first match in the list wins. A sub-part must also match the slot, so that two slots
        // of the same type don't take each other's parts.
        PartDescription? chosen = descriptions.Find(part =>
            part.PartTypeUID == PartType?.UniqueID && (PartTypeSubPartSlot is null || part.SubPartSlotUID == PartTypeSubPartSlot.UniqueID)
        );
        if (chosen is null)
        {
            // The parent already has its new description here. A top part keeps its own, a
            // sub-part keeps one that belongs to the parent's new part, and otherwise gets a
            // default for it. If the parent has no description, the sub-part is emptied.
            if (ParentActorPart is not { } parent)
                chosen = Description;
            else if (Description is { } current && ReferenceEquals(current.PartCollection.ParentPart, parent.Description))
                chosen = current;
            else if (parent.Description is { } around)
                chosen = modelDescription.GetRandomDefaultSubPart(around, PartTypeSubPartSlot!.UniqueID);
        }
        SetDescription(chosen, applyToProfile);
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.SetDescriptions(modelDescription, descriptions, applyToProfile);
    }

    public void RefreshBestPartDescription()
    {
        // With a best part of level 3, fitting level 5 raises the best to 5, while fitting level 2
        // or another level 3 leaves it as it is.
        if (Description is { } current && (_bestDescription is null || current.Level > _bestDescription.Level))
            BestDescription = current;
    }

    /// <summary>Returns whether another part is a sub-part of this part, at any depth. False for the part itself.</summary>
    public bool IsAncestorOf(ActorPart part)
    {
        for (ActorPart? above = part.ParentActorPart; above is not null; above = above.ParentActorPart)
            if (ReferenceEquals(above, this))
                return true;
        return false;
    }

    public void Delete()
    {
        PartGraphics?.Delete();
        foreach (ActorPart part in _subPartsBySlot.Values)
            part.Delete();
        _subPartsBySlot.Clear();
        Profile = null;
        Description = null;
        _bestDescription = null;
        PartType = null;
        PartTypeSubPartSlot = null;
        ParentActorPart = null;
        PartGraphics = null;
        _resourcesUpdated = default;
    }

    private static PartType? FindPartType(int id) =>
        DatabaseManager.TryGetInstance?.GetCatalog<Catalog>() is { } catalog && catalog.ContainsPartType(id)
            ? catalog.FindPartType(id)
            : null;

    /// <summary>
    /// Adds a profile for each eligible slot that has none, so the given profile itself grows. The
    /// constructor called here creates the next level down.
    /// </summary>
    private void CreateSubParts(ModelDescription modelDescription, QuorVehicleTypedPartProfile profile)
    {
        foreach (PartTypeSubPartSlot slot in PartType?.EligibleSubParts?.Slots ?? [])
        {
            if (slot.SlotStatus != SubPartSlotStatus.FullDescription)
                continue;
            QuorVehicleTypedPartProfile? saved = profile.SlotSubPartProfiles.Find(part => part.TypeUniqueID == slot.UniqueID);
            if (saved is null)
            {
                saved = new QuorVehicleTypedPartProfile(slot.UniqueID);
                profile.SlotSubPartProfiles.Add(saved);
            }
            _subPartsBySlot.TryAdd(slot.UniqueID, new ActorPart(modelDescription, saved, this));
        }
    }

    private PartDescription? FindPart(ModelDescription model, QuorVehicleTypedPartProfile profile)
    {
        // An unknown best id gives null. When SetDescription then runs, RefreshBestPartDescription
        // makes the current part the best and stores it.
        _bestDescription = model.FindPartDescription(profile.TypeUniqueID, profile.BestBoughtPartUniqueID);
        if (model.FindPartDescription(profile.TypeUniqueID, profile.CurrentPartUniqueID) is { } found)
            return found;
        Logger.LogError(
            nameof(ActorPart),
            $"The part {profile.CurrentPartUniqueID} was not found in the catalog ! "
                + $"Saved type : {profile.TypeUniqueID}. Loaded vehicle model : {model.Name}"
        );
        Logger.Log(nameof(ActorPart), "Trying to default that part as model specifies.");
        return model.GetRandomDefaultPart(profile.TypeUniqueID);
    }

    private PartDescription? FindSubPart(ModelDescription model, QuorVehicleTypedPartProfile profile)
    {
        // Reset first, so that a best part found under an earlier parent doesn't remain when the
        // parent has no description.
        _bestDescription = null;
        if (ParentActorPart!.Description is not { } around)
            return null;
        _bestDescription = model.FindSubPartDescription(around, profile.BestBoughtPartUniqueID);
        // An id of int.MaxValue skips the lookup. Unlike in FindPart, a missing or unknown id
        // leads to a default without an error in the log.
        return (profile.CurrentPartUniqueID == int.MaxValue ? null : model.FindSubPartDescription(around, profile.CurrentPartUniqueID))
            ?? model.GetRandomDefaultSubPart(around, PartTypeSubPartSlot!.UniqueID);
    }
}
