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
    private const float Width = 1480f;
    private const float Height = 1024f;
    private const float CardHeight = 580f;
    private const float CardWidth = (Width - 2f * 56f - UiStyle.Gap) * 0.5f;
    private const float PictureSize = 110f;

    public static GameText[] Texts =>
        [
            new("SHARINGACCOUNT_TITLE", "Two saved games", "Deux parties", "Zwei Spielstände", "Dos partidas", "Due partite"),
            new(
                "SHARINGACCOUNT_DESCRIPTION",
                "Your %%socialNetwork%% membership is already linked to another saved game. Which one do you want to use?",
                "Votre adhésion au %%socialNetwork%% est déjà liée à une autre partie. Laquelle voulez-vous utiliser ?",
                "Deine Mitgliedschaft im %%socialNetwork%% gehört schon zu einem anderen Spielstand. Mit welchem möchtest du spielen?",
                "Tu cuenta del %%socialNetwork%% ya está vinculada a otra partida. ¿Cuál quieres usar?",
                "Il tuo account del %%socialNetwork%% è già collegato a un'altra partita. Quale vuoi usare?"
            ),
            new(
                "SHARINGACCOUNT_HERE",
                "On this computer",
                "Sur cet ordinateur",
                "Auf diesem Rechner",
                "En este ordenador",
                "Su questo computer"
            ),
            new("SHARINGACCOUNT_THERE", "In the club", "Au club", "Im Club", "En el club", "Nel club"),
            new("SHARINGACCOUNT_CUPS", "Cups", "Coupes", "Pokale", "Copas", "Coppe"),
            new("SHARINGACCOUNT_TICKETS", "Tickets", "Tickets", "Tickets", "Tickets", "Ticket"),
            new("SHARINGACCOUNT_KEEP", "Keep this one", "Garder celle-ci", "Diesen behalten", "Conservar esta", "Tieni questa"),
            new("SHARINGACCOUNT_IMPORT", "Use this one", "Utiliser celle-ci", "Diesen verwenden", "Usar esta", "Usa questa"),
            new("SHARINGACCOUNT_NEITHER", "Don't link", "Ne pas lier", "Nicht verknüpfen", "No vincular", "Non collegare"),
            new(
                "SHARINGACCOUNT_WHAT",
                "What does this mean?",
                "Qu'est-ce que cela signifie ?",
                "Was heißt das?",
                "¿Qué significa esto?",
                "Che cosa significa?"
            ),
            new(
                "SHARINGACCOUNT_EXPLANATION",
                "Keep the save on this computer, and your membership will be linked to it. Use the other one, and the save on this computer is lost for good. Don't link, and nothing changes.",
                "Si vous gardez la partie de cet ordinateur, votre adhésion y sera liée. Si vous utilisez l'autre, celle de cet ordinateur est perdue pour de bon. Si vous ne liez rien, rien ne change.",
                "Behältst du den Spielstand dieses Rechners, wird deine Mitgliedschaft mit ihm verknüpft. Verwendest du den anderen, ist der Spielstand dieses Rechners für immer verloren. Verknüpfst du nichts, bleibt alles, wie es ist.",
                "Si conservas la partida de este ordenador, tu cuenta del club se vincula a ella. Si usas la otra, la de este ordenador se pierde para siempre. Si no vinculas nada, todo sigue igual.",
                "Se tieni la partita di questo computer, il tuo account del club viene collegato a questa. Se usi l'altra, quella di questo computer è persa per sempre. Se non colleghi nulla, tutto resta com'è."
            ),
            new(
                "SHARINGACCOUNT_KEEPLOCALSAVE",
                "Your %%socialNetwork%% membership will be linked to the save on this computer, and no longer to the other one.",
                "Votre adhésion au %%socialNetwork%% sera liée à la partie de cet ordinateur, et non plus à l'autre.",
                "Deine Mitgliedschaft im %%socialNetwork%% gehört dann zum Spielstand auf diesem Rechner. Der andere verliert sie.",
                "Tu cuenta del %%socialNetwork%% se vinculará a la partida de este ordenador, y ya no a la otra.",
                "Il tuo account del %%socialNetwork%% sarà collegato alla partita di questo computer, e non più all'altra."
            ),
            new(
                "SHARINGACCOUNT_IMPORTCLOUDSAVE",
                "This computer switches to the other save. Its current one is lost for good and can't be recovered.",
                "Cet ordinateur passe à l'autre partie. L'actuelle est définitivement perdue et ne pourra pas être récupérée.",
                "Dieser Rechner spielt mit dem anderen Spielstand weiter. Der jetzige ist für immer verloren und nicht wiederherstellbar.",
                "Este ordenador pasa a la otra partida. La actual se pierde para siempre y no se puede recuperar.",
                "Questo computer passa all'altra partita. Quella attuale è persa per sempre e non si può recuperare."
            ),
            new(
                "SHARINGACCOUNT_DONTCONNECT",
                "You don't join the %%socialNetwork%%, and both saves stay as they are.",
                "Vous ne rejoignez pas le %%socialNetwork%%, et les deux parties restent telles quelles.",
                "Du trittst dem %%socialNetwork%% nicht bei, und beide Spielstände bleiben, wie sie sind.",
                "No te unes al %%socialNetwork%% y ambas partidas siguen como están.",
                "Non entri nel %%socialNetwork%% ed entrambe le partite restano come sono."
            ),
        ];

    public static IEnumerable<MessageBoardDialog> Questions =>
        [
            .. new[] { "SHARINGACCOUNT_KEEPLOCALSAVE", "SHARINGACCOUNT_IMPORTCLOUDSAVE" }.Select(static choice =>
                Dialogs.MakeConfirmation(choice, "COMMON_CONFIRM", "SHARINGACCOUNT_TITLE")
            ),
            Dialogs.Make(
                "SHARINGACCOUNT_DONTCONNECT",
                "SHARINGACCOUNT_DONTCONNECT",
                [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")],
                "SHARINGACCOUNT_TITLE"
            ),
        ];

    public override void Build(ContentOutput content) => content.Bundle(SharingAccountManager.MenuPath, Make().SceneObject);

    public static SharingAccountMenu Make()
    {
        var menu = UiKit.Root<SharingAccountMenu>("Two saves");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Hide;
        menu._fadeDuration = UiStyle.FadeSeconds;
        UiRect place = UiKit.Box(menu, "Choice").Fill();
        UiRect choices = UiKit.Box(place, "Choices").Fill();
        menu._choices = choices.SceneObject.AddComponent<CanvasGroup>();
        var window = new WindowFrame(choices, "SHARINGACCOUNT_TITLE", width: Width, height: Height);
        menu._menuDescription = window.Content.Body("SHARINGACCOUNT_DESCRIPTION").Sized(height: 88f).Localized();
        HorizontalLayout cards = UiKit.Row(window.Content).Sized(height: CardHeight);
        menu._localSaveSummarize = AddSave(
            cards,
            "SHARINGACCOUNT_HERE",
            "SHARINGACCOUNT_KEEP",
            menu.OnLocalSaveButtonPressed,
            out ButtonClassic keep
        );
        menu._distantSaveSummarize = AddSave(cards, "SHARINGACCOUNT_THERE", "SHARINGACCOUNT_IMPORT", menu.OnCloudSaveButtonPressed, out _);
        menu._defaultSelectable = keep.SceneObject;
        menu._informationsButton = window
            .AddAnswer(menu.OnInformationsButtonPressed)
            .Sized(400f, UiStyle.ButtonHeight)
            .WithText("SHARINGACCOUNT_WHAT");
        window.AddAnswer(menu.OnDontConnectButtonPressed).WithText("SHARINGACCOUNT_NEITHER");

        UiRect explanation = UiKit.Box(place, "Explanation").Fill();
        var dialog = new DialogFrame(explanation);
        dialog.Title.WithText("SHARINGACCOUNT_WHAT");
        dialog.Body.WithText("SHARINGACCOUNT_EXPLANATION");
        menu._informationsOkButton = dialog.AddAnswer(menu.OnInformationsOkButtonPressed, isMain: true).WithText("COMMON_CONFIRM");
        menu._informationsPanel = explanation.SceneObject;
        menu._informationsPanel.SetActive(false);
        return menu;
    }

    private static KivoSavePanelThumbnail AddSave(
        HorizontalLayout cards,
        string title,
        string choice,
        Action chosen,
        out ButtonClassic button
    )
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
        button = UiKit
            .Button(UiKit.Row(card, alignment: UiAnchor.MiddleRight).Sized(height: UiStyle.ButtonHeight), "")
            .Sized(CardWidth - 60f, UiStyle.ButtonHeight)
            .OnClick(chosen)
            .WithText(choice);
        return save;
    }
}
