using Zorvik.Common.Tools;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The whole game with the developers' desk over it. TOOL_DESK names the page that is open for the picture; "film" shows a race.</summary>
public sealed class ToolDesk : VisualScene
{
    private static bool _isReady;

    public override string Shows => "the game with a desk of tools for those who build it: the back-quote key opens and closes it, U films a race";
    public override bool NeedsContent => true;
    public override float PictureTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var desk = new SceneObject("Desk", typeof(DeveloperDesk), typeof(ShootTools));
        Engine.EngineObject.KeepAcrossScenes(desk);
        desk.AddComponent<Guide>();
    }

    /// <summary>Opens the desk in the main menu, or with "film" begins a race and films it.</summary>
    private sealed class Guide : Component
    {
        private const string Film = "film", Memory = "Memory";

        /// <summary>What is pressed at which second of the race.</summary>
        private static readonly (float Time, Key Key)[] _presses =
            [(1f, Key.U), (2f, Key.L), (3f, Key.P), (4f, Key.U), (5f, Key.U), (6f, Key.B)];

        private readonly string _page = Environment.GetEnvironmentVariable("TOOL_DESK") ?? "Game";
        private float _time;
        private int _next;
        private bool _isRacing;

        protected override void OnFrame()
        {
            Camera.IsScreenCovered = SceneRunner.IsShooting && _time < 1.5f;
            if (!GameManager.HasInstance || GameManager.Instance.CurrentGameLoopState != GameManager.GameLoopState.Running) return;
            if (GameManager.Instance.CurrentGameMode is IRaceMode race) Shoot(race);
            else if (GameManager.Instance.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu && !_isRacing) ShowMenu();
        }

        private void ShowMenu()
        {
            if (_time == 0f && _page != Film) GetComponent<DeveloperDesk>()!.ShowPage(_page);
            if (_time == 0f && _page == Film) Scenes.FindComponent<UIMainMenu>()!.OpenPage(MainMenuPage.Single);
            _time += Clock.UnscaledFrameTime;
            if (_time < 2f) return;
            if (_page == Memory && _time < 3f)
            {
                if (_next++ == 0) PressOnDesk("Snapshot");
            }
            else if (_page != Film) (_isReady, Enabled) = (true, false);
            else
            {
                (_isRacing, _time) = (true, 0f);
                Scenes.FindComponent<SinglePlayerMenuPanel>()!.OnPlayButtonClicked();
            }
        }

        private void PressOnDesk(string button) => GetComponentsInChildren<Label>().First(label => label.Text == button).GetComponentInParent<Button>()!.Clicked.Invoke();

        private void Shoot(IRaceMode race)
        {
            if (!race.IsRaceStarted) return;
            _time += Clock.UnscaledFrameTime;
            Camera.IsScreenCovered = SceneRunner.IsShooting && _time < 7f;
            if (_next > 0) InputDriver.Release(_presses[_next - 1].Key);
            if (_next < _presses.Length && _time > _presses[_next].Time) InputDriver.Press(_presses[_next++].Key);
            _isReady = _time > 8f;
        }
    }
}
