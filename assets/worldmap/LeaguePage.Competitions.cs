/*
 * Builds the two kinds of calendar tile, for a competition and for a race, and the page about a
 * single event. Both tiles start from the inactive face of TileFace and get pictures, texts and
 * two sets of player results, one for the running and one for the finished state. MakeEvent puts
 * the event's card on the left, the calendar of races to its right, and the leaderboard and reward
 * table below the calendar. The methods create objects and fill in the fields of components, which
 * supply the content later. Rows, rank changes and the strip of days come from shared methods of
 * the class.
 */
using Vehicle;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

// A competition in the calendar, and the page that it opens.
internal sealed partial class LeaguePage
{
    /// <summary>
    /// The moving block on a large tile is 122 + 310 = 432 wide. Its name and time texts start at
    /// 122 and are 310 - 18 = 292 wide, so they end at 414, inside the block.
    /// </summary>
    private const float InfoRoom = 310f;
    private const float CrestRoom = 122f;
    private const float RewardWidth = 120f;
    private const float RewardRowHeight = 64f;
    private const float BoardWidth = 800f;

    /// <param name="isLarge">Whether the tile is large. The texts on a large tile move with the current day, so that they stay visible.</param>
    private static LeagueCompetitionTile MakeCompetition(UiRect view, ContentOutput content, bool isLarge)
    {
        Image face = TileFace(view);
        var tile = face.SceneObject.AddComponent<LeagueCompetitionTile>();
        tile._showDeltaRank = true;
        // MakeRace and MakeEvent request this asset with the same name and the same filler, so a
        // change to either argument belongs in each of these places.
        tile._diapoNamesDataAsset = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        tile._eventColorDatabase = content.Data<EventColorDatabase>(nameof(EventColorDatabase), FillColors);
        tile._imageDiapoBackground = UiKit.Box(face, "Land").Fill(4f, 4f, 4f, 4f).CoverImage(ChampionshipSlides.Ratio);
        tile._imageDiapoCars = UiKit
            .Shape(face, null, Color.White, "Car")
            .At(UiAnchor.BottomRight, -10f, 12f, isLarge ? 234f : 150f, isLarge ? 102f : 66f);
        // The shade is added after the landscape and the car but before the texts, so that it dims
        // the pictures and leaves the words readable.
        tile._inactiveCompetitionForeground = UiKit
            .Shape(face, null, UiStyle.Ink.WithAlpha(0.72f), "Shade")
            .Fill(4f, 4f, 4f, 4f)
            .SceneObject;
        tile._tileLiningImage = UiKit.Shape(face, null, Color.Clear, "Lining");
        // A strip along the lower edge. It is 8 narrower than the tile, which leaves 4 at each
        // side like the landscape's inset, and 6 high.
        tile._tileLiningImage.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, 6f), new Vector2(-8f, 6f));
        tile._objectsToHideWhenInactive = [tile._tileLiningImage.SceneObject];

        // AddMovingInfos also sets the tile's fields for following the current day, which is why
        // it needs the tile. A small tile gets a plain box that stays in place.
        UiRect infos = isLarge ? AddMovingInfos(tile, face) : UiKit.Box(face, "Infos").Fill();
        // Only a large tile has a crest, so only there do the texts leave room for it and start at
        // 122 instead of 18.
        float left = isLarge ? CrestRoom : 18f;
        float rewards = isLarge ? -70f : -52f;
        if (isLarge)
            tile._imageDiapoBlazon = UiKit.Shape(infos, null, Color.White, "Crest").At(UiAnchor.TopLeft, 18f, -16f, 88f, 97f);
        tile._competitionNameText = UiKit
            .Fit(UiKit.Text(infos, isLarge ? UiStyle.Heading : UiStyle.Action, ""))
            .At(UiAnchor.TopLeft, left, -10f, InfoRoom - 18f, isLarge ? 60f : 42f)
            .WithShadow();
        Image icon = UiKit.Shape(infos, null, Color.White, "Cup").At(UiAnchor.TopLeft, left - 2f, rewards, 40f, 40f);
        // The three entries are the same image, so the cup stays in one place whichever entry the
        // tile picks.
        tile._competitionIcons = [icon, icon, icon];
        AddRewards(tile, UiKit.Box(infos, "Rewards").At(UiAnchor.TopLeft, left + 46f, rewards, 2f * RewardWidth, 40f));
        // The two sets lie exactly on top of each other, so they are readable only while one of
        // them is shown.
        tile._activePlayerInfos = MakeInfos(infos, isLarge);
        tile._finishedPlayerInfos = MakeInfos(infos, isLarge);
        // Small tiles show the player's rank in the place of the end time.
        LocalizedRichText? ends = isLarge ? Time("GP_ENDS") : null;
        // The position in the array matters: the null in the middle keeps the start text in the
        // third slot.
        tile._timedStateTexts = [ends, null, Time("GP_STARTS")];
        UiKit.Control<ButtonClassic>(face).OnClick(tile.OnTileClicked);
        return tile;

        LocalizedRichText Time(string text)
        {
            // On a large tile the text begins at -110, where the rewards end, and is 36 high. It
            // ends at -146, just above the rank at -148. On a small tile it takes the lower left
            // corner, which MakeInfos uses for the rank.
            Label label = UiKit.Fit(UiKit.Text(infos, isLarge ? UiStyle.Plain : UiStyle.Small, ""));
            return (
                isLarge ? label.At(UiAnchor.TopLeft, left, -110f, InfoRoom - 18f, 36f) : label.At(UiAnchor.BottomLeft, left, 14f, 170f, 34f)
            )
                .WithShadow()
                .WithText(text)
                .Localized();
        }
    }

    /// <summary>
    /// Puts an empty element of width 0 in front of the texts, in the same row. The follower gets
    /// the row and this first element: the wider the element becomes, the further the texts move to
    /// the right.
    /// </summary>
    private static UiRect AddMovingInfos(LeagueCompetitionTile tile, Image face)
    {
        HorizontalLayout row = UiKit.Row(face, 0f).Fill();
        row.ExpandsHeight = true;
        UiRect room = UiKit.Box(row, "Days before").Sized(0f);
        UiRect infos = UiKit.Box(row, "Infos").Sized(CrestRoom + InfoRoom);
        var follower = tile._currentTimeFollower = face.SceneObject.AddComponent<LayoutGroupTransformFollower>();
        follower._layoutGroup = row;
        follower._firstLayoutElement = room.GetComponent<LayoutElement>();
        // Keeps the texts within the tile's face, sideways only, so that following the day doesn't
        // push them out at the ends.
        var limits = tile._constrainedInfosUI = infos.SceneObject.AddComponent<RectConstrainedUI>();
        limits._constrainers = [face.UiRect];
        limits._isVertical = false;
        tile._moveInfosWithCurrentTime = true;
        return infos;
    }

    /// <summary>Adds the winner's rewards. Two rewards fit at a time; more are shown in turn.</summary>
    private static void AddRewards(LeagueCompetitionTile tile, UiRect window)
    {
        var view = window.SceneObject.AddComponent<ScrollView>();
        window.SceneObject.AddComponent<RectMask>();
        UiRect row = UiKit.Box(window, "Row");
        // The pivot is on the left and the width starts at 0, so whatever width the row gets later
        // extends to the right from the window's edge.
        row.Pivot = new Vector2(0f, 0.5f);
        row.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        view.Viewport = window;
        view.Content = row;
        view.Vertical = false;
        tile._rewardContentScroller = window.SceneObject.AddComponent<ContentScroller>();
        tile._rewardContentScroller._scrollRect = view;
        // The template belongs to the window and not to the row, so it takes no space in the
        // scrolled content. Its width of 120 is half of the window's 240.
        tile._rewardTemplate = UiKit
            .Fit(UiKit.Text(window, UiStyle.Number, "", UiStyle.Gold))
            .At(UiAnchor.MiddleLeft, 0f, 0f, RewardWidth, 40f)
            .WithShadow()
            .AsTemplate();
    }

    /// <summary>
    /// Adds the player's rank and points. On large tiles, these texts move sideways with the current day. They are higher up than the car's image, so
    /// that they never cover it.
    /// </summary>
    private static LeagueCompetitionTile.PlayerInfos MakeInfos(UiRect parent, bool isLarge)
    {
        UiRect place = UiKit.Box(parent, "Place");
        UiRect points = UiKit.Box(parent, "Points");
        if (isLarge)
        {
            // Rank and points stand side by side and take 206 + 100 = 306 of the 310 in InfoRoom.
            // Their heights differ, but both are centred 172 below the top: 148 + 24 and 153 + 19.
            place = place.At(UiAnchor.TopLeft, CrestRoom, -148f, 206f, 48f);
            points = points.At(UiAnchor.TopLeft, CrestRoom + 206f, -153f, 100f, 38f);
        }
        else
        {
            // A small tile is too narrow for one line, so the points go above the rank.
            place = place.At(UiAnchor.BottomLeft, 18f, 14f, 220f, 48f);
            points = points.At(UiAnchor.BottomLeft, 18f, 56f, 200f, 38f);
        }
        return new LeagueCompetitionTile.PlayerInfos
        {
            _playerRankGroup = place.SceneObject,
            _leaguePointsGroup = points.SceneObject,
            _playerRankText = UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.MiddleLeft, 0f, 0f, 110f, 48f).WithShadow(),
            _rankDeltaSwitcher = AddShadowedChange(place),
            _leaguePointsText = UiKit.Fit(UiKit.Text(points, UiStyle.Number, "")).Fill().WithShadow(),
            _leaguePointsColors = [UiStyle.Good, UiStyle.AccentBright, UiStyle.Text],
        };
    }

    /// <summary>Adds the change of a rank. Its shadow keeps it readable in front of an image.</summary>
    private static RankDeltaSwitcher AddShadowedChange(UiRect place)
    {
        // The rank's number takes the first 110. The change begins at 116 and is 90 wide, so it
        // ends at 206, the width of the rank's box on a large tile.
        RankDeltaSwitcher change = AddChange(UiKit.Box(place, "Change").At(UiAnchor.MiddleLeft, 116f, 0f, 90f, 48f));
        // The third entry that AddChange creates is null, hence the check for each text.
        foreach (Label? text in change._rankDeltaTexts)
            text?.WithShadow();
        return change;
    }

    /// <summary>Sets the colours for the classes of cars that may enter.</summary>
    private static void FillColors(EventColorDatabase colors)
    {
        // Colours go by the position in the enum's list of values and start again after five: the
        // sixth class has i = 5, and 5 % 5 = 0 gives Accent again. Adding a class therefore needs
        // no new colour.
        Color[] steps = [UiStyle.Accent, UiStyle.Gold, UiStyle.Good, UiStyle.Sky, Color.FromHex(0x7A5CE0)];
        // Events and races get the same list, so the two fields can't drift apart when the steps
        // change.
        colors._eventClassColors = colors._raceClassColors = [.. Enum.GetValues<Class>().Select((_, i) => steps[i % steps.Length])];
        colors._eventSubClassColors = colors._raceSubClassColors = Enum.GetValues<SubClass>()
            .Select((_, i) => steps[i % steps.Length])
            .ToArray();
    }

    private static EventRaceUITile MakeRace(UiRect view, ContentOutput content)
    {
        Image face = TileFace(view);
        var tile = face.SceneObject.AddComponent<EventRaceUITile>();
        // Empty lists and not null: the tile has no timed texts, icons or road signs, and a loop
        // over them simply finds nothing.
        tile._timedStateTexts = [];
        tile._raceIcons = [];
        tile._roadTypeSprites = [];
        tile._championshipDiapoNames = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        tile._diapoBackground = UiKit.Box(face, "Land").Fill(4f, 4f, 4f, 4f).CoverImage(ChampionshipSlides.Ratio);
        tile._diapoCars = UiKit.Shape(face, null, Color.White, "Car").At(UiAnchor.BottomRight, -16f, 12f, 234f, 102f);
        tile._raceNameText = UiKit.Fit(UiKit.Text(face, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 28f, -20f, 640f, 72f).WithShadow();
        tile._activePlayerInfos = MakeOwnRun(face);
        tile._finishedPlayerInfos = MakeOwnRun(face);
        tile._showDeltaRank = true;
        UiKit.Control<ButtonClassic>(face).OnClick(tile.OnTileClicked);
        return tile;
    }

    /// <summary>Adds the player's best time, and the resulting rank.</summary>
    private static EventRaceUITile.PlayerInfos MakeOwnRun(Image face)
    {
        // The rank's box ends at 28 + 220 = 248 and the time begins at 262, so they don't overlap.
        // MakeRace calls this twice, and both results lie in the same place.
        UiRect place = UiKit.Box(face, "Place").At(UiAnchor.BottomLeft, 28f, 12f, 220f, 48f);
        UiRect time = UiKit.Box(face, "Time").At(UiAnchor.BottomLeft, 262f, 16f, 220f, 40f);
        // With _pointsAsTime set, the slot for points holds a time, so the time's box and text go
        // into the fields named after points.
        return new EventRaceUITile.PlayerInfos
        {
            _playerRankGroup = place.SceneObject,
            _racePointsGroup = time.SceneObject,
            _pointsAsTime = true,
            _playerRankText = UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.MiddleLeft, 0f, 0f, 110f, 48f).WithShadow(),
            _rankDeltaSwitcher = AddShadowedChange(place),
            _racePointsText = UiKit.Text(time, UiStyle.Number, "").Fill().WithShadow(),
        };
    }

    /// <summary>
    /// Creates the face that both kinds of tile share. It is attached to the left edge at full
    /// height with a width of 0 and its pivot on the left, so its position is where the tile starts
    /// and its width extends to the right.
    /// </summary>
    private static Image TileFace(UiRect view)
    {
        Image face = UiKit.Panel(view, UiStyle.Raised, name: "Tile");
        face.UiRect.Pivot = new Vector2(0f, 0.5f);
        face.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        // Switched off because it is only a pattern; AddDays stores the finished tile as the
        // calendar's _tileTemplate.
        face.SceneObject.SetActive(false);
        return face;
    }

    private static EventLeaguePanel MakeEvent(UiRect box, ContentOutput content)
    {
        var panel = box.SceneObject.AddComponent<EventLeaguePanel>();
        Image card = UiKit.Panel(box, UiStyle.Panel, name: "About").At(UiAnchor.TopLeft, 0f, 0f, Side, 640f);
        EventUIInfo info = panel._eventInfo = card.SceneObject.AddComponent<EventUIInfo>();
        info._championshipDiapoNames = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        info._diapoBackground = UiKit
            .Box(card, "Land")
            .At(UiAnchor.TopLeft, 0f, 0f, Side, ChampionshipSlides.Height)
            .CoverImage(ChampionshipSlides.Ratio);
        info._diapoBlazon = UiKit.Shape(card, null, Color.White, "Crest").At(UiAnchor.TopLeft, Edge, -28f, 150f, 165f);
        info._diapoCars = UiKit.Shape(card, null, Color.White, "Car").At(UiAnchor.TopRight, -24f, -96f, 312f, 136f);
        UiRect countdown = UiKit.Box(card, "Time left").At(UiAnchor.TopRight, -24f, -8f, 300f, 88f);
        // Only the two texts of the gauge are set here, the large one above the small one, so the
        // time left appears as plain text over the landscape.
        panel._timeLeft = countdown.SceneObject.AddComponent<UICircularWIPGauge>();
        panel._timeLeft._majorText = UiKit
            .Text(countdown, UiStyle.WindowTitle, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 0f, 300f, 58f)
            .WithShadow();
        panel._timeLeft._minorText = UiKit
            .Text(countdown, UiStyle.Plain, "", alignment: UiAnchor.MiddleRight)
            .At(UiAnchor.BottomRight, 0f, 0f, 300f, 32f)
            .WithShadow();
        info._eventNameText = UiKit.Fit(UiKit.Text(card, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, Edge, -252f, Inner, 72f);
        info._topRewardsText = UiKit
            .Paragraph(card, UiStyle.Plain, UiStyle.Gold)
            .At(UiAnchor.TopLeft, Edge, -340f, Inner, 80f)
            .WithText("LEAGUE_WINNER")
            .Localized();
        UiKit.Paragraph(card, UiStyle.Plain, UiStyle.Muted).At(UiAnchor.TopLeft, Edge, -420f, Inner, 100f).WithText("LEAGUE_DRIVE");

        UiRect races = UiKit.Box(box, "Races").At(UiAnchor.TopLeft, RightSide, 0f, InfoWidth, CalendarHeight);
        // Both boxes cover the whole calendar. It gets them as its active and its finished group,
        // and they would cover each other if both were shown.
        UiRect running = UiKit.Box(races, "Running").Fill();
        UiRect over = UiKit.Box(races, "Over").Fill();
        EventUICalendar calendar = panel._eventCalendar = races.SceneObject.AddComponent<EventUICalendar>();
        calendar._activeGroup = running.SceneObject;
        calendar._finishedGroup = over.SceneObject;
        calendar._finishedText = UiKit
            .Text(over, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill()
            .WithText("LEAGUE_EVENTFINISHED")
            .Localized();
        // AddDays passes in its own clipped view, so the race tile is created inside it. The
        // lambda adds the content, which AddDays knows nothing about. A day is 390 wide.
        AddDays(calendar, running, view => MakeRace(view, content), 390f);
        panel._calendarNavigationGroup = running.SceneObject.AddComponent<UINavigationGroup>();
        // The margins are left, bottom, right and top. The last one keeps the leaderboard below
        // the calendar, with a small gap between them.
        panel._eventLeaderboard = AddPlayers(UiKit.Box(box, "Standing").Fill(RightSide, 0f, 0f, CalendarHeight + UiStyle.SmallGap));
        panel._leaderboardNavigationGroup = panel._eventLeaderboard.SceneObject.AddComponent<UINavigationGroup>();
        // The table starts where the leaderboard's 800 and a gap end, so both can be seen at the
        // same time.
        AddRewardTable(
            panel,
            UiKit.Box(box, "Rewards").Fill(RightSide + BoardWidth + UiStyle.Gap, 0f, 0f, CalendarHeight + UiStyle.SmallGap)
        );
        UiKit
            .Button(card, "")
            .At(UiAnchor.BottomLeft, Edge, Edge, Inner, UiStyle.ButtonHeight)
            .OnClick(panel.ShowRewardsPanel)
            .WithText("LEAGUE_REWARDS");
        return panel;
    }

    /// <summary>Adds the table of rewards beside the leaderboard. Its content is created when it opens.</summary>
    private static void AddRewardTable(EventLeaguePanel panel, UiRect place)
    {
        UiRect table = UiKit.Box(place, "Table").Fill();
        table.SceneObject.SetActive(false);
        panel._rewardListPanel = AddPlaces(table);
        UiKit.CloseCross(table, panel.HideRewardsPanel).At(UiAnchor.TopRight, -8f, -4f, 40f, 40f);
        // The switcher sits on the surrounding place and not on the table, so it stays active
        // while the table is off.
        var door = place.SceneObject.AddComponent<SceneObjectSwitcher>();
        door._onObjects = [table.SceneObject];
        // The switch is bound before LoadItems, so that the table is on by the time its items are
        // created.
        panel._onShowRewardPanel.Bind(door.Switch, true);
        panel._onShowRewardPanel.Bind(panel._rewardListPanel.LoadItems);
        panel._onHideRewardPanel.Bind(door.Switch, false);
    }

    private static UIEventLeaderboard AddPlayers(UiRect place)
    {
        UiRect own = UiKit.Box(place, "Takes part").Fill();
        UiRect other = UiKit.Box(place, "Doesn't").Fill();
        // Replaces the fill with the left 800 of the place: the centre is at 400 and the width is
        // 800, which gives 0 to 800. The space to the right is for the reward table.
        own.Set(Vector2.Zero, new Vector2(0f, 1f), new Vector2(BoardWidth * 0.5f, 0f), new Vector2(BoardWidth, 0f));
        var board = AddList<UIEventLeaderboard>(own, "LEAGUE_NOBODY");
        board._activeGroup = own.SceneObject;
        board._inactiveGroup = other.SceneObject;
        board._showDeltaRanks = true;
        board._centerPlayerAtInit = true;
        // The right margin is 1192 - 800 = 392, which centres the notice over the same width as
        // the leaderboard.
        UiKit
            .Paragraph(other, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill(0f, 0f, InfoWidth - BoardWidth)
            .WithText("LEAGUE_NOTREGISTERED");
        // Counted from the right edge, the points cover 24 to 116 and the time 120 to 250. With
        // 244 for the values, MakeRow ends the rank change at 254, just before the time.
        var row = MakeRow<UILeagueEventLeaderboardItem>(board._scrollRect, RowHeight, out Image ground, values: 244f);
        board._leaderboardItemTemplate = row;
        row._potentialLeaguePointsText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -24f, 0f, 92f, RowHeight);
        row._timeText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, -120f, 0f, 130f, RowHeight);
        return board;
    }

    /// <summary>Adds the rewards of each rank.</summary>
    private static UIEventRewardListPanel AddPlaces(UiRect place)
    {
        UiKit.Text(place, UiStyle.Action, "", UiStyle.Gold).At(UiAnchor.TopLeft, 12f, 0f, 400f, 48f).WithText("LEAGUE_REWARDS");
        var panel = place.SceneObject.AddComponent<UIEventRewardListPanel>();
        VerticalLayout rows = UiKit.Column(place, RowGap).Fill(top: 52f);
        rows.ExpandsWidth = true;
        panel._itemsParent = rows.UiRect;
        panel._setItemSizeToTier = false;
        // MakePlace runs twice because the panel keeps two separate templates, one for the listed
        // ranks and one for its catch-all item.
        panel._itemTemplate = MakePlace(rows).AsTemplate();
        panel._catchAllItem = MakePlace(rows).AsTemplate();
        return panel;
    }

    private static UIEventRewardListItem MakePlace(VerticalLayout rows)
    {
        Image ground = UiKit.Panel(rows, UiStyle.Panel, UiStyle.Slant, name: "Place").Sized(height: RewardRowHeight);
        var item = ground.SceneObject.AddComponent<UIEventRewardListItem>();
        item._layoutElement = ground.GetComponent<LayoutElement>();
        // Two components share this image: this one picks its sprite for the stripes, and the
        // switcher below picks its colour. The player's own place can thus be marked without
        // losing the stripes.
        item._backgroundImage = AlternateRowColors(ground);
        var own = ground.SceneObject.AddComponent<ImageColorSwitcher>();
        own._image = ground;
        own._onColor = UiStyle.Accent;
        own._offColor = UiStyle.Panel;
        item._currentPlayerSwitchers = [own];
        item._rangeText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleLeft, 12f, 0f, 96f, RewardRowHeight);
        // Counted from the right edge, the first reward covers 118 to 248 and the second 20 to
        // 112, which leaves 6 between them.
        item._finalRewardsTexts = [Reward(-118f, 130f), Reward(-20f, 92f)];
        return item;

        TextCounter Reward(float x, float width) =>
            ground.Counter(Consumable.ResourcePoint).At(UiAnchor.MiddleRight, x, 0f, width, RewardRowHeight);
    }
}
