using System.Collections;
using Zorvik.UI;
using static GameManager;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>What the league of the world map tells of a season and of a competition. LEAGUE_STEP begins with "contest", "result", "season", "up", "prize", "down" or "legend".</summary>
public sealed class EarlierLeague : VisualScene
{
    private static readonly string _step = Environment.GetEnvironmentVariable("LEAGUE_STEP") ?? "result";
    private static bool _isReady;

    public override string Shows => "the end of a competition of the map's league, then of a season: press on to see where it leads";
    public override bool NeedsContent => true;
    public override float PictureTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var guide = new SceneObject("Guide");
        Engine.EngineObject.KeepAcrossScenes(guide);
        guide.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        protected override void OnFirstFrame() => StartRoutine(Lead());

        private static bool IsOpen<T>() where T : IGameMode => GameManager.HasInstance && GameManager.Instance.CurrentGameMode is T
            && GameManager.Instance.CurrentGameLoopState == GameLoopState.Running && !Transitions.TransitionManager.Instance.IsInTransition;

        private static IEnumerator Lead()
        {
            while (!IsOpen<Zorvik.Common.MainMenu.MainMenu>()) yield return null;
            if (_step == "contest")
                GameManager.Instance.GetGameContext<Zorvik.GameManagement.IPlayerProfileGameContext>()!.OpenCareer().Rewards.Add(LeagueResults.EndCompetition(Assets.Series.SeriesIds.MapContests, isLocal: true));
            GameManager.Instance.PushGameMode(SceneNames.Map, DunvikGameModes.Map, null);
            while (!IsOpen<Map.Map>()) yield return null;
            yield return new WaitSeconds(2f);
            _isReady = _step == "contest";
            if (_isReady) yield break;
            LeagueManager league = LeagueManager.Instance;
            if (_step == "result") league.EnqueueReward(LeagueResults.EndCompetition());
            league.EnqueueReward(_step switch { "down" => LeagueResults.EndSeason("Amateur", "Rookie", 31), "legend" => LeagueResults.EndSeason("Legend", "Legend", 412), _ => LeagueResults.EndSeason("Rookie", "Amateur", 143) });
            league.ShowRewards();
            while (league.SeasonEndMenu is null && league.CompetitionEndMenu is null) yield return null;
            yield return new WaitSeconds(_step == "result" ? 6f : 1f);
            int presses = _step switch { "up" or "down" => 1, "prize" => 2, _ => 0 };
            for (; presses > 0; presses--)
            {
                league.SeasonEndMenu!.Continue();
                yield return new WaitSeconds(1f);
            }
            _isReady = true;
        }
    }
}
