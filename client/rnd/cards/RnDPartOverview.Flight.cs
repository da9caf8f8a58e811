namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// The way to its place, and the clips that tell of a better level.
public sealed partial class RnDPartOverview
{
    [Authored] internal bool _isAnimated;
    [Authored(Optional = true)] internal Transform? _cardContainer;
    [Authored(Optional = true)] internal Transform[] _startPositions = [];

    /// <summary>Seconds.</summary>
    [Authored] internal float _translationTime = 0.9f;
    [Authored(Optional = true)] internal AnimationCurve? _translationCurve;
    [Authored] internal EngineEvent _onEndTranslation = new();

    /// <summary>Plays the first and the last clip of a better level.</summary>
    [Authored(Optional = true)] internal ClipPlayer? _animEnd;
    [Authored] internal string _levelClipName = "", _endClipName = "";

    private bool _animatedCardContainer;

    /// <summary>Where the card's flight ends, known as long as it isn't there.</summary>
    private Vector3? _cardContainerGoal;
    private int _currentPosition;
    private float _timeAnimation;

    private bool CanFly => _isAnimated && _cardContainer != null && _currentPosition < _startPositions.Length;

    /// <summary>The card sets out.</summary>
    public void AnimateCardCollect()
    {
        if (CanFly) (_timeAnimation, _animatedCardContainer) = (0f, true);
    }

    /// <summary>The copies that the level took go, then one kind of points after the other grows.</summary>
    public void ShowNewLevel(PerformancePart part, int count)
    {
        if (_animEnd == null || !_displayFront)
        {
            Init(part, 0, NoOverride, 0, NoOverride);
            return;
        }
        _animEnd.JumpToEnd();
        Init(part, 0, count, 0, count);
        _animEnd.Play(_levelClipName);
    }

    /// <summary>With the copies that are left, and those that the next level takes.</summary>
    public void ShowWithoutAnimation()
    {
        if (_part is { } part) Init(part, 0, NoOverride, 0, NoOverride);
    }

    /// <summary>The end of each clip begins the next one.</summary>
    public void AnimateNextStat()
    {
        if (!_displayFront || _frontLayer is not { } front) return;
        front.StatAnimEndedEvent -= AnimateNextStat;
        if (front.AnimateNextStat()) front.StatAnimEndedEvent += AnimateNextStat;
        else LaunchEndingAnimation();
    }

    public void SkipAnim()
    {
        if (_animEnd == null) return;
        if (_animEnd.IsPlayingClip(_endClipName)) return;
        if (_animEnd.IsPlaying) _animEnd.JumpToEnd();
        AnimateNextStat();
    }

    public void LaunchEndingAnimation()
    {
        if (_animEnd != null && _endClipName.Length > 0) _animEnd.Play(_endClipName);
    }

    protected override void OnFrame()
    {
        if (!_animatedCardContainer || !CanFly || _cardContainerGoal is not { } goal) return;
        _timeAnimation += Clock.FrameTime;
        float way = Maths.Clamp01(_timeAnimation / _translationTime);
        if (_translationCurve is { } curve) way = curve.Evaluate(way);
        _cardContainer!.Position = Vector3.LerpUnclamped(_startPositions[_currentPosition].Position, goal, way);
        if (_timeAnimation < _translationTime) return;
        (_animatedCardContainer, _cardContainerGoal) = (false, null);
        _onEndTranslation.Invoke();
    }

    private void WaitAtStart(int place)
    {
        _currentPosition = place;
        if (!CanFly) return;
        _cardContainerGoal ??= _cardContainer!.Position;
        _animatedCardContainer = false;
        _cardContainer!.Position = _startPositions[place].Position;
    }
}
