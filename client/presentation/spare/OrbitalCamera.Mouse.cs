// Controls the camera with a mouse.
public sealed partial class OrbitalCamera
{
    private const float FineZoom = 0.125f;
    private const float DegreesPerUnit = 0.02f;

    private void DesktopUpdate()
    {
        float time = Clock.FrameTime;
        // Grows with the distance, so a far camera zooms in bigger steps. At 5 m, a rate of 40 and
        // a frame of 0.02 s this is 4, and a drag of 0.5 then changes the distance by 4 * 0.5 *
        // 0.125 = 0.25 m.
        float zoom = time * zoomRate * MathF.Abs(desiredDistance);
        Vector2 way = Mouse.MoveAxes;
        bool isTurning = Mouse.IsHeld(Mouse.Left) && Keyboard.IsHeld(Key.LeftAlt);
        if (isTurning && Keyboard.IsHeld(Key.LeftControl))
            desiredDistance -= way.Y * zoom * FineZoom;
        else if (isTurning)
            Turn(way, time);
        else if (Mouse.IsHeld(Mouse.Middle))
        {
            _target!.Position += _target.Rotation * (Transform.Right * (-way.X * panSpeed));
            _target.Position -= Transform.Up * (way.Y * panSpeed);
        }

        // Comes after the drag, so that one clamp limits both ways of zooming.
        desiredDistance = Maths.Clamp(
            desiredDistance - Mouse.WheelAxis * time * zoomRate * MathF.Abs(desiredDistance),
            minDistance,
            maxDistance
        );
        currentDistance = Maths.Lerp(currentDistance, desiredDistance, time * zoomDampening);
        Transform.Position = _target!.Position - (_rotation * (Vector3.Forward * currentDistance) + targetOffset);
    }

    private void Turn(Vector2 way, float time)
    {
        xDeg += way.X * xSpeed * DegreesPerUnit;
        yDeg = ClampAngle(yDeg - way.Y * ySpeed * DegreesPerUnit, yMinLimit, yMaxLimit);
        // Covers only part of the way in each frame. Since _rotation changes only here, the turn
        // stops where it is when the drag ends.
        _rotation = Quaternion.Lerp(Transform.Rotation, Quaternion.Euler(yDeg, xDeg, 0f), time * zoomDampening);
        Transform.Rotation = _rotation;
    }
}
