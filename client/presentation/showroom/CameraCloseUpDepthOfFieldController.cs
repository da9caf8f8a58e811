using DeduzazovudIrad;
using Zorvik.Common;
using Zorvik.Graphics;
using Zorvik.Rendering;

namespace Graphics;

/// <summary>Focuses a close-up camera on the object that it orbits. The depth of field is smaller at close range.</summary>
public sealed class CameraCloseUpDepthOfFieldController : LegacyGraphicsComponent
{
    // The focus distances are in metres, the apertures are f-numbers.
    [Authored]
    internal float _minFocusDistance = 0.5f;

    [Authored]
    internal float _maxFocusDistance = 3f;

    [Authored]
    internal float _minAperture = 1.8f;

    [Authored]
    internal float _maxAperture = 5f;

    // The range of the focal length in millimetres.
    [Authored]
    internal float _minFocalLength = 12f;

    [Authored]
    internal float _maxFocalLength = 60f;

    private CameraCloseUp? _cameraCloseUp;
    private ZorvikCamera? _camera;
    private DepthOfFieldPostProcess? _depthOfField;
    private bool _initialized;

    public float MinFocusDistance
    {
        get => _minFocusDistance;
        set => _minFocusDistance = value;
    }

    public float MaxFocusDistance
    {
        get => _maxFocusDistance;
        set => _maxFocusDistance = value;
    }

    public float MinAperture
    {
        get => _minAperture;
        set => _minAperture = value;
    }

    public float MaxAperture
    {
        get => _maxAperture;
        set => _maxAperture = value;
    }

    public float MinFocalLength
    {
        get => _minFocalLength;
        set => _minFocalLength = value;
    }

    public float MaxFocalLength
    {
        get => _maxFocalLength;
        set => _maxFocalLength = value;
    }

    protected override void OnEnable()
    {
        if (MatchParadigm())
        {
            _cameraCloseUp = GetComponent<CameraCloseUp>();
            _camera = GetComponent<ZorvikCamera>();
        }
        else
            DisableGraphicsComponent(this);
    }

    protected override void OnFrame()
    {
        // The effects are recreated when the level's lighting changes.
        bool isDestroyed = _depthOfField is not null && _depthOfField == null;
        if ((!_initialized || isDestroyed) && _camera != null)
        {
            _depthOfField = _camera.GetInstancePostEffect<DepthOfFieldPostProcess>();
            _initialized = true;
        }
        if (_cameraCloseUp == null || _depthOfField == null || !_depthOfField.Enabled)
            return;
        // `CurrentDistance` is measured from the car's centre. The focus needs the distance to the car's surface.
        float distance = _cameraCloseUp.CurrentDistance - (_cameraCloseUp.CurrentMinDistance - _cameraCloseUp.MinDistance);
        float share = LerpInterval.Lerp(distance, _minFocusDistance, _maxFocusDistance, 0f, 1f);
        _depthOfField.FocalLength = Maths.Lerp(_minFocalLength, _maxFocalLength, share);
        _depthOfField.Aperture = Maths.Lerp(_minAperture, _maxAperture, share);
        _depthOfField.FocusDistance = Maths.Clamp(distance, _minFocusDistance, _maxFocusDistance);
    }

    protected override void OnDisable()
    {
        _cameraCloseUp = null;
        _camera = null;
        _depthOfField = null;
        _initialized = false;
    }
}
