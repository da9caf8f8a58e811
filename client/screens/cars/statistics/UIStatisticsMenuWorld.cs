/*
 * Places the statistics menu in the world near the car and decides each frame whether and how
 * strongly it is seen. OnFrame feeds the touch states, then checks the camera's distance against
 * the hide limits; SetDisplayed starts a fade when the answer changes. While the menu is
 * displayed, FaceCamera turns its parts towards the camera and moves Alpha according to the
 * viewing angle. Expanding is separate: SetExpanded drives the animator and the sound and tells
 * listeners through a static event shared by these menus.
 */
using Zorvik.Graphics;
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>Statistics beside the car. They turn around when the camera moves behind them. The game's content doesn't use this menu.</summary>
public sealed class UIStatisticsMenuWorld : UIStatisticsMenu
{
    public enum TouchState
    {
        NoTouch = 0,
        Touching = 1,

        /// <summary>A long touch, with which the player turns the camera.</summary>
        PersistentTouch = 2,
    }

    /// <summary>
    /// Gap in metres that a distance setter puts between the two values of a pair when they would
    /// meet or cross.
    /// </summary>
    private const float MinSpace = 0.01f;

    private static Listeners<Action<bool>> _menuExpandedEvent;

    // Angles between the menu's front and the camera, in degrees.
    [Authored]
    internal float _fullVisibilityAngle = 65f;

    [Authored]
    internal float _fullTransparencyAngle = 80f;

    /// <summary>Turned by 180° when the camera moves to the other side of the car.</summary>
    [Authored]
    internal UiRect? _autoSideTransform;

    /// <summary>Threshold for turning <see cref="_autoSideTransform"/>: the cosine of the angle between its right side and the camera.</summary>
    [Authored]
    internal float _sideHysteresisDotAngle = -0.17f;

    /// <summary>Rotated so that its back is never visible.</summary>
    [Authored]
    internal UiRect _autoFlipTransform = null!;

    // Distances from the car in metres.
    [Authored]
    internal float _visibilityMinDistanceHide = 2f;

    [Authored]
    internal float _visibilityMinDistanceDisplay = 3f;

    [Authored]
    internal float _visibilityMaxDistanceDisplay = 18f;

    [Authored]
    internal float _visibilityMaxDistanceHide = 20f;

    // In seconds.
    [Authored]
    internal float _touchDurationForHide = 0.5f;

    [Authored]
    internal float _noTouchDurationForShow = 0.5f;

    /// <summary>Change per second.</summary>
    [Authored]
    internal float _alphaSpeed = 5f;

    [Authored]
    internal Animator? _expandAnimator;

    [Authored]
    internal Button? _expandButton;

    [Authored]
    internal Button? _collapseButton;

    /// <summary>
    /// The last state asked for through SetDisplayed or EnableUI; a fade towards it may still be
    /// running.
    /// </summary>
    private bool _displayed = true;
    private bool _expanded;
    private TouchState _touchState;
    private float _touchingTime;
    /// <summary>
    /// Seconds since the last touch during PersistentTouch; infinite in the other states.
    /// </summary>
    private float _persistentTouchDuration = float.PositiveInfinity;

    /// <summary>
    /// The event is static and outlives the menus, so its listeners are dropped when the game loop
    /// ends.
    /// </summary>
    static UIStatisticsMenuWorld() => GameLoop.Ended += static () => _menuExpandedEvent = default;

    /// <summary>Raised when any of these menus is expanded or collapsed.</summary>
    public static event Action<bool> MenuExpandedEvent
    {
        add => _menuExpandedEvent.Add(value);
        remove => _menuExpandedEvent.Remove(value);
    }

    public bool Expanded => _expanded;
    public float FullVisibilityAngle
    {
        get => _fullVisibilityAngle;
        set => _fullVisibilityAngle = value;
    }

    public float FullTransparencyAngle
    {
        get => _fullTransparencyAngle;
        set => _fullTransparencyAngle = value;
    }

    public float TouchDurationForHide
    {
        get => _touchDurationForHide;
        set => _touchDurationForHide = value;
    }

    public float NoTouchDurationForShow
    {
        get => _noTouchDurationForShow;
        set => _noTouchDurationForShow = value;
    }

    public float AlphaSpeed
    {
        get => _alphaSpeed;
        set => _alphaSpeed = value;
    }

    /// <summary>Degrees by which the camera must pass the middle before <see cref="_autoSideTransform"/> is turned.</summary>
    public float SideHysteresisAngle
    {
        // Reverses the setter: the default of -0.17 reads as about 9.8°.
        get => -MathF.Asin(_sideHysteresisDotAngle) * Maths.ToDegrees;
        // The threshold is a cosine to the right side, so an angle past the middle becomes a
        // negative sine: 10° is stored as about -0.17. The clamp keeps the result from -1 to 0.
        set => _sideHysteresisDotAngle = -MathF.Sin(Math.Clamp(value, 0f, 90f) * Maths.ToRadians);
    }

    // Changing one value adjusts the other, so that each pair stays in order.

    public float VisibilityMinDistanceHide
    {
        get => _visibilityMinDistanceHide;
        set
        {
            _visibilityMinDistanceHide = value;
            // With a display distance of 3, setting 4 here moves it to 4.01, while setting 2.5
            // leaves it at 3.
            _visibilityMinDistanceDisplay = MathF.Max(_visibilityMinDistanceDisplay, value + MinSpace);
        }
    }

    public float VisibilityMinDistanceDisplay
    {
        get => _visibilityMinDistanceDisplay;
        set
        {
            _visibilityMinDistanceDisplay = value;
            // Setting 1 pulls a hide distance of 2 down to 0.99. It stops at 0, so setting 0 gives
            // 0 for both.
            _visibilityMinDistanceHide = MathF.Max(0f, MathF.Min(_visibilityMinDistanceHide, value - MinSpace));
        }
    }

    public float VisibilityMaxDistanceDisplay
    {
        get => _visibilityMaxDistanceDisplay;
        set
        {
            _visibilityMaxDistanceDisplay = value;
            // Setting 25 moves a hide distance of 20 to 25.01.
            _visibilityMaxDistanceHide = MathF.Max(_visibilityMaxDistanceHide, value + MinSpace);
        }
    }

    public float VisibilityMaxDistanceHide
    {
        get => _visibilityMaxDistanceHide;
        set
        {
            _visibilityMaxDistanceHide = value;
            // Setting 10 pulls a display distance of 18 down to 9.99, again not below 0.
            _visibilityMaxDistanceDisplay = MathF.Max(0f, MathF.Min(_visibilityMaxDistanceDisplay, value - MinSpace));
        }
    }

    public override bool IsInteractable
    {
        get => base.IsInteractable;
        set
        {
            base.IsInteractable = value;
            // While the menu is interactable, the buttons' own groups ignore the groups above
            // them; otherwise they follow them.
            ReadOnlySpan<Button?> buttons = [_expandButton, _collapseButton];
            foreach (Button? button in buttons)
                if (button != null && button.GetComponent<CanvasGroup>() is { } group)
                    group.IgnoresParents = value;
        }
    }

    // Bound to the buttons.

    public void Expand() => SetExpanded(true);

    public void Collapse() => SetExpanded(false);

    public override void EnableUI(bool enable)
    {
        _displayed = enable;
        base.EnableUI(enable);
    }

    public override SceneObject? GetFirstSelectable()
    {
        // Picks the button that leads out of the current state; the result is null if that button
        // is missing.
        Button? button = _expanded ? _collapseButton : _expandButton;
        return button.Alive?.SceneObject;
    }

    /// <summary>Does nothing: the menu belongs to the car and can't be closed.</summary>
    public override void OnCancel(EventData? data) { }

    /// <summary>
    /// Focus makes the menu interactable if there is no main input device; a gamepad connected
    /// later turns that off again.
    /// </summary>
    protected override void _OnFocusEnter() => IsInteractable = !InputManager.HasMainDevice();

    protected override void _OnGamepadConnected(InputDevice device) => IsInteractable = false;

    protected override void OnFrame()
    {
        // Runs before the early return, so touches are timed even without a car or camera.
        FollowTouch(Touches.Count > 0, Clock.FrameTime);
        if (DisplayedActor is not { } car || CameraManager.MainFrameCurrentCamera is not { } eye)
        {
            if (_displayed)
                Hide();
            return;
        }
        float distance = Vector3.Distance(eye.Transform.Position, car.Transform.Position);
        // Both limits are strict: with the defaults, the menu can show between 2 m and 20 m but
        // not at exactly 2 or 20.
        bool isNear = distance > _visibilityMinDistanceHide && distance < _visibilityMaxDistanceHide;
        SetDisplayed(isNear && _touchState != TouchState.PersistentTouch);
        // SetDisplayed has already updated _displayed, so FaceCamera stops writing Alpha in the
        // same frame in which a fade-out starts.
        if (IsEnabled() && _displayed)
            FaceCamera(eye.Transform.Position);
    }

    protected override void OnDestroy()
    {
        _autoSideTransform = null;
        _autoFlipTransform = null!;
        _expandButton = null;
        _collapseButton = null;
        _expandAnimator = null;
        base.OnDestroy();
    }

    internal TouchState FollowTouch(bool isTouching, float seconds)
    {
        // Two cases add time inside their condition, so the order matters: time grows only when
        // the cases above have failed. With the default 0.5 s and frames of 0.25 s, a touch enters
        // Touching at 0, reaches 0.25 in the next frame and becomes PersistentTouch in the third.
        // A tap that ends sooner goes back to NoTouch.
        switch (_touchState)
        {
            case TouchState.NoTouch when isTouching:
                _touchState = TouchState.Touching;
                _touchingTime = 0f;
                break;
            case TouchState.Touching when !isTouching:
                _touchState = TouchState.NoTouch;
                break;
            case TouchState.Touching when (_touchingTime += seconds) >= _touchDurationForHide:
                _touchState = TouchState.PersistentTouch;
                _persistentTouchDuration = 0f;
                break;
            case TouchState.PersistentTouch when isTouching:
                // A new touch restarts the wait, so the state ends after one unbroken pause of
                // _noTouchDurationForShow.
                _persistentTouchDuration = 0f;
                break;
            case TouchState.PersistentTouch when (_persistentTouchDuration += seconds) >= _noTouchDurationForShow:
                _touchState = TouchState.NoTouch;
                _persistentTouchDuration = float.PositiveInfinity;
                break;
        }
        return _touchState;
    }

    private void SetExpanded(bool isExpanded)
    {
        // A repeated call stops here, so no trigger, sound or event comes twice.
        if (_expanded == isExpanded)
            return;
        _expanded = isExpanded;
        if (_expandAnimator != null)
            _expandAnimator.SetTrigger(isExpanded ? "Expand" : "Collapse");
        Button? pressed = isExpanded ? _expandButton : _collapseButton;
        if (pressed != null)
            pressed.SceneObject.SetActive(false);
        UISoundManager.TryGetInstance?.PlayUIAction(
            isExpanded ? UISoundManager.UISoundAction.TxtInfoSlideOut : UISoundManager.UISoundAction.TxtInfoSlideIn
        );
        // Listeners get the new state, but not which menu it came from.
        _menuExpandedEvent.Alive?.Invoke(isExpanded);
    }

    private void SetDisplayed(bool isShown)
    {
        // OnFrame calls this each frame, so a fade must start at a change and not over and over.
        if (isShown == _displayed)
            return;
        _displayed = isShown;
        if (isShown)
            FadeIn();
        else
            FadeOut(destroyAfterFade: false);
    }

    private void FaceCamera(Vector3 eye)
    {
        // The directions are flat and of length 1, so the dot products below are cosines and the
        // camera's height doesn't count.
        Vector3 sight = ProjectToGround(eye - Transform.Position);
        // A turn takes the cosine from below -0.17 to above 0.17. The camera must then go back
        // past the middle before the next turn, so the part doesn't flip to and fro at the border.
        if (_autoSideTransform != null && Vector3.Dot(ProjectToGround(_autoSideTransform.Right), sight) < _sideHysteresisDotAngle)
            Rotate180(_autoSideTransform);
        if (_autoFlipTransform == null)
            return;
        // The front looks along minus Forward. If Forward points to the camera's side, the back
        // would be seen.
        if (Vector3.Dot(ProjectToGround(_autoFlipTransform.Forward), sight) > 0f)
            Rotate180(_autoFlipTransform);
        // After the turn above, the angle is at most 90°. With the defaults, GetAlpha gives 1 at
        // 65°, 0.5 at 72.5° and 0 at 80°.
        float angle = Vector3.Angle(-ProjectToGround(_autoFlipTransform.Forward), sight);
        // At the default speed of 5, going from 0 to 1 takes 0.2 seconds.
        Alpha = Maths.MoveTowards(Alpha, GetAlpha(angle), _alphaSpeed * Clock.FrameTime);
    }

    /// <param name="angle">Angle between the menu's front and the camera, in degrees.</param>
    internal float GetAlpha(float angle) => Maths.InverseLerp(_fullTransparencyAngle, _fullVisibilityAngle, angle);

    private void Rotate180(UiRect part)
    {
        part.Rotation = Quaternion.AngleAxis(180f, part.Up) * part.Rotation;
        // The menu's own Z is mirrored, not the part's, which moves the whole menu to the other
        // side of its parent's origin.
        Vector3 place = Transform.LocalPosition;
        Transform.LocalPosition = place with { Z = -place.Z };
    }

    private static Vector3 ProjectToGround(Vector3 direction) => (direction with { Y = 0f }).Normalized;
}
