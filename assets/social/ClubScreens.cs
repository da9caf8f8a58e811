using MessageBoard;
using Social;
using SocialGameplay;
using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Network;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.Social;

/// <summary>The managers of social accounts, and the window for joining a host's club.</summary>
internal sealed class ClubScreens : IStartManagers, IScreenTexts
{
    public static int Order => -20;

    public static GameText[] Texts =>
        [
            new("CLUB_NAME", "Kivo Club"),
            new("SETTINGS_CLUB", "Friends: Kivo Club", "Amis : Kivo Club", "Freunde: Kivo Club", "Amigos: Kivo Club", "Amici: Kivo Club"),
            new(
                "CLUB_ABOUT",
                "All club members are friends. When you join, you get a code that brings back your friends and your progress on any computer.",
                "Tous les membres du club sont amis. En le rejoignant, vous recevez un code pour retrouver vos amis et votre partie sur n'importe quel ordinateur.",
                "Alle Mitglieder des Clubs sind Freunde. Neue Mitglieder bekommen einen Code, der auf jedem Rechner zu ihren Freunden und ihrem Spielstand führt.",
                "Todos los miembros del club son amigos. Al unirte recibes un código para recuperar a tus amigos y tu partida en cualquier ordenador.",
                "Tutti i membri del club sono amici. Entrando ricevi un codice per ritrovare gli amici e la partita salvata su qualsiasi computer."
            ),
            new(
                "CLUB_CODE",
                "Already a member? Your code",
                "Votre code, si vous êtes membre",
                "Dein Code, falls du Mitglied bist",
                "Tu código, si ya eres miembro",
                "Il tuo codice, se sei già membro"
            ),
            new("CLUB_NEW", "I'm new here", "Je suis nouveau", "Ich bin neu hier", "Soy nuevo", "Sono nuovo"),
            new("CLUB_ENTER", "Use code", "Utiliser le code", "Code verwenden", "Usar el código", "Usa il codice"),
            new(
                "CLUB_WRONG_CODE",
                "This code isn't valid here.",
                "Ce code n'est pas valable ici.",
                "Dieser Code gilt hier nicht.",
                "Este código no es válido aquí.",
                "Questo codice qui non è valido."
            ),
            new(
                "CLUB_NO_ANSWER",
                "The host isn't responding. Try again in a moment.",
                "L'hôte ne répond pas. Réessayez dans un instant.",
                "Der Gastgeber antwortet nicht. Versuche es gleich noch einmal.",
                "El anfitrión no responde. Inténtalo en un momento.",
                "L'host non risponde. Riprova tra poco."
            ),
            new("CLUB_YOUR_CODE", "Your code", "Votre code", "Dein Code", "Tu código", "Il tuo codice"),
            new("CLUB_INVITE", "Invite", "Inviter", "Einladen", "Invitar", "Invita"),
            new(
                "CLUB_INVITATION",
                "Invitation copied! Anyone who starts the game with this line joins you here:\n%%line%%\nOn Windows, use “.\\play.cmd” instead of “./play”.\n\n%%duel%%",
                "Invitation copiée ! Pour jouer ici, il suffit de lancer le jeu avec cette ligne :\n%%line%%\nSous Windows, écrivez « .\\play.cmd » au lieu de « ./play ».\n\n%%duel%%",
                "Einladung kopiert! Wer das Spiel mit dieser Zeile startet, spielt hier mit:\n%%line%%\nUnter Windows heißt es „.\\play.cmd“ statt „./play“.\n\n%%duel%%",
                "¡Invitación copiada! Quien inicie el juego con esta línea jugará aquí:\n%%line%%\nEn Windows, escribe «.\\play.cmd» en lugar de «./play».\n\n%%duel%%",
                "Invito copiato! Chi avvia il gioco con questa riga gioca qui:\n%%line%%\nSu Windows scrivi «.\\play.cmd» al posto di «./play».\n\n%%duel%%"
            ),
            new(
                "NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT",
                "This account belongs to a banned player. You'll keep playing with your own save.",
                "Ce compte appartient à un joueur banni. Vous gardez votre propre partie.",
                "Dieses Konto gehört einem gesperrten Spieler. Du spielst mit deinem eigenen weiter.",
                "Esta cuenta es de un jugador expulsado. Sigues con tu partida.",
                "Questo account appartiene a un giocatore escluso. Resti con la tua partita."
            ),
        ];

    public static IEnumerable<MessageBoardDialog> Questions =>
        [
            Dialogs.Make("CLUB_INVITATION", "CLUB_INVITATION", [(Confirm, "COMMON_CONFIRM")], "CLUB_INVITE", BodyIcon.Info),
            Dialogs.Make(
                "NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT",
                "NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT",
                [(Confirm, "COMMON_CONFIRM"), (Other, "COMMON_CONTACT")],
                "NETWORKERROR_TITLE"
            ),
        ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<SocialManager>();
        start.Managers.AddComponent<SocialGameplayManager>()._publicationDatabase = start.Content.Data<PublicationDatabase>(
            "Publications",
            static posts => posts._publicationParameters = IncentiveRecords.Posts
        );
        // The manager creates its menu under its own parent, which must therefore be a canvas.
        UiKit
            .Box(start.Screen("Accounts", ScreenOrders.Accounts), "Manager")
            .SceneObject.AddComponent<SharingAccountManager>()
            ._allowedSocialTypes = [SocialType.Facebook];
        AddWindow(start.Screen("Club", ScreenOrders.Club));
    }

    /// <summary>Adds the information for members, below the accounts in the settings.</summary>
    public static void AddCard(VerticalLayout card)
    {
        var club = card.SceneObject.AddComponent<ClubCard>();
        HorizontalLayout row = card.ListRow();
        club._rows = row.SceneObject;
        UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Sized(150f, UiStyle.RowHeight, flexible: 1f).WithText("CLUB_YOUR_CODE");
        club._code = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)).Sized(300f, UiStyle.RowHeight);
        UiKit.Button(row, "").Sized(170f, 50f).OnClick(club.OnInvite).WithText("CLUB_INVITE");
    }

    public static ClubWindow AddWindow(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Club").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var club = root.SceneObject.AddComponent<ClubWindow>();
        UiRect place = UiKit.Box(root, "Window").Fill();
        club._window = place.SceneObject;
        club._window.SetActive(false);
        var window = new WindowFrame(place, "CLUB_NAME", height: 640f);
        window.Content.Body("CLUB_ABOUT").Sized(height: 124f);
        UiKit.Text(window.Content, UiStyle.Small, "", UiStyle.Muted).Sized(height: 36f).WithText("CLUB_CODE");
        club._code = UiKit.Field(window.Content, "ABCD-EFGH-JKLM").Sized(height: UiStyle.RowHeight);
        // The code contains separators.
        club._code.MaxCharacters = ClubProtocol.CodeLength + 4;
        club._code.Changed.Bind(club.OnCodeChanged);
        club._code.Submitted.Bind(club.OnCodeSubmitted);
        club._errorLabel = UiKit.Fit(UiKit.Text(window.Content, UiStyle.Plain, "", UiStyle.Accent)).Sized(height: 50f);
        UiKit.UsedTextIds.UnionWith(["CLUB_WRONG_CODE", "CLUB_NO_ANSWER"]);
        club._cancelButton = window.AddAnswer(club.OnCancel).WithText("COMMON_CANCEL");
        club._enterButton = window.AddAnswer(club.OnEnter).WithText("CLUB_ENTER");
        club._newButton = window.AddAnswer(club.OnNew, isMain: true).WithText("CLUB_NEW");
        club._mainColor = UiStyle.Accent;
        club._secondaryColor = UiStyle.Raised;
        return club;
    }
}
