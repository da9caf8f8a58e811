using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens;

/// <summary>Texts of the help pages.</summary>
internal sealed class HelpTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new(
                "HELP_DRIVING",
                "Start: hold the clutch and release it when the lights turn green.\n\nBrake in a straight line, then turn in, and get back on the throttle as the corner opens.\n\nOn a straight, tuck in behind another car: its slipstream makes you faster. In DRS zones, press the clutch to open your rear wing.",
                "Départ : maintenez l’embrayage et relâchez-le quand les feux passent au vert.\n\nFreinez en ligne droite, braquez ensuite et accélérez quand le virage s’ouvre.\n\nEn ligne droite, collez-vous à la voiture de devant : son aspiration vous rend plus rapide. Dans les zones DRS, l’embrayage ouvre votre aileron arrière.",
                "Start: Halte die Kupplung und lass sie los, wenn die Ampel grün wird.\n\nBremse auf der Geraden, lenke dann ein und gib Gas, sobald sich die Kurve öffnet.\n\nBleib auf der Geraden dicht hinter einem anderen Auto: In seinem Windschatten wirst du schneller. In DRS-Zonen öffnet die Kupplung deinen Heckflügel.",
                "Salida: mantén el embrague y suéltalo cuando las luces se pongan en verde.\n\nFrena en línea recta, gira después y acelera cuando la curva se abra.\n\nEn las rectas, pégate al coche de delante: con su rebufo ganas velocidad. En las zonas de DRS, el embrague abre tu alerón trasero.",
                "Partenza: tieni la frizione e rilasciala quando le luci diventano verdi.\n\nFrena a ruote dritte, poi sterza e accelera quando la curva si apre.\n\nIn rettilineo resta dietro a un’altra auto: la sua scia ti rende più veloce. Nelle zone DRS la frizione apre la tua ala posteriore."
            ),
            new(
                "HELP_CAR",
                "To shift gears yourself, press the key for “Auto gears on/off” during a race. Press it again to go back to automatic gears.\n\nYou’ll find all keys and buttons in the settings, under “Controls”, and can change them there.\n\nUnder “Driving aids”, there’s help with braking and steering, and the racing line.",
                "Pour passer les vitesses vous-même, appuyez en course sur la touche « Boîte automatique ». Appuyez encore pour revenir à l’automatique.\n\nToutes les touches sont dans les réglages, sous « Commandes » : vous pouvez les y changer.\n\nSous « Aides », vous trouverez l’aide au freinage et à la direction, et la trajectoire.",
                "Willst du selbst schalten, dann drücke im Rennen die Taste für „Automatik an/aus“. Drückst du sie noch einmal, schaltet wieder das Auto.\n\nAlle Tasten stehen in den Einstellungen unter „Steuerung“. Dort kannst du sie auch ändern.\n\nUnter „Fahrhilfen“ findest du Hilfe beim Bremsen und Lenken und die Ideallinie.",
                "Para cambiar de marcha tú mismo, pulsa en carrera la tecla de «Cambio automático». Púlsala otra vez para volver al automático.\n\nTodas las teclas están en los ajustes, en «Controles», y allí puedes cambiarlas.\n\nEn «Ayudas» tienes ayuda para frenar y girar, y la trazada.",
                "Per cambiare marcia da te, premi in gara il tasto di «Cambio automatico». Premilo ancora per tornare all’automatico.\n\nTutti i tasti sono nelle impostazioni, in «Comandi», e lì puoi cambiarli.\n\nIn «Aiuti» trovi l’aiuto per frenare e sterzare, e la traiettoria."
            ),
            new(
                "HELP_CAREER",
                "Win duels to earn cups, and climb to better leagues with new circuits and parts.\n\nResearch turns blueprints into parts. Fit the best ones to make your car faster.\n\nA grand prix lasts several days: your best result counts, and a prize is waiting at the end of the season.",
                "Les duels rapportent des coupes, et les coupes mènent à de meilleures ligues, avec de nouveaux circuits et de nouvelles pièces.\n\nLa recherche transforme les plans en pièces. Montez les meilleures et votre voiture ira plus vite.\n\nLes grands prix durent quelques jours : votre meilleur résultat compte, et un prix vous attend en fin de saison.",
                "Duelle bringen Pokale, und Pokale führen in bessere Ligen mit neuen Strecken und Teilen.\n\nDie Forschung macht aus Bauplänen Teile. Bau die besten ein, und dein Auto wird schneller.\n\nGrands Prix dauern einige Tage: Dein bestes Ergebnis zählt, und am Ende der Saison wartet ein Preis.",
                "Los duelos dan copas, y las copas llevan a mejores ligas, con circuitos y piezas nuevos.\n\nLa investigación convierte los planos en piezas. Monta las mejores y tu coche será más rápido.\n\nLos grandes premios duran unos días: cuenta tu mejor resultado, y al final de la temporada espera un premio.",
                "I duelli portano coppe, e le coppe portano a leghe migliori, con circuiti e pezzi nuovi.\n\nLa ricerca trasforma i progetti in pezzi. Monta i migliori e la tua auto sarà più veloce.\n\nI gran premi durano alcuni giorni: conta il tuo risultato migliore, e a fine stagione ti aspetta un premio."
            ),
            new(
                "HELP_ONE_SCREEN",
                "Two to four of you can race in split screen: choose “More races” on the single race page. Everyone needs their own device: the keyboard or a gamepad.\n\nIn a championship, the top four of each race score points. You can leave it and carry on later, as long as the game is running.",
                "À deux, trois ou quatre, vous pouvez courir en écran partagé : choisissez « Plus de courses » sur la page des courses simples. À chacun son appareil : le clavier ou une manette.\n\nDans un championnat, les quatre premiers de chaque course marquent des points. Vous pouvez le quitter et le reprendre tant que le jeu tourne.",
                "Zu zweit, zu dritt oder zu viert könnt ihr im Splitscreen fahren: Wählt „Weitere Rennen“ auf der Seite der Einzelrennen. Jeder braucht ein eigenes Gerät: die Tastatur oder ein Gamepad.\n\nIn einer Meisterschaft bekommen die besten vier jedes Rennens Punkte. Ihr könnt sie verlassen und später fortsetzen, solange das Spiel läuft.",
                "De dos a cuatro podéis correr en pantalla dividida: elegid «Más carreras» en la página de carreras individuales. Cada uno necesita su dispositivo: el teclado o un mando.\n\nEn un campeonato, los cuatro mejores de cada carrera suman puntos. Podéis dejarlo y seguir después, mientras el juego esté abierto.",
                "In due, tre o quattro potete correre a schermo diviso: scegliete «Altre gare» nella pagina delle gare singole. A ognuno serve un dispositivo: la tastiera o un gamepad.\n\nIn un campionato i primi quattro di ogni gara fanno punti. Potete lasciarlo e riprenderlo più tardi, finché il gioco è aperto."
            ),
            new(
                "HELP_TOGETHER",
                "To play together, one of you starts the game with “./play --host”. It prints an invitation: a line to send to the others. Anyone who starts the game with it shares your leaderboards and can meet you in duels.\n\nFrom outside your network, the router has to let the port through.\n\nOn Windows, use “.\\play.cmd” instead of “./play”.",
                "Pour jouer ensemble, l’un de vous lance le jeu avec « ./play --host ». Une invitation s’affiche : une ligne à envoyer aux autres. Qui lance le jeu avec elle partage vos classements et vous retrouve en duel.\n\nDepuis l’extérieur, le routeur doit laisser passer le port.\n\nSous Windows, écrivez « .\\play.cmd » au lieu de « ./play ».",
                "Um zusammen zu spielen, startet einer von euch das Spiel mit „./play --host“. Es nennt eine Einladung: eine Zeile für die anderen. Wer das Spiel mit ihr startet, steht in euren Ranglisten und trifft euch in Duellen.\n\nVon außerhalb muss der Router den Port durchlassen.\n\nUnter Windows heißt es „.\\play.cmd“ statt „./play“.",
                "Para jugar juntos, uno de vosotros inicia el juego con «./play --host». Aparece una invitación: una línea para enviar a los demás. Quien inicie el juego con ella comparte vuestras clasificaciones y os encuentra en duelos.\n\nDesde fuera de la red, el router debe dejar pasar el puerto.\n\nEn Windows, escribe «.\\play.cmd» en lugar de «./play».",
                "Per giocare insieme, uno di voi avvia il gioco con «./play --host». Appare un invito: una riga da mandare agli altri. Chi avvia il gioco con quella riga è nelle vostre classifiche e vi incontra nei duelli.\n\nDall’esterno il router deve lasciar passare la porta.\n\nSu Windows scrivi «.\\play.cmd» al posto di «./play»."
            ),
            new(
                "HELP_TERMS_PLAYERS",
                "Kivo Racing is yours to play, alone or with others.\n\nPlay fair: respect other drivers, choose a name that won’t offend anyone, and don’t modify the game to gain an advantage.",
                "Kivo Racing est à vous, seul ou avec d’autres.\n\nJouez franc jeu : respectez les autres pilotes, choisissez un nom qui n’offense personne et ne modifiez pas le jeu pour prendre l’avantage sur eux.",
                "Kivo Racing gehört dir, allein und mit anderen.\n\nSpiele fair: Respektiere andere Fahrer, wähle einen Namen, der niemanden verletzt, und verändere das Spiel nicht, um dir einen Vorteil zu verschaffen.",
                "Kivo Racing es tuyo, a solas y con otros.\n\nJuega limpio: respeta a los demás pilotos, elige un nombre que no ofenda a nadie y no modifiques el juego para sacar ventaja.",
                "Kivo Racing è tuo, da solo e con altri.\n\nGioca lealmente: rispetta gli altri piloti, scegli un nome che non offenda nessuno e non modificare il gioco per trarne vantaggio."
            ),
            new(
                "HELP_TERMS_HOSTS",
                "If you host a game, you’re responsible for it. You may turn players away and delete what they have stored there.\n\nThe game is provided as is. We do our best to keep it running and your progress safe, but we can’t promise that nothing will ever go wrong.",
                "Qui héberge une partie en répond. Il peut refuser des joueurs et effacer ce qu’ils y ont enregistré.\n\nLe jeu est fourni tel quel. Nous veillons à ce qu’il fonctionne et garde votre progression, sans pouvoir promettre qu’il n’échoue jamais.",
                "Wer ein Spiel anbietet, ist dafür verantwortlich. Er darf Spieler abweisen und löschen, was sie dort gespeichert haben.\n\nDas Spiel kommt, wie es ist. Wir achten darauf, dass es läuft und deinen Fortschritt behält, können aber nicht versprechen, dass es nie versagt.",
                "Quien aloja una partida responde de ella. Puede rechazar a jugadores y borrar lo que hayan guardado allí.\n\nEl juego se ofrece tal cual. Cuidamos de que funcione y conserve tu progreso, pero no podemos prometer que nunca falle.",
                "Chi ospita una partita ne risponde. Può rifiutare giocatori e cancellare ciò che vi hanno salvato.\n\nIl gioco è fornito così com’è. Facciamo in modo che funzioni e conservi i tuoi progressi, ma non possiamo promettere che non sbagli mai."
            ),
            new(
                "HELP_PRIVACY_ALONE",
                "The game stores your driver’s name, number, helmet and flag, your results and your settings. It needs them to show you to other players and to pick up where you left off.\n\nAs long as you play alone, all of it stays on this computer. If you allow it in the settings, data on how you play is recorded here, too: nobody else gets it.",
                "Le jeu enregistre le nom, le numéro, le casque et le drapeau de votre pilote, vos résultats et vos réglages. Il en a besoin pour vous montrer aux autres joueurs et reprendre là où vous étiez.\n\nTant que vous jouez seul, tout reste sur cet ordinateur. Si vous le permettez dans les réglages, des données de jeu y sont aussi enregistrées : personne d’autre ne les reçoit.",
                "Das Spiel speichert Name, Nummer, Helm und Flagge deines Fahrers, deine Ergebnisse und Einstellungen. Es braucht sie, um dich anderen zu zeigen und dort weiterzumachen, wo du aufgehört hast.\n\nSolange du allein spielst, bleibt alles auf diesem Computer. Wenn du es in den Einstellungen erlaubst, werden hier auch Spieldaten aufgezeichnet: Niemand sonst bekommt sie.",
                "El juego guarda el nombre, el número, el casco y la bandera de tu piloto, tus resultados y tus ajustes. Los necesita para mostrarte a otros jugadores y seguir donde lo dejaste.\n\nMientras juegues a solas, todo se queda en este ordenador. Si lo permites en los ajustes, aquí se registran también datos de juego: nadie más los recibe.",
                "Il gioco conserva nome, numero, casco e bandiera del tuo pilota, i tuoi risultati e le impostazioni. Gli servono per mostrarti agli altri giocatori e riprendere da dove eri.\n\nFinché giochi da solo, tutto resta su questo computer. Se lo permetti nelle impostazioni, qui vengono registrati anche dati di gioco: nessun altro li riceve."
            ),
            new(
                "HELP_PRIVACY_TOGETHER",
                "If you join someone else’s game, their computer stores your name, your results and what you own there.\n\nThe host can delete all of it: just tell them the player number shown in your settings.",
                "Si vous rejoignez la partie de quelqu’un, son ordinateur garde votre nom, vos résultats et ce que vous y possédez.\n\nQui l’héberge peut tout effacer : donnez-lui le numéro de joueur affiché dans vos réglages.",
                "Wenn du bei jemand anderem mitspielst, behält sein Computer deinen Namen, deine Ergebnisse und was du dort besitzt.\n\nWer das Spiel anbietet, kann all das löschen: Nenne ihm die Spielernummer aus deinen Einstellungen.",
                "Si entras en la partida de otra persona, su ordenador guarda tu nombre, tus resultados y lo que tienes allí.\n\nQuien la aloja puede borrarlo todo: dile el número de jugador que muestran tus ajustes.",
                "Se entri nella partita di qualcun altro, il suo computer conserva il tuo nome, i tuoi risultati e ciò che possiedi lì.\n\nChi la ospita può cancellare tutto: digli il numero di giocatore che trovi nelle impostazioni."
            ),
            new("HELP_ELITE_TITLE", "The elite league", "La ligue élite", "Die Elite-Liga", "La liga élite", "La lega élite"),
            new(
                "HELP_ELITE",
                "A season runs from the first Monday of one month to the first Monday of the next. Your cups at the end decide your tier, and each tier has its own prize. Tier 1 is the best.\n\nThen a new season begins, and nobody keeps a big lead. Any prize you haven’t collected will be waiting for you.",
                "Une saison va du premier lundi du mois à celui du mois suivant. Vos coupes à la fin décident de votre division, et chaque division a son prix. La division 1 est la meilleure.\n\nPuis une nouvelle saison commence, où personne ne garde une grande avance. Un prix que vous n’avez pas reçu vous attend.",
                "Eine Saison dauert vom ersten Montag eines Monats bis zu dem des nächsten. Deine Pokale an ihrem Ende entscheiden über deine Stufe, und jede Stufe hat ihren Preis. Stufe 1 ist die beste.\n\nDann beginnt eine neue Saison, in der niemand einen großen Vorsprung behält. Ein Preis, den du nicht abgeholt hast, wartet auf dich.",
                "Una temporada va del primer lunes de un mes al del siguiente. Tus copas al final deciden tu nivel, y cada nivel tiene su premio. El nivel 1 es el mejor.\n\nLuego empieza una temporada nueva, en la que nadie conserva una gran ventaja. Un premio que no hayas recogido te espera.",
                "Una stagione va dal primo lunedì di un mese a quello del successivo. Le tue coppe alla fine decidono il livello, e ogni livello ha il suo premio. Il livello 1 è il migliore.\n\nPoi comincia una nuova stagione, in cui nessuno conserva un grande vantaggio. Un premio non ritirato ti aspetta."
            ),
            new(
                "HELP_RECYCLE_TITLE",
                "Parts you don’t need",
                "Pièces en trop",
                "Teile, die du nicht brauchst",
                "Piezas que sobran",
                "Pezzi di troppo"
            ),
            new(
                "HELP_RECYCLE",
                "Use copies of a part to upgrade it. Those of common and rare parts can also be recycled for research points, always all copies of a part at once.\n\nYou keep the part itself.",
                "Les doubles d’une pièce l’améliorent. Ceux des pièces communes et rares se recyclent aussi contre des points de recherche, toujours tous ceux d’une pièce à la fois.\n\nVous gardez la pièce elle-même.",
                "Doppelte machen ein Teil besser. Die von gewöhnlichen und seltenen Teilen kannst du auch für Forschungspunkte verwerten, immer alle eines Teils auf einmal.\n\nDas Teil selbst behältst du.",
                "Las piezas repetidas mejoran la original. Las comunes y las raras también se reciclan a cambio de puntos de investigación, siempre todas las de una pieza a la vez.\n\nLa pieza sigue siendo tuya.",
                "I doppioni migliorano un pezzo. Quelli dei pezzi comuni e rari si riciclano anche in cambio di punti ricerca, sempre tutti quelli di un pezzo insieme.\n\nIl pezzo resta tuo."
            ),
            new(
                "HELP_SEASON",
                "Each season brings new grands prix.\n\nYou keep your cars, parts, money and liveries.\n\nIn a grand prix season, the points from every grand prix add up. At the end they decide your tier, and each tier has its prize.",
                "Chaque saison apporte de nouveaux grands prix.\n\nVoitures, pièces, argent et livrées restent à vous.\n\nDans une saison de grands prix, les points de toutes les courses s’additionnent. À la fin, ils décident de votre palier, et chaque palier a sa récompense.",
                "Jede Saison bringt neue Grands Prix.\n\nAutos, Teile, Geld und Lackierungen behältst du.\n\nIn einer Saison von Grands Prix zählen die Punkte von allen zusammen. Am Ende entscheiden sie über deine Stufe, und jede Stufe hat ihren Preis.",
                "Cada temporada trae nuevos grandes premios.\n\nCoches, piezas, dinero y decoraciones siguen siendo tuyos.\n\nEn una temporada de grandes premios se suman los puntos de todos. Al final deciden tu nivel, y cada nivel tiene su premio.",
                "Ogni stagione porta nuovi gran premi.\n\nAuto, pezzi, denaro e livree restano tuoi.\n\nIn una stagione di gran premi si sommano i punti di tutti. Alla fine decidono il tuo livello, e ogni livello ha il suo premio."
            ),
        ];
}
