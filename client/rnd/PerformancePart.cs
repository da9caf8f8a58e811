using Keys = Zorvik.Kivo.Network.KivoServer.Parameters;

namespace Zorvik.Kivo.ResearchAndDevelopment;

/// <summary>A part that the player has found: its level, and the further copies that pay for the next one.</summary>
public sealed class PerformancePart : IUnique
{
    public int UniqueID { get; private set; }

    /// <summary>Which of the game's parts it is.</summary>
    public int PartDescUID { get; private set; }
    public int Level { get; private set; } = 1;
    public int PartCount { get; private set; } = 1;

    /// <summary>The player hasn't looked at it yet.</summary>
    public bool IsNew { get; private set; }

    /// <summary>None for a part that the game doesn't know, and for a place that only tells that it is empty.</summary>
    public PerformancePartDescription? Description => PartDescUID == 0 ? null : RnDHelpers.Catalog?.FindPerformancePartDesc(PartDescUID);

    /// <summary>What the part does at its level, or some levels above it.</summary>
    public RuntimePerformanceStats ComputeOverallStats(int levelOffset)
    {
        if (Description is not { } description) return default;
        RuntimePerformanceStats stats = default;
        for (int i = 0; i < Math.Min(Math.Max(1, Level + levelOffset), description.UpgradeStats.Count); i++) stats += description.UpgradeStats[i];
        return stats + description.PerformanceStats;
    }

    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.RnD.PerformancePartDescUID.Value] is not { } description
            || json[Keys.RnD.PerformancePartLevel.Value] is not { } level || json[Keys.RnD.PerformancePartCount.Value] is not { } count) return false;
        (UniqueID, PartDescUID, Level, PartCount) = (id.AsInt, description.AsInt, level.AsInt, count.AsInt);
        IsNew = json[Keys.RnD.IsPartNew.Value].AsBool;
        return true;
    }
}

/// <summary>A place for a part, in a deck or among the parts that aren't fitted.</summary>
public sealed class PerformanceSlot : IUnique
{
    public int UniqueID { get; private set; }

    /// <summary>A better league opens it.</summary>
    public bool IsLocked { get; private set; }
    public PerformancePart? Part { get; internal set; }

    /// <summary>The part stays the same object as long as it is the same part.</summary>
    public bool SetFromJSON(JSONNode? json)
    {
        if (json?[Keys.UID.Value] is not { } id || json[Keys.RnD.IsPerformanceSlotLocked.Value] is not { } isLocked) return false;
        (UniqueID, IsLocked) = (id.AsInt, isLocked.AsBool);
        JSONNode? told = json[Keys.RnD.PerformanceSlotPart.Value];
        PerformancePart part = Part is { } held && held.UniqueID == (told?[Keys.UID.Value]).AsInt ? held : new PerformancePart();
        Part = part.SetFromJSON(told) && part.PartDescUID != 0 ? part : null;
        return true;
    }
}
