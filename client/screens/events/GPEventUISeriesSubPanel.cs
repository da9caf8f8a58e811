using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One grand prix: its track, what has been driven of it, what comes next, and what it asks for.</summary>
public sealed class GPEventUISeriesSubPanel : IGPEventUISubPanel
{
    private static Listeners<Action> _openSeriesPanelEvent;

    [Authored] internal MainMenuUITrackData _trackData = null!;
    [Authored] internal GrandPrixEntry _entry = null!;

    /// <summary>Qualifying and the two parts of the race.</summary>
    [Authored] internal GPEventSessionRow[] _sessions = [];
    [Authored] internal GPEventSerieObjectiveUI _objective = null!;
    [Authored] internal GPEventScoreTierUI _scoreTier = null!;

    /// <summary>Its rewards lead to a closer look.</summary>
    [Authored] internal GPEventRewardFrieze _rewardFrieze = null!;

    private GPEventDescription? _grandPrix;

    static GPEventUISeriesSubPanel() => GameLoop.Ended += static () => _openSeriesPanelEvent = default;

    public static event Action OpenSeriesPanelEvent { add => _openSeriesPanelEvent.Add(value); remove => _openSeriesPanelEvent.Remove(value); }

    public GPEventDescription? GrandPrix => _grandPrix;

    private GPEventProfile? Profile => _grandPrix is { } grandPrix ? GPEventManager.TryGetInstance?.GetCurrentGPEventProfile(grandPrix.UniqueID) : null;

    public void Choose(GPEventDescription grandPrix) => _grandPrix = grandPrix;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: true, showResearchSlots: false);
        _openSeriesPanelEvent.Alive?.Invoke();
        if (_grandPrix is null) return;
        KivoTrack? track = _grandPrix.GetFirstTrack(out _);
        _trackData.Initialize(track);
        _entry.Show(track, _grandPrix);
        GPEventProfile? profile = Profile;
        (GPEventSerie Serie, int Session)[] sessions = [.. _grandPrix.GPEventSeries.SelectMany(static serie => serie.SessionUIDs, static (serie, uid) => (serie, uid))];
        for (int i = 0; i < _sessions.Length; i++)
        {
            _sessions[i].SceneObject.SetActive(i < sessions.Length);
            if (i < sessions.Length) _sessions[i].Show(sessions[i].Session, profile?.GetSerieProfile(sessions[i].Serie.Id), isFirst: i == 0);
        }
        _scoreTier.Initialize(_grandPrix, profile);
        ShowObjective(_grandPrix, profile);
        _rewardFrieze.Init(_grandPrix, profile);
        // The last cursor tells the sum.
        _rewardFrieze.InitValue(Math.Max(profile?.Points ?? 0, 0), _rewardFrieze.CursorArray.Count - 1);
        _rewardFrieze.RewardClickEvent += OpenFriezeRewardPanel;
        // What the last session has brought runs along the band first.
        if (profile is { HasNewPoints: true }) OpenFriezeRewardPanel(-1);
        else GPEventManager.ShowBalances();
    }

    /// <param name="rewardIndex">The one that comes into the middle, -1 for the player's points.</param>
    public void OpenFriezeRewardPanel(int rewardIndex) => GPEventMainMenuPanel?.OpenFriezeRewardSubPanel(CurEventAgent, rewardIndex);

    // Bound to the buttons.

    /// <summary>The way back from there leads here again. One that is over only begins anew if the player wants it.</summary>
    public void Drive()
    {
        if (_grandPrix is { } grandPrix && Profile is { Completed: true } && GPEventMainMenuPanel?.Season.OpenRetryPopup(grandPrix.SeasonUID, grandPrix) == true) return;
        UIMainMenu.SetInitialPanelToDisplay(InitialPanelType.Event);
        _entry.Begin();
    }

    public void ShowRanks() => GPEventMainMenuPanel?.OpenLeaderboardsSubPanel(CurEventAgent);

    public void ShowRewards()
    {
        if (_grandPrix is { } grandPrix) GPEventMainMenuPanel?.OpenEventRewardsSubPanel(grandPrix);
    }

    /// <summary>Of what comes next, or of the race once all is driven.</summary>
    private void ShowObjective(GPEventDescription grandPrix, GPEventProfile? profile)
    {
        GPEventSerie? serie = grandPrix.GPEventSeries.Find(each => profile?.GetSerieProfile(each.Id) is not { Completed: true }) ?? grandPrix.GPEventSeries.LastOrDefault();
        GPEventSerieProfile? own = serie is null ? null : profile?.GetSerieProfile(serie.Id);
        GPEventSessionDescription? session = serie?.GetGPEventSessionDescriptionByIndex(Math.Max(serie.SessionUIDs.IndexOf(own?.CurSessionUID ?? -1), 0));
        _objective.SceneObject.SetActive(session is not null);
        if (session is null) return;
        int pool = GPEventManager.FindSeason(grandPrix.SeasonUID) is { } season ? GPEventHelper.GetLeaguePool(season) : 0;
        _objective.Initialize(serie!, session, own, pool, grandPrix.GPEventSeries.Find(static each => each.SerieType == GPEventSerieType.Race) is { } race ? profile?.GetSerieProfile(race.Id) : null);
    }
}
