using QuorProfile;
using Zorvik.Assets.Ui;
using Zorvik.Brenik.Catalogs.MapElement;
using Zorvik.Tests.Net;
using Zorvik.UI;

namespace Zorvik.Visual;

/// <summary>A ranking in the world map's leagues.</summary>
internal sealed class ClimbingPlayer : GameScreen
{
    private const int Count = 40;
    private const int From = 21;
    private const int To = 9;

    private static readonly string[] _names =
    [
        "Anneke",
        "<b>Bo</b>",
        "Chiara",
        "Dmitri",
        "Eilidh",
        "Farouk",
        "Gwendolyn van der Meulen-Okonkwo",
        "Hiro",
    ];
    private static readonly string[] _countries = ["NL", "GB", "IT", "", "GB", "KE", "BE", "JP"];

    public override string Shows =>
        "a ranking of forty players with face, league, name, level, stars and points. One of them climbs twelve places";
    public override float ScreenshotTime => 3.7f;

    protected override void Show()
    {
        TextStyles.Standard = LeagueEmblems.Styles;
        var page = new PageFrame(Place, "MENU_RACE");
        VerticalLayout column = page.Columns(1f)[0];
        CellScrollMoveAnim climb = UiKit.RankedList(column, out UiRect template, PlayerRow.Height);
        climb._gridLayout._scrollRect!.FillsHeight();
        UiKit.Cell<Card>(template)._info = PlayerRow.Fill(template);

        UiRect list = UiKit.Box(Place, "Ranking").OutsideLayout();
        list.SceneObject.SetActive(false);
        list.SceneObject.AddComponent<CanvasGroup>();
        var ranking = list.SceneObject.AddComponent<Ranking>();
        ranking._gridLayout = climb._gridLayout;
        list.SceneObject.SetActive(true);
        ranking.SetPlayersInfo([.. Enumerable.Range(0, Count).Select(Make)]);
        column.SceneObject.AddComponent<Climbs>().Climb = climb;
    }

    private static QuorPlayerProfile Make(int place)
    {
        var player = new QuorPlayerProfile
        {
            AuthLogin = $"{place}",
            Nickname = _names[place % 8],
            FlagCountryCode = _countries[place % 8],
        };
        QuorLeagueProfile league = player.MapProfile.LeagueProfile;
        league._Active = place % 9 != 8;
        league.LeagueLevel = (LeagueLevel)(7 - place / 5 % 8);
        league.Points = 9800 - place * 211;
        var raced = new QuorEventProgressionProfile(0);
        for (int i = 0; i < 42 - place; i++)
            raced.AddRace(new QuorRaceProgressionProfile(i, 3));
        player.Progression.Add(new QuorZoneProgressionProfile(0));
        player.Progression[0].AddEvent(raced);
        player.WalletProfile.ApplyCurrency(Consumable.XP, 24000 - place * 570, silent: true, raiseEvent: false);
        return player;
    }

    private sealed class Card : IPlayerCardItem
    {
        [Authored]
        internal PlayerInfo _info = null!;

        public override void Init(object? data) => _info.Init((QuorPlayerProfile)data!);

        public override void Deactivate(object? data) { }
    }

    private sealed class Ranking : IPlayerCardNavigator<QuorPlayerProfile, Card>;

    /// <summary>Starts the animation once the list is laid out.</summary>
    private sealed class Climbs : Component
    {
        private int _frames;

        public CellScrollMoveAnim Climb { get; set; } = null!;

        protected override void OnFrame()
        {
            if (++_frames == 90)
                Climb.StartAnim(From, To);
        }
    }
}
