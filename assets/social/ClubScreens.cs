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

/// <summary>Who knows the player's friends, and the way into the club of a host.</summary>
internal sealed class ClubScreens : IStartManagers, IScreenTexts
{
    public static int Order => -20;

    public static GameText[] Texts =>
    [
        new("CLUB_NAME", "Kivo Club"),
        new("SETTINGS_CLUB", "Friends: Kivo Club", "Amis : Kivo Club", "Freunde: Kivo Club", "Amigos: Kivo Club", "Amici: Kivo Club"),
        new("CLUB_ABOUT", "All members of the club are friends. New members get a code that leads them to their friends, and to their saved game, on any machine.",
            "Tous les membres du club sont amis. Les nouveaux membres reçoivent un code qui mène à leurs amis et à leur partie, sur toute machine.",
            "Alle Mitglieder des Clubs sind Freunde. Neue Mitglieder bekommen einen Code, der auf jedem Rechner zu ihren Freunden und ihrem Spielstand führt.",
            "Todos los miembros del club son amigos. Los nuevos reciben un código que lleva a sus amigos y a su partida en cualquier máquina.",
            "Tutti i membri del club sono amici. I nuovi membri ricevono un codice che porta agli amici e alla partita salvata su qualsiasi macchina."),
        new("CLUB_CODE", "Your code, if you are a member", "Votre code, si vous êtes membre", "Dein Code, falls du Mitglied bist", "Tu código, si ya eres miembro", "Il tuo codice, se sei già membro"),
        new("CLUB_NEW", "I'm new here", "Je suis nouveau", "Ich bin neu hier", "Soy nuevo", "Sono nuovo"),
        new("CLUB_ENTER", "Use the code", "Utiliser le code", "Code verwenden", "Usar el código", "Usa il codice"),
        new("CLUB_WRONG_CODE", "Nobody here has this code.", "Personne n'a ce code ici.", "Diesen Code hat hier niemand.", "Aquí nadie tiene este código.", "Qui nessuno ha questo codice."),
        new("CLUB_NO_ANSWER", "The host doesn't answer. Try again in a moment.", "L'hôte ne répond pas. Réessayez dans un instant.",
            "Der Gastgeber antwortet nicht. Versuche es gleich noch einmal.", "El anfitrión no responde. Inténtalo en un momento.", "L'host non risponde. Riprova tra poco."),
        new("CLUB_YOUR_CODE", "Your code", "Votre code", "Dein Code", "Tu código", "Il tuo codice"),
        new("CLUB_INVITE", "Invite", "Inviter", "Einladen", "Invitar", "Invita"),
        new("CLUB_INVITATION", "The invitation lies in your clipboard. Whoever starts the game with it plays here:\n%%line%%\nOn Windows, write “.\\play.cmd” instead of “./play”.\n\n%%duel%%",
            "L'invitation est dans votre presse-papiers. Qui lance le jeu avec elle joue ici :\n%%line%%\nSous Windows, écrivez « .\\play.cmd » au lieu de « ./play ».\n\n%%duel%%",
            "Die Einladung liegt in deiner Zwischenablage. Wer das Spiel damit startet, spielt hier mit:\n%%line%%\nUnter Windows heißt es „.\\play.cmd“ statt „./play“.\n\n%%duel%%",
            "La invitación está en tu portapapeles. Quien inicie el juego con ella jugará aquí:\n%%line%%\nEn Windows, escribe «.\\play.cmd» en lugar de «./play».\n\n%%duel%%",
            "L'invito è negli appunti. Chi avvia il gioco con questa riga gioca qui:\n%%line%%\nSu Windows scrivi «.\\play.cmd» al posto di «./play».\n\n%%duel%%"),
        new("NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT", "This account belongs to a player who has been banned. You stay with your own save.",
            "Ce compte appartient à un joueur exclu. Vous gardez votre partie.", "Dieses Konto gehört einem gesperrten Spieler. Du bleibst bei deinem Spielstand.",
            "Esta cuenta es de un jugador expulsado. Sigues con tu partida.", "Questo account appartiene a un giocatore escluso. Resti con la tua partita."),
    ];

    public static IEnumerable<MessageBoardDialog> Questions =>
    [
        Dialogs.Make("CLUB_INVITATION", "CLUB_INVITATION", [(Confirm, "COMMON_CONFIRM")], "CLUB_INVITE", BodyIcon.Info),
        Dialogs.Make("NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT", "NETWORKERROR_CONNECTTODEACTIVATEDACCOUNT",
            [(Confirm, "COMMON_CONFIRM"), (Other, "COMMON_CONTACT")], "NETWORKERROR_TITLE"),
    ];

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<SocialManager>();
        start.Managers.AddComponent<SocialGameplayManager>()._publicationDatabase = start.Content.Data<PublicationDatabase>(
            "Publications", static posts => posts._publicationParameters = IncentiveRecords.Posts);
        // The manager's menu comes onto the canvas that it lies on.
        UiKit.Box(start.Screen("Accounts", ScreenOrders.Accounts), "Manager").SceneObject.AddComponent<SharingAccountManager>()._allowedSocialTypes = [SocialType.Facebook];
        AddWindow(start.Screen("Club", ScreenOrders.Club));
    }

    /// <summary>Below the accounts in the settings: what members need to know.</summary>
    public static void AddCard(VerticalLayout card)
    {
        var club = card.SceneObject.AddComponent<ClubCard>();
        HorizontalLayout row = card.ListRow();
        club._rows = row.SceneObject;
        UiKit.Fit(UiKit.Text(row, UiStyle.Action, "")).Sized(150f, UiStyle.RowHeight, flexible: 1f).Says("CLUB_YOUR_CODE");
        club._code = UiKit.Fit(UiKit.Text(row, UiStyle.Action, "", UiStyle.Gold, UiAnchor.MiddleRight)).Sized(300f, UiStyle.RowHeight);
        UiKit.Button(row, "").Sized(170f, 50f).Calls(club.OnInvite).Says("CLUB_INVITE");
    }

    public static ClubWindow AddWindow(Component screen)
    {
        UiRect root = UiKit.Box(screen, "Club").Fill();
        root.SceneObject.AddComponent<CanvasGroup>();
        var club = root.SceneObject.AddComponent<ClubWindow>();
        UiRect place = UiKit.Box(root, "Window").Fill();
        (club._window = place.SceneObject).SetActive(false);
        var window = new WindowFrame(place, "CLUB_NAME", height: 640f);
        window.Content.Body("CLUB_ABOUT").Sized(height: 124f);
        UiKit.Text(window.Content, UiStyle.Small, "", UiStyle.Quiet).Sized(height: 36f).Says("CLUB_CODE");
        club._code = UiKit.Field(window.Content, "ABCD-EFGH-JKLM").Sized(height: UiStyle.RowHeight);
        // The code has a sign between its parts.
        club._code.MostLetters = ClubProtocol.CodeLength + 4;
        club._code.Changed.Bind(club.OnCodeChanged);
        club._code.Submitted.Bind(club.OnCodeSubmitted);
        club._problem = UiKit.Fit(UiKit.Text(window.Content, UiStyle.Plain, "", UiStyle.Accent)).Sized(height: 50f);
        UiKit.SaidTexts.UnionWith(["CLUB_WRONG_CODE", "CLUB_NO_ANSWER"]);
        club._cancelButton = window.Answer(club.OnCancel).Says("COMMON_CANCEL");
        club._enterButton = window.Answer(club.OnEnter).Says("CLUB_ENTER");
        club._newButton = window.Answer(club.OnNew, isMain: true).Says("CLUB_NEW");
        (club._mainColor, club._otherColor) = (UiStyle.Accent, UiStyle.Raised);
        return club;
    }
}
