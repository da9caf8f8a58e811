using System.Collections;
using Zorvik.Race;
using Zorvik.UI;

namespace Zorvik.Kivo.Tutorial;

/// <summary>The panel of a tutorial step. May highlight the control that the player should use.</summary>
public class TutorialCustomPanel : BaseUIHandler
{
    [Authored]
    internal SceneObject _panel = null!;

    [Authored]
    internal Button? _validateButton;

    [Authored]
    internal HighlightHoleMask? _highlighter;

    /// <summary>Blocks all presses for a moment, so that a press meant for the game doesn't affect the panel.</summary>
    [Authored]
    internal SceneObject? _locker;

    [Authored]
    internal float _lockerTime = 0.3f;

    /// <summary>Whether the race is paused while the panel is visible. False for texts that are read while driving.</summary>
    [Authored]
    internal bool _pausesRace = true;

    private TutorialSequenceStep? _tutorialStep;
    private TutorialHighlightAnchor? _anchor;
    private readonly Vector3[] _corners = new Vector3[4];
    private bool _hasPausedRace;
    private Listeners<Action> _validateAction;

    public event Action validateAction
    {
        add => _validateAction.Add(value);
        remove => _validateAction.Remove(value);
    }

    public SceneObject? Panel => _panel.Alive;
    public TutorialSequenceStep? TutorialStep => _tutorialStep;
    public Button? ValidateButton => _validateButton.Alive;

    /// <summary>The highlighted control; null while the panel's own button is visible.</summary>
    internal Selectable? HighlightedControl =>
        _anchor != null && ValidateButton is not { SceneObject.ActiveInHierarchy: true }
            ? _anchor.GetComponentInParent<Selectable>()
            : null;

    protected CustomPanelData PanelData => _tutorialStep!.PanelData;

    public virtual void InitTutorial(TutorialSequenceStep step)
    {
        _tutorialStep = step;
        step.StepValidatedEvent += OnStepValidated;
    }

    public virtual void Show()
    {
        _panel.SetActive(true);
        // A highlighted control belongs to a screen, which keeps the focus.
        if (_pausesRace && MenuContext is null && HighlightedControl is null)
            MenuContext.MenuContextManager.PushContext(new TutorialPanelContext(this));
        if (
            !_pausesRace
            || _hasPausedRace
            || GameManager.TryGetInstance?.CurrentGameMode is not IRaceMode
            || TutorialManager.TryGetInstance is not { } manager
        )
            return;
        _hasPausedRace = true;
        manager.PauseSimulation();
    }

    public virtual void Hide()
    {
        if (Panel is not { } panel)
            return;
        panel.SetActive(false);
        MenuContext?.Leave();
        StopListening();
        EndPause();
    }

    // Bound to the buttons.
    public void ValidateAction()
    {
        TutorialSequenceStep? step = _tutorialStep;
        if (step is null || step.IsStepValidated())
            return;
        step.ValidateStep();
        StopListening();
        _validateAction.Alive?.Invoke();
    }

    public virtual void OnStepValidated(TutorialSequenceStep step)
    {
        Hide();
        DestroyCustomTemplate();
    }

    public void DestroyCustomTemplate()
    {
        if (Panel is { ActiveInHierarchy: true })
            Hide();
        SceneObject.SetActive(false);
        Destroy(SceneObject);
    }

    public void SetHighlight(TutorialHighlightAnchorType type)
    {
        if (_highlighter == null)
            return;
        _highlighter.SceneObject.SetActive(true);
        if (_locker != null)
        {
            _locker.SetActive(true);
            StartRoutine(RemoveLocker());
        }
        bool isFound = type != TutorialHighlightAnchorType.NONE && FindObjectAndHighlight(type);
        if (!isFound)
            _highlighter.Highlight(0f, 0f, 0f, 0f);
        // The panel's own button is needed if no control is highlighted, or if the step waits for a press of this button.
        if (ValidateButton is { } button)
            button.SceneObject.SetActive(!isFound || _tutorialStep?.ValidationConditionType == TutorialConditionType.UserAction);
    }

    /// <summary>
    /// Highlights a control on an active screen. The highlight follows the control when it moves. Returns false if there is no such control.
    /// </summary>
    public bool FindObjectAndHighlight(TutorialHighlightAnchorType type)
    {
        _anchor = null;
        if (TutorialHighlightAnchorList.Active.Count == 0)
        {
            Logger.Log(GetType().Name, "Anchor List not found ABORT !");
            return false;
        }
        _anchor = TutorialHighlightAnchorList
            .Active.Select(list => list.GetHighlightAnchor(type))
            .FirstOrDefault(static anchor => anchor is not null);
        if (_anchor == null)
        {
            Logger.Log(GetType().Name, $"Anchor {type} not found ABORT !");
            return false;
        }
        PlaceHole();
        return true;
    }

    public override SceneObject? GetFirstSelectable() =>
        ValidateButton is { SceneObject.ActiveInHierarchy: true } button ? button.SceneObject : base.GetFirstSelectable();

    protected override void OnFrame()
    {
        if (_anchor == null)
            return;
        PlaceHole();
        // Keyboard and gamepad only reach the highlighted control.
        if (HighlightedControl is { } control && EventSystem.Current is { } events && events.Selected != control.SceneObject)
            events.Select(control.SceneObject);
    }

    protected override void OnDestroy()
    {
        StopListening();
        EndPause();
        base.OnDestroy();
    }

    /// <summary>Measures the position and size of an anchor. Returns false if the anchor or the tutorial has no canvas.</summary>
    /// <param name="middle">From the top left, in units of the tutorial canvas.</param>
    protected bool TryMeasure(TutorialHighlightAnchor anchor, out Vector2 middle, out Vector2 size)
    {
        middle = Vector2.Zero;
        size = Vector2.Zero;
        if (
            TutorialManager.Instance.TutorialCanvas is not { } canvas
            || anchor.Transform is not UiRect rect
            || Canvas.Of(rect)?.Root is not { } screen
        )
            return false;
        rect.GetWorldCorners(_corners);
        Vector2 lowest = Place(_corners[0]);
        Vector2 highest = lowest;
        foreach (Vector3 corner in _corners)
        {
            Vector2 place = Place(corner);
            lowest = Vector2.Min(lowest, place);
            highest = Vector2.Max(highest, place);
        }
        middle = (lowest + highest) * 0.5f;
        size = (highest - lowest) / canvas.ScaleFactor;
        middle = new Vector2(middle.X, Screen.Height - middle.Y) / canvas.ScaleFactor;
        return true;

        Vector2 Place(Vector3 corner) =>
            screen.Mode != CanvasMode.Overlay && screen.Camera is { } camera && camera != null
                ? (Vector2)camera.WorldToScreenPoint(corner)
                : (Vector2)corner;
    }

    private void PlaceHole()
    {
        if (TryMeasure(_anchor!, out Vector2 middle, out Vector2 size))
            _highlighter!.Highlight(middle.X, middle.Y, size.X, size.Y);
    }

    private IEnumerator RemoveLocker()
    {
        float end = Clock.RealTime + _lockerTime;
        while (Clock.RealTime < end)
            yield return null;
        if (_locker != null)
            _locker.SetActive(false);
    }

    private void StopListening()
    {
        if (_tutorialStep is not null)
            _tutorialStep.StepValidatedEvent -= OnStepValidated;
    }

    /// <summary>Ends this panel's own pause. Other code may have paused the race as well.</summary>
    private void EndPause()
    {
        if (_hasPausedRace && TutorialManager.TryGetInstance is { } manager)
            manager.ResumeSimulation();
        _hasPausedRace = false;
    }
}

/// <summary>Keeps a tutorial panel in front until its step is done. Going back doesn't close the panel.</summary>
public sealed class TutorialPanelContext(TutorialCustomPanel panel) : MenuContext(panel, null, ContextFlags.Modal)
{
    public override void SetupHelpBar() =>
        Zorvik.Inputs.GameInputModule.SetHelpBarType(HelpBarSettings.HelpBarType.DefaultMenuNoBackground);
}
