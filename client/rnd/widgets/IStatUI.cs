namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Shows what a car can do, and what a change would bring. Durations are seconds.</summary>
public abstract class IStatUI : RnDUIComponent
{
    public abstract void Init();
    public abstract void SetBaseStats(IPerformanceStats baseStats);
    public abstract void SetBonusStats(IPerformanceStats bonusStats);
    public abstract void ApplyBaseStats(IPerformanceStats stats, float duration);

    /// <param name="additive">The bonus comes on top; else the base has it already.</param>
    public abstract void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration);
    public abstract void ResetBonusStats(float duration);
}
