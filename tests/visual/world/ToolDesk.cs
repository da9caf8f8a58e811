using Zorvik.Common.Tools;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The whole game with the developers' desk over it. TOOL_DESK names the page that is open for the picture.</summary>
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

    /// <summary>Opens the desk in the main menu.</summary>
    private sealed class Guide : Component
    {
        private float _time;

        protected override void OnFrame()
        {
            if (!GameManager.HasInstance || GameManager.Instance.CurrentGameMode is not Zorvik.Common.MainMenu.MainMenu
                || GameManager.Instance.CurrentGameLoopState != GameManager.GameLoopState.Running) return;
            if (_time == 0f) GetComponent<DeveloperDesk>()!.ShowPage(Environment.GetEnvironmentVariable("TOOL_DESK") ?? "Game");
            _time += Clock.UnscaledFrameTime;
            _isReady = _time > 2f;
            if (_isReady) Enabled = false;
        }
    }
}
