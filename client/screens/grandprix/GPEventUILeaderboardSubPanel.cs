using Zorvik.Kivo.Analytics;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>The leaderboards of a grand prix: the players ranked around the local player, or the best of each reward tier.</summary>
public sealed class GPEventUILeaderboardSubPanel : IGPEventUISubPanel
{
    /// <summary>The lists for the tiers and for the players around the local player.</summary>
    [Authored]
    internal List<KivoUIGPEventLeaderboard> _leaderboards = [];

    [Authored]
    internal Label _titleText = null!;

    /// <summary>Contains "%%leagueTier%%". Only shown if the leagues have separate leaderboards.</summary>
    [Authored]
    internal LocalizedRichText _leagueLeaderboardLocalizedText = null!;

    // Texts for normal leagues and for the elite league. "%%leagueTier%%" is the league's number or the player's elite tier.
    [Authored]
    internal LocalizedString _leagueText = new();

    [Authored]
    internal LocalizedString _eliteLeagueText = new();

    [Authored]
    internal GPEventLeaderboardSelect _leaderboardMyRank = null!;

    [Authored]
    internal GPEventLeaderboardSelect _leaderboardTopRanks = null!;

    [Authored]
    internal Image _headerSeasonBackgroundImage = null!;

    // The current request. Responses to earlier requests are ignored.
    private GSGetEventLeaderboardRequest? _leaderboardRequest;

    public override void Open(EventMainMenu menu, KivoEventAgent? agent)
    {
        base.Open(menu, agent);
        ShowMenuWidgets(showNavigator: false, showHeader: false, showResearchSlots: false);
        if (
            agent?.ContentDescription is not GPEventDescription grandPrix
            || GPEventManager.TryGetInstance is not { } events
            || events.FindSeason(grandPrix) is not { } season
        )
            return;
        _titleText.Text = grandPrix.LocalizedName;
        events.SeasonUIResourcesManager.SetSeasonBackgroundSprite(season, _headerSeasonBackgroundImage);
        GPEventProfile? profile = events.GetCurrentGPEventProfile(grandPrix.UniqueID);
        int league = profile?.LeagueTier ?? KivoPlayerProfile.Current?.Ranking.LeagueTier ?? 0;
        _leagueLeaderboardLocalizedText.SceneObject.SetActive(!GPEventHelper.AreAllCurrentSeasonLeaguesIDInTheSameLeaguePool());
        _leagueLeaderboardLocalizedText.SetUniqueId((league == 0 ? _eliteLeagueText : _leagueText).Identifier);
        _leagueLeaderboardLocalizedText.AddReplacementString("%%leagueSeasonName%%", TextIcon.KIVOMR_ESPORT);
        _leagueLeaderboardLocalizedText.AddReplacementString(
            "%%leagueTier%%",
            $"{(league == 0 ? KivoPlayerProfile.Current?.Ranking.EliteLeagueTier : league)}"
        );
        RequestBoards(season, grandPrix, league);
        OnPushButtonMyRank();
        GrandPrixAnalytics.OpenLeaderboard();
    }

    public override void Close()
    {
        base.Close();
        _leaderboardRequest = null;
    }

    /// <summary>Returns the list for a tier. If the tier has no list, returns the list for the players ranked around the local player.</summary>
    public KivoUIGPEventLeaderboard? FindLeaderboardUI(int tier)
    {
        if (_leaderboards.Find(list => list.Tier == tier) is { } found)
            return found;
        List<KivoUIGPEventLeaderboard> others = _leaderboards.FindAll(static list => list.Tier < 1);
        for (int i = 1; i < others.Count; i++)
            Logger.LogError(GetType().Name, "Two KivoUIGPEventLeaderboard set with a Tier <= 0");
        return others.LastOrDefault();
    }

    // Bound to the buttons.

    public void OnPushButtonMyRank() => Show(isMyRank: true);

    public void OnPushButtonTopRanks() => Show(isMyRank: false);

    private void Show(bool isMyRank)
    {
        _leaderboardMyRank.SetSelected(isMyRank);
        _leaderboardTopRanks.SetSelected(!isMyRank);
    }

    private void RequestBoards(GPEventSeasonDescription season, GPEventDescription grandPrix, int league)
    {
        foreach (KivoUIGPEventLeaderboard list in _leaderboards)
        {
            list.ResetLeaderboard();
            list.InitializeLeaderboard();
        }
        GSGetEventLeaderboardRequest? request = null;
        request = new GSGetEventLeaderboardRequest(
            season.UniqueID,
            grandPrix.UniqueID,
            (_, boards) =>
            {
                if (!ReferenceEquals(request, _leaderboardRequest))
                    return;
                _leaderboardRequest = null;
                foreach (KivoUIGPEventLeaderboard list in _leaderboards)
                    list.LoadLeaderboardFinished(grandPrix, FindLeaderboard(list.Tier, boards));
            },
            league
        );
        _leaderboardRequest = request;
        GSManager.Instance.AddRequest(request);
    }

    /// <summary>Returns the board of a tier. All negative tiers stand for the players ranked around the local player.</summary>
    private static KivoLeaderboardGPEvent? FindLeaderboard(int tier, List<KivoLeaderboardGPEvent>? boards) =>
        boards?.Find(board => board.Tier == tier || (board.Tier < 0 && tier < 0));
}
