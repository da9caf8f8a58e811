using Zorvik.Assets.Series;
using Zorvik.Assets.Texts;
using Zorvik.Localization;
using Zorvik.Notifications;

namespace Zorvik.Assets.Catalogs;

/// <summary>Texts of grands prix and their seasons, and their notifications.</summary>
internal sealed class GrandPrixTexts : IScreenTexts
{
    private const string Reminder = "PUSH_";

    /// <summary>Notifications about grands prix and their seasons.</summary>
    public static PushContent[] Reminders =>
        new[]
        {
            GPEventManager.GPEVENTS_BEGIN_QUALIFICATION_UID,
            GPEventManager.GPEVENTS_BEGIN_RACE_UID,
            GPEventManager.GPEVENTS_LAST_CHANCE_UID,
            GPEventManager.GPEVENTS_GET_REWARDS_UID,
            GPEventManager.GP_EVENTS_SEASON_BEGINS_UID,
            GPEventManager.GP_EVENTS_SEASON_ENDS_UID,
            GPEventManager.GP_EVENTS_GET_REWARDS_UID,
        }
            .Select(static name => new PushContent { _pushUID = name, _localizedMessage = new LocalizedString(Reminder + name) })
            .ToArray();

    public static GameText[] Texts { get; } =
    [
        new("COMMON_BRONZE", "Bronze", "Bronze", "Bronze", "Bronce", "Bronzo"),
        new("COMMON_SILVER", "Silver", "Argent", "Silber", "Plata", "Argento"),
        new("COMMON_GOLD", "Gold", "Or", "Gold", "Oro", "Oro"),
        new("GPEVENTS_NO_TIER", "No tier", "Aucun palier", "Keine Stufe", "Sin nivel", "Nessun livello"),
        new("GPEVENTS_SHORT_POINTS", " pts", " pts", " Pkt", " pts", " pt"),
        new("GPEVENTS_SERIES_TYPE_PRACTICE", "Practice", "Essais libres", "Training", "Entrenamiento", "Prove libere"),
        new("GPEVENTS_SERIES_TYPE_RACE", "Race", "Course", "Rennen", "Carrera", "Gara"),
        new(
            "GPEVENTS_QUALIFYING_PART",
            "Complete qualifying",
            "Courez les qualifications",
            "Fahre das Qualifying",
            "Corre la clasificación",
            "Corri le qualifiche"
        ),
        new(
            "GPEVENTS_QUALIFYING_COMPLETED",
            "Qualifying complete",
            "Qualifications terminées",
            "Qualifying beendet",
            "Clasificación terminada",
            "Qualifiche concluse"
        ),
        new("GPEVENTS_RACE_PART", "Complete the race", "Courez la course", "Fahre das Rennen", "Corre la carrera", "Corri la gara"),
        new("GPEVENTS_RACE_COMPLETED", "Race complete", "Course terminée", "Rennen beendet", "Carrera terminada", "Gara conclusa"),
        new(
            "GPEVENTS_SCORE_IMPOVEMENT_TITLE_PRACTICE",
            "Faster laps",
            "Des tours plus rapides",
            "Schnellere Runden",
            "Vueltas más rápidas",
            "Giri più veloci"
        ),
        new(
            "GPEVENTS_SCORE_IMPOVEMENT_TITLE_QUALIFYING",
            "A faster lap",
            "Un tour plus rapide",
            "Eine schnellere Runde",
            "Una vuelta más rápida",
            "Un giro più veloce"
        ),
        new(
            "GPEVENTS_SCORE_IMPOVEMENT_TITLE_RACE",
            "A faster race",
            "Une course plus rapide",
            "Ein schnelleres Rennen",
            "Una carrera más rápida",
            "Una gara più veloce"
        ),
        .. new[] { "PRACTICE", "QUALIFYING", "RACE" }.Select(static serie => new GameText(
            $"GPEVENTS_SCORE_IMPOVEMENT_EXPLANATION_{serie}",
            "Every %%time%% you gain: %%points%%",
            "Chaque %%time%% gagnée : %%points%%",
            "Jede %%time%%, die du sparst: %%points%%",
            "Cada %%time%% que ganes: %%points%%",
            "Ogni %%time%% risparmiato: %%points%%"
        )),
        .. NameSeasons(),
        new("GP_SEASON_HALF", "Halfway", "À mi-saison", "Zur Halbzeit", "A mitad de temporada", "A metà stagione"),
        new("GP_SEASON_FINALE", "Season finale", "Fin de saison", "Zum Saisonende", "Fin de temporada", "Fine stagione"),
        .. Enumerable
            .Range(0, SeriesLeagues.Count)
            .Select(static league => new GameText(
                $"GP_POOL_{league}",
                $"League {league}",
                $"Ligue {league}",
                $"Liga {league}",
                $"Liga {league}",
                $"Lega {league}"
            )),
        new(
            "GP_PASS_NOW",
            "Instant points and parts",
            "Des points et des pièces tout de suite",
            "Punkte und Teile sofort",
            "Puntos y piezas al momento",
            "Punti e pezzi subito"
        ),
        new(
            "GP_PASS_NOW_MORE",
            "Yours as soon as you buy the pass.",
            "Ils sont à vous dès l'achat du pass.",
            "Sie gehören dir, sobald du den Pass kaufst.",
            "Son tuyos en cuanto compras el pase.",
            "Sono tuoi appena compri il pass."
        ),
        new(
            "GP_PASS_ALL",
            "All %%count%% grands prix unlocked",
            "Les %%count%% grands prix débloqués",
            "Alle %%count%% Grands Prix freigeschaltet",
            "Los %%count%% grandes premios desbloqueados",
            "Tutti i %%count%% gran premi sbloccati"
        ),
        new(
            "GP_PASS_ALL_MORE",
            "Without the pass, they cost %%price%% tickets.",
            "Sans le pass, ils coûtent %%price%% tickets.",
            "Ohne den Pass kosten sie %%price%% Tickets.",
            "Sin el pase cuestan %%price%% tickets.",
            "Senza il pass costano %%price%% ticket."
        ),
        new(
            "GP_PASS_END",
            "%%passfactor%% at the end of the season",
            "%%passfactor%% à la fin de la saison",
            "%%passfactor%% am Ende der Saison",
            "%%passfactor%% al final de la temporada",
            "%%passfactor%% alla fine della stagione"
        ),
        new(
            "GP_PASS_END_MORE",
            "Up to %%creditsValue%% tickets and %%resourcePointValue%% points.",
            "Jusqu'à %%creditsValue%% tickets et %%resourcePointValue%% points.",
            "Bis zu %%creditsValue%% Tickets und %%resourcePointValue%% Punkte.",
            "Hasta %%creditsValue%% tickets y %%resourcePointValue%% puntos.",
            "Fino a %%creditsValue%% ticket e %%resourcePointValue%% punti."
        ),
        new(
            Reminder + GPEventManager.GPEVENTS_BEGIN_QUALIFICATION_UID,
            "%%eventName%%: qualifying is under way.",
            "%%eventName%% : les qualifications commencent.",
            "%%eventName%%: Das Qualifying beginnt.",
            "%%eventName%%: empieza la clasificación.",
            "%%eventName%%: iniziano le qualifiche."
        ),
        new(
            Reminder + GPEventManager.GPEVENTS_BEGIN_RACE_UID,
            "%%eventName%%: your race is waiting.",
            "%%eventName%% : votre course vous attend.",
            "%%eventName%%: Dein Rennen wartet.",
            "%%eventName%%: tu carrera te espera.",
            "%%eventName%%: la tua gara ti aspetta."
        ),
        new(
            Reminder + GPEventManager.GPEVENTS_LAST_CHANCE_UID,
            "%%eventName%%: one day left to take part.",
            "%%eventName%% : plus qu'un jour pour participer.",
            "%%eventName%%: Noch ein Tag, um mitzufahren.",
            "%%eventName%%: queda un día para participar.",
            "%%eventName%%: ancora un giorno per partecipare."
        ),
        new(
            Reminder + GPEventManager.GPEVENTS_GET_REWARDS_UID,
            "%%eventName%%: your rewards are waiting.",
            "%%eventName%% : vos récompenses vous attendent.",
            "%%eventName%%: Deine Belohnungen warten.",
            "%%eventName%%: tus recompensas te esperan.",
            "%%eventName%%: le tue ricompense ti aspettano."
        ),
        new(
            Reminder + GPEventManager.GP_EVENTS_SEASON_BEGINS_UID,
            "%%championshipName%% is open for %%duration%%.",
            "%%championshipName%% est ouverte pour %%duration%%.",
            "%%championshipName%% ist %%duration%% lang offen.",
            "%%championshipName%% está abierta durante %%duration%%.",
            "%%championshipName%% è aperta per %%duration%%."
        ),
        new(
            Reminder + GPEventManager.GP_EVENTS_SEASON_ENDS_UID,
            "%%championshipName%% ends tomorrow.",
            "%%championshipName%% se termine demain.",
            "%%championshipName%% endet morgen.",
            "%%championshipName%% termina mañana.",
            "%%championshipName%% finisce domani."
        ),
        new(
            Reminder + GPEventManager.GP_EVENTS_GET_REWARDS_UID,
            "%%championshipName%%: see what your season has earned you.",
            "%%championshipName%% : voyez ce que votre saison a rapporté.",
            "%%championshipName%%: Sieh, was deine Saison gebracht hat.",
            "%%championshipName%%: mira qué te ha dado tu temporada.",
            "%%championshipName%%: guarda che cosa ti ha portato la stagione."
        ),
    ];

    /// <summary>Returns the names of all seasons, and descriptions for some of them.</summary>
    private static IEnumerable<GameText> NameSeasons()
    {
        yield return new GameText(
            "GP_SEASON_OPEN",
            "Open season",
            "Saison ouverte",
            "Offene Saison",
            "Temporada abierta",
            "Stagione aperta"
        );
        yield return new GameText(
            "GP_SEASON_HAUNTED",
            "Haunted nights",
            "Nuits hantées",
            "Spuknächte",
            "Noches embrujadas",
            "Notti stregate"
        );
        yield return new GameText(
            "GP_SEASON_MASTERS",
            "Esports Masters",
            "Masters e-sport",
            "E-Sport-Masters",
            "Masters de e-sport",
            "Masters e-sport"
        );
        yield return new GameText(
            "GP_SEASON_TRIO",
            "Trio Trophy",
            "Trophée des trois",
            "Trio-Trophäe",
            "Trofeo de los tres",
            "Trofeo dei tre"
        );
        yield return new GameText(
            "GP_SEASON_BALANCE",
            "Balance Cup",
            "Coupe de l'équilibre",
            "Balance-Cup",
            "Copa del equilibrio",
            "Coppa dell'equilibrio"
        );
        yield return new GameText(
            "GP_SEASON_TRIO_ABOUT",
            "Three teams' cars only",
            "Pour les voitures de trois écuries",
            "Nur für Autos dreier Teams",
            "Solo para coches de tres equipos",
            "Solo per le auto di tre scuderie"
        );
        yield return new GameText(
            "GP_SEASON_OPEN_ABOUT",
            "Always open, always free",
            "Toujours ouverte et gratuite",
            "Immer offen, immer kostenlos",
            "Siempre abierta y gratis",
            "Sempre aperta e gratuita"
        );
        yield return new GameText(
            "GP_SEASON_HAUNTED_ABOUT",
            "Everyone in the same car",
            "Tous dans la même voiture",
            "Alle im gleichen Auto",
            "Todos en el mismo coche",
            "Tutti con la stessa auto"
        );
        (string, string, string, string, string)[] months =
        [
            ("Frost Cup", "Coupe du givre", "Frost-Cup", "Copa de la escarcha", "Coppa della brina"),
            ("Ice Cup", "Coupe de la glace", "Eis-Cup", "Copa del hielo", "Coppa del ghiaccio"),
            ("Rain Cup", "Coupe de la pluie", "Regen-Cup", "Copa de la lluvia", "Coppa della pioggia"),
            ("Blossom Cup", "Coupe des fleurs", "Blüten-Cup", "Copa de las flores", "Coppa dei fiori"),
            ("Meadow Cup", "Coupe des prés", "Wiesen-Cup", "Copa de los prados", "Coppa dei prati"),
            ("Midsummer Cup", "Coupe de la Saint-Jean", "Mittsommer-Cup", "Copa de San Juan", "Coppa di mezza estate"),
            ("Coast Cup", "Coupe de la côte", "Küsten-Cup", "Copa de la costa", "Coppa della costa"),
            ("Sun Cup", "Coupe du soleil", "Sonnen-Cup", "Copa del sol", "Coppa del sole"),
            ("Harvest Cup", "Coupe des moissons", "Ernte-Cup", "Copa de la cosecha", "Coppa del raccolto"),
            ("Storm Cup", "Coupe des tempêtes", "Sturm-Cup", "Copa de la tormenta", "Coppa della tempesta"),
            ("Fog Cup", "Coupe du brouillard", "Nebel-Cup", "Copa de la niebla", "Coppa della nebbia"),
            ("Snow Cup", "Coupe de la neige", "Schnee-Cup", "Copa de la nieve", "Coppa della neve"),
        ];
        for (int month = 0; month < months.Length; month++)
        {
            (string english, string french, string german, string spanish, string italian) = months[month];
            yield return new GameText($"GP_SEASON_{month + 1}", english, french, german, spanish, italian);
        }
    }
}
