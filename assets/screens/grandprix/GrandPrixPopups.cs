using MessageBoard;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI;
using Zorvik.Localization;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>Popups on the page of the grands prix.</summary>
internal sealed class GrandPrixPopups : IMenuArea, IScreenTexts
{
    private const float Width = 1000f;
    private const float PictureHeight = 300f;
    private const float CarWidth = 300f;
    private const float CarHeight = 380f;

    /// <summary>Messages for requests that the backend refuses.</summary>
    public static IEnumerable<MessageBoardDialog> Refusals =>
        GrandPrixRefusals.ShownToPlayers.Select(static reason =>
            Dialogs.Make($"GP_{reason}", $"GP_{reason}", [(DialogButtonResult.Confirm, "COMMON_CONFIRM")], "GP_PAGE", BodyIcon.Info)
        );

    public static GameText[] Texts =>
        [
            new("GP_JOIN_TITLE", "Join this grand prix?", "Participer ?", "Teilnehmen?", "¿Participar?", "Partecipare?"),
            new(
                "GP_JOIN_TEXT",
                "Entry costs %%price%%, just once. Race it as often as you like until the season ends. Time left: %%date%%",
                "Cela coûte %%price%%, une seule fois. Vous pourrez y courir autant que vous voulez jusqu'à la fin de la saison. Temps restant : %%date%%",
                "Es kostet einmal %%price%%. Bis zum Ende der Saison kannst du dort so oft fahren, wie du willst. Noch: %%date%%",
                "Cuesta %%price%%, una sola vez. Podrás correrlo cuantas veces quieras hasta el final de la temporada. Tiempo restante: %%date%%",
                "Costa %%price%%, una volta sola. Potrai correrlo quante volte vuoi fino alla fine della stagione. Tempo rimasto: %%date%%"
            ),
            new(
                "GP_JOIN_ANSWER",
                "Join: %%price%%",
                "Participer : %%price%%",
                "Mitfahren: %%price%%",
                "Participar: %%price%%",
                "Partecipa: %%price%%"
            ),
            new(
                "GP_NOT_OPEN",
                "This grand prix isn't open right now. You haven't been charged.",
                "Ce grand prix n'est pas ouvert en ce moment. Cela ne vous a rien coûté.",
                "Dieser Grand Prix ist gerade nicht offen. Es hat dich nichts gekostet.",
                "Este gran premio no está abierto ahora. No te ha costado nada.",
                "Questo gran premio non è aperto adesso. Non ti è costato nulla."
            ),
            new(
                "GP_NOT_ALLOWED",
                "You can't join yet: the season card shows what's missing. You haven't been charged.",
                "Vous ne pouvez pas encore participer : la carte de la saison dit ce qui manque. Cela ne vous a rien coûté.",
                "Du kannst noch nicht teilnehmen: Auf der Karte der Saison steht, was fehlt. Es hat dich nichts gekostet.",
                "Aún no puedes participar: la tarjeta de la temporada dice lo que falta. No te ha costado nada.",
                "Non puoi ancora partecipare: la scheda della stagione dice cosa manca. Non ti è costato nulla."
            ),
            new(
                "GP_NOT_ENOUGH_MONEY",
                "You don't have enough tickets for that.",
                "Vous n'avez pas assez de tickets.",
                "Dafür hast du nicht genug Tickets.",
                "No tienes suficientes tickets.",
                "Non hai abbastanza ticket."
            ),
            new("GP_RETRY_TITLE", "Start over?", "Recommencer ?", "Neu beginnen?", "¿Empezar de nuevo?", "Ricominciare?"),
            new(
                "GP_RETRY_WARNING",
                "You race it all again, starting with qualifying. You keep your best points and your rewards.",
                "Vous recommencez tout, à partir des qualifications. Vos meilleurs points et vos récompenses restent à vous.",
                "Du fährst alles noch einmal, vom Qualifying an. Deine besten Punkte und deine Belohnungen bleiben dir.",
                "Lo corres todo de nuevo, desde la clasificación. Conservas tus mejores puntos y tus recompensas.",
                "Lo corri di nuovo tutto, dalle qualifiche. I tuoi punti migliori e le ricompense restano tuoi."
            ),
            new(
                "GP_RETRY_TIME",
                "It ends in %%left%%.",
                "Il se termine dans %%left%%.",
                "Er endet in %%left%%.",
                "Termina en %%left%%.",
                "Finisce tra %%left%%."
            ),
            new(
                "GP_RETRY_PASS",
                "The pass makes the season's prize bigger.",
                "Le pass augmente la récompense de la saison.",
                "Der Pass vergrößert den Preis der Saison.",
                "El pase aumenta el premio de la temporada.",
                "Il pass aumenta il premio della stagione."
            ),
            new(
                "GP_RETRY_SEE_PASS",
                WithPassIcon("View pass"),
                WithPassIcon("Voir le pass"),
                WithPassIcon("Pass ansehen"),
                WithPassIcon("Ver el pase"),
                WithPassIcon("Vedi il pass")
            ),
            new(
                "GP_RETRY_BUY",
                "%%pass%%Start over",
                "%%pass%%Recommencer",
                "%%pass%%Neu beginnen",
                "%%pass%%Empezar",
                "%%pass%%Ricomincia"
            ),
            new("GP_RETRY_ANSWER", "Start over", "Recommencer", "Neu beginnen", "Empezar", "Ricomincia"),
            new(
                "GP_TIER_NEW",
                "Your points take you to a new tier",
                "Vos points vous mènent à un nouveau palier",
                "Deine Punkte führen dich auf eine neue Stufe",
                "Tus puntos te llevan a un nuevo nivel",
                "I tuoi punti ti portano a un nuovo livello"
            ),
            new(
                "GP_TIER_NAME",
                "You are in %%rewardType%%",
                "Vous êtes en %%rewardType%%",
                "Du bist in %%rewardType%%",
                "Estás en %%rewardType%%",
                "Sei in %%rewardType%%"
            ),
            new(
                "GP_CAR_TITLE",
                "Choose your car for the season",
                "Choisissez votre voiture pour la saison",
                "Wähle dein Auto für die Saison",
                "Elige tu coche para la temporada",
                "Scegli la tua auto per la stagione"
            ),
            new(
                "GP_CAR_MORE",
                "More cars in the shop",
                "D'autres voitures sont en boutique",
                "Mehr Autos gibt es im Shop",
                "Hay más coches en la tienda",
                "Altre auto sono nel negozio"
            ),
            new(
                "GP_NEWS_TITLE",
                "%%eventName%% is open",
                "%%eventName%% est ouvert",
                "%%eventName%% ist offen",
                "%%eventName%% está abierto",
                "%%eventName%% è aperto"
            ),
        ];

    private static string WithPassIcon(string words) => $"{TextIcon.SEASON_PASS}  {words}";

    public static void AddTo(MenuParts menu)
    {
        AddJoin(menu.Popups);
        AddRetry(menu.Popups);
        AddCars(menu.Popups);
        const int profiles = (int)GPEventMainMenuPanel.GPEventSubPanels.SeasonGetProfilesSubPanel;
        var panel = (GPEventUIGetProfilesSubPanel)menu.Menu.GPEventPanel!._subPanels[profiles];
        panel._gpEventSeasonTierChangePopup = AddTier(menu.Popups, menu.Content);
    }

    public static GPEventJoinPopup AddJoin(Component popups)
    {
        var popup = Make<GPEventJoinPopup>(popups, "Join a grand prix", out DialogFrame dialog);
        popup._titleText = dialog.Title;
        popup._trackPreview = Preview(dialog);
        popup._flag = Flag(popup._trackPreview);
        popup._trackNameText = UiKit
            .Fit(UiKit.Text(popup._trackPreview, UiStyle.Heading, ""))
            .At(UiAnchor.BottomLeft, 96f, 14f, Width - 260f, 56f);
        popup._contentText = UiKit.Paragraph(dialog.Content, UiStyle.Plain);
        dialog.AddAnswer(popup.CloseButton, isMain: true).WithText("COMMON_CANCEL");
        popup._confirmText = UiKit.Fit(dialog.AddAnswer(popup.ConfirmButton).GetComponentInChildren<Label>(includeInactive: true)!);
        return popup;
    }

    public static GPEventRetryPopup AddRetry(Component popups)
    {
        var popup = Make<GPEventRetryPopup>(popups, "Begin a grand prix anew", out DialogFrame dialog);
        dialog.Title.WithText("GP_RETRY_TITLE");
        popup._trackPreview = Preview(dialog);
        popup._locationWidget = popup.SceneObject.AddComponent<LocationWidget>();
        popup._locationWidget._flagImage = Flag(popup._trackPreview);
        popup._locationWidget._locationText = UiKit
            .Fit(UiKit.Text(popup._trackPreview, UiStyle.Heading, ""))
            .At(UiAnchor.BottomLeft, 96f, 14f, Width - 260f, 56f);
        dialog.Content.Body("GP_RETRY_WARNING");
        popup._durationText = UiKit
            .Text(dialog.Content, UiStyle.Small, "", UiStyle.Muted)
            .Sized(height: 34f)
            .WithText("GP_RETRY_TIME")
            .Localized();
        HorizontalLayout pass = UiKit.Row(dialog.Content).Sized(height: 64f);
        popup._seasonPassGroup = pass.SceneObject;
        popup._seasonPassGroup.Name = "Pass";
        UiKit.Fit(UiKit.Text(pass, UiStyle.Small, "", UiStyle.Gold)).Sized(height: 64f, flexible: 1f).WithText("GP_RETRY_PASS");
        UiKit.Button(pass, "").Sized(290f, 60f).OnClick(popup.OnSeasonPassButtonClicked).WithText("GP_RETRY_SEE_PASS");
        popup._closeButton = dialog.AddAnswer(popup.OnCloseButton, isMain: true).WithText("COMMON_CANCEL");
        popup._acceptButton = dialog.AddAnswer(popup.OnBuyButton).WithText("GP_RETRY_BUY");
        popup._localizedAcceptText = popup._acceptButton.Localized();
        return popup;
    }

    public static GPEventSeasonsJoinPopup AddNews(Component popups)
    {
        var popup = Make<GPEventSeasonsJoinPopup>(popups, "News of a grand prix", out DialogFrame dialog);
        popup._localizedTitleText = dialog.Title.WithText("GP_NEWS_TITLE").Localized();
        popup._trackPreview = Preview(dialog);
        dialog.AddAnswer(popup.HandleGotItButton, isMain: true).WithText("GP_CONTINUE");
        return popup;
    }

    public static GPEventSeasonTierChangePopup AddTier(Component popups, ContentOutput content)
    {
        var popup = Make<GPEventSeasonTierChangePopup>(popups, "New tier", out DialogFrame dialog);
        popup._headerTitleText = dialog.Title;
        popup._rewardQualityInfos = new[] { RewardQuality.BRONZE, RewardQuality.SILVER, RewardQuality.GOLD }
            .Select(quality => new RewardQualityInfo
            {
                _rewardQuality = quality,
                _color = Color.Lerp(GPEventHelper.GetRewardQualityColor(quality), Color.White, 0.35f),
                _localizedString = new LocalizedString("GP_TIER_NEW"),
                _sprite = content.From<SeasonPictures, Sprite>(SeasonPictures.Cups[(int)quality]),
            })
            .ToList();
        popup._tierImage = dialog.Icon(null).Sized(height: 220f);
        Image line = UiKit.Shape(dialog.Content, null, Color.White, "Quality").Sized(height: 6f);
        popup._backgroundHeader = line.SceneObject.AddComponent<GPEventRewardTypeSprite>();
        popup._backgroundHeader._image = line;
        popup._backgroundHeader._rewardQualityInfos = popup
            ._rewardQualityInfos.Select(static info => new RewardQualityInfo { _rewardQuality = info._rewardQuality, _color = info._color })
            .ToList();
        popup._contentHeaderText = UiKit.Paragraph(dialog.Content, UiStyle.Plain).WithText("GP_TIER_NEW").Localized();
        popup._tierText = UiKit
            .Fit(UiKit.Text(dialog.Content, UiStyle.Heading, ""))
            .Sized(height: 60f)
            .WithText("GP_TIER_NAME")
            .Localized();
        dialog.AddAnswer(popup.OnCloseButton, isMain: true).WithText("GP_CONTINUE");
        return popup;
    }

    public static GPEventSeasonCarSelectionPopUp AddCars(Component popups)
    {
        var popup = Make<GPEventSeasonCarSelectionPopUp>(popups, "Car for a season", out DialogFrame dialog, 1500f);
        dialog.Title.WithText("GP_CAR_TITLE");
        ScrollView view = UiKit.RowList(dialog.Content, out popup._carTileRoot, UiStyle.Gap).Sized(height: CarHeight + 24f);
        view.SceneObject.Name = "Cars";
        popup._carSelectionTileTemplate = MakeCar(popup._carTileRoot).AsTemplate();
        popup._allTeamTile = UiKit
            .Button(popup._carTileRoot, "")
            .Sized(CarWidth, CarHeight)
            .OnClick(popup.OpenShop)
            .WithText("GP_CAR_MORE")
            .SceneObject;
        dialog.AddAnswer(popup.Hide).WithText("COMMON_CANCEL");
        popup._joinButton = dialog.AddAnswer(popup.Join, isMain: true).WithText("GP_SEASON_ENTER");
        return popup;
    }

    private static GPEventSeasonCarSelectionTile MakeCar(HorizontalLayout row)
    {
        ButtonClassic button = UiKit.Button(row, "").Sized(CarWidth, CarHeight);
        var tile = button.SceneObject.AddComponent<GPEventSeasonCarSelectionTile>();
        tile._mainButton = button.OnClick(tile.OnTileClick);
        button.Navigation = new Navigation { Mode = NavigationMode.Automatic };
        tile._teamBackground = UiKit.Shape(button, null, Color.Grey, "Colour").Fill(10f, 10f, 10f, 10f);
        tile._teamBackground.Slant = UiStyle.Slant;
        tile._teamName = UiKit
            .Fit(UiKit.Text(button, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter))
            .At(UiAnchor.TopCenter, 20f, -74f, CarWidth - 110f, 60f);
        tile._teamCar = UiKit
            .Shape(button, null, Color.White.WithAlpha(0f), "Car")
            .At(UiAnchor.MiddleCenter, 0f, -40f, CarWidth - 70f, 130f);
        tile._teamCar.KeepsAspectRatio = true;
        tile._teamCarLoadinngImage = UiKit.Spinner(button, UiStyle.Text).At(UiAnchor.MiddleCenter, 0f, -40f, 56f, 56f).SceneObject;
        Image dark = UiKit.Shape(button, null, Color.Black.WithAlpha(0.45f), "Dark").Fill(10f, 10f, 10f, 10f);
        dark.Slant = UiStyle.Slant;
        tile._darkenImage = dark.SceneObject;
        tile._selectedContainer = UiKit
            .Shape(button, UiShapes.Ticked, UiStyle.Good, "Chosen")
            .At(UiAnchor.TopRight, -20f, -20f, 52f, 52f)
            .SceneObject;
        tile._shopContainer = UiKit
            .Shape(button, UiShapes.Lock, UiStyle.Text, "For sale")
            .At(UiAnchor.TopRight, -20f, -20f, 48f, 48f)
            .SceneObject;
        return tile;
    }

    private static TrackPreview Preview(DialogFrame dialog)
    {
        Image picture = UiKit.Shape(dialog.Content, null, Color.White.WithAlpha(0f), "Track").Sized(height: PictureHeight);
        picture.Covers = true;
        var preview = picture.SceneObject.AddComponent<TrackPreview>();
        preview._image = picture;
        return preview;
    }

    /// <summary>Adds the circuit's flag, and a shade that keeps the circuit's name readable on bright images.</summary>
    private static Image Flag(TrackPreview preview)
    {
        Image shade = UiKit.Shape(preview, null, UiStyle.Ink.WithAlpha(0.62f), "Shade");
        shade.UiRect.Pivot = new Vector2(0.5f, 0f);
        shade.UiRect.Set(Vector2.Zero, new Vector2(1f, 0f), Vector2.Zero, new Vector2(0f, 84f));
        return UiKit.Shape(preview, null, Color.White.WithAlpha(0f), "Flag").At(UiAnchor.BottomLeft, 24f, 24f, 54f, 36f);
    }

    private static T Make<T>(Component popups, string name, out DialogFrame dialog, float width = Width)
        where T : GPEventPopup<T>, new()
    {
        UiRect root = UiKit.Box(popups, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var widget = root.SceneObject.AddComponent<PopupWidget>();
        T popup = root.SceneObject.AddComponent<T>();
        popup._popup = widget;
        // Keeps the page, the navigation bar and the header visible behind the popup.
        widget._showCommonUI = true;
        UiRect window = UiKit.Box(root, "Window").Fill();
        widget._modalPanel = window.SceneObject;
        widget._modalPanel.SetActive(false);
        dialog = new DialogFrame(window, width);
        return popup;
    }
}
