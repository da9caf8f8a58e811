using MessageBoard;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using static MessageBoard.DialogButtonResult;

namespace Zorvik.Assets.WorldMap;

/// <summary>General texts of the world map, such as messages.</summary>
internal sealed class MapTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("MAP_TITLE", "World map", "Carte du monde", "Weltkarte", "Mapa del mundo", "Mappa del mondo"),
            new(
                "MAP_ALL_STARS",
                "All stars won!",
                "Toutes les étoiles !",
                "Alle Sterne gewonnen!",
                "¡Todas las estrellas!",
                "Tutte le stelle!"
            ),
            new(
                "MAP_WHOLE_MAP",
                "There are none left on the whole map.",
                "Il n'en reste aucune sur toute la carte.",
                "Auf der ganzen Karte ist keiner mehr übrig.",
                "No queda ninguna en todo el mapa.",
                "Non ne resta nessuna su tutta la mappa."
            ),
            new("MAP_DAILY_OPEN", "Today's event", "Épreuve du jour", "Heute", "Evento de hoy", "Evento di oggi"),
            new("MAP_DAILY_READY", "Press to open", "Appuyez pour ouvrir", "Zum Öffnen drücken", "Pulsa para abrir", "Premi per aprire"),
            new("MAP_DAILY_LOCKED", "Not open yet", "Pas encore ouvert", "Noch gesperrt", "Aún cerrado", "Non ancora aperto"),
            new(
                "MAP_DAILY_COOLDOWN",
                "Back in %%duration%%",
                "De retour dans %%duration%%",
                "Wieder in %%duration%%",
                "De nuevo en %%duration%%",
                "Di nuovo tra %%duration%%"
            ),
            new(
                "CHOOSERACE_NORACE",
                "There is no race here yet.",
                "Il n'y a pas encore de course ici.",
                "Hier gibt es noch kein Rennen.",
                "Aquí todavía no hay carrera.",
                "Qui non c'è ancora nessuna gara."
            ),
            new(
                "CHOOSERACE_RUNREFUSED",
                "Your last run doesn't count: the event is over, or the time was rejected.",
                "Votre dernière course ne compte pas : l'épreuve est terminée ou le temps n'est pas accepté.",
                "Deine letzte Fahrt zählt nicht: Der Wettbewerb ist vorbei, oder die Zeit wird nicht anerkannt.",
                "Tu última carrera no cuenta: la prueba ha terminado o el tiempo no se acepta.",
                "La tua ultima corsa non conta: la prova è finita o il tempo non è accettato."
            ),
            new(
                "CHOOSERACE_NOSTAR",
                "Win all three stars in this race first.",
                "Gagnez d'abord les trois étoiles de cette course.",
                "Hol dir erst alle drei Sterne dieses Rennens.",
                "Gana antes las tres estrellas de esta carrera.",
                "Prima vinci tutte e tre le stelle di questa gara."
            ),
            new(
                "CHOOSERACE_NOSOCIAL",
                "Join this host's club to race your friends.",
                "Rejoignez le club de cet hôte pour affronter vos amis.",
                "Tritt dem Club dieses Gastgebers bei, um gegen Freunde zu fahren.",
                "Únete al club de este anfitrión para correr contra amigos.",
                "Entra nel club di questo host per gareggiare con gli amici."
            ),
            new(
                "CHALLENGE_NOTENOUGHMONEY",
                "You can't afford that stake.",
                "Vous n'avez pas assez pour cette mise.",
                "So viel kannst du nicht einsetzen.",
                "No tienes tanto para apostar.",
                "Non hai abbastanza per questa posta."
            ),
            new(
                "CHALLENGE_SENTSUCCESS",
                "Challenge sent to %%opponentNickname%%.",
                "%%opponentNickname%% a reçu votre défi.",
                "Herausforderung an %%opponentNickname%% gesendet.",
                "%%opponentNickname%% ha recibido tu desafío.",
                "%%opponentNickname%% ha ricevuto la tua sfida."
            ),
            new(
                "CHALLENGE_COULDNOTREFRESH",
                "Your challenges can't be loaded right now.",
                "Impossible de charger vos défis pour l'instant.",
                "Deine Herausforderungen können gerade nicht geladen werden.",
                "Ahora no se pueden cargar tus desafíos.",
                "Al momento non è possibile caricare le tue sfide."
            ),
            new(
                "CHALLENGE_COULDNOTDUPLICATE",
                "You have already sent this challenge.",
                "Vous avez déjà envoyé ce défi.",
                "Diese Herausforderung hast du schon gesendet.",
                "Ya has enviado este desafío.",
                "Hai già inviato questa sfida."
            ),
            new(
                "CHALLENGE_COULDNOTUPDATE",
                "The challenge couldn't be changed.",
                "Le défi n'a pas pu être modifié.",
                "Die Herausforderung konnte nicht geändert werden.",
                "No se pudo cambiar el desafío.",
                "Impossibile modificare la sfida."
            ),
            new(
                "CHALLENGE_COULDNOTCREATE",
                "The challenge couldn't be sent.",
                "Le défi n'a pas pu être envoyé.",
                "Die Herausforderung konnte nicht gesendet werden.",
                "No se pudo enviar el desafío.",
                "Impossibile inviare la sfida."
            ),
            new(
                "CHAMPIONSHIP_FINISHED",
                "%%championshipName%% is over.",
                "%%championshipName%% est terminé.",
                "%%championshipName%% ist vorbei.",
                "%%championshipName%% ha terminado.",
                "%%championshipName%% è finito."
            ),
            new(
                "CHAMPIONSHIP_NOTAVAILABLE",
                "%%championshipName%% hasn't started yet.",
                "%%championshipName%% n'a pas encore commencé.",
                "%%championshipName%% hat noch nicht begonnen.",
                "%%championshipName%% aún no ha empezado.",
                "%%championshipName%% non è ancora iniziato."
            ),
            new(
                "CHAMPIONSHIP_REGISTER",
                "You're in %%championshipName%%. Good luck!",
                "Vous participez à %%championshipName%%. Bonne chance !",
                "Du bist bei %%championshipName%% dabei. Viel Glück!",
                "Participas en %%championshipName%%. ¡Suerte!",
                "Partecipi a %%championshipName%%. Buona fortuna!"
            ),
            new(
                "CHAMPIONSHIP_REGISTERTICKET",
                "You're in %%championshipName%%. Each race costs a ticket.",
                "Vous participez à %%championshipName%%. Chaque course coûte un ticket.",
                "Du bist bei %%championshipName%% dabei. Jedes Rennen kostet ein Ticket.",
                "Participas en %%championshipName%%. Cada carrera cuesta un ticket.",
                "Partecipi a %%championshipName%%. Ogni gara costa un ticket."
            ),
            new(
                "REWARD_SHOWREWARDTIP",
                "You get:\n%%rewardList%%",
                "Vous recevez :\n%%rewardList%%",
                "Du bekommst:\n%%rewardList%%",
                "Recibes:\n%%rewardList%%",
                "Ricevi:\n%%rewardList%%"
            ),
            new(
                "MENUMAPNEWSTUFF_CARDEALERTITLE",
                "A car dealer",
                "Un concessionnaire",
                "Ein Autohändler",
                "Un concesionario",
                "Un concessionario"
            ),
            new(
                "MENUMAPNEWSTUFF_CARDEALERBODY",
                "Sells cars of class %%carCategory%%.",
                "Il vend des voitures de classe %%carCategory%%.",
                "Hier gibt es Autos der Klasse %%carCategory%%.",
                "Vende coches de clase %%carCategory%%.",
                "Vende auto di classe %%carCategory%%."
            ),
            new(
                "MENUMAPNEWSTUFF_NEWCHAMPSTITLE",
                "New championships",
                "Nouveaux championnats",
                "Neue Meisterschaften",
                "Nuevos campeonatos",
                "Nuovi campionati"
            ),
            new(
                "MENUMAPNEWSTUFF_NEWCHAMPSTITLESINGULAR",
                "A new championship",
                "Un nouveau championnat",
                "Eine neue Meisterschaft",
                "Un nuevo campeonato",
                "Un nuovo campionato"
            ),
            new(
                "MENUMAPNEWSTUFF_CHAMPIONSHIPBODY",
                "For cars of class %%carCategory%%.",
                "Pour les voitures de classe %%carCategory%%.",
                "Für Autos der Klasse %%carCategory%%.",
                "Para coches de clase %%carCategory%%.",
                "Per auto di classe %%carCategory%%."
            ),
            new(
                "MENUMAPNEWSTUFF_CHAMPIONSHIPBODYPLURAL",
                "%%count%% championships for cars of class %%carCategory%%.",
                "%%count%% championnats pour les voitures de classe %%carCategory%%.",
                "%%count%% Meisterschaften für Autos der Klasse %%carCategory%%.",
                "%%count%% campeonatos para coches de clase %%carCategory%%.",
                "%%count%% campionati per auto di classe %%carCategory%%."
            ),
            new(
                "MENUMAPNEWSTUFF_NEWCHAMPSDESC",
                "%%count%% championships await you here.",
                "%%count%% championnats vous attendent ici.",
                "%%count%% Meisterschaften warten hier auf dich.",
                "Aquí te esperan %%count%% campeonatos.",
                "Qui ti aspettano %%count%% campionati."
            ),
            new(
                "MENUMAPNEWSTUFF_NEWCHAMPSDESCSINGULAR",
                "A championship awaits you here.",
                "Un championnat vous attend ici.",
                "Hier wartet eine Meisterschaft auf dich.",
                "Aquí te espera un campeonato.",
                "Qui ti aspetta un campionato."
            ),
        ];

    public static IEnumerable<MessageBoardDialog> Questions =>
        from name in new[]
        {
            "CHOOSERACE_NORACE",
            "CHOOSERACE_RUNREFUSED",
            "CHAMPIONSHIP_FINISHED",
            "CHAMPIONSHIP_NOTAVAILABLE",
            "CHAMPIONSHIP_REGISTER",
            "CHAMPIONSHIP_REGISTERTICKET",
            "REWARD_SHOWREWARDTIP",
            "CHOOSERACE_NOSTAR",
            "CHALLENGE_NOTENOUGHMONEY",
            "CHALLENGE_SENTSUCCESS",
            "CHALLENGE_COULDNOTCREATE",
            "CHALLENGE_COULDNOTREFRESH",
            "CHALLENGE_COULDNOTDUPLICATE",
            "CHALLENGE_COULDNOTUPDATE",
            "LEAGUE_NOTAVAILABLE",
            "LEAGUE_EVENTNOTSTARTED",
            "LEAGUE_EVENTFINISHED",
        }
        select Dialogs.Make(name, name, [(Confirm, "COMMON_CONFIRM")], "MAP_TITLE", BodyIcon.Info);

    /// <summary>A dialog that offers to join the club.</summary>
    public static MessageBoardDialog Join =>
        Dialogs.Make(
            "CHOOSERACE_NOSOCIAL",
            "CHOOSERACE_NOSOCIAL",
            [(Confirm, "COMMON_CONFIRM"), (Cancel, "COMMON_CANCEL")],
            "MAP_TITLE",
            BodyIcon.Info
        );
}
