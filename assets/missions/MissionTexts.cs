using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Catalogs;

// Names and descriptions of missions.
internal sealed partial class MissionRecords : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("MISSION_DUELS", "Always racing", "Toujours en piste", "Immer im Rennen", "Siempre en pista", "Sempre in pista"),
            new(
                "MISSION_DUELS_TEXT",
                "Finish %%count%% duels.",
                "Terminez %%count%% duels.",
                "Fahre %%count%% Duelle zu Ende.",
                "Termina %%count%% duelos.",
                "Concludi %%count%% duelli."
            ),
            new("MISSION_SINGLE", "First laps", "Premiers tours", "Erste Runden", "Primeras vueltas", "Primi giri"),
            new(
                "MISSION_SINGLE_TEXT",
                "Finish a single race.",
                "Terminez une course simple.",
                "Beende ein Einzelrennen.",
                "Termina una carrera individual.",
                "Concludi una gara singola."
            ),
            new("MISSION_DISTANCE", "The long haul", "Longue route", "Langer Weg", "Largo camino", "Lunga strada"),
            new(
                "MISSION_DISTANCE_TEXT",
                "Drive %%count%% in single races.",
                "Parcourez %%count%% en course simple.",
                "Fahre %%count%% in Einzelrennen.",
                "Recorre %%count%% en carreras individuales.",
                "Percorri %%count%% in gare singole."
            ),
            new("MISSION_RANK", "On the podium", "Sur le podium", "Auf dem Podest", "En el podio", "Sul podio"),
            new(
                "MISSION_RANK_TEXT",
                "Finish %%currentRanking%% or better in a single race.",
                "Terminez une course simple %%currentRanking%% ou mieux.",
                "Beende ein Einzelrennen als %%currentRanking%% oder besser.",
                "Termina una carrera individual %%currentRanking%% o mejor.",
                "Concludi una gara singola %%currentRanking%% o meglio."
            ),
            new("MISSION_WIN", "Winner", "Vainqueur", "Siegertyp", "Ganador", "Vincitore"),
            new(
                "MISSION_WIN_TEXT",
                "Duels to win: %%count%%.",
                "Duels à gagner : %%count%%.",
                "Gewinne Duelle: %%count%%.",
                "Duelos por ganar: %%count%%.",
                "Duelli da vincere: %%count%%."
            ),
            new("MISSION_LEAGUE", "Moving up", "Plus haut", "Weiter oben", "Más arriba", "Più in alto"),
            new(
                "MISSION_LEAGUE_TEXT",
                "Reach league %%leagueTier%%.",
                "Atteignez la ligue %%leagueTier%%.",
                "Erreiche Liga %%leagueTier%%.",
                "Llega a la liga %%leagueTier%%.",
                "Raggiungi la lega %%leagueTier%%."
            ),
            new("MISSION_BESTLEAGUE", "At the top", "Au sommet", "Ganz oben", "En la cima", "In vetta"),
            new(
                "MISSION_BESTLEAGUE_TEXT",
                "Reach the elite league.",
                "Atteignez la ligue élite.",
                "Erreiche die Elite-Liga.",
                "Llega a la liga élite.",
                "Raggiungi la lega élite."
            ),
            new("MISSION_CLEAN", "Not a scratch", "Sans une égratignure", "Ohne Kratzer", "Ni un rasguño", "Neanche un graffio"),
            new(
                "MISSION_CLEAN_TEXT",
                "Finish a single race without touching another car.",
                "Terminez une course simple sans toucher une autre voiture.",
                "Beende ein Einzelrennen, ohne ein anderes Auto zu berühren.",
                "Termina una carrera individual sin tocar otro coche.",
                "Concludi una gara singola senza toccare un'altra auto."
            ),
            new("MISSION_START", "Off the line", "Départ canon", "Blitzstart", "Salida perfecta", "Partenza lampo"),
            new(
                "MISSION_START_TEXT",
                "Perfect starts in single races: %%count%%.",
                "Départs parfaits en course simple : %%count%%.",
                "Perfekte Starts in Einzelrennen: %%count%%.",
                "Salidas perfectas en carreras individuales: %%count%%.",
                "Partenze perfette in gare singole: %%count%%."
            ),
            new("MISSION_GRANDPRIX", "On the calendar", "Au calendrier", "Im Kalender", "En el calendario", "In calendario"),
            new(
                "MISSION_GRANDPRIX_TEXT",
                "Finish a grand prix session.",
                "Terminez une séance d'un grand prix.",
                "Beende eine Session eines Grand Prix.",
                "Termina una sesión de un gran premio.",
                "Concludi una sessione di un gran premio."
            ),
            new("MISSION_STREAK", "Unbeaten", "Invaincu", "Ungeschlagen", "Invicto", "Imbattuto"),
            new(
                "MISSION_STREAK_TEXT",
                "Win %%count%% duels in a row.",
                "Gagnez %%count%% duels d'affilée.",
                "Gewinne %%count%% Duelle in Folge.",
                "Gana %%count%% duelos seguidos.",
                "Vinci %%count%% duelli di fila."
            ),
            new("MISSION_NOASSIST", "All by yourself", "Tout seul", "Ganz allein", "Por ti mismo", "Da solo"),
            new(
                "MISSION_NOASSIST_TEXT",
                "Finish a single race without braking or steering aids.",
                "Terminez une course simple sans aide au freinage ni à la direction.",
                "Beende ein Einzelrennen ohne Brems- und Lenkhilfe.",
                "Termina una carrera individual sin ayuda de frenado ni de dirección.",
                "Concludi una gara singola senza aiuti a freni e sterzo."
            ),
            new("MISSION_LAPS", "Staying power", "Endurance", "Ausdauer", "Resistencia", "Resistenza"),
            new(
                "MISSION_LAPS_TEXT",
                "Finish a single race of %%count%% laps or more.",
                "Terminez une course simple de %%count%% tours ou plus.",
                "Beende ein Einzelrennen mit mindestens %%count%% Runden.",
                "Termina una carrera individual de %%count%% vueltas o más.",
                "Concludi una gara singola di almeno %%count%% giri."
            ),
            new("MISSION_CLEANDUEL", "Fair fight", "Combat loyal", "Faires Duell", "Juego limpio", "Sfida leale"),
            new(
                "MISSION_CLEANDUEL_TEXT",
                "Win a duel without touching your rival.",
                "Gagnez un duel sans toucher votre rival.",
                "Gewinne ein Duell, ohne deinen Gegner zu berühren.",
                "Gana un duelo sin tocar a tu rival.",
                "Vinci un duello senza toccare il rivale."
            ),
            new("MISSION_TRACK", "Postcard", "Carte postale", "Ansichtskarte", "Postal", "Cartolina"),
            new(
                "MISSION_TRACK_TEXT",
                "Duels to race at %%raceName%%: %%count%%.",
                "Duels à disputer à %%raceName%% : %%count%%.",
                "%%raceName%%: Fahre dort Duelle (%%count%%).",
                "%%raceName%%: corre duelos allí (%%count%%).",
                "%%raceName%%: corri duelli lì (%%count%%)."
            ),
            new("MISSION_TRACKWIN", "Home ground", "Terrain conquis", "Heimsieg", "Territorio propio", "Padrone di casa"),
            new(
                "MISSION_TRACKWIN_TEXT",
                "Duels to win at %%raceName%%: %%count%%.",
                "Duels à gagner à %%raceName%% : %%count%%.",
                "%%raceName%%: Gewinne dort Duelle (%%count%%).",
                "%%raceName%%: gana duelos allí (%%count%%).",
                "%%raceName%%: vinci duelli lì (%%count%%)."
            ),
            new("MISSION_LEAD", "Out of sight", "Hors de vue", "Außer Sicht", "Fuera de alcance", "Irraggiungibile"),
            new(
                "MISSION_LEAD_TEXT",
                "Win a duel by %%duration%% s or more.",
                "Gagnez un duel avec %%duration%% s d'avance ou plus.",
                "Gewinne ein Duell mit mindestens %%duration%% s Vorsprung.",
                "Gana un duelo por %%duration%% s o más.",
                "Vinci un duello con almeno %%duration%% s di vantaggio."
            ),
            new("MISSION_HIGHER", "Giant killer", "Tombeur de géants", "Favoritenschreck", "Matagigantes", "Ammazzagrandi"),
            new(
                "MISSION_HIGHER_TEXT",
                "Beat a rival who has more cups than you.",
                "Battez un rival qui a plus de coupes que vous.",
                "Schlage einen Gegner, der mehr Pokale hat als du.",
                "Vence a un rival que tenga más copas que tú.",
                "Batti un rivale che ha più coppe di te."
            ),
            new("MISSION_SEGMENT", "Specialist", "Spécialiste", "Spezialist", "Especialista", "Specialista"),
            new(
                "MISSION_SEGMENT_TEXT",
                "Duels to race: %%segment%% (%%count%%).",
                "Duels à disputer : %%segment%% (%%count%%).",
                "Fahre Duelle dieser Art: %%segment%% (%%count%%).",
                "Duelos por correr: %%segment%% (%%count%%).",
                "Duelli da correre: %%segment%% (%%count%%)."
            ),
            new("MISSION_SPEED", "Flat out", "Pied au plancher", "Vollgas", "A fondo", "A tavoletta"),
            new(
                "MISSION_SPEED_TEXT",
                "Reach %%speed%% in a duel and win it.",
                "Atteignez %%speed%% dans un duel et gagnez-le.",
                "Erreiche %%speed%% in einem Duell, und gewinne es.",
                "Alcanza %%speed%% en un duelo y gánalo.",
                "Raggiungi %%speed%% in un duello e vincilo."
            ),
            new("MISSION_HARD", "The hard way", "À la dure", "Die harte Tour", "Por las malas", "Alla dura"),
            new(
                "MISSION_HARD_TEXT",
                "Finish %%currentRanking%% or better in a single race on hard.",
                "Terminez une course simple difficile %%currentRanking%% ou mieux.",
                "Beende ein schweres Einzelrennen als %%currentRanking%% oder besser.",
                "Termina una carrera individual difícil %%currentRanking%% o mejor.",
                "Concludi una gara singola difficile %%currentRanking%% o meglio."
            ),
            new("MISSION_LIVERY", "New clothes", "Nouvelle tenue", "Neue Kleider", "Traje nuevo", "Abito nuovo"),
            new(
                "MISSION_LIVERY_TEXT",
                "Choose another livery for your car, not just new colours.",
                "Choisissez une autre livrée, pas seulement d'autres couleurs.",
                "Gib deinem Auto ein anderes Design, nicht nur neue Farben.",
                "Elige otra decoración para tu coche, no solo otros colores.",
                "Scegli un'altra livrea per la tua auto, non solo altri colori."
            ),
            new("MISSION_UPGRADE", "Fine tuning", "Réglages fins", "Feinschliff", "Puesta a punto", "Messa a punto"),
            new(
                "MISSION_UPGRADE_TEXT",
                "Upgrade one of your parts.",
                "Améliorez une de vos pièces.",
                "Verbessere eines deiner Teile.",
                "Mejora una de tus piezas.",
                "Migliora uno dei tuoi pezzi."
            ),
            new("MISSION_FASTTRACK", "No patience", "Sans patience", "Keine Geduld", "Sin paciencia", "Senza pazienza"),
            new(
                "MISSION_FASTTRACK_TEXT",
                "Finish researching a blueprint instantly.",
                "Terminez tout de suite la recherche d'un plan.",
                "Schließe die Forschung an einem Bauplan sofort ab.",
                "Termina al instante la investigación de un plano.",
                "Completa subito la ricerca di un progetto."
            ),
            new("MISSION_LOOK", "Touch of colour", "Touche de couleur", "Farbtupfer", "Toque de color", "Tocco di colore"),
            new(
                "MISSION_LOOK_TEXT",
                "Change a colour or sticker on your car.",
                "Changez une couleur ou un autocollant de votre voiture.",
                "Ändere eine Farbe oder einen Aufkleber an deinem Auto.",
                "Cambia un color o una pegatina de tu coche.",
                "Cambia un colore o un adesivo della tua auto."
            ),
            new("MISSION_FREEBOX", "Something for nothing", "C'est cadeau", "Geschenkt", "De regalo", "In regalo"),
            new(
                "MISSION_FREEBOX_TEXT",
                "Open today's free box in the shop.",
                "Ouvrez la boîte gratuite du jour dans la boutique.",
                "Öffne die heutige Gratiskiste im Shop.",
                "Abre la caja gratis del día en la tienda.",
                "Apri la scatola gratis del giorno nel negozio."
            ),
            new("MISSION_COLOUR", "Fresh paint", "Peinture fraîche", "Frisch gestrichen", "Recién pintado", "Vernice fresca"),
            new(
                "MISSION_COLOUR_TEXT",
                "Change a colour on your car.",
                "Changez une couleur de votre voiture.",
                "Gib deinem Auto eine andere Farbe.",
                "Cambia un color de tu coche.",
                "Cambia un colore della tua auto."
            ),
            new("MISSION_STICKER", "Stuck on you", "Ça colle", "Klebt", "Bien pegado", "Ben incollato"),
            new(
                "MISSION_STICKER_TEXT",
                "Change a sticker on your car.",
                "Changez un autocollant de votre voiture.",
                "Ändere einen Aufkleber an deinem Auto.",
                "Cambia una pegatina de tu coche.",
                "Cambia un adesivo della tua auto."
            ),
            new("MISSION_STICKERS", "Signed", "Signé", "Handschrift", "Con firma", "Firmato"),
            new(
                "MISSION_STICKERS_TEXT",
                "Put your name and a picture on your car.",
                "Mettez votre nom et une image sur votre voiture.",
                "Klebe deinen Namen und ein Bild auf dein Auto.",
                "Pon tu nombre y un dibujo en tu coche.",
                "Metti il tuo nome e un disegno sulla tua auto."
            ),
            new("MISSION_ELITE", "Among the best", "Parmi les meilleurs", "Unter den Besten", "Entre los mejores", "Tra i migliori"),
            new(
                "MISSION_ELITE_TEXT",
                "Reach tier %%leagueTier%% of the elite league.",
                "Atteignez la division %%leagueTier%% de la ligue élite.",
                "Erreiche Stufe %%leagueTier%% der Elite-Liga.",
                "Llega al nivel %%leagueTier%% de la liga élite.",
                "Raggiungi il livello %%leagueTier%% della lega élite."
            ),
            new("MISSION_ESPORT", "Qualifier", "Qualification", "Qualifikation", "Clasificatorio", "Qualificazione"),
            new(
                "MISSION_ESPORT_TEXT",
                "%%raceName%%, %%lapNumber%% laps in %%time%%. Maximum car rating: %%count%%.",
                "%%raceName%%, %%lapNumber%% tours en %%time%%. Performance : %%count%% au plus.",
                "%%raceName%%, %%lapNumber%% Runden in %%time%%. Stärke des Autos: höchstens %%count%%.",
                "%%raceName%%, %%lapNumber%% vueltas en %%time%%. Rendimiento: %%count%% como máximo.",
                "%%raceName%%, %%lapNumber%% giri in %%time%%. Prestazioni: al massimo %%count%%."
            ),
        ];
}
