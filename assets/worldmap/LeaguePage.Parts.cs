using Zorvik.Assets.Ui;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

// What its panels are made of.
internal sealed partial class LeaguePage
{
    private const float RowHeight = 60f, RowGap = 6f, MarkHeight = 40f;

    private static LeagueProgressionPanel MakeProgress(UiRect box, MyLeaguePanel panel)
    {
        UiRect card = UiKit.Box(box, "Progress").At(UiAnchor.TopLeft, 0f, 0f, Side, 640f);
        var progress = card.SceneObject.AddComponent<LeagueProgressionPanel>();
        progress._leagueDatabase = LeagueEmblems.Database;
        progress._backgroundImage = AddGround(card);
        progress._currentLeagueImage = AddEmblem(card).At(UiAnchor.TopLeft, Edge, -28f, 140f, 140f);
        UiRect active = UiKit.Box(card, "Takes part").Fill(), inactive = UiKit.Box(card, "Doesn't yet").Fill();
        (progress._activeGroup, progress._inactiveGroup) = (active.SceneObject, inactive.SceneObject);

        Label season = UiKit.Fit(UiKit.Text(active, UiStyle.Small, "", UiStyle.Text)).At(UiAnchor.TopLeft, 192f, -38f, 336f, 34f);
        progress._seasonNameTitle = season.SceneObject.AddComponent<LeagueSeasonTitle>();
        (progress._seasonNameTitle._titleText, progress._seasonNameTitle._seasonLocalizedString) = (season, new LocalizedString("LEAGUE_SEASON"));
        UiKit.SaidTexts.Add("LEAGUE_SEASON");
        progress._localizedLeagueText = UiKit.Fit(UiKit.Text(active, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 192f, -72f, 336f, 76f).Localized();
        progress._pointsProgressBar = AddPoints(active);

        UiRect ongoing = UiKit.Box(active, "Ongoing").At(UiAnchor.TopLeft, Edge, -400f, Inner, 36f), ended = UiKit.Box(active, "Ended").At(UiAnchor.TopLeft, Edge, -400f, Inner, 36f);
        (progress._seasonOngoingGroup, progress._seasonEndedGroup) = (ongoing.SceneObject, ended.SceneObject);
        progress._seasonRemainingTimeText = UiKit.Text(ongoing, UiStyle.Plain, "").Fill().Says("LEAGUE_TIMELEFT").Localized();
        UiKit.Text(ended, UiStyle.Plain, "").Fill().Says("LEAGUE_ENDED");
        Image time = Track(UiKit.Panel(active, UiStyle.Ink, UiStyle.Slant, name: "Time").At(UiAnchor.TopLeft, Edge, -444f, Inner, 14f), UiStyle.Sky);
        progress._timeProgressBar = time.SceneObject.AddComponent<LeagueSeasonTimeProgressBar>();
        progress._timeProgressBar._progressBar = time;

        UiRect next = UiKit.Box(active, "Next league").At(UiAnchor.BottomLeft, Edge, 28f, Inner, 110f);
        progress._nextLeagueGroup = next.SceneObject;
        progress._nextLeagueImage = AddEmblem(next).At(UiAnchor.MiddleLeft, 0f, 0f, 90f, 90f);
        UiKit.Text(next, UiStyle.Small, "", UiStyle.Quiet).At(UiAnchor.TopLeft, 110f, -14f, 200f, 32f).Says("LEAGUE_NEXT");
        progress._nextLeagueText = UiKit.Fit(UiKit.Text(next, UiStyle.Action, "")).At(UiAnchor.TopLeft, 110f, -48f, 200f, 44f).Localized();
        progress._nextLeagueRewardText = next.Counter(Consumable.ResourcePoint).At(UiAnchor.MiddleRight, 0f, 0f, 170f, 60f);

        UiKit.Paragraph(inactive, UiStyle.Plain).At(UiAnchor.TopLeft, Edge, -210f, Inner, 240f).Says("LEAGUE_JOINTEXT");
        panel._joinButton = UiKit.Button(inactive, "", isMain: true).At(UiAnchor.BottomLeft, Edge, Edge, Inner, UiStyle.ButtonHeight).Calls(panel.OnJoinButtonPressed).Says("LEAGUE_JOIN");
        return progress;
    }

    /// <summary>The zones at its ends are for who falls and who climbs.</summary>
    private static LeagueSeasonPointsProgressBar AddPoints(UiRect active)
    {
        const float bar = Inner - 2f * ZoneWidth, height = 26f;
        UiRect box = UiKit.Box(active, "Points").At(UiAnchor.TopLeft, Edge, -196f, Inner, 190f);
        var points = box.SceneObject.AddComponent<LeagueSeasonPointsProgressBar>();
        points._playerPointsText = UiKit.Text(box, new TypeStyle(UiStyle.Digits, 64f), "").At(UiAnchor.TopLeft, 0f, 0f, 160f, 76f);
        UiKit.Text(box, UiStyle.Plain, "", UiStyle.Text).At(UiAnchor.TopLeft, 170f, -22f, Inner - 170f, 44f).Says("LEAGUE_POINTS");
        UiRect line = UiKit.Box(box, "Line").At(UiAnchor.TopLeft, 0f, -96f, Inner, height);
        points._demotionRectTransform = UiKit.Panel(line, UiStyle.Accent, UiStyle.Slant, name: "Down").At(UiAnchor.MiddleLeft, 0f, 0f, ZoneWidth, height).UiRect;
        points._progressBar = Track(UiKit.Panel(line, UiStyle.Ink, UiStyle.Slant, name: "League").At(UiAnchor.MiddleLeft, ZoneWidth, 0f, bar, height), UiStyle.Gold);
        points._promotionRectTransform = UiKit.Panel(line, UiStyle.Good, UiStyle.Slant, name: "Up").At(UiAnchor.MiddleLeft, ZoneWidth + bar, 0f, ZoneWidth, height).UiRect;
        points._pointsMarkTransform = UiKit.Shape(line, null, UiStyle.Text, "Mark").At(UiAnchor.MiddleLeft, 0f, 0f, 8f, height + 18f).UiRect;
        points._pointsMarkTransform.Pivot = new Vector2(0.5f, 0.5f);
        points._downPointsText = Limit(ZoneWidth);
        points._upPointsText = Limit(ZoneWidth + bar);
        return points;

        Label Limit(float x) => UiKit.Text(box, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.TopLeft, x - 60f, -134f, 120f, 44f);
    }

    private static Image Track(Image track, Color color)
    {
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill();
        (fill.Kind, fill.Slant) = (ImageKind.Filled, UiStyle.Slant);
        return fill;
    }

    internal static LeagueImage AddEmblem(Component parent)
    {
        Image picture = UiKit.Shape(parent, null, Color.White, "Emblem");
        var emblem = picture.SceneObject.AddComponent<LeagueImage>();
        (emblem._leagueDatabase, emblem._image) = (LeagueEmblems.Database, picture);
        return emblem;
    }

    internal static LeagueBackgroundImage AddGround(Component card)
    {
        Image picture = UiKit.Shape(card, null, Color.White, "Ground").Fill();
        var ground = picture.SceneObject.AddComponent<LeagueBackgroundImage>();
        (ground._leagueDatabase, ground._image) = (LeagueEmblems.Database, picture);
        return ground;
    }

    private static T AddBoard<T>(UiRect place) where T : UILeagueLeaderboard, new()
    {
        var board = place.SceneObject.AddComponent<T>();
        board._scrollRect = UiKit.ItemList(place).Fill();
        board._emptyLeaderboardGroup = UiKit.Paragraph(place, UiStyle.Plain, UiStyle.Quiet, UiAnchor.MiddleCenter).Fill().Says("LEAGUE_NOBODY").AsTemplate().SceneObject;
        board._loadingWaiter = UiKit.Spinner(place, UiStyle.Quiet).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).AsTemplate().SceneObject;
        board._leaderboardItemTemplate = MakeRow(board._scrollRect);
        UiRect gap = UiKit.ItemTemplate(board._scrollRect, 34f);
        board._listGapTemplate = gap.SceneObject.AddComponent<UILeaderboardItem>();
        (board._listGapTemplate.Navigation, board._listGapTemplate.Interactable) = (default, false);
        UiKit.Text(gap, UiStyle.Action, "• • •", UiStyle.Quiet, UiAnchor.MiddleCenter).Fill();
        return board;
    }

    private static LeagueLeaderboardItem MakeRow(ScrollRectList list)
    {
        UiRect place = UiKit.ItemTemplate(list, RowHeight + RowGap);
        Image ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: RowGap);
        LeagueLeaderboardItem row = UiKit.Readable<LeagueLeaderboardItem>(place, ground);
        row._currentPlayerUIObjects = [UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Own").Fill().SceneObject];
        row._rankText = UiKit.Fit(UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.MiddleLeft, 12f, 0f, 84f, RowHeight);
        row._leagueLevelImage = AddEmblem(ground).At(UiAnchor.MiddleLeft, 112f, 0f, 48f, 48f);
        row._profileImage = UiKit.Shape(ground, null, Color.White, "Flag").At(UiAnchor.MiddleLeft, 180f, 0f, 48f, 32f);
        (row._profileImage.KeepsShape, row._onlyLoadFlag) = (true, true);
        row._textPlayerName = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).Fill(248f, 0f, 320f).SceneObject.AddComponent<PlayerNameText>();
        row._textPlayerName._leagueDatabase = LeagueEmblems.Database;
        row._leaguePointsText = ground.Counter(Consumable.CupPoint).At(UiAnchor.MiddleRight, -28f, 0f, 170f, RowHeight);

        UiRect change = UiKit.Box(ground, "Change").At(UiAnchor.MiddleRight, -210f, 0f, 90f, RowHeight);
        row._rankDeltaSwitcher = change.SceneObject.AddComponent<RankDeltaSwitcher>();
        Label up = Places(UiStyle.Good, 90f), down = Places(UiStyle.Quiet, -90f);
        (row._rankDeltaSwitcher._objectsToSwitch, row._rankDeltaSwitcher._rankDeltaTexts) =
            ([up.Transform.Parent!.SceneObject, down.Transform.Parent!.SceneObject, null], [up, down, null]);
        return row;

        Label Places(Color color, float turn)
        {
            UiRect box = UiKit.Box(change, "Places").Fill();
            UiKit.Shape(box, UiShapes.Next, color, "Arrow").At(UiAnchor.MiddleLeft, 0f, 0f, 32f, 32f).Transform.LocalEulerAngles = new Vector3(0f, 0f, turn);
            return UiKit.Text(box, UiStyle.Action, "", color).At(UiAnchor.MiddleLeft, 38f, 0f, 52f, RowHeight);
        }
    }

    /// <summary>A strip of days, with what takes place below them.</summary>
    private static void AddDays(UICalendar calendar, UiRect window, Func<UiRect, Tile> makeTile, float dayWidth)
    {
        var season = window.SceneObject.AddComponent<ScrollRectTiles>();
        UiRect view = UiKit.Box(window, "Window").Fill(), days = UiKit.Box(view, "Content");
        view.SceneObject.AddComponent<RectMask>();
        days.Pivot = new Vector2(0f, 0.5f);
        days.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        (season.Viewport, season.Content, season.Vertical) = (view, days, false);
        VerticalLayout lanes = UiKit.Column(view, 10f);
        (lanes.ExpandsWidth, lanes.ExpandsHeight, lanes.Padding) = (true, true, new Padding(0, 0, (int)MarkHeight + 6, 0));
        lanes.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        season._tileGridTemplate = lanes.SceneObject.AddComponent<TileGrid>().AsTemplate();
        (season._tileGridTemplate._gridTransform, season._tileGridTemplate._defaultTileAxisSize) = (lanes.UiRect, dayWidth);
        (calendar._tilesScrollRect, calendar._tileTemplate, calendar._currentTimePosition) = (season, makeTile(view), 0.5f);

        UiRect day = UiKit.Box(view, "Day").At(UiAnchor.TopLeft, 0f, 0f, dayWidth, MarkHeight);
        CalendarDayMark mark = calendar._dayMarkTemplate = day.SceneObject.AddComponent<CalendarDayMark>().AsTemplate();
        (mark._startDayObject, mark._endDayObject) = (Line(UiAnchor.MiddleLeft), Line(UiAnchor.MiddleRight));
        (mark._currentDayTextColor, mark._otherDayTextColor) = (UiStyle.Gold, UiStyle.Quiet);
        mark._dayText = UiKit.Text(day, UiStyle.Small, "").Fill(14f).Says("LEAGUE_DAY").Localized();
        calendar._playheadTemplate = UiKit.Shape(view, null, UiStyle.Gold, "Now").At(UiAnchor.MiddleLeft, 0f, 0f, 4f, 360f).AsTemplate().UiRect;

        SceneObject Line(UiAnchor side) => UiKit.Shape(day, null, UiStyle.Line, "Edge").At(side, 0f, 0f, 3f, MarkHeight).SceneObject;
    }

    private static LeagueCompetitionTile MakeCompetition(UiRect view, ContentOutput content)
    {
        Image face = TileFace(view);
        var tile = face.SceneObject.AddComponent<LeagueCompetitionTile>();
        tile._timedStateTexts = [];
        tile._diapoNamesDataAsset = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        tile._imageDiapoBackground = UiKit.Shape(face, null, Color.White, "Land").Fill(4f, 4f, 4f, 4f);
        tile._imageDiapoCars = UiKit.Shape(face, null, Color.White, "Car").At(UiAnchor.BottomRight, -10f, 8f, 150f, 66f);
        tile._inactiveCompetitionForeground = UiKit.Shape(face, null, UiStyle.Ink.WithAlpha(0.72f), "Shade").Fill(4f, 4f, 4f, 4f).SceneObject;
        tile._competitionNameText = UiKit.Fit(UiKit.Text(face, UiStyle.Action, "")).At(UiAnchor.TopLeft, 18f, -12f, 300f, 42f).Shadowed();
        tile._playerRankText = UiKit.Text(face, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.BottomLeft, 18f, 50f, 130f, 46f).Shadowed();
        tile._leaguePointsText = UiKit.Text(face, UiStyle.Action, "").At(UiAnchor.BottomLeft, 18f, 10f, 160f, 40f).Shadowed();
        UiKit.Control<ButtonClassic>(face).Calls(tile.OnTileClicked);
        return tile;
    }

    private static EventRaceUITile MakeRace(UiRect view, ContentOutput content)
    {
        Image face = TileFace(view);
        var tile = face.SceneObject.AddComponent<EventRaceUITile>();
        (tile._timedStateTexts, tile._raceIcons, tile._roadTypeSprites) = ([], [], []);
        tile._championshipDiapoNames = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        tile._diapoBackground = UiKit.Shape(face, null, Color.White, "Land").Fill(4f, 4f, 4f, 4f);
        tile._diapoCars = UiKit.Shape(face, null, Color.White, "Car").At(UiAnchor.BottomRight, -16f, 12f, 312f, 136f);
        tile._raceNameText = UiKit.Fit(UiKit.Text(face, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 28f, -20f, 640f, 72f).Shadowed();
        UiKit.Control<ButtonClassic>(face).Calls(tile.OnTileClicked);
        return tile;
    }

    private static Image TileFace(UiRect view)
    {
        Image face = UiKit.Panel(view, UiStyle.Raised, name: "Tile");
        face.UiRect.Pivot = new Vector2(0f, 0.5f);
        face.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        face.SceneObject.SetActive(false);
        return face;
    }
}
