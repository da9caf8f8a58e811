using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens;

internal sealed partial class ArcadeMenu : IScreenTexts
{
    private const string Title = "MENUMULTIPLAYER_TITLE";

    public static GameText[] Texts =>
    [
        new("MENUMULTIPLAYER_MORERACES", "More races", "Plus de courses", "Weitere Rennen", "Más carreras", "Altre gare"),
        new("MENUMULTIPLAYER_MAP", "World map", "Carte du monde", "Weltkarte", "Mapamundi", "Mappa del mondo"),
        new("MENUMULTIPLAYER_MAP_ABOUT", "Championships and events around the world.", "Championnats et épreuves autour du monde.", "Meisterschaften und Events rund um die Welt.",
            "Campeonatos y pruebas por todo el mundo.", "Campionati ed eventi in tutto il mondo."),
        new("MENUMULTIPLAYER_ABOUT", "Two to four players side by side.", "Deux à quatre joueurs côte à côte.", "Zwei bis vier Spieler nebeneinander.",
            "De dos a cuatro jugadores, lado a lado.", "Da due a quattro giocatori fianco a fianco."),
        new("MENUMULTIPLAYER_WHO", "Who plays?", "Qui joue ?", "Wer spielt mit?", "¿Quién juega?", "Chi gioca?"),
        new("MENUMULTIPLAYER_WHO_HINT", "Everybody needs a device of their own: the keyboard is one, each controller another.",
            "Chacun a son appareil : le clavier en est un, chaque manette un autre.", "Alle brauchen ein eigenes Gerät: die Tastatur ist eines, jeder Controller ein weiteres.",
            "Cada uno necesita su dispositivo: el teclado es uno, cada mando otro.", "Ognuno ha il suo dispositivo: la tastiera è uno, ogni controller un altro."),
        new("MENUMULTIPLAYER_JOIN", "%%applyCommand%%  Join", "%%applyCommand%%  Participer", "%%applyCommand%%  Mitspielen", "%%applyCommand%%  Unirse", "%%applyCommand%%  Partecipa"),
        new("MENUMULTIPLAYER_GOON", "Go on", "Continuer", "Weiter", "Continuar", "Continua"),
        new("MENUMULTIPLAYER_GAMEMODE1TITLE", "Single race", "Course simple", "Einzelrennen", "Carrera única", "Gara singola"),
        new("MENUMULTIPLAYER_GAMEMODE1_ABOUT", "One circuit, and the race is as long as you like.", "Un circuit, et une course aussi longue que vous voulez.",
            "Eine Strecke, und das Rennen ist so lang, wie ihr wollt.", "Un circuito, y la carrera dura lo que queráis.", "Un circuito, e la gara è lunga quanto volete."),
        new("MENUMULTIPLAYER_GAMEMODE2TITLE", "Championship", "Championnat", "Meisterschaft", "Campeonato", "Campionato"),
        new("MENUMULTIPLAYER_GAMEMODE2_ABOUT", "Several races. The best four of each get points.", "Plusieurs courses. Les quatre premiers marquent des points.",
            "Mehrere Rennen. Die besten vier bekommen jeweils Punkte.", "Varias carreras. Los cuatro mejores suman puntos.", "Più gare. I primi quattro di ognuna fanno punti."),
        new("MENUMULTIPLAYER_CLASSES", "Which cars?", "Quelles voitures ?", "Welche Autos?", "¿Qué coches?", "Quali auto?"),
        new("MENUMULTIPLAYER_CARS", "Choose your cars", "Choisissez vos voitures", "Wählt eure Autos", "Elegid vuestros coches", "Scegliete le vostre auto"),
        new("MENUMULTIPLAYER_PLAYER", "Player %%playerNumber%%", "Joueur %%playerNumber%%", "Spieler %%playerNumber%%", "Jugador %%playerNumber%%", "Giocatore %%playerNumber%%"),
        new("MENUMULTIPLAYER_CAMPAIGNVEHICLESET", "%%alternativeMenuCommand%%  Cars of the garage", "%%alternativeMenuCommand%%  Voitures du garage",
            "%%alternativeMenuCommand%%  Autos aus der Garage", "%%alternativeMenuCommand%%  Coches del garaje", "%%alternativeMenuCommand%%  Auto del garage"),
        new("MENUMULTIPLAYER_STANDARDVEHICLESET", "%%alternativeMenuCommand%%  Cars for everybody", "%%alternativeMenuCommand%%  Voitures pour tous",
            "%%alternativeMenuCommand%%  Autos für alle", "%%alternativeMenuCommand%%  Coches para todos", "%%alternativeMenuCommand%%  Auto per tutti"),
        new("MENUMULTIPLAYER_CONTROLS", "%%alternativeMenu2Command%%  Driving", "%%alternativeMenu2Command%%  Conduite", "%%alternativeMenu2Command%%  Fahrweise",
            "%%alternativeMenu2Command%%  Conducción", "%%alternativeMenu2Command%%  Guida"),
        new("MENUMULTIPLAYER_TAKECAR", "%%applyCommand%%  Ready", "%%applyCommand%%  Prêt", "%%applyCommand%%  Bereit", "%%applyCommand%%  Listo", "%%applyCommand%%  Pronto"),
        new("MENUMULTIPLAYER_CHANGECAR", "%%applyCommand%%  Change", "%%applyCommand%%  Changer", "%%applyCommand%%  Ändern", "%%applyCommand%%  Cambiar", "%%applyCommand%%  Cambia"),
        new("MENUMULTIPLAYER_READY", "Ready!", "Prêt !", "Bereit!", "¡Listo!", "Pronto!"),
        new("MENUMULTIPLAYER_NOCARS", "No cars in the garage yet.", "Pas encore de voiture au garage.", "Noch keine Autos in der Garage.", "Aún no hay coches en el garaje.", "Ancora nessuna auto nel garage."),
        new("MENUMULTIPLAYER_AIDS_NONE", "No driving aids", "Aucune aide", "Keine Fahrhilfen", "Sin ayudas", "Nessun aiuto"),
        new("MENUMULTIPLAYER_AIDS_CUSTOM", "Aids as in the settings", "Aides des réglages", "Hilfen wie eingestellt", "Ayudas de los ajustes", "Aiuti delle impostazioni"),
        new("MENUMULTIPLAYER_AIDS_VETERAN", "Few driving aids", "Peu d'aides", "Wenige Fahrhilfen", "Pocas ayudas", "Pochi aiuti"),
        new("MENUMULTIPLAYER_AIDS_EXPERT", "Some driving aids", "Quelques aides", "Einige Fahrhilfen", "Algunas ayudas", "Alcuni aiuti"),
        new("MENUMULTIPLAYER_AIDS_PRO", "Many driving aids", "Beaucoup d'aides", "Viele Fahrhilfen", "Muchas ayudas", "Molti aiuti"),
        new("MENUMULTIPLAYER_AIDS_NOVICE", "All driving aids", "Toutes les aides", "Alle Fahrhilfen", "Todas las ayudas", "Tutti gli aiuti"),
        new("MENUMULTIPLAYER_RUMBLE_OFF", "Vibration off", "Sans vibration", "Vibration aus", "Sin vibración", "Vibrazione no"),
        new("MENUMULTIPLAYER_RUMBLE_ON", "Vibration on", "Vibration", "Vibration an", "Vibración", "Vibrazione sì"),
        new("MENUMULTIPLAYER_GEARS_AUTO", "Automatic gears", "Boîte automatique", "Automatik", "Cambio automático", "Cambio automatico"),
        new("MENUMULTIPLAYER_GEARS_MANUAL", "Manual gears", "Boîte manuelle", "Handschaltung", "Cambio manual", "Cambio manuale"),
        new("MENUMULTIPLAYER_NOOFFROAD", "Cars of class %%carCategory%% can't leave the road.", "Les voitures de classe %%carCategory%% ne quittent pas la route.",
            "Autos der Klasse %%carCategory%% bleiben auf der Straße.", "Los coches de clase %%carCategory%% no salen del asfalto.", "Le auto di classe %%carCategory%% restano su strada."),
        new("MENUMULTIPLAYER_NEXTRACE", "Next race", "Course suivante", "Nächstes Rennen", "Siguiente carrera", "Gara successiva"),
        new("MENUMULTIPLAYER_NEXTRACE_WHERE", "Race %%count%% of %%count2%%: %%trackName%%", "Course %%count%% sur %%count2%% : %%trackName%%", "Rennen %%count%% von %%count2%%: %%trackName%%",
            "Carrera %%count%% de %%count2%%: %%trackName%%", "Gara %%count%% di %%count2%%: %%trackName%%"),
        new("MENUMULTIPLAYER_LAPS", "Laps", "Tours", "Runden", "Vueltas", "Giri"),
        new("MENUMULTIPLAYER_RIVALS", "Other drivers", "Autres pilotes", "Andere Fahrer", "Otros pilotos", "Altri piloti"),
        new("MENUMULTIPLAYER_RIVALS_NONE", "None", "Aucun", "Keine", "Ninguno", "Nessuno"),
        new("MENUMULTIPLAYER_COLLISIONS", "Cars can touch", "Collisions", "Autos berühren sich", "Colisiones", "Collisioni"),
        new("MENUMULTIPLAYER_LINE", "Racing line", "Trajectoire", "Ideallinie", "Trazada", "Traiettoria"),
    ];
}
