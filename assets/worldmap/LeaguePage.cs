using Zorvik.Assets.Texts;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Kivo.Leaderboards;
using Zorvik.UI;
using static Zorvik.UI.UILeagueMenu;

namespace Zorvik.Assets.WorldMap;

/// <summary>The league of the map: the player's own, the best of all, every league beside the next, and one competition.</summary>
internal sealed partial class LeaguePage : ContentPiece, IScreenTexts
{
    private const float Side = 560f, Edge = 32f, Inner = Side - 2f * Edge, TabHeight = 64f, TabWidth = 380f, RightSide = Side + UiStyle.Gap;
    private const float CalendarHeight = 226f, ZoneWidth = 70f;

    private static readonly LeagueLevel[] _levels = [.. Enum.GetValues<LeagueLevel>().Where(static level => level < LeagueLevel.Count)];

    public static GameText[] Texts =>
    [
        new("LEAGUE_TITLE", "League", "Ligue", "Liga", "Liga", "Lega"),
        new("LEAGUE_MINE", "My league", "Ma ligue", "Meine Liga", "Mi liga", "La mia lega"),
        new("LEAGUE_BEST", "Best drivers", "Meilleurs pilotes", "Beste Fahrer", "Mejores pilotos", "Migliori piloti"),
        new("LEAGUE_ALL", "All leagues", "Toutes les ligues", "Alle Ligen", "Todas las ligas", "Tutte le leghe"),
        new("LEAGUE_SEASON", "season", "saison", "Saison", "temporada", "stagione"),
        new("LEAGUE_POINTS", "points this week", "points cette semaine", "Punkte diese Woche", "puntos esta semana", "punti questa settimana"),
        new("LEAGUE_TIMELEFT", "The season ends in %%time%%", "Fin de saison dans %%time%%", "Die Saison endet in %%time%%", "La temporada acaba en %%time%%", "La stagione finisce tra %%time%%"),
        new("LEAGUE_ENDED", "The season is over.", "La saison est terminée.", "Die Saison ist vorbei.", "La temporada ha terminado.", "La stagione è finita."),
        new("LEAGUE_NEXT", "Next league", "Ligue suivante", "Nächste Liga", "Siguiente liga", "Prossima lega"),
        new("LEAGUE_JOIN", "Take part", "Participer", "Teilnehmen", "Participar", "Partecipa"),
        new("LEAGUE_JOINTEXT", "Three competitions a week, against the clock. Your best times bring points, and with enough of them you climb.",
            "Trois épreuves par semaine, contre la montre. Vos meilleurs temps rapportent des points ; avec assez de points, vous montez.",
            "Drei Wettbewerbe in der Woche, gegen die Uhr. Deine besten Zeiten bringen Punkte, und mit genug davon steigst du auf.",
            "Tres pruebas por semana, contra el reloj. Tus mejores tiempos dan puntos, y con suficientes asciendes.",
            "Tre prove a settimana, contro il tempo. I tuoi tempi migliori danno punti, e con abbastanza punti sali."),
        new("LEAGUE_NOPLACE", "The players of your league stand here as soon as you take part.", "Les pilotes de votre ligue s'affichent ici dès que vous participez.",
            "Hier stehen die Fahrer deiner Liga, sobald du teilnimmst.", "Aquí verás a los pilotos de tu liga en cuanto participes.", "Qui vedrai i piloti della tua lega appena partecipi."),
        new("LEAGUE_NOBODY", "Nobody has driven yet.", "Personne n'a encore couru.", "Noch ist niemand gefahren.", "Nadie ha corrido todavía.", "Nessuno ha ancora corso."),
        new("LEAGUE_NOW", "All leagues, this season", "Toutes les ligues, cette saison", "Alle Ligen, diese Saison", "Todas las ligas, esta temporada", "Tutte le leghe, questa stagione"),
        new("LEAGUE_BEFORE", "Your league, last season", "Votre ligue, saison passée", "Deine Liga, letzte Saison", "Tu liga, temporada pasada", "La tua lega, scorsa stagione"),
        new("LEAGUE_OTHERSEASON", "Change season", "Changer de saison", "Saison wechseln", "Cambiar temporada", "Cambia stagione"),
        new("LEAGUE_DAY", "Day %%count%%", "Jour %%count%%", "Tag %%count%%", "Día %%count%%", "Giorno %%count%%"),
        new("LEAGUE_WINNER", "For the winner: %%rewardList%%", "Pour le vainqueur : %%rewardList%%", "Für den Sieger: %%rewardList%%", "Para el ganador: %%rewardList%%", "Per il vincitore: %%rewardList%%"),
        new("LEAGUE_DRIVE", "Choose the race and drive it as often as you like. Your best time counts.", "Choisissez la course et courez autant que vous voulez. Votre meilleur temps compte.",
            "Wähle das Rennen und fahre es, so oft du magst. Deine beste Zeit zählt.", "Elige la carrera y córrela cuantas veces quieras. Cuenta tu mejor tiempo.",
            "Scegli la gara e corrila quanto vuoi. Conta il tuo tempo migliore."),
        new("LEAGUE_NOTAVAILABLE", "The league can't be reached. Try again later.", "La ligue est injoignable. Réessayez plus tard.", "Die Liga ist nicht erreichbar. Versuch es später noch einmal.",
            "No se puede acceder a la liga. Inténtalo más tarde.", "La lega non è raggiungibile. Riprova più tardi."),
        new("LEAGUE_EVENTNOTSTARTED", "This competition begins in %%time%%.", "Cette épreuve commence dans %%time%%.", "Dieser Wettbewerb beginnt in %%time%%.",
            "Esta prueba empieza en %%time%%.", "Questa prova inizia tra %%time%%."),
        new("LEAGUE_EVENTFINISHED", "%%championshipName%% is over.", "%%championshipName%% est terminé.", "%%championshipName%% ist vorbei.", "%%championshipName%% ha terminado.", "%%championshipName%% è finito."),
        new("LEAGUE_LEVEL_STARTER", "Starter", "Débutant", "Einsteiger", "Principiante", "Esordiente"),
        new("LEAGUE_LEVEL_ROOKIE", "Rookie", "Espoir", "Neuling", "Novato", "Promessa"),
        new("LEAGUE_LEVEL_AMATEUR", "Amateur", "Amateur", "Amateur", "Aficionado", "Amatore"),
        new("LEAGUE_LEVEL_MAIN", "Main", "Principale", "Hauptliga", "Principal", "Principale"),
        new("LEAGUE_LEVEL_PRO", "Pro", "Pro", "Profi", "Pro", "Pro"),
        new("LEAGUE_LEVEL_EXPERT", "Expert", "Expert", "Experte", "Experto", "Esperto"),
        new("LEAGUE_LEVEL_CHAMPION", "Champion", "Champion", "Champion", "Campeón", "Campione"),
        new("LEAGUE_LEVEL_LEGEND", "Legend", "Légende", "Legende", "Leyenda", "Leggenda"),
    ];

    public override void Build(ContentOutput content) => content.Bundle(LeagueManager._leagueMenuUIBundlePath, Make(content).SceneObject);

    private static UILeagueMenu Make(ContentOutput content)
    {
        foreach (LeagueLevel level in _levels) UiKit.SaidTexts.Add(LeagueEmblems.TextOf(level));
        UILeagueMenu menu = UiKit.Root<UILeagueMenu>("League");
        menu._defaultBehaviourOnEnable = MenuEnableBehaviour.Show;
        var page = new PageFrame(menu, "LEAGUE_TITLE", menu.OnCloseButtonPressed, Ground.Own);
        HorizontalLayout tabs = UiKit.Row(page.Body, UiStyle.SmallGap).At(UiAnchor.TopLeft, 0f, 0f, 3f * (TabWidth + UiStyle.SmallGap), TabHeight);
        menu._tabsGroup = tabs.SceneObject;
        var group = tabs.SceneObject.AddComponent<ToggleGroup>();
        AddTab(PanelType.MyLeague, "LEAGUE_MINE", menu.OnMyLeagueTabValueChanged, MakeOwn(Room("My league"), content));
        AddTab(PanelType.TopPlayers, "LEAGUE_BEST", menu.OnTopPlayersTabValueChanged, MakeBest(Room("Best drivers")));
        UiKit.Button(tabs, "").Sized(TabWidth, TabHeight).Calls(menu.DisplayAllLeaguesPanel).Says("LEAGUE_ALL");
        menu._allLeaguesPanel = MakeAll(UiKit.Box(page.Body, "All leagues").Fill()).AsTemplate();
        menu._eventPanel = MakeEvent(UiKit.Box(page.Body, "Competition").Fill(), content).AsTemplate();
        return menu;

        UiRect Room(string name) => UiKit.Box(page.Body, name).Fill(top: TabHeight + UiStyle.Gap);

        void AddTab(PanelType type, string text, Action<bool> changed, MainLeaguePanel panel)
        {
            Toggle tab = UiKit.Tab(tabs, "", group, isOn: type == PanelType.MyLeague).Sized(TabWidth, TabHeight).Says(text);
            tab.ValueChanged.Bind(changed);
            (menu._tabs[(int)type], menu._panels[(int)type], panel._panelTab) = (tab, panel.AsTemplate(), tab.SceneObject);
        }
    }

    private static MyLeaguePanel MakeOwn(UiRect box, ContentOutput content)
    {
        var panel = box.SceneObject.AddComponent<MyLeaguePanel>();
        panel._progressionPanel = MakeProgress(box, panel);
        UiRect calendar = UiKit.Box(box, "Season").Fill(left: RightSide);
        calendar.Pivot = new Vector2(0.5f, 1f);
        calendar.Set(new Vector2(0f, 1f), Vector2.One, new Vector2(RightSide * 0.5f, 0f), new Vector2(-RightSide, CalendarHeight));
        panel._seasonCalendar = calendar.SceneObject.AddComponent<LeagueSeasonCalendar>();
        AddDays(panel._seasonCalendar, UiKit.Box(calendar, "Days").Fill(), view => MakeCompetition(view, content), 168f);
        panel._calendarNavigationGroup = calendar.SceneObject.AddComponent<UINavigationGroup>();

        UiRect players = UiKit.Box(box, "Players").Fill(left: RightSide, top: CalendarHeight + UiStyle.SmallGap), nobody = UiKit.Box(box, "Nobody").Fill(left: RightSide, top: CalendarHeight + UiStyle.SmallGap);
        (panel._leaderBoardActivePlayerGroup, panel._leaderBoardInactivePlayerGroup) = (players.SceneObject, nobody.SceneObject);
        UILeagueLevelLeaderboard board = AddBoard<UILeagueLevelLeaderboard>(players);
        (board._centerPlayerAtInit, board._showDeltaRanks, board._playerNeighboursRadius) = (true, true, 5);
        panel._leaderboardUI = board;
        panel._leaderboardNavigationGroup = players.SceneObject.AddComponent<UINavigationGroup>();
        UiKit.Paragraph(nobody, UiStyle.Plain, UiStyle.Quiet, UiAnchor.MiddleCenter).Fill(UiStyle.Margin, 0f, UiStyle.Margin).Says("LEAGUE_NOPLACE");
        return panel;
    }

    private static TopPlayersLeaguePanel MakeBest(UiRect box)
    {
        var panel = box.SceneObject.AddComponent<TopPlayersLeaguePanel>();
        (panel._currentSeasonGroup, panel._currentSeasonLeaderboard) = Add<UIGlobalLeagueLeaderboard>("LEAGUE_NOW");
        (panel._previousSeasonGroup, panel._previousSeasonLeaderboard) = Add<UISeasonHistoryLeagueLeaderboard>("LEAGUE_BEFORE");
        UiKit.Button(box, "").At(UiAnchor.TopRight, 0f, 0f, TabWidth, TabHeight).Calls(panel.SwitchSeason).Says("LEAGUE_OTHERSEASON");
        return panel;

        (SceneObject Group, UILeagueLeaderboard Board) Add<T>(string title) where T : UILeagueLeaderboard, new()
        {
            UiRect group = UiKit.Box(box, title).Fill();
            UiKit.Text(group, UiStyle.Heading, "", UiStyle.Gold).At(UiAnchor.TopLeft, 8f, 0f, 1100f, TabHeight).Says(title);
            T board = AddBoard<T>(UiKit.Box(group, "Players").Fill(top: TabHeight + UiStyle.SmallGap));
            board._showPlayer = false;
            return (group.SceneObject, board);
        }
    }

    private static AllLeaguesPanel MakeAll(UiRect box)
    {
        const float width = 211f, height = 560f, inside = width - 32f;
        var panel = box.SceneObject.AddComponent<AllLeaguesPanel>();
        panel._leagueInfoPreviews = [.. _levels.Select((level, i) => MakeCard(UiKit.Box(box, $"{level}").At(UiAnchor.MiddleLeft, i * (width + 12f), 0f, width, height)))];
        return panel;

        static UILeagueInfo MakeCard(UiRect card)
        {
            var info = card.SceneObject.AddComponent<UILeagueInfo>();
            info._leagueDatabase = LeagueEmblems.Database;
            info._highlightImage = UiKit.Panel(card, Color.Clear, name: "Own").Fill(-6f, -6f, -6f, -6f);
            info._highlightColor = UiStyle.Gold;
            info._backgroundImage = AddGround(card);
            info._leagueImage = AddEmblem(card).At(UiAnchor.TopCenter, 0f, -28f, 140f, 140f);
            info._leagueText = UiKit.Fit(UiKit.Text(card, UiStyle.Heading, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -186f, inside, 56f).Localized();
            info._leagueUpPoints = UiKit.Fit(UiKit.Text(card, UiStyle.Number, "", UiStyle.Gold, UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -252f, inside, 48f);
            info._accessRewardsTexts = [.. Enumerable.Range(0, 2).Select(i =>
                UiKit.Fit(UiKit.Text(card, UiStyle.Action, "", alignment: UiAnchor.MiddleCenter)).At(UiAnchor.TopCenter, 0f, -350f - i * 56f, inside, 48f))];
            return info;
        }
    }

    private static EventLeaguePanel MakeEvent(UiRect box, ContentOutput content)
    {
        var panel = box.SceneObject.AddComponent<EventLeaguePanel>();
        Image card = UiKit.Panel(box, UiStyle.Panel, name: "About").At(UiAnchor.TopLeft, 0f, 0f, Side, 640f);
        EventUIInfo info = panel._eventInfo = card.SceneObject.AddComponent<EventUIInfo>();
        info._championshipDiapoNames = content.Data<ChampionshipDiapoNames>(nameof(ChampionshipDiapoNames), ChampionshipSlides.FillNames);
        info._diapoBackground = UiKit.Shape(card, null, Color.White, "Land").At(UiAnchor.TopLeft, 0f, 0f, Side, ChampionshipSlides.Height);
        info._diapoBlazon = UiKit.Shape(card, null, Color.White, "Crest").At(UiAnchor.TopLeft, Edge, -28f, 150f, 165f);
        info._diapoCars = UiKit.Shape(card, null, Color.White, "Car").At(UiAnchor.TopRight, -24f, -96f, 312f, 136f);
        info._eventNameText = UiKit.Fit(UiKit.Text(card, UiStyle.WindowTitle, "")).At(UiAnchor.TopLeft, Edge, -252f, Inner, 72f);
        info._topRewardsText = UiKit.Paragraph(card, UiStyle.Plain, UiStyle.Gold).At(UiAnchor.TopLeft, Edge, -340f, Inner, 80f).Says("LEAGUE_WINNER").Localized();
        UiKit.Paragraph(card, UiStyle.Plain, UiStyle.Quiet).At(UiAnchor.TopLeft, Edge, -440f, Inner, 160f).Says("LEAGUE_DRIVE");

        UiRect races = UiKit.Box(box, "Races").At(UiAnchor.TopLeft, RightSide, 0f, 1192f, 360f), running = UiKit.Box(races, "Running").Fill(), over = UiKit.Box(races, "Over").Fill();
        EventUICalendar calendar = panel._eventCalendar = races.SceneObject.AddComponent<EventUICalendar>();
        (calendar._activeGroup, calendar._finishedGroup) = (running.SceneObject, over.SceneObject);
        calendar._finishedText = UiKit.Text(over, UiStyle.Heading, "", UiStyle.Quiet, UiAnchor.MiddleCenter).Fill().Says("LEAGUE_EVENTFINISHED").Localized();
        AddDays(calendar, running, view => MakeRace(view, content), 390f);
        return panel;
    }
}
