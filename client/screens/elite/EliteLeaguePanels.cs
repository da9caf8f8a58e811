using Zorvik.Kivo.Leaderboards;

namespace Zorvik.Kivo.Elite.UI;

/// <summary>A part of the elite league's board, which says when it comes into sight.</summary>
public abstract class EliteLeaguePanel : Component
{
    private Listeners<Action> _onPanelDisplayed;

    public event Action OnPanelDisplayed { add => _onPanelDisplayed.Add(value); remove => _onPanelDisplayed.Remove(value); }

    protected override void OnEnable() => _onPanelDisplayed.Alive?.Invoke();
    protected override void OnDestroy() => _onPanelDisplayed = default;
}

/// <summary>All tiers, one at a time.</summary>
public sealed class EliteLeagueStandingsPanel : EliteLeaguePanel
{
    [Authored] internal RankTabWidget _rankTabWidget = null!;

    public RankTabWidget RankTabWidget => _rankTabWidget;
}

/// <summary>Where the player stands.</summary>
public sealed class EliteLeagueMyRankPanel : EliteLeaguePanel
{
    [Authored] internal EliteLeagueTierInfoWidget _tierInfoWidget = null!;

    public EliteLeagueTierInfoWidget TierInfoWidget => _tierInfoWidget;
}
