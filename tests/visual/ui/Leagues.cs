using Zorvik.Assets.Screens;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Visual;

/// <summary>LOOK_CUPS says how many cups the player has, LOOK_PLACE which part of the way is in sight, from 0 to 1.</summary>
internal sealed class LeagueWay : GameScreen
{
    public override string Shows => "the way through the leagues, with rewards that wait";

    protected override void Show()
    {
        int cups = int.Parse(Environment.GetEnvironmentVariable("LOOK_CUPS") ?? "1030");
        KivoPlayerProfile.Current!.Ranking.CupsPoints = cups;
        KivoPlayerProfile.Current.Ranking.LeagueProgressionRewardsConsumed.AddRange([0, 1, 2, 3, 5]);
        KivoPlayerProfile.Current.Ranking.LeagueTier = cups >= 5000 ? 0 : 6;
        if (!RnDIconCache.HasInstance) new SceneObject("Pictures").AddComponent<RnDIconCache>();
        Place.SceneObject.SetActive(false);
        LeagueInfosWidget leagues = LeagueScreen.Add(Place);
        Place.SceneObject.SetActive(true);
        leagues.Show(lockBackButton: true);
        if (Environment.GetEnvironmentVariable("LOOK_PLACE") is { } place) leagues._leaguePath._scrollView.HorizontalNormalizedPosition = float.Parse(place, System.Globalization.CultureInfo.InvariantCulture);
    }
}

internal sealed class LeagueReached : GameScreen
{
    public override string Shows => "what a player reads who has come into another league";

    protected override void Show()
    {
        Place.SceneObject.SetActive(false);
        LeagueChangeWidget news = LeagueNews.Add(Place);
        Place.SceneObject.SetActive(true);
        news.InitTexts(6);
        news._slotsUnlockedObject.SetActive(true);
        news.ShowLeagueUpPanel();
    }
}
