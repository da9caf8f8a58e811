using Database;
using Kivo.Catalogs.TargetingMessage;
using Kivo.TargetingMessage;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Series;
using Zorvik.Assets.Shop;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Shop;
using Zorvik.Kivo.TargetingMessage.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Messages that the game shows to certain players by itself, and their window.</summary>
internal sealed class GameMessages : IStartCatalog, IStartManagers, IMenuArea, IScreenTexts
{
    private const int HoursBetweenMessages = 20;

    /// <summary>Days until the next message about the same type of shop promotion. Promotions are shorter, so each is announced only once.</summary>
    private const int DaysBetweenPromotions = 4;

    private const string Haunted = "HAUNTED";
    private const float Width = 1000f;
    private const float Height = 720f;
    private const float PictureHeight = 230f;

    /// <summary>
    /// The messages, starting with the highest priority. Never change their IDs: the device stores which messages the player has seen.
    /// </summary>
    private static readonly (
        int Id,
        string Text,
        string Picture,
        TargetingMessageDescription Way,
        ITargetingMessageCondition[] Conditions
    )[] _all =
    [
        (
            4,
            Haunted,
            SeasonPictures.BackgroundOf(SeasonLook.Haunted),
            new() { _mainMenuPage = MainMenuPage.Event },
            [new AlreadyTriggeredCondition(), During(SeriesIds.HauntedSeason)]
        ),
        (
            1,
            "PAINT",
            SeriesPictures.HelmetOf(HelmetPlan.All[0].Name),
            new() { _mainMenuPage = MainMenuPage.Custo },
            [
                new AlreadyTriggeredCondition(),
                new RankingCondition
                {
                    _rankingType = RankingCondition.RankingTypes.DuelsWon,
                    _comparison = ITargetingMessageCondition.Operator.SuperiorOrEqual,
                    _value = 5,
                },
            ]
        ),
        (
            2,
            "PARTS",
            ShopPictures.PathOf("PARTBOX"),
            Offer(ShopContentType.PerformancePartsPack, ShopSectionCategory.OfferTab),
            Promotion(ShopContentType.PerformancePartsPack)
        ),
        (
            3,
            "TEAMS",
            ShopPictures.PathOf("PARTTRUCK"),
            Offer(ShopContentType.TeamPack, ShopSectionCategory.TeamTab),
            Promotion(ShopContentType.TeamPack)
        ),
    ];

    public static GameText[] Texts =>
        [
            new("GAMEMESSAGE_GO", "Take a look", "Voir", "Ansehen", "Echar un vistazo", "Dai un'occhiata"),
            new("TARGETING_MESSAGE_REMIND_ME_LATER", "Later", "Plus tard", "Später", "Más tarde", "Più tardi"),
            new("GAMEMESSAGE_HAUNTED", "Haunted nights", "Nuits hantées", "Spuknächte", "Noches embrujadas", "Notti stregate"),
            new(
                "GAMEMESSAGE_HAUNTED_TEXT",
                "A short season in the dark: the same car for everyone, and prizes for the bravest.",
                "Une courte saison dans le noir : la même voiture pour tous, et des prix pour les plus braves.",
                "Eine kurze Saison im Dunkeln: dasselbe Auto für alle, und Preise für die Mutigsten.",
                "Una temporada corta en la oscuridad: el mismo coche para todos y premios para los más valientes.",
                "Una breve stagione nel buio: la stessa auto per tutti e premi per i più coraggiosi."
            ),
            new(
                "GAMEMESSAGE_PASS",
                "Get the season pass",
                "Obtenir le pass de la saison",
                "Saisonpass holen",
                "Consigue el pase de temporada",
                "Ottieni il pass stagionale"
            ),
            new(
                "GAMEMESSAGE_PAINT",
                "Your own colours",
                "Vos propres couleurs",
                "Deine eigenen Farben",
                "Tus propios colores",
                "I tuoi colori"
            ),
            new(
                "GAMEMESSAGE_PAINT_TEXT",
                "You're winning duels: time to get noticed. Paint your car any way you like, and choose a helmet to match.",
                "Vous gagnez des duels : il est temps qu'on vous reconnaisse. Peignez votre voiture comme vous voulez, et choisissez un casque assorti.",
                "Du gewinnst Duelle: Zeit, dass man dich erkennt. Lackiere dein Auto, wie es dir gefällt, und wähle einen Helm dazu.",
                "Ganas duelos: es hora de que te reconozcan. Pinta tu coche como quieras y elige un casco a juego.",
                "Vinci duelli: è ora di farsi riconoscere. Dipingi l'auto come preferisci e scegli un casco abbinato."
            ),
            new(
                "GAMEMESSAGE_PARTS",
                "Parts weekend",
                "Week-end des pièces",
                "Teile-Wochenende",
                "Fin de semana de piezas",
                "Weekend dei pezzi"
            ),
            new(
                "GAMEMESSAGE_PARTS_TEXT",
                "All packs of parts are cheaper until Sunday.",
                "Tous les lots de pièces coûtent moins cher jusqu'à dimanche.",
                "Alle Teilepakete kosten bis Sonntag weniger.",
                "Todos los paquetes de piezas cuestan menos hasta el domingo.",
                "Tutti i pacchetti di pezzi costano meno fino a domenica."
            ),
            new(
                "GAMEMESSAGE_TEAMS",
                "Team weekend",
                "Week-end des écuries",
                "Team-Wochenende",
                "Fin de semana de equipos",
                "Weekend delle scuderie"
            ),
            new(
                "GAMEMESSAGE_TEAMS_TEXT",
                "A team's car, helmets and money cost less as a bundle until Sunday.",
                "Voiture, casques et argent d'une écurie coûtent moins cher ensemble jusqu'à dimanche.",
                "Auto, Helme und Geld eines Teams kosten zusammen bis Sonntag weniger.",
                "El coche, los cascos y el dinero de un equipo cuestan menos juntos hasta el domingo.",
                "Auto, caschi e denaro di una scuderia costano meno insieme fino a domenica."
            ),
        ];

    public static ICatalog Catalog { get; } = new TargetingMessageCatalog { Name = nameof(TargetingMessageCatalog) };

    public static IDatabaseData BuildData()
    {
        for (int i = 0; i < _all.Length; i++)
        {
            (int id, string text, _, TargetingMessageDescription message, ITargetingMessageCondition[] conditions) = _all[i];
            message._uniqueID = id;
            message._priority = _all.Length - i;
            message._name = text;
            message._localizedTextTemplate = PathOf(text);
            message._localizedButtonText = new LocalizedString("GAMEMESSAGE_GO");
            message._conditions = [.. conditions];
        }
        return new TargetingMessageCatalogData
        {
            _targetMessageDescriptions = [.. _all.Select(static each => each.Way)],
            _targetingMessageGlobalCooldownIntHour = HoursBetweenMessages,
        };
    }

    public static void AddTo(StartParts start) => start.Managers.AddComponent<TargetingMessageManager>();

    public static void AddTo(MenuParts menu)
    {
        foreach ((_, string text, string picture, _, _) in _all)
            menu.Content.Bundle(PathOf(text), MakeContent(text, picture).SceneObject);
        UiRect root = UiKit.Box(menu.Popups, "Messages").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var window = root.SceneObject.AddComponent<PopupWidget>();
        var popup = root.SceneObject.AddComponent<TargetingMessagePopup>();
        UiRect stage = UiKit.Box(root, "Window").Fill();
        popup._popup = window;
        window._type = PopupType.Targeting;
        window._modalPanel = stage.SceneObject;
        window._modalPanel.SetActive(false);
        var frame = new WindowFrame(stage, "", popup.HandleBackButton, Width, Height);
        popup._contentParent = UiKit.Box(frame.Content, "Content").Sized(height: PictureHeight + 230f);
        popup._promoLayerUI = ShopPopups.Promo(UiKit.Row(frame.Content, 0f, UiAnchor.MiddleCenter).Sized(height: 50f));
        ButtonClassic later = frame.AddAnswer(popup.HandleBackButton).WithText("TARGETING_MESSAGE_REMIND_ME_LATER");
        popup._cancelButton = later.SceneObject;
        popup._cancelButtonLocalizedTextButton = later.GetLabel().Localized();
        ButtonClassic go = frame.AddAnswer(popup.OnButtonClicked, isMain: true).WithText("GAMEMESSAGE_GO");
        popup._localizedTextButton = go.GetLabel().Localized();
        // Each message has its own title, so the content also uses the space of the window's title.
        frame.Content.Fill(56f, 56f + UiStyle.ButtonHeight + UiStyle.Gap, 56f, 44f);
        window._defaultSelectable = go.SceneObject;
    }

    private static string PathOf(string text) => $"messages/{text.ToLowerInvariant()}";

    private static TargetingMessageDescription Offer(ShopContentType kind, ShopSectionCategory section) =>
        new()
        {
            _shopOfferType = kind,
            _shopTabCategory = section,
            _enablePromolayer = true,
        };

    private static ITargetingMessageCondition[] Promotion(ShopContentType kind) =>
        [
            new ShopPromoCondition { _promoContentType = kind },
            new DelayCondition
            {
                _hoursList = [0],
                _daysList = [DaysBetweenPromotions],
                _monthsList = [0],
            },
        ];

    private static DateRangeCondition During(int season)
    {
        GrandPrixSeasonDates dates = SeasonPlan.All.First(plan => plan.Id == season).Dates;
        return new DateRangeCondition { _startDate = dates.Begin, _endDate = dates.End };
    }

    private static UiRect MakeContent(string text, string picture)
    {
        UiRect content = UiKit.Root("Message").Fill();
        UiKit
            .Fit(UiKit.Text(content, UiStyle.WindowTitle, "", UiStyle.Gold, UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 0f, 0f, Width - 120f, 84f)
            .WithText($"GAMEMESSAGE_{text}");
        // Images of seasons are in bundles.
        if (text == Haunted)
            ShopTiles.Picture(content, 0f, 0f).At(UiAnchor.TopCenter, 0f, -96f, Width - 120f, PictureHeight)._assetBundlePath = picture;
        else
            ShopTiles.Still(content, picture).At(UiAnchor.TopCenter, 0f, -96f, Width - 120f, PictureHeight);
        UiKit
            .Paragraph(content, UiStyle.Plain, alignment: UiAnchor.MiddleCenter)
            .At(UiAnchor.BottomCenter, 0f, 0f, Width - 120f, 110f)
            .WithText($"GAMEMESSAGE_{text}_TEXT");
        if (text == Haunted)
            AddPass(content);
        if (_all.First(each => each.Text == text).Way is { EnablePromoLayer: true } way)
            AddDiscount(content, way.ShopOfferType);
        return content;
    }

    private static void AddPass(UiRect content)
    {
        var haunted = content.SceneObject.AddComponent<TargetingMessageHalloweenEvent>();
        haunted._seasonPassButton = UiKit
            .Button(content, "")
            .At(UiAnchor.TopCenter, 0f, UiStyle.ButtonHeight - PictureHeight - 84f, 420f, UiStyle.ButtonHeight)
            .OnClick(haunted.OnClick)
            .WithText("GAMEMESSAGE_PASS")
            .SceneObject;
    }

    private static void AddDiscount(UiRect content, ShopContentType kind)
    {
        var discount = content.SceneObject.AddComponent<TargetingMessageGroupedPromoUI>();
        discount._promoType = kind;
        discount._promoValue = UiKit
            .Text(content, UiStyle.Title, "", UiStyle.Gold, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, 0f, -96f, 300f, 110f);
    }
}
