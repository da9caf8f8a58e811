using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Assets.WorldMap;

/// <summary>The way through an event around one car, and the buttons beside the map that lead to it.</summary>
internal static class CarEventScreen
{
    private const float Top = SceneHeader.Height + 28f, StripTop = Top + 150f, StripHeight = 690f, PanelWidth = 440f, Below = 1100f;
    private const float TileWidth = 330f, TileHeight = 580f, TileEdge = 20f, TileInner = TileWidth - 2f * TileEdge, LowerPart = 290f;
    private const float SideWidth = 430f, SideHeight = 96f, SlideSeconds = 0.3f;

    public static CarEventMenus Add(Canvas screen)
    {
        UiRect root = UiKit.Box(screen, "Car events").Fill();
        var menus = root.SceneObject.AddComponent<CarEventMenus>();
        (menus._carEventUI, menus._testDriveUI) = (AddEvent(root), AddTestDrive(root));
        return menus;
    }

    private static CarEventTestDriveUI AddTestDrive(UiRect root)
    {
        var menu = UiKit.Box(root, "Test drive").Fill().AsTemplate().SceneObject.AddComponent<CarEventTestDriveUI>();
        AddSideButton(menu, menu.OnTestDriveClicked, "CAREVENT_TRY");
        return menu;
    }

    private static CarEventUI AddEvent(UiRect root)
    {
        var menu = UiKit.Box(root, "Event").Fill().AsTemplate().SceneObject.AddComponent<CarEventUI>();
        AddSideButton(menu, menu.Show, "CAREVENT_CAR");
        UiRect all = UiKit.Box(menu, "Screen").Fill().AsTemplate();
        menu._menuRoot = all.SceneObject;
        UiKit.Shape(all, null, UiStyle.Ink.WithAlpha(UiStyle.PageShade), "Shade").Fill().CatchesPointers = true;
        UiRect content = UiKit.Box(all, "Content").Fill();
        menu._translateAnim = content.SceneObject.AddComponent<RectTranslator>();
        (menu._translateAnim._rect, menu._translateAnim._totalTime, menu._translateAnim._endRelativePosition) = (content, SlideSeconds, new Vector3(0f, -Below, 0f));

        menu._constructorLogo = UiKit.Shape(content, null, Color.White, "Crest").At(UiAnchor.TopLeft, UiStyle.Margin, -Top, 100f, 110f);
        menu._eventTitle = UiKit.Fit(UiKit.Text(content, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, UiStyle.Margin + 124f, -Top, 800f, 66f).Says("CAREVENT_CAR").Localized();
        UiKit.Text(content, UiStyle.Action, TextIcon.TIME, UiStyle.Gold).At(UiAnchor.TopLeft, UiStyle.Margin + 124f, -Top - 68f, 44f, 44f);
        menu._timeLeftText = UiKit.Text(content, UiStyle.Number, "", UiStyle.Gold).At(UiAnchor.TopLeft, UiStyle.Margin + 172f, -Top - 68f, 400f, 44f);
        menu._navigator = AddNavigator(content);

        ScrollView strip = UiKit.RowList(content, out HorizontalLayout tiers, 36f)
            .At(UiAnchor.TopLeft, UiStyle.Margin, -StripTop, UiStyle.Width - 2f * UiStyle.Margin - PanelWidth - UiStyle.Gap, StripHeight);
        (menu._scroll, menu._tiersParent, menu._tierTemplate) = (strip, tiers.UiRect, MakeTier(tiers));
        menu._carPanel = AddCar(content);

        menu._animCanvas = UiKit.Box(all, "Flights").Fill();
        Image cover = UiKit.Shape(all, null, Color.Clear, "Skip").Fill();
        menu._animButton = UiKit.Control<ButtonClassic>(cover).Calls(menu.OnAnimButtonClicked);
        cover.SceneObject.SetActive(false);
        return menu;
    }

    /// <summary>For the mouse. Keys open the event by its icon.</summary>
    private static void AddSideButton(ICarEventMenu menu, Action pressed, string title)
    {
        UiRect place = UiKit.Box(menu, "Beside the map").At(UiAnchor.TopRight, SideWidth + 60f, -SceneHeader.Height - 16f, SideWidth, SideHeight);
        menu._menuButton = place.SceneObject.AddComponent<CarEventButton>();
        (menu._menuButton._rect, menu._menuButton._totalTime, menu._menuButton._endRelativePosition) = (place, SlideSeconds, new Vector3(-SideWidth - 60f - UiStyle.Margin, 0f, 0f));
        ButtonClassic button = UiKit.Button(place, "", isMain: true).Fill().Calls(pressed).Says(title);
        button.Navigation = default;
        menu._eventTitleButton = button.Words().Fill(bottom: 34f).Localized();
        menu._timeLeftButtonText = UiKit.Text(button, UiStyle.Small, "", UiStyle.Text, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 10f, SideWidth - 60f, 30f);
    }

    private static NavigatorUI AddNavigator(UiRect content)
    {
        UiRect box = UiKit.Box(content, "Tiers").At(UiAnchor.TopRight, -UiStyle.Margin, -Top - 12f, 800f, 84f);
        var navigator = box.SceneObject.AddComponent<NavigatorUI>();
        navigator._completionText = UiKit.Text(box, new TypeStyle(UiStyle.Digits, 46f), "", UiStyle.Gold, UiAnchor.MiddleRight).At(UiAnchor.MiddleRight, 0f, 0f, 140f, 84f);
        HorizontalLayout row = UiKit.Row(box, UiStyle.SmallGap, UiAnchor.MiddleRight).Fill(right: 150f);
        navigator._tileZone = row.UiRect;

        Image ground = UiKit.Panel(row, UiStyle.Raised, name: "Tier").Sized(200f, 84f);
        var tier = ground.SceneObject.AddComponent<NavigatorTierUI>();
        UiKit.Control<ButtonClassic>(ground).Calls(tier.OnClic).Navigation = default;
        (tier._ground, tier._normalColor, tier._currentTierColor) = (ground, UiStyle.Raised, UiStyle.Accent);
        (tier._normalTextColor, tier._currentTierTextColor, tier._stateColors) = (UiStyle.Quiet, UiStyle.Text, [UiStyle.Line, UiStyle.Gold, UiStyle.Good]);
        tier._tierLabelLocalization = UiKit.Text(ground, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter).Fill(8f, 28f, 8f, 4f).Says("CAREVENT_TIER").Localized();
        HorizontalLayout lights = UiKit.Row(ground, 8f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 12f, 180f, 14f);
        (tier._races, tier._raceTemplate) = (lights.UiRect, UiKit.Shape(lights, null, UiStyle.Line, "Race").Sized(34f, 10f).AsTemplate());
        navigator._tierTemplate = tier.AsTemplate();
        return navigator;
    }

    private static TierUI MakeTier(HorizontalLayout tiers)
    {
        VerticalLayout column = UiKit.Column(tiers);
        var tier = column.SceneObject.AddComponent<TierUI>();
        tier._tierName = UiKit.Text(column, UiStyle.Heading, "").Sized(height: 48f).Says("CAREVENT_TIER").Localized();
        HorizontalLayout row = UiKit.Row(column, UiStyle.SmallGap).Sized(height: TileHeight);
        (tier._raceListParent, tier._raceTemplate, tier._rewardsTemplate) = (row.UiRect, MakeRace(row), MakePrize(row));
        return tier.AsTemplate();
    }

    private static RaceUI MakeRace(HorizontalLayout row)
    {
        Image ground = UiKit.Panel(row, UiStyle.Raised, name: "Race").Sized(TileWidth, TileHeight);
        var race = ground.SceneObject.AddComponent<RaceUI>();
        race._button = UiKit.Control<ButtonClassic>(ground).Calls(race.OnClick);
        race._racePicture = UiKit.Shape(ground, null, Color.White, "Land").At(UiAnchor.TopCenter, 0f, -8f, TileWidth - 16f, 132f);
        race._raceName = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "")).At(UiAnchor.TopLeft, TileEdge, -154f, TileInner, 50f);
        race._raceType = UiKit.Fit(UiKit.Text(ground, UiStyle.Plain, "")).At(UiAnchor.TopLeft, TileEdge, -206f, TileInner, 36f);
        race._lapCountLocSingular = Laps("MENUCHOOSERACE_LAPNUMBER");
        race._lapCountLocPlural = Laps("MENUCHOOSERACE_LAPSNUMBER");
        (race._finishedTextColor, race._unfinishedTextColor) = (UiStyle.Quiet, UiStyle.Text);

        UiRect info = UiKit.Box(ground, "State").Fill(top: LowerPart), question = UiKit.Box(ground, "Question").Fill(TileEdge, TileEdge, TileEdge, LowerPart).AsTemplate();
        (race._infoPanel, race._raceConfirmationPanel) = (info.SceneObject, question.SceneObject);
        race._lockedPanel = UiKit.Shape(info, UiShapes.Lock, UiStyle.Line, "Lock").At(UiAnchor.MiddleCenter, 0f, 0f, 100f, 100f).SceneObject;
        race._finishedPanel = UiKit.Shape(info, UiShapes.Ticked, UiStyle.Good, "Done").At(UiAnchor.MiddleCenter, 0f, 0f, 90f, 90f).SceneObject;
        race._confirmButton = UiKit.Button(question, "", isMain: true).At(UiAnchor.TopCenter, 0f, -40f, TileInner, UiStyle.ButtonHeight).Calls(race.OnRaceConfirmation).Says("CHOOSERACE_GO");
        UiKit.Button(question, "").At(UiAnchor.TopCenter, 0f, -132f, TileInner, UiStyle.ButtonHeight).Calls(race.OnRaceCancel).Says("COMMON_CANCEL");
        return race.AsTemplate();

        LocalizedRichText Laps(string text) => UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Quiet).At(UiAnchor.TopLeft, TileEdge, -242f, TileInner, 36f).Says(text).Localized();
    }

    private static TierRewardsUI MakePrize(HorizontalLayout row)
    {
        Image ground = UiKit.Panel(row, UiStyle.Panel, name: "Prize").Sized(TileWidth, TileHeight);
        var prize = ground.SceneObject.AddComponent<TierRewardsUI>();
        prize._halo = UiKit.Shape(ground, UiShapes.Outline, UiStyle.Gold, "Halo").Fill().SceneObject;
        prize._rewardsPicture = UiKit.Shape(ground, null, Color.White, "Crest").At(UiAnchor.TopCenter, 0f, -24f, 110f, 121f);
        prize._titleText = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -156f, TileInner, 50f).Says("CAREVENT_PRIZE");
        for (int i = 0; i < 2; i++)
            prize._rewardCounters.Add(ground.Counter(i == 0 ? Consumable.ResourcePoint : Consumable.KivoTicket).At(UiAnchor.TopCenter, -20f, -216f - i * 54f, TileInner - 40f, 50f));
        prize._finishedPanel = UiKit.Shape(ground, UiShapes.Ticked, UiStyle.Good, "Done").At(UiAnchor.TopCenter, 0f, -222f, 90f, 90f).SceneObject;
        prize._rebateText = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Text, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 110f, TileInner, 70f);
        prize._promoCarLoc = UiKit.Paragraph(ground, UiStyle.Plain, UiStyle.Quiet, UiAnchor.TopCenter).At(UiAnchor.BottomCenter, 0f, 20f, TileInner, 88f).Says("CAREVENT_CHEAPER").Localized();
        prize._finishedTextColor = UiStyle.Quiet;
        prize._transfertAnimation = UiKit.Box(ground, "Flight").SceneObject.AddComponent<TextCounterTransfertAnimation>();
        prize._transfertAnimation._mode = TextCounterTransfertAnimation.Mode.FixedTime;
        return prize.AsTemplate();
    }

    private static CarPanelUI AddCar(UiRect content)
    {
        const float Inner = PanelWidth - 64f;
        Image ground = UiKit.Panel(content, UiStyle.Panel, throwsShadow: true, name: "Car").At(UiAnchor.TopRight, -UiStyle.Margin, -StripTop, PanelWidth, StripHeight - 30f);
        var car = ground.SceneObject.AddComponent<CarPanelUI>();
        car._carPicture = UiKit.Shape(ground, null, Color.White, "Picture").At(UiAnchor.TopCenter, 0f, -28f, Inner, 164f);
        car._carName = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -206f, Inner, 54f);
        UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Quiet).At(UiAnchor.TopLeft, 32f, -274f, 180f, 44f).Says("CHOOSERACE_INDEX");
        car._IPText = UiKit.Text(ground, UiStyle.Number, "", alignment: UiAnchor.MiddleRight).At(UiAnchor.TopRight, -32f, -274f, 180f, 44f);
        car._promoInfo = UiKit.Paragraph(ground, UiStyle.Plain, UiStyle.Quiet).At(UiAnchor.TopLeft, 32f, -334f, Inner, 120f).Says("CAREVENT_PROMISE").SceneObject;
        UiRect less = UiKit.Box(ground, "Less").At(UiAnchor.TopLeft, 32f, -334f, Inner, 60f);
        car._promoPanel = less.SceneObject;
        car._originalPrice = UiKit.Fit(UiKit.Text(less, UiStyle.Number, "", UiStyle.Quiet)).At(UiAnchor.MiddleLeft, 0f, 0f, 200f, 60f);
        UiKit.Shape(less, null, UiStyle.Accent, "Stroke").At(UiAnchor.MiddleLeft, 0f, 0f, 130f, 4f);
        car._promo = UiKit.Fit(UiKit.Text(less, UiStyle.Number, "", UiStyle.Good, UiAnchor.MiddleRight)).At(UiAnchor.MiddleRight, 0f, 0f, 160f, 60f);
        car._currentPrice = UiKit.Fit(UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 56f), "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.BottomCenter, 0f, 124f, Inner, 70f);
        car._buyButton = UiKit.Button(ground, "", isMain: true).At(UiAnchor.BottomCenter, 0f, 32f, Inner, UiStyle.ButtonHeight).Calls(car.BuyCarButtonClicked).Says("CAREVENT_BUY");
        car._ownedPanel = UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "", UiStyle.Good, UiAnchor.MiddleCenter)).At(UiAnchor.BottomCenter, 0f, 32f, Inner, UiStyle.ButtonHeight).Says("CAREVENT_OWNED").SceneObject;
        return car;
    }
}
