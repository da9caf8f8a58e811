using Zorvik.Kivo.ResearchAndDevelopment;

namespace Zorvik.Kivo.Analytics;

/// <summary>The changes that the player has made in the garage during this visit.</summary>
public record struct VisitCustomizationData(
    bool HasChangedLivery,
    bool HasChangedLiveryColor,
    bool HasChangedSticker,
    bool HasChangedStickerColor,
    bool HasChangedCar
)
{
    public void Clear() => this = default;
}

/// <summary>The categories of the parts that the player fitted, removed and upgraded during a visit to the research page.</summary>
public sealed class VisitRnDData
{
    private readonly HashSet<PartCategory> _equipped = [];
    private readonly HashSet<PartCategory> _unequipped = [];
    private readonly HashSet<PartCategory> _upgraded = [];

    public IReadOnlySet<PartCategory> Equipped => _equipped;
    public IReadOnlySet<PartCategory> Unequipped => _unequipped;
    public IReadOnlySet<PartCategory> Upgraded => _upgraded;

    public void OnSnapped(EquipRnDPartState state, PerformancePartDescription part) =>
        (state == EquipRnDPartState.Equiped ? _equipped : _unequipped).Add(part.Category);

    public void OnUpgraded(PerformancePartDescription part) => _upgraded.Add(part.Category);

    public void Clear()
    {
        _equipped.Clear();
        _unequipped.Clear();
        _upgraded.Clear();
    }
}
