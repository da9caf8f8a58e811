// With a mouse.
public sealed partial class OrbitalCamera
{
    /// <summary>
    /// Factor for zooming by drag, which is finer than zooming by wheel.
    /// </summary>
    private const float FineZoom = 0.125f, DegreesPerUnit = 0.02f;

    private void DesktopUpdate()
    {
        // Zoom steps grow with the distance: at distance 10 the same movement zooms ten times as
        // far as at distance 1.
        float time = Clock.FrameTime, zoom = time * zoomRate * MathF.Abs(_desiredDistance);
        Vector2 way = Mouse.MoveAxes;
        bool isTurning = Mouse.IsHeld(Mouse.Left) && Keyboard.IsHeld(Key.LeftAlt);
        // Must be tested before plain turning, because `isTurning` is true in both cases.
        if (isTurning && Keyboard.IsHeld(Key.LeftControl)) _desiredDistance -= way.Y * zoom * FineZoom;
        else if (isTurning) Turn(way, time);
        else if (Mouse.IsHeld(Mouse.Middle))
        {
            _target!.Position += _target.Rotation * (Transform.Right * (-way.X * panSpeed));
            _target.Position -= Transform.Up * (way.Y * panSpeed);
        }

        // Clamped after the drag above, so this limits both ways of zooming.
        _desiredDistance = Maths.Clamp(_desiredDistance - Mouse.WheelAxis * time * zoomRate * MathF.Abs(_desiredDistance), minDistance, maxDistance);
        _currentDistance = Maths.Lerp(_currentDistance, _desiredDistance, time * zoomDampening);
        Transform.Position = _target!.Position - (_rotation * (Vector3.Forward * _currentDistance) + targetOffset);
    }

    private void Turn(Vector2 way, float time)
    {
        _xDeg += way.X * xSpeed * DegreesPerUnit;
        _yDeg = ClampAngle(_yDeg - way.Y * ySpeed * DegreesPerUnit, yMinLimit, yMaxLimit);
        // Changes only while turning, so the easing stops when the button is released.
        _rotation = Quaternion.Lerp(Transform.Rotation, Quaternion.Euler(_yDeg, _xDeg, 0f), time * zoomDampening);
        Transform.Rotation = _rotation;
    }
}
