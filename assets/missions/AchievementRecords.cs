using Database;
using Zorvik.Achievements;
using Zorvik.Achievements.UI;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Series;
using Zorvik.Assets.Startup;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Kivo.Achievements;
using Zorvik.Network;
using Zorvik.UI;

namespace Zorvik.Assets.Catalogs;

/// <summary>All achievements, in rows of increasing difficulty, and their rewards.</summary>
internal sealed class AchievementRecords : IStartCatalog, IStartManagers, IAreaRules, IScreenTexts
{
    private const GameModeAllowed AnyRace = GameModeAllowed.SinglePlayer | GameModeAllowed.GrandPrix | GameModeAllowed.Duel;

    /// <summary>
    /// The achievements of each row, with the required numbers. Names and numbers must never change, because the IDs consist of them.
    /// </summary>
    private static readonly (string Row, int[] Steps, Func<AchievementAgent> Agent)[] _rows =
    [
        ("RACES", [5, 50, 250], static () => new RaceAgent { _gameModeAllowed = AnyRace }),
        ("DUELS", [3, 30, 150], static () => new RecordAgent { _what = RecordAgent.What.DuelsWon }),
        ("LEAGUES", [2, 5, 9], static () => new RecordAgent { _what = RecordAgent.What.Leagues }),
        ("DISTANCE", [50, 500, 2500], static () => new RaceAgent { _gameModeAllowed = AnyRace, _what = RaceAgent.What.Kilometres }),
        ("CLEAN", [1, 20, 100], static () =>
            new RaceAgent { _gameModeAllowed = GameModeAllowed.SinglePlayer | GameModeAllowed.GrandPrix, _what = RaceAgent.What.CleanRace }
        ),
        ("STARTS", [1, 10, 50], static () => new RaceAgent { _gameModeAllowed = AnyRace, _what = RaceAgent.What.PerfectStart }),
    ];

    private static readonly int[] _tickets = [2, 6, 15];

    public static GameText[] Texts =>
        [
            new("ACHIEVEMENTS", "Achievements", "Succès", "Erfolge", "Logros", "Obiettivi"),
            new("ACHIEVEMENTS_DONE", "Unlocked", "Obtenu", "Erreicht", "Conseguido", "Ottenuto"),
            new("ACHIEVEMENTS_CLAIM", "Collect", "Récupérer", "Abholen", "Recoger", "Ritira"),
            .. Row(
                "RACES",
                "Regular",
                "Habitué",
                "Stammgast",
                "Habitual",
                "Habitué",
                "Finish # races.",
                "Terminez # courses.",
                "Beende # Rennen.",
                "Termina # carreras.",
                "Concludi # gare."
            ),
            .. Row(
                "DUELS",
                "Duellist",
                "Duelliste",
                "Duellant",
                "Duelista",
                "Duellante",
                "Win # duels.",
                "Gagnez # duels.",
                "Gewinne # Duelle.",
                "Gana # duelos.",
                "Vinci # duelli."
            ),
            .. Row(
                "LEAGUES",
                "Climber",
                "Grimpeur",
                "Aufsteiger",
                "Escalador",
                "Scalatore",
                "Move up # leagues.",
                "Montez de # ligues.",
                "Steige # Ligen auf.",
                "Sube # ligas.",
                "Sali di # leghe."
            ),
            .. Row(
                "DISTANCE",
                "Traveller",
                "Voyageur",
                "Weltenbummler",
                "Viajero",
                "Viaggiatore",
                "Race # kilometres.",
                "Parcourez # kilomètres en course.",
                "Fahre # Rennkilometer.",
                "Recorre # kilómetros en carrera.",
                "Percorri # chilometri in gara."
            ),
            .. Row(
                "CLEAN",
                "Fair play",
                "Fair-play",
                "Fair Play",
                "Juego limpio",
                "Fair play",
                "Races without contact: #.",
                "Courses sans contact : #.",
                "Rennen ohne Berührung: #.",
                "Carreras sin contacto: #.",
                "Gare senza contatti: #."
            ),
            .. Row(
                "STARTS",
                "Green light",
                "Feu vert",
                "Grünes Licht",
                "Luz verde",
                "Luce verde",
                "Perfect starts: #.",
                "Départs parfaits : #.",
                "Perfekte Starts: #.",
                "Salidas perfectas: #.",
                "Partenze perfette: #."
            ),
        ];

    public static ICatalog Catalog { get; } = new AchievementCatalog { Name = nameof(AchievementCatalog) };

    public static IDatabaseData BuildData() =>
        new AchievementCatalogData
        {
            Description = new AchievementDescription(SeriesIds.Achievements)
            {
                _achievements = _rows
                    .SelectMany(static row => row.Steps.Select((_, place) => Make(row.Row, row.Steps, place, row.Agent())))
                    .ToList(),
            },
        };

    public static object BuildRules() =>
        new AchievementRules
        {
            Rewards = _rows
                .SelectMany(static row => row.Steps.Select((steps, place) => (Id: IdOf(row.Row, steps), Tickets: _tickets[place])))
                .ToDictionary(static each => each.Id, static each => new RewardPack { KivoTickets = each.Tickets }),
        };

    public static void AddTo(StartParts start)
    {
        start.Managers.AddComponent<AchievementManager>();
        Canvas screen = start.Screen("Achievements", ScreenOrders.Achievements);
        var manager = start.Managers.AddComponent<AchievementPopupManager>();
        manager._canvas = screen;
        manager._topAnchor = UiKit.Box(screen, "Top").At(UiAnchor.TopRight, -UiStyle.Margin, 150f, 600f, 130f);
        manager._bottomAnchor = UiKit.Box(screen, "Bottom").At(UiAnchor.BottomCenter, 0f, -150f, 640f, 130f);
        Image panel = UiKit
            .Panel(manager._topAnchor, UiStyle.Panel.WithAlpha(1f), UiStyle.Slant, throwsShadow: true, name: "Achievement")
            .Fill();
        var popup = manager._popupTemplate = panel.SceneObject.AddComponent<AchievementPopup>();
        popup._popupTranslator = panel.SceneObject.AddComponent<RectTranslator>();
        popup._popupTranslator._rect = panel.UiRect;
        // Below the header.
        popup._verticalTranslationDistance = 150f + MenuHeader.Height + 16f;
        var fading = popup._popupAlphaAnimator = panel.SceneObject.AddComponent<AlphaAnimator>();
        fading._currentCanvasGroup = panel.SceneObject.AddComponent<CanvasGroup>();
        fading._autoStart = false;
        fading._pingPong = false;
        fading._repeat = false;
        fading._animationDuration = 0.15f;
        popup._popupIcon = UiKit.Box(panel, "Sign").At(UiAnchor.MiddleLeft, 30f, 0f, 76f, 76f).SceneObject.AddComponent<RawImage>();
        popup._popupTitle = UiKit.Fit(UiKit.Text(panel, UiStyle.Heading, "", UiStyle.Gold)).Fill(124f, 54f, 40f, 14f);
        popup._popupDescription = UiKit.Fit(UiKit.Text(panel, UiStyle.Plain, "")).Fill(124f, 14f, 40f, 70f);
        popup.AsTemplate();
        screen.SceneObject.SetActive(false);
    }

    private static Achievement Make(string row, int[] steps, int place, AchievementAgent agent) =>
        new()
        {
            _commonId = IdOf(row, steps[place]),
            _name = $"ACHIEVEMENTTITLE_{row}",
            _description = $"ACHIEVEMENT_{IdOf(row, steps[place])}",
            _image = row,
            _totalSteps = steps[place],
            _childAchievement = place + 1 < steps.Length ? IdOf(row, steps[place + 1]) : "",
            _achievementAgent = agent,
            _rewards = [new Reward(Consumable.KivoTicket, _tickets[place])],
        };

    private static string IdOf(string row, int steps) => $"{row}_{steps}";

    /// <param name="about">The description in five languages; # stands for the number.</param>
    private static IEnumerable<GameText> Row(
        string row,
        string english,
        string french,
        string german,
        string spanish,
        string italian,
        params string[] about
    )
    {
        yield return new GameText($"ACHIEVEMENTTITLE_{row}", english, french, german, spanish, italian);
        foreach (int steps in _rows.First(each => each.Row == row).Steps)
        {
            string[] descriptions = Array.ConvertAll(about, text => text.Replace("#", $"{steps}"));
            yield return new GameText(
                $"ACHIEVEMENT_{IdOf(row, steps)}",
                descriptions[0],
                descriptions[1],
                descriptions[2],
                descriptions[3],
                descriptions[4]
            );
        }
    }
}
