using System.Collections;

namespace Zorvik.UI;

/// <summary>A drawer with two end positions. Players can drag it, or switch its position with a tap.</summary>
public partial class TouchTranslator : Selectable, IBeginDragHandler, IDragHandler, IEndDragHandler, IPointerClickHandler, ISubmitHandler
{
    public enum Axis
    {
        Horizontal = 0,
        Vertical = 1,
    }

    public enum TranslatorState
    {
        Min = 0,
        Min_Pressed = 1,
        Max = 2,
        Max_Pressed = 3,
        Dragging = 4,
        Translating = 5,
    }

    public enum TranslationTarget
    {
        None = 0,
        Min = 1,
        Max = 2,
    }

    [Authored]
    internal UiRect _dragabbleTransform = null!;

    [Authored]
    internal Axis _dragAxis;

    /// <summary>Drags within this many degrees of the horizontal count as horizontal.</summary>
    [Authored]
    internal float _dragAxisTolerance = 30f;

    // Relative to the initial position.
    [Authored]
    internal float _minPosition;

    [Authored]
    internal float _maxPosition;

    // In seconds.
    [Authored]
    internal float _speedConservationTime = 0.2f;

    [Authored]
    internal float _littleTranslationDuration = 0.5f;

    [Authored]
    internal float _greatTranslationDuration = 1f;

    [Authored]
    internal bool _translateOnTap = true;

    [Authored]
    internal EngineEvent onDragStarted = new();

    [Authored]
    internal EngineEvent onDragEnded = new();

    [Authored]
    internal EngineEvent onLeavingMinState = new();

    [Authored]
    internal SoundClip? _sfxOpen;

    [Authored]
    internal SoundClip? _sfxClose;

    private TranslatorState _currentState;
    private TranslationTarget _currentTranslationTarget;
    private float _translateRatio;
    private float _minLocalPosition;
    private float _maxLocalPosition;
    private Vector3 _untouchedLocalPosition;
    private Vector3 _dragOffset;
    private Vector3 _dragSpeed;
    private Vector3 _dragSpeedAttenuationVelocity;
    private bool _canTranslate = true;

    /// <summary>Raised with the previous and the new state.</summary>
    public event Action<TranslatorState, TranslatorState>? StateChanged;

    public UiRect DragabbleTransform
    {
        get => _dragabbleTransform;
        set => _dragabbleTransform = value;
    }

    public Axis DragAxis
    {
        get => _dragAxis;
        set => _dragAxis = value;
    }

    public float DragAxisTolerance
    {
        get => _dragAxisTolerance;
        set => _dragAxisTolerance = Math.Clamp(value, 0f, 90f);
    }

    public float MinPosition
    {
        get => _minPosition;
        set => _minPosition = value;
    }

    public float MaxPosition
    {
        get => _maxPosition;
        set => _maxPosition = value;
    }

    public float SpeedConservationTime
    {
        get => _speedConservationTime;
        set => _speedConservationTime = value;
    }

    public float LittleTranslationDuration
    {
        get => _littleTranslationDuration;
        set => _littleTranslationDuration = value;
    }

    public float GreatTranslationDuration
    {
        get => _greatTranslationDuration;
        set => _greatTranslationDuration = value;
    }

    public bool TranslateOnTap
    {
        get => _translateOnTap;
        set => _translateOnTap = value;
    }

    public bool CanTranslate
    {
        get => _canTranslate;
        set => _canTranslate = value;
    }

    public new TranslatorState CurrentState
    {
        get => _currentState;
        set
        {
            if (value == _currentState)
                return;
            TranslatorState former = _currentState;
            _currentState = value;
            _StateChanged(former);
        }
    }

    private int AxisIndex => (int)_dragAxis;

    public void ForceMax()
    {
        if (_currentState.IsAtMin())
            Open(TranslationTarget.Max, _sfxOpen);
        else if (_currentState == TranslatorState.Translating && _currentTranslationTarget == TranslationTarget.Min)
            Reverse(TranslationTarget.Max);
    }

    public void ForceMin()
    {
        if (_currentState.IsAtMax())
            Open(TranslationTarget.Min, _sfxClose);
        else if (_currentTranslationTarget == TranslationTarget.Max)
            Reverse(TranslationTarget.Min);
    }

    protected virtual void Press()
    {
        if (!IsActiveAndEnabled || !IsInteractable() || !_translateOnTap || !_canTranslate)
            return;
        if (_currentState.IsAtMin())
            ForceMax();
        else if (_currentState.IsAtMax())
            ForceMin();
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        _untouchedLocalPosition = _dragabbleTransform.LocalPosition;
        float rest = _untouchedLocalPosition[AxisIndex];
        _minLocalPosition = rest + _minPosition;
        _maxLocalPosition = rest + _maxPosition;
        _currentState = rest == _maxLocalPosition ? TranslatorState.Max : TranslatorState.Min;
        SwapImage();
        RefreshInactiveObjectsState();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        SwapImage();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        if (_currentState != TranslatorState.Min)
            ForceReset();
    }

    protected override void OnFrame()
    {
        // Slow down while the pointer pauses, so that the drawer has no momentum when it is released.
        if (_currentState == TranslatorState.Dragging)
            SmoothSpeed(Vector3.Zero);
    }

    private void ForceReset()
    {
        StopAllRoutines();
        _currentTranslationTarget = TranslationTarget.None;
        _dragabbleTransform.LocalPosition = _untouchedLocalPosition;
        CurrentState = _untouchedLocalPosition[AxisIndex] == _maxLocalPosition ? TranslatorState.Max : TranslatorState.Min;
    }

    private void Open(TranslationTarget target, SoundClip? sound)
    {
        if (sound != null)
            UISoundManager.TryGetInstance?.PlayUISound(sound);
        StartTranslation(target, _greatTranslationDuration);
    }

    /// <summary>Reverses a movement. The further it has progressed, the longer the way back takes.</summary>
    private void Reverse(TranslationTarget target)
    {
        StopAllRoutines();
        StartTranslation(target, _translateRatio * _greatTranslationDuration);
    }

    private void StartTranslation(TranslationTarget target, float duration)
    {
        Vector3 end = _untouchedLocalPosition;
        end[AxisIndex] = target == TranslationTarget.Min ? _minLocalPosition : _maxLocalPosition;
        StartRoutine(TranslateOverTime(_dragabbleTransform.LocalPosition, end, duration, target));
    }

    private IEnumerator TranslateOverTime(
        Vector3 startingLocalPosition,
        Vector3 targetLocalPosition,
        float duration,
        TranslationTarget endTarget
    )
    {
        if (duration > 0f)
        {
            _currentTranslationTarget = endTarget;
            _translateRatio = 0f;
            CurrentState = TranslatorState.Translating;
            while (_translateRatio < 1f)
            {
                yield return null;
                _translateRatio = Maths.Clamp01(_translateRatio + Clock.FrameTime / duration);
                _dragabbleTransform.LocalPosition = Vector3.Lerp(
                    startingLocalPosition,
                    targetLocalPosition,
                    Easing.EaseOut(_translateRatio, EasingType.Sine)
                );
            }
        }
        // Set the final position even if the duration is 0.
        _dragabbleTransform.LocalPosition = targetLocalPosition;
        _currentTranslationTarget = TranslationTarget.None;
        CurrentState = endTarget == TranslationTarget.Min ? TranslatorState.Min : TranslatorState.Max;
    }
}

public static class TouchTranslatorExtensions
{
    public static bool IsAtMin(this TouchTranslator.TranslatorState state) =>
        state is TouchTranslator.TranslatorState.Min or TouchTranslator.TranslatorState.Min_Pressed;

    public static bool IsAtMax(this TouchTranslator.TranslatorState state) =>
        state is TouchTranslator.TranslatorState.Max or TouchTranslator.TranslatorState.Max_Pressed;

    public static bool IsOnCourse(this TouchTranslator.TranslatorState state) =>
        state is TouchTranslator.TranslatorState.Dragging or TouchTranslator.TranslatorState.Translating;
}
