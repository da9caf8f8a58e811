using Zorvik.Assets.Screens;

namespace Zorvik.Assets.Texts;

// Errors, and what players can do about them. A dialog has the same ID as its text.
internal static partial class GameTexts
{
    private static readonly GameText[] Errors =
    [
        new(
            "ERRORS_LOGIN_MIGRATION",
            "Failed to migrate your player profile",
            "Impossible de migrer votre profil",
            "Dein Spielerprofil konnte nicht übertragen werden",
            "No se ha podido migrar tu perfil de jugador",
            "Impossibile trasferire il tuo profilo giocatore"
        ),
        new("NETWORKERROR_TITLE", "Connection", "Connexion", "Verbindung", "Conexión", "Connessione"),
        new(
            "NETWORKERROR_WAITINGMESSAGE",
            "Please wait…",
            "Veuillez patienter…",
            "Bitte warten …",
            "Espera, por favor…",
            "Attendere prego…"
        ),
        new(
            "NETWORKERROR_WAITINGINTERNET",
            "Waiting for an internet connection…",
            "En attente d'une connexion internet…",
            "Warte auf eine Internetverbindung …",
            "Esperando una conexión a internet…",
            "In attesa di una connessione a internet…"
        ),
        new(
            "NETWORKERROR_WAITINGHOST",
            "Waiting for your host… They may be offline, or have a new invitation.",
            "En attente de votre hôte… Il est peut-être absent, ou a une nouvelle invitation.",
            "Warte auf deinen Gastgeber … Vielleicht ist er offline oder hat eine neue Einladung.",
            "Esperando a tu anfitrión… Quizá no esté conectado o tenga una invitación nueva.",
            "In attesa del tuo host… Forse è offline o ha un nuovo invito."
        ),
        new(
            "NETWORKERROR_OTHERHOST",
            "Someone else is hosting there. Ask your host for their invitation, and start the game with the whole line.",
            "Quelqu'un d'autre répond à cette adresse. Demandez son invitation à votre hôte et lancez le jeu avec la ligne entière.",
            "Dort antwortet jemand anderes. Bitte deinen Gastgeber um seine Einladung und starte das Spiel mit der ganzen Zeile.",
            "Allí responde otra persona. Pide su invitación a tu anfitrión e inicia el juego con la línea completa.",
            "Lì risponde qualcun altro. Chiedi all'host il suo invito e avvia il gioco con la riga intera."
        ),
        new(
            "NETWORKERROR_RECONNECTING",
            "Reconnecting…",
            "Reconnexion en cours…",
            "Verbindung wird wiederhergestellt …",
            "Reconectando…",
            "Riconnessione in corso…"
        ),
        new(
            "NETWORKERROR_UNKNOWNERROR",
            "An unknown network error has occurred.",
            "Une erreur réseau inconnue s'est produite.",
            "Ein unbekannter Netzwerkfehler ist aufgetreten.",
            "Se ha producido un error de red desconocido.",
            "Si è verificato un errore di rete sconosciuto."
        ),
        new(
            "NETWORKERROR_CONNECTION",
            "The connection to the servers was lost. Please check your network and try again.",
            "La connexion aux serveurs a été perdue. Vérifiez votre réseau et réessayez.",
            "Die Verbindung zu den Servern ist unterbrochen. Bitte prüfe dein Netzwerk und versuche es erneut.",
            "Se ha perdido la conexión con los servidores. Comprueba tu red e inténtalo de nuevo.",
            "La connessione ai server è stata interrotta. Controlla la rete e riprova."
        ),
        new(
            "NETWORKERROR_HOSTAWAY",
            "Your host can't be reached. They may be offline, or have a new invitation. If not, check your network.",
            "Votre hôte est injoignable. Il est peut-être absent, ou a une nouvelle invitation. Sinon, vérifiez votre réseau.",
            "Dein Gastgeber ist nicht erreichbar. Vielleicht ist er offline oder hat eine neue Einladung. Sonst prüfe dein Netzwerk.",
            "No se puede contactar con tu anfitrión. Quizá no esté conectado o tenga una invitación nueva. Si no, comprueba tu red.",
            "Il tuo host non è raggiungibile. Forse è offline o ha un nuovo invito. Altrimenti controlla la rete."
        ),
        new(
            "NETWORKERROR_HOSTLEFT",
            "The host has left. You can carry on here when they're back.",
            "L'hôte est parti. Quand il rejouera, vous pourrez continuer ici.",
            "Der Gastgeber ist gegangen. Wenn er wieder spielt, kannst du hier weitermachen.",
            "El anfitrión se ha ido. Cuando vuelva a jugar, podrás seguir aquí.",
            "L'host è uscito. Quando tornerà a giocare, potrai continuare qui."
        ),
        new(
            "NETWORKERROR_INACTIVITY",
            "You were away for a while, so you have been disconnected.",
            "Vous avez été déconnecté pour cause d'inactivité.",
            "Du warst eine Weile weg und wurdest deshalb abgemeldet.",
            "Se ha cerrado tu sesión por inactividad.",
            "La sessione è stata chiusa per inattività."
        ),
        new(
            "NETWORKERROR_RETURNFROMBACKTASK",
            "Welcome back! Your session has expired and is being renewed.",
            "Content de vous revoir ! Votre session a expiré et va être renouvelée.",
            "Willkommen zurück! Deine Sitzung ist abgelaufen und wird erneuert.",
            "¡Bienvenido de nuevo! Tu sesión ha caducado y se está renovando.",
            "Bentornato! La tua sessione è scaduta e verrà rinnovata."
        ),
        new(
            "NETWORKERROR_LIGHTSERVERERROR",
            "The server did not answer. Trying again…",
            "Le serveur n'a pas répondu. Nouvelle tentative…",
            "Der Server antwortet nicht. Neuer Versuch …",
            "El servidor no ha respondido. Reintentando…",
            "Il server non ha risposto. Nuovo tentativo…"
        ),
        new(
            "NETWORKERROR_HEAVYSERVERERROR",
            "Something went wrong on our side. The game has to reconnect.",
            "Un problème est survenu de notre côté. Le jeu doit se reconnecter.",
            "Bei uns ist etwas schiefgegangen. Das Spiel muss sich neu verbinden.",
            "Algo ha fallado por nuestra parte. El juego debe reconectarse.",
            "Qualcosa è andato storto da parte nostra. Il gioco deve riconnettersi."
        ),
        StartTexts.NoRoom with
        {
            Id = "NETWORKERROR_NOROOM",
        },
        new(
            "NETWORKERROR_NEWVERSION",
            "A new version of the game is available. Please update to keep playing.",
            "Une nouvelle version du jeu est disponible. Mettez-le à jour pour continuer à jouer.",
            "Es gibt eine neue Version des Spiels. Bitte aktualisiere es, um weiterzuspielen.",
            "Hay una nueva versión del juego. Actualízalo para seguir jugando.",
            "È disponibile una nuova versione del gioco. Aggiornala per continuare a giocare."
        ),
        new(
            "NETWORKERROR_OBSOLETEHARDWARE",
            "Unfortunately the game can't run on %%deviceModel%%.",
            "Malheureusement, le jeu ne peut pas fonctionner sur %%deviceModel%%.",
            "Leider läuft das Spiel nicht auf %%deviceModel%%.",
            "Por desgracia, el juego no puede funcionar en %%deviceModel%%.",
            "Purtroppo il gioco non può funzionare su %%deviceModel%%."
        ),
        new(
            "NETWORKERROR_SERVERMAINTENANCE",
            "Our servers are undergoing maintenance. Please come back later.",
            "Nos serveurs sont en maintenance. Merci de revenir plus tard.",
            "Unsere Server werden gewartet. Bitte komm später wieder.",
            "Nuestros servidores están en mantenimiento. Vuelve más tarde.",
            "I nostri server sono in manutenzione. Torna più tardi."
        ),
        new(
            "NETWORKERROR_SERVERDOWN",
            "Our servers can't be reached at the moment. Please come back later.",
            "Nos serveurs sont injoignables pour le moment. Merci de revenir plus tard.",
            "Unsere Server sind gerade nicht erreichbar. Bitte komm später wieder.",
            "Nuestros servidores no están disponibles ahora. Vuelve más tarde.",
            "I nostri server non sono raggiungibili al momento. Torna più tardi."
        ),
        new(
            "NETWORKERROR_SERVERUPDATE",
            "Our servers are being updated. Please come back later.",
            "Nos serveurs sont en cours de mise à jour. Merci de revenir plus tard.",
            "Unsere Server werden aktualisiert. Bitte komm später wieder.",
            "Nuestros servidores se están actualizando. Vuelve más tarde.",
            "I nostri server sono in aggiornamento. Torna più tardi."
        ),
        new(
            "NETWORKERROR_DATABASECORRUPTED",
            "The game's data is damaged. Please reinstall the game.",
            "Les données du jeu sont endommagées. Merci de réinstaller le jeu.",
            "Die Daten des Spiels sind beschädigt. Bitte installiere es neu.",
            "Los datos del juego están dañados. Vuelve a instalarlo.",
            "I dati del gioco sono danneggiati. Reinstalla il gioco."
        ),
        new(
            "NETWORKERROR_PURCHASEERROR",
            "The purchase wasn't confirmed. Once you reconnect, you'll have either your purchase or your money back.",
            "L'achat n'a pas été confirmé. Une fois reconnecté, vous aurez soit votre argent, soit votre achat.",
            "Der Kauf wurde nicht bestätigt. Sobald du wieder verbunden bist, hast du entweder dein Geld oder das Gekaufte.",
            "La compra no se ha confirmado. Al volver a conectarte tendrás tu dinero o lo que has comprado.",
            "L'acquisto non è stato confermato. Dopo la riconnessione avrai i tuoi soldi oppure ciò che hai comprato."
        ),
        new(
            "NETWORKERROR_CODEEXCEPTIONERROR",
            "An unexpected error has occurred. The game has to reconnect.\n%%errorMessage%%",
            "Une erreur inattendue s'est produite. Le jeu doit se reconnecter.\n%%errorMessage%%",
            "Ein unerwarteter Fehler ist aufgetreten. Das Spiel muss sich neu verbinden.\n%%errorMessage%%",
            "Se ha producido un error inesperado. El juego debe reconectarse.\n%%errorMessage%%",
            "Si è verificato un errore imprevisto. Il gioco deve riconnettersi.\n%%errorMessage%%"
        ),
        new(
            "NETWORKERROR_LOGINMIGRATIONERROR",
            "This device now plays with another account. The game has to reconnect.",
            "Cet appareil utilise désormais un autre compte. Le jeu doit se reconnecter.",
            "Dieses Gerät spielt jetzt mit einem anderen Konto. Das Spiel muss sich neu verbinden.",
            "Este dispositivo usa ahora otra cuenta. El juego debe reconectarse.",
            "Questo dispositivo usa ora un altro account. Il gioco deve riconnettersi."
        ),
        new(
            "NETWORKERROR_ALREADYLOGGED",
            "Your account is being used on another device.",
            "Votre compte est utilisé sur un autre appareil.",
            "Dein Konto wird auf einem anderen Gerät benutzt.",
            "Tu cuenta se está usando en otro dispositivo.",
            "Il tuo account è in uso su un altro dispositivo."
        ),
        new(
            "NETWORKERROR_ACCOUNTDEACTIVATED",
            "Your account has been deactivated. Please contact support.",
            "Votre compte a été désactivé. Merci de contacter notre support.",
            "Dein Konto wurde deaktiviert. Bitte wende dich an unseren Support.",
            "Tu cuenta ha sido desactivada. Ponte en contacto con nuestro soporte.",
            "Il tuo account è stato disattivato. Contatta il nostro supporto."
        ),
        new(
            "SWITCH_LEAGUE_CONNECTION",
            "The multiplayer services can't be reached.",
            "Les services multijoueurs sont injoignables.",
            "Die Mehrspieler-Dienste sind nicht erreichbar.",
            "No se puede acceder a los servicios multijugador.",
            "I servizi multigiocatore non sono raggiungibili."
        ),
        new(
            "SWITCH_LEAGUE_ACCOUNT_CONNECTION",
            "Your account could not sign in to the multiplayer services.",
            "Votre compte n'a pas pu se connecter aux services multijoueurs.",
            "Dein Konto konnte sich nicht bei den Mehrspieler-Diensten anmelden.",
            "Tu cuenta no ha podido conectarse a los servicios multijugador.",
            "Il tuo account non ha potuto accedere ai servizi multigiocatore."
        ),
        new(
            "NETWORKERROR_MULTIPLAYERSERVERERROR",
            "The multiplayer server did not answer. Trying again…",
            "Le serveur multijoueur n'a pas répondu. Nouvelle tentative…",
            "Der Mehrspieler-Server antwortet nicht. Neuer Versuch …",
            "El servidor multijugador no ha respondido. Reintentando…",
            "Il server multigiocatore non ha risposto. Nuovo tentativo…"
        ),
        new(
            "NETWORKERROR_MULTIPLAYERSERVERMAINTENANCE",
            "The multiplayer servers are undergoing maintenance. Please come back later.",
            "Les serveurs multijoueurs sont en maintenance. Merci de revenir plus tard.",
            "Die Mehrspieler-Server werden gewartet. Bitte komm später wieder.",
            "Los servidores multijugador están en mantenimiento. Vuelve más tarde.",
            "I server multigiocatore sono in manutenzione. Torna più tardi."
        ),
        new(
            "NETWORKERROR_MULTIPLAYERSERVERDOWN",
            "The multiplayer servers can't be reached at the moment. Please come back later.",
            "Les serveurs multijoueurs sont injoignables pour le moment. Merci de revenir plus tard.",
            "Die Mehrspieler-Server sind gerade nicht erreichbar. Bitte komm später wieder.",
            "Los servidores multijugador no están disponibles ahora. Vuelve más tarde.",
            "I server multigiocatore non sono raggiungibili al momento. Torna più tardi."
        ),
        new(
            "NETWORKERROR_MULTIPLAYERSERVERUPDATE",
            "The multiplayer servers are being updated. Please come back later.",
            "Les serveurs multijoueurs sont en cours de mise à jour. Merci de revenir plus tard.",
            "Die Mehrspieler-Server werden aktualisiert. Bitte komm später wieder.",
            "Los servidores multijugador se están actualizando. Vuelve más tarde.",
            "I server multigiocatore sono in aggiornamento. Torna più tardi."
        ),
        new(
            "NETWORKERROR_AUTHENTICATION",
            "Sign-in failed. Please try again.",
            "La connexion à votre compte a échoué. Veuillez réessayer.",
            "Die Anmeldung ist fehlgeschlagen. Bitte versuche es erneut.",
            "No se ha podido iniciar sesión. Inténtalo de nuevo.",
            "Accesso non riuscito. Riprova."
        ),
        new(
            "NETWORKERROR_UPDATEDNFISRETRIEVAL",
            "The list of updates couldn't be loaded. Please try again.",
            "La liste des mises à jour n'a pas pu être récupérée. Veuillez réessayer.",
            "Die Liste der Updates konnte nicht geladen werden. Bitte versuche es erneut.",
            "No se ha podido obtener la lista de actualizaciones. Inténtalo de nuevo.",
            "Impossibile ottenere l'elenco degli aggiornamenti. Riprova."
        ),
        new(
            "NETWORKERROR_NFIDOWNLOAD",
            "An update could not be downloaded. Please try again.",
            "Une mise à jour n'a pas pu être téléchargée. Veuillez réessayer.",
            "Ein Update konnte nicht heruntergeladen werden. Bitte versuche es erneut.",
            "No se ha podido descargar una actualización. Inténtalo de nuevo.",
            "Impossibile scaricare un aggiornamento. Riprova."
        ),
        new(
            "NETWORKERROR_SOCIALCONNECTION",
            "Couldn't connect to the social network.",
            "La connexion au réseau social a échoué.",
            "Die Verbindung mit dem sozialen Netzwerk ist fehlgeschlagen.",
            "No se ha podido conectar con la red social.",
            "Impossibile collegarsi al social network."
        ),
        new(
            "NETWORKERROR_SOCIALDISCONNECTION",
            "Couldn't disconnect from the social network.",
            "La déconnexion du réseau social a échoué.",
            "Die Verbindung mit dem sozialen Netzwerk konnte nicht getrennt werden.",
            "No se ha podido cerrar la conexión con la red social.",
            "Impossibile scollegarsi dal social network."
        ),
        new(
            "SOCIAL_CONNECTIONERROR",
            "The connection to %%socialNetwork%% failed. Please try again later.",
            "La connexion à %%socialNetwork%% a échoué. Veuillez réessayer plus tard.",
            "Die Verbindung mit %%socialNetwork%% ist fehlgeschlagen. Bitte versuche es später erneut.",
            "La conexión con %%socialNetwork%% ha fallado. Inténtalo de nuevo más tarde.",
            "La connessione a %%socialNetwork%% non è riuscita. Riprova più tardi."
        ),
        new(
            "NETWORKERROR_PROGRESSUPDATE",
            "Your progress could not be saved. The game has to reconnect.",
            "Votre progression n'a pas pu être enregistrée. Le jeu doit se reconnecter.",
            "Dein Fortschritt konnte nicht gespeichert werden. Das Spiel muss sich neu verbinden.",
            "No se ha podido guardar tu progreso. El juego debe reconectarse.",
            "Impossibile salvare i tuoi progressi. Il gioco deve riconnettersi."
        ),
        new(
            "NETWORKERROR_TUTORIALUPDATE",
            "Your progress in the tutorial could not be saved. The game has to reconnect.",
            "Votre progression dans le tutoriel n'a pas pu être enregistrée. Le jeu doit se reconnecter.",
            "Dein Fortschritt im Tutorial konnte nicht gespeichert werden. Das Spiel muss sich neu verbinden.",
            "No se ha podido guardar tu progreso en el tutorial. El juego debe reconectarse.",
            "Impossibile salvare i tuoi progressi nel tutorial. Il gioco deve riconnettersi."
        ),
        new(
            "NETWORKERROR_PLAYERPROFILEFETCHING",
            "Your player profile could not be loaded. Please try again.",
            "Votre profil n'a pas pu être chargé. Veuillez réessayer.",
            "Dein Spielerprofil konnte nicht geladen werden. Bitte versuche es erneut.",
            "No se ha podido cargar tu perfil. Inténtalo de nuevo.",
            "Impossibile caricare il tuo profilo. Riprova."
        ),
        new(
            "NETWORKERROR_ADVIEWING",
            "The reward for the video could not be granted. Please try again.",
            "La récompense de la vidéo n'a pas pu être attribuée. Veuillez réessayer.",
            "Die Belohnung für das Video konnte nicht gutgeschrieben werden. Bitte versuche es erneut.",
            "No se ha podido conceder la recompensa del vídeo. Inténtalo de nuevo.",
            "Impossibile assegnare la ricompensa del video. Riprova."
        ),
        new(
            "NETWORKERROR_MATCHMAKINGERROR",
            "No rival found. Please try again.",
            "Aucun adversaire n'a été trouvé. Veuillez réessayer.",
            "Es wurde kein Gegner gefunden. Bitte versuche es erneut.",
            "No se ha encontrado ningún rival. Inténtalo de nuevo.",
            "Nessun avversario trovato. Riprova."
        ),
        new(
            "NETWORKERROR_MATCHLOADINGERROR",
            "The duel could not be loaded.",
            "Le duel n'a pas pu être chargé.",
            "Das Duell konnte nicht geladen werden.",
            "No se ha podido cargar el duelo.",
            "Impossibile caricare il duello."
        ),
        new(
            "NETWORKERROR_REALTIMECONNECTION",
            "You're out of the duel: your connection dropped, or the game was minimised. Check the menu to see if you lost cups. You had %%cups%% cups.",
            "Vous n'êtes plus dans le duel : la connexion a été coupée ou le jeu réduit. Le menu montre si cela vous coûte des coupes. Vous aviez %%cups%% coupes.",
            "Du bist aus dem Duell: Die Verbindung brach ab, oder das Spiel wurde minimiert. Im Menü siehst du, ob dich das Pokale kostet. Du hattest %%cups%% Pokale.",
            "Estás fuera del duelo: se cortó la conexión o se minimizó el juego. El menú muestra si eso te cuesta copas. Tenías %%cups%% copas.",
            "Sei fuori dal duello: la connessione è caduta o il gioco è stato ridotto a icona. Il menu mostra se questo ti costa coppe. Avevi %%cups%% coppe."
        ),
        new(
            "NETWORKERROR_MATCHMAKINGBACKGROUND",
            "The search for a rival stopped because you left the game.",
            "La recherche d'un adversaire s'est arrêtée car vous avez quitté le jeu.",
            "Die Suche nach einem Gegner wurde beendet, weil du das Spiel verlassen hast.",
            "La búsqueda de un rival se ha detenido porque has salido del juego.",
            "La ricerca di un avversario si è interrotta perché hai lasciato il gioco."
        ),
    ];
}
