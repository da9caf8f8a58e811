using Zorvik.Assets.Texts;

namespace Zorvik.Assets.Screens;

internal sealed partial class ArcadeMenu : IScreenTexts
{
    private const string Title = "MENUMULTIPLAYER_TITLE";

    public static GameText[] Texts =>
        [
            new("MENUMULTIPLAYER_MORERACES", "More races", "Plus de courses", "Weitere Rennen", "Más carreras", "Altre gare"),
            new("MENUMULTIPLAYER_MAP", "World map", "Carte du monde", "Weltkarte", "Mapa del mundo", "Mappa del mondo"),
            new(
                "MENUMULTIPLAYER_MAP_ABOUT",
                "Championships and events around the world.",
                "Championnats et épreuves autour du monde.",
                "Meisterschaften und Events rund um die Welt.",
                "Campeonatos y pruebas por todo el mundo.",
                "Campionati ed eventi in tutto il mondo."
            ),
            new(
                "MENUMULTIPLAYER_ABOUT",
                "Two to four players side by side.",
                "Deux à quatre joueurs côte à côte.",
                "Zwei bis vier Spieler nebeneinander.",
                "De dos a cuatro jugadores, lado a lado.",
                "Da due a quattro giocatori fianco a fianco."
            ),
            new("MENUOPTIONS_SPEED_DISPLAY_KMH", "km/h", "km/h", "km/h", "km/h", "km/h"),
            new("MENUOPTIONS_SPEED_DISPLAY_MPH", "mph", "mph", "mph", "mph", "mph"),
            new("MENUMULTIPLAYER_WHO", "Who's playing?", "Qui joue ?", "Wer spielt mit?", "¿Quién juega?", "Chi gioca?"),
            new(
                "MENUMULTIPLAYER_WHO_HINT",
                "Everyone needs their own device: the keyboard or a gamepad.",
                "À chacun son appareil : le clavier ou une manette.",
                "Jeder braucht ein eigenes Gerät: die Tastatur oder ein Gamepad.",
                "Cada uno necesita su dispositivo: el teclado o un mando.",
                "A ognuno serve un dispositivo: la tastiera o un gamepad."
            ),
            new(
                "MENUMULTIPLAYER_JOIN",
                "%%applyCommand%%  Join",
                "%%applyCommand%%  Participer",
                "%%applyCommand%%  Mitspielen",
                "%%applyCommand%%  Unirse",
                "%%applyCommand%%  Partecipa"
            ),
            new(
                "MENUMULTIPLAYER_JOINED",
                "%%applyCommand%%  Continue",
                "%%applyCommand%%  Continuer",
                "%%applyCommand%%  Weiter",
                "%%applyCommand%%  Continuar",
                "%%applyCommand%%  Continua"
            ),
            new("MENUMULTIPLAYER_KEYBOARD", "Keyboard", "Clavier", "Tastatur", "Teclado", "Tastiera"),
            new("MENUMULTIPLAYER_PAD", "Gamepad", "Manette", "Gamepad", "Mando", "Gamepad"),
            new("MENUMULTIPLAYER_GOON", "Continue", "Continuer", "Weiter", "Continuar", "Continua"),
            new("MENUMULTIPLAYER_GAMEMODE1TITLE", "Single race", "Course simple", "Einzelrennen", "Carrera individual", "Gara singola"),
            new(
                "MENUMULTIPLAYER_GAMEMODE1_ABOUT",
                "One circuit, as many laps as you like.",
                "Un circuit, et autant de tours que vous voulez.",
                "Eine Strecke, so viele Runden, wie ihr wollt.",
                "Un circuito y todas las vueltas que queráis.",
                "Un circuito e quanti giri volete."
            ),
            new("MENUMULTIPLAYER_GAMEMODE2TITLE", "Championship", "Championnat", "Meisterschaft", "Campeonato", "Campionato"),
            new(
                "MENUMULTIPLAYER_GAMEMODE2_ABOUT",
                "Several races. The top four in each score points.",
                "Plusieurs courses. Les quatre premiers marquent des points.",
                "Mehrere Rennen. Die besten vier bekommen jeweils Punkte.",
                "Varias carreras. Los cuatro mejores suman puntos.",
                "Più gare. I primi quattro di ognuna fanno punti."
            ),
            new("MENUMULTIPLAYER_CLASSES", "Which cars?", "Quelles voitures ?", "Welche Autos?", "¿Qué coches?", "Quali auto?"),
            new(
                "MENUMULTIPLAYER_CARS",
                "Choose your cars",
                "Choisissez vos voitures",
                "Wählt eure Autos",
                "Elegid vuestros coches",
                "Scegliete le vostre auto"
            ),
            new(
                "MENUMULTIPLAYER_PLAYER",
                "Player %%playerNumber%%",
                "Joueur %%playerNumber%%",
                "Spieler %%playerNumber%%",
                "Jugador %%playerNumber%%",
                "Giocatore %%playerNumber%%"
            ),
            new(
                "MENUMULTIPLAYER_CAMPAIGNVEHICLESET",
                "%%alternativeMenuCommand%%  Garage cars",
                "%%alternativeMenuCommand%%  Voitures du garage",
                "%%alternativeMenuCommand%%  Autos aus der Garage",
                "%%alternativeMenuCommand%%  Coches del garaje",
                "%%alternativeMenuCommand%%  Auto del garage"
            ),
            new(
                "MENUMULTIPLAYER_STANDARDVEHICLESET",
                "%%alternativeMenuCommand%%  Standard cars",
                "%%alternativeMenuCommand%%  Voitures pour tous",
                "%%alternativeMenuCommand%%  Autos für alle",
                "%%alternativeMenuCommand%%  Coches para todos",
                "%%alternativeMenuCommand%%  Auto per tutti"
            ),
            new(
                "MENUMULTIPLAYER_CONTROLS",
                "%%alternativeMenu2Command%%  Driving",
                "%%alternativeMenu2Command%%  Conduite",
                "%%alternativeMenu2Command%%  Fahrhilfen",
                "%%alternativeMenu2Command%%  Conducción",
                "%%alternativeMenu2Command%%  Guida"
            ),
            new(
                "MENUMULTIPLAYER_TAKECAR",
                "%%applyCommand%%  Ready",
                "%%applyCommand%%  Prêt",
                "%%applyCommand%%  Bereit",
                "%%applyCommand%%  Listo",
                "%%applyCommand%%  Pronto"
            ),
            new(
                "MENUMULTIPLAYER_CHANGECAR",
                "%%applyCommand%%  Change",
                "%%applyCommand%%  Changer",
                "%%applyCommand%%  Ändern",
                "%%applyCommand%%  Cambiar",
                "%%applyCommand%%  Cambia"
            ),
            new("MENUMULTIPLAYER_READY", "Ready!", "Prêt !", "Bereit!", "¡Listo!", "Pronto!"),
            new(
                "MENUMULTIPLAYER_NOCARS",
                "You haven't bought a car yet.",
                "Vous n'avez pas encore acheté de voiture.",
                "Du hast noch kein Auto gekauft.",
                "Aún no has comprado ningún coche.",
                "Non hai ancora comprato un'auto."
            ),
            new("MENUMULTIPLAYER_AIDS_NONE", "No driving aids", "Aucune aide", "Keine Fahrhilfen", "Sin ayudas", "Nessun aiuto"),
            new(
                "MENUMULTIPLAYER_AIDS_CUSTOM",
                "Aids from settings",
                "Aides des réglages",
                "Hilfen wie eingestellt",
                "Ayudas de los ajustes",
                "Aiuti delle impostazioni"
            ),
            new(
                "MENUMULTIPLAYER_AIDS_VETERAN",
                "Minimal driving aids",
                "Aides minimales",
                "Wenige Fahrhilfen",
                "Pocas ayudas",
                "Pochi aiuti"
            ),
            new(
                "MENUMULTIPLAYER_AIDS_EXPERT",
                "Light driving aids",
                "Aides légères",
                "Einige Fahrhilfen",
                "Algunas ayudas",
                "Alcuni aiuti"
            ),
            new("MENUMULTIPLAYER_AIDS_PRO", "Strong driving aids", "Aides fortes", "Viele Fahrhilfen", "Muchas ayudas", "Molti aiuti"),
            new(
                "MENUMULTIPLAYER_AIDS_NOVICE",
                "Full driving aids",
                "Toutes les aides",
                "Alle Fahrhilfen",
                "Todas las ayudas",
                "Tutti gli aiuti"
            ),
            new("MENUMULTIPLAYER_RUMBLE_OFF", "Vibration off", "Sans vibration", "Vibration aus", "Sin vibración", "Vibrazione no"),
            new("MENUMULTIPLAYER_RUMBLE_ON", "Vibration on", "Vibration", "Vibration an", "Vibración", "Vibrazione sì"),
            new(
                "MENUMULTIPLAYER_GEARS_AUTO",
                "Automatic gearbox",
                "Boîte automatique",
                "Automatik",
                "Cambio automático",
                "Cambio automatico"
            ),
            new("MENUMULTIPLAYER_GEARS_MANUAL", "Manual gearbox", "Boîte manuelle", "Handschaltung", "Cambio manual", "Cambio manuale"),
            new(
                "MENUMULTIPLAYER_NOOFFROAD",
                "Cars of class %%carCategory%% can't go off-road.",
                "Les voitures de classe %%carCategory%% ne quittent pas la route.",
                "Autos der Klasse %%carCategory%% bleiben auf der Straße.",
                "Los coches de clase %%carCategory%% no salen del asfalto.",
                "Le auto di classe %%carCategory%% restano su strada."
            ),
            new("MENUMULTIPLAYER_NEXTRACE", "Next race", "Course suivante", "Nächstes Rennen", "Siguiente carrera", "Gara successiva"),
            new(
                "MENUMULTIPLAYER_NEXTRACE_WHERE",
                "Race %%count%% of %%count2%%: %%trackName%%",
                "Course %%count%% sur %%count2%% : %%trackName%%",
                "Rennen %%count%% von %%count2%%: %%trackName%%",
                "Carrera %%count%% de %%count2%%: %%trackName%%",
                "Gara %%count%% di %%count2%%: %%trackName%%"
            ),
            new(
                "MENUMULTIPLAYER_NEXTRACE_WAITS",
                "Championship in progress: new players can't join.",
                "Championnat en cours : personne ne peut s'y ajouter.",
                "Laufende Meisterschaft: Neue können nicht mehr einsteigen.",
                "Campeonato en curso: nadie nuevo puede unirse.",
                "Campionato in corso: nessuno può aggiungersi."
            ),
            new("MENUMULTIPLAYER_LAPS", "Laps", "Tours", "Runden", "Vueltas", "Giri"),
            new("MENUMULTIPLAYER_RIVALS", "AI drivers", "Pilotes IA", "KI-Fahrer", "Pilotos de IA", "Piloti IA"),
            new("MENUMULTIPLAYER_RIVALS_NONE", "None", "Aucun", "Keine", "Ninguno", "Nessuno"),
            new("MENUMULTIPLAYER_COLLISIONS", "Collisions", "Collisions", "Kollisionen", "Colisiones", "Collisioni"),
            new("MENUMULTIPLAYER_REVERSE", "Reverse direction", "Sens inverse", "Gegenrichtung", "Sentido inverso", "Senso inverso"),
            new("MENUMULTIPLAYER_LINE", "Racing line", "Trajectoire", "Ideallinie", "Trazada", "Traiettoria"),
        ];
}
