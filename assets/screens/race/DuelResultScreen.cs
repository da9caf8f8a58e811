using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Race.UI;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The screens after a duel: the rewards, followed by both drivers' results.</summary>
internal sealed partial class DuelResultScreen : IScreenTexts
{
    private const float Left = 96f;
    private const float Width = 900f;
    private const float ButtonsUp = 64f;

    public static GameText[] Texts =>
        [
            new("DUEL_END_WON", "Duel won", "Duel gagné", "Duell gewonnen", "Duelo ganado", "Duello vinto"),
            new("DUEL_END_LOST", "Duel lost", "Duel perdu", "Duell verloren", "Duelo perdido", "Duello perso"),
            new("DUEL_END_NO_WINNER", "No winner", "Pas de vainqueur", "Kein Sieger", "Sin ganador", "Nessun vincitore"),
            new("DUEL_END_WELL_DONE", "Keep at it", "Accrochez-vous", "Dranbleiben", "No te rindas", "Non mollare"),
            new(
                "DUEL_END_LOST_WHEEL",
                "You lost a wheel.",
                "Vous avez perdu une roue.",
                "Du hast ein Rad verloren.",
                "Has perdido una rueda.",
                "Hai perso una ruota."
            ),
            new(
                "DUEL_END_TIME_OUT",
                "You ran out of time after the winner finished.",
                "Le temps après l'arrivée du vainqueur est écoulé.",
                "Die Zeit nach der Zieldurchfahrt des Siegers ist um.",
                "Se acabó el tiempo tras la llegada del ganador.",
                "Il tempo dopo l'arrivo del vincitore è scaduto."
            ),
            new(
                "DUEL_END_HAS_WON",
                "%%playerNickname%% has won.",
                "%%playerNickname%% a gagné.",
                "%%playerNickname%% hat gewonnen.",
                "Ha ganado %%playerNickname%%.",
                "Ha vinto %%playerNickname%%."
            ),
            new(
                "DUEL_END_LASTED_LONGER",
                "%%playerNickname%% lasted longer.",
                "%%playerNickname%% a tenu plus longtemps.",
                "%%playerNickname%% hielt länger durch.",
                "%%playerNickname%% aguantó más.",
                "%%playerNickname%% ha resistito di più."
            ),
            new(
                "DUEL_END_NEW_BEST",
                "New personal best",
                "Nouveau record personnel",
                "Neue persönliche Bestzeit",
                "Nuevo récord personal",
                "Nuovo record personale"
            ),
            new("DUEL_END_CUPS", "Cups", "Coupes", "Pokale", "Copas", "Coppe"),
            new("DUEL_END_TICKETS", "Kivo tickets", "Tickets Kivo", "Kivo-Tickets", "Tickets Kivo", "Ticket Kivo"),
            new(
                "DUEL_END_BOX",
                "Box of parts",
                "Une caisse de pièces",
                "Eine Kiste mit Teilen",
                "Una caja de piezas",
                "Una cassa di pezzi"
            ),
            new(
                "DUEL_END_NO_BOX",
                "No box of parts this time",
                "Pas de caisse de pièces cette fois",
                "Diesmal keine Kiste mit Teilen",
                "Esta vez no hay caja de piezas",
                "Stavolta niente cassa di pezzi"
            ),
            new(
                "DUEL_END_WAITING",
                "Waiting for the result…",
                "En attente du résultat…",
                "Das Ergebnis kommt gleich …",
                "Esperando el resultado…",
                "In attesa del risultato…"
            ),
            new("DUEL_END_RACING", "Still racing", "En course", "Noch im Rennen", "En carrera", "Ancora in gara"),
            new("DUEL_END_OUT", "Out", "Abandon", "Aus", "Fuera", "Fuori"),
            new("DUEL_END_TIMES", "Times", "Temps", "Zeiten", "Tiempos", "Tempi"),
            new("DUEL_END_CARS", "Cars", "Voitures", "Autos", "Coches", "Auto"),
            new("DUEL_END_WINNER", "Winner", "Vainqueur", "Sieger", "Ganador", "Vincitore"),
            new(
                "DUEL_END_LEAGUE",
                "League %%leagueTier%%",
                "Ligue %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Lega %%leagueTier%%"
            ),
            new(
                "DUEL_END_ELITE_LEAGUE",
                "Elite league %%leagueTier%%",
                "Ligue élite %%leagueTier%%",
                "Elite-Liga %%leagueTier%%",
                "Liga élite %%leagueTier%%",
                "Lega élite %%leagueTier%%"
            ),
            new(
                "DUEL_END_LEVEL",
                "Level %%playerLevel%%",
                "Niveau %%playerLevel%%",
                "Level %%playerLevel%%",
                "Nivel %%playerLevel%%",
                "Livello %%playerLevel%%"
            ),
            new("DUEL_END_FAIR", "Clean driving", "Conduite propre", "Sauber gefahren", "Conducción limpia", "Guida pulita"),
            new("DUEL_END_ROUGH", "Some contact", "Quelques contacts", "Einige Rempler", "Algunos contactos", "Qualche contatto"),
            new("DUEL_END_UNFAIR", "Rough driving", "Conduite brutale", "Rücksichtslos gefahren", "Conducción brusca", "Guida scorretta"),
            new("DUEL_REPORT", "Report rival", "Signaler le rival", "Gegner melden", "Denunciar al rival", "Segnala il rivale"),
            new(
                "DUEL_REPORT_PUSHED",
                "Pushed me off the track",
                "M'a poussé hors de la piste",
                "Hat mich abgedrängt",
                "Me sacó de la pista",
                "Mi ha spinto fuori pista"
            ),
            new("DUEL_REPORT_RAMMED", "Rammed me", "M'a percuté", "Hat mich gerammt", "Me embistió", "Mi ha speronato"),
            new(
                "DUEL_REPORT_CUT",
                "Kept cutting corners",
                "Coupait sans cesse les virages",
                "Hat ständig abgekürzt",
                "Recortaba curvas sin parar",
                "Tagliava sempre le curve"
            ),
            new(
                "DUEL_REPORT_NAME",
                "Offensive name",
                "Porte un nom offensant",
                "Hat einen beleidigenden Namen",
                "Tiene un nombre ofensivo",
                "Ha un nome offensivo"
            ),
            new("DUEL_REPORT_SEND", "Send", "Envoyer", "Senden", "Enviar", "Invia"),
            new("DUEL_REPORT_CANCEL", "Cancel", "Annuler", "Abbrechen", "Cancelar", "Annulla"),
            new(
                "DUEL_REPORT_SENT",
                "Thanks. We'll look into it.",
                "Merci. Nous allons vérifier.",
                "Danke. Wir sehen uns das an.",
                "Gracias. Lo revisaremos.",
                "Grazie. Verificheremo."
            ),
            new("DUEL_REPORT_CLOSE", "Close", "Fermer", "Schließen", "Cerrar", "Chiudi"),
        ];

    /// <summary>Creates an inactive template that races clone.</summary>
    public static SceneObject Make(SceneObject holder)
    {
        Canvas screen = UiKit.Screen("DuelEnd", order: 1);
        screen.Transform.SetParent(holder.Transform, keepWorldPlace: false);
        var display = screen.SceneObject.AddComponent<KivoRaceModeUI>();
        var panel = UiKit.Box(screen, "Panel").Fill().SceneObject.AddComponent<DuelEndRacePanel>();
        display._endRacePanel = panel;
        AddWaiting(panel, display);
        DuelEndRaceResultsPanel results = AddResults(panel, display);
        AddRewards(panel, results);
        return screen.SceneObject;
    }

    /// <summary>
    /// Adds the page that is shown until the rival has finished and the backend has responded. The exit button isn't preselected, and isn't in the
    /// same place as the button of the results, so that players don't leave by accident.
    /// </summary>
    private static void AddWaiting(DuelEndRacePanel panel, KivoRaceModeUI display)
    {
        const float up = ButtonsUp + 100f;
        const float width = 640f;
        UiRect waiting = UiKit.Box(panel, "Waiting").Fill();
        panel._waitingPanel = waiting.SceneObject;
        Image sign = UiKit
            .Panel(waiting, UiStyle.Ink.WithAlpha(0.88f), UiStyle.Slant, name: "Sign")
            .At(UiAnchor.BottomLeft, Left, up, width, UiStyle.ButtonHeight);
        UiKit.Spinner(UiKit.Box(sign, "Icon").At(UiAnchor.MiddleLeft, 28f, 0f, 44f, 44f)).Fill();
        UiKit.Fit(UiKit.Text(sign, UiStyle.Action, "")).Fill(96f, right: 28f).WithText("DUEL_END_WAITING").FadesInAndOut();
        sign.SceneObject.AddComponent<FocusKeeper>()._main = sign.SceneObject.AddComponent<Selectable>();
        panel._exitButton = UiKit
            .Button(waiting, "")
            .At(UiAnchor.BottomLeft, Left + width + UiStyle.Gap, up, 400f, UiStyle.ButtonHeight)
            .WithText("PAUSE_MAIN_MENU")
            .OnClick(display.OnQuitButtonPressed)
            .PressedByBackKey()
            .SceneObject;
        panel._exitButton.SetActive(false);
        waiting.SceneObject.SetActive(false);
    }

    private static UiRect Side(Component screen, string name)
    {
        UiRect root = UiKit.Box(screen, name).Fill();
        ResultScreen.ShadeSide(root, 1200f);
        root.SceneObject.SetActive(false);
        return root;
    }

    /// <summary>Adds a button that is selected as soon as it is shown.</summary>
    private static ButtonClassic MainButton(Component parent, string text)
    {
        ButtonClassic button = UiKit
            .Button(parent, "", isMain: true)
            .At(UiAnchor.BottomLeft, Left, ButtonsUp, 400f, UiStyle.ButtonHeight)
            .WithText(text);
        button.SceneObject.AddComponent<FocusKeeper>()._main = button;
        return button;
    }

    private static Label Digits(Component parent, float size, Color? color = null, UiAnchor alignment = UiAnchor.MiddleLeft) =>
        UiKit.Text(parent, new TypeStyle(UiStyle.Digits, size), "", color, alignment);
}
