using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Shop;

internal sealed class ShopTexts : IScreenTexts
{
    public static GameText[] Texts =>
    [
        new("SHOP_PAGE", "Shop", "Boutique", "Shop", "Tienda", "Negozio"),
        new("SHOP_OFFERS", "Offers", "Offres", "Angebote", "Ofertas", "Offerte"),
        new("SHOP_TEAMS", "Teams", "Écuries", "Teams", "Equipos", "Squadre"),
        new("SHOP_MONEY", "Exchange", "Échange", "Wechsel", "Cambio", "Cambio"),
        new("SHOP_MOST_POPULAR", "Most popular", "Le plus demandé", "Sehr beliebt", "El más pedido", "Il più richiesto"),
        new("SHOP_HOT_DEAL", "Hot deal", "Bonne affaire", "Toller Preis", "Gran oferta", "Affare"),
        new("SHOP_TIME_LEFT", "%%time%% left", "Encore %%time%%", "Noch %%time%%", "Quedan %%time%%", "Ancora %%time%%"),
        new("SHOP_BONUS", "%%count%% + %%count2%%", "%%count%% + %%count2%%", "%%count%% + %%count2%%", "%%count%% + %%count2%%", "%%count%% + %%count2%%"),
        new("SHOP_TODAY", "Part of the day", "Pièce du jour", "Teil des Tages", "Pieza del día", "Pezzo del giorno"),
        new("SHOP_RARITY", "%%rarity%%", "%%rarity%%", "%%rarity%%", "%%rarity%%", "%%rarity%%"),
        new("SHOP_LEFT", "Left today", "Restant aujourd’hui", "Heute noch da", "Quedan hoy", "Disponibili oggi"),
        new("SHOP_SOLD_OUT", "Sold out for today", "Épuisé pour aujourd’hui", "Für heute ausverkauft", "Agotado por hoy", "Esaurito per oggi"),
        new("SHOP_LEAGUE", "For league %%leagueTier%%", "Pour la ligue %%leagueTier%%", "Für Liga %%leagueTier%%", "Para la liga %%leagueTier%%", "Per la lega %%leagueTier%%"),
        new("SHOP_ELITE", "For the elite %%leagueSeasonName%%", "Pour l’élite %%leagueSeasonName%%", "Für die Elite %%leagueSeasonName%%", "Para la élite %%leagueSeasonName%%", "Per l’élite %%leagueSeasonName%%"),
        new("SHOP_TEAM_CONTENT", "Car, helmets and a start", "Voiture, casques et un début", "Auto, Helme und Startgeld", "Coche, cascos y un comienzo", "Auto, caschi e un inizio"),
        new("SHOP_NOTHING", "There is nothing here today.", "Rien ici aujourd’hui.", "Heute gibt es hier nichts.", "Hoy no hay nada aquí.", "Oggi qui non c’è nulla."),
        new("SHOP_WELCOME_PACK", "Welcome pack", "Pack de bienvenue", "Willkommenspaket", "Paquete de bienvenida", "Pacchetto di benvenuto"),
        new("SHOP_LEAGUE_PACK", "Pack of league %%leagueTier%%", "Pack de la ligue %%leagueTier%%", "Paket der Liga %%leagueTier%%", "Paquete de la liga %%leagueTier%%", "Pacchetto lega %%leagueTier%%"),
        new("SHOP_ELITE_PACK", "Pack of the elite %%leagueSeasonName%%", "Pack de l’élite %%leagueSeasonName%%", "Paket der Elite %%leagueSeasonName%%", "Paquete de la élite %%leagueSeasonName%%", "Pacchetto dell’élite %%leagueSeasonName%%"),
        new("SHOP_PASS", "%%eventName%%: all %%count%% grands prix with one pass", "%%eventName%% : les %%count%% grands prix avec un seul pass", "%%eventName%%: alle %%count%% Grands Prix mit einem Pass", "%%eventName%%: los %%count%% grandes premios con un pase", "%%eventName%%: tutti i %%count%% gran premi con un pass"),
        new("SHOP_PASS_ENDS", "The season ends in %%time%%", "La saison finit dans %%time%%", "Die Saison endet in %%time%%", "La temporada acaba en %%time%%", "La stagione finisce tra %%time%%"),
        new("SHOP_VIP_BOX", "%%count%% parts for VIPs", "%%count%% pièces pour VIP", "%%count%% Teile für VIPs", "%%count%% piezas para VIP", "%%count%% pezzi per VIP"),
        new("SHOP_TAKE", "Take", "Prendre", "Nehmen", "Tomar", "Prendi"),
        new("CASHSHOP_EVENTPASS", "Season pass", "Pass de saison", "Saisonpass", "Pase de temporada", "Pass stagionale"),
        new("CASHSHOP_MONEYBOTH", "A bit of both", "Un peu des deux", "Von beidem etwas", "Un poco de ambos", "Un po’ di tutto"),
        new("CASHSHOP_TITLE", "Exchange", "Échange", "Wechselstube", "Cambio", "Cambio"),
        new("CASHSHOP_ITEMS", "Only now", "En ce moment", "Nur jetzt", "Solo ahora", "Solo adesso"),
        new("CASHSHOP_CAR_OWNED", "Yours", "À vous", "Gehört dir", "Es tuyo", "È tuo"),
        new("CASHSHOP_PARTBOX", "Box of parts", "Boîte de pièces", "Teilekiste", "Caja de piezas", "Scatola di pezzi"),
        new("CASHSHOP_PARTCRATE", "Crate of parts", "Caisse de pièces", "Große Teilekiste", "Cajón de piezas", "Cassa di pezzi"),
        new("CASHSHOP_PARTTRUCK", "Truck of parts", "Camion de pièces", "Teilelaster", "Camión de piezas", "Camion di pezzi"),
        new("CASHSHOP_TICKETSSMALL", "A few tickets", "Quelques tickets", "Ein paar Tickets", "Unos tickets", "Qualche ticket"),
        new("CASHSHOP_TICKETSMEDIUM", "Handful of tickets", "Poignée de tickets", "Handvoll Tickets", "Puñado de tickets", "Manciata di ticket"),
        new("CASHSHOP_TICKETSLARGE", "Stack of tickets", "Pile de tickets", "Stapel Tickets", "Montón de tickets", "Pila di ticket"),
        new("CASHSHOP_TICKETSHUGE", "Case of tickets", "Valise de tickets", "Koffer voll Tickets", "Maleta de tickets", "Valigia di ticket"),
        new("CASHSHOP_POINTSSMALL", "A few points", "Quelques points", "Ein paar Punkte", "Unos puntos", "Qualche punto"),
        new("CASHSHOP_POINTSMEDIUM", "Handful of points", "Poignée de points", "Handvoll Punkte", "Puñado de puntos", "Manciata di punti"),
        new("CASHSHOP_POINTSLARGE", "Stack of points", "Pile de points", "Stapel Punkte", "Montón de puntos", "Pila di punti"),
        new("CASHSHOP_POINTSHUGE", "Case of points", "Valise de points", "Koffer voll Punkte", "Maleta de puntos", "Valigia di punti"),
        new("CASHSHOP_HOLIDAYPASS", "Holiday calendar", "Calendrier des fêtes", "Festkalender", "Calendario festivo", "Calendario delle feste"),
    ];
}
