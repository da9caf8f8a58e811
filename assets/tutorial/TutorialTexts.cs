using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Tutorial;

/// <summary>Texts of the tutorials. Placeholders such as %%clutch%% become the names of the player's controls.</summary>
internal sealed class TutorialTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            // This text stays visible when the lights turn green. It must be correct before and after.
            new(
                "LESSON_CLUTCH",
                "Hold %%clutch%% and %%throttle%%, then release %%clutch%% when the lights turn green",
                "Maintenez %%clutch%% et %%throttle%% jusqu'au feu vert, puis relâchez %%clutch%%",
                "Halte %%clutch%% und %%throttle%%, bis die Ampel grün ist. Dann lass %%clutch%% los",
                "Mantén %%clutch%% y %%throttle%% hasta la luz verde. Luego suelta %%clutch%%",
                "Tieni %%clutch%% e %%throttle%% fino al verde, poi rilascia %%clutch%%"
            ),
            new(
                "LESSON_STEER",
                "%%wheel%%: stay on the line",
                "%%wheel%% : restez sur la trajectoire",
                "%%wheel%%: bleib auf der Linie",
                "%%wheel%%: sigue la trazada",
                "%%wheel%%: resta sulla traiettoria"
            ),
            new(
                "LESSON_BRAKE",
                "%%brake%%: brake where the line turns red",
                "%%brake%% : freinez là où la ligne devient rouge",
                "%%brake%%: bremse, wo die Linie rot wird",
                "%%brake%%: frena donde la línea se vuelve roja",
                "%%brake%%: frena dove la linea diventa rossa"
            ),
            new(
                "LESSON_PLACE",
                "Your position is on the left. Be first across the line",
                "Votre place est à gauche. Soyez premier sur la ligne",
                "Dein Platz steht links. Sei als Erster im Ziel",
                "Tu puesto está a la izquierda. Cruza la meta el primero",
                "La tua posizione è a sinistra. Taglia il traguardo per primo"
            ),
            new(
                "LESSON_CONTACT",
                "Contact costs you points and engine power",
                "Un contact coûte des points et freine votre moteur",
                "Berührungen kosten Punkte und bremsen den Motor",
                "Un toque cuesta puntos y frena tu motor",
                "Un contatto costa punti e rallenta il motore"
            ),
            new(
                "LESSON_SECTORS",
                "Green sector: you're faster than your rival. Red: you're slower",
                "Secteur vert : plus rapide que votre rival. Rouge : plus lent",
                "Grüner Sektor: schneller als dein Gegner. Rot: langsamer",
                "Sector verde: más rápido que tu rival. Rojo: más lento",
                "Settore verde: più veloce del rivale. Rosso: più lento"
            ),
            new(
                "LESSON_WING",
                "%%clutch%% opens your rear wing (DRS) for more speed here",
                "%%clutch%% ouvre l'aileron (DRS) : plus vite en ligne droite",
                "%%clutch%% öffnet den Heckflügel (DRS): hier wirst du schneller",
                "%%clutch%% abre el alerón (DRS): más rápido en esta recta",
                "%%clutch%% apre l'ala (DRS): più veloce su questo rettilineo"
            ),
            new(
                "LESSON_BLUEPRINT",
                "You've won a blueprint! Press it to see what's in it",
                "Vous avez gagné un plan. Appuyez dessus pour voir ce qu'il devient",
                "Du hast einen Bauplan gewonnen. Drück darauf und sieh, was daraus wird",
                "Has ganado un plano. Púlsalo para ver en qué se convierte",
                "Hai vinto un progetto. Premilo per vedere cosa diventa"
            ),
            new(
                "LESSON_PARTS",
                "New parts for your car! Find them under Research",
                "De nouvelles pièces ! Elles vous attendent dans la recherche",
                "Neue Teile für dein Auto! Sie warten in der Forschung",
                "¡Piezas nuevas para tu coche! Te esperan en investigación",
                "Nuovi pezzi per la tua auto! Ti aspettano nella ricerca"
            ),
            new(
                "LESSON_FIT",
                "Take a part from the list and put it in the first slot",
                "Prenez une pièce dans la liste et placez-la au premier emplacement",
                "Nimm ein Teil aus der Liste und setz es auf den ersten Platz",
                "Toma una pieza de la lista y ponla en el primer hueco",
                "Prendi un pezzo dalla lista e mettilo nel primo posto"
            ),
            new(
                "LESSON_FITTED",
                "Your car is faster now. Go back and try it out in a duel",
                "Votre voiture est plus rapide. Revenez et essayez-la en duel",
                "Dein Auto ist jetzt schneller. Geh zurück und teste es im Duell",
                "Tu coche es más rápido. Vuelve y pruébalo en un duelo",
                "Ora la tua auto è più veloce. Torna indietro e provala in un duello"
            ),
            new(
                "LESSON_COPIES",
                "You've found copies of this part. Use them to upgrade it: the first upgrade is free",
                "Vous avez trouvé des doubles de cette pièce. Ils l'améliorent, et la première fois est gratuite",
                "Du hast Doppelte dieses Teils gefunden. Damit verbesserst du es, und das erste Mal ist umsonst",
                "Has encontrado repetidas de esta pieza. Sirven para mejorarla, y la primera vez es gratis",
                "Hai trovato doppioni di questo pezzo. Servono a migliorarlo, e la prima volta è gratis"
            ),
            new(
                "LESSON_LEAGUES",
                "Win duels to earn cups. They take you up this road, from prize to prize",
                "Les duels rapportent des coupes : elles vous mènent de prix en prix",
                "Duelle bringen Pokale. Sie führen dich hier hinauf, von Preis zu Preis",
                "Los duelos dan copas: te llevan por este camino, de premio en premio",
                "I duelli portano coppe: ti fanno salire, di premio in premio"
            ),
            new("LESSON_AIDS", "You're fast!", "Vous êtes rapide !", "Du bist schnell!", "¡Eres rápido!", "Sei veloce!"),
            new(
                "LESSON_AIDS_WHY",
                "The driving aids are holding you back. Want to try it with fewer?",
                "Les aides à la conduite vous freinent. Voulez-vous essayer avec moins d'aide ?",
                "Die Fahrhilfen bremsen dich. Möchtest du es mit weniger Hilfe versuchen?",
                "Las ayudas te frenan. ¿Quieres probar con menos?",
                "Gli aiuti alla guida ti frenano. Vuoi provare con meno aiuti?"
            ),
            new("LESSON_AIDS_TRY", "I'll try it", "J'essaie", "Ich versuch's", "Quiero probar", "Ci provo"),
            new("LESSON_AIDS_KEEP", "No, thanks", "Non merci", "Nein danke", "No, gracias", "No, grazie"),
            new("LESSON_END", "Well driven!", "Bien piloté !", "Gut gefahren!", "¡Buena carrera!", "Ottima guida!"),
            new(
                "LESSON_END_WHY",
                "That's all you need to know to race. The whole game is open to you now.",
                "Vous savez tout ce qu'un pilote doit savoir. Le jeu entier vous est ouvert.",
                "Du weißt alles, was ein Fahrer braucht. Ab jetzt steht dir das ganze Spiel offen.",
                "Sabes todo lo que un piloto necesita. Desde ahora tienes el juego entero abierto.",
                "Sai tutto ciò che serve a un pilota. Da ora tutto il gioco è aperto."
            ),
            new(
                "LESSON_NAME",
                "Choose your driver name",
                "Choisissez votre nom de pilote",
                "Wähle deinen Fahrernamen",
                "Elige tu nombre de piloto",
                "Scegli il tuo nome da pilota"
            ),
            new("LESSON_NAME_EMPTY", "Enter a name.", "Écrivez un nom.", "Schreib einen Namen.", "Escribe un nombre.", "Scrivi un nome."),
            new(
                "LESSON_NAME_WHY",
                "Rivals see it next to your car and on every leaderboard.",
                "Vos rivaux le voient près de votre voiture et dans chaque classement.",
                "Gegner sehen ihn neben deinem Auto und in jeder Rangliste.",
                "Tus rivales lo ven junto a tu coche y en todas las clasificaciones.",
                "I rivali lo vedono accanto alla tua auto e in ogni classifica."
            ),
            new(
                "LESSON_AIDS_CHOOSE",
                "How much help do you want?",
                "Quelle aide voulez-vous ?",
                "Wie viel Hilfe möchtest du?",
                "¿Cuánta ayuda quieres?",
                "Quanto aiuto vuoi?"
            ),
            new(
                "LESSON_HANDS",
                "How do you want to steer?",
                "Comment voulez-vous tourner ?",
                "Wie möchtest du lenken?",
                "¿Cómo quieres girar?",
                "Come vuoi sterzare?"
            ),
            new(
                "LESSON_HANDS_TILT",
                "Tilt, with throttle",
                "Incliner, avec accélérateur",
                "Neigen, mit Gaspedal",
                "Inclinar, con acelerador",
                "Inclina, con acceleratore"
            ),
            new(
                "LESSON_REMINDER",
                "Your next duel is waiting!",
                "Votre prochain duel vous attend !",
                "Dein nächstes Duell wartet!",
                "¡Tu próximo duelo te espera!",
                "Il tuo prossimo duello ti aspetta!"
            ),
        ];
}
