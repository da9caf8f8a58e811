/*
 * Moves a horizontal scroll view from element to element in a routine that reverses at both ends.
 * Adding an element or enabling the component starts the routine, which runs only while there are
 * at least two elements. The flag _isScrolling links them: the routine clears it on ending, so
 * that the next AddElement can start another.
 */
using System.Collections;

namespace Zorvik.UI;

/// <summary>Scrolls through its elements and back again, with a stop at each element.</summary>
public sealed class ContentScroller : Component
{
    [Authored]
    internal ScrollView _scrollRect = null!;

    /// <summary>Seconds for which each element is shown.</summary>
    [Authored]
    internal float _focusDuration = 1f;

    /// <summary>Seconds of a movement between two elements.</summary>
    [Authored]
    internal float _transitionDuration = 0.75f;

    private readonly List<UiRect> _elements = [];
    private Routine? _routine;
    private bool _isScrolling;

    public void AddElement(UiRect element)
    {
        _scrollRect.AddContentHorizontal(element);
        _scrollRect.NormalizedPosition = Vector2.Zero;
        _elements.Add(element);
        if (!_isScrolling && IsActiveAndEnabled)
            StartScrolling();
    }

    public void Clear()
    {
        foreach (UiRect element in _elements)
            if (element != null)
                Destroy(element.SceneObject);
        _elements.Clear();
        // Append places a new element at the content's current width, so without this reset the
        // next one would follow a gap.
        _scrollRect.Content!.SetSize(UiAxis.Horizontal, 0f);
    }

    public void ResetPosition() => _scrollRect.HorizontalNormalizedPosition = 0f;

    public void StartScrolling()
    {
        // Stop the previous routine, as two would scroll in different directions.
        StopRoutine(_routine);
        _isScrolling = true;
        _routine = StartRoutine(Scroll());
    }

    /// <summary>
    /// Scroll checks the flag only between steps, so this doesn't cut short a pause or movement.
    /// </summary>
    public void StopScrolling() => _isScrolling = false;

    protected override void OnEnable() => StartScrolling();

    protected override void OnDisable() => StopScrolling();

    private IEnumerator Scroll()
    {
        int current = 0;
        int way = 1;
        while (_isScrolling && _elements.Count > 1)
        {
            yield return new WaitSeconds(_focusDuration);
            // Clear may have run during the pause.
            if (_elements.Count < 2)
                break;
            if (current >= _elements.Count - 1)
                way = -1;
            else if (current == 0)
                way = 1;
            // The list may have shrunk: index 4 of now 3 elements becomes 2, then 1.
            current = Math.Min(current, _elements.Count - 1) + way;

            float from = _scrollRect.HorizontalNormalizedPosition;
            float elapsed = 0f;
            while (elapsed < _transitionDuration && _elements.Count > 1)
            {
                elapsed += Clock.FrameTime;
                // Recalculated each frame, as added elements shift the goal: index 1 is at 0.5 of
                // three elements, but 0.25 of five.
                float to = (float)current / (_elements.Count - 1);
                _scrollRect.HorizontalNormalizedPosition = Maths.Lerp(from, to, elapsed / _transitionDuration);
                yield return null;
            }
        }
        _isScrolling = false;
    }
}
