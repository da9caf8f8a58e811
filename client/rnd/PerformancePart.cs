using Zorvik.Savegame;
using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

public enum EquipRnDPartState
{
    Equiped = 0,
    Unequiped = 1,
}

/// <summary>A part that the player has found: its level, and the copies with which it can be upgraded.</summary>
public sealed class PerformancePart : IUnique, ISavable
{
    private const int NoDescription = 0;
    private const int LastLevel = -1;

    private static Listeners<Action<PerformancePart, PartCategory>> _isNewFlagRemovedEvent;
    private static Listeners<Action<EquipRnDPartState, PerformancePartDescription>> _partSnappedEvent;

    private EquipRnDPartState _previousEquipState = EquipRnDPartState.Unequiped;

    static PerformancePart() =>
        GameLoop.Ended += static () =>
        {
            _isNewFlagRemovedEvent = default;
            _partSnappedEvent = default;
        };

    /// <summary>For deserialisation.</summary>
    public PerformancePart() { }

    /// <summary>Creates a preview of a part.</summary>
    public PerformancePart(int partDescUID, int level)
    {
        UniqueID = DrawUniqueID();
        PartDescUID = partDescUID;
        Level = level;
        IsNew = true;
        Init();
    }

    /// <summary>Raised when the player has looked at a new part.</summary>
    public static event Action<PerformancePart, PartCategory> IsNewFlagRemovedEvent
    {
        add => _isNewFlagRemovedEvent.Add(value);
        remove => _isNewFlagRemovedEvent.Remove(value);
    }

    /// <summary>Raised when a part was equipped or removed.</summary>
    public static event Action<EquipRnDPartState, PerformancePartDescription> PartSnappedEvent
    {
        add => _partSnappedEvent.Add(value);
        remove => _partSnappedEvent.Remove(value);
    }

    public int UniqueID { get; private set; }

    /// <summary>ID of the part's description.</summary>
    public int PartDescUID { get; private set; }
    public int Level { get; private set; } = 1;
    public int PartCount { get; private set; } = 1;

    /// <summary>Whether the player hasn't looked at the part yet.</summary>
    public bool IsNew { get; private set; }

    /// <summary>The part's description. Null for an unknown part, and until the catalogs are loaded.</summary>
    public PerformancePartDescription? Description { get; private set; }

    /// <summary>Stats of the part at its level.</summary>
    public RuntimePerformanceStats CurrentStats { get; private set; }
    public PartCategory Category => Description?.Category ?? default;
    public PartRarity Rarity => Description?.Rarity ?? PartRarity.None;
    public bool IsLegendary => Description is { IsLegendary: true };

    public static int DrawUniqueID() => SharedRandom.Range(int.MinValue, int.MaxValue);

    /// <summary>Updates the description and the stats. Must be called after the part has changed.</summary>
    public void Init()
    {
        Description = PartDescUID == NoDescription ? null : RnDHelpers.Catalog?.FindPerformancePartDesc(PartDescUID);
        CurrentStats = ComputeOverallStats(0);
    }

    /// <summary>Returns the part's stats at its level, or some levels above it.</summary>
    public RuntimePerformanceStats ComputeOverallStats(int levelOffset) =>
        Description is { } description ? ComputeCurrentStatsImprovement(levelOffset) + description.PerformanceStats : default;

    /// <summary>Returns what the part's levels add to its stats. An offset of 1 includes the next level.</summary>
    public RuntimePerformanceStats ComputeCurrentStatsImprovement(int levelOffset)
    {
        RuntimePerformanceStats stats = default;
        if (Description is not { } description)
            return stats;
        for (int i = 0; i < Math.Min(Math.Max(1, Level + levelOffset), description.UpgradeStats.Count); i++)
            stats += description.UpgradeStats[i];
        return stats;
    }

    public RuntimePerformanceStats GetBaseStats() => Description?.PerformanceStats ?? default(RuntimePerformanceStats);

    /// <summary>Returns what the next level adds. All 0 at the last level.</summary>
    public RuntimePerformanceStats GetUpgradeStats() =>
        GetRequiredPartCount() != LastLevel && Description?.UpgradeStats.ElementAtOrDefault(Level) is { } step
            ? step
            : default(RuntimePerformanceStats);

    /// <summary>Returns what a legendary part adds to the deck.</summary>
    public RuntimePerformanceStats LegendaryComputeCurrentStatsImprovement(IPerformanceStats deckStats) =>
        CurrentStats.ComputeStatAsBonusPercentage(deckStats);

    /// <summary>Returns the number of copies required for the next level, or -1 if there is none.</summary>
    public int GetRequiredPartCount() =>
        Description is { } description && RnDHelpers.Catalog?.Description?.UpgradeLevels.ElementAtOrDefault(Level) is { } step
            ? Math.Max(LastLevel, step.GetPartCount(description.Rarity))
            : LastLevel;

    public bool IsUpgradable() => GetRequiredPartCount() is >= 1 and var required && PartCount >= required;

    /// <summary>Returns whether the part has copies to recycle. Epic and legendary parts can't be recycled.</summary>
    public bool IsRecyclable() =>
        Rarity is PartRarity.Regular or PartRarity.Rare
        && PartCount >= 1
        && RnDHelpers.Catalog?.Description?.RecycleCreditsCosts.GetValueOrDefault(Rarity) >= 0f;

    public void IncrementPartCount() => PartCount++;

    public void RemoveIsNewFlag()
    {
        if (!IsNew)
            return;
        IsNew = false;
        RnDHelpers.GetRnDProfile()?.SetDirty();
        _isNewFlagRemovedEvent.Alive?.Invoke(this, Category);
    }

    /// <summary>Stores whether the part is equipped now. Later changes raise <see cref="PartSnappedEvent"/>.</summary>
    public void InitPreviousEquipState(IRnDProfile profile) => _previousEquipState = FindEquipState(profile);

    public void OnPartChangedSlot(IRnDProfile profile)
    {
        EquipRnDPartState state = FindEquipState(profile);
        if (state == _previousEquipState || Description is not { } description)
            return;
        _previousEquipState = state;
        _partSnappedEvent.Alive?.Invoke(state, description);
    }

    /// <summary>Reads the part from a response of the backend.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (
            json?[Keys.UID.Value] is not { } id
            || json[Keys.RnD.PerformancePartDescUID.Value] is not { } description
            || json[Keys.RnD.PerformancePartLevel.Value] is not { } level
            || json[Keys.RnD.PerformancePartCount.Value] is not { } count
        )
            return false;
        UniqueID = id.AsInt;
        PartDescUID = description.AsInt;
        Level = level.AsInt;
        PartCount = count.AsInt;
        IsNew = json[Keys.RnD.IsPartNew.Value].AsBool;
        InitWithCatalog();
        return true;
    }

    /// <summary>Returns the part in the backend's format.</summary>
    public JSONNode ToJSONString() =>
        new JSONClass
        {
            [Keys.UID.Value] = JSONNode.Text(UniqueID),
            [Keys.RnD.PerformancePartDescUID.Value] = JSONNode.Text(PartDescUID),
            [Keys.RnD.PerformancePartLevel.Value] = JSONNode.Text(Level),
            [Keys.RnD.PerformancePartCount.Value] = JSONNode.Text(PartCount),
        };

    public JSONNode SaveToJSON(Savegame.Savegame.Param? param) =>
        new JSONClass
        {
            ["_uniqueID"] = JSONNode.Text(UniqueID),
            ["_partDescUID"] = JSONNode.Text(PartDescUID),
            ["_level"] = JSONNode.Text(Level),
            ["_partCount"] = JSONNode.Text(PartCount),
            ["_isNew"] = JSONNode.Text(IsNew),
        };

    /// <summary>Loads the part from a savegame. Returns false if the game no longer contains it.</summary>
    public bool LoadFromJSON(JSONNode? json, Savegame.Savegame.Param? param)
    {
        UniqueID = json?["_uniqueID"] is { } id ? id.AsInt : DrawUniqueID();
        PartDescUID = (json?["_partDescUID"]).AsInt;
        if (RnDHelpers.FindPartDesc(PartDescUID) is null)
            return false;
        Level = Math.Max(1, json!["_level"].AsInt);
        PartCount = json["_partCount"].AsInt;
        IsNew = json["_isNew"].AsBool;
        InitWithCatalog();
        return true;
    }

    private EquipRnDPartState FindEquipState(IRnDProfile profile) =>
        profile.FindEquippedSlot(PartDescUID) is null ? EquipRnDPartState.Unequiped : EquipRnDPartState.Equiped;

    private void InitWithCatalog()
    {
        if (RnDHelpers.Catalog?.HasDescription() == true)
            Init();
        else if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent += OnCatalogLoaded;
    }

    private void OnCatalogLoaded()
    {
        if (DatabaseManager.TryGetInstance is { } database)
            database.LoadedEvent -= OnCatalogLoaded;
        Init();
    }
}
