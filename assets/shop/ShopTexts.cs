using Zorvik.Assets.Texts;
using Zorvik.Kivo.Shop;
using Zorvik.Localization;
using Zorvik.Notifications;

namespace Zorvik.Assets.Shop;

internal sealed class ShopTexts : IScreenTexts
{
    public static PushContent[] Reminders =>
        new[]
        {
            ShopPushHandler.REMINDER_UID,
            "SHOP_PART_PROMO",
            "SHOP_CAR_PROMO",
            "SHOP_RESOURCE_PROMO",
            ShopPushHandler.CreditPromotion,
            "DISCOUNTENDSOON",
        }
            .Select(static name => new PushContent { _pushUID = name, _localizedMessage = new LocalizedString("PUSH_" + name) })
            .ToArray();

    public static GameText[] Texts =>
        [
            new(
                "PUSH_DAILY_SHOP_REMINDER",
                "A free box is waiting for you in the shop.",
                "Une boîte gratuite vous attend dans la boutique.",
                "Im Shop wartet eine Gratiskiste auf dich.",
                "Una caja gratis te espera en la tienda.",
                "Una scatola gratis ti aspetta nel negozio."
            ),
            new(
                "PUSH_SHOP_PART_PROMO",
                "Parts are cheaper this weekend.",
                "Les pièces sont moins chères ce week-end.",
                "Teile sind dieses Wochenende billiger.",
                "Las piezas están más baratas este fin de semana.",
                "I pezzi costano meno questo fine settimana."
            ),
            new(
                "PUSH_SHOP_CAR_PROMO",
                "Team cars are cheaper this weekend.",
                "Les voitures des écuries sont moins chères ce week-end.",
                "Die Autos der Teams sind dieses Wochenende billiger.",
                "Los coches de los equipos están más baratos este fin de semana.",
                "Le auto delle scuderie costano meno questo fine settimana."
            ),
            new(
                "PUSH_SHOP_RESOURCE_PROMO",
                "Points are cheaper this weekend.",
                "Les points sont moins chers ce week-end.",
                "Punkte sind dieses Wochenende billiger.",
                "Los puntos están más baratos este fin de semana.",
                "I punti costano meno questo fine settimana."
            ),
            new(
                "PUSH_SHOP_CREDIT_PROMO",
                "%%AMOUNT%% off tickets this weekend.",
                "Des tickets à -%%AMOUNT%% ce week-end.",
                "Tickets dieses Wochenende um %%AMOUNT%% billiger.",
                "Tickets con un %%AMOUNT%% de descuento este fin de semana.",
                "Ticket scontati del %%AMOUNT%% questo fine settimana."
            ),
            new(
                "PUSH_DISCOUNTENDSOON",
                "Your special offer ends in an hour.",
                "Votre offre spéciale se termine dans une heure.",
                "Dein Sonderangebot endet in einer Stunde.",
                "Tu oferta especial termina en una hora.",
                "La tua offerta speciale finisce tra un’ora."
            ),
            new(
                "DISCOUNT_COSMETICCAPTION",
                "A new look for %%carName%%",
                "Un nouveau look pour %%carName%%",
                "Ein neuer Look für %%carName%%",
                "Un nuevo aspecto para %%carName%%",
                "Un nuovo look per %%carName%%"
            ),
            new(
                "DISCOUNT_SEVERAL",
                "Several special offers",
                "Plusieurs offres à prix réduit",
                "Mehrere Angebote",
                "Varias ofertas",
                "Diverse offerte"
            ),
            new(
                "DISCOUNT_SEVERAL_TEXT",
                "Find them under Exchange while they last.",
                "Retrouvez-les dans l’onglet Échange tant qu’elles durent.",
                "Du findest sie in der Wechselstube, solange sie gelten.",
                "Encuéntralas en Cambio mientras duren.",
                "Le trovi nella sezione Cambio finché durano."
            ),
            new("SHOP_PAGE", "Shop", "Boutique", "Shop", "Tienda", "Negozio"),
            new("SHOP_OFFERS", "Offers", "Offres", "Angebote", "Ofertas", "Offerte"),
            new("SHOP_TEAMS", "Teams", "Écuries", "Teams", "Equipos", "Scuderie"),
            new("SHOP_MONEY", "Exchange", "Échange", "Wechsel", "Cambio", "Cambio"),
            new("SHOP_MOST_POPULAR", "Most popular", "Le plus demandé", "Sehr beliebt", "El más pedido", "Il più richiesto"),
            new("SHOP_HOT_DEAL", "Hot deal", "Bonne affaire", "Toller Preis", "Gran oferta", "Affare"),
            new("SHOP_TIME_LEFT", "%%time%% left", "Encore %%time%%", "Noch %%time%%", "Quedan %%time%%", "Ancora %%time%%"),
            new(
                "SHOP_BONUS",
                "%%count%% + %%count2%%",
                "%%count%% + %%count2%%",
                "%%count%% + %%count2%%",
                "%%count%% + %%count2%%",
                "%%count%% + %%count2%%"
            ),
            new("SHOP_TODAY", "Part of the day", "Pièce du jour", "Teil des Tages", "Pieza del día", "Pezzo del giorno"),
            new("SHOP_RARITY", "%%rarity%%", "%%rarity%%", "%%rarity%%", "%%rarity%%", "%%rarity%%"),
            new("SHOP_LEFT", "Left today", "Restant aujourd’hui", "Heute noch da", "Quedan hoy", "Disponibili oggi"),
            new(
                "SHOP_SOLD_OUT",
                "Sold out for today",
                "Épuisé pour aujourd’hui",
                "Für heute ausverkauft",
                "Agotado por hoy",
                "Esaurito per oggi"
            ),
            new(
                "SHOP_LEAGUE",
                "For league %%leagueTier%%",
                "Pour la ligue %%leagueTier%%",
                "Für Liga %%leagueTier%%",
                "Para la liga %%leagueTier%%",
                "Per la lega %%leagueTier%%"
            ),
            new(
                "SHOP_ELITE",
                "For the elite %%leagueSeasonName%%",
                "Pour l’élite %%leagueSeasonName%%",
                "Für die Elite %%leagueSeasonName%%",
                "Para la élite %%leagueSeasonName%%",
                "Per l’élite %%leagueSeasonName%%"
            ),
            new(
                "SHOP_NOTHING",
                "Nothing here today.",
                "Rien ici aujourd’hui.",
                "Heute gibt es hier nichts.",
                "Hoy no hay nada aquí.",
                "Oggi qui non c’è nulla."
            ),
            new(
                "SHOP_WELCOME_PACK",
                "Welcome pack",
                "Pack de bienvenue",
                "Willkommenspaket",
                "Paquete de bienvenida",
                "Pacchetto di benvenuto"
            ),
            new(
                "SHOP_LEAGUE_PACK",
                "League pack\u00A0%%leagueTier%%",
                "Pack de la ligue\u00A0%%leagueTier%%",
                "Paket der Liga\u00A0%%leagueTier%%",
                "Paquete de la liga\u00A0%%leagueTier%%",
                "Pacchetto lega\u00A0%%leagueTier%%"
            ),
            new(
                "SHOP_ELITE_PACK",
                "Elite pack\u00A0%%leagueSeasonName%%",
                "Pack de l’élite\u00A0%%leagueSeasonName%%",
                "Paket der Elite\u00A0%%leagueSeasonName%%",
                "Paquete de la élite\u00A0%%leagueSeasonName%%",
                "Pacchetto dell’élite\u00A0%%leagueSeasonName%%"
            ),
            new(
                "SHOP_PASS",
                "%%eventName%%: all %%count%% grands prix with one pass",
                "%%eventName%% : les %%count%% grands prix avec un seul pass",
                "%%eventName%%: alle %%count%% Grands Prix mit einem Pass",
                "%%eventName%%: los %%count%% grandes premios con un pase",
                "%%eventName%%: tutti i %%count%% gran premi con un pass"
            ),
            new(
                "SHOP_PASS_ENDS",
                "The season ends in %%time%%",
                "La saison finit dans %%time%%",
                "Die Saison endet in %%time%%",
                "La temporada acaba en %%time%%",
                "La stagione finisce tra %%time%%"
            ),
            new(
                "SHOP_VIP_BOX",
                "%%count%% VIP parts",
                "%%count%% pièces pour VIP",
                "%%count%% Teile für VIPs",
                "%%count%% piezas para VIP",
                "%%count%% pezzi per VIP"
            ),
            new("CASHSHOP_CONTENT_PERFORMANCEPARTS", "Parts", "Pièces", "Teile", "Piezas", "Pezzi"),
            new("PROMO_CARS", "Team cars", "Voitures des écuries", "Autos der Teams", "Coches de equipos", "Auto delle scuderie"),
            new("SHOP_LESS", "-%%count%%%", "-%%count%%%", "-%%count%%%", "-%%count%%%", "-%%count%%%"),
            new(
                "SHOP_AMOUNT",
                "%%count%% %%details%%",
                "%%count%% %%details%%",
                "%%count%% %%details%%",
                "%%count%% %%details%%",
                "%%count%% %%details%%"
            ),
            new(
                "SHOP_AMOUNT_BONUS",
                "%%count%% and %%tag1start%%%%count2%% more%%tag1end%%",
                "%%count%% et %%tag1start%%%%count2%% en plus%%tag1end%%",
                "%%count%% und %%tag1start%%%%count2%% dazu%%tag1end%%",
                "%%count%% y %%tag1start%%%%count2%% más%%tag1end%%",
                "%%count%% e %%tag1start%%%%count2%% in più%%tag1end%%"
            ),
            new(
                "SHOP_LEFT_OF",
                "%%count%%/%%count2%%",
                "%%count%%/%%count2%%",
                "%%count%%/%%count2%%",
                "%%count%%/%%count2%%",
                "%%count%%/%%count2%%"
            ),
            new(
                "SHOP_FREE_BOX",
                "Today’s free box",
                "La boîte gratuite du jour",
                "Die Gratiskiste des Tages",
                "La caja gratis del día",
                "La scatola gratis del giorno"
            ),
            new(
                "SHOP_TICKETS_CHEAPER",
                "Tickets are cheaper now",
                "Les tickets sont moins chers",
                "Tickets sind jetzt billiger",
                "Los tickets están más baratos",
                "I ticket costano meno"
            ),
            new(
                "SHOP_POINTS_CHEAPER",
                "Points are cheaper now",
                "Les points sont moins chers",
                "Punkte sind jetzt billiger",
                "Los puntos están más baratos",
                "I punti costano meno"
            ),
            new("SHOP_LOOK", "Take a look", "Voir", "Ansehen", "Ver", "Guarda"),
            new("SHOP_VIP_ONLY", "VIPs only", "Réservé aux VIP", "Nur für VIPs", "Solo para VIP", "Solo per VIP"),
            new("SHOP_VIP_WEEK", "VIP for a week", "Une semaine VIP", "Eine Woche VIP", "Una semana VIP", "Una settimana da\u00A0VIP"),
            new(
                "SHOP_VIP_ABOUT",
                "Parts every day, an extra research slot, and your pick of two good parts.",
                "Des pièces chaque jour, une recherche de plus à la fois, et le choix entre deux bonnes pièces.",
                "Jeden Tag Teile, eine Forschung mehr zugleich und die Wahl zwischen zwei guten Teilen.",
                "Piezas cada día, una investigación más a la vez y a elegir entre dos buenas piezas.",
                "Pezzi ogni giorno, una ricerca in più alla volta e la scelta tra due buoni pezzi."
            ),
            new(
                "SHOP_HOLIDAYS",
                "Holiday calendar",
                "Calendrier des\u00A0fêtes",
                "Festkalender",
                "Calendario festivo",
                "Calendario delle\u00A0feste"
            ),
            new(
                "SHOP_HOLIDAYS_ABOUT",
                "With the pass, you get the big gift behind every door.",
                "Avec le pass, le grand cadeau derrière chaque porte est à vous.",
                "Mit dem Pass gehört dir das große Geschenk hinter jeder Tür.",
                "Con el pase, el regalo grande tras cada puerta es tuyo.",
                "Con il pass il regalo grande dietro ogni porta è tuo."
            ),
            new(
                "HOLIDAY_PASS_ABOUT",
                "A big gift on each of the %%count%% days, even those already past.",
                "Un grand cadeau pour chacun des %%count%% jours, même les jours passés.",
                "Ein großes Geschenk an jedem der %%count%% Tage, auch an vergangenen.",
                "Un regalo grande cada uno de los %%count%% días, también los pasados.",
                "Un regalo grande in ognuno dei %%count%% giorni, anche in quelli passati."
            ),
            new("CASHSHOP_VIPWEEK", "VIP for a week", "Une semaine VIP", "Eine Woche VIP", "Una semana VIP", "Una settimana da VIP"),
            new("CASHSHOP_FREEBOX", "Free box", "Boîte gratuite", "Gratiskiste", "Caja gratis", "Scatola gratis"),
            new("CASHSHOP_DAILYPART", "Part of the day", "Pièce du jour", "Teil des Tages", "Pieza del día", "Pezzo del giorno"),
            new("CASHSHOP_LEAGUEPACK", "For your league", "Pour votre ligue", "Für deine Liga", "Para tu liga", "Per la tua lega"),
            new("CASHSHOP_OFFICIAL18LABEL", "Teams", "Écuries", "Teams", "Equipos", "Scuderie"),
            new(
                "CASHSHOP_TEAM_PACK",
                "Team %%carName%%",
                "Écurie %%carName%%",
                "Team %%carName%%",
                "Equipo %%carName%%",
                "Scuderia %%carName%%"
            ),
            new(
                "SEASONPASS_CHOOSE_CAR_TITLE",
                "Choose your car",
                "Choisissez votre voiture",
                "Wähle dein Auto",
                "Elige tu coche",
                "Scegli la tua auto"
            ),
            new(
                "SEASONPASS_CHOOSE_HELMET_TITLE",
                "Choose your helmet",
                "Choisissez votre casque",
                "Wähle deinen Helm",
                "Elige tu casco",
                "Scegli il tuo casco"
            ),
            new("SHOP_CHOOSE", "Choose", "Choisir", "Wählen", "Elegir", "Scegli"),
            new("SHOP_YEAR_PASS", "Year pass", "Pass de l’année", "Jahrespass", "Pase del año", "Pass dell’anno"),
            new(
                "SHOP_YEAR_PASS_ABOUT",
                "Any team’s car and any driver’s helmet, yours right away.",
                "La voiture et le casque de votre choix, à vous tout de suite.",
                "Das Auto und der Helm deiner Wahl, sofort und für immer.",
                "El coche y el casco que quieras, tuyos al instante.",
                "L’auto e il casco che vuoi, subito tuoi."
            ),
            new("SHOP_YEAR_CAR", "Any team’s car", "Une voiture au choix", "Ein Auto nach Wahl", "Un coche a elegir", "Un’auto a scelta"),
            new(
                "SHOP_YEAR_CAR_MORE",
                "Even the champions’ car.",
                "Même celle des champions.",
                "Auch das der Meister.",
                "Incluso el de los campeones.",
                "Anche quella dei campioni."
            ),
            new(
                "SHOP_YEAR_HELMET",
                "Any driver’s helmet",
                "Un casque au choix",
                "Ein Helm nach Wahl",
                "Un casco a elegir",
                "Un casco a scelta"
            ),
            new(
                "SHOP_YEAR_HELMET_MORE",
                "Choose both as soon as you have the pass.",
                "Vous choisissez dès que vous avez le pass.",
                "Du wählst beides, sobald du den Pass hast.",
                "Eliges ambos en cuanto tengas el pase.",
                "Scegli entrambi appena hai il pass."
            ),
            new("CASHSHOP_SEASONPASS2020", "Year pass", "Pass de l’année", "Jahrespass", "Pase del año", "Pass dell’anno"),
            new("SHOP_NEW_SEASON", "A flying start", "Un bon départ", "Ein guter Start", "Un buen comienzo", "Un buon inizio"),
            new(
                "SHOP_NEW_SEASON_ABOUT",
                "Parts, points and tickets, and a driver’s helmet of your choice.",
                "Des pièces, des points, des tickets et un casque de votre choix.",
                "Teile, Punkte und Tickets, und ein Helm deiner Wahl.",
                "Piezas, puntos, tickets y un casco a tu elección.",
                "Pezzi, punti, ticket e un casco a tua scelta."
            ),
            new("CASHSHOP_NEWSEASON", "A flying start", "Un bon départ", "Ein guter Start", "Un buen comienzo", "Un buon inizio"),
            new("CASHSHOP_HOLIDAYPACK", "Holiday pack", "Pack des fêtes", "Festpaket", "Paquete festivo", "Pacco delle feste"),
            new(
                "CASHSHOP_CHRISTMAS_PACK_TITLE",
                "Holiday pack",
                "Un pack pour les fêtes",
                "Ein Paket zum Fest",
                "Un paquete para las fiestas",
                "Un pacco per le feste"
            ),
            new(
                "CASHSHOP_CHRISTMAS_PACK_LIVERY",
                "winter livery",
                "livrée d’hiver",
                "Winterdesign",
                "decoración de invierno",
                "livrea invernale"
            ),
            new(
                "CASHSHOP_CHRISTMAS_PACK_STICKER",
                "snowflake sticker",
                "autocollant flocon",
                "Schneeflocke zum Aufkleben",
                "pegatina de copo de nieve",
                "adesivo fiocco di neve"
            ),
            new(
                "SHOP_HOLIDAY_PACK_ABOUT",
                "Parts, points and tickets, plus a winter look for your car.",
                "Des pièces, des points, des tickets et une déco d’hiver.",
                "Teile, Punkte und Tickets, und Winterfarben fürs Auto.",
                "Piezas, puntos, tickets y pintura de invierno.",
                "Pezzi, punti, ticket e colori invernali."
            ),
            new(
                "SHOP_HOLIDAY_PACK_CONTENT",
                "%%AMOUNT%% parts, %%count2%% points and %%count%% tickets",
                "%%AMOUNT%% pièces, %%count2%% points et %%count%% tickets",
                "%%AMOUNT%% Teile, %%count2%% Punkte und %%count%% Tickets",
                "%%AMOUNT%% piezas, %%count2%% puntos y %%count%% tickets",
                "%%AMOUNT%% pezzi, %%count2%% punti e %%count%% ticket"
            ),
            new("SHOP_CHANCE", "%%count%%%", "%%count%%%", "%%count%%%", "%%count%%%", "%%count%%%"),
            new(
                "SHOP_CHANCES",
                "Chances per part:",
                "Chances par pièce :",
                "Chancen je Teil:",
                "Probabilidad por pieza:",
                "Probabilità per pezzo:"
            ),
            new(
                "GPEVENTS_UNLOCK_FOR",
                "Yours for %%price%%",
                "À vous pour %%price%%",
                "Deins für %%price%%",
                "Tuyo por %%price%%",
                "Tua per %%price%%"
            ),
            new(
                "SHOP_WITH_PART",
                "Includes a part: %%rarity%%",
                "Avec une pièce : %%rarity%%",
                "Mit einem Teil: %%rarity%%",
                "Con una pieza: %%rarity%%",
                "Con un pezzo: %%rarity%%"
            ),
            new("SHOP_TAKE", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
            new("CASHSHOP_EVENTPASS", "Season pass", "Pass de saison", "Saisonpass", "Pase de temporada", "Pass stagionale"),
            new("CASHSHOP_MONEYBOTH", "A bit of both", "Un peu des deux", "Von beidem etwas", "Un poco de ambos", "Un po’ di tutto"),
            new("CASHSHOP_TITLE", "Exchange", "Échange", "Wechselstube", "Cambio", "Cambio"),
            new("CASHSHOP_ITEMS", "Limited time", "En ce moment", "Nur jetzt", "Solo ahora", "Solo adesso"),
            new("CASHSHOP_CAR_OWNED", "Owned", "À vous", "Gehört dir", "Es tuyo", "È tuo"),
            new("CASHSHOP_PARTBOX", "Box of parts", "Boîte de pièces", "Teilekiste", "Caja de piezas", "Scatola di pezzi"),
            new("CASHSHOP_PARTCRATE", "Crate of parts", "Caisse de pièces", "Große Teilekiste", "Cajón de piezas", "Cassa di pezzi"),
            new("CASHSHOP_PARTTRUCK", "Truck of parts", "Camion de pièces", "Teilelaster", "Camión de piezas", "Camion di pezzi"),
            new("CASHSHOP_TICKETSSMALL", "A few tickets", "Quelques tickets", "Ein paar Tickets", "Unos tickets", "Qualche ticket"),
            new("CASHSHOP_TICKETSHOLIDAYS", "Festive tickets", "Tickets de fête", "Festtickets", "Tickets festivos", "Ticket delle feste"),
            new(
                "CASHSHOP_TICKETSMEDIUM",
                "Handful of tickets",
                "Poignée de tickets",
                "Handvoll Tickets",
                "Puñado de tickets",
                "Manciata di ticket"
            ),
            new("CASHSHOP_TICKETSLARGE", "Stack of tickets", "Pile de tickets", "Stapel Tickets", "Montón de tickets", "Pila di ticket"),
            new(
                "CASHSHOP_TICKETSHUGE",
                "Case of tickets",
                "Valise de tickets",
                "Koffer voll Tickets",
                "Maleta de tickets",
                "Valigia di ticket"
            ),
            new("CASHSHOP_POINTSSMALL", "A few points", "Quelques points", "Ein paar Punkte", "Unos puntos", "Qualche punto"),
            new(
                "CASHSHOP_POINTSMEDIUM",
                "Handful of points",
                "Poignée de points",
                "Handvoll Punkte",
                "Puñado de puntos",
                "Manciata di punti"
            ),
            new("CASHSHOP_POINTSLARGE", "Stack of points", "Pile de points", "Stapel Punkte", "Montón de puntos", "Pila di punti"),
            new("CASHSHOP_POINTSHUGE", "Case of points", "Valise de points", "Koffer voll Punkte", "Maleta de puntos", "Valigia di punti"),
            new(
                "CASHSHOP_HOLIDAYPASS",
                "Holiday calendar",
                "Calendrier des fêtes",
                "Festkalender",
                "Calendario festivo",
                "Calendario delle feste"
            ),
        ];
}
