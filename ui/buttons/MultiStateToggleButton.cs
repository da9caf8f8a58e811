using Zorvik.UI.EventSystems;

namespace Zorvik.UI;

/// <summary>Selects the next option with each press. If there are arrows, the left half selects the previous option.</summary>
public sealed class MultiStateToggleButton : Selectable, IPointerClickHandler, ISubmitHandler
{
    [Authored]
    internal Image? _background;

    [Authored]
    internal LocalizedRichText _localizedText = null!;

    [Authored]
    internal List<ToggleState> _states = [];

    [Authored]
    internal EngineEvent<int> _onStateChanged = new();

    [Authored]
    internal bool _haveLeftAndRight;

    [Authored]
    internal CanvasGroup? _leftFeedback;

    [Authored]
    internal CanvasGroup? _rightFeedback;

    /// <summary>Seconds in which the highlight of the pressed half fades out.</summary>
    [Authored]
    internal float _feedbackCooldown = 0.5f;

    private float _coolDown;
    private bool _isLeftClicked;

    public EngineEvent<int> OnStateChanged => _onStateChanged;
    public List<ToggleState> States => _states;
    public int ActiveStateIndex { get; private set; }
    public LocalizedRichText LocalizedText => _localizedText;

    public void Init(int activeStateIndex)
    {
        ForceActivateState(activeStateIndex);
        SetFeedback(left: 0f, right: 0f);
    }

    /// <summary>Selects an option without raising the event.</summary>
    public void ForceActivateState(int stateIndex)
    {
        ActiveStateIndex = stateIndex;
        ShowState(stateIndex);
    }

    public void ActivateNextState(int step)
    {
        if (_states.Count == 0)
            return;
        int target = ActiveStateIndex + step;
        if (target < 0 && Math.Abs(step) >= _states.Count)
        {
            Logger.LogError(nameof(MultiStateToggleButton), "There is a problem with the toggle");
            return;
        }
        ActiveStateIndex = (target + _states.Count) % _states.Count;
        ShowState(ActiveStateIndex);
        _onStateChanged.Invoke(ActiveStateIndex);
    }

    public ToggleState AddState(Sprite? background, string text, object? customData) => Add(new ToggleState(background, text, customData));

    public ToggleState AddState(Sprite? background, Localization.LocalizedString localizedText, object? customData) =>
        Add(new ToggleState(background, localizedText, customData));

    /// <summary>Inserts an option. The current one stays selected.</summary>
    public ToggleState InsertState(int index, Sprite? background, string text, object? customData)
    {
        var state = new ToggleState(background, text, customData);
        if (index <= ActiveStateIndex && ActiveStateIndex < _states.Count)
            ActiveStateIndex++;
        _states.Insert(index, state);
        return state;
    }

    public ToggleState? GetState(int stateIndex) => stateIndex >= 0 && stateIndex < _states.Count ? _states[stateIndex] : null;

    public int GetStateIndex(ToggleState state) => _states.IndexOf(state);

    /// <summary>Returns the index of the last option with this data, or -1.</summary>
    public int FindStateWithCustomData<T>(T dataToFind) =>
        _states.FindLastIndex(state => state.CustomData is T data && EqualityComparer<T>.Default.Equals(data, dataToFind));

    public void ClearStates() => _states.Clear();

    public void ChangeBackgroundSprite(int stateIndex, Sprite? sprite) => ChangeBackgroundSprite(_states[stateIndex], sprite);

    public void ChangeBackgroundSprite(ToggleState state, Sprite? sprite)
    {
        state.ChangeBackgroundSprite(sprite);
        if (GetState(ActiveStateIndex) == state && _background is not null)
            _background.Sprite = sprite;
    }

    public void ChangeBackgroundTint(Color tint)
    {
        if (_background is not null)
            _background.Color = tint;
    }

    public void MoveImage(Vector2 anchoredPosition)
    {
        if (_background is not null)
            _background.UiRect.AnchoredPosition = anchoredPosition;
    }

    public void OnPointerClick(PointerEventData data)
    {
        if (!IsActiveAndEnabled || !IsInteractable())
            return;
        var own = (UiRect)Transform;
        if (_haveLeftAndRight)
            Press(UiPoint.TryToLocal(own, data.Position, data.PressCamera, out Vector2 place) && place.X < own.Rect.Center.X);
        else
            ActivateNextState(1);
    }

    /// <summary>Selects the previous or next option when the player moves left or right. Only works if there are arrows.</summary>
    public override void OnMove(AxisEventData data)
    {
        if (
            !_haveLeftAndRight
            || data.Direction is not (MoveDirection.Left or MoveDirection.Right)
            || !IsActiveAndEnabled
            || !IsInteractable()
        )
        {
            base.OnMove(data);
            return;
        }
        data.Use();
        Press(isLeft: data.Direction == MoveDirection.Left);
    }

    public void OnSubmit(EventData data)
    {
        if (IsActiveAndEnabled && IsInteractable())
            ActivateNextState(1);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_coolDown <= 0f)
            return;
        _coolDown -= Clock.UnscaledFrameTime;
        float light = MathF.Max(0f, _coolDown / _feedbackCooldown);
        SetFeedback(_isLeftClicked ? light : 0f, _isLeftClicked ? 0f : light);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        for (int i = _states.Count - 1; i >= 0; i--)
            _states[i].Delete();
        _states.Clear();
    }

    /// <summary>Adds an option. The active index doesn't change, even if all options were cleared before.</summary>
    private ToggleState Add(ToggleState state)
    {
        _states.Add(state);
        return state;
    }

    private void ShowState(int index)
    {
        if (GetState(index) is not { } state)
            return;
        if (_background is not null)
            _background.Sprite = state.BackgroundSprite;
        if (state.LocalizedText.Identifier.Length > 0)
            _localizedText.SetUniqueId(state.LocalizedText.Identifier);
        else if (_localizedText.Label is { } label)
            label.Text = state.Text;
    }

    private void Press(bool isLeft)
    {
        _isLeftClicked = isLeft;
        _coolDown = _feedbackCooldown;
        SetFeedback(isLeft ? 1f : 0f, isLeft ? 0f : 1f);
        ActivateNextState(isLeft ? -1 : 1);
    }

    private void SetFeedback(float left, float right)
    {
        if (_leftFeedback is not null)
            _leftFeedback.Alpha = left;
        if (_rightFeedback is not null)
            _rightFeedback.Alpha = right;
    }
}
