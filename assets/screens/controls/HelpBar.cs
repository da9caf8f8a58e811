using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Inputs;
using Zorvik.Localization;
using Zorvik.UI;
using static HelpBarSettings;
using static HelpBarSettings.HelpBarElementType;

namespace Zorvik.Assets.Screens;

/// <summary>The line with control hints in a lower corner of the screen. Each screen has its own hints.</summary>
internal sealed class HelpBar : ContentPiece, IScreenTexts
{
    private const InputActionType Choose = InputActionType.Submit;
    private const InputActionType Back = InputActionType.Cancel;
    private const InputActionType First = InputActionType.AlternativeMenu;
    private const InputActionType Second = InputActionType.AlternativeMenu2;
    private const InputActionType Turn = InputActionType.AlternativeAxisLeft;
    private const InputActionType Nearer = InputActionType.ZoomIn;
    private const InputActionType Around = InputActionType.Move;
    private const float Height = 36f;
    private const float Bottom = 2f;

    private static readonly (HelpBarElementType Type, InputActionType Action, string[] Words)[] _elements =
    [
        (Validate, Choose, ["Select", "Choisir", "Wählen", "Elegir", "Scegli"]),
        (BackCancel, Back, ["Back", "Retour", "Zurück", "Volver", "Indietro"]),
        (DefaultValues, First, ["Defaults", "Réglages par défaut", "Standardwerte", "Valores iniciales", "Valori iniziali"]),
        (CancelRewind, Back, ["Cancel", "Annuler", "Abbrechen", "Cancelar", "Annulla"]),
        (ValidateRewind, Choose, ["Resume from here", "Repartir d'ici", "Ab hier weiterfahren", "Seguir desde aquí", "Riparti da qui"]),
        (RewindBackward, InputActionType.RewindBackward, ["Earlier", "Plus tôt", "Früher", "Antes", "Prima"]),
        (RewindForward, InputActionType.RewindForward, ["Later", "Plus tard", "Später", "Después", "Dopo"]),
        (GetAllRewards, First, ["Collect all", "Tout récupérer", "Alles abholen", "Recoger todo", "Ritira tutto"]),
        (StartMultiplayerRace, First, ["Start race", "Lancer la course", "Rennen starten", "Empezar la carrera", "Avvia la gara"]),
        (Rotate, Turn, ["Rotate car", "Tourner la voiture", "Auto drehen", "Girar el coche", "Gira l'auto"]),
        (InteractZoom, Nearer, ["Zoom in", "Zoomer", "Näher", "Acercar", "Avvicina"]),
        (Interact, Second, ["Engine", "Moteur", "Motor", "Motor", "Motore"]),
        (Zoom, Nearer, ["Zoom in", "Zoomer", "Näher", "Acercar", "Avvicina"]),
        (MoveCursor, Around, ["Look around", "Explorer", "Umsehen", "Explorar", "Esplora"]),
        (NextCar, Second, ["Next car", "Voiture suivante", "Nächstes Auto", "Siguiente coche", "Auto successiva"]),
        (LeagueShortcut, Second, ["League", "Ligue", "Liga", "Liga", "Lega"]),
        (Leaderboard, Second, ["Standings", "Classement", "Rangliste", "Clasificación", "Classifica"]),
        (SeasonCalendar, Second, ["Season", "Saison", "Saison", "Temporada", "Stagione"]),
        (EventCalendar, Second, ["Events", "Épreuves", "Events", "Eventos", "Eventi"]),
        (PreviousSeason, First, ["Last season", "Saison passée", "Letzte Saison", "Temporada anterior", "Stagione scorsa"]),
        (ShowRewards, First, ["Rewards", "Récompenses", "Belohnungen", "Recompensas", "Premi"]),
        (HideRewards, First, ["Hide rewards", "Masquer", "Ausblenden", "Ocultar", "Nascondi"]),
    ];

    private static readonly (HelpBarType Type, HelpBarElementType[] Parts)[] _bars =
    [
        (HelpBarType.DefaultMenu, [Validate, BackCancel]),
        (HelpBarType.DefaultMenuNoBackground, [Validate, BackCancel]),
        (HelpBarType.Map, [MoveCursor, Zoom, LeagueShortcut, Validate, BackCancel]),
        (HelpBarType.MapChampionship, [MoveCursor, Validate, BackCancel]),
        (HelpBarType.HeaderMap, [Validate, BackCancel]),
        (HelpBarType.HeaderDealer, [Validate, BackCancel]),
        (HelpBarType.HeaderDealerCloseUp, [Validate, BackCancel]),
        (HelpBarType.MapNewStuff, [Validate, BackCancel]),
        (HelpBarType.Dealer, [Rotate, Validate, BackCancel]),
        (HelpBarType.DealerCloseUp, [Rotate, InteractZoom, Interact, BackCancel]),
        (HelpBarType.Assistances, [DefaultValues, Validate, BackCancel]),
        (HelpBarType.Rewind, [RewindBackward, RewindForward, ValidateRewind, CancelRewind]),
        (HelpBarType.Mission, [GetAllRewards, Validate, BackCancel]),
        (HelpBarType.MainMenuLocalMultiplayer, [StartMultiplayerRace, Validate, BackCancel]),
        (HelpBarType.MainMenuChooseCarCategory, [Validate, BackCancel]),
        (HelpBarType.MainMenuChooseVehicle, [NextCar, Validate, BackCancel]),
        (HelpBarType.MainMenuChooseArcadeRace, [Validate, BackCancel]),
        (HelpBarType.MainMenuChooseArcadeRaceSettings, [DefaultValues, Validate, BackCancel]),
        (HelpBarType.MainMenuChampionshipPodium, [Validate]),
        (HelpBarType.LeagueMyLeaguePanel, [Leaderboard, SeasonCalendar, Validate, BackCancel]),
        (HelpBarType.LeagueTopPlayersPanel, [PreviousSeason, Validate, BackCancel]),
        (HelpBarType.LeagueEventPanel, [Leaderboard, EventCalendar, ShowRewards, HideRewards, Validate, BackCancel]),
        (HelpBarType.LeagueAllLeaguesPanel, [Validate, BackCancel]),
    ];

    public static GameText[] Texts =>
        _elements
            .Select(static element => new GameText(
                TextOf(element.Type),
                element.Words[0],
                element.Words[1],
                element.Words[2],
                element.Words[3],
                element.Words[4]
            ))
            .ToArray();

    public override void Build(ContentOutput content)
    {
        var bar = UiKit.Root<UIHelpBar>("Help");
        bar._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        bar._contextLess = true;
        bar._settings = content.Data<HelpBarSettings>("HelpBars", Describe);
        UiRect corners = UiKit.Box(bar, "Corners").Fill();
        bar._subMenus =
        [
            AddCorner(corners, HelpBarPos.BottomRight, UiAnchor.BottomRight),
            AddCorner(corners, HelpBarPos.BottomLeft, UiAnchor.BottomLeft),
        ];
        content.Bundle(BundlePaths.HelpBar, bar.SceneObject);
    }

    private static string TextOf(HelpBarElementType element) => $"HELP_{element.ToString().ToUpperInvariant()}";

    private static void Describe(HelpBarSettings settings)
    {
        settings._elements = _elements
            .Select(static element => new HelpBarElement
            {
                _type = element.Type,
                _action = element.Action,
                _localizedText = new LocalizedString(TextOf(element.Type)),
            })
            .ToList();
        settings._helpbars = _bars
            .Select(static bar => new HelpBarDesc
            {
                _type = bar.Type,
                _showBackground = false,
                _parts = [.. bar.Parts.Select(static part => new HelpBarPart { _type = part })],
            })
            .ToList();
    }

    private static UIHelpBarSubMenu AddCorner(UiRect corners, HelpBarPos place, UiAnchor anchor)
    {
        float side = place == HelpBarPos.BottomLeft ? 1f : -1f;
        HorizontalLayout row = UiKit
            .Row(corners, 36f, place == HelpBarPos.BottomLeft ? UiAnchor.MiddleLeft : UiAnchor.MiddleRight)
            .At(anchor, side * UiStyle.Margin, Bottom, 1300f, Height);
        var subMenu = row.SceneObject.AddComponent<UIHelpBarSubMenu>();
        subMenu._helpBarPos = place;
        subMenu._textContainer = row.UiRect;
        subMenu._slide = row.SceneObject.AddComponent<RectTranslatorAdvanced>();
        subMenu._slide._rect = row.UiRect;
        subMenu._slide._totalTime = UiStyle.FadeSeconds;
        subMenu._slide._endRelativePosition = new Vector3(0f, -(Bottom + Height + 10f), 0f);
        subMenu._slide._playCurve = subMenu._slide._playBackCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));

        subMenu._itemTemplate = AddHint(row);
        row.SceneObject.SetActive(false);
        return subMenu;
    }

    private static UIHelpBarItem AddHint(Component row)
    {
        HorizontalLayout hint = UiKit.Row(row, 10f);
        var item = hint.SceneObject.AddComponent<UIHelpBarItem>();
        item._picture = UiKit.PadButton(hint, InputActionType.Submit).Sized(Height, Height).GetComponent<MultiplatformButton>()!;
        // Some screens have a bright background.
        item._text = UiKit.Text(hint, UiStyle.Plain, "").WithShadow();
        item._text.IsAutoSized = false;

        Image place = UiKit.Shape(hint, null, Color.Clear, "Place").Fill(-10f, 0f, -10f).OutsideLayout();
        ButtonClassic button = UiKit.Control<ButtonClassic>(place).OnClick(item.Press);
        // Keys trigger the action directly.
        button.Navigation = new Navigation { Mode = NavigationMode.None };
        button.TargetGraphic = item._text;
        hint.SceneObject.SetActive(false);
        return item;
    }
}
