/*
 * Turns touch or mouse input into two angles and a distance, which a caller reads back with
 * GetRotation and GetDistance. Update does the work once per frame: it picks the input source,
 * lets ReadTouches or ReadMouse set velocities and distance, then moves the angles by the
 * velocities and clamps them. When nothing drags, SlowDown lets the velocities die away, so the
 * rotation glides on after release. The setters for limits and speed only store values, which take
 * effect in later updates.
 */
namespace Zorvik.Inputs;

/// <summary>Converts drags, pinches and the mouse wheel to two angles and a distance.</summary>
public sealed class Controls(float init_distance = 0f)
{
    /// <summary>How many times longer the horizontal rotation continues after a touch than after a drag with the mouse.</summary>
    private const float SidewaysTouchInertia = 5f;

    // In seconds.
    private const float VelocityTime = 1f / 60f;
    /// <summary>
    /// Caps the time that a touch movement is spread over. Without the cap, the first movement
    /// after a finger rested for 2 s would be divided by 2 s and hardly turn anything.
    /// </summary>
    private const float MaxReportSeconds = 0.025f;

    private float m_pinchRatio = 0.001f;
    private float m_minPinchDistance;
    private float m_minVelocityX = -8f;
    private float m_maxVelocityX = 8f;
    private float m_minVelocityY = -5f;
    private float m_maxVelocityY = 5f;
    private float m_minDistance = 2.8f;
    private float m_maxDistance = 5f;
    private float m_distance = init_distance;
    private float m_yMinRotationLimit;
    private float m_yMaxRotationLimit;
    private float m_xMinRotationLimit;
    private float m_xMaxRotationLimit;
    private bool m_xRotationLimit;
    private bool m_yRotationLimit;
    private int m_speed = 20;
    private float _timeSinceMove;
    private bool _isFinger;

    // Angles in degrees, and their speeds in degrees per sixtieth of a second.
    private float m_rotationXAxis;
    private float m_rotationYAxis;
    private float m_velocityX;
    private float m_velocityY;

    /// <summary>Returns the horizontal angle, then the vertical one.</summary>
    public Vector2 GetRotation() => new(m_rotationXAxis, m_rotationYAxis);

    /// <summary>
    /// Ignores Z and keeps the velocities, so a rotation that is still gliding goes on from the new
    /// angles.
    /// </summary>
    public void SetRotation(Vector3 angles)
    {
        m_rotationXAxis = angles.X;
        m_rotationYAxis = angles.Y;
    }

    public float GetDistance() => m_distance;

    public void SetMinMaxDistance(float distance_min, float distance_max)
    {
        m_minDistance = distance_min;
        m_maxDistance = distance_max;
    }

    public void SetSpeed(int speed) => m_speed = speed;

    /// <summary>Sets the fraction by which the distance changes per pixel of a pinch.</summary>
    public void SetPinchRatio(float ratio) => m_pinchRatio = ratio;

    /// <summary>Sets the smallest pinch that counts, in pixels per frame. Trembling fingers stay below this.</summary>
    public void SetPinchMinDistance(float distance) => m_minPinchDistance = distance;

    public void SetMinMaxVelocity(float minx, float maxx, float miny, float maxy)
    {
        m_minVelocityX = minx;
        m_maxVelocityX = maxx;
        m_minVelocityY = miny;
        m_maxVelocityY = maxy;
    }

    public void SetXRotationLimits(float minx, float maxx)
    {
        m_xRotationLimit = true;
        m_xMinRotationLimit = minx;
        m_xMaxRotationLimit = maxx;
    }

    public void SetYRotationLimits(float miny, float maxy)
    {
        m_yRotationLimit = true;
        m_yMinRotationLimit = miny;
        m_yMaxRotationLimit = maxy;
    }

    public void Update()
    {
        // The choice is kept while no input is active, so a glide begun by a finger keeps its
        // touch inertia after the finger lifts.
        if (Touches.HasFinger)
            _isFinger = true;
        else if (Mouse.IsHeld(Mouse.Left) || Mouse.WheelAxis != 0f)
            _isFinger = false;
        if (_isFinger)
            ReadTouches();
        else
            ReadMouse();
        // Velocities count per sixtieth of a second. A frame of 1/30 s therefore gives 2, and the
        // rotation is equally fast at other frame rates.
        float frames = Clock.FrameTime / VelocityTime;
        m_rotationXAxis += m_velocityX * frames;
        m_rotationYAxis -= m_velocityY * frames;
        if (m_xRotationLimit)
            m_rotationXAxis = Maths.Clamp(m_rotationXAxis, m_xMinRotationLimit, m_xMaxRotationLimit);
        if (m_yRotationLimit)
            m_rotationYAxis = Maths.Clamp(m_rotationYAxis, m_yMinRotationLimit, m_yMaxRotationLimit);
    }

    private void ReadTouches()
    {
        _timeSinceMove += Clock.FrameTime;
        if (Touches.Count == 2)
        {
            Touch one = Touches.Get(0);
            Touch other = Touches.Get(1);
            if (one.Phase != TouchPhase.Moved || other.Phase != TouchPhase.Moved)
                return;
            float d = Vector2.Distance(one.Position, other.Position);
            // Position minus delta is where a finger was before this movement. Fingers now 300
            // pixels apart that were 200 apart give 100 * 0.001, so the distance shrinks by a
            // tenth.
            float dPrev = Vector2.Distance(one.Position - one.Delta, other.Position - other.Delta);
            if (MathF.Abs(d - dPrev) > m_minPinchDistance)
                ZoomIn((d - dPrev) * m_pinchRatio);
        }
        else if (Touches.Count > 0 && Touches.Get(0) is { Phase: TouchPhase.Moved } finger)
        {
            // Touch screens may report less often than once per frame. A movement can therefore cover several frames.
            float time = MathF.Max(MathF.Min(_timeSinceMove, MaxReportSeconds), Clock.FrameTime);
            // With 1/60 s per movement and speed 20 the factor is 1/3, so 12 pixels give a
            // velocity of 4. The lower bound avoids a division by zero.
            Vector2 way = finger.Delta * (m_speed * VelocityTime * VelocityTime / MathF.Max(time, 1e-4f));
            m_velocityX = Maths.Clamp(way.X, m_minVelocityX, m_maxVelocityX);
            m_velocityY = Maths.Clamp(way.Y, m_minVelocityY, m_maxVelocityY);
            _timeSinceMove = 0f;
        }
        else if (Touches.Count == 1 && Touches.Get(0).Phase == TouchPhase.Began)
        {
            m_velocityX = 0f;
            m_velocityY = 0f;
        }
        else
            SlowDown(SidewaysTouchInertia);
    }

    private void ReadMouse()
    {
        if (Mouse.IsHeld(Mouse.Left))
        {
            // Dividing by the frame time cancels the factor in Update: unless a clamp cuts it, a
            // movement turns the angle equally far at different frame rates.
            Vector2 way = Mouse.MoveAxes * (m_speed * VelocityTime / MathF.Max(Clock.FrameTime, 1e-4f));
            m_velocityX = Maths.Clamp(way.X, m_minVelocityX, m_maxVelocityX);
            m_velocityY = way.Y;
        }
        else
            SlowDown(1f);
        // Runs with a wheel value of 0 too, which pulls the distance into its limits. An initial
        // distance of 0 becomes 2.8 this way.
        ZoomIn(Mouse.WheelAxis);
    }

    private void ZoomIn(float share) => m_distance = Maths.Clamp(m_distance - m_distance * share, m_minDistance, m_maxDistance);

    private void SlowDown(float sidewaysInertia)
    {
        // The share removed grows with the speed, so fast rotations brake hard and slow ones fade
        // gently. In a frame of 1/60 s, a velocity of 6 loses a tenth with inertia 1, but a
        // fiftieth with inertia 5.
        m_velocityX = Maths.Lerp(m_velocityX, 0f, MathF.Abs(Clock.FrameTime * m_velocityX) / sidewaysInertia);
        m_velocityY = Maths.Lerp(m_velocityY, 0f, MathF.Abs(Clock.FrameTime * m_velocityY));
    }
}
