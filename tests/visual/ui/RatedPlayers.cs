/*
 * Plays simulated matches under two rating systems, one above the other, so that the orders they
 * produce can be compared. Build makes a panel for each system and hands it to a Season, which
 * generates its own players and bars in Begin. From then on OnFrame plays a round at intervals,
 * and Show sorts the players and resizes the bars. The bars stay where they are and stand for
 * places in the order, so the players move between them. Begin must run before the first frame,
 * since the system is null until then.
 */
using RankingSimulator;
using Zorvik.Assets.Ui;
using Component = Engine.Component;

namespace Zorvik.Visual;

/// <summary>Simulates rating systems. Each bar is a player. Its height shows the player's skill, and the bars are sorted by rating.</summary>
internal sealed class RatedPlayers : UiScene
{
    private const float Width = 1560f;
    private const float Height = 340f;
    private const float Tallest = 280f;

    public override string Shows => "two rating systems that sort players by skill, round by round";
    public override float ScreenshotTime => 6f;

    public override void Build()
    {
        Canvas screen = AddScreen();
        Add(new ELORankingSystem(), UiStyle.Gold, 220f);
        Add(new BayesianRankingSystem(), UiStyle.Sky, -220f);

        void Add(RankingSystem system, Color color, float y)
        {
            Image panel = UiKit.Panel(screen, UiStyle.Panel).At(UiAnchor.MiddleCenter, 0f, y, Width + 40f, Height);
            UiKit.Text(panel, UiStyle.Action, $"{system.Type}", UiStyle.Muted).At(UiAnchor.TopLeft, 20f, -8f, 300f, 44f);
            panel.SceneObject.AddComponent<Season>().Begin(system, panel, color);
        }
    }

    private sealed class Season : Component
    {
        private const int Players = 104;
        private const float SecondsPerRound = 0.2f;

        private readonly Matchmaker _matchmaker = new();
        private Player[] _players = [];
        private Image[] _bars = [];
        private RankingSystem _system = null!;
        private float _wait;

        public void Begin(RankingSystem system, Component panel, Color color)
        {
            _system = system;
            _players = PlayerGenerator.Generate(Players, 0.5, 0.18, system.InitialPlayerSkill, system.InitialPlayerVariance);
            // A bar takes 1560 / 104 = 15 units, 12 of them filled, so the last one ends at 1577
            // in a panel of 1600.
            _bars =
            [
                .. Enumerable
                    .Range(0, Players)
                    .Select(i =>
                        UiKit
                            .Panel(panel, color, name: "Player")
                            .At(UiAnchor.BottomLeft, 20f + i * Width / Players, 16f, Width / Players - 3f, 10f)
                    ),
            ];
            Show();
        }

        protected override void OnFrame()
        {
            if ((_wait += Clock.FrameTime) < SecondsPerRound)
                return;
            // Drops the time beyond the interval, so a long frame still leads to a single round.
            _wait = 0f;
            Round.MakeRound(_players, _system, _matchmaker, debug: false);
            Show();
        }

        private void Show()
        {
            // Sorts in place by the players' own comparison, so the next round also receives them
            // in this order.
            Array.Sort(_players);
            // Even a skill of 0 gets a visible bar of 0.03 * 280 = 8.4 units.
            for (int i = 0; i < _bars.Length; i++)
                _bars[i].UiRect.SetSize(UiAxis.Vertical, Tallest * (float)Math.Clamp(_players[i].Skill, 0.03, 1.0));
        }
    }
}
