namespace Zorvik.Vehicle;

/// <summary>The icon on the handle of a door or bonnet. An arrow shows the direction in which to pull.</summary>
public sealed class PartOpenerIcon : Component
{
    [Authored]
    internal bool _fade = true;

    [Authored]
    internal bool _alwaysFacingCamera;

    // The icon fades out between these angles, in degrees. They are measured between the line of sight and the direction into the car.
    [Authored]
    internal float _startFadeAngle = 25f;

    [Authored]
    internal float _endFadeAngle = 45f;

    [Authored]
    internal float _fadeDuration = 0.5f;

    [Authored]
    internal Image _iconLarge = null!;

    [Authored]
    internal Image _iconSmall = null!;

    [Authored]
    internal Image _leftArrow = null!;

    [Authored]
    internal Image _rightArrow = null!;

    [Authored]
    internal Image _topArrow = null!;

    [Authored]
    internal Image _bottomArrow = null!;

    private PartOpener? _opener;

    /// <summary>Direction into the car, in the local space of the handle. Stored because the icon may turn to the camera later.</summary>
    private Vector3? _inwards;
    private float _globalAlpha;
    private float _arrowAlpha;
    private bool _isShown;

    public bool Fade
    {
        get => _fade;
        set => _fade = value;
    }

    public bool AlwaysFacingCamera
    {
        get => _alwaysFacingCamera;
        set => _alwaysFacingCamera = value;
    }

    public PartOpener.OpenablePart Part => _opener != null ? _opener.Part : PartOpener.OpenablePart._count;
    public float Alpha => _iconLarge.Color.A;

    public void SetPartOpener(PartOpener? opener)
    {
        if (_opener != null)
            _opener.ShowHelpersEvent -= OnShowHelpers;
        _opener = opener;
        if (opener != null)
            opener.ShowHelpersEvent += OnShowHelpers;
    }

    public void FadeIn() => _isShown = true;

    public void FadeOut() => _isShown = false;

    protected override void OnLateFrame()
    {
        if (CameraManager.MainFrameCurrentCamera is not { } eye || _opener == null)
            return;
        _inwards ??= Transform.Parent!.InverseTransformDirection(Transform.Forward);
        _globalAlpha = Maths.MoveTowards(_globalAlpha, _isShown ? 1f : 0f, Clock.FrameTime / _fadeDuration);
        if (_alwaysFacingCamera)
            Transform.Rotation = Quaternion.LookRotation(-eye.Transform.Forward);
        float alpha = _opener.Interactable ? _globalAlpha : 0f;
        if (_opener.Interactable && _fade)
            alpha *= GetAngleFactor(eye.Transform.Position);
        _iconLarge.Color = _iconLarge.Color.WithAlpha(alpha);
        _iconSmall.Color = _iconSmall.Color.WithAlpha(alpha);
        Image arrow = ChooseArrow(eye.Transform.Position);
        ReadOnlySpan<Image> arrows = [_leftArrow, _rightArrow, _topArrow, _bottomArrow];
        foreach (Image each in arrows)
            each.Color = each.Color.WithAlpha(ReferenceEquals(each, arrow) ? _arrowAlpha * alpha : 0f);
    }

    protected override void OnDestroy() => SetPartOpener(null);

    private void OnShowHelpers(bool show) => _arrowAlpha = show ? 1f : 0f;

    /// <summary>
    /// Returns the arrow to show. If the camera is in front of the handle, this is the left arrow for a door and the top arrow for the bonnet.
    /// Otherwise, it is the right or the bottom arrow.
    /// </summary>
    private Image ChooseArrow(Vector3 eye)
    {
        bool isBehind = Vector3.Dot(eye - Transform.Position, _opener!.Transform.TransformDirection(_opener.HandlePullDirection)) < 0f;
        if (Part == PartOpener.OpenablePart.EngineHood)
            return isBehind ? _bottomArrow : _topArrow;
        return isBehind ? _rightArrow : _leftArrow;
    }

    private float GetAngleFactor(Vector3 eye)
    {
        Vector3 sight = Transform.Position - eye;
        Vector3 inwards = Transform.Parent!.TransformDirection(_inwards!.Value);
        if (Vector3.Dot(sight, inwards) < 0f)
            return 0f;
        return Maths.Clamp01(1f - (Vector3.Angle(sight, inwards) - _startFadeAngle) / (_endFadeAngle - _startFadeAngle));
    }
}
