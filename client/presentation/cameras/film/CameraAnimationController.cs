/*
 * Filters the authored shots by race segment, puts them in an order and plays them in an endless
 * loop. Each finished shot calls OnAnimationFinished, which advances the index and launches the
 * next one. Call SetSequence first, then SetDynamicEntities, then LaunchCameraAnimation, because
 * the later two select shots by the segment set in the first.
 */
using Zorvik.Kivo.Race;

namespace Zorvik.Kivo.Cameras;

/// <summary>Plays the shots that fit a segment of the race, one after the other.</summary>
public sealed class CameraAnimationController : Component
{
    public enum AnimationSwitchMode
    {
        Normal = 0,

        /// <summary>Every other shot runs backwards.</summary>
        Ping_Pong = 1,
    }

    /// <summary>Whether the scene's own animator moves the camera instead of the shots.</summary>
    [Authored]
    internal bool _useAnimator = true;

    [Authored]
    internal bool _randomize = true;

    [Authored]
    internal CameraProceduralAnimation[] _proceduralAnimation = [];

    [Authored]
    internal AnimationSwitchMode _animationTransitions;

    /// <summary>
    /// Direction of the next shot. In Ping_Pong mode it flips after each shot, so the authored
    /// value only decides how the first one runs.
    /// </summary>
    [Authored]
    internal bool _playBackward;

    private readonly List<CameraProceduralAnimation> _order = [];
    private int _currentCamera;
    private SegmentType _segmentType;
    private CameraProceduralAnimation? _playing;
    private Listeners<Action> _allShownEvent;

    /// <summary>Raised when each shot has played once, or when no shot fits. The shots start again by themselves.</summary>
    public event Action AllShown
    {
        add => _allShownEvent.Add(value);
        remove => _allShownEvent.Remove(value);
    }

    public void SetSequence(SegmentType segmentType) => _segmentType = segmentType;

    public void SetDynamicEntities(IReadOnlyList<Transform> cars)
    {
        // Only shots that fit the current segment receive the cars, so a later change of segment
        // requires another call.
        foreach (CameraProceduralAnimation shot in FindFitting())
        {
            for (int i = 0; i < cars.Count; i++)
                shot.SetDynamicEntity(i, cars[i]);
        }
    }

    public void LaunchCameraAnimation()
    {
        if (_useAnimator)
            return;
        // The order is chosen only at the start of a round; later shots of the round must keep
        // using the same list.
        if (_currentCamera == 0)
            ChooseOrder();
        if (_order.Count == 0)
        {
            _allShownEvent.Alive?.Invoke();
            return;
        }
        _playing = _order[_currentCamera];
        _playing.OnAnimationFinished += OnAnimationFinished;
        _playing.Play(_playBackward, reset: true);
    }

    protected override void OnDestroy()
    {
        if (_playing != null)
            _playing.OnAnimationFinished -= OnAnimationFinished;
        _allShownEvent = default;
    }

    private CameraProceduralAnimation[] FindFitting() =>
        Array.FindAll(_proceduralAnimation, shot => shot.AvailableSegments.Contains(_segmentType));

    private void ChooseOrder()
    {
        _order.Clear();
        List<CameraProceduralAnimation> left = [.. FindFitting()];
        while (left.Count > 0)
        {
            // Drawing without replacement lets each shot appear once per round. Index 0 keeps the
            // authored order.
            int next = _randomize ? SharedRandom.Range(0, left.Count) : 0;
            _order.Add(left[next]);
            left.RemoveAt(next);
        }
    }

    private void OnAnimationFinished()
    {
        // Launching subscribes again, so without this a shot that is replayed would call the
        // handler twice.
        _playing!.OnAnimationFinished -= OnAnimationFinished;
        if (_animationTransitions == AnimationSwitchMode.Ping_Pong)
            _playBackward = !_playBackward;
        // With three shots the index runs 0, 1, 2, 0. With a single shot it stays 0, so each play
        // completes a round.
        _currentCamera = (_currentCamera + 1) % _order.Count;
        LaunchCameraAnimation();
        // Index 0 means the round has just wrapped. The first shot of the next round is already
        // playing when listeners are told.
        if (_currentCamera == 0)
            _allShownEvent.Alive?.Invoke();
    }
}
