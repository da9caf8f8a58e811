/*
 * Slides and fades an indicator in and out, driven by events of the duel and the tutorial. Init
 * subscribes to both, and their handlers only choose the text and set flags. OnFrame turns the
 * flags into movement of _animationProgression, from which UpdatePosition derives position and
 * opacity. OnDestroy removes the subscriptions.
 */
using Vehicle;
using Zorvik.Kivo.Tutorial;
using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows that collisions between the cars of a duel are disabled, and why.</summary>
public sealed class UIRemoveCollisionIndicator : Component, IRacerViewUI
{
    [Authored]
    internal UiRect _indicatorRectTransform = null!;

    [Authored]
    internal CanvasGroup _indicatorCanvasGroup = null!;

    [Authored]
    internal LocalizedRichText _causeText = null!;

    [Authored]
    internal LocalizedString _collisionPredictedLocalization = new();

    [Authored]
    internal LocalizedString _backOnTrackLocalization = new();

    // Both curves go from 0 (hidden) to 1.
    [Authored]
    internal AnimationCurve _yPositionCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));

    [Authored]
    internal AnimationCurve _canvasGroupAlphaCurve = AnimationCurve.Linear((0f, 0f), (1f, 1f));

    [Authored]
    internal float _yPositionStartValue = -300f;

    [Authored]
    internal float _yPositionEndValue;

    [Authored]
    internal float _canvasGroupAlphaStartValue;

    [Authored]
    internal float _canvasGroupAlphaEndValue = 1f;

    /// <summary>At 1, the animation takes one second of real time; at 2, half a second.</summary>
    [Authored]
    internal float _animationSpeed = 2f;

    [Authored]
    internal IndicatorType _indicatorType = IndicatorType.CollisionIndicator;

    private Actor? _playerActor;
    private DuelRaceMode? _duel;
    /// <summary>
    /// Gives the direction of the animation: true moves it towards 1, false towards 0.
    /// </summary>
    private bool _displayIndicator;
    /// <summary>
    /// Remembers a request to hide that came before the indicator was fully visible. OnFrame
    /// carries it out once the progression has reached 1.
    /// </summary>
    private bool _shouldHideIndicator;
    /// <summary>
    /// Stays between 0 and 1 because Move clamps it, so the comparisons with both ends in OnFrame
    /// are reliable.
    /// </summary>
    private float _animationProgression;

    public void Init(RacerView racerView)
    {
        if (racerView?.Racer is not { } racer)
        {
            Logger.LogError(nameof(UIRemoveCollisionIndicator), "Provided racer view or racer is null: unable to get race mode");
            return;
        }
        _playerActor = racer.Actor;
        if (racer.RaceMode is DuelRaceMode duel)
            Follow(duel);
        else
            Logger.LogError(nameof(UIRemoveCollisionIndicator), "Failed to cast race mode as Duel");
        if (TutorialManager.TryGetInstance is { } tutorial)
            tutorial.DisplayIndicatorEvent += OnDisplayIndicator;
        // Applies the start values now, since OnFrame leaves an indicator at progression 0
        // untouched.
        UpdatePosition();
    }

    internal void Follow(DuelRaceMode duel)
    {
        _duel = duel;
        duel.CollisionRemoved += OnCollisionRemoved;
    }

    protected override void OnFrame()
    {
        if (_displayIndicator)
        {
            if (_animationProgression < 1f)
                Move(1f);
            else if (_shouldHideIndicator)
            {
                _displayIndicator = false;
                _shouldHideIndicator = false;
            }
        }
        else if (_animationProgression > 0f)
            Move(-1f);
    }

    protected override void OnDestroy()
    {
        if (_duel is { } duel)
            duel.CollisionRemoved -= OnCollisionRemoved;
        if (TutorialManager.TryGetInstance is { } tutorial)
            tutorial.DisplayIndicatorEvent -= OnDisplayIndicator;
        _duel = null;
        _playerActor = null;
    }

    private void OnCollisionRemoved(bool rivalGhosted)
    {
        ShowCause();
        // Lets the indicator finish appearing, so that even a short removal can be noticed. At
        // speed 2, collisions that return after 0.2 s find a progression of 0.4; the indicator
        // still moves on to 1 and only then goes back.
        if (!rivalGhosted && _animationProgression < 1f)
        {
            _shouldHideIndicator = true;
            return;
        }
        // If collisions are disabled again, the indicator no longer has to be hidden.
        _displayIndicator = rivalGhosted;
        _shouldHideIndicator = false;
    }

    /// <summary>
    /// Each matching event switches between showing and hiding. Unlike the end of a collision
    /// removal, hiding starts at once, even halfway through the animation.
    /// </summary>
    private void OnDisplayIndicator(IndicatorType kind)
    {
        if (kind != _indicatorType)
            return;
        ShowCause();
        _displayIndicator = !_displayIndicator;
    }

    private void ShowCause()
    {
        // Without a player actor or its dynamics, the cause falls back to the predicted collision.
        bool isBackOnTrack = _playerActor is { HasDynamics: true } car && car.Dynamics.BackOnTrackContext is { IsActive: true };
        _causeText.SetUniqueId((isBackOnTrack ? _backOnTrackLocalization : _collisionPredictedLocalization).Identifier);
    }

    private void Move(float direction)
    {
        // Unscaled time keeps the speed independent of the game's time scale. At speed 2, a frame
        // of 0.05 s moves the progression by 0.1.
        _animationProgression = Maths.Clamp01(_animationProgression + direction * _animationSpeed * Clock.UnscaledFrameTime);
        UpdatePosition();
    }

    private void UpdatePosition()
    {
        // Start and end values are blended by the curve's result. With the defaults, a progression
        // of 0.5 gives a height of -150 and an opacity of 0.5.
        _indicatorRectTransform.AnchoredPosition = new Vector2(
            0f,
            _yPositionStartValue + (_yPositionEndValue - _yPositionStartValue) * _yPositionCurve.Evaluate(_animationProgression)
        );
        _indicatorCanvasGroup.Alpha =
            _canvasGroupAlphaStartValue
            + (_canvasGroupAlphaEndValue - _canvasGroupAlphaStartValue) * _canvasGroupAlphaCurve.Evaluate(_animationProgression);
    }
}
