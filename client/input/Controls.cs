using Zorvik.Defines;

namespace Zorvik.Inputs;

/// <summary>Turns drags, pinches and the mouse wheel into two angles and a distance, which run on a little when the finger is lifted.</summary>
public sealed class Controls(float init_distance = 0f)
{
    /// <summary>On a phone, sideways turns run on five times as long.</summary>
    private const float SidewaysTouchInertia = 5f;

    private float m_pinchRatio = 0.001f, m_minPinchDistance;
    private Vector2 _slowest = new(-8f, -5f), _fastest = new(8f, 5f);
    private float m_minDistance = 2.8f, m_maxDistance = 5f, m_distance = init_distance;
    private (float Min, float Max)? _xLimits, _yLimits;
    private int m_speed = 20;

    // In degrees, and degrees a frame.
    private float m_rotationXAxis, m_rotationYAxis, m_velocityX, m_velocityY;

    /// <summary>The angle sideways, then the one up and down.</summary>
    public Vector2 GetRotation() => new(m_rotationXAxis, m_rotationYAxis);
    public void SetRotation(Vector3 angles) => (m_rotationXAxis, m_rotationYAxis) = (angles.X, angles.Y);
    public float GetDistance() => m_distance;
    public void SetMinMaxDistance(float distance_min, float distance_max) => (m_minDistance, m_maxDistance) = (distance_min, distance_max);
    public void SetSpeed(int speed) => m_speed = speed;

    /// <summary>How much closer one comes for each pixel of a pinch.</summary>
    public void SetPinchRatio(float ratio) => m_pinchRatio = ratio;

    /// <summary>Smaller pinches, in pixels a frame, are a trembling hand.</summary>
    public void SetPinchMinDistance(float distance) => m_minPinchDistance = distance;
    public void SetMinMaxVelocity(float minx, float maxx, float miny, float maxy) => (_slowest, _fastest) = (new(minx, miny), new(maxx, maxy));
    public void SetXRotationLimits(float minx, float maxx) => _xLimits = (minx, maxx);
    public void SetYRotationLimits(float miny, float maxy) => _yLimits = (miny, maxy);

    public void Update()
    {
        if (PlatformManager.Instance.CurrentPlatform == Platform.IOS) ReadTouches();
        else ReadMouse();
        m_rotationXAxis = Limit(m_rotationXAxis + m_velocityX, _xLimits);
        m_rotationYAxis = Limit(m_rotationYAxis - m_velocityY, _yLimits);
    }

    private void ReadTouches()
    {
        if (Touches.Count == 2)
        {
            Touch one = Touches.Get(0), other = Touches.Get(1);
            if (one.Phase != TouchPhase.Moved || other.Phase != TouchPhase.Moved) return;
            float pinch = (one.Position - other.Position).Length - (one.Position - one.Delta - other.Position + other.Delta).Length;
            if (MathF.Abs(pinch) > m_minPinchDistance) ComeCloser(pinch * m_pinchRatio);
        }
        else if (Touches.Count > 0 && Touches.Get(0) is { Phase: TouchPhase.Moved } finger)
        {
            Vector2 way = finger.Delta * (Clock.FrameTime * m_speed);
            m_velocityX = Maths.Clamp(way.X, _slowest.X, _fastest.X);
            m_velocityY = Maths.Clamp(way.Y, _slowest.Y, _fastest.Y);
        }
        else if (Touches.Count == 1 && Touches.Get(0).Phase == TouchPhase.Began) m_velocityX = m_velocityY = 0f;
        else SlowDown(SidewaysTouchInertia);
    }

    private void ReadMouse()
    {
        if (Mouse.IsHeld(Mouse.Left))
        {
            m_velocityX = Maths.Clamp(m_speed * Mouse.MoveAxes.X, _slowest.X, _fastest.X);
            m_velocityY = m_speed * Mouse.MoveAxes.Y;
        }
        else SlowDown(1f);
        ComeCloser(Mouse.WheelAxis);
    }

    private void ComeCloser(float share) => m_distance = Maths.Clamp(m_distance - m_distance * share, m_minDistance, m_maxDistance);

    private void SlowDown(float sidewaysInertia)
    {
        m_velocityX = Maths.Lerp(m_velocityX, 0f, MathF.Abs(Clock.FrameTime * m_velocityX) / sidewaysInertia);
        m_velocityY = Maths.Lerp(m_velocityY, 0f, MathF.Abs(Clock.FrameTime * m_velocityY));
    }

    private static float Limit(float angle, (float Min, float Max)? limits) => limits is { } set ? Maths.Clamp(angle, set.Min, set.Max) : angle;
}
