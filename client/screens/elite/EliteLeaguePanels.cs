using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>A panel of the elite leaderboard. Raises an event when it's shown.</summary>
public abstract class EliteLeaguePanel : Component
{
    private Listeners<Action> _onPanelDisplayed;

    public event Action OnPanelDisplayed
    {
        add => _onPanelDisplayed.Add(value);
        remove => _onPanelDisplayed.Remove(value);
    }

    protected override void OnEnable() => _onPanelDisplayed.Alive?.Invoke();

    protected override void OnDestroy() => _onPanelDisplayed = default;
}

/// <summary>The standings of each tier.</summary>
public sealed class EliteLeagueStandingsPanel : EliteLeaguePanel
{
    [Authored]
    internal RankTabWidget _rankTabWidget = null!;

    public RankTabWidget RankTabWidget => _rankTabWidget;
}

/// <summary>The player's own tier.</summary>
public sealed class EliteLeagueMyRankPanel : EliteLeaguePanel
{
    [Authored]
    internal EliteLeagueTierInfoWidget _tierInfoWidget = null!;

    public EliteLeagueTierInfoWidget TierInfoWidget => _tierInfoWidget;
}
