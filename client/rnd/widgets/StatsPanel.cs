/*
 * Feeds a car's stats to a list of widgets and plays a sound when they change. While the panel is
 * enabled, a deck change makes it initialise the widgets again and apply the new totals.
 * ApplyBaseStats stores what it displayed in _shown, and OnLateFrame compares that with
 * _previousStats.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>All widgets with a car's stats on one screen.</summary>
public sealed class StatsPanel : Component
{
    /// <summary>Duration of the animation when stats change, in seconds. Also used for previews.</summary>
    public const float ANIM_DURATION = 0.2f;

    private const int CurrentDeck = -1;

    [Authored]
    internal List<IStatUI> _stats = [];

    // The previous and the current stats. Null before the first display.
    private RuntimePerformanceStats? _previousStats;
    private RuntimePerformanceStats? _shown;

    public void Init()
    {
        foreach (IStatUI stat in _stats)
            stat.Init();
    }

    public void ApplyBaseStats(IPerformanceStats stats, float duration)
    {
        foreach (IStatUI stat in _stats)
            stat.ApplyBaseStats(stats, duration);
        _shown = new RuntimePerformanceStats(stats);
    }

    /// <summary>
    /// Bonus stats go to the widgets only. _shown stays as it is, so a bonus preview plays no
    /// sound.
    /// </summary>
    public void ApplyBonusStats(IPerformanceStats stats, bool additive, float duration)
    {
        foreach (IStatUI stat in _stats)
            stat.ApplyBonusStats(stats, additive, duration);
    }

    public void ResetBonusStats()
    {
        foreach (IStatUI stat in _stats)
            stat.ResetBonusStats(0f);
    }

    public void Reset() => ApplyBaseStats(RuntimePerformanceStats.Zero(), duration: 0f);

    protected override void OnEnable()
    {
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent += OnDeckChanged;
    }

    protected override void OnDisable()
    {
        if (RnDHelpers.GetRnDProfile() is { } profile)
            profile.DeckChangedEvent -= OnDeckChanged;
    }

    /// <summary>Plays one sound for all changes in a frame.</summary>
    protected override void OnLateFrame()
    {
        // Several ApplyBaseStats calls in one frame only overwrite _shown, so they are compared
        // once, here.
        if (_shown == _previousStats)
            return;
        // The first display is silent because there is nothing to compare it with, but it is still
        // recorded below.
        if (_previousStats is not null)
            UISoundManager.TryGetInstance?.PlayUIAction(UISoundManager.UISoundAction.ChangePerfStats);
        _previousStats = _shown;
    }

    private void OnDeckChanged(List<PerformanceSlot> slots)
    {
        if (RnDHelpers.GetRnDProfile() is not { } profile)
            return;
        // Widgets based on StatUIBase read the catalog settings again here, before GetColor needs
        // them.
        Init();
        ApplyBaseStats(
            profile.ComputeTotalPerformanceStats(CurrentDeck) + profile.ComputeLegendariesPerformanceStats(CurrentDeck),
            duration: 0f
        );
    }
}
