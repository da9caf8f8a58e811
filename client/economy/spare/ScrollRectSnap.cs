using System.Collections;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Shows sections of the shop side by side, each as wide as the view. After a drag, the view moves to the nearest section.</summary>
public sealed class ScrollRectSnap : ScrollView
{
    /// <summary>The view, which is as wide as a section.</summary>
    [Authored]
    internal UiRect _rectTransform = null!;

    /// <summary>Sections in order. Hidden ones keep their index.</summary>
    [Authored]
    internal UiRect[] _contentTransforms = [];

    // Seconds.
    [Authored]
    internal float _lerpTime = 0.1f;

    [Authored]
    internal float _delayBeforeAutoScroll = 0.2f;

    /// <summary>Seconds between two steps of the movement; 0 for one step per frame.</summary>
    [Authored]
    internal float _lerpDeltaTime = 0.1f;

    /// <summary>Distance from the target at which the movement ends.</summary>
    [Authored]
    internal float _snapDistance = 1f;

    private Routine? _routineScrollToSection;
    private Routine? _routineComputeNearestSection;
    private float _defaultDecelerationRate;

    /// <summary>Adapts the width of the content to the number of visible sections.</summary>
    public void SetContentSize()
    {
        int shown = _contentTransforms.Count(static section => section.SceneObject.ActiveSelf);
        if (Content is { } content)
            content.SizeDelta = new Vector2(_rectTransform.Rect.Width * shown, content.SizeDelta.Y);
    }

    // Bound to the sections' buttons.
    public void ScrollToSection(int sectionIndex)
    {
        StopComputing();
        ScrollTo(-_contentTransforms[sectionIndex].AnchoredPosition.X);
    }

    public void ScrollToNearestSection()
    {
        StopComputing();
        _routineComputeNearestSection = StartRoutine(ComputeNearestSection());
    }

    /// <summary>Stops the automatic movement, because the player takes over.</summary>
    public override void OnBeginDrag(PointerEventData data)
    {
        StopComputing();
        StopScrolling();
        base.OnBeginDrag(data);
    }

    public override void OnEndDrag(PointerEventData data)
    {
        base.OnEndDrag(data);
        ScrollToNearestSection();
    }

    protected override void OnFirstFrame() => SetContentSize();

    protected override void OnDestroy()
    {
        _contentTransforms = [];
        _routineScrollToSection = null;
        _routineComputeNearestSection = null;
        base.OnDestroy();
    }

    private IEnumerator ComputeNearestSection()
    {
        yield return new WaitSeconds(_delayBeforeAutoScroll);
        _routineComputeNearestSection = null;
        if (Content is not { } content)
            yield break;
        UiRect? nearest = _contentTransforms
            .Where(static section => section.SceneObject.ActiveSelf)
            .MinBy(section => MathF.Abs(content.AnchoredPosition.X + section.AnchoredPosition.X));
        if (nearest is not null)
            ScrollTo(-nearest.AnchoredPosition.X);
    }

    private void ScrollTo(float targetHorizontalPosition)
    {
        StopScrolling();
        _routineScrollToSection = StartRoutine(ScrollToPosition(targetHorizontalPosition));
    }

    private IEnumerator ScrollToPosition(float targetHorizontalPosition)
    {
        // Prevents the scroll view from moving the sections by itself in the meantime.
        _defaultDecelerationRate = DecelerationRate;
        DecelerationRate = 0f;
        StopMovement();
        UiRect content = Content!;
        do
        {
            float x = Maths.Lerp(content.AnchoredPosition.X, targetHorizontalPosition, Clock.FrameTime / _lerpTime);
            content.AnchoredPosition = new Vector2(x, content.AnchoredPosition.Y);
            yield return _lerpDeltaTime > 0f ? new WaitSeconds(_lerpDeltaTime) : null;
        } while (MathF.Abs(content.AnchoredPosition.X - targetHorizontalPosition) > _snapDistance);
        DecelerationRate = _defaultDecelerationRate;
        _routineScrollToSection = null;
    }

    private void StopScrolling()
    {
        if (_routineScrollToSection is null)
            return;
        StopRoutine(_routineScrollToSection);
        _routineScrollToSection = null;
        DecelerationRate = _defaultDecelerationRate;
    }

    private void StopComputing()
    {
        StopRoutine(_routineComputeNearestSection);
        _routineComputeNearestSection = null;
    }
}
