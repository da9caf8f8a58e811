using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens;

/// <summary>Texts of the elite league's windows.</summary>
internal sealed class EliteTexts : IScreenTexts
{
    public static GameText[] Texts =>
        [
            new(
                "ELITE_SEASON_OVER",
                "The season is over",
                "La saison est terminée",
                "Die Saison ist zu Ende",
                "La temporada ha terminado",
                "La stagione è finita"
            ),
            new(
                "ELITE_MONTH",
                "%%leagueSeasonName%% %%date%%",
                "%%leagueSeasonName%% %%date%%",
                "%%leagueSeasonName%% %%date%%",
                "%%leagueSeasonName%% %%date%%",
                "%%leagueSeasonName%% %%date%%"
            ),
            new(
                "ELITE_PRIZE_WAITS",
                "Your tier %%leagueTier%% prize is waiting.",
                "Le prix de la division %%leagueTier%% vous attend.",
                "Der Preis der Stufe %%leagueTier%% wartet auf dich.",
                "El premio del nivel %%leagueTier%% te espera.",
                "Il premio del livello %%leagueTier%% ti aspetta."
            ),
            new("ELITE_SEASON", "Season", "Saison", "Saison", "Temporada", "Stagione"),
            new("ELITE_PLACE", "Rank", "Place", "Platz", "Puesto", "Posto"),
            new("ELITE_CUPS", "Cups", "Coupes", "Pokale", "Copas", "Coppe"),
            new(
                "ELITE_PRIZE",
                "%%leagueSeasonName%% Season prize",
                "%%leagueSeasonName%% Prix de la saison",
                "%%leagueSeasonName%% Saisonpreis",
                "%%leagueSeasonName%% Premio de temporada",
                "%%leagueSeasonName%% Premio di stagione"
            ),
            new(
                "ELITE_PRIZE_TIER",
                "Tier %%leagueTier%% prize",
                "Prix de la division %%leagueTier%%",
                "Preis der Stufe %%leagueTier%%",
                "Premio del nivel %%leagueTier%%",
                "Premio del livello %%leagueTier%%"
            ),
            new("ELITE_FROM", "Cups needed", "Coupes nécessaires", "Nötige Pokale", "Copas necesarias", "Coppe necessarie"),
            new("ELITE_NEW_SEASON", "A new season", "Une nouvelle saison", "Eine neue Saison", "Una nueva temporada", "Una nuova stagione"),
            new(
                "ELITE_RESET_IN",
                "You start in tier %%leagueTier%% with %%count%%",
                "Vous commencez en division %%leagueTier%% avec %%count%%",
                "Du beginnst auf Stufe %%leagueTier%% mit %%count%%",
                "Empiezas en el nivel %%leagueTier%% con %%count%%",
                "Cominci nel livello %%leagueTier%% con %%count%%"
            ),
            new(
                "ELITE_RESET_OUT",
                "You continue in league %%leagueTier%% with %%count%%",
                "Vous continuez en ligue %%leagueTier%% avec %%count%%",
                "Du fährst weiter in Liga %%leagueTier%% mit %%count%%",
                "Sigues en la liga %%leagueTier%% con %%count%%",
                "Continui nella lega %%leagueTier%% con %%count%%"
            ),
            new(
                "ELITE_RESET",
                "All elite drivers start the new season close together again. Good luck!",
                "Pour la nouvelle saison, tous les pilotes d'élite repartent au coude à coude. Bonne chance !",
                "In der neuen Saison beginnen alle Elite-Fahrer wieder dicht beieinander. Viel Glück!",
                "En la nueva temporada, todos los pilotos de élite empiezan otra vez muy igualados. ¡Suerte!",
                "Nella nuova stagione tutti i piloti d'élite ripartono vicini. Buona fortuna!"
            ),
            new(
                "ELITE_NO_PRIZE",
                "It’s over. No prize this time.",
                "C’est terminé. Il n’y a pas de prix cette fois.",
                "Es ist vorbei. Diesmal gibt es keinen Preis.",
                "Ha terminado. Esta vez no hay premio.",
                "È finita. Questa volta non c’è un premio."
            ),
            new(
                "ELITE_COMPLETED",
                "Completed",
                "Couru jusqu’au bout",
                "Bis zum Ende gefahren",
                "Corrido hasta el final",
                "Corso fino in fondo"
            ),
            new(
                "ELITE_BOARD",
                "%%leagueSeasonName%% Elite standings",
                "%%leagueSeasonName%% Classement de l’élite",
                "%%leagueSeasonName%% Rangliste der Elite",
                "%%leagueSeasonName%% Clasificación de élite",
                "%%leagueSeasonName%% Classifica d’élite"
            ),
            new("ELITE_BOARD_OPEN", "Standings", "Classement", "Rangliste", "Clasificación", "Classifica"),
            new("ELITE_BOARD_OWN", "Around you", "Autour de vous", "Rund um dich", "Cerca de ti", "Intorno a te"),
            new("ELITE_BOARD_TIERS", "All tiers", "Toutes les divisions", "Alle Stufen", "Todos los niveles", "Tutti i livelli"),
            new("ELITE_BOARD_DUELS", "Duels", "Duels", "Duelle", "Duelos", "Duelli"),
            new(
                "ELITE_BOARD_NOBODY",
                "Nobody has reached this tier yet. For most of the month, everyone races in the tiers below.",
                "Personne n’a encore atteint cette division. Presque tout le mois, tous roulent dans les divisions inférieures.",
                "Diese Stufe hat noch niemand erreicht. Die meiste Zeit des Monats fahren alle auf den Stufen darunter.",
                "Nadie ha llegado aún a este nivel. Casi todo el mes, todos corren en los niveles inferiores.",
                "Nessuno ha ancora raggiunto questo livello. Per quasi tutto il mese tutti corrono nei livelli inferiori."
            ),
            new(
                "ELITE_BOARD_FAILED",
                "The standings aren’t available right now. Please try again later.",
                "Le classement est indisponible. Réessayez plus tard.",
                "Die Rangliste ist gerade nicht verfügbar. Bitte versuche es später noch einmal.",
                "La clasificación no está disponible. Inténtalo más tarde.",
                "La classifica non è disponibile. Riprova più tardi."
            ),
            new(
                "ELITE_CHAMPION",
                "Champion of the month",
                "Le champion du mois",
                "Der Meister des Monats",
                "El campeón del mes",
                "Il campione del mese"
            ),
            new(
                "ELITE_CHAMPION_SEASON",
                "An elite season runs from the first Monday of one month to the first Monday of the next. Every duel you win earns cups.",
                "Une saison de la ligue élite va du premier lundi du mois à celui du mois suivant. Chaque duel gagné rapporte des coupes.",
                "Eine Saison der Elite-Liga dauert vom ersten Montag eines Monats bis zu dem des nächsten. Jedes gewonnene Duell bringt Pokale.",
                "Una temporada de la liga élite va del primer lunes de un mes al del siguiente. Cada duelo ganado da copas.",
                "Una stagione della lega élite va dal primo lunedì di un mese a quello del successivo. Ogni duello vinto porta coppe."
            ),
            new(
                "ELITE_CHAMPION_TIERS",
                "Your cups decide your tier. At the end, every tier has its own prize, and the leader of tier 1 is champion.",
                "Vos coupes décident de votre division. À la fin, chaque division reçoit son prix, et le premier de la division 1 est champion.",
                "Deine Pokale entscheiden über deine Stufe. Am Ende bekommt jede Stufe ihren Preis, und wer auf Stufe 1 vorne liegt, ist Meister.",
                "Tus copas deciden tu nivel. Al final cada nivel recibe su premio, y quien lidera el nivel 1 es el campeón.",
                "Le tue coppe decidono il tuo livello. Alla fine ogni livello riceve il suo premio, e chi guida il livello 1 è il campione."
            ),
            new(
                "ELITE_CHAMPION_HELP",
                "Missions earn you points and tickets that make your car faster. Esports missions, in the elite league, open the Esports Masters.",
                "Les missions rapportent des points et des tickets qui rendront votre voiture plus rapide. Les missions e-sport de la ligue élite ouvrent les Masters.",
                "Missionen bringen Punkte und Tickets, die dein Auto auf dem Weg dorthin schneller machen. Die E-Sport-Missionen der Elite-Liga öffnen dir die E-Sport-Masters.",
                "Las misiones dan puntos y tickets que harán tu coche más rápido. Las de e-sport, en la liga élite, abren los Masters.",
                "Le missioni portano punti e ticket che rendono la tua auto più veloce. Quelle di e-sport, nella lega élite, aprono i Masters."
            ),
            new("ELITE_CHAMPION_MISSIONS", "Go to missions", "Voir les missions", "Zu den Missionen", "Ver misiones", "Alle missioni"),
        ];
}
