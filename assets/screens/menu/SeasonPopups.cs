using Support;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>What players are told when a season begins.</summary>
internal sealed class SeasonPopups : IScreenTexts
{
    private const float Width = 900f;

    public static GameText[] Texts =>
    [
        new("SEASON_TITLE", "A new season", "Une nouvelle saison", "Eine neue Saison", "Una nueva temporada", "Una nuova stagione"),
        new("SEASON_WELCOME", "Welcome back, %%playerNickname%%!", "Bon retour, %%playerNickname%% !", "Willkommen zurück, %%playerNickname%%!",
            "¡Hola de nuevo, %%playerNickname%%!", "Bentornato, %%playerNickname%%!"),
        new("SEASON_ACADEMY", "The academy has built new cars for this season. They are yours to drive at once.",
            "L'académie a construit de nouvelles voitures pour cette saison. Vous pouvez les conduire tout de suite.",
            "Die Fahrschule hat für diese Saison neue Autos gebaut. Du kannst sie sofort fahren.",
            "La escuela ha construido coches nuevos para esta temporada. Ya puedes conducirlos.",
            "La scuola ha costruito auto nuove per questa stagione. Puoi guidarle subito."),
        new("SEASON_OFFICIAL", "You own a team's car: its successor of this season now stands in your garage.",
            "Vous possédez la voiture d'une équipe : celle de cette saison est maintenant dans votre garage.",
            "Dir gehört das Auto eines Teams: Sein Nachfolger steht jetzt in deiner Garage.",
            "Tienes el coche de un equipo: su sucesor de esta temporada ya está en tu garaje.",
            "Possiedi l'auto di una squadra: quella di questa stagione è ora nel tuo garage."),
        new("SEASON_QUESTIONS", "Questions?", "Des questions ?", "Fragen?", "¿Preguntas?", "Domande?"),
        new("SEASON_COLLECT", "Take them", "Les recevoir", "Annehmen", "Recibirlos", "Ricevile"),
    ];

    /// <summary>Whoever shows it makes one for each season: it goes with its last step.</summary>
    public static NewSeasonCarConversionPopupWidget MakeCarConversion(Component popups)
    {
        var popup = MakePopup<NewSeasonCarConversionPopupWidget>(popups, "New season", out UiRect window);
        (popup._genericCarCollectionUI, popup._genericConversionHeader) = AddConversion("Academy", "SEASON_ACADEMY", popup.OnCollectGenericCarsClicked);
        (popup._officialCarCollectionUI, popup._carOwnerConversionHeader) = AddConversion("Official cars", "SEASON_OFFICIAL", popup.OnCollectOfficialCarsClicked);
        DialogFrame end = AddDialog(window, "End", out popup._closeButton);
        end.Title.Says("SEASON_TITLE");
        AskAbout(end, HelpDeskSection.SeasonTransition);
        end.Answer(popup.OnClosePopupClicked, isMain: true).Says("GP_CONTINUE");
        return popup;

        (SceneObject, LocalizedRichText) AddConversion(string name, string text, Action collect)
        {
            DialogFrame dialog = AddDialog(window, name, out SceneObject step);
            dialog.Title.Says("SEASON_TITLE");
            dialog.Body.Says(text);
            LocalizedRichText welcome = UiKit.Text(dialog.Content, UiStyle.Action, "", UiStyle.Gold).Sized(height: 50f).Says("SEASON_WELCOME").Localized();
            dialog.Answer(collect, isMain: true).Says("SEASON_COLLECT");
            return (step, welcome);
        }
    }

    private static T MakePopup<T>(Component popups, string name, out UiRect window) where T : PopupWidget, new()
    {
        UiRect root = UiKit.Box(popups, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        T popup = root.SceneObject.AddComponent<T>();
        window = UiKit.Box(root, "Window").Fill();
        (popup._modalPanel = window.SceneObject).SetActive(false);
        return popup;
    }

    private static DialogFrame AddDialog(UiRect window, string name, out SceneObject step)
    {
        UiRect place = UiKit.Box(window, name).Fill();
        (step = place.SceneObject).SetActive(false);
        return new DialogFrame(place, Width);
    }

    /// <summary>Leads to what the help pages say about it.</summary>
    private static void AskAbout(DialogFrame dialog, HelpDeskSection section) =>
        dialog.Answer().Says("SEASON_QUESTIONS").SceneObject.AddComponent<OpenSupportSectionButton>()._section = section;
}
