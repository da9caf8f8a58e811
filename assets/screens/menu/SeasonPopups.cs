using Support;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Common.UI;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.UI;

namespace Zorvik.Assets.Screens;

/// <summary>The popup about a new season and its shop offer. It opens from the card for special offers in the main menu.</summary>
internal sealed class SeasonPopups : IScreenTexts
{
    private const float Width = 900f;

    public static GameText[] Texts =>
        [
            new("SEASON_TITLE", "A new season", "Une nouvelle saison", "Eine neue Saison", "Una nueva temporada", "Una nuova stagione"),
            new(
                "SEASON_WELCOME",
                "%%playerNickname%%, this is for you!",
                "%%playerNickname%%, ceci est pour vous !",
                "%%playerNickname%%, das ist für dich!",
                "¡%%playerNickname%%, esto es para ti!",
                "%%playerNickname%%, questo è per te!"
            ),
            new(
                "SEASON_ACADEMY",
                "You keep your cars, parts and points from season to season.",
                "D'une saison à l'autre, vous gardez toutes vos voitures, vos pièces et vos points.",
                "Deine Autos, Teile und Punkte bleiben dir von Saison zu Saison.",
                "Tus coches, piezas y puntos son tuyos temporada tras temporada.",
                "Le tue auto, i pezzi e i punti restano tuoi di stagione in stagione."
            ),
            new(
                "SEASON_OFFICIAL",
                "You own a team car. You can race it this season, too.",
                "Vous possédez la voiture d'une écurie. Elle peut aussi courir cette saison.",
                "Dir gehört das Auto eines Teams. Es darf auch in dieser Saison starten.",
                "Tienes el coche de un equipo. También puede correr esta temporada.",
                "Possiedi l'auto di una scuderia. Può correre anche in questa stagione."
            ),
            new(
                "SEASON_OFFER",
                "For one day, the shop has a starter pack at a fifth of its value. It comes with a helmet from last season.",
                "Pendant un jour, la boutique propose un pack de départ au cinquième de sa valeur, avec un casque de la saison passée.",
                "Einen Tag lang hat der Shop ein Startpaket, für ein Fünftel seines Werts. Ein Helm der letzten Saison ist dabei.",
                "Durante un día, la tienda tiene un paquete para empezar, por una quinta parte de su valor, con un casco de la temporada pasada.",
                "Per un giorno il negozio ha un pacchetto per iniziare, a un quinto del suo valore, con un casco della stagione scorsa."
            ),
            new(
                "SEASON_HELMET",
                "A helmet from last season is waiting in the shop until you choose it.",
                "Un casque de la saison passée vous attend dans la boutique : à vous de le choisir.",
                "Im Shop wartet ein Helm der letzten Saison, bis du ihn aussuchst.",
                "En la tienda te espera un casco de la temporada pasada: elígelo.",
                "Nel negozio ti aspetta un casco della stagione scorsa: sceglilo."
            ),
            new("SEASON_QUESTIONS", "Questions?", "Des questions ?", "Fragen?", "¿Preguntas?", "Domande?"),
        ];

    /// <summary>Creates the popup's template. Each time the popup opens, it is a new copy of this template.</summary>
    public static NewSeasonCarConversionPopupWidget MakeCarConversion(Component popups)
    {
        var popup = MakePopup<NewSeasonCarConversionPopupWidget>(popups, "New season", out UiRect window);
        (popup._genericCarCollectionUI, popup._genericConversionHeader) = AddConversion(
            "Academy",
            "SEASON_ACADEMY",
            popup.OnCollectGenericCarsClicked
        );
        (popup._officialCarCollectionUI, popup._carOwnerConversionHeader) = AddConversion(
            "Official cars",
            "SEASON_OFFICIAL",
            popup.OnCollectOfficialCarsClicked
        );
        DialogFrame end = AddDialog(window, "End", out popup._closeButton);
        end.Title.WithText("CASHSHOP_NEWSEASON");
        AddOffer(end);
        AddHelpAnswer(end, HelpDeskSection.SeasonTransition);
        end.AddAnswer(popup.OnClosePopupClicked, isMain: true).WithText("GP_CONTINUE");
        return popup;

        (SceneObject, LocalizedRichText) AddConversion(string name, string text, Action collect)
        {
            DialogFrame dialog = AddDialog(window, name, out SceneObject step);
            dialog.Title.WithText("CASHSHOP_NEWSEASON");
            dialog.Body.WithText(text);
            LocalizedRichText welcome = UiKit
                .Text(dialog.Content, UiStyle.Action, "", UiStyle.Gold)
                .Sized(height: 50f)
                .WithText("SEASON_WELCOME")
                .Localized();
            AddOffer(dialog);
            dialog.AddAnswer(collect, isMain: true).WithText("GP_CONTINUE");
            return (step, welcome);
        }

        void AddOffer(DialogFrame dialog)
        {
            Label offer = UiKit.Paragraph(dialog.Content, UiStyle.Plain, UiStyle.Gold).WithText("SEASON_OFFER");
            popup._offers = [.. popup._offers, offer.Localized()];
            offer.SceneObject.SetActive(false);
        }
    }

    private static T MakePopup<T>(Component popups, string name, out UiRect window)
        where T : PopupWidget, new()
    {
        UiRect root = UiKit.Box(popups, name).Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        T popup = root.SceneObject.AddComponent<T>();
        window = UiKit.Box(root, "Window").Fill();
        popup._modalPanel = window.SceneObject;
        popup._modalPanel.SetActive(false);
        return popup;
    }

    private static DialogFrame AddDialog(UiRect window, string name, out SceneObject step)
    {
        UiRect place = UiKit.Box(window, name).Fill();
        step = place.SceneObject;
        step.SetActive(false);
        return new DialogFrame(place, Width);
    }

    /// <summary>Adds a button that opens a section of the help pages.</summary>
    private static void AddHelpAnswer(DialogFrame dialog, HelpDeskSection section) =>
        dialog.AddAnswer().WithText("SEASON_QUESTIONS").SceneObject.AddComponent<OpenSupportSectionButton>()._section = section;
}
