using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>Who is ahead in a grand prix: the players about as good as this one, or the best of each tier of rewards.</summary>
public sealed class GPEventUILeaderboardSubPanel : IGPEventUISubPanel
{
    /// <summary>All of them come with one answer.</summary>
    [Authored] internal List<KivoUIGPEventLeaderboard> _leaderboards = [];
    [Authored] internal Label _titleText = null!;

    /// <summary>With "%%leagueTier%%", where leagues don't all compete with each other.</summary>
    [Authored] internal LocalizedRichText _leagueLeaderboardLocalizedText = null!;
    [Authored] internal GPEventLeaderboardSelect _leaderboardMyRank = null!, _leaderboardTopRanks = null!;
    [Authored] internal Image _headerSeasonBackgroundImage = null!;

    // An answer to a request that isn't held any more comes too late.
    private GSGetEventLeaderboardRequest? _leaderboardRequest;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: false, showResearchSlots: false);
        if (agent?.ContentDescription is not GPEventDescription grandPrix || GPEventManager.TryGetInstance is not { } events || events.FindSeason(grandPrix) is not { } season) return;
        _titleText.Text = grandPrix.LocalizedName;
        events.SeasonUIResourcesManager.SetSeasonBackgroundSprite(season, _headerSeasonBackgroundImage);
        GPEventProfile? profile = events.GetCurrentGPEventProfile(grandPrix.UniqueID);
        int league = profile?.LeagueTier ?? KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;
        _leagueLeaderboardLocalizedText.SceneObject.SetActive(!GPEventHelper.AreAllCurrentSeasonLeaguesIDInTheSameLeaguePool());
        _leagueLeaderboardLocalizedText.AddReplacementString("%%leagueTier%%", $"{league}");
        Ask(season, grandPrix, league);
        // Who has no points yet would only read that.
        if (profile?.CanBeRanked() == true) OnPushButtonMyRank();
        else OnPushButtonTopRanks();
        GrandPrixAnalytics.OpenLeaderboard();
    }

    public override void Close()
    {
        base.Close();
        _leaderboardRequest = null;
    }

    // Bound to the buttons.

    public void OnPushButtonMyRank() => Show(isMyRank: true);
    public void OnPushButtonTopRanks() => Show(isMyRank: false);

    private void Show(bool isMyRank)
    {
        _leaderboardMyRank.SetSelected(isMyRank);
        _leaderboardTopRanks.SetSelected(!isMyRank);
    }

    private void Ask(GPEventSeasonDescription season, GPEventDescription grandPrix, int league)
    {
        foreach (KivoUIGPEventLeaderboard list in _leaderboards)
        {
            list.ResetLeaderboard();
            list.InitializeLeaderboard();
        }
        GSGetEventLeaderboardRequest? request = null;
        request = _leaderboardRequest = new GSGetEventLeaderboardRequest(season.UniqueID, grandPrix.UniqueID, (_, boards) =>
        {
            if (!ReferenceEquals(request, _leaderboardRequest)) return;
            _leaderboardRequest = null;
            foreach (KivoUIGPEventLeaderboard list in _leaderboards) list.LoadLeaderboardFinished(grandPrix, FindLeaderboard(list.Tier, boards));
        }, league);
        GSManager.Instance.AddRequest(request);
    }

    /// <summary>Each tier below 0 means the player's neighbourhood.</summary>
    private static KivoLeaderboardGPEvent? FindLeaderboard(int tier, List<KivoLeaderboardGPEvent>? boards) =>
        boards?.Find(board => board.Tier == tier || (board.Tier < 0 && tier < 0));
}
