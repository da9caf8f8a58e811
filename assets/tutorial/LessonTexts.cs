using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Tutorial;

/// <summary>What the first lessons say. The names of keys are those that the player has in hand.</summary>
internal sealed class LessonTexts : IScreenTexts
{
    public static GameText[] Texts =>
    [
        // True before the lights change and afterwards: it stays until the car moves.
        new("LESSON_CLUTCH", "Hold %%clutch%% and %%throttle%% until the lights are green, then let %%clutch%% go",
            "Maintenez %%clutch%% et %%throttle%% jusqu'au feu vert, puis relâchez %%clutch%%",
            "Halte %%clutch%% und %%throttle%%, bis die Ampel grün ist. Dann lass %%clutch%% los", "Mantén %%clutch%% y %%throttle%% hasta la luz verde. Luego suelta %%clutch%%",
            "Tieni %%clutch%% e %%throttle%% fino al verde, poi rilascia %%clutch%%"),
        new("LESSON_STEER", "%%wheel%%: stay on the line", "%%wheel%% : restez sur la trajectoire", "%%wheel%%: bleib auf der Linie", "%%wheel%%: sigue la trazada",
            "%%wheel%%: resta sulla traiettoria"),
        new("LESSON_BRAKE", "%%brake%%: brake where the line turns red", "%%brake%% : freinez là où la ligne devient rouge", "%%brake%%: bremse, wo die Linie rot wird",
            "%%brake%%: frena donde la línea se vuelve roja", "%%brake%%: frena dove la linea diventa rossa"),
        new("LESSON_PLACE", "Your place stands on the left. Be first at the line", "Votre place est à gauche. Soyez premier sur la ligne",
            "Dein Platz steht links. Sei als Erster im Ziel", "Tu puesto está a la izquierda. Cruza la meta el primero", "La tua posizione è a sinistra. Taglia il traguardo per primo"),
        new("LESSON_CONTACT", "A touch costs points and slows your engine", "Un contact coûte des points et freine votre moteur", "Berührungen kosten Punkte und bremsen den Motor",
            "Un toque cuesta puntos y frena tu motor", "Un contatto costa punti e rallenta il motore"),
        new("LESSON_SECTORS", "In green sectors you are faster than your rival, in red ones slower", "Secteur vert : plus rapide que votre rival. Rouge : plus lent", "In grünen Sektoren bist du schneller als dein Rivale, in roten langsamer",
            "Sector verde: más rápido que tu rival. Rojo: más lento", "Settore verde: più veloce del rivale. Rosso: più lento"),
        new("LESSON_WING", "%%clutch%% opens your rear wing: faster on this straight", "%%clutch%% ouvre l'aileron : plus vite dans cette ligne droite",
            "%%clutch%% öffnet den Heckflügel: schneller auf dieser Geraden", "%%clutch%% abre el alerón: más rápido en esta recta",
            "%%clutch%% apre l'ala: più veloce su questo rettilineo"),
        new("LESSON_BLUEPRINT", "You have won a blueprint. Press it to see what it becomes", "Vous avez gagné un plan. Appuyez dessus pour voir ce qu'il devient",
            "Du hast eine Blaupause gewonnen. Drück darauf und sieh, was daraus wird", "Has ganado un plano. Púlsalo para ver en qué se convierte",
            "Hai vinto un progetto. Premilo per vedere cosa diventa"),
        new("LESSON_PARTS", "New parts for your car! They are waiting in research", "De nouvelles pièces ! Elles vous attendent dans la recherche",
            "Neue Teile für deinen Wagen! Sie warten in der Forschung", "¡Piezas nuevas para tu coche! Te esperan en investigación",
            "Nuovi pezzi per la tua auto! Ti aspettano nella ricerca"),
        new("LESSON_FIT", "Take a part from the list and put it into the first place", "Prenez une pièce dans la liste et placez-la au premier emplacement",
            "Nimm ein Teil aus der Liste und setz es auf den ersten Platz", "Toma una pieza de la lista y ponla en el primer hueco",
            "Prendi un pezzo dalla lista e mettilo nel primo posto"),
        new("LESSON_FITTED", "Your car is faster now. Go back and try it in a duel", "Votre voiture est plus rapide. Revenez et essayez-la en duel",
            "Dein Wagen ist jetzt schneller. Geh zurück und teste ihn im Duell", "Tu coche es más rápido. Vuelve y pruébalo en un duelo",
            "Ora la tua auto è più veloce. Torna indietro e provala in un duello"),
        new("LESSON_LEAGUES", "Duels bring cups. They lead you up this road, from one prize to the next", "Les duels rapportent des coupes : elles vous mènent de prix en prix",
            "Duelle bringen Pokale. Sie führen dich hier hinauf, von Preis zu Preis", "Los duelos dan copas: te llevan por este camino, de premio en premio",
            "I duelli portano coppe: ti fanno salire, di premio in premio"),
        new("LESSON_AIDS", "You are fast!", "Vous êtes rapide !", "Du bist schnell!", "¡Eres rápido!", "Sei veloce!"),
        new("LESSON_AIDS_WHY", "The driving aids hold you back. Would you like to try with fewer of them?", "Les aides à la conduite vous freinent. Voulez-vous essayer avec moins d'aide ?",
            "Die Fahrhilfen bremsen dich. Möchtest du es mit weniger Hilfe versuchen?", "Las ayudas te frenan. ¿Quieres probar con menos?",
            "Gli aiuti alla guida ti frenano. Vuoi provare con meno aiuti?"),
        new("LESSON_AIDS_TRY", "Let me try", "J'essaie", "Ich versuch's", "Quiero probar", "Ci provo"),
        new("LESSON_AIDS_KEEP", "No, thanks", "Non merci", "Nein danke", "No, gracias", "No, grazie"),
        new("LESSON_END", "Well driven!", "Bien piloté !", "Gut gefahren!", "¡Bien conducido!", "Ben guidato!"),
        new("LESSON_END_WHY", "You know all that a driver needs. From now on the whole game is open to you.", "Vous savez tout ce qu'un pilote doit savoir. Le jeu entier vous est ouvert.",
            "Du weißt alles, was ein Fahrer braucht. Ab jetzt steht dir das ganze Spiel offen.", "Sabes todo lo que un piloto necesita. Desde ahora tienes el juego entero abierto.",
            "Sai tutto ciò che serve a un pilota. Da ora tutto il gioco è aperto."),
        new("LESSON_NAME", "What do they call you?", "Comment vous appelle-t-on ?", "Wie nennt man dich?", "¿Cómo te llaman?", "Come ti chiamano?"),
        new("LESSON_NAME_WHY", "Rivals read it beside your car and on every board.", "Vos rivaux le lisent à côté de votre voiture et sur chaque tableau.",
            "Rivalen lesen es neben deinem Wagen und auf jeder Tafel.", "Tus rivales lo leen junto a tu coche y en todas las tablas.",
            "I rivali lo leggono accanto alla tua auto e su ogni tabellone."),
        new("LESSON_REMINDER", "Your next duel is waiting!", "Votre prochain duel vous attend !", "Dein nächstes Duell wartet!", "¡Tu próximo duelo te espera!",
            "Il tuo prossimo duello ti aspetta!"),
    ];
}
