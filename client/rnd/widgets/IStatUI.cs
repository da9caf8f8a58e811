namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows a car's stats, and the effect of a change. Durations are in seconds.</summary>
public abstract class IStatUI : RnDUIComponent
{
    public abstract void Init();
    public abstract void SetBaseStats(IPerformanceStats baseStats);
    public abstract void SetBonusStats(IPerformanceStats bonusStats);
    public abstract void ApplyBaseStats(IPerformanceStats stats, float duration);

    /// <param name="additive">
    /// For bars: whether the bonus is added to the base, which otherwise already includes it. For the graph: whether the bonus is added to the
    /// previous one instead of replacing it.
    /// </param>
    public abstract void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration);
    public abstract void ResetBonusStats(float duration);
}
