/*
 * Keeps the car's parts, crafting modules, paints and decals in four dictionaries, which
 * InitializeFromProfile fills from the profile after DeleteParts has emptied them. The switch
 * methods change these entries, let the aggregator update the visible car and raise an event. A
 * change of parts also goes through UpdateParts, which waits for the aggregator, then computes the
 * characteristics again and raises StatisticsChanged. Filling the dictionaries can also edit the
 * profile itself, since unusable entries are removed and missing parts added.
 */
using System.Collections;
using QuorProfile;

namespace Vehicle;

// The parts of the car, according to its profile. Parts that aren't in the catalog are replaced by default parts, also in the profile.
public sealed partial class Actor
{
    /// <summary>
    /// Keys are compared by reference, so a lookup succeeds only with the same PartType object that
    /// was used as the key, not with an equal copy.
    /// </summary>
    private readonly Dictionary<PartType, ActorPart> _partsByType = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<CraftingModuleType, ActorCraftingModule> _craftingModulesByType = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Targets for which the profile yields no paint description have no entry here, whereas decals
    /// get an entry even without a description.
    /// </summary>
    private readonly Dictionary<PaintTarget, ActorPaint> _paintsByTarget = [];
    private readonly Dictionary<DecalTarget, ActorDecal> _decalsByTarget = [];
    private Listeners<Action<List<PartDescription>, bool>> _partsSwitched;
    private Listeners<Action<bool>> _paintSwitched;
    private Listeners<Action<bool>> _decalsSwitched;
    private Listeners<Action> _statisticsChanged;

    /// <summary>Raised when parts were replaced. The second argument is whether the profile was changed, too.</summary>
    public event Action<List<PartDescription>, bool> PartsSwitched
    {
        add => _partsSwitched.Add(value);
        remove => _partsSwitched.Remove(value);
    }

    /// <summary>
    /// The argument is whether SwitchPaint was asked to change the profile. ApplyPaint and
    /// RestoreProfilePaints don't raise this.
    /// </summary>
    public event Action<bool> PaintSwitched
    {
        add => _paintSwitched.Add(value);
        remove => _paintSwitched.Remove(value);
    }

    public event Action<bool> DecalsSwitched
    {
        add => _decalsSwitched.Add(value);
        remove => _decalsSwitched.Remove(value);
    }

    public event Action StatisticsChanged
    {
        add => _statisticsChanged.Add(value);
        remove => _statisticsChanged.Remove(value);
    }

    /// <summary>The parts of the car itself. They contain their own sub-parts.</summary>
    public IReadOnlyDictionary<PartType, ActorPart> PartsByType => _partsByType;
    public IReadOnlyDictionary<CraftingModuleType, ActorCraftingModule> CraftingModulesByType => _craftingModulesByType;
    public IReadOnlyDictionary<PaintTarget, ActorPaint> PaintsByTarget => _paintsByTarget;
    public IReadOnlyDictionary<DecalTarget, ActorDecal> DecalsByTarget => _decalsByTarget;

    /// <summary>The levels of the car's characteristics, with the influences of its parts and modules.</summary>
    public VehicleCharacteristicsComputationData? CharacteristicsComputationData { get; private set; }

    /// <summary>Replaces parts of the car. Ignores types that the car doesn't have.</summary>
    /// <param name="applyToProfile">Whether the profile is changed, too. If not, the parts are only tried on.</param>
    public IAsyncOperation SwitchParts(List<PartDescription> partDescriptions, bool applyToProfile)
    {
        // Collects the chosen parts under their top-level part, so that several sub-parts of one
        // part reach it in a single SetDescriptions call. Hierarchies [A, B] and [A, C] become one
        // entry, A with [A, B, C].
        var byRoot = new Dictionary<PartDescription, List<PartDescription>>(ReferenceEqualityComparer.Instance);
        foreach (PartDescription part in partDescriptions)
        {
            part.ConstructPartHierarchy(out List<PartDescription> hierarchy);
            if (!byRoot.TryGetValue(hierarchy[0], out List<PartDescription>? chosen))
            {
                chosen = [];
                byRoot.Add(hierarchy[0], chosen);
            }
            // The filter runs while items are being added, so it also sees those just added. With
            // [A, B] already chosen, [A, C] adds only C.
            chosen.AddRange(hierarchy.Where(candidate => !chosen.Exists(other => ReferenceEquals(other, candidate))));
        }
        foreach ((PartDescription root, List<PartDescription> chosen) in byRoot)
            if (_partsByType.TryGetValue(root.PartCollection.PartType, out ActorPart? part))
                part.SetDescriptions(_modelDescription!, chosen, applyToProfile);
        // The update is started before the event is raised, so listeners may run while the old
        // parts are still visible. Wait for the returned operation to see the result.
        IAsyncOperation update = UpdateParts();
        _partsSwitched.Alive?.Invoke(partDescriptions, applyToProfile);
        return update;
    }

    /// <summary>Restores the part that the profile contains, after another one was tried on.</summary>
    public void RestoreProfilePart(PartType partType)
    {
        if (!_partsByType.TryGetValue(partType, out ActorPart? part))
            return;
        // Raises no PartsSwitched. The operation is dropped here, which works because UpdateParts
        // has already started it.
        part.ApplyProfile(_modelDescription!, part.Profile!);
        UpdateParts();
    }

    /// <summary>
    /// Finds what the car has in the place where the given part belongs, which may be a different
    /// part. The first level is looked up by type, each deeper one by slot; the result is null as
    /// soon as a level is missing.
    /// </summary>
    public ActorPart? RetrieveCorrespondingActorPart(PartDescription partDescription)
    {
        partDescription.ConstructPartHierarchy(out List<PartDescription> hierarchy);
        ActorPart? part = _partsByType.GetValueOrDefault(hierarchy[0].PartCollection.PartType);
        foreach (PartDescription inner in hierarchy.Skip(1))
            part = part?.SubPartsBySlot.GetValueOrDefault(inner.SubPartSlotUID);
        return part;
    }

    /// <summary>
    /// Only a paint meant for the profile is stored in its ActorPaint. One that is tried on just
    /// changes the colours, so RestoreProfilePaints can bring back the stored one.
    /// </summary>
    public void SwitchPaint(PaintDescription paintDescription, bool applyToProfile)
    {
        if (applyToProfile && _paintsByTarget.TryGetValue(paintDescription.Target, out ActorPaint? paint))
            paint.SetDescription(paintDescription);
        Aggregator._ChangeColors(paintDescription);
        _paintSwitched.Alive?.Invoke(applyToProfile);
    }

    /// <summary>Shows a paint without changing the profile.</summary>
    public void ApplyPaint(PaintDescription paint) => Aggregator._ChangeColors(paint);

    public void RestoreProfilePaints()
    {
        foreach (ActorPaint paint in _paintsByTarget.Values)
            if (paint.Description is { } description)
                Aggregator._ChangeColors(description);
    }

    /// <summary>
    /// Decals can't be tried on as paints can: the entry is always changed, and listeners always
    /// get true.
    /// </summary>
    public IAsyncOperation SwitchDecal(DecalTarget decalTarget, DecalDescription? decalDescription)
    {
        _decalsByTarget.GetValueOrDefault(decalTarget)?.SetDescription(decalDescription);
        _decalsSwitched.Alive?.Invoke(true);
        return Aggregator._AsyncUpdateDecals();
    }

    /// <summary>Returns an operation that computes the car's characteristics again.</summary>
    public IAsyncOperation CreateCharacteristicsComputationDataOperation()
    {
        var operation = new IAsyncOperation { Name = "Compute characteristics" };
        // The work sits in the Done handler, so nothing is computed until the operation has run.
        // The new data is stored before the event, so that listeners read the new levels.
        operation.Done += _ =>
        {
            CharacteristicsComputationData = new VehicleCharacteristicsComputationData(this);
            TryRaiseStatisticsChangedEvent();
        };
        return operation;
    }

    /// <summary>
    /// Also usable without a new computation. Returns false if nobody listens.
    /// </summary>
    public bool TryRaiseStatisticsChangedEvent()
    {
        if (_statisticsChanged.Alive is not { } listeners)
            return false;
        listeners();
        return true;
    }

    private IAsyncOperation UpdateParts()
    {
        IAsyncOperation parts = Aggregator._AsyncUpdateParts();
        var update = new IAsyncOperation(Follow(), "Update parts and characteristics");
        // Started here, so that the characteristics follow even if the caller ignores the returned
        // operation.
        update.Execute();
        return update;

        IEnumerator Follow()
        {
            while (!parts.IsDone)
                yield return null;
            // The car may have been destroyed during the wait; then nothing is left to compute.
            if (this != null)
                yield return CreateCharacteristicsComputationDataOperation();
        }
    }

    /// <summary>
    /// The dictionaries must be empty, because Add throws on a key that is already there.
    /// </summary>
    private void InitializeFromProfile(ModelDescription model, QuorVehicleProfile profile)
    {
        InitializePartsFromProfile(model, profile);
        InitializeCraftingModulesFromProfile(model, profile);
        foreach (PaintTarget target in Enum.GetValues<PaintTarget>())
            if (new ActorPaint(model, profile, target) is { Description: not null } paint)
                _paintsByTarget.Add(target, paint);
        foreach (DecalTarget target in Enum.GetValues<DecalTarget>())
            _decalsByTarget.Add(target, new ActorDecal(model, profile, target));
    }

    private void InitializePartsFromProfile(ModelDescription model, QuorVehicleProfile profile)
    {
        Catalog catalog = DatabaseManager.Instance.GetCatalog<Catalog>()!;
        // A copy of the catalog's types, from which each type found in the profile is struck.
        // Those left over get a default part below.
        List<PartType> missing = [.. catalog.PartTypes];
        int i = 0;
        while (i < profile.TypedPartProfiles.Count)
        {
            var part = new ActorPart(model, profile.TypedPartProfiles[i]);
            if (part.Description is null || part.PartType is not { } type)
            {
                // Removal moves the next entry to index i, so i must not advance, or that entry
                // would be skipped. The type isn't struck from the missing ones either, so it can
                // still get a default.
                profile.TypedPartProfiles.RemoveAt(i);
                continue;
            }
            i++;
            missing.RemoveAll(missingType => ReferenceEquals(missingType, type));
            // The first entry of a type wins. A second one is reported and stays in the profile,
            // but the car doesn't use it.
            if (!_partsByType.TryAdd(type, part))
                Logger.LogError(nameof(Actor), $"[Actor] The part {type.Name} is already contained in the profile.");
        }
        foreach (PartType type in missing)
        {
            // Without a default part for this model, the type stays absent from both the car and
            // the profile, so lookups by type must expect that.
            if (model.GetRandomDefaultPart(type.UniqueID) is not { } part)
                continue;
            QuorVehicleTypedPartProfile added = ModelDescription.CreatePartProfile(type.UniqueID, part);
            // The random choice is recorded in the profile, so that the profile and the car name
            // the same part.
            profile.TypedPartProfiles.Add(added);
            _partsByType.Add(type, new ActorPart(model, added));
        }
    }

    /// <summary>Adds the modules of the profile. If a module is listed twice, the first entry is used.</summary>
    private void InitializeCraftingModulesFromProfile(ModelDescription model, QuorVehicleProfile profile)
    {
        Catalog catalog = DatabaseManager.Instance.GetCatalog<Catalog>()!;
        int i = 0;
        // As with the parts, i advances only past entries that stay, since a removal moves the
        // next one to the same index.
        while (i < profile.ModuleProfiles.Count)
        {
            QuorCraftingModuleProfile module = profile.ModuleProfiles[i];
            if (catalog.ContainsCraftingModuleType(module.ModuleTypeUniqueID))
            {
                CraftingModuleType type = catalog.FindCraftingModuleType(module.ModuleTypeUniqueID);
                if (!_craftingModulesByType.ContainsKey(type))
                    _craftingModulesByType.Add(type, new ActorCraftingModule(type, this, module));
                i++;
                continue;
            }
            Logger.LogError(
                nameof(Actor),
                $"[Actor] The crafting module type {module.ModuleTypeUniqueID} was not found in the catalog ! "
                    + $"Loaded vehicle : {model.Name}"
            );
            Logger.Log(nameof(Actor), "[Actor] Removing that module.");
            profile.ModuleProfiles.RemoveAt(i);
        }
    }

    /// <summary>
    /// Each entry is told to delete itself before the dictionaries are cleared, as they can't be
    /// reached through them afterwards. The profile's lists aren't touched here.
    /// </summary>
    private void DeleteParts()
    {
        foreach (ActorPart part in _partsByType.Values)
            part.Delete();
        foreach (ActorCraftingModule module in _craftingModulesByType.Values)
            module.Delete();
        foreach (ActorPaint paint in _paintsByTarget.Values)
            paint.Delete();
        foreach (ActorDecal decal in _decalsByTarget.Values)
            decal.Delete();
        _partsByType.Clear();
        _craftingModulesByType.Clear();
        _paintsByTarget.Clear();
        _decalsByTarget.Clear();
    }
}
