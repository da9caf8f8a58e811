/*
 * Orders map icons by distance through their sibling indexes, can scale and fade them by distance
 * and angle, and fades their texts by the camera's zoom. OnEnable derives the fade line and
 * collects the menu's icons. In each late frame Show records distances and applies the look, then
 * Order sorts by those distances, and last UpdateTextFade moves the text fade on. The three steps
 * share _currentIcons, while the recorded distances only serve to carry values from Show to Order.
 * OnDisable unsubscribes and empties both collections.
 */
namespace Zorvik.UI;

/// <summary>Draws near icons in front of far ones. Far icons can also be smaller and more transparent.</summary>
[FrameOrder(402)]
public sealed class UIDaridIconOrderer : UiBehaviour
{
    public enum OrderByDistanceFrequency
    {
        None = 0,
        /// <summary>
        /// Sorts after enabling and again after an icon is added, as OnIconAdded requests a new
        /// sort.
        /// </summary>
        Once = 1,
        EachFrame = 2,
    }

    /// <summary>
    /// ComputeAlpha applies the fade by angle only for IconParentTransform, so a new value has no
    /// effect until it is handled there.
    /// </summary>
    public enum AngularPivotType
    {
        IconParentTransform = 0,
    }

    /// <summary>The point from which distances are measured for the order of icons.</summary>
    public enum OrdererReferenceType
    {
        Camera = 0,
        Fixed = 1,
        Transform = 2,
    }

    [Authored]
    internal UIDaridIconMenu? _daridIconMenu;

    [Authored]
    internal OrderByDistanceFrequency _orderIconsByDistance;

    // Distances are measured from the camera in metres, angles in degrees.
    [Authored]
    internal bool _scaleIconsByDistance;

    /// <summary>
    /// At this distance the scale is 1, and at _minScaleMaxDistance it is _minimumScale. With the
    /// defaults, an icon at 22.55 metres is halfway between 8.1 and 37 and gets the scale 0.75.
    /// </summary>
    [Authored]
    internal float _maxScaleMinDistance = 8.1f;

    [Authored]
    internal float _minScaleMaxDistance = 37f;

    [Authored]
    internal float _minimumScale = 0.5f;

    [Authored]
    internal bool _continuousFadeIconsByDistance;

    [Authored]
    internal float _opaqueMinDistance = 8.1f;

    [Authored]
    internal float _transparentMaxDistance = 47f;

    [Authored]
    internal float _minimumAlpha;

    [Authored]
    internal bool _fadeIconsByAngle;

    [Authored]
    internal float _fadeOutStartingAngle = 90f;

    [Authored]
    internal float _fadeOutEndingAngle = 150f;

    [Authored]
    internal float _minimumAngularAlpha;

    [Authored]
    internal AngularPivotType _angularPivot;

    /// <summary>
    /// Name, or part of the name, of an ancestor of the transform that the icon follows. The angle for fading is measured at this ancestor. If the
    /// name is empty, the angle is measured at the followed transform itself.
    /// </summary>
    [Authored]
    internal string _angularTransformName = "";

    [Authored]
    internal OrdererReferenceType _ordererReference;

    [Authored]
    internal Vector3 _referenceFixedPosition;

    /// <summary>
    /// Read only when the reference is Transform. If it is null, distances are measured from the
    /// world's origin.
    /// </summary>
    [Authored]
    internal Transform? _referenceTransform;

    [Authored]
    internal bool _textFade;

    // Texts fade in when the camera's distance falls to the first value, and fade out when it exceeds the second. 0 is the camera's minimum distance,
    // 1 its maximum.
    [Authored]
    internal float _textFadeInDistanceRatio = 0.5f;

    /// <summary>
    /// Lies above the fade-in value on purpose: between the two the texts keep their state, so a
    /// camera resting near one threshold doesn't make them flicker. At 0.51, shown texts stay shown
    /// and hidden ones stay hidden.
    /// </summary>
    [Authored]
    internal float _textFadeOutDistanceRatio = 0.52f;

    /// <summary>In seconds.</summary>
    [Authored]
    internal float _textFadeTime = 0.5f;

    /// <summary>
    /// If false, a fade-in changes only the alpha of the text groups and leaves it to others to
    /// activate their objects.
    /// </summary>
    [Authored]
    internal bool _textFadeActiveAtFadeIn = true;

    /// <summary>
    /// Order sorts this list in place, so after a sort it runs from the farthest icon to the
    /// nearest.
    /// </summary>
    private readonly List<UIDaridIcon> _currentIcons = [];
    /// <summary>
    /// Holds the sort distances, which are measured from the point chosen by _ordererReference and
    /// thus not necessarily from the camera.
    /// </summary>
    private readonly Dictionary<UIDaridIcon, float> _distanceBetweenDaridIconsAndCamera = [];
    private readonly InterpolationTimer _textFadeInterpolationTimer = new();
    /// <summary>
    /// Created once, so sorting in each frame doesn't allocate a new delegate.
    /// </summary>
    private readonly Comparison<UIDaridIcon> _farthestFirst;
    /// <summary>
    /// Slope of the line that gives the alpha between _opaqueMinDistance and
    /// _transparentMaxDistance. _offsetFade is the line's value at distance 0.
    /// </summary>
    private float _coeffFade;
    private float _offsetFade;
    private bool _orderIconsByDistanceNextFrame;
    /// <summary>
    /// The state last chosen for the texts. It starts as true, so a camera that begins far away
    /// causes a fade-out in the first update.
    /// </summary>
    private bool _textFadeIsClose = true;
    private Listeners<Action<bool>> _textFadeChangeEvent;

    /// <summary>
    /// The operands are swapped to sort in descending order: for 10 and 30 metres, comparing 30
    /// with 10 gives a positive number, which puts the nearer icon after the farther one.
    /// </summary>
    public UIDaridIconOrderer() =>
        _farthestFirst = (first, second) =>
            _distanceBetweenDaridIconsAndCamera[second].CompareTo(_distanceBetweenDaridIconsAndCamera[first]);

    /// <summary>Raised when the texts start to fade. The argument is true for fading in.</summary>
    public event Action<bool> TextFadeChange
    {
        add => _textFadeChangeEvent.Add(value);
        remove => _textFadeChangeEvent.Remove(value);
    }

    public UIDaridIconMenu? DaridIconMenu
    {
        get => _daridIconMenu;
        // OnEnable subscribes to the menu that is set at that moment, and OnDisable unsubscribes
        // from the one set then. A new menu therefore belongs here while the component is
        // disabled.
        set => _daridIconMenu = value;
    }

    public OrderByDistanceFrequency OrderIconsByDistance
    {
        get => _orderIconsByDistance;
        set => _orderIconsByDistance = value;
    }

    public bool ScaleIconsByDistance
    {
        get => _scaleIconsByDistance;
        set => _scaleIconsByDistance = value;
    }

    public float MaxScaleMinDistance
    {
        get => _maxScaleMinDistance;
        set => _maxScaleMinDistance = value;
    }

    public float MinScaleMaxDistance
    {
        get => _minScaleMaxDistance;
        set => _minScaleMaxDistance = value;
    }

    public float MinimumScale
    {
        get => _minimumScale;
        set => _minimumScale = value;
    }

    public bool ContinuousFadeIconsByDistance
    {
        get => _continuousFadeIconsByDistance;
        set => _continuousFadeIconsByDistance = value;
    }

    public float OpaqueMinDistance
    {
        get => _opaqueMinDistance;
        set => _opaqueMinDistance = value;
    }

    public float TransparentMaxDistance
    {
        get => _transparentMaxDistance;
        set => _transparentMaxDistance = value;
    }

    public float MinimumAlpha
    {
        get => _minimumAlpha;
        set => _minimumAlpha = value;
    }

    public bool FadeIconsByAngle
    {
        get => _fadeIconsByAngle;
        set => _fadeIconsByAngle = value;
    }

    public float FadeOutStartingAngle
    {
        get => _fadeOutStartingAngle;
        set => _fadeOutStartingAngle = value;
    }

    public float FadeOutEndingAngle
    {
        get => _fadeOutEndingAngle;
        set => _fadeOutEndingAngle = value;
    }

    public float MinimumAngularAlpha
    {
        get => _minimumAngularAlpha;
        set => _minimumAngularAlpha = value;
    }

    public AngularPivotType AngularPivot
    {
        get => _angularPivot;
        set => _angularPivot = value;
    }

    public string AngularTransformName
    {
        get => _angularTransformName;
        set => _angularTransformName = value;
    }

    public OrdererReferenceType OrdererReference
    {
        get => _ordererReference;
        set => _ordererReference = value;
    }

    public Vector3 ReferenceFixedPosition
    {
        get => _referenceFixedPosition;
        set => _referenceFixedPosition = value;
    }

    public Transform? ReferenceTransform
    {
        get => _referenceTransform;
        set => _referenceTransform = value;
    }

    public bool TextFade
    {
        get => _textFade;
        set => _textFade = value;
    }

    public float TextFadeInDistanceRatio
    {
        get => _textFadeInDistanceRatio;
        set => _textFadeInDistanceRatio = value;
    }

    public float TextFadeOutDistanceRatio
    {
        get => _textFadeOutDistanceRatio;
        set => _textFadeOutDistanceRatio = value;
    }

    public float TextFadeTime
    {
        get => _textFadeTime;
        set => _textFadeTime = value;
    }

    public bool TextFadeActiveAtFadeIn
    {
        get => _textFadeActiveAtFadeIn;
        set => _textFadeActiveAtFadeIn = value;
    }

    private UIDaridIconMenu? Menu => _daridIconMenu.Alive;

    public bool IsTextFading() => _textFadeInterpolationTimer.IsActive();

    public bool IsFadeOut() => _textFadeInterpolationTimer.IsFadingOut();

    /// <summary>Computes an icon's opacity for a camera position.</summary>
    internal float ComputeAlpha(UIDaridIcon icon, Vector3 camera, Vector3 place, float distance)
    {
        // The first two cases cut the line off at both ends, so the alpha stays between
        // _minimumAlpha and 1. Without them, the line would rise above 1 for near icons.
        float alpha =
            !_continuousFadeIconsByDistance || distance < _opaqueMinDistance ? 1f
            : distance > _transparentMaxDistance ? _minimumAlpha
            : _coeffFade * distance + _offsetFade;
        // Without a pivot the distance alone decides the opacity.
        if (!_fadeIconsByAngle || _angularPivot != AngularPivotType.IconParentTransform || FindPivot(icon) is not { } pivot)
            return alpha;
        // The angle at the pivot between the directions to the camera and to the icon. It is 0 if
        // the icon is on the camera's side and 180 if it is exactly behind the pivot.
        float angle = Vector3.Angle(camera - pivot.Position, place - pivot.Position);
        // The two fades multiply. With the defaults, 120 degrees is halfway from 90 to 150 and
        // gives the factor 0.5, so an icon with a distance alpha of 0.5 ends at 0.25.
        return alpha * Maths.Lerp(1f, _minimumAngularAlpha, Maths.InverseLerp(_fadeOutStartingAngle, _fadeOutEndingAngle, angle));
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        // Puts a line through alpha 1 at the opaque distance and _minimumAlpha at the transparent
        // one. With the defaults the slope is -1 / 38.9 and the offset about 1.208, so 27.55
        // metres gives 0.5. The line is computed only here, so new distances or a new minimum have
        // to be set before enabling.
        _coeffFade = (_minimumAlpha - 1f) / (_transparentMaxDistance - _opaqueMinDistance);
        _offsetFade = 1f - _opaqueMinDistance * _coeffFade;
        if (Menu is { } menu)
        {
            menu.IconAdded += OnIconAdded;
            menu.IconRemoved += OnIconRemoved;
            foreach (UIDaridIcon icon in menu.CurrentIcons)
                OnIconAdded(icon);
        }
        // Only requests the sort, because the distances it needs are recorded in OnLateFrame.
        if (_orderIconsByDistance == OrderByDistanceFrequency.Once)
            _orderIconsByDistanceNextFrame = true;
    }

    protected override void OnLateFrame()
    {
        bool orders = _orderIconsByDistance == OrderByDistanceFrequency.EachFrame || _orderIconsByDistanceNextFrame;
        bool isLookChanging = _scaleIconsByDistance || _continuousFadeIconsByDistance || _fadeIconsByAngle;
        if ((orders || isLookChanging) && Menu?.WorldCamera is { } camera)
        {
            Vector3 eye = camera.Transform.Position;
            foreach (UIDaridIcon icon in _currentIcons)
                Show(icon, eye, orders);
        }
        // Has to follow the loop above, which records the distances that the sort reads.
        if (orders)
            Order();
        if (_textFade)
            UpdateTextFade();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // OnEnable collects the icons again from the menu's CurrentIcons.
        _currentIcons.Clear();
        if (Menu is { } menu)
        {
            menu.IconAdded -= OnIconAdded;
            menu.IconRemoved -= OnIconRemoved;
        }
        _distanceBetweenDaridIconsAndCamera.Clear();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        // Loops over a copy, because OnIconRemoved changes _currentIcons and a change during the
        // loop would throw.
        foreach (UIDaridIcon icon in _currentIcons.ToArray())
            if (icon != null)
                Destroy(icon.SceneObject);
        _currentIcons.Clear();
        _textFadeChangeEvent = default;
    }

    private void Show(UIDaridIcon icon, Vector3 eye, bool orders)
    {
        Vector3 place = icon.GetFollowed3DPosition();
        float distance = Vector3.Distance(eye, place);
        if (orders)
        {
            // The chosen reference affects only the order. Scale and opacity below go by the
            // distance from the camera.
            _distanceBetweenDaridIconsAndCamera[icon] = _ordererReference switch
            {
                OrdererReferenceType.Camera => distance,
                OrdererReferenceType.Fixed => Vector3.Distance(_referenceFixedPosition, place),
                _ => Vector3.Distance(_referenceTransform != null ? _referenceTransform.Position : Vector3.Zero, place),
            };
        }
        // Comes after the distance is recorded, because the sort needs an entry for hidden icons
        // too. Their look is brought up to date in the first pass after they reappear.
        if (!icon.SceneObject.ActiveInHierarchy)
            return;
        if (_scaleIconsByDistance)
        {
            float scale = Maths.Lerp(1f, _minimumScale, Maths.InverseLerp(_maxScaleMinDistance, _minScaleMaxDistance, distance));
            // Comparing X is enough, as the scale is set equally on the three axes. An unchanged
            // scale is not written again.
            if (icon.Transform.LocalScale.X != scale)
                icon.Transform.LocalScale = new Vector3(scale, scale, scale);
        }
        if (!_continuousFadeIconsByDistance && !_fadeIconsByAngle)
            return;
        float alpha = ComputeAlpha(icon, eye, place, distance);
        SetAlpha(icon.Transform, alpha);
    }

    /// <summary>Sets the opacity of an icon's images. Avoids `GetComponentsInChildren`, which is too slow for each icon in every frame.</summary>
    private static void SetAlpha(Transform root, float alpha)
    {
        // Replaces the image's alpha instead of multiplying it, so repeated calls in successive
        // frames don't add up.
        if (root.SceneObject.GetComponent<Image>() is { } image && image.Color.A != alpha)
            image.Color = image.Color with { A = alpha };
        // Goes down the whole hierarchy but skips an inactive child with everything below it. Such
        // images get their alpha in the first pass after they are activated.
        for (int i = 0; i < root.ChildCount; i++)
            if (root.GetChild(i) is { SceneObject.ActiveSelf: true } child)
                SetAlpha(child, alpha);
    }

    private void Order()
    {
        _orderIconsByDistanceNextFrame = false;
        // The comparison looks up both icons in the dictionary and would throw for one without an
        // entry. Entries are missing, for example, when there was no camera to measure from.
        if (_distanceBetweenDaridIconsAndCamera.Count < _currentIcons.Count)
            return;
        _currentIcons.Sort(_farthestFirst);
        for (int i = 0; i < _currentIcons.Count; i++)
        {
            UIDaridIcon icon = _currentIcons[i];
            // When sorting in each frame, a hidden icon can wait until it is shown. With Once,
            // hidden icons are moved too, since their reappearing doesn't request another sort.
            bool canMove = _orderIconsByDistance == OrderByDistanceFrequency.Once || icon.SceneObject.ActiveInHierarchy;
            // Later siblings are drawn over earlier ones, so the farthest icon gets index 0 and
            // the nearest the last.
            if (canMove && icon.Transform.SiblingIndex != i)
                icon.Transform.SiblingIndex = i;
        }
        // Keeps old distances from passing the count check in a later sort.
        _distanceBetweenDaridIconsAndCamera.Clear();
    }

    private void UpdateTextFade()
    {
        // Without a menu the ratio is 0, the same as for a camera at its minimum distance.
        float ratio = Menu?.GetCameraDistanceRatio() ?? 0f;
        bool mustFade = _textFadeIsClose ? ratio > _textFadeOutDistanceRatio : ratio <= _textFadeInDistanceRatio;
        if (mustFade)
            StartTextFade(!_textFadeIsClose);
        if (!_textFadeInterpolationTimer.IsActive())
            return;
        _textFadeInterpolationTimer.Update();
        foreach (UIDaridIcon icon in _currentIcons)
            if (icon.TextFadeGroup is { } group)
                group.Alpha = _textFadeInterpolationTimer.GetValue();
    }

    private void StartTextFade(bool fadeIn)
    {
        // Changing the state first makes the condition in UpdateTextFade false, so the fade isn't
        // started anew in each frame.
        _textFadeIsClose = fadeIn;
        _textFadeInterpolationTimer.Start(_textFadeTime, fadeIn);
        foreach (UIDaridIcon icon in _currentIcons)
        {
            // The object has to be active for its text to be seen during the fade. Fading out
            // doesn't deactivate it here.
            if (fadeIn && _textFadeActiveAtFadeIn)
                icon.TextFadeGroup?.SceneObject.SetActive(true);
            icon.NotifyTextFade(fadeIn);
        }
        _textFadeChangeEvent.Alive?.Invoke(fadeIn);
    }

    private Transform? FindPivot(UIDaridIcon icon)
    {
        Transform? pivot = icon.FollowedTransform;
        if (_angularTransformName.Length == 0)
            return pivot;
        // Starts at the parent, so the followed transform itself is not compared. The nearest
        // ancestor whose name contains the text wins, with case respected: "Pin" matches
        // "MapPinRoot" but not "pins". If none matches, the loop ends with null and the fade by
        // angle is left out.
        do pivot = pivot?.Parent;
        while (pivot is not null && !pivot.Name.Contains(_angularTransformName, StringComparison.Ordinal));
        return pivot;
    }

    private void OnIconAdded(UIDaridIcon icon)
    {
        // The menu can also report icons that sit elsewhere in the hierarchy, and those are left
        // alone. The second check keeps an icon from being listed twice, which would upset the
        // count check in Order.
        if (!icon.Transform.IsChildOf(Transform) || _currentIcons.Contains(icon))
            return;
        _currentIcons.Add(icon);
        if (_orderIconsByDistance == OrderByDistanceFrequency.Once)
            _orderIconsByDistanceNextFrame = true;
    }

    private void OnIconRemoved(UIDaridIcon icon)
    {
        // The icon has to leave both collections, because Order compares their sizes to tell
        // whether each icon has a distance.
        _currentIcons.Remove(icon);
        _distanceBetweenDaridIconsAndCamera.Remove(icon);
    }
}
