using Zorvik.TrackNetwork;

namespace Zorvik.TrackCommon;

/// <summary>A point of a spline. Both tangents lie along its forward axis. Angles are in radians, positive to the left and upwards.</summary>
[Storable]
public sealed partial class SplineVertex
{
    private static readonly DateTime _firstDay = new(2010, 1, 1);

    [Authored]
    internal float _initialLocalForwardPosition;

    [Authored]
    internal Vector3 _localPosition;

    /// <summary>The pitch and yaw relative to the previous vertex.</summary>
    [Authored]
    internal Vector3 _localEulerAngles;

    [Authored]
    internal Vector3 _localYawAxis = Vector3.Up;

    [Authored]
    internal Matrix4x4 _localToWorld = Matrix4x4.Identity;

    /// <summary>The pitch and yaw in world space, and the road's bank angle. The bank angle doesn't rotate the transform.</summary>
    [Authored]
    internal Vector3 _eulerAngles;

    /// <summary>The length of the backward tangent, as a negative number.</summary>
    [Authored]
    internal float _tangentOutLength = -1f;

    [Authored]
    internal float _tangentInLength = 1f;

    [Authored]
    internal Vector3 _smoothTangentOut;

    [Authored]
    internal Vector3 _smoothTangentIn;

    [Authored]
    internal float _leftWidth;

    [Authored]
    internal float _rightWidth;

    [Authored]
    internal float _widthRatio = 1f;

    [Authored]
    internal float _sideWidth;

    [Authored]
    internal float _leftSideWidthRatio = 1f;

    [Authored]
    internal float _rightSideWidthRatio = 1f;

    [Authored]
    internal int _editTime;

    /// <summary>The width of the whole road. Only older files contain it.</summary>
    [Authored]
    internal float _width;

    private Spline? _spline;
    private int _index;
    private int _unsavedEditTime;
    private bool _yawAngleUpdated;
    private bool _pitchAngleUpdated;

    public Vector3 Right => _localToWorld.GetRight();
    public Vector3 Up => _localToWorld.GetUp();
    public Vector3 Forward => _localToWorld.GetForward();
    public Quaternion Rotation => _localToWorld.GetRotation();
    public Matrix4x4 LocalToWorld
    {
        get => _localToWorld;
        init => _localToWorld = value;
    }

    /// <summary>The position of the vertex. Setting it doesn't move the following vertices.</summary>
    public Vector3 Position
    {
        get => _localToWorld.Position;
        set => SetPosition(value, isNextVertexFixed: true);
    }

    public Vector3 TangentIn
    {
        get => Forward * _tangentInLength;
        set => SetTangentIn(value, isNextVertexFixed: true);
    }

    /// <summary>The tangent towards the previous vertex.</summary>
    public Vector3 TangentOut
    {
        get => Forward * _tangentOutLength;
        set => SetTangentOut(value, isNextVertexFixed: true);
    }

    public float TangentInLength
    {
        get => _tangentInLength;
        set => Change(ref _tangentInLength, MathF.Max(0f, value));
    }

    public float TangentOutLength
    {
        get => _tangentOutLength;
        set => Change(ref _tangentOutLength, MathF.Min(value, 0f));
    }

    /// <summary>The control points of the smoothed curve after and before this vertex.</summary>
    public Vector3 SmoothTangentIn
    {
        get => _smoothTangentIn;
        set => _smoothTangentIn = value;
    }

    public Vector3 SmoothTangentOut
    {
        get => _smoothTangentOut;
        set => _smoothTangentOut = value;
    }

    /// <summary>The distance from the previous vertex along the curve, in metres.</summary>
    public float InitialLocalForwardPosition
    {
        get => _initialLocalForwardPosition;
        set => Change(ref _initialLocalForwardPosition, MathF.Max(0f, value));
    }

    public Vector3 LocalEulerAngles
    {
        get => _localEulerAngles;
        set => Change(ref _localEulerAngles, value);
    }

    public float LocalYawAngle
    {
        get => _localEulerAngles.Y;
        set => Change(ref _localEulerAngles.Y, value);
    }

    public float LocalPitchAngle
    {
        get => _localEulerAngles.X;
        set => Change(ref _localEulerAngles.X, value);
    }

    public float RollAngle
    {
        get => _eulerAngles.Z;
        set => Change(ref _eulerAngles.Z, value);
    }

    /// <summary>The yaw in world space. It is applied with the next update.</summary>
    public float YawAngle
    {
        get => _eulerAngles.Y;
        set
        {
            _yawAngleUpdated = true;
            Change(ref _eulerAngles.Y, value);
        }
    }

    public float PitchAngle
    {
        get => _eulerAngles.X;
        set
        {
            _pitchAngleUpdated = true;
            Change(ref _eulerAngles.X, value);
        }
    }

    // All widths are in metres. Road widths are measured from the middle of the road, side widths from its edge. Absolute widths include the ratio.

    public float LeftWidth
    {
        get => _leftWidth;
        set => ChangeTo(ref _leftWidth, value);
    }

    public float RightWidth
    {
        get => _rightWidth;
        set => ChangeTo(ref _rightWidth, value);
    }

    public float WidthRatio
    {
        get => _widthRatio;
        set => ChangeTo(ref _widthRatio, value);
    }

    public float LeftAbsoluteWidth
    {
        get => _leftWidth * _widthRatio;
        set => WidthRatio = value / _leftWidth;
    }

    public float RightAbsoluteWidth
    {
        get => _rightWidth * _widthRatio;
        set => WidthRatio = value / _rightWidth;
    }

    public float SideWidth
    {
        get => _sideWidth;
        set => ChangeTo(ref _sideWidth, value);
    }

    public float LeftSideWidthRatio
    {
        get => _leftSideWidthRatio;
        set => ChangeTo(ref _leftSideWidthRatio, value);
    }

    public float RightSideWidthRatio
    {
        get => _rightSideWidthRatio;
        set => ChangeTo(ref _rightSideWidthRatio, value);
    }

    public float AbsoluteLeftSideWidth
    {
        get => _sideWidth * _leftSideWidthRatio;
        set => _leftSideWidthRatio = value / _sideWidth;
    }

    public float AbsoluteRightSideWidth
    {
        get => _sideWidth * _rightSideWidthRatio;
        set => _rightSideWidthRatio = value / _sideWidth;
    }

    public float Width
    {
        get => _width;
        set => _width = value;
    }

    /// <summary>Whether the last change has been processed.</summary>
    public bool IsValid => _editTime == _unsavedEditTime;
    public bool IsInvalid => !IsValid;
    public int EditTime => _editTime;
    public bool Selected { get; set; }

    public SplineVertex Previous => _spline!.GetPreviousVertex(_index);
    public SplineVertex Next => _spline!.GetNextVertex(_index);

    private Matrix4x4 PreviousFrame => _spline is not null && _index > 0 ? Previous._localToWorld : Matrix4x4.Identity;

    internal void _SetSpline(Spline spline) => _spline = spline;

    internal void _SetIndex(int index) => _index = index;

    /// <summary>Copies another vertex, except for its side width ratios and smooth tangents.</summary>
    public void Set(SplineVertex vertex)
    {
        _initialLocalForwardPosition = vertex._initialLocalForwardPosition;
        _localPosition = vertex._localPosition;
        _localEulerAngles = vertex._localEulerAngles;
        _localYawAxis = vertex._localYawAxis;
        _localToWorld = vertex._localToWorld;
        _eulerAngles = vertex._eulerAngles;
        _yawAngleUpdated = false;
        _pitchAngleUpdated = false;
        _tangentOutLength = vertex._tangentOutLength;
        _tangentInLength = vertex._tangentInLength;
        _width = vertex._width;
        _leftWidth = vertex._leftWidth;
        _rightWidth = vertex._rightWidth;
        _widthRatio = vertex._widthRatio;
        _sideWidth = vertex._sideWidth;
        SetInvalid();
        Versionning();
    }

    /// <summary>Converts data from older versions, which have only one width.</summary>
    public void Versionning()
    {
        if (_leftWidth != 0f || _rightWidth != 0f)
            return;
        LeftWidth = RightWidth = _width / 2f;
    }

    public void SetInvalid()
    {
        _unsavedEditTime = 0;
        _editTime = 1;
        if (TrackTools.EditorMode)
            _spline?.OnEdited();
    }

    public void SetValid() => _editTime = _unsavedEditTime = unchecked((int)(DateTime.Now - _firstDay).Ticks);

    private void Change<T>(ref T field, T value)
    {
        field = value;
        SetInvalid();
    }

    private void ChangeTo(ref float field, float value)
    {
        if (field != value)
            Change(ref field, value);
    }
}
