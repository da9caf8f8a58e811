using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.UI;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Social;

/// <summary>Two saved games side by side, and the player's choice between them.</summary>
internal sealed class SharingMenu : ContentPiece, IScreenTexts
{
    private const float Width = 1480f, Height = 1024f, CardHeight = 580f, CardWidth = (Width - 2f * 56f - UiStyle.Gap) * 0.5f, PictureSize = 110f;

    public static GameText[] Texts =>
    [
        new("SHARINGACCOUNT_TITLE", "Two saved games", "Deux parties", "Zwei Spielstände", "Dos partidas", "Due partite"),
        new("SHARINGACCOUNT_DESCRIPTION", "Your %%socialNetwork%% membership belongs to another saved game already. With which one do you go on?",
            "Votre adhésion au %%socialNetwork%% appartient déjà à une autre partie. Avec laquelle continuez-vous ?",
            "Deine Mitgliedschaft im %%socialNetwork%% gehört schon zu einem anderen Spielstand. Mit welchem spielst du weiter?",
            "Tu carné del %%socialNetwork%% ya pertenece a otra partida. ¿Con cuál sigues?",
            "La tua tessera del %%socialNetwork%% appartiene già a un'altra partita. Con quale continui?"),
        new("SHARINGACCOUNT_HERE", "On this machine", "Sur cette machine", "Auf diesem Rechner", "En esta máquina", "Su questa macchina"),
        new("SHARINGACCOUNT_THERE", "Of your membership", "De votre adhésion", "Deiner Mitgliedschaft", "De tu carné", "Della tua tessera"),
        new("SHARINGACCOUNT_CUPS", "Cups", "Coupes", "Pokale", "Copas", "Coppe"),
        new("SHARINGACCOUNT_TICKETS", "Tickets", "Tickets", "Tickets", "Tickets", "Ticket"),
        new("SHARINGACCOUNT_KEEP", "Keep this one", "Garder celle-ci", "Diesen behalten", "Conservar esta", "Tieni questa"),
        new("SHARINGACCOUNT_IMPORT", "Go on with this one", "Continuer avec celle-ci", "Mit diesem weiter", "Seguir con esta", "Continua con questa"),
        new("SHARINGACCOUNT_NEITHER", "Connect nothing", "Ne rien connecter", "Nichts verbinden", "No conectar", "Non collegare"),
        new("SHARINGACCOUNT_WHAT", "What does that mean?", "Qu'est-ce que cela signifie ?", "Was heißt das?", "¿Qué significa esto?", "Che cosa significa?"),
        new("SHARINGACCOUNT_EXPLANATION",
            "If you keep the save of this machine, your membership goes over to it. If you go on with the other one, this machine forgets its own save for good. If you connect nothing, all stays as it is.",
            "Si vous gardez la partie de cette machine, votre adhésion passe à elle. Si vous continuez avec l'autre, cette machine oublie définitivement la sienne. Si vous ne connectez rien, rien ne change.",
            "Behältst du den Spielstand dieses Rechners, geht deine Mitgliedschaft auf ihn über. Spielst du mit dem anderen weiter, vergisst dieser Rechner den seinen für immer. Verbindest du nichts, bleibt alles, wie es ist.",
            "Si conservas la partida de esta máquina, tu carné pasa a ella. Si sigues con la otra, esta máquina olvida la suya para siempre. Si no conectas nada, todo sigue igual.",
            "Se tieni la partita di questa macchina, la tessera passa a lei. Se continui con l'altra, questa macchina dimentica la sua per sempre. Se non colleghi nulla, tutto resta com'è."),
        new("SHARINGACCOUNT_KEEPLOCALSAVE", "Your %%socialNetwork%% membership will belong to the save on this machine. The other save no longer has it.",
            "Votre adhésion au %%socialNetwork%% appartiendra à la partie de cette machine. L'autre partie la perd.",
            "Deine Mitgliedschaft im %%socialNetwork%% gehört dann zum Spielstand auf diesem Rechner. Der andere verliert sie.",
            "Tu carné del %%socialNetwork%% pertenecerá a la partida de esta máquina. La otra lo pierde.",
            "La tua tessera del %%socialNetwork%% apparterrà alla partita di questa macchina. L'altra la perde."),
        new("SHARINGACCOUNT_IMPORTCLOUDSAVE", "This machine goes on with the other save. The one that it has now is lost for good: nothing leads back to it.",
            "Cette machine continue avec l'autre partie. Celle qu'elle a maintenant est perdue à jamais : rien n'y ramène.",
            "Dieser Rechner spielt mit dem anderen Spielstand weiter. Der jetzige ist für immer verloren: Nichts führt zu ihm zurück.",
            "Esta máquina sigue con la otra partida. La que tiene ahora se pierde para siempre: nada lleva de vuelta a ella.",
            "Questa macchina continua con l'altra partita. Quella attuale è persa per sempre: nulla riporta indietro."),
        new("SHARINGACCOUNT_DONTCONNECT", "You stay out of the %%socialNetwork%%, and both saves stay as they are.",
            "Vous restez en dehors du %%socialNetwork%%, et les deux parties restent telles quelles.",
            "Du bleibst außerhalb des %%socialNetwork%%, und beide Spielstände bleiben, wie sie sind.",
            "Te quedas fuera del %%socialNetwork%% y ambas partidas siguen como están.", "Resti fuori dal %%socialNetwork%% ed entrambe le partite restano come sono."),
    ];

    public static IEnumerable<MessageBoardDialog> Questions =>
    [
        .. new[] { "SHARINGACCOUNT_KEEPLOCALSAVE", "SHARINGACCOUNT_IMPORTCLOUDSAVE" }.Select(static choice => Dialogs.Ask(choice, "COMMON_CONFIRM", "SHARINGACCOUNT_TITLE")),
        Dialogs.Make("SHARINGACCOUNT_DONTCONNECT", "SHARINGACCOUNT_DONTCONNECT", [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")], "SHARINGACCOUNT_TITLE"),
    ];

    public override void Build(ContentOutput content) => content.Bundle(SharingAccountManager.MenuPath, Make().SceneObject);

    public static SharingAccountMenu Make()
    {
        var menu = UiKit.Root<SharingAccountMenu>("Two saves");
        (menu._defaultBehaviourOnEnable, menu._fadeDuration) = (MenuEnableBehaviour.Hide, UiStyle.FadeSeconds);
        UiRect place = UiKit.Box(menu, "Choice").Fill();
        UiRect choices = UiKit.Box(place, "Choices").Fill();
        menu._choices = choices.SceneObject.AddComponent<CanvasGroup>();
        var window = new WindowFrame(choices, "SHARINGACCOUNT_TITLE", width: Width, height: Height);
        menu._menuDescription = window.Content.Body("SHARINGACCOUNT_DESCRIPTION").Sized(height: 88f).Localized();
        HorizontalLayout cards = UiKit.Row(window.Content).Sized(height: CardHeight);
        menu._localSaveSummarize = AddSave(cards, "SHARINGACCOUNT_HERE", "SHARINGACCOUNT_KEEP", menu.OnLocalSaveButtonPressed, out ButtonClassic keep);
        menu._distantSaveSummarize = AddSave(cards, "SHARINGACCOUNT_THERE", "SHARINGACCOUNT_IMPORT", menu.OnCloudSaveButtonPressed, out _);
        menu._defaultSelectable = keep.SceneObject;
        menu._informationsButton = window.Answer(menu.OnInformationsButtonPressed).Sized(400f, UiStyle.ButtonHeight).Says("SHARINGACCOUNT_WHAT");
        window.Answer(menu.OnDontConnectButtonPressed).Says("SHARINGACCOUNT_NEITHER");

        UiRect explanation = UiKit.Box(place, "Explanation").Fill();
        var dialog = new DialogFrame(explanation);
        dialog.Title.Says("SHARINGACCOUNT_WHAT");
        dialog.Body.Says("SHARINGACCOUNT_EXPLANATION");
        menu._informationsOkButton = dialog.Answer(menu.OnInformationsOkButtonPressed, isMain: true).Says("COMMON_CONFIRM");
        (menu._informationsPanel = explanation.SceneObject).SetActive(false);
        return menu;
    }

    private static KivoSavePanelThumbnail AddSave(HorizontalLayout cards, string title, string choice, Action chosen, out ButtonClassic button)
    {
        VerticalLayout card = cards.Card(title).Sized(CardWidth, CardHeight);
        var save = card.SceneObject.AddComponent<KivoSavePanelThumbnail>();
        HorizontalLayout player = UiKit.Row(card, 20f).Sized(height: PictureSize);
        save._saveHelmet = player.Picture(PictureSize, PictureSize);
        VerticalLayout names = UiKit.Column(player, 4f).Sized(200f, PictureSize, flexible: 1f);
        save._savePlayerName = UiKit.Fit(UiKit.Text(names, UiStyle.Heading, "")).Sized(height: 60f);
        HorizontalLayout signs = UiKit.Row(names, 16f).Sized(height: 44f);
        save._saveFlag = signs.Flag();
        save._savePlayerShortName = UiKit.Text(signs, UiStyle.Action, "").Sized(90f, 44f);
        save._savePlayerNumber = UiKit.Text(signs, UiStyle.Action, "").Sized(70f, 44f);
        save._saveLeagueNumber = card.Fact("PROFILE_LEAGUE");
        save._saveXPLevel = card.Fact("PROFILE_LEVEL");
        save._saveCupPoints = card.Fact("SHARINGACCOUNT_CUPS");
        save._saveKivoCreditsCount = card.Fact("SHARINGACCOUNT_TICKETS");
        button = UiKit.Button(UiKit.Row(card, alignment: UiAnchor.MiddleRight).Sized(height: UiStyle.ButtonHeight), "").Sized(CardWidth - 60f, UiStyle.ButtonHeight)
            .Calls(chosen).Says(choice);
        return save;
    }
}
