/*
 * Leads the player through the end of a season as a small state machine over three panels.
 * ShowReward stores the season, fills the ladder, summary and top league group, opens the summary
 * and reports to analytics. Continue then picks the next step from _currentPanel,
 * _rewardPanelShown and GetEvolution, and calls GoToPanel or NextReward. The panels themselves are
 * switched by the engine events invoked here. _leagueItems mirrors the ladder's content, so that
 * the evolution panel can move the focus from the old league to the new one.
 */
using Analytics;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Common.Player;
using Zorvik.GameManagement;
using Zorvik.Localization;
using Zorvik.UI.Animation;

namespace Zorvik.UI;

/// <summary>Shows the end of a season: the player's result, their promotion or demotion, and the rewards.</summary>
public sealed class LeagueSeasonEndMenu : RewardStandaloneMenu
{
    public enum EndSeasonPanels
    {
        SeasonSummary = 0,
        Evolution = 1,
        Rewards = 2,
    }

    public enum LeagueEvolution
    {
        Promotion = 0,
        Demotion = 1,
        NoChange = 2,
    }

    /// <summary>Smaller amounts of the top league's points count as none.</summary>
    private const double MinLegendPoints = 0.1;

    [Authored]
    internal LeagueUIDatabase? _leagueUIDatabase;

    // Invoked to show a panel, or the player's promotion or demotion.
    [Authored]
    internal EngineEvent _onShowSeasonSummary = new();

    [Authored]
    internal EngineEvent _onShowEvolution = new();

    [Authored]
    internal EngineEvent _onShowRewards = new();

    [Authored]
    internal EngineEvent _onPromotion = new();

    [Authored]
    internal EngineEvent _onDemotion = new();

    /// <summary>The list of leagues.</summary>
    [Authored]
    internal ScrollRectList? _leaguesScrollRect;

    [Authored]
    internal LeagueRewardLevelItem? _scrollItemTemplate;

    [Authored]
    internal UILeagueInfo? _previousLeagueInfo;

    [Authored]
    internal UILeagueInfo? _currentLeagueInfo;

    /// <summary>Text with the placeholder "%%currentChampionshipRank%%".</summary>
    [Authored]
    internal LocalizedRichText? _rankText;

    [Authored]
    internal LeagueSeasonTitle? _seasonTitle;

    /// <summary>For players in the top league.</summary>
    [Authored]
    internal SceneObject? _legendGroup;

    [Authored]
    internal TextCounter? _leaguePoints;

    [Authored]
    internal TextCounter? _previousSeasonPoints;

    [Authored]
    internal TextCounter? _leagueLegendPoints;

    [Authored]
    internal TextCounter? _earnedLegendPoints;

    [Authored]
    internal SoundFXs _soundFXs = new();

    /// <summary>
    /// Holds the items that ShowLadder has added to the scroll list, in the same order. It stays
    /// empty if the list or the template isn't assigned, and Find then returns null.
    /// </summary>
    private readonly List<LeagueRewardLevelItem> _leagueItems = [];
    private EndSeasonPanels _currentPanel;
    private RewardListLeague? _rewardList;
    /// <summary>
    /// Set by ShowRewardsPanel and reset by ShowReward for the next season. While it's set,
    /// Continue controls the reward animations instead of changing panels.
    /// </summary>
    private bool _rewardPanelShown;
    private Listeners<Action> _initializationFinishedEvent;

    [Storable]
    public sealed class SoundFXs
    {
        [Authored]
        internal SoundSource? _fall;

        [Authored]
        internal SoundSource? _stamp;

        public SoundSource? Fall => _fall;
        public SoundSource? Stamp => _stamp;
    }

    public event Action InitializationFinishedEvent
    {
        add => _initializationFinishedEvent.Add(value);
        remove => _initializationFinishedEvent.Remove(value);
    }

    public LeagueUIDatabase? LeagueUIDatabase => _leagueUIDatabase.Alive;
    public EndSeasonPanels CurrentPanel => _currentPanel;
    public RewardListLeague? RewardList => _rewardList;

    public override void Init(List<RewardList> rewardLists)
    {
        base.Init(rewardLists);
        // Raised after base.Init, so subscribers run once the base class has handled the reward
        // lists.
        _initializationFinishedEvent.Alive?.Invoke();
    }

    /// <summary>Shows the rewards of a season, starting with its summary.</summary>
    public override void ShowReward(RewardList rewardList)
    {
        // Stored before base.ShowReward and the methods below, since GetEvolution and HasRewards
        // read this field. With another type of list it's null: the summary panel still opens,
        // nothing is reported, and Continue goes straight to the next reward.
        _rewardList = rewardList as RewardListLeague;
        _rewardPanelShown = false;
        base.ShowReward(rewardList);
        if (_rewardList is { } season)
        {
            ShowLadder(season);
            ShowSummary(season);
            ShowLegend(season);
        }
        GoToPanel(EndSeasonPanels.SeasonSummary);
        if (_rewardList is not null)
            ReportEnd(_rewardList);
    }

    public LeagueEvolution GetEvolution()
    {
        if (_rewardList is not { } season || season.PreviousLeagueLevel == season.LeagueLevel)
            return LeagueEvolution.NoChange;
        // Relies on LeagueLevel being declared from the lowest league to the highest, because the
        // enum values are compared directly.
        return season.PreviousLeagueLevel < season.LeagueLevel ? LeagueEvolution.Promotion : LeagueEvolution.Demotion;
    }

    /// <summary>
    /// Entries with a value of 0 don't count, so a list made up of those alone doesn't open the
    /// rewards panel.
    /// </summary>
    public bool HasRewards() => _rewardList is { } season && season.Rewards.Exists(static reward => reward.Value > 0);

    /// <summary>Bound to the continue button.</summary>
    public void Continue()
    {
        // A promotion with rewards goes from summary to evolution to rewards; there, one press
        // starts the animations and another skips them while they run. A demotion, or a promotion
        // without rewards, ends after the evolution panel, and an unchanged league ends after the
        // summary.
        if (_rewardPanelShown)
        {
            if (IsAnimating)
                SkipAnimations();
            else
                StartAnimations();
        }
        else if (_currentPanel == EndSeasonPanels.SeasonSummary && GetEvolution() != LeagueEvolution.NoChange)
            GoToPanel(EndSeasonPanels.Evolution);
        else if (_currentPanel == EndSeasonPanels.Evolution && GetEvolution() == LeagueEvolution.Promotion && HasRewards())
            GoToPanel(EndSeasonPanels.Rewards);
        else
            NextReward();
    }

    public void GoToPanel(EndSeasonPanels panel)
    {
        if (panel == EndSeasonPanels.SeasonSummary)
            ShowSeasonSummaryPanel();
        else if (panel == EndSeasonPanels.Evolution)
            ShowEvolutionPanel();
        else
            ShowRewardsPanel();
    }

    public void PlayFallSFX() => Play(_soundFXs.Fall);

    public void PlayStampSFX() => Play(_soundFXs.Stamp);

    /// <summary>Shows the result of the next season that has ended, if there is another one.</summary>
    protected override void OnAnimationFinished()
    {
        base.OnAnimationFinished();
        NextReward();
    }

    protected override void OnDestroy()
    {
        // Lets go of the subscribers and the ladder items, so the destroyed menu doesn't keep them
        // referenced.
        _initializationFinishedEvent = default;
        _leagueItems.Clear();
        base.OnDestroy();
    }

    private void ShowSeasonSummaryPanel()
    {
        _currentPanel = EndSeasonPanels.SeasonSummary;
        _onShowSeasonSummary.Invoke();
    }

    private void ShowEvolutionPanel()
    {
        // Continue doesn't come here without a change of league, but GoToPanel is public and can.
        // There would be nothing to show, so the menu moves on and _currentPanel keeps its value.
        if (_rewardList is not { } season || GetEvolution() == LeagueEvolution.NoChange)
        {
            NextReward();
            return;
        }
        _currentPanel = EndSeasonPanels.Evolution;
        _onShowEvolution.Invoke();
        bool isUp = GetEvolution() == LeagueEvolution.Promotion;
        (isUp ? _onPromotion : _onDemotion).Invoke();
        // The league's value serves as the index in the list. This works because the ladder is
        // complete whenever the league has changed; the list reduced to the top league occurs only
        // without a change.
        if (_leaguesScrollRect != null)
            _leaguesScrollRect.GoToItem((int)season.LeagueLevel, useTween: true);
        // ShowLadder has focused the previous league, so that focus is removed before the new
        // league gets it. The glow is kept for promotions.
        Find(season.PreviousLeagueLevel)?.Unfocus();
        Find(season.LeagueLevel)?.Focus(showGlow: isUp);
        PlayStampSFX();
    }

    private void ShowRewardsPanel()
    {
        _currentPanel = EndSeasonPanels.Rewards;
        _rewardPanelShown = true;
        _onShowRewards.Invoke();
    }

    /// <summary>Lists all leagues and selects the player's previous league. Players who stay in the top league only see the top league.</summary>
    private void ShowLadder(RewardListLeague season)
    {
        if (_leaguesScrollRect is not { } ladder || ladder == null || _scrollItemTemplate == null)
            return;
        ladder.ResetContent();
        // Has to be cleared together with the ladder. Find returns the first match, so items left
        // from an earlier season would be found instead of the new ones.
        _leagueItems.Clear();
        bool isTopOnly = season.LeagueLevel == LeagueLevel.Legend && GetEvolution() == LeagueEvolution.NoChange;
        // Count is the exclusive upper bound, not a league. Using levels as indices requires
        // Starter to be 0 and the values to have no gaps; a league added to the enum has to keep
        // to that.
        for (LeagueLevel level = isTopOnly ? LeagueLevel.Legend : LeagueLevel.Starter; level < LeagueLevel.Count; level++)
        {
            LeagueRewardLevelItem step = Clone(_scrollItemTemplate);
            step.SceneObject.SetActive(true);
            step.Init(level);
            ladder.AddContent((UiRect)step.Transform);
            _leagueItems.Add(step);
        }
        // The reduced ladder has a single item at index 0, whatever the value of Legend. Otherwise
        // the list starts at the previous league, from where the evolution panel scrolls to the
        // new one.
        ladder.GoToItem(isTopOnly ? 0 : (int)season.PreviousLeagueLevel);
        Find(season.PreviousLeagueLevel)?.Focus(showGlow: false);
    }

    private LeagueRewardLevelItem? Find(LeagueLevel level) => _leagueItems.Find(step => step.Level == level);

    private void ShowSummary(RewardListLeague season)
    {
        if (_previousLeagueInfo != null)
            _previousLeagueInfo.Init(season.PreviousLeagueLevel, isHighlighted: false);
        if (_currentLeagueInfo != null)
            _currentLeagueInfo.Init(season.LeagueLevel, isHighlighted: false);
        if (_rankText != null)
        {
            // A negative rank means that there is none to show, so the whole text is hidden.
            // Switching it for each season brings it back after a season without a rank.
            _rankText.SceneObject.SetActive(season.RankInLeague >= 0);
            if (season.RankInLeague >= 0)
                _rankText.AddReplacementString("%%currentChampionshipRank%%", LocalizationTools.FormatOrdinal(season.RankInLeague));
        }
        if (_seasonTitle != null)
            _seasonTitle.Init(season.StartDate, season.EndDate - season.StartDate);
    }

    private void ShowLegend(RewardListLeague season)
    {
        LeagueLevel top = LeagueHelpers.GetMaxLeagueLevel();
        // Someone who was already in the top league sees the group even with 0 earned points.
        // Someone who has just come from the league below sees it only with more than 0.1 earned:
        // 0.05 hides it, 2 shows it.
        bool isThere = season.LeagueLevel == top && (season.PreviousLeagueLevel != top - 1 || season.EarnedLegendPoints > MinLegendPoints);
        if (_legendGroup != null)
            _legendGroup.SetActive(isThere);
        // The counters are left untouched while their group is hidden.
        if (!isThere)
            return;
        Show(_leaguePoints, season.Points);
        Show(_previousSeasonPoints, season.PreviousSeasonPoints);
        Show(_leagueLegendPoints, season.LegendPoints);
        Show(_earnedLegendPoints, season.EarnedLegendPoints);

        static void Show(TextCounter? counter, double points)
        {
            if (counter != null)
                counter.Value = FormatHelper.FormatLeaguePoints(points);
        }
    }

    private void ReportEnd(RewardListLeague season)
    {
        // Points and skill points are the profile's current values, or 0 without a profile,
        // whereas the result and the previous league come from the season being shown. With
        // several finished seasons, the reports can therefore carry the same points.
        QuorLeagueProfile? own = QuorPlayerProgressionHelper.GetProfile()?.MapProfile.LeagueProfile;
        AnalyticsManager
            .TryGetInstance?.GetService<LeagueService>()
            ?.EndLeagueSeason(
                IPlayerProfileGameContext.GetAnalyticsPlayerData(),
                new AnalyticsEndLeagueSeasonParameters
                {
                    Result = GetEvolution() switch
                    {
                        LeagueEvolution.Promotion => EndLeagueResult.Up,
                        LeagueEvolution.Demotion => EndLeagueResult.Down,
                        _ => EndLeagueResult.Still,
                    },
                    Points = own?.Points ?? 0.0,
                    SkillPoints = own?.SkillPoints ?? 0.0,
                    PreviousLeague = $"{season.PreviousLeagueLevel}",
                }
            );
    }

    private void Play(SoundSource? sound)
    {
        // Sounds are optional: without an assigned source, the call does nothing and the panel is
        // shown silently.
        if (sound != null)
            AudioSoundManager.Instance.PlayAudioSource(sound, SceneObject);
    }
}
