using Zorvik.Assets.Catalogs;
using Zorvik.Assets.Screens;
using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;
using static Zorvik.UI.UILeagueMenu;

namespace Zorvik.Assets.WorldMap;

/// <summary>The page of the map's league, with all its panels.</summary>
internal sealed partial class LeaguePage : ContentPiece, IScreenTexts
{
    private const float Side = 560f;
    private const float Edge = 32f;
    private const float Inner = Side - 2f * Edge;
    private const float TabHeight = 64f;
    private const float TabWidth = 340f;
    private const float RightSide = Side + UiStyle.Gap;
    private const float CalendarHeight = 226f;
    private const float SeasonHeight = 430f;
    private const float ZoneWidth = 70f;

    private static readonly LeagueLevel[] _levels = [.. Enum.GetValues<LeagueLevel>().Where(static level => level < LeagueLevel.Count)];

    /// <summary>Numerals by level.</summary>
    private static readonly string[] _numerals = ["I", "II", "III", "IV", "V", "VI", "VII", "VIII"];

    public static GameText[] Texts =>
        [
            new("LEAGUE_TITLE", "League", "Ligue", "Liga", "Liga", "Lega"),
            new("LEAGUE_MINE", "My league", "Ma ligue", "Meine Liga", "Mi liga", "La mia lega"),
            new("LEAGUE_BEST", "Top drivers", "Meilleurs pilotes", "Beste Fahrer", "Mejores pilotos", "Migliori piloti"),
            new("LEAGUE_FRIENDS", "Friends", "Amis", "Freunde", "Amigos", "Amici"),
            new(
                "LEAGUE_FRIENDSTITLE",
                "You and your friends · %%socialNetwork%%",
                "Vous et vos amis · %%socialNetwork%%",
                "Du und deine Freunde · %%socialNetwork%%",
                "Tú y tus amigos · %%socialNetwork%%",
                "Tu e i tuoi amici · %%socialNetwork%%"
            ),
            new(
                "LEAGUE_NOFRIENDS",
                "None of your friends are in the league yet.",
                "Aucun de vos amis ne joue encore dans la ligue.",
                "Noch spielt keiner deiner Freunde in der Liga.",
                "Ninguno de tus amigos juega todavía en la liga.",
                "Nessuno dei tuoi amici gioca ancora nella lega."
            ),
            new("LEAGUE_CALENDAR", "Season", "Saison", "Saison", "Temporada", "Stagione"),
            new("LEAGUE_REWARDS", "Rewards", "Récompenses", "Belohnungen", "Premios", "Premi"),
            new(
                "LEAGUE_NOTREGISTERED",
                "You haven't joined this competition.",
                "Vous ne participez pas à cette épreuve.",
                "An diesem Wettbewerb nimmst du nicht teil.",
                "No participas en esta prueba.",
                "Non partecipi a questa prova."
            ),
            new("LEAGUE_ALL", "All leagues", "Toutes les ligues", "Alle Ligen", "Todas las ligas", "Tutte le leghe"),
            new("LEAGUE_SEASON", "season", "saison", "Saison", "temporada", "stagione"),
            new(
                "LEAGUE_POINTS",
                "points this week",
                "points cette semaine",
                "Punkte diese Woche",
                "puntos esta semana",
                "punti questa settimana"
            ),
            new(
                "LEAGUE_TIMELEFT",
                "The season ends in %%time%%",
                "Fin de saison dans %%time%%",
                "Die Saison endet in %%time%%",
                "La temporada acaba en %%time%%",
                "La stagione finisce tra %%time%%"
            ),
            new(
                "LEAGUE_ENDED",
                "The season is over.",
                "La saison est terminée.",
                "Die Saison ist vorbei.",
                "La temporada ha terminado.",
                "La stagione è finita."
            ),
            new("LEAGUE_NEXT", "Next league", "Ligue suivante", "Nächste Liga", "Siguiente liga", "Prossima lega"),
            new("LEAGUE_JOIN", "Join", "Participer", "Teilnehmen", "Participar", "Partecipa"),
            new(
                "LEAGUE_JOINTEXT",
                "Three competitions a week, against the clock. Your best times earn points: collect enough to be promoted.",
                "Trois épreuves par semaine, contre la montre. Vos meilleurs temps rapportent des points ; avec assez de points, vous montez.",
                "Drei Wettbewerbe in der Woche, gegen die Uhr. Deine besten Zeiten bringen Punkte, und mit genug davon steigst du auf.",
                "Tres pruebas por semana, contra el reloj. Tus mejores tiempos dan puntos, y con suficientes asciendes.",
                "Tre prove a settimana, contro il tempo. I tuoi tempi migliori danno punti, e con abbastanza punti sali."
            ),
            new(
                "LEAGUE_NOPLACE",
                "Join in to see the drivers in your league here.",
                "Les pilotes de votre ligue s'affichent ici dès que vous participez.",
                "Hier stehen die Fahrer deiner Liga, sobald du teilnimmst.",
                "Aquí verás a los pilotos de tu liga en cuanto participes.",
                "Qui vedrai i piloti della tua lega appena partecipi."
            ),
            new(
                "LEAGUE_NOBODY",
                "Nobody has raced yet.",
                "Personne n'a encore couru.",
                "Noch ist niemand gefahren.",
                "Nadie ha corrido todavía.",
                "Nessuno ha ancora corso."
            ),
            new(
                "LEAGUE_NOW",
                "All leagues, this season",
                "Toutes les ligues, cette saison",
                "Alle Ligen, diese Saison",
                "Todas las ligas, esta temporada",
                "Tutte le leghe, questa stagione"
            ),
            new(
                "LEAGUE_BEFORE",
                "Your league, last season",
                "Votre ligue, saison passée",
                "Deine Liga, letzte Saison",
                "Tu liga, temporada pasada",
                "La tua lega, scorsa stagione"
            ),
            new("LEAGUE_OTHERSEASON", "Change season", "Changer de saison", "Saison wechseln", "Cambiar temporada", "Cambia stagione"),
            new("LEAGUE_DAY", "Day %%count%%", "Jour %%count%%", "Tag %%count%%", "Día %%count%%", "Giorno %%count%%"),
            new(
                "LEAGUE_WINNER",
                "For the winner: %%rewardList%%",
                "Pour le vainqueur : %%rewardList%%",
                "Für den Sieger: %%rewardList%%",
                "Para el ganador: %%rewardList%%",
                "Per il vincitore: %%rewardList%%"
            ),
            new(
                "LEAGUE_DRIVE",
                "Choose a race and try it as often as you like. Your best time counts.",
                "Choisissez la course et courez autant que vous voulez. Votre meilleur temps compte.",
                "Wähle das Rennen und fahre es, so oft du magst. Deine beste Zeit zählt.",
                "Elige la carrera y córrela cuantas veces quieras. Cuenta tu mejor tiempo.",
                "Scegli la gara e corrila quanto vuoi. Conta il tuo tempo migliore."
            ),
            new(
                "LEAGUE_NOTAVAILABLE",
                "The league isn't available right now. Try again later.",
                "La ligue est injoignable. Réessayez plus tard.",
                "Die Liga ist nicht erreichbar. Versuch es später noch einmal.",
                "No se puede acceder a la liga. Inténtalo más tarde.",
                "La lega non è raggiungibile. Riprova più tardi."
            ),
            new(
                "LEAGUE_EVENTNOTSTARTED",
                "This competition starts in %%time%%.",
                "Cette épreuve commence dans %%time%%.",
                "Dieser Wettbewerb beginnt in %%time%%.",
                "Esta prueba empieza en %%time%%.",
                "Questa prova inizia tra %%time%%."
            ),
            new(
                "LEAGUE_EVENTFINISHED",
                "%%championshipName%% is over.",
                "%%championshipName%% est terminé.",
                "%%championshipName%% ist vorbei.",
                "%%championshipName%% ha terminado.",
                "%%championshipName%% è finito."
            ),
            new("LEAGUE_LEVEL_STARTER", "Starter", "Débutant", "Einsteiger", "Principiante", "Esordiente"),
            new("LEAGUE_LEVEL_ROOKIE", "Rookie", "Espoir", "Neuling", "Novato", "Promessa"),
            new("LEAGUE_LEVEL_AMATEUR", "Amateur", "Amateur", "Amateur", "Aficionado", "Amatore"),
            new("LEAGUE_LEVEL_MAIN", "Semi-pro", "Semi-pro", "Halbprofi", "Semipro", "Semi-pro"),
            new("LEAGUE_LEVEL_PRO", "Pro", "Pro", "Profi", "Pro", "Pro"),
            new("LEAGUE_LEVEL_EXPERT", "Expert", "Expert", "Experte", "Experto", "Esperto"),
            new("LEAGUE_LEVEL_CHAMPION", "Champion", "Champion", "Champion", "Campeón", "Campione"),
            new("LEAGUE_LEVEL_LEGEND", "Legend", "Légende", "Legende", "Leyenda", "Leggenda"),
            .. _levels.Select(
                static (level, i) =>
                    new GameText(
                        LeagueEmblems.ShortTextOf(level),
                        $"League {_numerals[i]}",
                        $"Ligue {_numerals[i]}",
                        $"Liga {_numerals[i]}",
                        $"Liga {_numerals[i]}",
                        $"Lega {_numerals[i]}"
                    )
            ),
        ];

    public override void Build(ContentOutput content) => content.Bundle(LeagueManager._leagueMenuUIBundlePath, Make(content).SceneObject);

    /// <summary>Adds an image of an evening race, dark enough for readable text.</summary>
    public static void AddBackground(Component page, ContentOutput content)
    {
        LoadingPictures.Show(page, content.From<LoadingPictures, Sprite>(LoadingPictures.Dusk));
        UiKit.Shape(page, null, UiStyle.Ink.WithAlpha(0.62f), "Shade").Fill().BlocksPointers = true;
    }

    private static UILeagueMenu Make(ContentOutput content)
    {
        foreach (LeagueLevel level in _levels)
        {
            UiKit.UsedTextIds.Add(LeagueEmblems.TextOf(level));
            UiKit.UsedTextIds.Add(LeagueEmblems.ShortTextOf(level));
        }
        UILeagueMenu menu = UiKit.Root<UILeagueMenu>("League");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        AddBackground(menu, content);
        var page = new PageFrame(menu, "LEAGUE_TITLE", menu.OnCloseButtonPressed, Ground.Open);
        HorizontalLayout tabs = UiKit
            .Row(page.Body, UiStyle.SmallGap)
            .At(UiAnchor.TopLeft, 0f, 0f, 5f * (TabWidth + UiStyle.SmallGap), TabHeight);
        menu._tabsGroup = tabs.SceneObject;
        var group = tabs.SceneObject.AddComponent<ToggleGroup>();
        AddTab(PanelType.MyLeague, "LEAGUE_MINE", menu.OnMyLeagueTabValueChanged, MakeOwn(Room("My league"), content));
        AddTab(PanelType.TopPlayers, "LEAGUE_BEST", menu.OnTopPlayersTabValueChanged, MakeBest(Room("Best drivers")));
        AddTab(PanelType.Friends, "LEAGUE_FRIENDS", menu.OnFriendsTabValueChanged, MakeFriends(Room("Friends")));
        AddTab(PanelType.Season, "LEAGUE_CALENDAR", menu.OnSeasonTabValueChanged, MakeSeason(Room("Season"), content));
        // Without a tab, because it is only for developers.
        menu._panels[(int)PanelType.Debug] = MakeNotes(Room("Notes")).AsTemplate();
        UiKit.Button(tabs, "").Sized(TabWidth, TabHeight).OnClick(menu.DisplayAllLeaguesPanel).WithText("LEAGUE_ALL");
        menu._allLeaguesPanel = MakeAll(UiKit.Box(page.Body, "All leagues").Fill()).AsTemplate();
        menu._eventPanel = MakeEvent(UiKit.Box(page.Body, "Competition").Fill(), content).AsTemplate();
        return menu;

        UiRect Room(string name) => UiKit.Box(page.Body, name).Fill(top: TabHeight + UiStyle.Gap);

        void AddTab(PanelType type, string text, Action<bool> changed, MainLeaguePanel panel)
        {
            Toggle tab = UiKit.Tab(tabs, "", group, isOn: type == PanelType.MyLeague).Sized(TabWidth, TabHeight).WithText(text);
            tab.ValueChanged.Bind(changed);
            menu._tabs[(int)type] = tab;
            menu._panels[(int)type] = panel.AsTemplate();
            panel._panelTab = tab.SceneObject;
        }
    }

    private static MyLeaguePanel MakeOwn(UiRect box, ContentOutput content)
    {
        var panel = box.SceneObject.AddComponent<MyLeaguePanel>();
        panel._progressionPanel = MakeProgress(box, out UiRect inactive);
        panel._joinButton = UiKit
            .Button(inactive, "", isMain: true)
            .At(UiAnchor.BottomLeft, Edge, Edge, Inner, UiStyle.ButtonHeight)
            .OnClick(panel.OnJoinButtonPressed)
            .WithText("LEAGUE_JOIN");
        UiRect calendar = UiKit.Box(box, "Season").Fill(left: RightSide);
        calendar.Pivot = new Vector2(0.5f, 1f);
        calendar.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(RightSide * 0.5f, 0f), new Vector2(-RightSide, CalendarHeight));
        panel._seasonCalendar = calendar.SceneObject.AddComponent<LeagueSeasonCalendar>();
        AddDays(panel._seasonCalendar, UiKit.Box(calendar, "Days").Fill(), view => MakeCompetition(view, content, isLarge: false), 168f);
        panel._calendarNavigationGroup = calendar.SceneObject.AddComponent<UINavigationGroup>();

        UiRect players = UiKit.Box(box, "Players").Fill(left: RightSide, top: CalendarHeight + UiStyle.SmallGap);
        UiRect nobody = UiKit.Box(box, "Nobody").Fill(left: RightSide, top: CalendarHeight + UiStyle.SmallGap);
        panel._leaderBoardActivePlayerGroup = players.SceneObject;
        panel._leaderBoardInactivePlayerGroup = nobody.SceneObject;
        UILeagueLevelLeaderboard board = AddBoard<UILeagueLevelLeaderboard>(players);
        board._centerPlayerAtInit = true;
        board._showDeltaRanks = true;
        board._playerNeighboursRadius = 5;
        Array.Fill(board._showAroundPlayer, true);
        panel._leaderboardUI = board;
        panel._leaderboardNavigationGroup = players.SceneObject.AddComponent<UINavigationGroup>();
        UiKit
            .Paragraph(nobody, UiStyle.Plain, UiStyle.Muted, UiAnchor.MiddleCenter)
            .Fill(UiStyle.Margin, 0f, UiStyle.Margin)
            .WithText("LEAGUE_NOPLACE");
        return panel;
    }

    /// <summary>Creates the page of the best players, which shows the first three separately.</summary>
    private static TopPlayersLeaguePanel MakeBest(UiRect box)
    {
        var panel = box.SceneObject.AddComponent<TopPlayersLeaguePanel>();
        UiRect now = Group("LEAGUE_NOW");
        UiRect before = Group("LEAGUE_BEFORE");
        panel._currentSeasonGroup = now.SceneObject;
        panel._previousSeasonGroup = before.SceneObject;
        panel._podiumLeaderboard = AddPodium(
            UiKit.Box(now, "Podium").At(UiAnchor.TopLeft, 0f, -TabHeight - UiStyle.SmallGap, Side, 3f * (StepHeight + RowGap))
        );
        panel._currentSeasonLeaderboard = Fill(
            AddBoard<UIGlobalLeagueLeaderboard>(UiKit.Box(now, "Players").Fill(left: RightSide, top: TabHeight + UiStyle.SmallGap))
        );
        panel._previousSeasonLeaderboard = Fill(
            AddBoard<UISeasonHistoryLeagueLeaderboard>(UiKit.Box(before, "Players").Fill(top: TabHeight + UiStyle.SmallGap))
        );
        UiKit.Button(box, "").At(UiAnchor.TopRight, 0f, 0f, TabWidth, TabHeight).OnClick(panel.SwitchSeason).WithText("LEAGUE_OTHERSEASON");
        return panel;

        UiRect Group(string title)
        {
            UiRect group = UiKit.Box(box, title).Fill();
            UiKit.Text(group, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 8f, 0f, 1100f, TabHeight).WithText(title);
            return group;
        }

        static UILeagueLeaderboard Fill(UILeagueLeaderboard board)
        {
            board._showPlayer = false;
            return board;
        }
    }

    private static FriendsLeaguePanel MakeFriends(UiRect box)
    {
        var panel = box.SceneObject.AddComponent<FriendsLeaguePanel>();
        panel._title = UiKit
            .Text(box, UiStyle.Heading, "", UiStyle.Gold)
            .At(UiAnchor.TopLeft, 8f, 0f, 1100f, TabHeight)
            .WithText("LEAGUE_FRIENDSTITLE")
            .Localized();
        UiRect players = UiKit.Box(box, "Players").Fill(top: TabHeight + UiStyle.SmallGap);
        panel._uiLeaderboard = AddBoard<UIFriendsLeagueLeaderboard>(players, "LEAGUE_NOFRIENDS");
        AddPlayerCard(panel._uiLeaderboard, players);
        return panel;
    }

    /// <summary>Creates the page of the current season, which has room for all details of a competition.</summary>
    private static LeagueSeasonPanel MakeSeason(UiRect box, ContentOutput content)
    {
        var panel = box.SceneObject.AddComponent<LeagueSeasonPanel>();
        panel._progressionPanel = MakeProgress(box, out _);
        UiRect season = UiKit.Box(box, "Season").Fill(left: RightSide);
        var calendar = panel._seasonCalendar = season.SceneObject.AddComponent<LeagueSeasonCalendar>();
        calendar._seasonNameTitle = AddSeasonTitle(
            UiKit.Text(season, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 8f, 0f, 1100f, TabHeight)
        );
        UiRect days = UiKit.Box(season, "Days").At(UiAnchor.TopLeft, 0f, -TabHeight - UiStyle.SmallGap, InfoWidth, SeasonHeight);
        AddDays(calendar, days, view => MakeCompetition(view, content, isLarge: true), 330f);
        UiKit
            .Paragraph(season, UiStyle.Plain, UiStyle.Muted)
            .At(UiAnchor.TopLeft, 8f, -TabHeight - SeasonHeight - 2f * UiStyle.Gap, InfoWidth - 200f, 120f)
            .WithText("LEAGUE_JOINTEXT");
        return panel;
    }

    /// <summary>Creates the page for developers, which lists the competitions of a season.</summary>
    private static LeagueDebugPanel MakeNotes(UiRect box)
    {
        var panel = box.SceneObject.AddComponent<LeagueDebugPanel>();
        box.SceneObject.AddComponent<LeagueDebugger>();
        VerticalLayout rows = UiKit.Column(box, UiStyle.SmallGap).Fill();
        UiKit.Text(rows, UiStyle.Heading, "Competitions", UiStyle.Gold).SceneObject.AddComponent<LeagueDebugCategoryItem>();
        foreach ((string name, int day, int days) in MapRecords.LeagueCompetitions)
            UiKit.Text(rows, UiStyle.Plain, $"{name}: {days} days from day {day + 1}").SceneObject.AddComponent<LeagueDebugEventItem>();
        return panel;
    }
}
