using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Research;

/// <summary>What the page of research says, and the windows over it.</summary>
internal sealed class ResearchPageTexts : IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("R&D_PAGE", "Research", "Recherche", "Forschung", "Investigación", "Ricerca"),
        new("R&D_INDEX", "Car strength", "Force de la voiture", "Stärke des Autos", "Fuerza del coche", "Forza dell'auto"),
        new("R&D_DECK", "Set of parts", "Jeu de pièces", "Teilesatz", "Juego de piezas", "Set di pezzi"),
        new("R&D_POINTS", "Tuning points", "Points de réglage", "Tuningpunkte", "Puntos de ajuste", "Punti assetto"),
        new("R&D_PARTS", "All parts", "Toutes les pièces", "Alle Teile", "Todas las piezas", "Tutti i pezzi"),
        new("R&D_BY_COST", "Points", "Points", "Punkte", "Puntos", "Punti"),
        new("R&D_PARTS_ABOUT", "Win duels, research their blueprints, and fit what you find. Which parts make your car better at …",
            "Gagnez des duels, étudiez leurs plans et montez ce que vous trouvez. Quelles pièces améliorent …",
            "Gewinne Duelle, erforsche ihre Baupläne und bau ein, was du findest. Welche Teile verbessern …",
            "Gana duelos, investiga sus planos y monta lo que encuentres. Qué piezas mejoran …",
            "Vinci duelli, studia i loro progetti e monta ciò che trovi. Quali pezzi migliorano …"),
        new("R&D_LEVEL", "Level %%partLevel%%", "Niveau %%partLevel%%", "Stufe %%partLevel%%", "Nivel %%partLevel%%", "Livello %%partLevel%%"),
        new("R&D_LEAGUE", "League %%leagueTier%%", "Ligue %%leagueTier%%", "Liga %%leagueTier%%", "Liga %%leagueTier%%", "Lega %%leagueTier%%"),
        new("R&D_ELITE", "Elite league", "Ligue d'élite", "Elite-Liga", "Liga de élite", "Lega d'élite"),
        new("R&D_NOT_FOUND", "To be found", "À trouver", "Noch zu finden", "Por encontrar", "Da trovare"),
        new("R&D_DECK_LEVEL", "Level %%playerLevel%%", "Niveau %%playerLevel%%", "Stufe %%playerLevel%%", "Nivel %%playerLevel%%", "Livello %%playerLevel%%"),
        new("R&D_TAKE_OUT", "Take out of the car", "Retirer de la voiture", "Aus dem Auto nehmen", "Quitar del coche", "Togli dall'auto"),

        new("R&D_SLOT_EMPTY", "Win a duel", "Gagnez un duel", "Duell gewinnen", "Gana un duelo", "Vinci un duello"),
        new("R&D_SLOT_START", "Research", "Étudier", "Erforschen", "Investigar", "Studia"),
        new("R&D_SLOT_DONE", "Take the parts", "Prendre les pièces", "Teile nehmen", "Coger las piezas", "Prendi i pezzi"),
        new("R&D_SLOT_SECOND", "Beside the other", "En même temps", "Zugleich", "A la vez", "Insieme all'altro"),

        new("R&D_BLUEPRINT", "Blueprint: %%rarity%%", "Plan : %%rarity%%", "Bauplan: %%rarity%%", "Plano: %%rarity%%", "Progetto: %%rarity%%"),
        new("R&D_PACK", "It becomes %%count%% parts for your car.", "Il devient %%count%% pièces pour votre voiture.", "Daraus werden %%count%% Teile für dein Auto.",
            "Se convierte en %%count%% piezas para tu coche.", "Diventa %%count%% pezzi per la tua auto."),
        new("R&D_PACK_SURE", "It becomes %%count%% parts for your car. Certain among them, %%rarity%%: %%count2%%.",
            "Il devient %%count%% pièces pour votre voiture. À coup sûr parmi elles, %%rarity%% : %%count2%%.",
            "Daraus werden %%count%% Teile für dein Auto. Sicher darunter, %%rarity%%: %%count2%%.",
            "Se convierte en %%count%% piezas para tu coche. Seguro entre ellas, %%rarity%%: %%count2%%.",
            "Diventa %%count%% pezzi per la tua auto. Di certo tra questi, %%rarity%%: %%count2%%."),
        new("R&D_START", "Research: %%duration%%", "Étudier : %%duration%%", "Erforschen: %%duration%%", "Investigar: %%duration%%", "Studia: %%duration%%"),
        new("R&D_HURRY_TITLE", "Parts at once?", "Les pièces tout de suite ?", "Teile sofort?", "¿Piezas ahora mismo?", "Pezzi subito?"),
        new("R&D_HURRY", "This research goes on for %%remainingTime%%. For %%price%% the parts are yours now.",
            "Cette recherche dure encore %%remainingTime%%. Pour %%price%%, les pièces sont à vous maintenant.",
            "Diese Forschung dauert noch %%remainingTime%%. Für %%price%% gehören die Teile dir jetzt.",
            "Esta investigación dura aún %%remainingTime%%. Por %%price%% las piezas son tuyas ya.",
            "Questa ricerca dura ancora %%remainingTime%%. Per %%price%% i pezzi sono subito tuoi."),
        new("R&D_HURRY_FIRST", "One blueprint after the other: this one comes first.", "Un plan après l'autre : celui-ci d'abord.",
            "Ein Bauplan nach dem anderen: Dieser kommt zuerst.", "Un plano tras otro: este va primero.", "Un progetto dopo l'altro: prima questo."),
        new("R&D_HURRY_BUTTON", "Now: %%price%%", "Maintenant : %%price%%", "Jetzt: %%price%%", "Ahora: %%price%%", "Adesso: %%price%%"),
        new("R&D_FOUND", "New parts", "Nouvelles pièces", "Neue Teile", "Piezas nuevas", "Nuovi pezzi"),

        new("R&D_BETTER", "Improve", "Améliorer", "Verbessern", "Mejorar", "Migliora"),
        new("R&D_GIVE_AWAY", "Give copies away", "Céder les doubles", "Doppelte abgeben", "Ceder repetidas", "Cedi i doppioni"),
        new("R&D_UPGRADE", "Improve: %%price%%", "Améliorer : %%price%%", "Verbessern: %%price%%", "Mejorar: %%price%%", "Migliora: %%price%%"),
        new("R&D_UPGRADE_TITLE", "%%partType%%"),
        new("R&D_UPGRADE_ABOUT", "%%partType%% reaches level %%partLevel%% for %%price%%.", "%%partType%% passe au niveau %%partLevel%% pour %%price%%.",
            "%%partType%% erreicht Stufe %%partLevel%% für %%price%%.", "%%partType%% sube al nivel %%partLevel%% por %%price%%.",
            "%%partType%% sale al livello %%partLevel%% per %%price%%."),
        new("R&D_UPGRADE_REWARD", "+%%xp%% experience", "+%%xp%% d'expérience", "+%%xp%% Erfahrung", "+%%xp%% de experiencia", "+%%xp%% esperienza"),
        new("R&D_RECYCLE", "Give away: %%price%%", "Céder : %%price%%", "Abgeben: %%price%%", "Ceder: %%price%%", "Cedi: %%price%%"),
        new("R&D_RECYCLE_FREE", "Give away", "Céder", "Abgeben", "Ceder", "Cedi"),
        new("R&D_RECYCLE_ABOUT", "You have %%count%% copies that you don't need for %%partType%%. The part itself stays yours.",
            "Vous avez %%count%% doubles de %%partType%% dont vous n'avez pas besoin. La pièce elle-même reste à vous.",
            "Du hast %%count%% Doppelte von %%partType%%, die du nicht brauchst. Das Teil selbst behältst du.",
            "Tienes %%count%% repetidas de %%partType%% que no necesitas. La pieza sigue siendo tuya.",
            "Hai %%count%% doppioni di %%partType%% che non ti servono. Il pezzo resta tuo."),
        new("R&D_RECYCLE_REWARD", "You get %%value%% points", "Vous recevez %%value%% points", "Du bekommst %%value%% Punkte", "Recibes %%value%% puntos", "Ricevi %%value%% punti"),
        new("R&D_RECYCLE_EACH", "%%rarity%%"),
    ];
}
