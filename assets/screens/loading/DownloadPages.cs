using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.DLC;
using Zorvik.DownloadableData;
using Zorvik.Inputs;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.UI.DownloadableData;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The page for circuits that the player downloads, and the banner for background downloads.</summary>
internal sealed class DownloadPages : ContentPiece, IStartManagers, IScreenTexts
{
    private const string Folder = "GUI/Kivo/Templates/DownloadableData";

    private const float Width = 1240f;
    private const float Height = 560f;
    private const float Edge = 56f;
    private const float PictureWidth = 480f;
    private const float Right = Edge + PictureWidth + 48f;
    private const float TextWidth = Width - Right - Edge;

    // Size of the banner. It is below the buttons of the page bar, beside the control hints.
    private const float BannerWidth = 700f;
    private const float BannerHeight = 36f;

    public static GameText[] Texts =>
        [
            new(
                "DOWNLOADABLE_DATA_TITLE",
                "Circuit download",
                "Un circuit à télécharger",
                "Strecke herunterladen",
                "Un circuito por descargar",
                "Un circuito da scaricare"
            ),
            new(
                "DOWNLOADABLE_DATA_QUESTION_ONE_RACE",
                "%%raceName%% isn't on this computer yet. Download it now?",
                "%%raceName%% n'est pas encore sur cet ordinateur. Télécharger maintenant ?",
                "%%raceName%% ist noch nicht auf diesem Rechner. Jetzt herunterladen?",
                "%%raceName%% todavía no está en este equipo. ¿Descargar ahora?",
                "%%raceName%% non è ancora su questo computer. Scaricare adesso?"
            ),
            new(
                "DOWNLOADABLE_DATA_QUESTION_SEVERAL_RACE",
                "Your duels use %%count%% circuits that aren't on this computer yet. Download them now?",
                "Vos duels ont lieu sur %%count%% circuits qui ne sont pas encore sur cet ordinateur. Les télécharger maintenant ?",
                "Deine Duelle finden auf %%count%% Strecken statt, die noch nicht auf diesem Rechner sind. Jetzt herunterladen?",
                "Tus duelos se corren en %%count%% circuitos que todavía no están en este equipo. ¿Descargarlos ahora?",
                "I tuoi duelli si corrono su %%count%% circuiti che non sono ancora su questo computer. Scaricarli adesso?"
            ),
            new("DOWNLOADABLE_DATA_DOWNLOADING", "%%raceName%%", "%%raceName%%", "%%raceName%%", "%%raceName%%", "%%raceName%%"),
            new(
                "DOWNLOADABLE_DATA_BACKGROUND",
                "Downloading: %%raceName%%",
                "En route : %%raceName%%",
                "Unterwegs: %%raceName%%",
                "En camino: %%raceName%%",
                "In arrivo: %%raceName%%"
            ),
            new("DOWNLOADABLE_DATA_DOWNLOAD", "Download", "Télécharger", "Herunterladen", "Descargar", "Scarica"),
            new("DOWNLOADABLE_DATA_LATER", "Not now", "Pas maintenant", "Nicht jetzt", "Ahora no", "Non adesso"),
            new(
                "DOWNLOADABLE_DATA_GO_ON",
                "Continue meanwhile",
                "Continuer en attendant",
                "Inzwischen weitermachen",
                "Seguir mientras tanto",
                "Continua intanto"
            ),
            new("DOWNLOADABLE_DATA_ALL", "All circuits", "Tous les circuits", "Alle Strecken", "Todos los circuitos", "Tutti i circuiti"),
            new(
                "ERRORS_GENERIC_NETWORK_ERROR",
                "The download failed. Please try again.",
                "Le téléchargement a échoué. Veuillez réessayer.",
                "Das Herunterladen ist fehlgeschlagen. Bitte versuche es noch einmal.",
                "La descarga ha fallado. Inténtalo de nuevo.",
                "Il download non è riuscito. Riprova."
            ),
            new(
                "DOWNLOADABLE_DATA_ERROR_NOT_ENOUGH_SPACE",
                "There isn't enough disk space left.",
                "Il n'y a plus assez de place sur le disque.",
                "Auf der Festplatte ist nicht mehr genug Platz.",
                "No queda suficiente espacio en el disco.",
                "Non c'è più abbastanza spazio sul disco."
            ),
        ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<KivoDownloadableDataProgressionManager>();
        // Announces new content in the main menu.
        start.Managers.AddComponent<DlcManager>();
    }

    public override void Build(ContentOutput content)
    {
        content.Bundle($"{Folder}/DownloadableDataMenu", Page());
        content.Bundle($"{Folder}/DownloadableDataBackgroundMenu", Banner());
    }

    private static SceneObject Page()
    {
        Canvas screen = UiKit.Screen("Downloads", ScreenOrders.Downloads);
        var page = screen.SceneObject.AddComponent<KivoUIDownloadableDataMenu>();
        page._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        page._fadeDuration = UiStyle.FadeSeconds;
        page._canvas = screen;
        UiKit.Shape(screen, null, UiStyle.Ink.WithAlpha(UiStyle.DialogShade), "Shade").Fill().BlocksPointers = true;
        Image panel = UiKit
            .Panel(screen, UiStyle.Panel.WithAlpha(1f), throwsShadow: true, name: "Window")
            .At(UiAnchor.MiddleCenter, 0f, 0f, Width, Height);
        UiKit.Shape(panel, null, UiStyle.Raised, "Frame").At(UiAnchor.TopLeft, Edge, -Edge, PictureWidth, 320f);
        page._trackPreview = UiKit
            .Shape(panel, null, Color.White.WithAlpha(0f), "Circuit")
            .At(UiAnchor.TopLeft, Edge, -Edge, PictureWidth, 320f);
        page._trackPreview.Covers = true;
        UiKit
            .Fit(UiKit.Text(panel, UiStyle.Heading, "", UiStyle.Gold))
            .At(UiAnchor.TopLeft, Right, -Edge, TextWidth - 60f, 52f)
            .WithText("DOWNLOADABLE_DATA_TITLE");

        UiRect question = Part("Question");
        page._questionLocalizedText = Words(question).WithText("DOWNLOADABLE_DATA_QUESTION_ONE_RACE").Localized();
        AddAnswers(
            question,
            ("DOWNLOADABLE_DATA_DOWNLOAD", page.OnButtonDownloadPressed),
            ("DOWNLOADABLE_DATA_LATER", page.OnButtonClosePressed)
        );

        UiRect downloading = Part("Downloading");
        page._downloadingLocalizedText = UiKit
            .Fit(UiKit.Text(downloading, UiStyle.Action, ""))
            .At(UiAnchor.TopLeft, Right, -Edge - 76f, TextWidth, 44f)
            .WithText("DOWNLOADABLE_DATA_DOWNLOADING")
            .Localized();
        UiRect line = UiKit.Box(downloading, "Bar").At(UiAnchor.TopLeft, Right, -Edge - 186f, TextWidth, 22f);
        UiKit.Shape(line, null, UiStyle.Line, "Track").Fill().Slant = UiStyle.Slant;
        page._progressBar = UiKit.Shape(line, null, UiStyle.Accent, "Done").Fill();
        page._progressBar.Slant = UiStyle.Slant;
        page._progressBar.Kind = ImageKind.Filled;
        page._progressBar.FillAmount = 0f;
        page._percentText = UiKit.Text(downloading, UiStyle.Number, "").At(UiAnchor.TopLeft, Right, -Edge - 218f, 200f, 48f);
        page._downloadedSizeText = UiKit
            .Text(downloading, UiStyle.Plain, "", UiStyle.Muted, UiAnchor.MiddleRight)
            .At(UiAnchor.TopRight, -Edge, -Edge - 218f, 300f, 48f);
        ButtonClassic[] meanwhile = AddAnswers(
            downloading,
            ("DOWNLOADABLE_DATA_GO_ON", page.OnButtonClosePressed),
            ("DOWNLOADABLE_DATA_ALL", page.OnButtonDownloadAllPressed)
        );
        page._buttonDownloadAll = meanwhile[1];

        UiRect failure = Part("Failure");
        page._errorLocalizedText = Words(failure).WithText("ERRORS_GENERIC_NETWORK_ERROR").Localized();
        AddAnswers(failure, ("COMMON_RETRY", page.OnButtonRetryPressed));

        page._buttonCancelDownload = AddAnswer(panel, "COMMON_CANCEL", page.OnButtonCancelPressed)
            .At(UiAnchor.BottomRight, -Edge, Edge - 8f, UiStyle.AnswerWidth, UiStyle.ButtonHeight);
        page._buttonCancelDownload.SceneObject.SetActive(false);
        page._buttonCrossCancel = UiKit.CloseCross(panel, page.OnButtonCancelPressed).PressedByBackKey();
        page._question = [question.SceneObject];
        page._downloading = [downloading.SceneObject];
        page._error = [failure.SceneObject];
        return screen.SceneObject;

        UiRect Part(string name) => UiKit.Box(panel, name).Fill();
    }

    private static Label Words(UiRect part) =>
        UiKit.Paragraph(part, UiStyle.Plain).At(UiAnchor.TopLeft, Right, -Edge - 76f, TextWidth, 230f);

    /// <summary>Adds answers from left to right. The first one is the main answer.</summary>
    private static ButtonClassic[] AddAnswers(UiRect part, params (string Text, Action Pressed)[] answers)
    {
        HorizontalLayout row = UiKit
            .Row(part, UiStyle.Gap)
            .At(UiAnchor.BottomLeft, Edge, Edge - 8f, Width - 2f * Edge, UiStyle.ButtonHeight);
        return answers
            .Select(
                (answer, place) =>
                    AddAnswer(row, answer.Text, answer.Pressed, isMain: place == 0)
                        .Sized(place == 0 ? 380f : UiStyle.AnswerWidth, UiStyle.ButtonHeight)
            )
            .ToArray();
    }

    private static ButtonClassic AddAnswer(Component parent, string text, Action pressed, bool isMain = false)
    {
        ButtonClassic button = UiKit.Button(parent, "", isMain).OnClick(pressed).WithText(text);
        UiKit.Fit(button.GetLabel());
        return button;
    }

    private static SceneObject Banner()
    {
        Canvas screen = UiKit.Screen("Download banner", ScreenOrders.DownloadBanner);
        var banner = screen.SceneObject.AddComponent<KivoUIDownloadableDataBackgroundMenu>();
        banner._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        banner._contextLess = true;
        banner._canvas = screen;
        banner._canvasOrderFront = ScreenOrders.DownloadBanner;
        banner._canvasOrderBack = ScreenOrders.BehindMenus;
        banner._visibleSettings = [.. Enum.GetValues<MainMenuPage>().Order().Select(static page => page != MainMenuPage.Undefined)];
        Image ground = UiKit
            .Shape(screen, null, Color.Clear, "Download")
            .At(UiAnchor.BottomLeft, UiStyle.Margin, 2f, BannerWidth, BannerHeight);
        ground.BlocksPointers = true;
        Button button = banner._button = ground.SceneObject.AddComponent<Button>().OnClick(banner.OnButtonPressed);
        button.TargetGraphic = ground;
        button.Navigation = new Navigation { Mode = NavigationMode.None };
        HorizontalLayout row = UiKit.Row(ground, UiStyle.SmallGap).Fill();
        UiKit.Spinner(UiKit.Box(row, "Corner").Sized(26f, 26f), UiStyle.Gold).Fill();
        UiRect key = UiKit.Box(row, "Key").Sized(42f, 32f);
        banner._keyText = UiKit.Text(key, UiStyle.Small, "Tab", UiStyle.Gold).Fill();
        UiKit.PadButton(key, InputActionType.AlternativeMenu3).At(UiAnchor.MiddleLeft, 0f, 0f, 32f, 32f);
        banner._localizedRaceNameText = UiKit.Text(row, UiStyle.Small, "").WithText("DOWNLOADABLE_DATA_BACKGROUND").Localized();
        return screen.SceneObject;
    }
}
