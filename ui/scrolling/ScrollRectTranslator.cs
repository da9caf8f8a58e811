using System.Collections;

namespace Zorvik.UI;

/// <summary>Scrolls a view to a position, or continuously back and forth. Stops when the player drags the view.</summary>
public sealed class ScrollRectTranslator : Component, IBeginDragHandler, IDragHandler, IEndDragHandler
{
    private const float MinSpeed = 0.01f;

    [Authored]
    internal ScrollView _scrollRect = null!;

    [Authored]
    internal bool _autoScroll;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _autoScrollDelay;

    [Authored]
    internal TweenParameters _translationParameters = new();

    private Tween? _translateTween;
    private Listeners<Action> _translationFinishedEvent;

    public event Action TranslationFinishedEvent
    {
        add => _translationFinishedEvent.Add(value);
        remove => _translationFinishedEvent.Remove(value);
    }

    private UiAxis Axis => _scrollRect.GetPrincipalScrollAxis();

    /// <summary>Whether the view can scroll. False if all content fits.</summary>
    private bool CanMove => _scrollRect.Content!.Size[(int)Axis] > _scrollRect.Viewport.Size[(int)Axis];

    /// <summary>Scrolls the content to a position.</summary>
    /// <param name="targetPosition">Target position of the content, relative to its anchors.</param>
    public void TranslateTo(float targetPosition)
    {
        if (_scrollRect == null)
        {
            Logger.LogError(GetType().FullName!, "Could not find scroll Rect.");
            return;
        }
        if (!CanMove)
            return;
        UiRect content = _scrollRect.Content!;
        int axis = (int)Axis;
        _translateTween?.Kill();
        Vector2 target = content.AnchoredPosition;
        target[axis] = targetPosition;
        _scrollRect.StopMovement();
        _translateTween = Tween
            .Move(content, target, _translationParameters.GetDuration((target - content.AnchoredPosition).Length))
            .With(_translationParameters.EaseType)
            .WithDelay(_translationParameters.Delay)
            .OnComplete(OnTranslationFinished);
    }

    public void TranslateBy(float deltaPosition)
    {
        if (_scrollRect != null)
            TranslateTo(_scrollRect.Content!.AnchoredPosition[(int)Axis] + deltaPosition);
    }

    /// <summary>Scrolls an item to the centre of the viewport.</summary>
    public void TranslateTo(UiRect targetTransform)
    {
        if (_scrollRect != null)
            Center(_scrollRect.GetItemPositionRelativeToContent(targetTransform, Axis, 0.5f)[(int)Axis]);
    }

    public void TranslateTo(Vector2 normalizedPosition)
    {
        if (_scrollRect != null)
            Center(_scrollRect.ComputePositionFromNormalized(normalizedPosition, Axis, 0.5f, 0f));
    }

    /// <summary>Mirrors the scroll position: a view at one end scrolls to the other end.</summary>
    public void TranslateAuto()
    {
        if (_scrollRect != null)
            TranslateTo(Vector2.One - _scrollRect.NormalizedPosition);
    }

    public void OnBeginDrag(PointerEventData data) => Stop();

    public void OnDrag(PointerEventData data) { }

    public void OnEndDrag(PointerEventData data)
    {
        if (_autoScroll && IsActiveAndEnabled)
            StartRoutine(WaitForScrollStop());
    }

    protected override void OnEnable()
    {
        if (_autoScroll)
            StartRoutine(WaitAutoScroll());
    }

    protected override void OnDisable() => Stop();

    protected override void OnDestroy()
    {
        _translateTween = null;
        _translationFinishedEvent = default;
    }

    /// <summary>Scrolls a point of the content to the centre of the viewport, or as close as possible.</summary>
    private void Center(float point)
    {
        UiAxis axis = Axis;
        int i = (int)axis;
        Vector2 place = Vector2.Zero;
        place[i] = point;
        UiRect content = _scrollRect.Content!;
        float way = content.Size[i] - _scrollRect.Viewport.Size[i];
        float share = _scrollRect.ComputeNormalizedPosition(place, axis, 0.5f, 0f) - _scrollRect.NormalizedPosition[i];
        TranslateTo(content.AnchoredPosition[i] - share * way);
    }

    private void Stop()
    {
        _translateTween?.Kill();
        StopAllRoutines();
    }

    private void OnTranslationFinished()
    {
        _translationFinishedEvent.Alive?.Invoke();
        if (_autoScroll)
            TranslateAuto();
    }

    private IEnumerator WaitAutoScroll()
    {
        yield return new WaitSeconds(_autoScrollDelay);
        // The content may be created after its view.
        while (_scrollRect != null && !CanMove)
            yield return null;
        TranslateAuto();
    }

    private IEnumerator WaitForScrollStop()
    {
        if (_scrollRect == null)
            yield return null;
        else
            while (_scrollRect.Velocity[(int)Axis] > MinSpeed)
                yield return WaitEndOfFrame.Instance;
        TranslateAuto();
    }
}
