using System.Collections;

namespace Zorvik.Kivo.Shop.UI;

/// <summary>Sections side by side, each as wide as the view. One that is chosen glides into sight; after a drag the nearest one does.</summary>
public sealed class ScrollRectSnap : ScrollView
{
    [Authored] internal UiRect _rectTransform = null!;

    /// <summary>In their order. Those that are off take no room.</summary>
    [Authored] internal UiRect[] _contentTransforms = [];

    /// <summary>Seconds in which a glide would end, did it not slow down.</summary>
    [Authored] internal float _lerpTime = 0.15f;

    /// <summary>A glide may end so far from its goal.</summary>
    [Authored] internal float _snapDistance = 1f;

    /// <summary>Seconds from the end of a drag, and between two steps of a glide.</summary>
    [Authored] internal float _delayBeforeAutoScroll = 0.2f, _lerpDeltaTime = 0.1f;

    private Routine? _routineScrollToSection, _routineComputeNearestSection;

    /// <summary>Content that glides has no speed of its own.</summary>
    private float _defaultDecelerationRate;

    public void SetContentSize() =>
        Content!.SizeDelta = new Vector2(_rectTransform.Rect.Width * _contentTransforms.Count(static section => section.SceneObject.ActiveSelf), Content.SizeDelta.Y);

    // Bound to the sections' buttons.
    public void ScrollToSection(int sectionIndex)
    {
        StopRoutine(_routineComputeNearestSection);
        GlideTo(-_contentTransforms[sectionIndex].AnchoredPosition.X);
    }

    public override void OnBeginDrag(PointerEventData data)
    {
        StopRoutine(_routineComputeNearestSection);
        StopGlide();
        base.OnBeginDrag(data);
    }

    public override void OnEndDrag(PointerEventData data)
    {
        base.OnEndDrag(data);
        StopRoutine(_routineComputeNearestSection);
        _routineComputeNearestSection = StartRoutine(ScrollToNearestSection());
    }

    protected override void OnFirstFrame() => SetContentSize();

    protected override void OnDisable()
    {
        StopGlide();
        base.OnDisable();
    }

    private IEnumerator ScrollToNearestSection()
    {
        yield return new WaitSeconds(_delayBeforeAutoScroll);
        float place = Content!.AnchoredPosition.X;
        if (_contentTransforms.Where(static section => section.SceneObject.ActiveSelf).MinBy(section => MathF.Abs(place + section.AnchoredPosition.X)) is { } nearest)
            GlideTo(-nearest.AnchoredPosition.X);
    }

    private void GlideTo(float targetHorizontalPosition)
    {
        StopGlide();
        (_defaultDecelerationRate, SpeedKept) = (SpeedKept, 0f);
        _routineScrollToSection = StartRoutine(ScrollToPosition(targetHorizontalPosition));
    }

    private void StopGlide()
    {
        if (_routineScrollToSection is null) return;
        StopRoutine(_routineScrollToSection);
        EndGlide();
    }

    private void EndGlide() => (_routineScrollToSection, SpeedKept) = (null, _defaultDecelerationRate);

    private IEnumerator ScrollToPosition(float targetHorizontalPosition)
    {
        do
        {
            Vector2 place = Content!.AnchoredPosition;
            Content.AnchoredPosition = place with { X = Maths.Lerp(place.X, targetHorizontalPosition, Maths.Clamp01(Clock.FrameTime / _lerpTime)) };
            yield return new WaitSeconds(_lerpDeltaTime);
        }
        while (MathF.Abs(Content!.AnchoredPosition.X - targetHorizontalPosition) > _snapDistance);
        EndGlide();
    }
}
