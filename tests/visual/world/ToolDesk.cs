/*
 * Starts the whole game with the developer tools and works through a list of presses from
 * TOOL_DESK, so that a screenshot can show a chosen state. Guide takes one entry at a time from a
 * queue: a page to show, a control to press or a race to start. It acts only while the game runs
 * and is either in the menu or in a race that has started. When the list or the filming keys are
 * done, it sets the static _isReady, which lets the scene take its screenshot.
 */
using Zorvik.Common.Tools;
using Zorvik.Kivo.MainMenu.UI;
using Zorvik.Kivo.Single.UI;
using Zorvik.UI;
using Component = Engine.Component;

namespace Zorvik.Visual.World;

/// <summary>The whole game with the developer tools on top.</summary>
public sealed class ToolDesk : VisualScene
{
    private static bool _isReady;

    public override string Shows => "the game with the developer tools: the back-quote key opens and closes them, U films a race";
    public override string Variables =>
        """
            TOOL_DESK="Memory>Snapshot": the controls to press before the screenshot
            TOOL_DESK="Complete@2": the second button with that text; "Seconds=95" types into a field
            TOOL_DESK="race>Game": starts a race first; also "duel", and "film", which presses the filming keys in a race
            """;
    public override bool NeedsContent => true;
    /// <summary>
    /// An unreachable time holds the screenshot back until Guide has finished.
    /// </summary>
    public override float ScreenshotTime => _isReady ? 0f : float.MaxValue;

    public override void Build()
    {
        WholeGame.Start();
        var desk = new SceneObject("Desk", typeof(DeveloperDesk), typeof(ShootTools));
        // The desk has to outlive the change of scene from the menu to a race, or the remaining
        // presses would be lost.
        Engine.EngineObject.KeepAcrossScenes(desk);
        desk.AddComponent<Guide>();
    }

    private sealed class Guide : Component
    {
        private const string CinematicOption = "film";
        private const string Race = "race";
        private const string Duel = "duel";
        private const float BetweenPresses = 1.5f;

        /// <summary>The keys to press while filming, with their times in seconds.</summary>
        private static readonly (float Time, Key Key)[] _cinematicKeys =
        [
            (1f, Key.U),
            (2f, Key.L),
            (3f, Key.P),
            (4f, Key.U),
            (5f, Key.U),
            (6f, Key.B),
        ];

        /// <summary>
        /// "Memory&gt;Snapshot" becomes two entries. The first shows a page if the desk is closed,
        /// and the second is pressed as a control.
        /// </summary>
        private readonly Queue<string> _presses = new((Environment.GetEnvironmentVariable("TOOL_DESK") ?? "Game").Split('>'));
        private float _time;
        private int _nextKey;
        private bool _isFilming;
        private bool _wantsRace;

        protected override void OnFrame()
        {
            // Once filming begins, the keys decide what is left to do, and entries after "film"
            // stay in the queue.
            bool hasMorePresses = _isFilming ? _nextKey < _cinematicKeys.Length : _presses.Count > 0;
            Camera.IsScreenCovered = SceneRunner.IsSavingScreenshots && hasMorePresses;
            if (!GameManager.HasInstance || GameManager.Instance.CurrentGameLoopState != GameManager.GameLoopState.Running)
                return;
            IRaceMode? race = GameManager.Instance.CurrentGameMode as IRaceMode;
            bool isInMenu = GameManager.Instance.CurrentGameMode is Zorvik.Common.MainMenu.MainMenu && !_wantsRace;
            // Between the request for a race and its start, neither condition holds. The time
            // stands still then, so no entry is used up while the race loads.
            if (race is not { IsRaceStarted: true } && !isInMenu)
                return;
            _time += Clock.UnscaledFrameTime;
            if (race is not null && _isFilming)
                PressCinematicKeys();
            else if (_time > BetweenPresses)
                PressNext();
        }

        private void PressNext()
        {
            // Restarts the pause between presses. After "film" it also makes the key times count
            // from the start of the race.
            _time = 0f;
            // The empty queue is noticed one pause after the last press, which gives the interface
            // time to settle before the screenshot.
            if (!_presses.TryDequeue(out string? next))
            {
                _isReady = true;
                Enabled = false;
            }
            else if (next is CinematicOption or Race or Duel)
                BeginRace(next);
            else if (!GetComponent<DeveloperDesk>()!.IsOpen)
                GetComponent<DeveloperDesk>()!.ShowPage(next);
            else
            {
                // "Complete@2" gives the name "Complete" and the number "2", while "Seconds=95"
                // gives the name "Seconds" and the text "95". Without an equals sign IndexOf
                // returns -1, so the text is the whole entry.
                string[] name = next.Split('=')[0].Split('@');
                string text = next[(next.IndexOf('=') + 1)..];
                Press(name, text);
            }
        }

        private void BeginRace(string kind)
        {
            _isFilming = kind == CinematicOption;
            _wantsRace = true;
            UIMainMenu menu = Scenes.FindComponent<UIMainMenu>()!;
            if (kind == Duel)
                menu.StartDuel();
            else
                StartRoutine(Play());

            System.Collections.IEnumerator Play()
            {
                menu.OpenPage(MainMenuPage.Single);
                // The page gets time to appear before its panel is looked up.
                yield return new WaitSeconds(BetweenPresses);
                Scenes.FindComponent<SinglePlayerMenuPanel>()!.OnPlayButtonClicked();
            }
        }

        private void Press(string[] name, string text)
        {
            Selectable? control = GetComponentsInChildren<Label>()
                .Where(label => label.Text.Trim('[', ']') == name[0])
                .Select(static label => label.GetComponentInParent<Selectable>())
                .ElementAtOrDefault(name.Length > 1 ? int.Parse(name[1]) - 1 : 0);
            if (control is TextField field)
                field.Text = text;
            else if (control is Toggle toggle)
                toggle.IsOn = !toggle.IsOn;
            else if (control is Button { Interactable: true } button)
                button.Clicked.Invoke();
            else if (control is TouchTranslator drawer)
            {
                drawer.CurrentState = TouchTranslator.TranslatorState.Min_Pressed;
                drawer.ForceMax();
            }
            else
                Log.Error($"The desk has no control named {name[0]}");
        }

        private void PressCinematicKeys()
        {
            // Releases the previous key before the next is pressed, so that U at 4 and again at 5
            // seconds counts as two presses.
            if (_nextKey > 0)
                InputDriver.Release(_cinematicKeys[_nextKey - 1].Key);
            if (_nextKey < _cinematicKeys.Length && _time > _cinematicKeys[_nextKey].Time)
                InputDriver.Press(_cinematicKeys[_nextKey++].Key);
            // Leaves two seconds after the last key, which is due at 6.
            _isReady = _time > 8f;
        }
    }
}
