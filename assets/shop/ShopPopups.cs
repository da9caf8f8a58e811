using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Research;
using Zorvik.Assets.Series;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Missions.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.Shop.UI;
using Zorvik.Kivo.Shop.UI.old;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Shop;

/// <summary>The descriptions of the shop's passes and packs in the offer window.</summary>
internal static class ShopPopups
{
    private const float PassHeight = 440f;
    private const float PartsHeight = 400f;
    private const float LineWidth = 540f;
    private const float SideWidth = 210f;

    /// <param name="window">Parent of the descriptions of single offers.</param>
    /// <param name="stage">Parent of the window with the offers of all teams.</param>
    public static void Add(ShopPopup popup, Component window, Component stage)
    {
        popup._contents[(int)ShopContentType.ResourcePack] = popup._contents[(int)ShopContentType.CreditPack] = AddMoney(window);
        popup._contents[(int)ShopContentType.DailyPartsPack] = AddDailyPart(window);
        popup._contents[(int)ShopContentType.HelmetPack] = AddHelmet(window, popup._buyButtonObject);
        popup._contents[(int)ShopContentType.LeaguePack] = AddLeague(window);
        popup._contents[(int)ShopContentType.ChristmasPass] = AddHolidays(window);
        popup._contents[(int)ShopContentType.ChristmasPack] = AddHolidayPack(window);
        popup._contents[(int)ShopContentType.CarPack] = AddCar(window, popup._buyButtonObject);
        popup._contents[(int)ShopContentType.NewSeasonOffer] = TeamWindow.Add(popup, stage);
        popup._contents[(int)ShopContentType.TeamPack] = popup._contents[(int)ShopContentType.NewSeasonOffer];
        popup._contents[(int)ShopContentType.SeasonPass] = AddPass(window);
        popup._contents[(int)ShopContentType.PerformancePartsPack] = AddParts(window);
        popup._contents[(int)ShopContentType.MissionSkip] = AddMissionSkip(window);
    }

    /// <summary>Adds a label with the discount and its remaining time.</summary>
    public static PromoLayerUI Promo(Component parent, float width = 420f)
    {
        UiRect place = UiKit.Box(parent, "Promotion").Sized(width, 50f);
        var promo = place.SceneObject.AddComponent<PromoLayerUI>();
        Image ground = UiKit.Panel(place, UiStyle.Gold, UiStyle.Slant, name: "Ground").Fill();
        promo._modalPanel = ground.SceneObject;
        promo._alertTimeColor = Color.FromHex(0xA31621);
        promo._normalTimeColor = UiStyle.Ink;
        promo._promoAmount = UiKit
            .Text(ground, UiStyle.Action, "", UiStyle.Ink)
            .At(UiAnchor.MiddleLeft, 24f, 0f, 110f, 44f)
            .WithText("SHOP_LESS")
            .Localized();
        promo._promoAmountGo = promo._promoAmount.SceneObject;
        promo._remainingTime = UiKit
            .Fit(UiKit.Text(ground, UiStyle.Plain, "", UiStyle.Ink, UiAnchor.MiddleRight))
            .Fill(140f, 0f, 24f)
            .WithText("SHOP_TIME_LEFT")
            .Localized();
        ground.SceneObject.SetActive(false);
        return promo;
    }

    private static T Start<T>(Component window, string name, float height)
        where T : IShopPopupContent, new()
    {
        UiRect place = UiKit.Box(window, name).Sized(height: height);
        T content = place.SceneObject.AddComponent<T>();
        content._palette = ResearchLook.Palette;
        place.SceneObject.SetActive(false);
        return content;
    }

    private static MissionSkipPackContent AddMissionSkip(Component window)
    {
        var skip = Start<MissionSkipPackContent>(window, "Mission", 130f);
        UiKit.Paragraph(skip, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter).Fill().WithText("OFFER_SKIP_ABOUT");
        return skip;
    }

    private static ShopPopupConsumablePackContent AddMoney(Component window)
    {
        var money = Start<ShopPopupConsumablePackContent>(window, "Money", 430f);
        money._icon = ShopTiles.Picture(money, 320f, 220f).At(UiAnchor.TopCenter, 0f, 0f, 320f, 220f);
        money._content = UiKit
            .Text(money, new TypeStyle(UiStyle.Digits, 64f), "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 116f, 700f, 80f)
            .WithText("SHOP_AMOUNT")
            .Localized();
        money._bonusDescription = UiKit
            .Text(money, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 70f, 700f, 40f)
            .WithText("SHOP_AMOUNT_BONUS")
            .Localized();
        money._colorBonus = UiStyle.Gold;
        money._promoUI = Promo(money).At(UiAnchor.BottomCenter, 0f, 8f, 420f, 50f);
        return money;
    }

    private static ShopPopupDailyPackContent AddDailyPart(Component window)
    {
        var part = Start<ShopPopupDailyPackContent>(window, "Part of the day", PartCards.LargeHeight + 20f);
        part._partPreviewer = PartCards
            .Overview(part, showsProgress: true)
            .At(UiAnchor.MiddleLeft, 40f, 0f, PartCards.LargeWidth, PartCards.LargeHeight);
        float left = PartCards.LargeWidth + 90f;
        UiKit.Text(part, UiStyle.Action, "", UiStyle.Muted).At(UiAnchor.TopLeft, left, -40f, 380f, 44f).WithText("SHOP_TODAY");
        part._partName = UiKit.Paragraph(part, UiStyle.Heading).At(UiAnchor.TopLeft, left, -90f, 380f, 130f);
        part._promoUI = Promo(part, 380f).At(UiAnchor.TopLeft, left, -226f, 380f, 50f);
        UiKit.Text(part, UiStyle.Plain, "", UiStyle.Muted).At(UiAnchor.BottomLeft, left, 104f, 380f, 40f).WithText("SHOP_LEFT");
        part._remainingParts = UiKit
            .Text(part, new TypeStyle(UiStyle.Digits, 60f), "")
            .At(UiAnchor.BottomLeft, left, 30f, 380f, 76f)
            .WithText("SHOP_LEFT_OF")
            .Localized();
        return part;
    }

    private static ShopPopupHelmetPackContent AddHelmet(Component window, SceneObject buy)
    {
        var helmet = Start<ShopPopupHelmetPackContent>(window, "Helmet", 440f);
        helmet._background = UiKit.Panel(helmet, Color.White, UiStyle.Slant, name: "Team").At(UiAnchor.TopCenter, 0f, 0f, 720f, 300f);
        UiKit.Shape(helmet._background, UiShapes.Fade, UiStyle.Ink.WithAlpha(0.5f), "Shade").Fill().Slant = UiStyle.Slant;
        helmet._helmetImage = ShopTiles.Picture(helmet._background, 280f, 280f).At(UiAnchor.MiddleCenter, 0f, 0f, 280f, 280f);
        helmet._flagImage = ShopTiles.Picture(helmet, 84f, 56f).At(UiAnchor.BottomLeft, 70f, 58f, 84f, 56f);
        helmet._pilotName = UiKit.Fit(UiKit.Text(helmet, UiStyle.Heading, "")).At(UiAnchor.BottomLeft, 180f, 60f, 330f, 56f);
        helmet._country = UiKit
            .Fit(UiKit.Text(helmet, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight))
            .At(UiAnchor.BottomRight, -70f, 64f, 230f, 44f);
        helmet._buyButton = buy;
        helmet._ownedText = UiKit
            .Text(helmet, UiStyle.Plain, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 8f, 700f, 40f)
            .WithText("OFFER_OWNED")
            .SceneObject;
        return helmet;
    }

    private static ShopPopupLeaguePackContent AddLeague(Component window)
    {
        var league = Start<ShopPopupLeaguePackContent>(window, "League", 430f);
        league._overrideTitle = UiKit.Fit(UiKit.Text(league, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, 0f, -8f, 640f, 80f);
        league._localizedTitle = new LocalizedString("SHOP_LEAGUE_PACK");
        league._localizedStarterPack = new LocalizedString("SHOP_WELCOME_PACK");
        league._localizedEliteLeaguePack = new LocalizedString("SHOP_ELITE_PACK");
        Image cup = UiKit.Shape(league, UiShapes.Disc, UiStyle.Gold, "League").At(UiAnchor.TopRight, 0f, -8f, 84f, 84f);
        league._leagueCupText = UiKit.Text(cup, new TypeStyle(UiStyle.Digits, 50f), "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill();
        league._eliteLayer = UiKit.Shape(cup, UiShapes.Ring, UiStyle.Accent, "Elite").Fill(-8f, -8f, -8f, -8f).SceneObject;
        // Four rewards fit into the list: tickets and three kinds of parts.
        league._eliteMaxRewardToDisplay = 4;
        league._list = league
            .RewardList(league._eliteMaxRewardToDisplay, itemWidth: 144f)
            .At(UiAnchor.MiddleCenter, 0f, -10f, 780f, RewardRow.ItemHeight);
        league._promoUI = Promo(league).At(UiAnchor.BottomCenter, 0f, 8f, 420f, 50f);
        return league;
    }

    private static ShopPopupChristmasPassContent AddHolidays(Component window)
    {
        var pass = Start<ShopPopupChristmasPassContent>(window, "Holidays", 430f);
        pass._detailsLocalizedText = UiKit
            .Paragraph(pass, UiStyle.Heading)
            .At(UiAnchor.TopLeft, 0f, -10f, 780f, 150f)
            .WithText("HOLIDAY_PASS_ABOUT")
            .Localized();
        HorizontalLayout parts = UiKit.Row(pass, 16f, UiAnchor.MiddleCenter).At(UiAnchor.MiddleCenter, 0f, -40f, 780f, 130f);
        Image[] cards = Enumerable
            .Range(0, 4)
            .Select(rarity => UiKit.Panel(parts, ResearchLook.Palette.GetRarityColor((PartRarity)rarity), name: "Parts").Sized(100f, 130f))
            .ToArray();
        pass._partsContainers = [.. cards.Select(static card => card.SceneObject)];
        pass._partsTextSizeLinker = parts.ShareTextSize();
        pass._partsCountTexts = cards
            .Select(static card => UiKit.Text(card, new TypeStyle(UiStyle.Digits, 42f), "", UiStyle.Ink, UiAnchor.MiddleCenter).Fill())
            .ToArray();
        pass._partsTextSizeLinker._linkedTexts.AddRange(pass._partsCountTexts);
        UiRect time = UiKit.Box(pass, "Time").At(UiAnchor.BottomLeft, 0f, 8f, 780f, 44f);
        pass._remainingTimeContainer = time.SceneObject;
        pass._remainingTimeLocalizedText = UiKit.Text(time, UiStyle.Plain, "", UiStyle.Muted).Fill().WithText("SHOP_TIME_LEFT").Localized();
        return pass;
    }

    private static ShopPopupChristmasPackContent AddHolidayPack(Component window)
    {
        const float chanceWidth = 150f;
        var pack = Start<ShopPopupChristmasPackContent>(window, "Holiday pack", 470f);
        pack._overrideTitle = UiKit.Fit(UiKit.Text(pack, UiStyle.Heading, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 0f, 0f, 560f, 54f);
        pack._packRealValue = UiKit
            .Text(pack, UiStyle.Heading, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, 0f, 220f, 54f);
        pack._description = UiKit
            .Fit(UiKit.Text(pack, UiStyle.Plain, "", UiStyle.Muted))
            .At(UiAnchor.TopLeft, 0f, -54f, 780f, 40f)
            .WithText("SHOP_HOLIDAY_PACK_CONTENT")
            .Localized();
        HorizontalLayout amounts = UiKit.Row(pack, 16f, UiAnchor.MiddleCenter).At(UiAnchor.TopCenter, 0f, -108f, 780f, 110f);
        pack._performancePartsQuantity = Amount(TextIcon.SETTINGS);
        pack._resourcePointsQuantity = Amount(FormatHelper.GetConsumableIcon(Consumable.ResourcePoint));
        pack._kivoCreditsQuantity = Amount(FormatHelper.GetConsumableIcon(Consumable.KivoTicket));
        UiKit.Text(pack, UiStyle.Small, "", UiStyle.Muted).At(UiAnchor.TopLeft, 0f, -234f, 780f, 30f).WithText("SHOP_CHANCES");
        HorizontalLayout chances = UiKit.Row(pack, 16f).At(UiAnchor.TopLeft, 0f, -268f, 780f, 70f);
        pack._regularPartsDropRate = Chance();
        pack._rarePartsDropRate = Chance();
        pack._epicPartsDropRate = Chance();
        pack._legendaryPartsDropRate = Chance();
        pack._liveryEarnedDescription = UiKit.Fit(UiKit.Text(pack, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 0f, 56f, 780f, 46f);
        pack._stickerEarnedDescription = UiKit.Fit(UiKit.Text(pack, UiStyle.Action, "")).At(UiAnchor.BottomLeft, 0f, 8f, 780f, 46f);
        return pack;

        Label Amount(string icon)
        {
            Image ground = UiKit.Panel(amounts, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: "Amount").Sized(240f, 100f);
            UiKit.Text(ground, UiStyle.Heading, icon, UiStyle.Gold, UiAnchor.MiddleCenter).At(UiAnchor.MiddleLeft, 22f, 0f, 60f, 70f);
            return UiKit.Text(ground, new TypeStyle(UiStyle.Digits, 42f), "", alignment: UiAnchor.MiddleRight).Fill(86f, 0f, 26f);
        }

        LocalizedRichText Chance() =>
            UiKit
                .Text(chances, new TypeStyle(UiStyle.Digits, 42f), "", alignment: UiAnchor.MiddleCenter)
                .Sized(chanceWidth, 60f)
                .WithText("SHOP_CHANCE")
                .Localized();
    }

    private static ShopPopupCarPackContent AddCar(Component window, SceneObject buy)
    {
        var car = Start<ShopPopupCarPackContent>(window, "Car", 470f);
        car._car = ShopTiles.Picture(car, 700f, 350f).At(UiAnchor.TopCenter, 0f, 0f, 700f, 350f);
        car._carModel = UiKit
            .Text(car, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 50f, 740f, 56f);
        car._buyButton = buy;
        car._ownedText = UiKit
            .Text(car, UiStyle.Plain, "", UiStyle.Good, UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 4f, 700f, 40f)
            .WithText("OFFER_OWNED")
            .SceneObject;
        car._ownedText.SetActive(false);
        return car;
    }

    private static ShopPopupSeasonPassContent AddPass(Component window)
    {
        UiRect root = UiKit.Box(window, "Season pass").Sized(height: PassHeight);
        UiRect place = UiKit.Box(root, "Event").Fill();
        var pass = root.SceneObject.AddComponent<ShopPopupSeasonPassContent>();
        pass._eventLayer = place.SceneObject;
        pass._yearLayer = AddYear(root);
        pass._backGround = UiKit.Shape(place, null, Color.White.WithAlpha(0f), "Season").Fill(-20f, -14f, -20f, -14f);
        pass._backGround.Covers = true;
        UiKit.Shape(place, null, UiStyle.Ink.WithAlpha(0.66f), "Shade").Fill(-20f, -14f, -20f, -14f);
        pass._logoEvent = ShopTiles.Picture(place, SideWidth, 120f).At(UiAnchor.TopRight, 0f, 0f, SideWidth, 120f);
        pass._endRewardFactorImageText = UiKit
            .Text(place, new TypeStyle(UiStyle.Digits, 120f), "", UiStyle.Gold, UiAnchor.MiddleCenter)
            .At(UiAnchor.MiddleRight, 0f, -30f, SideWidth, 150f);
        pass._eventTitle = UiKit.Fit(UiKit.Text(place, UiStyle.Heading, "", UiStyle.Gold)).At(UiAnchor.TopLeft, 0f, 0f, LineWidth, 52f);
        List<SeasonPassPopupFeature> features = [];
        (pass._firstBulletText, pass._firstBulletSubText) = Line(0, "GP_PASS_NOW");
        (pass._unlockAllGpText, pass._unlockAllGpSubText) = Line(1, "GP_PASS_ALL");
        (pass._endRewardFactorText, pass._endRewardFactorSubText) = Line(2, "GP_PASS_END");
        pass._timerText = UiKit
            .Text(place, UiStyle.Plain, "")
            .At(UiAnchor.BottomLeft, 8f, 0f, LineWidth, 36f)
            .WithText("SHOP_PASS_ENDS")
            .Localized();
        pass._seasonPassFeatures = [.. features];
        pass._highlightedFeatureTextColor = UiStyle.Gold;
        pass._normalFeatureTextColor = UiStyle.Text;
        pass._firstBulletImage = UiKit
            .Shape(pass._firstBulletText.Transform.Parent!, null, Color.White.WithAlpha(0f), "Prizes")
            .At(UiAnchor.MiddleRight, -16f, 0f, 116f, 80f);
        pass._firstBulletImage.KeepsAspectRatio = true;
        GridLayout flags = UiKit
            .Box(place, "Flags")
            .At(UiAnchor.BottomRight, 0f, 0f, SideWidth, 72f)
            .SceneObject.AddComponent<GridLayout>();
        flags.CellSize = new Vector2(36f, 24f);
        flags.Spacing = new Vector2(7f, 10f);
        flags.Limit = GridLimit.Columns;
        flags.LimitCount = 5;
        pass._flagContainer = flags.SceneObject;
        pass._flagModel = UiKit.Shape(flags, null, Color.White, "Flag").AsTemplate();
        root.SceneObject.SetActive(false);
        return pass;

        (LocalizedRichText Text, LocalizedRichText More) Line(int row, string text)
        {
            Image ground = UiKit
                .Panel(place, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: text)
                .At(UiAnchor.TopLeft, 8f, -62f - row * 110f, LineWidth, 98f);
            var light = UiKit
                .Panel(ground, UiStyle.Accent.WithAlpha(0.6f), UiStyle.Slant, name: "Light")
                .Fill()
                .SceneObject.AddComponent<CanvasGroup>();
            float end = row == 0 ? 180f : 60f;
            (LocalizedRichText Text, LocalizedRichText More) line = (
                UiKit
                    .Fit(UiKit.Text(ground, UiStyle.Action, ""))
                    .At(UiAnchor.TopLeft, 30f, -8f, LineWidth - end, 42f)
                    .WithText(text)
                    .Localized(),
                UiKit
                    .Fit(UiKit.Text(ground, UiStyle.Small, "", UiStyle.Muted))
                    .At(UiAnchor.BottomLeft, 30f, 10f, LineWidth - end, 32f)
                    .WithText(text + "_MORE")
                    .Localized()
            );
            features.Add(new SeasonPassPopupFeature { _featureLabel = line.Text.GetComponent<Label>()!, _featurePanel = light });
            return line;
        }
    }

    /// <summary>Adds the pass for a whole year, with a car and a helmet.</summary>
    private static SceneObject AddYear(UiRect root)
    {
        UiRect place = UiKit.Box(root, "Year").Fill();
        TeamPlan champion = SeriesTeams.All[0];
        Add(0f, 390f, 195f, BundlePaths.CarSideFrontViews + champion.ShortName.ToLowerInvariant(), "SHOP_YEAR_CAR");
        Add(-224f, 190f, 190f, SeriesPictures.HelmetOf(champion.First.ShortName), "SHOP_YEAR_HELMET");
        place.SceneObject.SetActive(false);
        return place.SceneObject;

        void Add(float y, float width, float height, string picture, string text)
        {
            Image ground = UiKit
                .Panel(place, UiStyle.Ink.WithAlpha(0.5f), UiStyle.Slant, name: text)
                .At(UiAnchor.TopCenter, 0f, y, 780f, 210f);
            AsyncSpriteLoader loader = ShopTiles
                .Picture(ground, width, height)
                .At(UiAnchor.MiddleLeft, 200f - width * 0.5f, 0f, width, height);
            loader._assetBundlePath = picture;
            UiKit.Fit(UiKit.Text(ground, UiStyle.Heading, "", UiStyle.Gold)).At(UiAnchor.MiddleLeft, 410f, 34f, 340f, 56f).WithText(text);
            UiKit.Paragraph(ground, UiStyle.Plain, UiStyle.Muted).At(UiAnchor.MiddleLeft, 410f, -36f, 330f, 90f).WithText(text + "_MORE");
        }
    }

    private static ShopPopupPerfPartsPackContent AddParts(Component window)
    {
        UiRect place = UiKit.Box(window, "Parts").Sized(height: PartsHeight);
        var parts = place.SceneObject.AddComponent<ShopPopupPerfPartsPackContent>();
        parts._icon = ShopTiles.Picture(place, 320f, 220f).At(UiAnchor.TopCenter, 0f, 0f, 320f, 220f);
        parts._cards = ShopTiles.Cards(place, 108f, 144f).At(UiAnchor.BottomCenter, 0f, 8f, 700f, 150f);
        parts._cards.GetComponent<HorizontalLayout>()!.ChildAlignment = UiAnchor.MiddleCenter;
        parts._promoUI = Promo(parts).At(UiAnchor.TopLeft, 0f, 0f, 420f, 50f);
        place.SceneObject.SetActive(false);
        return parts;
    }
}
