/*
 * Supplies the parts that the page's panels are made of: the player's progress card, the
 * leaderboards with their rows, and the calendar's strip of days. A leaderboard is built in steps
 * that depend on each other: AddList creates the list, MakeRow puts a row template into it, and
 * FillRow adds the emblem and the points where a row has them. AddPlayerCard reads the finished
 * row template, so it comes after these steps. Emblems, card backgrounds and player names are
 * given the same league database.
 */
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Leaderboards;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.WorldMap;

// The parts of the page's panels.
internal sealed partial class LeaguePage
{
    private const float RowHeight = 60f;
    private const float RowGap = 6f;
    /// <summary>
    /// AddDays uses this both for the day marks and for the free space above the tiles, so the two
    /// stay in step.
    /// </summary>
    private const float MarkHeight = 40f;
    private const float StepHeight = 120f;
    private const int Steps = 3;

    /// <param name="inactive">For players who don't take part yet.</param>
    private static LeagueProgressionPanel MakeProgress(UiRect box, out UiRect inactive)
    {
        UiRect card = UiKit.Box(box, "Progress").At(UiAnchor.TopLeft, 0f, 0f, Side, 640f);
        var progress = card.SceneObject.AddComponent<LeagueProgressionPanel>();
        progress._leagueDatabase = LeagueEmblems.Database;
        // The background and the emblem belong to the card and not to one of the two groups below,
        // so they stay in view whichever group is shown.
        progress._backgroundImage = AddCardBackground(card);
        progress._currentLeagueImage = AddEmblem(card).At(UiAnchor.TopLeft, Edge, -28f, 140f, 140f);
        UiRect active = UiKit.Box(card, "Takes part").Fill();
        // Also handed back to the caller, who can add more for players who haven't joined.
        inactive = UiKit.Box(card, "Doesn't yet").Fill();
        progress._activeGroup = active.SceneObject;
        progress._inactiveGroup = inactive.SceneObject;

        progress._seasonNameTitle = AddSeasonTitle(
            UiKit.Fit(UiKit.Text(active, UiStyle.Small, "", UiStyle.Text)).At(UiAnchor.TopLeft, 192f, -38f, 336f, 34f)
        );
        progress._localizedLeagueText = UiKit
            .Fit(UiKit.Text(active, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, 192f, -72f, 336f, 76f)
            .Localized();
        progress._pointsProgressBar = AddPoints(active);

        // The two boxes share one place: one has the remaining time, the other a fixed text for a
        // season that is over.
        UiRect ongoing = UiKit.Box(active, "Ongoing").At(UiAnchor.TopLeft, Edge, -400f, Inner, 36f);
        UiRect ended = UiKit.Box(active, "Ended").At(UiAnchor.TopLeft, Edge, -400f, Inner, 36f);
        progress._seasonOngoingGroup = ongoing.SceneObject;
        progress._seasonEndedGroup = ended.SceneObject;
        progress._seasonRemainingTimeText = UiKit.Text(ongoing, UiStyle.Plain, "").Fill().WithText("LEAGUE_TIMELEFT").Localized();
        UiKit.Text(ended, UiStyle.Plain, "").Fill().WithText("LEAGUE_ENDED");
        progress._timeProgressBar = AddTime(active);

        UiRect next = UiKit.Box(active, "Next league").At(UiAnchor.BottomLeft, Edge, 28f, Inner, 110f);
        progress._nextLeagueGroup = next.SceneObject;
        progress._nextLeagueImage = AddEmblem(next).At(UiAnchor.MiddleLeft, 0f, 0f, 90f, 90f);
        UiKit.Text(next, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 110f, -14f, 200f, 32f).WithText("LEAGUE_NEXT");
        progress._nextLeagueText = UiKit.Fit(UiKit.Text(next, UiStyle.Action, "")).At(UiAnchor.TopLeft, 110f, -48f, 200f, 44f).Localized();
        progress._nextLeagueRewardText = next.Counter(Consumable.ResourcePoint).At(UiAnchor.MiddleRight, 0f, 0f, 170f, 60f);

        UiKit.Paragraph(inactive, UiStyle.Plain).At(UiAnchor.TopLeft, Edge, -210f, Inner, 240f).WithText("LEAGUE_JOINTEXT");
        return progress;
    }

    private static LeagueSeasonTitle AddSeasonTitle(Label label)
    {
        var title = label.SceneObject.AddComponent<LeagueSeasonTitle>();
        title._titleText = label;
        title._seasonLocalizedString = new LocalizedString("LEAGUE_SEASON");
        // The title gets its text from a LocalizedString and not through WithText, so the id is
        // entered as used by hand.
        UiKit.UsedTextIds.Add("LEAGUE_SEASON");
        return title;
    }

    /// <summary>Adds the season's progress, with a mark where each competition begins.</summary>
    private static LeagueSeasonTimeProgressBar AddTime(UiRect active)
    {
        Image track = UiKit.Panel(active, UiStyle.Ink, UiStyle.Slant, name: "Time").At(UiAnchor.TopLeft, Edge, -444f, Inner, 14f);
        Image fill = Track(track, UiStyle.Sky);
        var time = fill.SceneObject.AddComponent<LeagueSeasonTimeProgressBar>();
        time._progressBar = fill;
        // The marks belong to the track and not to the fill, so their positions refer to the whole
        // season and not to the part that has passed.
        time._competitionsParentTransform = track.Transform;
        time._activeCompetitionImageTemplate = Mark(UiStyle.Gold);
        time._inactiveCompetitionImageTemplate = Mark(UiStyle.Muted);
        return time;

        Image Mark(Color color)
        {
            Image mark = UiKit.Shape(track, UiShapes.Disc, color, "Competition").At(UiAnchor.MiddleLeft, 0f, 0f, 22f, 22f).AsTemplate();
            // With the pivot in the middle, a mark's position is its centre: at 0, the disc is
            // centred on the start of the track.
            mark.UiRect.Pivot = new Vector2(0.5f, 0.5f);
            return mark;
        }
    }

    /// <summary>Adds the bar for the player's points. The zones at its ends stand for relegation and promotion.</summary>
    private static LeagueSeasonPointsProgressBar AddPoints(UiRect active)
    {
        // The bar takes what the two zones leave free, so zone, bar and zone together are exactly
        // as wide as Inner.
        const float bar = Inner - 2f * ZoneWidth;
        const float height = 26f;
        UiRect box = UiKit.Box(active, "Points").At(UiAnchor.TopLeft, Edge, -196f, Inner, 190f);
        var points = box.SceneObject.AddComponent<LeagueSeasonPointsProgressBar>();
        // The label follows the number, regardless of its width.
        HorizontalLayout sum = UiKit.Row(box, UiStyle.SmallGap).At(UiAnchor.TopLeft, 0f, 0f, Inner, 76f);
        points._playerPointsText = UiKit.Text(sum, new TypeStyle(UiStyle.Digits, 64f), "");
        UiKit.Text(sum, UiStyle.Plain, "", UiStyle.Text).WithText("LEAGUE_POINTS");
        // The gain and the loss have the same place and both start hidden, so only one of them
        // should be shown at a time.
        points._potentialPointsUpText = Change(UiStyle.Good);
        points._potentialPointsDownText = Change(UiStyle.Accent);
        UiRect line = UiKit.Box(box, "Line").At(UiAnchor.TopLeft, 0f, -96f, Inner, height);
        points._demotionRectTransform = Zone(UiStyle.Accent, 0f);
        // Lies exactly on the zone for relegation, in a neutral colour, for the first league. The
        // zone for the last league does the same at the other end.
        points._firstLeagueGroup = Zone(UiStyle.Line, 0f).SceneObject;
        // Only the middle part is filled. An empty bar therefore ends at ZoneWidth and a full one
        // at ZoneWidth + bar, where the two limits are written.
        points._progressBar = Track(
            UiKit.Panel(line, UiStyle.Ink, UiStyle.Slant, name: "League").At(UiAnchor.MiddleLeft, ZoneWidth, 0f, bar, height),
            UiStyle.Gold
        );
        points._promotionRectTransform = Zone(UiStyle.Good, ZoneWidth + bar);
        points._lastLeagueGroup = Zone(UiStyle.Line, ZoneWidth + bar).SceneObject;
        // The groups are the zones' own objects, so these two lines must come after both zones
        // have been created.
        points._demotionGroup = points._demotionRectTransform.SceneObject;
        points._promotionGroup = points._promotionRectTransform.SceneObject;
        // The mark belongs to the whole line, including the zones, so it can also stand in a zone.
        // The bar's start is at ZoneWidth and not at 0.
        UiRect mark = points._pointsMarkTransform = UiKit.Box(line, "Mark").At(UiAnchor.MiddleLeft, 0f, 0f, 8f, height + 18f);
        mark.Pivot = new Vector2(0.5f, 0.5f);
        // Attached to the mark so that it moves along with it. It starts at 4, the middle of the
        // mark's width of 8, and has no width until there are potential points.
        points._potentialPointsBar = UiKit.Shape(mark, null, UiStyle.Sky, "Potential").At(UiAnchor.MiddleLeft, 4f, 0f, 0f, 10f);
        points._potentialPointsBar.SceneObject.SetActive(false);
        UiKit.Shape(mark, null, UiStyle.Text, "Edge").Fill();
        points._downPointsText = Limit(ZoneWidth);
        points._upPointsText = Limit(ZoneWidth + bar);
        return points;

        UiRect Zone(Color color, float x) =>
            UiKit.Panel(line, color, UiStyle.Slant, name: "Zone").At(UiAnchor.MiddleLeft, x, 0f, ZoneWidth, height).UiRect;
        // The label is 120 wide, so taking off 60 centres it on x. The box and the line start at
        // the same left edge, which is why x fits both.
        Label Limit(float x) =>
            UiKit.Text(box, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.TopLeft, x - 60f, -134f, 120f, 44f);

        Label Change(Color color)
        {
            Label text = UiKit.Text(box, UiStyle.Number, "", color).At(UiAnchor.TopLeft, 170f, 4f, 160f, 36f);
            text.SceneObject.SetActive(false);
            return text;
        }
    }

    private static Image Track(Image track, Color color)
    {
        // The fill covers the whole track, and its fill amount decides how much is drawn. Its
        // slant is the same as that of the tracks, so that the edges line up. The caller gets the
        // fill and not the track.
        Image fill = UiKit.Shape(track, null, color, "Fill").Fill();
        fill.Kind = ImageKind.Filled;
        fill.Slant = UiStyle.Slant;
        return fill;
    }

    internal static LeagueImage AddEmblem(Component parent)
    {
        // No picture is set here; the LeagueImage has the database to choose one. White leaves the
        // picture's own colours unchanged.
        Image picture = UiKit.Shape(parent, null, Color.White, "Emblem");
        var emblem = picture.SceneObject.AddComponent<LeagueImage>();
        emblem._leagueDatabase = LeagueEmblems.Database;
        emblem._image = picture;
        return emblem;
    }

    internal static LeagueBackgroundImage AddCardBackground(Component card)
    {
        // Fills the card, so it has to be added before the card's other content to lie behind it.
        Image picture = UiKit.Shape(card, null, Color.White, "Ground").Fill();
        var ground = picture.SceneObject.AddComponent<LeagueBackgroundImage>();
        ground._leagueDatabase = LeagueEmblems.Database;
        ground._image = picture;
        return ground;
    }

    private static T AddBoard<T>(UiRect place, string emptyText = "LEAGUE_NOBODY")
        where T : UILeagueLeaderboard, new()
    {
        // The list has to exist first, because the row and the gap are created inside its scroll
        // area.
        T board = AddList<T>(place, emptyText);
        board._leaderboardItemTemplate = MakeRow<LeagueLeaderboardItem>(board._scrollRect, RowHeight, out Image ground);
        // The cast holds because MakeRow was called with this type on the line above; the field
        // itself has the more general type.
        FillRow((LeagueLeaderboardItem)board._leaderboardItemTemplate, ground, RowHeight);
        board._listGapTemplate = MakeGap(board._scrollRect);
        return board;
    }

    /// <summary>Opens a card with details about a player when the player's row is pressed.</summary>
    private static void AddPlayerCard(UILeaderboard board, UiRect place)
    {
        // Needs a board whose row template is already set. The click is bound on the template, so
        // that the rows made from it react to it.
        UILeaderboardItem row = board._leaderboardItemTemplate;
        row.Clicked.Bind(row.OnClickItem);
        row.WithSound(UISoundManager.UISoundAction.Confirm);
        // As wide as the row, so that the left edges of the card and the row line up.
        UiRect chosen = board._playerInfoTransform = UiKit
            .Box(place, "Chosen")
            .At(UiAnchor.TopCenter, 0f, 0f, RightSide + InfoWidth - 48f, RowHeight);
        // Ties the card to the bounds of the place, so that it stays within the area of the board.
        chosen.SceneObject.AddComponent<UIFollower>()._boundsTransform = place;
    }

    /// <summary>Adds the best three players, in larger rows.</summary>
    private static UIGlobalLeagueLeaderboard AddPodium(UiRect place)
    {
        var board = AddList<UIGlobalLeagueLeaderboard>(place, "LEAGUE_NOBODY");
        // The number of players and the size of a group are both 3, so the podium is one group
        // without a gap, and the player's own row isn't added to it.
        board._nbTopPlayers = Steps;
        board._maxPlayersPerBoardGroup = Steps;
        board._showPlayer = false;
        LeagueLeaderboardItem step = MakeRow<LeagueLeaderboardItem>(board._scrollRect, StepHeight, out Image ground);
        // FillRow and MakeRow place everything on one line. The calls below move the parts again,
        // so they must come afterwards.
        FillRow(step, ground, StepHeight);
        // The name has a line of its own.
        step._textPlayerName!.At(UiAnchor.TopLeft, 132f, -8f, 360f, 56f);
        step._leagueLevelImage!.At(UiAnchor.BottomLeft, 112f, 8f, 44f, 44f);
        step._profileImage!.At(UiAnchor.BottomLeft, 172f, 14f, 48f, 32f);
        step._leaguePointsText!.At(UiAnchor.BottomRight, -28f, 6f, 200f, 48f);
        board._leaderboardItemTemplate = step;
        board._listGapTemplate = MakeGap(board._scrollRect);
        return board;
    }

    private static T AddList<T>(UiRect place, string emptyText)
        where T : UILeaderboard, new()
    {
        var board = place.SceneObject.AddComponent<T>();
        board._scrollRect = UiKit.ItemList(place).Fill();
        // The notice and the spinner are created as templates, which keeps them out of sight until
        // the board needs one of them. Both are centred over the list.
        board._emptyLeaderboardGroup = UiKit
            .Paragraph(place, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill()
            .WithText(emptyText)
            .AsTemplate()
            .SceneObject;
        board._loadingWaiter = UiKit.Spinner(place, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f).AsTemplate().SceneObject;
        return board;
    }

    private static UILeaderboardItem MakeGap(ScrollRectList list)
    {
        // Only 34 high, so that the gap between two groups of ranks takes less space than a row.
        UiRect place = UiKit.ItemTemplate(list, 34f);
        // The gap has the general item type so that a board can hold it like a row, but it can't
        // be pressed.
        var gap = place.SceneObject.AddComponent<UILeaderboardItem>();
        gap.Navigation = default;
        gap.Interactable = false;
        UiKit.Text(place, UiStyle.Action, "• • •", UiStyle.Muted, UiAnchor.MiddleCenter).Fill();
        return gap;
    }

    /// <summary>Adds a row with rank, flag, name, and the number of ranks gained or lost.</summary>
    /// <param name="values">The width of the values at the end of the row.</param>
    private static T MakeRow<T>(ScrollRectList list, float height, out Image ground, float values = 200f)
        where T : UILeaderboardItem, new()
    {
        const float emblemRoom = 60f;
        const float changeRoom = 90f;
        // The spacing is part of the row: with a height of 60 the template is 66 high and its
        // ground leaves 6 free at the bottom, so rows can be stacked without gaps of their own.
        UiRect place = UiKit.ItemTemplate(list, height + RowGap);
        ground = UiKit.Panel(place, UiStyle.Panel, UiStyle.Slant, name: "Ground").Fill(bottom: RowGap);
        T row = UiKit.ReadOnlyRow<T>(place, ground);
        row._backgroundImage = AlternateRowColors(ground);
        // Covers the ground in another colour for the player's own row. It is added before the
        // badge and the texts, so they stay on top.
        row._currentPlayerUIObjects = [UiKit.Panel(ground, UiStyle.Accent, UiStyle.Slant, name: "Own").Fill().SceneObject];
        row._rankImage = AddBadge(
            UiKit.Panel(ground, Color.Clear, UiStyle.Slant, name: "Badge").At(UiAnchor.MiddleLeft, 0f, 0f, 100f, height)
        );
        row._rankText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleLeft, 12f, 0f, 76f, height);
        // Only the league's own rows have an emblem, from 112 to 160, so the flag starts at 180
        // there and at 112 elsewhere. The test is for this exact type; a class derived from it
        // would get no room for the emblem.
        float left = 112f + (typeof(T) == typeof(LeagueLeaderboardItem) ? emblemRoom + 8f : 0f);
        row._profileImage = UiKit.Shape(ground, null, Color.White, "Flag").At(UiAnchor.MiddleLeft, left, 0f, 48f, 32f);
        row._profileImage.KeepsAspectRatio = true;
        row._onlyLoadFlag = true;
        // The name starts 20 after the flag, which is 48 wide. On the right it keeps clear of the
        // values, the change and 20 more: 200 + 90 + 20 = 310 by default, while the change ends at
        // 300.
        row._textPlayerName = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Action, ""))
            .Fill(left + 68f, 0f, values + changeRoom + 20f)
            .SceneObject.AddComponent<PlayerNameText>();
        row._textPlayerName._leagueDatabase = LeagueEmblems.Database;
        row._rankDeltaSwitcher = AddChange(UiKit.Box(ground, "Change").At(UiAnchor.MiddleRight, -values - 10f, 0f, changeRoom, height));
        return row;
    }

    /// <summary>Gives every other row a fainter background.</summary>
    private static ItemBackgroundImage AlternateRowColors(Image ground)
    {
        var rows = ground.SceneObject.AddComponent<ItemBackgroundImage>();
        rows._backgroundImage = ground;
        rows._evenSprite = UiShapes.Faint;
        rows._oddSprite = UiShapes.Round;
        // The player's own row uses the same sprite for even and odd, so its highlight looks the
        // same wherever the row stands.
        rows._evenCurrentPlayerSprite = rows._oddCurrentPlayerSprite = UiShapes.Round;
        return rows;
    }

    /// <summary>Adds a badge for the best three.</summary>
    private static LeaderboardItemRankImage AddBadge(Image ground)
    {
        var badge = ground.SceneObject.AddComponent<LeaderboardItemRankImage>();
        badge._rankImage = ground;
        // The order sets the rank: the index starts at 0, so gold gets rank 1, silver 2 and bronze
        // 3. Other ranks have no entry here, and MakeRow makes the badge clear to begin with.
        badge._rankParams = new[] { RewardQuality.GOLD, RewardQuality.SILVER, RewardQuality.BRONZE }
            .Select(
                static (quality, place) =>
                    new LeaderboardItemRankImage.RankImageParams
                    {
                        _rank = place + 1,
                        _rankColor = GPEventHelper.GetRewardQualityColor(quality),
                    }
            )
            .ToArray();
        return badge;
    }

    private static void FillRow(LeagueLeaderboardItem row, Image ground, float height)
    {
        // Fits into the room that MakeRow leaves between the rank and the flag, so the two
        // positions have to change together.
        row._leagueLevelImage = AddEmblem(ground).At(UiAnchor.MiddleLeft, 112f, 0f, 48f, 48f);
        // Takes 28 + 170 = 198 from the right edge, which is within the 200 that MakeRow reserves
        // for values by default.
        row._leaguePointsText = ground.Counter(Consumable.CupPoint).At(UiAnchor.MiddleRight, -28f, 0f, 170f, height);
    }

    /// <summary>Shows the ranks gained or lost, or that a player is new.</summary>
    private static RankDeltaSwitcher AddChange(UiRect change)
    {
        var switcher = change.SceneObject.AddComponent<RankDeltaSwitcher>();
        // One arrow shape serves both directions, turned by 90 degrees one way for a gain and the
        // other way for a loss.
        Label up = Places(UiStyle.Good, 90f);
        Label down = Places(UiStyle.Muted, -90f);
        // The entries here and in _rankDeltaTexts belong together by position: gain, loss, and
        // null for a third case that shows nothing. The parent is switched and not the label, so
        // that the arrow goes with the number.
        switcher._objectsToSwitch = [up.Transform.Parent!.SceneObject, down.Transform.Parent!.SceneObject, null];
        switcher._rankDeltaTexts = [up, down, null];
        switcher._newPlayerObject = UiKit
            .Fit(UiKit.Text(change, UiStyle.Small, "", UiStyle.Gold))
            .Fill()
            .WithText("REWARD_NEW")
            .SceneObject;
        return switcher;

        Label Places(Color color, float turn)
        {
            UiRect box = UiKit.Box(change, "Places").Fill();
            // The arrow has a box of its own, so that it rotates around its centre.
            UiKit
                .Shape(UiKit.Box(box, "Sign").At(UiAnchor.MiddleLeft, 0f, 0f, 32f, 32f), UiShapes.Next, color, "Arrow")
                .Fill()
                .Transform.LocalEulerAngles = new Vector3(0f, 0f, turn);
            // The number starts after the arrow's 32 and a gap of 6, and ends at 38 + 52 = 90, the
            // width that the callers give the change.
            return UiKit.Text(box, UiStyle.Action, "", color).At(UiAnchor.MiddleLeft, 38f, 0f, 52f, RowHeight);
        }
    }

    /// <summary>Adds a strip of days, with their events below.</summary>
    private static void AddDays(UICalendar calendar, UiRect window, Func<UiRect, Tile> makeTile, float dayWidth)
    {
        // Makes the window scroll sideways and gives the calendar its templates: lanes, tile, day
        // mark and the line for the current time. They belong to the clipped view and not to the
        // scrolled content, which starts empty.
        var season = window.SceneObject.AddComponent<ScrollRectTiles>();
        UiRect view = UiKit.Box(window, "Window").Fill();
        UiRect days = UiKit.Box(view, "Content");
        view.SceneObject.AddComponent<RectMask>();
        // With the pivot and the anchors on the left and a width of 0, the content extends to the
        // right when it gets its width.
        days.Pivot = new Vector2(0f, 0.5f);
        days.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        season.Viewport = view;
        season.Content = days;
        season.Vertical = false;
        VerticalLayout lanes = UiKit.Column(view, 10f);
        lanes.ExpandsWidth = true;
        lanes.ExpandsHeight = true;
        // The top padding of 40 + 6 = 46 keeps the tiles below the day marks, which take the upper
        // 40 of the same view.
        lanes.Padding = new Padding(0, 0, (int)MarkHeight + 6, 0);
        lanes.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        season._tileGridTemplate = lanes.SceneObject.AddComponent<TileGrid>().AsTemplate();
        season._tileGridTemplate._gridTransform = lanes.UiRect;
        // Has to equal the width of the day mark below, otherwise the tiles and the days above
        // them would drift apart.
        season._tileGridTemplate._defaultTileAxisSize = dayWidth;
        calendar._tilesScrollRect = season;
        // The caller chooses the kind of tile, so competitions and races can use the same strip.
        // The tile is created in the view and must come back as a pattern, as TileFace provides
        // it.
        calendar._tileTemplate = makeTile(view);
        calendar._currentTimePosition = 0.5f;

        UiRect day = UiKit.Box(view, "Day").At(UiAnchor.TopLeft, 0f, 0f, dayWidth, MarkHeight);
        CalendarDayMark mark = calendar._dayMarkTemplate = day.SceneObject.AddComponent<CalendarDayMark>().AsTemplate();
        // Each mark has a line at both edges. They are separate objects, so the start and the end
        // of a day can be shown independently.
        mark._startDayObject = Line(UiAnchor.MiddleLeft);
        mark._endDayObject = Line(UiAnchor.MiddleRight);
        mark._currentDayTextColor = UiStyle.Gold;
        mark._otherDayTextColor = UiStyle.Muted;
        mark._dayText = UiKit.Text(day, UiStyle.Small, "").Fill(14f).WithText("LEAGUE_DAY").Localized();
        // Created after the tile template and the day mark, so that the line for the current time
        // is in front of them.
        calendar._playheadTemplate = UiKit
            .Shape(view, null, UiStyle.Gold, "Now")
            .At(UiAnchor.MiddleLeft, 0f, 0f, 4f, 360f)
            .AsTemplate()
            .UiRect;

        SceneObject Line(UiAnchor side) => UiKit.Shape(day, null, UiStyle.Line, "Edge").At(side, 0f, 0f, 3f, MarkHeight).SceneObject;
    }
}
