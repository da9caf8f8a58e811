namespace Zorvik.Visual;

/// <summary>Lets a person look around: the right mouse button rotates, the wheel zooms.</summary>
internal sealed class Orbit : Component
{
    private const int RightButton = 1;
    private const float DegreesPerPixel = 0.3f;

    public Vector3 Target { get; set; }

    protected override void OnFrame()
    {
        float nearer = Mouse.Scroll.Y;
        bool turns = Mouse.IsHeld(RightButton) && Mouse.Delta != Vector2.Zero;
        if (!turns && nearer == 0f)
            return;
        Vector3 angles = Transform.EulerAngles;
        if (turns)
        {
            float pitch = Maths.Clamp(Maths.DeltaAngle(0f, angles.X) - Mouse.Delta.Y * DegreesPerPixel, -85f, 85f);
            angles = new Vector3(pitch, angles.Y + Mouse.Delta.X * DegreesPerPixel, 0f);
        }
        float distance = Vector3.Distance(Transform.Position, Target) * MathF.Pow(0.9f, nearer);
        Transform.EulerAngles = angles;
        Transform.Position = Target - Transform.Forward * distance;
    }
}
