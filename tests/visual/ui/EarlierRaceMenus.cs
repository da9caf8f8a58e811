/*
 * Puts former race menus on one screen: driving aids, console controls and a challenge with a
 * countdown in the upper row, and a calendar of races below. Show opens the career and then calls
 * one Add method per panel. These methods build their menu in a switched-off object, fill its
 * fields with controls and handlers, and switch it on afterwards. Calls such as Show, Initialize
 * or Init follow last. Local functions make the repeated rows and return the part that the menu's
 * field needs.
 */
using Zorvik.Assets.Ui;
using Zorvik.Assets.WorldMap;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.GameManagement;
using Zorvik.UI;
using MapRace = Zorvik.Brenik.Catalogs.Race;

namespace Zorvik.Visual;

/// <summary>Several former race menus on one screen.</summary>
internal sealed class EarlierRaceMenus : GameScreen
{
    private const float Width = 560f;
    private const float Height = 440f;
    /// <summary>
    /// Width of a day in the calendar, used for both the tiles' axis and the day marks so that they
    /// line up.
    /// </summary>
    private const float DayWidth = 150f;

    public override string Shows =>
        "former race menus: driving aids, console controls, a challenge, a countdown, and an event's races by day";

    protected override void Show()
    {
        // Opened before the menus are built, so that a career is there when they start.
        GameManager.Instance.GetGameContext<IPlayerProfileGameContext>()!.OpenCareer();
        AddAids(Panel("Aids", 0));
        AddControls(Panel("Controls", 1));
        AddChallenge(Panel("Challenge", 2));
        AddCalendar(UiKit.Panel(Place, UiStyle.Panel, name: "Calendar").At(UiAnchor.BottomLeft, 60f, 50f, 1800f, Height));
    }

    /// <summary>
    /// Panels start at 60, 680 and 1300, with 60 between them. The last one ends at 1860, level
    /// with the calendar's right edge at 60 + 1800.
    /// </summary>
    private Image Panel(string name, int place) =>
        UiKit.Panel(Place, UiStyle.Panel, name: name).At(UiAnchor.TopLeft, 60f + place * 620f, -50f, Width, Height);

    private static void AddAids(Image ground)
    {
        UiRect box = UiKit.Box(ground, "Menu").Fill(30f, 30f, 30f, 30f);
        // Off until the sliders and highlights are set, so the menu doesn't start with empty
        // fields.
        box.SceneObject.SetActive(false);
        var menu = box.SceneObject.AddComponent<QuorUIAssistancesMenu>();
        // Puts the name at the left and the slider at the right of one line: 200 + 280 of the 500
        // available. The slider starts at 0, and setting it to the player's value is left to the
        // menu.
        Slider Aid(string name, float down)
        {
            UiKit.Text(box, UiStyle.Plain, name).At(UiAnchor.TopLeft, 0f, -down, 200f, 50f);
            return UiKit.Slider(box, 0f).At(UiAnchor.TopRight, 0f, -down, 280f, 50f);
        }
        menu._brakeSlider = Aid("Braking", 0f);
        menu._steeringSlider = Aid("Steering", 70f);
        menu._antiSkiddingSlider = Aid("Stability", 140f);
        // Returns the golden outline, not the button, because the menu needs an object to show or
        // hide as the mark of the chosen profile. The buttons are 160 wide and 168 apart, so the
        // third ends at 496 of 500.
        SceneObject Mixture(string name, int place, Action pressed) =>
            UiKit
                .Shape(
                    UiKit.Button(box, name).At(UiAnchor.BottomLeft, place * 168f, 0f, 160f, 70f).OnClick(pressed),
                    UiShapes.Outline,
                    UiStyle.Gold,
                    "Chosen"
                )
                .Fill()
                .SceneObject;
        menu._noviceHighlight = Mixture("Novice", 0, menu.OnNoviceProfileButtonClicked);
        menu._expertHighlight = Mixture("Expert", 1, menu.OnExpertProfileButtonClicked);
        menu._proHighlight = Mixture("Pro", 2, menu.OnProProfileButtonClicked);
        box.SceneObject.SetActive(true);
        // Follows the activation, so the menu is awake and has its sliders and highlights when it
        // shows the current values.
        menu.Show(null);
    }

    private static void AddControls(Image ground)
    {
        UiRect box = UiKit.Box(ground, "Menu").Fill(30f, 30f, 30f, 30f);
        box.SceneObject.SetActive(false);
        var menu = box.SceneObject.AddComponent<UIControlsMenu_switch>();
        // The menu swaps these two sprites on the faces that Line makes. All faces start with the
        // outline, which stands for off.
        menu._enabledButtonSprite = UiShapes.Ticked;
        menu._disabledButtonSprite = UiShapes.Outline;
        // The box itself is the button, and the name beside it is a plain text. Lines are 90
        // apart, so the fourth covers 270 to 334 of the 380 available.
        UIControlsMenu_switch.ControlToggle Line(string name, int place, Action pressed)
        {
            Image face = UiKit.Shape(box, UiShapes.Outline, UiStyle.Accent, name).At(UiAnchor.TopLeft, 0f, -place * 90f, 64f, 64f);
            UiKit.Text(box, UiStyle.Plain, name).At(UiAnchor.TopLeft, 90f, -place * 90f, 300f, 64f);
            return new() { _button = UiKit.Control<Button>(face).OnClick(pressed) };
        }
        menu._tiltButton = Line("Tilt", 0, menu.ToggleTilt);
        menu._autoAccelerationButton = Line("Own throttle", 1, menu.ToggleAutoAcceleration);
        menu._manualTransmissionButton = Line("Own gears", 2, menu.ToggleManualTransmission);
        menu._vibrationButton = Line("Rumble", 3, menu.ToggleVibration);
        box.SceneObject.SetActive(true);
        menu.Show(null);
    }

    private static void AddChallenge(Image ground)
    {
        UiRect box = UiKit.Box(ground, "Menu").Fill(30f, 30f, 30f, 30f);
        box.SceneObject.SetActive(false);
        var menu = box.SceneObject.AddComponent<UIChallengeSetup>();
        menu._betLimits = [new() { _level = 5, _maxBet = 300 }, new() { _level = 100, _maxBet = 1000 }];
        // Makes a line with an arrow on both sides of a value. It returns the label and hands the
        // arrows back through out parameters, since the menu keeps all three. The label covers 100
        // to 400 of the width of 500, which leaves 30 to either arrow.
        Label Line(float down, Action less, Action more, out Button fewer, out Button further)
        {
            UiRect left = UiKit.Box(box, "Less").At(UiAnchor.TopLeft, 0f, -down, 70f, 70f);
            UiRect right = UiKit.Box(box, "More").At(UiAnchor.TopRight, 0f, -down, 70f, 70f);
            fewer = UiKit.Arrow(left, isForward: false, less);
            further = UiKit.Arrow(right, isForward: true, more);
            return UiKit.Text(box, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -down, 300f, 70f);
        }
        // The out arguments are the menu's own fields, so the arrows are stored there directly.
        menu._textRounds = Line(
            0f,
            menu.DecreaseRounds,
            menu.IncreaseRounds,
            out menu._buttonDecreaseRounds,
            out menu._buttonIncreaseRounds
        );
        menu._textBet = Line(90f, menu.DecreaseBet, menu.IncreaseBet, out menu._buttonDecreaseBet, out menu._buttonIncreaseBet);
        // The countdown lies in the same box as the challenge, so one activation wakes both.
        UiRect dial = UiKit.Box(box, "Countdown").At(UiAnchor.BottomCenter, 0f, 0f, 400f, 130f);
        var gauge = dial.SceneObject.AddComponent<UICircularWIPGauge>();
        gauge._majorText = UiKit
            .Text(dial, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, 0f, 400f, 76f);
        gauge._minorText = UiKit
            .Text(dial, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 0f, 400f, 44f);
        box.SceneObject.SetActive(true);
        // The end is 26 hours and 12 minutes ahead, so the countdown has more than a day to show.
        // The gauge's texts must be set before this call.
        gauge.Initialize(200000d, ZorvikTime.Now.AddHours(26.2));
    }

    private static void AddCalendar(Image ground)
    {
        UiRect window = UiKit.Box(ground, "Season").Fill(30f, 30f, 30f, 30f);
        window.SceneObject.SetActive(false);
        var season = window.SceneObject.AddComponent<ScrollRectTiles>();
        UiRect view = UiKit.Box(window, "Window").Fill();
        UiRect days = UiKit.Box(view, "Days");
        // Cuts off what lies outside the window while the days are scrolled.
        view.SceneObject.AddComponent<RectMask>();
        days.Pivot = new Vector2(0f, 0.5f);
        // Spans the full height of the window but starts with no width, as that depends on the
        // number of days. The pivot at the left edge makes it grow to the right.
        days.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        season.Viewport = view;
        season.Content = days;
        season.Vertical = false;
        VerticalLayout lanes = UiKit.Column(view, 10f);
        lanes.ExpandsWidth = true;
        lanes.ExpandsHeight = true;
        // The upper padding of 50 keeps the tiles below the day marks, which are 40 high.
        lanes.Padding = new Padding(0, 0, 50, 10);
        lanes.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        // The grid sits on the column itself, so copying the template copies the layout and its
        // padding too.
        season._tileGridTemplate = lanes.SceneObject.AddComponent<TileGrid>().AsTemplate();
        season._tileGridTemplate._gridTransform = lanes.UiRect;
        season._tileGridTemplate._defaultTileAxisSize = DayWidth;
        season._tileLengthParametersList = [new() { _tileSizeCoefficient = 1f }];

        var calendar = window.SceneObject.AddComponent<UICalendar>();
        calendar._tilesScrollRect = season;
        // MakeTile returns its tile switched off, so AsTemplate isn't called for it.
        calendar._tileTemplate = MakeTile(view);
        calendar._currentTimePosition = 0.5f;
        UiRect day = UiKit.Box(view, "Day").At(UiAnchor.TopLeft, 0f, 0f, DayWidth, 40f);
        calendar._dayMarkTemplate = day.SceneObject.AddComponent<CalendarDayMark>().AsTemplate();
        // The two edges are separate objects, so a mark can show the start and the end of a day
        // independently.
        calendar._dayMarkTemplate._startDayObject = Line(UiAnchor.MiddleLeft);
        calendar._dayMarkTemplate._endDayObject = Line(UiAnchor.MiddleRight);
        calendar._playheadTemplate = UiKit
            .Shape(view, null, UiStyle.Gold, "Now")
            .At(UiAnchor.MiddleLeft, 0f, 0f, 5f, 360f)
            .AsTemplate()
            .UiRect;
        window.SceneObject.SetActive(true);

        // The season covers 16 days and began six days ago, so the current time lies inside it
        // with ten days still to come.
        DateTime first = ZorvikTime.UtcNow.AddDays(-6);
        // Takes at most five cups, or fewer if the catalog has fewer. The catalog must be loaded
        // by now.
        ChampionshipSolo[] cups =
        [
            .. MapElementCatalog.Current!.FindEventsByType(MapElementType.ChampionshipSolo).Cast<ChampionshipSolo>().Take(5),
        ];
        calendar.Init(
            first,
            first.AddDays(16),
            [
                .. cups.Select(
                    (cup, i) =>
                    {
                        // Takes the first visible race, so a cup without one would throw here.
                        MapRace race = cup.ConstructVisibleRacesList()[0];
                        // Position and dates say the same thing twice and must be changed
                        // together. Cup 2 starts at 2 * 3 = 6, which is today, and lasts until day
                        // 10. Cup 3 starts on day 9, so neighbours overlap by a day and can't
                        // share a lane. The fifth cup ends on day 16, exactly at the season's end.
                        return (Tile.TileParameters)
                            new EventRaceUITile.EventRaceTileParameters(
                                i * 3f,
                                4f,
                                race.UniqueID,
                                cup.UniqueID,
                                first.AddDays(i * 3),
                                first.AddDays(i * 3 + 4),
                                isRegistered: false
                            );
                    }
                ),
            ]
        );

        // Draws on the day mark, so that has to be created before the first call.
        SceneObject Line(UiAnchor side) => UiKit.Shape(day, null, UiStyle.Line, "Edge").At(side, 0f, 0f, 3f, 40f).SceneObject;
    }

    private static EventRaceUITile MakeTile(UiRect holder)
    {
        Image face = UiKit.Panel(holder, UiStyle.Raised, name: "Race");
        face.UiRect.Pivot = new Vector2(0f, 0.5f);
        // Full height and no width: the calendar gives a tile its place and length from its
        // parameters.
        face.UiRect.Set(Vector2.Zero, new Vector2(0f, 1f), Vector2.Zero, Vector2.Zero);
        face.SceneObject.SetActive(false);
        var tile = face.SceneObject.AddComponent<EventRaceUITile>();
        // A new asset is empty, so the names are filled in before the tile is used as a template.
        tile._championshipDiapoNames = DataAsset.Create<ChampionshipDiapoNames>();
        ChampionshipSlides.FillNames(tile._championshipDiapoNames);
        tile._diapoBackground = UiKit.Shape(face, null, Color.White, "Land").Fill(4f, 4f, 4f, 4f);
        // Added after the landscape, so the car is drawn in front of it.
        tile._diapoCars = UiKit.Shape(face, null, Color.White, "Car").At(UiAnchor.BottomRight, -8f, 6f, 150f, 66f);
        tile._raceNameText = UiKit.Text(face, UiStyle.Action, "").At(UiAnchor.TopLeft, 18f, -8f, 400f, 44f);
        return tile;
    }
}
