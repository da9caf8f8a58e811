using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Research;

/// <summary>The texts of the research page and its windows.</summary>
internal sealed class ResearchPageTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new("R&D_PAGE", "Research", "Recherche", "Forschung", "Investigación", "Ricerca"),
            new("R&D_INDEX", "Car rating", "Performance", "Gesamtstärke", "Rendimiento", "Prestazioni"),
            new("R&D_DECK", "Setup", "Configuration", "Setup", "Configuración", "Assetto"),
            new(
                "R&D_CHARACTER",
                "Your car's strengths: the further out a corner lies, the stronger the car is there. Every circuit rewards something different.",
                "Les points forts de votre voiture : plus un sommet est éloigné, plus elle est forte dans ce domaine. Chaque circuit a ses exigences.",
                "Die Stärken deines Autos: Je weiter außen eine Ecke liegt, desto besser ist es dort. Jede Strecke verlangt etwas anderes.",
                "Los puntos fuertes de tu coche: cuanto más lejos está un vértice, mejor es en eso. Cada circuito pide algo distinto.",
                "I punti forti della tua auto: più un vertice è lontano, più l'auto è forte lì. Ogni circuito chiede qualcosa di diverso."
            ),
            new("R&D_POINTS", "Tuning points", "Points de réglage", "Tuningpunkte", "Puntos de ajuste", "Punti assetto"),
            new("R&D_PARTS", "All parts", "Toutes les pièces", "Alle Teile", "Todas las piezas", "Tutti i pezzi"),
            new(
                "R&D_WAY_DRAG",
                "Drag a part to a free slot",
                "Glissez une pièce sur une case libre",
                "Zieh ein Teil auf einen freien Platz",
                "Arrastra una pieza a un hueco libre",
                "Trascina un pezzo su un posto libero"
            ),
            new(
                "R&D_WAY_PRESS",
                "Pick a part, then choose a slot",
                "Prenez une pièce, puis sa case",
                "Nimm ein Teil und wähle seinen Platz",
                "Toma una pieza y elige su lugar",
                "Prendi un pezzo e scegli il suo posto"
            ),
            new("R&D_BY_COST", "Points", "Points", "Punkte", "Puntos", "Punti"),
            new(
                "R&D_LEVEL",
                "Level %%partLevel%%",
                "Niveau %%partLevel%%",
                "Stufe %%partLevel%%",
                "Nivel %%partLevel%%",
                "Livello %%partLevel%%"
            ),
            new(
                "R&D_LEAGUE",
                "League %%leagueTier%%",
                "Ligue %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Liga %%leagueTier%%",
                "Lega %%leagueTier%%"
            ),
            new("R&D_ELITE", "Elite league", "Ligue élite", "Elite-Liga", "Liga élite", "Lega élite"),
            new("R&D_NOT_FOUND", "Not found yet", "À trouver", "Noch zu finden", "Por encontrar", "Da trovare"),
            new(
                "R&D_DECK_LEVEL",
                "Level %%playerLevel%%",
                "Niveau %%playerLevel%%",
                "Level %%playerLevel%%",
                "Nivel %%playerLevel%%",
                "Livello %%playerLevel%%"
            ),
            new("R&D_TAKE_OUT", "Remove from car", "Retirer de la voiture", "Aus dem Auto nehmen", "Quitar del coche", "Togli dall'auto"),
            new("R&D_SLOT_EMPTY", "Win a duel", "Gagnez un duel", "Duell gewinnen", "Gana un duelo", "Vinci un duello"),
            new("R&D_SLOT_START", "Research", "Rechercher", "Erforschen", "Investigar", "Ricerca"),
            new("R&D_SLOT_DONE", "Open", "Ouvrir", "Öffnen", "Abrir", "Apri"),
            new("R&D_SLOT_SECOND", "At the same time", "En même temps", "Zugleich", "A la vez", "Insieme all'altro"),
            new(
                "R&D_BLUEPRINT",
                "Blueprint: %%rarity%%",
                "Plan : %%rarity%%",
                "Bauplan: %%rarity%%",
                "Plano: %%rarity%%",
                "Progetto: %%rarity%%"
            ),
            new(
                "R&D_PACK",
                "Gives you %%count%% parts for your car.",
                "Il devient %%count%% pièces pour votre voiture.",
                "Daraus werden %%count%% Teile für dein Auto.",
                "Se convierte en %%count%% piezas para tu coche.",
                "Diventa %%count%% pezzi per la tua auto."
            ),
            new(
                "R&D_PACK_SURE",
                "Gives you %%count%% parts for your car. At least %%count2%% × %%rarity%%.",
                "Il devient %%count%% pièces pour votre voiture. Au moins %%count2%% × %%rarity%%.",
                "Daraus werden %%count%% Teile für dein Auto. Mindestens %%count2%% × %%rarity%%.",
                "Se convierte en %%count%% piezas para tu coche. Al menos %%count2%% × %%rarity%%.",
                "Diventa %%count%% pezzi per la tua auto. Almeno %%count2%% × %%rarity%%."
            ),
            new(
                "R&D_START",
                "Research: %%duration%%",
                "Rechercher : %%duration%%",
                "Erforschen: %%duration%%",
                "Investigar: %%duration%%",
                "Ricerca: %%duration%%"
            ),
            new(
                "R&D_HURRY_TITLE",
                "Skip the wait?",
                "Les pièces tout de suite ?",
                "Teile sofort?",
                "¿Piezas ahora mismo?",
                "Pezzi subito?"
            ),
            new(
                "R&D_HURRY",
                "This research takes another %%remainingTime%%. Get the parts now for %%price%%?",
                "Cette recherche dure encore %%remainingTime%%. Recevoir les pièces maintenant pour %%price%% ?",
                "Diese Forschung dauert noch %%remainingTime%%. Die Teile sofort für %%price%% holen?",
                "Esta investigación dura aún %%remainingTime%%. ¿Conseguir las piezas ya por %%price%%?",
                "Questa ricerca dura ancora %%remainingTime%%. Vuoi i pezzi subito per %%price%%?"
            ),
            new(
                "R&D_HURRY_FIRST",
                "One blueprint at a time: this one goes first.",
                "Un plan après l'autre : celui-ci d'abord.",
                "Ein Bauplan nach dem anderen: Dieser kommt zuerst.",
                "Un plano tras otro: este va primero.",
                "Un progetto dopo l'altro: prima questo."
            ),
            new(
                "R&D_HURRY_BUTTON",
                "Now: %%price%%",
                "Maintenant : %%price%%",
                "Jetzt: %%price%%",
                "Ahora: %%price%%",
                "Adesso: %%price%%"
            ),
            new("R&D_FOUND", "New parts", "Nouvelles pièces", "Neue Teile", "Piezas nuevas", "Nuovi pezzi"),
            new("R&D_BETTER", "Upgrade", "Améliorer", "Verbessern", "Mejorar", "Migliora"),
            new(
                "R&D_GIVE_AWAY",
                "Recycle copies",
                "Recycler les doubles",
                "Doppelte verwerten",
                "Reciclar repetidas",
                "Ricicla i doppioni"
            ),
            new(
                "R&D_UPGRADE",
                "Upgrade: %%price%%",
                "Améliorer : %%price%%",
                "Verbessern: %%price%%",
                "Mejorar: %%price%%",
                "Migliora: %%price%%"
            ),
            new("R&D_UPGRADE_TITLE", "%%partType%%"),
            new(
                "R&D_UPGRADE_ABOUT",
                "%%partType%%: upgrade to level %%partLevel%% for %%price%%.",
                "%%partType%% passe au niveau %%partLevel%% pour %%price%%.",
                "%%partType%% erreicht Stufe %%partLevel%% für %%price%%.",
                "%%partType%% sube al nivel %%partLevel%% por %%price%%.",
                "%%partType%% sale al livello %%partLevel%% per %%price%%."
            ),
            new(
                "R&D_UPGRADE_REWARD",
                "+%%xp%% XP",
                "+%%xp%% d'expérience",
                "+%%xp%% Erfahrung",
                "+%%xp%% de experiencia",
                "+%%xp%% esperienza"
            ),
            new(
                "R&D_RECYCLE",
                "Recycle: %%price%%",
                "Recycler : %%price%%",
                "Verwerten: %%price%%",
                "Reciclar: %%price%%",
                "Ricicla: %%price%%"
            ),
            new("R&D_RECYCLE_FREE", "Recycle", "Recycler", "Verwerten", "Reciclar", "Ricicla"),
            new(
                "R&D_RECYCLE_ABOUT",
                "You have %%count%% spare copies of %%partType%%. You keep the part itself.",
                "Vous avez %%count%% doubles de %%partType%% en trop. Vous gardez la pièce elle-même.",
                "Du hast %%count%% überzählige Doppelte von %%partType%%. Das Teil selbst behältst du.",
                "Tienes %%count%% repetidas de %%partType%% que no necesitas. La pieza sigue siendo tuya.",
                "Hai %%count%% doppioni di %%partType%% che non ti servono. Il pezzo resta tuo."
            ),
            new(
                "R&D_RECYCLE_NEEDED",
                "This recycles all your copies (%%count%%), although the next level of %%partType%% takes %%needed%%. You keep the part itself.",
                "Tous vos doubles (%%count%%) partent au recyclage, alors que le prochain niveau de %%partType%% en demande %%needed%%. Vous gardez la pièce elle-même.",
                "Damit verwertest du alle Doppelten (%%count%%), obwohl du %%needed%% für die nächste Stufe von %%partType%% brauchst. Das Teil selbst behältst du.",
                "Así reciclas todas tus repetidas (%%count%%), aunque el próximo nivel de %%partType%% pide %%needed%%. La pieza sigue siendo tuya.",
                "Così ricicli tutti i doppioni (%%count%%), anche se il prossimo livello di %%partType%% ne richiede %%needed%%. Il pezzo resta tuo."
            ),
            new(
                "R&D_RECYCLE_REWARD",
                "You get %%value%% points",
                "Vous recevez %%value%% points",
                "Du bekommst %%value%% Punkte",
                "Recibes %%value%% puntos",
                "Ricevi %%value%% punti"
            ),
            new("R&D_RECYCLE_EACH", "%%rarity%%"),
        ];
}
