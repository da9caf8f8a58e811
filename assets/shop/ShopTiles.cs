using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Player.Ads;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.Tile;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The templates of the shop's tiles. Each fills the slot that it is placed in.</summary>
internal sealed class ShopTiles : ContentPiece
{
    public const string Money = "GUI/Shop/Money";
    public const string SmallPack = "GUI/Shop/SmallPack";
    public const string LargePack = "GUI/Shop/LargePack";
    public const string DailyPart = "GUI/Shop/DailyPart";
    public const string Teams = "GUI/Shop/Teams";
    public const string Team = "GUI/Shop/Team";
    public const string WideTeam = "GUI/Shop/WideTeam";
    public const string Offers = "GUI/Shop/Offers";
    public const string League = "GUI/Shop/League";
    public const string Pass = "GUI/Shop/Pass";
    public const string Both = "GUI/Shop/Both";
    public const string VIPBox = "GUI/Shop/VIPBox";
    public const string FreeBox = "GUI/Shop/FreeBox";
    public const string CheaperTickets = "GUI/Shop/CheaperTickets";
    public const string CheaperPoints = "GUI/Shop/CheaperPoints";
    public const string VIPWeek = "GUI/Shop/VIPWeek";
    public const string Holidays = "GUI/Shop/Holidays";
    public const string HolidayPack = "GUI/Shop/HolidayPack";
    public const string YearPass = "GUI/Shop/YearPass";
    public const string NewSeason = "GUI/Shop/NewSeason";

    private const float FooterHeight = 78f;
    private const float Edge = 20f;
    private const float DotsHeight = 30f;
    private const float LoaderSize = 56f;
    private const float BelowDiscount = -78f;

    /// <summary>Moves the selection to the nearest control, so that the tiles can be arranged freely.</summary>
    public static readonly Navigation Free = new() { Mode = NavigationMode.Automatic };

    public override void Build(ContentOutput content)
    {
        content.Bundle(Money, MakeMoney().SceneObject);
        content.Bundle(SmallPack, MakePack(isLarge: false).SceneObject);
        content.Bundle(LargePack, MakePack(isLarge: true).SceneObject);
        content.Bundle(DailyPart, MakeDailyPart().SceneObject);
        content.Bundle(Team, MakeTeam(isWide: false).SceneObject);
        content.Bundle(WideTeam, MakeTeam(isWide: true).SceneObject);
        content.Bundle(Teams, MakeTeams().SceneObject);
        content.Bundle(Offers, MakeOffers().SceneObject);
        content.Bundle(League, MakeLeague().SceneObject);
        content.Bundle(Pass, MakePass().SceneObject);
        content.Bundle(Both, MakeMoney(isLarge: true).SceneObject);
        content.Bundle(VIPBox, MakeVIPBox().SceneObject);
        content.Bundle(FreeBox, MakeFreeBox().SceneObject);
        content.Bundle(
            CheaperTickets,
            MakeNavigation(ShopContentType.CreditPack, "SHOP_TICKETS_CHEAPER", ShopPictures.TicketsOf(3)).SceneObject
        );
        content.Bundle(
            CheaperPoints,
            MakeNavigation(ShopContentType.ResourcePack, "SHOP_POINTS_CHEAPER", ShopPictures.PointsOf(3)).SceneObject
        );
        content.Bundle(
            VIPWeek,
            MakeSpecial<VIPOfferTile>(PurchaseRecords.VIPWeek, "SHOP_VIP_WEEK", "SHOP_VIP_ABOUT", ShopPictures.PathOf("VIP")).SceneObject
        );
        content.Bundle(
            Holidays,
            MakeSpecial<ChristmasOfferTile>(
                HolidayRecords.Pass,
                "SHOP_HOLIDAYS",
                "SHOP_HOLIDAYS_ABOUT",
                ShopPictures.PathOf("Present"),
                tellsMore: true
            ).SceneObject
        );
        content.Bundle(
            HolidayPack,
            MakeSpecial<ChristmasPackTile>(
                PurchaseRecords.HolidayOffer,
                "CASHSHOP_HOLIDAYPACK",
                "SHOP_HOLIDAY_PACK_ABOUT",
                ShopPictures.PathOf("Present"),
                tellsMore: true
            ).SceneObject
        );
        content.Bundle(
            YearPass,
            MakeGift<YearPassTile>(PurchaseRecords.YearPassOffer, "SHOP_YEAR_PASS", ShopPictures.PathOf("YearPass")).SceneObject
        );
        content.Bundle(
            NewSeason,
            MakeGift<NewSeasonOfferTile>(ShopHelpers.NewSeasonOffer, "SHOP_NEW_SEASON", ShopPictures.PathOf("PARTCRATE")).SceneObject
        );
    }

    private static ConsumablePackTile MakeMoney(bool isLarge = false)
    {
        var tile = Start<ConsumablePackTile>("Money");
        Image ground = tile._background = UiKit.Panel(tile, Color.White, name: "Ground").Fill();
        tile._stripes = UiKit.Shape(ground, UiShapes.Fade, Color.White, "Light").Fill(40f, 0f, 0f, 0f);
        tile._overlay = UiKit.Shape(ground, UiShapes.Outline, Color.White, "Edge").Fill();
        tile._iconAsync = Picture(ground, 250f, 172f).At(UiAnchor.TopCenter, 0f, -14f, 250f, 172f);
        tile._rewardFullAmount = UiKit
            .Fit(UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 58f), "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 26f, 340f, 76f);
        if (isLarge)
        {
            tile._iconAsync.At(UiAnchor.MiddleCenter, 0f, 90f, 360f, 248f);
            tile._rewardFullAmount.At(UiAnchor.BottomCenter, 0f, FooterHeight + 70f, 340f, 170f);
        }
        tile._rewardDecomposed = UiKit
            .Text(ground, UiStyle.Small, "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 22f, 300f, 28f)
            .WithText("SHOP_BONUS")
            .Localized();
        tile._soldOut = new LocalizedString("SHOP_SOLD_OUT");
        // Points, tickets, experience, cups.
        tile._backgroundColors = [Color.FromHex(0x123A5C), Color.FromHex(0x4A3312), UiStyle.Raised, UiStyle.Raised];
        tile._stripesColors = [UiStyle.Sky.WithAlpha(0.35f), UiStyle.Gold.WithAlpha(0.35f), UiStyle.Line, UiStyle.Line];
        tile._overlayColors = [UiStyle.Sky, UiStyle.Gold, UiStyle.Text, UiStyle.Text];
        tile._infoButton = AddInfo(Finish(tile)).SceneObject;
        return tile;
    }

    private static PartPackTile MakePack(bool isLarge)
    {
        var tile = Start<PartPackTile>("Pack");
        Image ground = Ground(tile, UiStyle.Sky);
        float scale = isLarge ? 1.5f : 0.86f;
        tile._packIcon = Picture(ground, 320f * scale, 220f * scale);
        tile._title = UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, ""));
        tile._leagueTierText = UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted).WithText("SHOP_LEAGUE").Localized();
        tile._leagueTierLocalizedString = new LocalizedString("SHOP_LEAGUE");
        tile._eliteLeagueLocalizedString = new LocalizedString("SHOP_ELITE");
        UiKit.UsedTextIds.Add("SHOP_ELITE");
        tile._packContent = Cards(ground);
        if (isLarge)
        {
            tile._title.At(UiAnchor.TopLeft, 28f, -40f, 254f, 56f);
            tile._leagueTierText.At(UiAnchor.TopLeft, 30f, -94f, 360f, 30f);
            tile._packIcon.At(UiAnchor.MiddleCenter, 0f, 50f, 392f, 270f);
            tile._packContent.At(UiAnchor.BottomLeft, 28f, FooterHeight + 42f, 380f, 92f);
        }
        else
        {
            tile._title.At(UiAnchor.TopLeft, 26f, -16f, 254f, 48f);
            tile._leagueTierText.At(UiAnchor.TopLeft, 28f, -60f, 300f, 28f);
            tile._packIcon.At(UiAnchor.MiddleRight, -4f, 22f, 240f, 165f);
            tile._packContent.At(UiAnchor.BottomLeft, 26f, FooterHeight + 34f, 300f, 74f);
        }
        return WithInfoButton(Finish(tile));
    }

    private static T WithInfoButton<T>(T tile, float x = -24f, float y = BelowDiscount)
        where T : IShopTile
    {
        AddInfo(tile, x, y);
        return tile;
    }

    /// <summary>Adds the button that opens the item's details.</summary>
    private static ButtonClassic AddInfo(IShopTile tile, float x = -24f, float y = BelowDiscount)
    {
        Image about = UiKit.Shape(tile, UiShapes.Ring, UiStyle.Text, "About").At(UiAnchor.TopRight, x, y, 44f, 44f);
        UiKit.Text(about, UiStyle.Action, "i", UiStyle.Text, UiAnchor.MiddleCenter).Fill();
        ButtonClassic button = UiKit.Control<ButtonClassic>(about).OnClick(tile.OnInfoButtonClicked).WithTouchArea();
        button.Navigation = Free;
        tile._footer!.Button.AsPayButton(button);
        return button;
    }

    /// <summary>Adds a card for each rarity, with the number of parts.</summary>
    public static PackPartContent Cards(Component parent, float width = 54f, float height = 72f)
    {
        HorizontalLayout row = UiKit.Row(parent, 12f);
        var cards = row.SceneObject.AddComponent<PackPartContent>();
        cards._palette = ResearchLook.Palette;
        Image[] grounds = [.. Enumerable.Range(0, 4).Select(_ => UiKit.Panel(row, UiStyle.Line, name: "Card").Sized(width, height))];
        cards._cardsGo = [.. grounds.Select(static card => card.SceneObject)];
        cards._cardsBackground = grounds;
        cards._cardsText = grounds
            .Select(static card => UiKit.Text(card, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill())
            .ToArray();
        return cards;
    }

    private static DailyPartTile MakeDailyPart()
    {
        const float scale = 0.66f;
        const float cardWidth = PartCards.LargeWidth * scale;
        const float left = cardWidth + 36f;
        const float width = 164f;
        var tile = Start<DailyPartTile>("Part of the day");
        Image ground = Ground(tile, UiStyle.Gold);
        UiRect place = UiKit.Box(ground, "Place").At(UiAnchor.MiddleLeft, 18f + cardWidth * 0.5f, 0f, 0f, 0f);
        tile._performancePartUI = PartCards
            .Overview(place, showsProgress: true)
            .At(UiAnchor.MiddleCenter, 0f, 0f, PartCards.LargeWidth, PartCards.LargeHeight);
        place.LocalScale = new Vector3(scale, scale, 1f);
        UiKit.Fit(UiKit.Text(ground, UiStyle.Action, "")).At(UiAnchor.TopLeft, left, -26f, width, 42f).WithText("SHOP_TODAY");
        tile._partRarity = UiKit
            .Text(ground, UiStyle.Action, "")
            .At(UiAnchor.TopLeft, left, -66f, width, 40f)
            .WithText("SHOP_RARITY")
            .Localized();
        UiKit.Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted)).At(UiAnchor.TopLeft, left, -134f, width, 30f).WithText("SHOP_LEFT");
        tile._partCount = UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 56f), "").At(UiAnchor.TopLeft, left, -164f, width, 66f);
        Image locked = UiKit.Panel(ground, UiStyle.Ink.WithAlpha(0.78f), name: "Sold out").Fill();
        UiKit.Shape(locked, UiShapes.Lock, UiStyle.Muted, "Lock").At(UiAnchor.MiddleCenter, 0f, 36f, 84f, 84f);
        UiKit
            .Text(locked, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -40f, 380f, 44f)
            .WithText("SHOP_SOLD_OUT");
        tile._lockGo = locked.SceneObject;
        tile._lockGo.SetActive(false);
        Finish(tile);
        tile._footer!.At(UiAnchor.BottomLeft, left, Edge, width, FooterHeight);
        return WithInfoButton(tile, y: -176f);
    }

    private static SingleTeamTile MakeTeam(bool isWide)
    {
        float width = isWide ? 860f : 430f;
        float car = isWide ? 760f : 386f;
        float helmet = isWide ? 104f : 80f;
        var tile = Start<SingleTeamTile>("Team");
        Image ground = Ground(tile, UiStyle.Line);
        tile._coloredBackground = UiKit.Shape(ground, UiShapes.Fade, Color.White, "Colour").Fill();
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.42f), "Shade").Fill();
        tile._teamLogo = Picture(ground, 92f, 92f).At(UiAnchor.TopLeft, 26f, -22f, 92f, 92f);
        tile._teamNamePack = UiKit
            .Fit(UiKit.Text(ground, isWide ? UiStyle.WindowTitle : UiStyle.Heading, ""))
            .At(UiAnchor.TopLeft, 134f, -18f, width - 160f, 60f);
        tile._carNameText = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Muted))
            .At(UiAnchor.TopLeft, 136f, -76f, width - 216f, 34f);
        tile._teamCar = Picture(ground, car, car * 0.5f).At(UiAnchor.TopCenter, 0f, isWide ? -112f : -160f, car, car * 0.5f);
        HorizontalLayout helmets = UiKit
            .Row(ground, 10f)
            .At(UiAnchor.BottomLeft, 30f, FooterHeight + (isWide ? 52f : 140f), 2f * helmet + 10f, helmet);
        tile._teamHelmets = Enumerable
            .Range(0, 2)
            .Select(_ => Picture(UiKit.Box(helmets, "Helmet").Sized(helmet, helmet), helmet, helmet).Fill())
            .ToArray();
        tile._helmetsText = UiKit
            .Text(ground, UiStyle.Plain, "")
            .At(UiAnchor.BottomLeft, 2f * helmet + 62f, FooterHeight + (isWide ? 60f : 146f), 300f, 80f);
        tile._currencyText = UiKit
            .Text(ground, UiStyle.Action, "", alignment: isWide ? UiAnchor.MiddleRight : UiAnchor.MiddleLeft)
            .At(isWide ? UiAnchor.BottomRight : UiAnchor.BottomLeft, isWide ? -36f : 34f, FooterHeight + 46f, 260f, 92f);
        Image owned = UiKit.Panel(ground, UiStyle.Good, UiStyle.Slant, name: "Owned").At(UiAnchor.TopRight, -22f, -124f, 52f, 52f);
        UiKit.Shape(owned, UiShapes.Check, UiStyle.Ink, "Tick").At(UiAnchor.MiddleCenter, 0f, 0f, 38f, 38f);
        tile._ownedLayer = owned.SceneObject;
        tile._ownedLayer.SetActive(false);
        return BelowName(WithInfoButton(Finish(tile)));
    }

    private static TopTeamTile MakeTeams()
    {
        TopTeamTile tile = BelowName(MakeSlider<TopTeamTile>("Teams"));
        tile._singleTeamTilePath = Team;
        tile._singleTeamTileWidePath = WideTeam;
        return tile;
    }

    /// <summary>Moves the banner and the discount down, because the team's name takes their place.</summary>
    private static T BelowName<T>(T tile)
        where T : IShopTile
    {
        foreach (Component mark in new Component[] { tile._banner!, tile._discount! })
            ((UiRect)mark.Transform).AnchoredPosition += new Vector2(0f, -116f);
        return tile;
    }

    private static TopOffersTile MakeOffers()
    {
        TopOffersTile tile = MakeSlider<TopOffersTile>("Offers");
        tile._sliderContentTemplatePaths = [League, "", Pass];
        tile._mixedCurrencyPackTileTemplatePath = Both;
        tile._specialOfferTileTemplatePaths = [NewSeason, Holidays, HolidayPack, YearPass, VIPWeek];
        tile._creditPromoPackTileTemplatePath = CheaperTickets;
        tile._resourcePromoPackTileTemplatePath = CheaperPoints;
        return tile;
    }

    private static LeaguePackTile MakeLeague()
    {
        var tile = Start<LeaguePackTile>("League pack");
        Image ground = Ground(tile, UiStyle.Accent);
        tile._packTitle = UiKit
            .Fit(UiKit.Paragraph(ground, UiStyle.Heading, alignment: UiAnchor.TopLeft))
            .At(UiAnchor.TopLeft, 28f, -70f, 320f, 110f)
            .WithText("SHOP_LEAGUE_PACK")
            .Localized();
        tile._welcomeTitle = new LocalizedString("SHOP_WELCOME_PACK");
        tile._eliteLeagueTitle = new LocalizedString("SHOP_ELITE_PACK");
        tile._defaultLeagueTitle = new LocalizedString("SHOP_LEAGUE_PACK");
        foreach (string text in new[] { "SHOP_WELCOME_PACK", "SHOP_ELITE_PACK" })
            UiKit.UsedTextIds.Add(text);
        VerticalLayout lines = UiKit.Column(ground, 14f).At(UiAnchor.MiddleCenter, 0f, -10f, 340f, 270f);
        tile._resourceAmount = Line(FormatHelper.GetConsumableIcon(Consumable.ResourcePoint));
        tile._creditsAmount = Line(FormatHelper.GetConsumableIcon(Consumable.KivoTicket));
        tile._partsAmount = Line(TextIcon.SETTINGS);
        return WithInfoButton(Finish(tile));

        Label Line(string icon)
        {
            Image row = UiKit.Panel(lines, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: "Amount").Sized(height: 80f);
            UiKit.Text(row, UiStyle.Heading, icon, UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 30f, 0f, 80f, 70f);
            return UiKit.Text(row, new TypeStyle(UiStyle.Digits, 48f), "", alignment: UiAnchor.MiddleRight).Fill(110f, 0f, 34f);
        }
    }

    private static SeasonPassTile MakePass()
    {
        var tile = Start<SeasonPassTile>("Season pass");
        Image ground = Ground(tile, UiStyle.Gold);
        tile._backGround = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Season").Fill(4f, 4f, 4f, 4f);
        tile._backGround.Covers = true;
        UiKit.Shape(ground, null, UiStyle.Ink.WithAlpha(0.5f), "Shade").Fill(4f, 4f, 4f, 4f);
        tile._logoEvent = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Title").At(UiAnchor.TopCenter, 0f, -62f, 370f, 150f);
        tile._rewards = UiKit.Shape(ground, null, Color.White.WithAlpha(0f), "Prizes").At(UiAnchor.MiddleCenter, 0f, 52f, 320f, 210f);
        tile._rewards.KeepsAspectRatio = true;
        tile._logoEvent.KeepsAspectRatio = true;
        GridLayout flags = UiKit
            .Box(ground, "Flags")
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 164f, 252f, 64f)
            .SceneObject.AddComponent<GridLayout>();
        flags.CellSize = new Vector2(42f, 28f);
        flags.Spacing = new Vector2(10f, 8f);
        flags.Limit = GridLimit.Columns;
        flags.LimitCount = 5;
        flags.ChildAlignment = UiAnchor.MiddleCenter;
        tile._flagContainer = flags.SceneObject;
        tile._flagModel = UiKit.Shape(flags, null, Color.White, "Flag").AsTemplate();
        tile._unlockAllGpText = UiKit
            .Paragraph(ground, UiStyle.Plain, alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 32f, 370f, 126f)
            .WithText("SHOP_PASS")
            .Localized();
        return Finish(tile);
    }

    private static VIPBoxTile MakeVIPBox()
    {
        var tile = Start<VIPBoxTile>("VIP box");
        Image ground = Ground(tile, UiStyle.Gold);
        Still(ground, ShopPictures.PathOf("VIP")).At(UiAnchor.TopCenter, 0f, -16f, 210f, 144f);
        tile._localizedBoxContent = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.MiddleCenter, 0f, -10f, 380f, 56f)
            .WithText("SHOP_VIP_BOX")
            .Localized();
        tile._leagueTierText = UiKit
            .Text(ground, UiStyle.Small, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -50f, 380f, 30f)
            .WithText("SHOP_LEAGUE")
            .Localized();
        tile._leagueTierLocalizedString = new LocalizedString("SHOP_LEAGUE");
        tile._eliteLeagueLocalizedString = new LocalizedString("SHOP_ELITE");
        Finish(tile);
        tile._footer!._footerTextCentered.WithText("SHOP_TAKE");
        Image teaser = UiKit.Panel(tile, UiStyle.Ink.WithAlpha(0.78f), name: "Teaser").Fill();
        UiKit.Shape(teaser, UiShapes.Lock, UiStyle.Gold, "Lock").At(UiAnchor.MiddleCenter, 0f, 62f, 84f, 84f);
        UiKit
            .Text(teaser, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleCenter, 0f, -94f, 380f, 44f)
            .WithText("SHOP_VIP_ONLY");
        tile._teasingLayer = teaser.SceneObject;
        tile._teasingLayer.SetActive(false);
        return tile;
    }

    private static FreeBoxTile MakeFreeBox()
    {
        var tile = Start<FreeBoxTile>("Free box");
        Image ground = Ground(tile, UiStyle.Good);
        Still(ground, ShopPictures.PathOf("PARTBOX")).At(UiAnchor.TopCenter, 0f, -24f, 250f, 172f);
        UiKit
            .Fit(UiKit.Text(ground, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 24f, 380f, 54f)
            .WithText("SHOP_FREE_BOX");
        Finish(tile);
        // Players pay for this box by watching an ad, so it needs no price.
        EngineObject.DestroyNow(tile._footer!.SceneObject);
        tile._footer = null;
        tile._dailyBoxAdButton = Films.AddButton(tile, KivoAdType.DailyGift, 340f).At(UiAnchor.BottomCenter, 0f, Edge, 360f, FooterHeight);
        tile._dailyBoxAdButton._button.Navigation = Free;
        return tile;
    }

    private static ShopNavigationTile MakeNavigation(ShopContentType promotion, string text, string picture)
    {
        var tile = Start<ShopNavigationTile>("Cheaper");
        tile._promoContentType = promotion;
        Image ground = Ground(tile, UiStyle.Gold);
        Still(ground, picture).At(UiAnchor.MiddleCenter, 0f, 60f, 380f, 262f);
        UiKit
            .Paragraph(ground, UiStyle.Heading, alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 70f, 380f, 110f)
            .WithText(text);
        Finish(tile);
        tile._footer!._footerTextCentered.WithText("SHOP_LOOK");
        return tile;
    }

    private static T MakeGift<T>(string item, string text, string picture)
        where T : IGiftOfferTile, new()
    {
        T tile = MakeSpecial<T>(item, text, text + "_ABOUT", picture);
        tile._chooseText = new LocalizedString("SHOP_CHOOSE");
        UiKit.UsedTextIds.Add("SHOP_CHOOSE");
        return tile;
    }

    private static T MakeSpecial<T>(string item, string title, string about, string picture, bool tellsMore = false)
        where T : SpecialOfferTile, new()
    {
        var tile = Start<T>("Special offer");
        tile.storeItemUniqueId = item;
        Image ground = Ground(tile, UiStyle.Gold);
        UiKit
            .Paragraph(ground, UiStyle.Heading, alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.TopCenter, 0f, -64f, 380f, 100f)
            .WithText(title);
        Still(ground, picture).At(UiAnchor.MiddleCenter, 0f, 60f, 340f, 234f);
        UiKit
            .Paragraph(ground, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, FooterHeight + 46f, 370f, 150f)
            .WithText(about);
        Finish(tile);
        // The button is beside the remaining time.
        return tellsMore ? WithInfoButton(tile, x: -18f, y: -12f) : tile;
    }

    /// <summary>Adds an image that never changes.</summary>
    public static Image Still(Component parent, string path)
    {
        Image picture = UiKit.Shape(parent, null, Color.White, "Picture");
        // The object stays inactive until the path is set, because activation loads the image.
        picture.SceneObject.SetActive(false);
        picture.SceneObject.AddComponent<StreamedImage>()._imagePath = path;
        picture.KeepsAspectRatio = true;
        picture.SceneObject.SetActive(true);
        return picture;
    }

    private static T MakeSlider<T>(string name)
        where T : ShopTileSliderTile, new()
    {
        var tile = Start<T>(name);
        tile._containerRt = UiKit.Box(tile, "Slides").Fill();
        tile._containerRt.SceneObject.AddComponent<RectMask>();
        UiKit.Box(tile, "Next by the dots").At(UiAnchor.BottomCenter, 0f, 0f, 220f, DotsHeight - 6f).Pressed(tile.OnDotGroupClicked);
        HorizontalLayout dots = UiKit.Row(tile, 12f, UiAnchor.MiddleCenter).At(UiAnchor.BottomCenter, 0f, 0f, 220f, DotsHeight - 6f);
        tile._dotGroup = dots.Transform;
        tile._dotAppearance = UiKit.Shape(dots, UiShapes.Disc, UiStyle.Text, "Dot").Sized(14f, 14f);
        tile._dotDefaultColor = UiStyle.Line;
        tile._dotActiveColor = UiStyle.Text;
        // The arrow is beside the dots, because it would cover the goods further up.
        ButtonClassic next = UiKit
            .Arrow(tile, isForward: true, tile.RequestForcedSlideChange)
            .At(UiAnchor.BottomRight, -16f, 0f, DotsHeight, DotsHeight);
        next.Navigation = Free;
        Finish(tile);
        tile._footer!.Button.AsPayButton(next);
        // The dots are at the bottom. Move the footer above them, where it covers the slide's own footer.
        ((UiRect)tile._footer!.Transform).AnchoredPosition += new Vector2(0f, DotsHeight);
        return tile;
    }

    // The common parts of all tiles.

    private static T Start<T>(string name)
        where T : IShopTile, new()
    {
        UiRect root = UiKit.Root(name);
        var tile = root.SceneObject.AddComponent<T>();
        tile._palette = ResearchLook.Palette;
        return tile;
    }

    private static Image Ground(Component tile, Color light)
    {
        Image ground = UiKit.Panel(tile, UiStyle.Panel.WithAlpha(0.96f), name: "Ground").Fill();
        UiKit.Shape(ground, UiShapes.Fade, light.WithAlpha(0.14f), "Light").Fill(60f, 4f, 4f, 4f);
        return ground;
    }

    public static AsyncSpriteLoader Picture(Component parent, float width, float height)
    {
        UiRect box = UiKit.Box(parent, "Picture");
        box.SizeDelta = new Vector2(width, height);
        // The loader checks its references when it is activated, so the image must exist first.
        box.SceneObject.SetActive(false);
        var picture = box.SceneObject.AddComponent<AsyncSpriteLoader>();
        picture._image = UiKit.Shape(box, null, Color.White, "Image").Fill();
        picture._image.KeepsAspectRatio = true;
        picture._animationSprite = UiKit.Spinner(box, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, LoaderSize, LoaderSize).SceneObject;
        picture._image.Enabled = false;
        box.SceneObject.SetActive(true);
        return picture;
    }

    private static T Finish<T>(T tile)
        where T : IShopTile
    {
        AddBanner(tile);
        Image face = UiKit.Panel(tile, UiStyle.Accent, UiStyle.Slant, name: "Price");
        face.UiRect.Pivot = new Vector2(0.5f, 0f);
        face.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), new Vector2(0f, Edge), new Vector2(-2f * Edge - 12f, FooterHeight));
        ShopTileFooter footer = tile._footer = face.SceneObject.AddComponent<ShopTileFooter>();
        UiKit.Control<ButtonClassic>(face).OnClick(tile.OnBuyButtonClicked).Navigation = Free;
        footer._soundPlayer = face.GetComponent<UISoundPlayer>()!;
        footer._imageRt = face.UiRect;
        footer._enabledColor = UiStyle.Accent;
        footer._disabledColor = UiStyle.Raised;
        footer._promoTextColor = UiStyle.Gold;
        footer._footerTextLeft = UiKit
            .Text(face, UiStyle.Plain, "", UiStyle.Text.WithAlpha(0.8f))
            .At(UiAnchor.MiddleLeft, 16f, 0f, 130f, 50f)
            .Localized();
        footer._footerTextCentered = UiKit
            .Fit(UiKit.Text(face, new TypeStyle(UiStyle.Digits, 38f), "", alignment: UiAnchor.MiddleCenter))
            .Fill(20f, 0f, 20f)
            .Localized();

        Image badge = UiKit.Panel(tile, UiStyle.Gold, UiStyle.Slant, name: "Discount").At(UiAnchor.TopRight, -18f, -16f, 118f, 54f);
        tile._discount = badge.SceneObject.AddComponent<ShopTileDiscount>();
        tile._discount._discount = UiKit.Text(badge, UiStyle.Action, "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        badge.SceneObject.SetActive(false);

        Image loading = UiKit.Panel(tile, UiStyle.Panel.WithAlpha(1f), name: "Loading").Fill();
        UiKit.Spinner(loading, UiStyle.Muted).At(UiAnchor.MiddleCenter, 0f, 0f, LoaderSize, LoaderSize);
        tile._loadingLayer = loading.SceneObject;
        tile._loadingLayer.SetActive(false);
        return tile;
    }

    private static void AddBanner(IShopTile tile)
    {
        UiRect place = UiKit.Box(tile, "Banner").At(UiAnchor.TopLeft, 18f, -10f, 256f, 44f);
        ShopTileBanner banner = tile._banner = place.SceneObject.AddComponent<ShopTileBanner>();
        banner._palette = ResearchLook.Palette;
        banner._mostPopularColor = UiStyle.Good;
        banner._background = UiKit.Panel(place, UiStyle.Gold, UiStyle.Slant, name: "Ground").Fill();
        banner._mostPopularGo = Face("SHOP_MOST_POPULAR").SceneObject;
        banner._hotDealGo = Face("SHOP_HOT_DEAL").SceneObject;
        Label time = Face("SHOP_TIME_LEFT");
        banner._countdownText = time.Localized();
        banner._countdownGo = time.SceneObject;
        SceneObject[] parts = [banner._background.SceneObject, banner._mostPopularGo, banner._hotDealGo, banner._countdownGo];
        foreach (SceneObject part in parts)
            part.SetActive(false);

        Label Face(string text) =>
            UiKit.Fit(UiKit.Text(place, UiStyle.Small, "", UiStyle.Ink, UiAnchor.MiddleCenter)).Fill(20f, 0f, 20f).WithText(text);
    }
}
