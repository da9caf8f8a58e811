using Zorvik.Assets.Screens;
using Zorvik.Assets.Sounds;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>The screen of an event for one car, and the map's buttons for the event and its test drive.</summary>
internal static class CarEventScreen
{
    private const float Top = SceneHeader.Height + 28f;
    private const float StripTop = Top + 150f;
    private const float StripHeight = 690f;
    private const float PanelWidth = 440f;
    private const float Below = 1100f;
    private const float TileWidth = 330f;
    private const float TileHeight = 580f;
    private const float TileEdge = 20f;
    private const float TileInner = TileWidth - 2f * TileEdge;
    private const float LowerPart = 392f;

    // The map's buttons for the event and its test drive: position, size, and the seconds in which they slide in.
    private const float SidePlace = -70f;
    private const float SideWidth = 450f;
    private const float SideHeight = 68f;
    private const float SlideSeconds = 0.3f;

    public static CarEventMenus Add(Canvas screen)
    {
        UiRect root = UiKit.Box(screen, "Car events").Fill();
        var menus = root.SceneObject.AddComponent<CarEventMenus>();
        menus._carEventUI = AddEvent(root);
        menus._testDriveUI = AddTestDrive(root);
        return menus;
    }

    private static CarEventTestDriveUI AddTestDrive(UiRect root)
    {
        var menu = UiKit.Box(root, "Test drive").Fill().AsTemplate().SceneObject.AddComponent<CarEventTestDriveUI>();
        (menu._menuButton, menu._buttonTestDrive, menu._eventTitleButton, menu._timeLeftText) = AddSideButton(
            menu,
            menu.OnTestDriveClicked,
            "CAREVENT_TRY"
        );
        return menu;
    }

    private static CarEventUI AddEvent(UiRect root)
    {
        var menu = UiKit.Box(root, "Event").Fill().AsTemplate().SceneObject.AddComponent<CarEventUI>();
        (menu._menuButton, menu._buttonOpen, menu._eventTitleButton, menu._timeLeftButtonText) = AddSideButton(
            menu,
            menu.OnButtonOpenClicked,
            "CAREVENT_CAR"
        );
        UiRect all = UiKit.Box(menu, "Screen").Fill().AsTemplate();
        menu._menuRoot = all.SceneObject;
        UiKit.Shape(all, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Shade").Fill().BlocksPointers = true;
        UiRect content = UiKit.Box(all, "Content").Fill();
        menu._translateAnim = Slides(content, new Vector3(0f, -Below, 0f));
        menu._translateAnim._audioOnPlay = MenuSounds.Of(UISoundManager.UISoundAction.SlideOut);
        menu._translateAnim._audioOnPlayBack = MenuSounds.Of(UISoundManager.UISoundAction.SlideIn);

        menu._constructorLogo = UiKit.Shape(content, null, Color.White, "Crest").At(UiAnchor.TopLeft, UiStyle.Margin, -Top, 100f, 110f);
        menu._eventTitle = UiKit
            .Fit(UiKit.Text(content, UiStyle.WindowTitle, ""))
            .At(UiAnchor.TopLeft, UiStyle.Margin + 124f, -Top, 800f, 66f)
            .WithText("CAREVENT_CAR")
            .Localized();
        UiKit.Text(content, UiStyle.Action, TextIcon.TIME, UiStyle.Gold).At(UiAnchor.TopLeft, UiStyle.Margin + 124f, -Top - 68f, 44f, 44f);
        menu._timeLeftText = UiKit
            .Text(content, UiStyle.Number, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, UiStyle.Margin + 172f, -Top - 68f, 400f, 44f);
        menu._navigator = AddNavigator(content);

        ScrollView strip = UiKit.RowList(content, out HorizontalLayout tiers, 36f);
        strip.UiRect.Pivot = new Vector2(0f, 1f);
        strip.UiRect.Set(
            new Vector2(0f, 1f),
            Vector2.One,
            new Vector2(UiStyle.Margin, -StripTop),
            new Vector2(-2f * UiStyle.Margin - PanelWidth - UiStyle.Gap, StripHeight)
        );
        menu._scroll = strip;
        menu._tiersParent = tiers.UiRect;
        menu._tierTemplate = MakeTier(tiers);
        menu._carPanel = AddCar(content);

        menu._animCanvas = UiKit.Box(all, "Flights").Fill();
        Image cover = UiKit.Shape(all, null, Color.Clear, "Skip").Fill();
        menu._animButton = UiKit.Control<ButtonClassic>(cover).OnClick(menu.OnAnimButtonClicked);
        cover.SceneObject.SetActive(false);
        return menu;
    }

    /// <summary>Adds a button for the mouse beside the map's shortcuts. With keys, players open the event through its icon.</summary>
    private static (CarEventButton Place, Button Button, LocalizedRichText Title, Label Time) AddSideButton(
        Component menu,
        Action pressed,
        string title
    )
    {
        const float foot = (MapShortcuts.Height - SideHeight) * 0.5f;
        UiRect rest = UiKit.Box(menu, "Below the edge").At(UiAnchor.BottomCenter, SidePlace, -SideHeight, SideWidth, SideHeight);
        UiRect place = UiKit.Box(menu, "Beside the map").At(UiAnchor.BottomCenter, SidePlace, -SideHeight, SideWidth, SideHeight);
        var side = place.SceneObject.AddComponent<CarEventButton>();
        // The discount banner is at the top of the screen, so this button has the same position with and without the banner.
        side._buttonOnlyAnchor = side._discountPlusButtonAnchor = rest;
        ButtonClassic button = UiKit.Button(place, "", isMain: true).Fill().OnClick(pressed).WithText(title);
        button.Navigation = default;
        side._translateAnimation = Slides((UiRect)button.Transform, new Vector3(0f, SideHeight + foot, 0f));
        side._buttonBackground = UiKit.Shape(button, null, Color.White, "Car").At(UiAnchor.MiddleLeft, 24f, 0f, 108f, 47f);
        LocalizedRichText name = UiKit.Fit(button.GetLabel()).Fill(left: 142f, bottom: 26f, right: 20f).Localized();
        Label time = UiKit
            .Text(button, UiStyle.Small, "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomRight, -20f, 4f, SideWidth - 162f, 28f);
        return (side, button, name, time);
    }

    private static RectTranslator Slides(UiRect part, Vector3 way)
    {
        var slide = part.SceneObject.AddComponent<RectTranslator>();
        slide._rect = part;
        slide._totalTime = SlideSeconds;
        slide._endRelativePosition = way;
        return slide;
    }

    private static NavigatorUI AddNavigator(UiRect content)
    {
        UiRect box = UiKit.Box(content, "Tiers").At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 12f, 800f, 84f);
        var navigator = box.SceneObject.AddComponent<NavigatorUI>();
        HorizontalLayout row = UiKit.Row(box, UiStyle.SmallGap, UiAnchor.MiddleRight).Fill();
        navigator._tileZone = row.UiRect;
        // Must be the first child, which NavigatorUI moves to the end of the row.
        navigator._completionText = UiKit
            .Text(row, new TypeStyle(UiStyle.Digits, 46f), "", UiStyle.Gold, UiAnchor.MiddleRight)
            .Sized(140f, 84f);

        Image ground = UiKit.Panel(row, Color.White, name: "Tier").Sized(200f, 84f);
        var tier = ground.SceneObject.AddComponent<NavigatorTierUI>();
        tier._tierButton = UiKit.Control<ButtonClassic>(ground).OnClick(tier.OnClic);
        tier._tierButton.Navigation = default;
        tier._normalColor = UiStyle.Raised;
        tier._currentTierColor = UiStyle.Accent;
        tier._normalTextColor = UiStyle.Muted;
        tier._currentTierTextColor = UiStyle.Text;
        tier._lockedSprite = UiShapes.Lock;
        tier._finishedSprite = UiShapes.Ticked;
        tier._stateIcon = UiKit.Shape(ground, null, UiStyle.Muted, "State").At(UiAnchor.TopLeft, 14f, -14f, 28f, 28f);
        tier._tierLabel = UiKit
            .Text(ground, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .Fill(36f, 28f, 8f, 4f)
            .WithText("CAREVENT_TIER");
        tier._tierLabelLocalization = tier._tierLabel.Localized();
        HorizontalLayout lights = UiKit.Row(ground, 8f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 12f, 180f, 14f);
        Image light = UiKit.Shape(lights, null, UiStyle.Line, "Race").Sized(34f, 10f);
        var race = light.SceneObject.AddComponent<NavigatorRaceUI>();
        race._raceTile = light;
        race._stateColors = [UiStyle.Line, UiStyle.Gold, UiStyle.Good];
        tier._raceZone = lights.UiRect;
        tier._raceTemplate = race.AsTemplate();
        navigator._tierTemplate = tier.AsTemplate();
        return navigator;
    }

    private static TierUI MakeTier(HorizontalLayout tiers)
    {
        VerticalLayout column = UiKit.Column(tiers);
        var tier = column.SceneObject.AddComponent<TierUI>();
        tier._tierName = UiKit.Text(column, UiStyle.Heading, "").Sized(height: 48f).WithText("CAREVENT_TIER").Localized();
        HorizontalLayout row = UiKit.Row(column, UiStyle.SmallGap).Sized(height: TileHeight);
        tier._raceListParent = row.UiRect;
        tier._raceTemplate = MakeRace(row);
        tier._rewardsTemplate = MakePrize(row);
        return tier.AsTemplate();
    }

    private static RaceUI MakeRace(HorizontalLayout row)
    {
        Image ground = UiKit.Panel(row, UiStyle.Raised, name: "Race").Sized(TileWidth, TileHeight);
        var race = ground.SceneObject.AddComponent<RaceUI>();
        race._button = UiKit.Control<ButtonClassic>(ground).OnClick(race.OnClick);
        Image land = UiKit.Shape(ground, null, Color.White, "Land").At(UiAnchor.TopCenter, 0f, -8f, TileWidth - 16f, 162f);
        land.Covers = true;
        race._images = new RaceUI.Images
        {
            _racePicture = land,
            _raceType = UiKit.Shape(ground, MapPictures.Race, Color.White, "Kind").At(UiAnchor.TopLeft, TileEdge, -238f, 36f, 36f),
            _suggestedIP = UiKit
                .Shape(ground, UiShapes.Round, UiStyle.Line, "Advice")
                .At(UiAnchor.TopLeft, TileEdge - 6f, -356f, TileInner + 12f, 36f),
        };
        race._raceModeIcons = new RaceUI.RaceModeIcons { _derby = MapPictures.Race, _timeAttack = MapPictures.Clock };
        race._colors = new RaceUI.Colors
        {
            _finishedTextColor = UiStyle.Muted,
            _unfinishedTextColor = UiStyle.Text,
            _finishedFrameColor = UiStyle.Line,
            _unfinishedFrameColor = UiStyle.Gold,
        };
        Label suggested = Line("CAREVENT_ADVISED", -356f);
        Label needed = Line("CHOOSERACE_INDEX", -316f);
        race._texts = new RaceUI.Texts
        {
            _raceName = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "")).At(UiAnchor.TopLeft, TileEdge, -184f, TileInner, 50f),
            _raceType = UiKit.Fit(UiKit.Text(ground, UiStyle.Plain, "")).At(UiAnchor.TopLeft, TileEdge + 46f, -238f, TileInner - 46f, 36f),
            _lapCountLocSingular = Laps("MENUCHOOSERACE_LAPNUMBER"),
            _lapCountLocPlural = Laps("MENUCHOOSERACE_LAPSNUMBER"),
            _requiredIPValue = Value(needed),
            _suggestedIPLabel = suggested,
            _suggestedIPValue = Value(suggested),
        };

        UiRect info = UiKit.Box(ground, "State").Fill(top: LowerPart);
        UiRect question = UiKit.Box(ground, "Question").Fill(TileEdge, TileEdge, TileEdge, LowerPart).AsTemplate();
        race._infoPanel = info.SceneObject;
        race._raceConfirmationPanel = question.SceneObject;
        Image locked = UiKit.Shape(land, null, UiStyle.Ink.WithAlpha(0.6f), "Locked").Fill();
        race._lockedPanel = locked.SceneObject;
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Text, "Lock").At(UiAnchor.MiddleCenter, 0f, 0f, 72f, 72f);
        race._finishedPanel = UiKit
            .Shape(info, UiShapes.Ticked, UiStyle.Good, "Done")
            .At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f)
            .SceneObject;
        UiRect pay = UiKit.Box(info, "Pay").At(UiAnchor.BottomCenter, 0f, 18f, TileInner, 138f);
        race._rewardsPanel = pay.SceneObject;
        UiKit
            .Fit(UiKit.Text(pay, UiStyle.Small, "", UiStyle.Muted))
            .At(UiAnchor.TopLeft, 0f, 0f, TileInner, 34f)
            .WithText("CAREVENT_WINNER");
        race._rewardsCounters =
        [
            pay.Counter(Consumable.ResourcePoint).At(UiAnchor.BottomRight, 0f, 50f, TileInner, 50f),
            pay.Counter(Consumable.XP).At(UiAnchor.BottomRight, 0f, 0f, TileInner, 50f),
        ];
        race._confirmButton = UiKit
            .Button(question, "", isMain: true)
            .At(UiAnchor.TopCenter, 0f, 0f, TileInner, UiStyle.ButtonHeight)
            .OnClick(race.OnRaceConfirmation)
            .WithText("CHOOSERACE_GO");
        UiKit
            .Button(question, "")
            .At(UiAnchor.BottomCenter, 0f, 0f, TileInner, UiStyle.ButtonHeight)
            .OnClick(race.OnRaceCancel)
            .WithText("COMMON_CANCEL");
        return race.AsTemplate();

        LocalizedRichText Laps(string text) =>
            UiKit
                .Text(ground, UiStyle.Plain, "", UiStyle.Muted)
                .At(UiAnchor.TopLeft, TileEdge, -278f, TileInner, 36f)
                .WithText(text)
                .Localized();
        Label Line(string name, float y) =>
            UiKit
                .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted))
                .At(UiAnchor.TopLeft, TileEdge, y, TileInner - 90f, 36f)
                .WithText(name);
        // The value is a child of its label, so that both are hidden together.
        Label Value(Label name) =>
            UiKit.Text(name, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, 90f, 0f, 90f, 36f);
    }

    private static TierRewardsUI MakePrize(HorizontalLayout row)
    {
        Image ground = UiKit.Panel(row, UiStyle.Panel, name: "Prize").Sized(TileWidth, TileHeight);
        var prize = ground.SceneObject.AddComponent<TierRewardsUI>();
        prize._halo = UiKit.Shape(ground, UiShapes.Outline, UiStyle.Gold, "Halo").Fill().SceneObject;
        prize._rewardsPicture = UiKit.Shape(ground, null, Color.White, "Crest").At(UiAnchor.TopCenter, 0f, -24f, 110f, 121f);
        prize._tierText = UiKit
            .Text(ground, UiStyle.Plain, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -150f, TileInner, 34f)
            .WithText("CAREVENT_TIER");
        prize._tierLoc = prize._tierText.Localized();
        prize._titleText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -182f, TileInner, 50f)
            .WithText("CAREVENT_PRIZE");
        prize._rewardCounters = new[] { Consumable.ResourcePoint, Consumable.KivoTicket }
            .Select((currency, i) => ground.Counter(currency).At(UiAnchor.TopCenter, -20f, -236f - i * 54f, TileInner - 40f, 50f))
            .ToArray();
        prize._finishedPanel = UiKit
            .Shape(ground, UiShapes.Ticked, UiStyle.Good, "Done")
            .At(UiAnchor.TopCenter, 0f, -244f, 90f, 90f)
            .SceneObject;
        prize._promoSaveText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 172f, TileInner, 36f)
            .WithText("CAREVENT_SAVE");
        prize._rebateText = UiKit
            .Text(ground, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Text, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 106f, TileInner, 66f);
        prize._promoCarText = UiKit
            .Paragraph(ground, UiStyle.Plain, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.BottomCenter, 0f, 20f, TileInner, 84f)
            .WithText("CAREVENT_CHEAPER");
        prize._promoCarLoc = prize._promoCarText.Localized();
        prize._finishedTextColor = UiStyle.Muted;
        prize._transfertAnimation = UiKit.Box(ground, "Flight").AddTransfer(from: null);
        return prize.AsTemplate();
    }

    private static CarPanelUI AddCar(UiRect content)
    {
        const float Inner = PanelWidth - 64f;
        Image ground = UiKit
            .Panel(content, UiStyle.Panel, throwsShadow: true, name: "Car")
            .At(UiAnchor.TopRight, -UiStyle.Margin, -StripTop, PanelWidth, StripHeight - 30f);
        var car = ground.SceneObject.AddComponent<CarPanelUI>();
        car._carPicture = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -28f, Inner, 164f);
        car._carName = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, -200f, Inner, 54f);
        car._unavailableCarPanel = AddWaiting(ground, Inner);
        UiRect info = UiKit.Box(ground, "Ready").Fill();
        car._carInfoPanel = info.SceneObject;
        UiKit.Text(info, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.TopLeft, 32f, -262f, 180f, 44f).WithText("CHOOSERACE_INDEX");
        car._IPText = UiKit.Text(info, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.TopRight, -32f, -262f, 180f, 44f);
        UiKit.Fit(UiKit.Text(info, UiStyle.Plain, "", UiStyle.Muted)).At(UiAnchor.TopLeft, 32f, -308f, 140f, 44f).WithText("CAREVENT_WEAR");
        car._wearBar = info.Wear<WearBarLight>(16f).At(UiAnchor.TopRight, -32f, -322f, Inner - 160f, 16f);
        car._promoInfo = UiKit
            .Paragraph(info, UiStyle.Plain, UiStyle.Muted)
            .At(UiAnchor.TopLeft, 32f, -368f, Inner, 90f)
            .WithText("CAREVENT_PROMISE")
            .SceneObject;
        UiRect less = UiKit.Box(info, "Less").At(UiAnchor.TopLeft, 32f, -376f, Inner, 60f);
        car._promoPanel = less.SceneObject;
        car._originalPrice = UiKit.Fit(UiKit.Text(less, UiStyle.Number, "", UiStyle.Muted)).At(UiAnchor.MiddleLeft, 0f, 0f, 200f, 60f);
        UiKit.Shape(less, null, UiStyle.Accent, "Stroke").At(UiAnchor.MiddleLeft, 0f, 0f, 130f, 4f);
        car._promo = UiKit
            .Fit(UiKit.Text(less, UiStyle.Number, "", UiStyle.Good, UiAnchor.MiddleRight))
            .At(UiAnchor.MiddleRight, 0f, 0f, 160f, 60f);
        car._currentPrice = UiKit
            .Fit(UiKit.Text(info, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 124f, Inner, 70f);
        car._buyButton = UiKit
            .Button(info, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 32f, Inner, UiStyle.ButtonHeight)
            .OnClick(car.BuyCarButtonClicked)
            .WithText("CAREVENT_BUY");
        car._ownedPanel = UiKit
            .Fit(UiKit.Text(info, UiStyle.Action, "", UiStyle.Good, UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, 32f, Inner, UiStyle.ButtonHeight)
            .WithText("CAREVENT_OWNED")
            .SceneObject;
        return car;
    }

    /// <summary>Adds the panel that is shown while the car is being worked on.</summary>
    private static UIUnavailableVehiclePanel AddWaiting(Image ground, float width)
    {
        UiRect box = UiKit.Box(ground, "Busy").Fill().AsTemplate();
        var busy = box.SceneObject.AddComponent<UIUnavailableVehiclePanel>();
        UiKit
            .Paragraph(box, UiStyle.Plain, UiStyle.Muted, UiAnchor.TopCenter)
            .At(UiAnchor.TopCenter, 0f, -270f, width, 80f)
            .WithText("CAREVENT_BUSY");
        busy._availableText = UiKit
            .Text(box, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -356f, width, 50f);
        Image track = UiKit.Shape(box, null, UiStyle.Line, "Done").At(UiAnchor.TopCenter, 0f, -416f, width, 14f);
        Image fill = UiKit.Shape(track, null, UiStyle.Good, "Part").Fill();
        fill.Kind = ImageKind.Filled;
        busy._gauge = track.SceneObject.AddComponent<Gauge>();
        busy._gauge._frontImage = fill;
        busy._fastTrackCostText = UiKit
            .Text(box, new TypeStyle(UiStyle.Digits, 46f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 124f, width, 60f);
        UiKit
            .Button(box, "", isMain: true)
            .At(UiAnchor.BottomCenter, 0f, 32f, width, UiStyle.ButtonHeight)
            .OnClick(busy.OnFastTrackButtonPressed)
            .WithText("CAREVENT_HURRY");
        return busy;
    }
}
