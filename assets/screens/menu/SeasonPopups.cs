using Support;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.UI;
using Zorvik.Kivo.Elite.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>What players are told when a season has ended or begun.</summary>
internal sealed class SeasonPopups : IScreenTexts
{
    private const float Width = 900f;

    public static GameText[] Texts =>
    [
        new("ELITE_SEASON_OVER", "The season is over", "La saison est terminée", "Die Saison ist zu Ende", "La temporada ha terminado", "La stagione è finita"),
        new("ELITE_SEASON_RESULT", "Elite %%tier%%\nPlace %%rank%% with %%cups%%", "Élite %%tier%%\nPlace %%rank%% avec %%cups%%", "Elite %%tier%%\nPlatz %%rank%% mit %%cups%%",
            "Élite %%tier%%\nPuesto %%rank%% con %%cups%%", "Élite %%tier%%\nPosto %%rank%% con %%cups%%"),
        new("ELITE_COLLECT", "Collect the reward", "Recevoir la prime", "Preis abholen", "Recoger el premio", "Ritira il premio"),
        new("ELITE_REWARD", "Your reward", "Votre prime", "Dein Preis", "Tu premio", "Il tuo premio"),
        new("ELITE_RESET", "In the new season all elite drivers begin close to each other again. Good luck!",
            "Pour la nouvelle saison, tous les pilotes d'élite repartent au coude à coude. Bonne chance !",
            "In der neuen Saison beginnen alle Elite-Fahrer wieder dicht beieinander. Viel Glück!",
            "En la nueva temporada, todos los pilotos de élite empiezan otra vez muy igualados. ¡Suerte!",
            "Nella nuova stagione tutti i piloti d'élite ripartono vicini. Buona fortuna!"),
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

    public static void AddEliteReward(SceneObject level, Component popups)
    {
        var popup = MakePopup<EliteLeagueRewardPopup>(popups, "Elite season", out UiRect window);
        popup._type = PopupType.EliteLeagueReward;
        level.AddComponent<EliteLeaguePopups>()._rewardPopup = popup;

        DialogFrame result = AddDialog(window, "Result", out popup._resultPanel);
        result.Title.Says("ELITE_SEASON_OVER");
        popup._result = Large(result.Content, 120f).Says("ELITE_SEASON_RESULT").Localized();
        AskAbout(result, HelpDeskSection.EliteResult);
        popup._collectButton = result.Answer(popup.OnCollectButton, isMain: true).Says("ELITE_COLLECT");
        result.Cross(popup.Close);

        DialogFrame reward = AddDialog(window, "Reward", out popup._rewardPanel);
        reward.Title.Says("ELITE_REWARD");
        popup._rewards = Large(reward.Content, 90f);
        reward.Answer(popup.OpenResetPanel, isMain: true).Says("GP_CONTINUE");

        DialogFrame reset = AddDialog(window, "Reset", out popup._resetPanel);
        reset.Title.Says("SEASON_TITLE");
        reset.Body.Says("ELITE_RESET");
        reset.Answer(popup.Close, isMain: true).Says("GP_CONTINUE");

        DialogFrame details = AddDialog(window, "Details", out popup._detailsPanel);
        details.Title.Says("LEAGUE_PATH_ELITE");
        popup._detailsTier = UiKit.Text(details.Content, new TypeStyle(UiStyle.Strong, 84f), "", alignment: UiAnchor.MiddleCenter).Sized(height: 110f);
        popup._details = Large(details.Content, 90f);
        details.Answer(popup.Close, isMain: true).Says("GP_CONTINUE");
    }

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

    private static Label Large(Component column, float height) => UiKit.Paragraph(column, UiStyle.Heading, UiStyle.Text).Sized(height: height);
}
