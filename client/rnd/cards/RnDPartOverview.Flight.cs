namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

// The card's movement to its final position, and the clips of an upgrade.
public sealed partial class RnDPartOverview
{
    [Authored]
    internal bool _isAnimated;

    [Authored]
    internal Transform? _cardContainer;

    [Authored]
    internal Transform[] _startPositions = [];

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _translationTime = 0.9f;

    [Authored]
    internal AnimationCurve? _translationCurve;

    [Authored]
    internal EngineEvent _onEndTranslation = new();

    /// <summary>Plays the first and the last clip of an upgrade.</summary>
    [Authored]
    internal ClipPlayer? _animEnd;

    [Authored]
    internal string _levelClipName = "";

    [Authored]
    internal string _endClipName = "";

    private bool _animatedCardContainer;

    /// <summary>Final position of the card. Null once it has arrived.</summary>
    private Vector3? _cardContainerGoal;
    private int _currentPosition;
    private float _timeAnimation;

    private bool CanFly => _isAnimated && _cardContainer != null && _currentPosition < _startPositions.Length;

    /// <summary>Starts the card's movement to its final position.</summary>
    public void AnimateCardCollect()
    {
        if (CanFly)
        {
            _timeAnimation = 0f;
            _animatedCardContainer = true;
        }
    }

    /// <summary>Plays the animation of an upgrade: the bar that shows the number of copies empties, then one stat after the other grows.</summary>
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

    /// <summary>Shows the part as it is after the upgrade: its remaining copies, and how many the next level requires.</summary>
    public void ShowWithoutAnimation()
    {
        if (_part is { } part)
            Init(part, 0, NoOverride, 0, NoOverride);
    }

    /// <summary>Animates the next stat, or plays the last clip if none is left.</summary>
    public void AnimateNextStat()
    {
        if (!_displayFront || _frontLayer is not { } front)
            return;
        front.StatAnimEndedEvent -= AnimateNextStat;
        if (front.AnimateNextStat())
            front.StatAnimEndedEvent += AnimateNextStat;
        else
            LaunchEndingAnimation();
    }

    public void SkipAnim()
    {
        if (_animEnd == null)
            return;
        if (_animEnd.IsPlayingClip(_endClipName))
            return;
        if (_animEnd.IsPlaying)
            _animEnd.JumpToEnd();
        AnimateNextStat();
    }

    public void LaunchEndingAnimation()
    {
        if (_animEnd != null && _endClipName.Length > 0)
            _animEnd.Play(_endClipName);
    }

    protected override void OnFrame()
    {
        if (!_animatedCardContainer || !CanFly || _cardContainerGoal is not { } goal)
            return;
        _timeAnimation += Clock.FrameTime;
        float way = Maths.Clamp01(_timeAnimation / _translationTime);
        if (_translationCurve is { } curve)
            way = curve.Evaluate(way);
        _cardContainer!.Position = Vector3.LerpUnclamped(_startPositions[_currentPosition].Position, goal, way);
        if (_timeAnimation < _translationTime)
            return;
        _animatedCardContainer = false;
        _cardContainerGoal = null;
        _onEndTranslation.Invoke();
    }

    private void WaitAtStart(int place)
    {
        _currentPosition = place;
        if (!CanFly)
            return;
        _cardContainerGoal ??= _cardContainer!.Position;
        _animatedCardContainer = false;
        _cardContainer!.Position = _startPositions[place].Position;
    }
}
