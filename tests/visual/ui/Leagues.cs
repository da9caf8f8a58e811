/*
 * Shows three league screens: the progression path, the message about a new league and the slide
 * with a league's rewards. The first changes the ranking of the current player profile before it
 * builds the widget, and the last fills its slide from the reward data and the race catalog.
 * Environment variables can choose the cups, the scroll position and the league.
 */
using Database;
using Zorvik.Assets.Screens;
using Zorvik.Kivo.Catalogs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Player;
using Zorvik.Kivo.ResearchAndDevelopment.UI;

namespace Zorvik.Visual;

internal sealed class LeagueWay : GameScreen
{
    public override string Shows => "the league progression, with rewards to collect";
    public override string Variables => "LOOK_CUPS=1030: the player's cups\nLOOK_PLACE=0.5: scroll position, from 0 to 1";

    protected override void Show()
    {
        int cups = int.Parse(Environment.GetEnvironmentVariable("LOOK_CUPS") ?? "1030");
        KivoPlayerProfile.Current!.Ranking.CupsPoints = cups;
        // Reward 4 is left out while 5 is taken, so the path has a gap among the consumed rewards.
        KivoPlayerProfile.Current.Ranking.LeagueProgressionRewardsConsumed.AddRange([0, 1, 2, 3, 5]);
        // From 5000 cups on the tier is 0, otherwise 6; the default of 1030 gives 6.
        KivoPlayerProfile.Current.Ranking.LeagueTier = cups >= 5000 ? 0 : 6;
        if (!RnDIconCache.HasInstance)
            new SceneObject("Pictures").AddComponent<RnDIconCache>();
        // The place is inactive while the widget is built, so its parts become active together
        // when they are complete.
        Place.SceneObject.SetActive(false);
        LeagueInfosWidget leagues = LeagueScreen.Add(Place);
        Place.SceneObject.SetActive(true);
        leagues.Show(lockBackButton: true);
        if (Environment.GetEnvironmentVariable("LOOK_PLACE") is { } place)
        {
            // Parsed with the invariant culture, so 0.5 is read the same under every system
            // language. It is set after Show, when the path is on screen.
            leagues._leaguePath._scrollView.HorizontalNormalizedPosition = float.Parse(
                place,
                System.Globalization.CultureInfo.InvariantCulture
            );
        }
    }
}

internal sealed class LeagueReached : GameScreen
{
    public override string Shows => "the message when the player enters another league";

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

internal sealed class LeagueSlide : GameScreen
{
    public override string Shows => "the rewards of a league, with sliding images and pages to turn";
    public override string Variables => "LOOK_LEAGUE=8: the league, from 8 to 1";

    protected override void Show()
    {
        int tier = int.Parse(Environment.GetEnvironmentVariable("LOOK_LEAGUE") ?? "8", System.Globalization.CultureInfo.InvariantCulture);
        if (!RnDIconCache.HasInstance)
            new SceneObject("Pictures").AddComponent<RnDIconCache>();
        LeagueInfosRewards league = LeagueInfosRewards.BuildAll(startingLeague: 8, maxLeague: 1)[tier];
        KivoRacesCatalog races = DatabaseManager.Instance.GetCatalog<KivoRacesCatalog>()!;
        LeagueInfosSlide slide = LeagueSlides.Add(Place);
        slide.SetTitle($"{tier}");
        slide.SetThreshold("200");
        slide.SetProgression(0.6f);
        slide.SetPartsPanel(league.PartsIcon, $"{league.PartsTotal}");
        slide.SetRndPanel($"{league.RndPoints}", $"{league.RndTotal}", "");
        slide.SetRaces(string.Join(", ", league.GameModes), $"{league.RacesTotal}", null);
        // Track IDs that the catalog doesn't know give null, and OfType drops them.
        KivoTrack[] tracks = [.. league.TrackIds.Select(races.FindTrack).OfType<KivoTrack>()];
        // Every track gets a slot, the first one also the large preview and the others a
        // thumbnail: three tracks give three slots, one preview and two thumbnails. Without tracks
        // the preview path is null.
        foreach (KivoTrack _ in tracks)
            slide.AddTrackSlot(null);
        slide.SetTrackInfos(
            string.Join('\n', tracks.Select(track => races.GetTrackName(track.UniqueID))),
            $"{league.TracksTotal}",
            tracks.FirstOrDefault()?.GetTrackPreviewPath(KivoWeather.None)
        );
        foreach (KivoTrack track in tracks.Skip(1))
            slide.AddTrackThumb(track.GetTrackPreviewPath(KivoWeather.None));
        slide.SetCustoPanel(league.Liveries, $"{league.StickerAmount}", $"{league.Liveries.Count}");
        LeagueInfosSlide.CurrentSelected = slide;
    }
}
