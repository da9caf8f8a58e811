/*
 * Turns the frame by the difference between the requested roll and the device's current roll, and
 * colours it once that difference is small.
 */
using Zorvik.Inputs;

namespace Zorvik.UI;

/// <summary>A frame that is upright when the player holds the device as before the pause.</summary>
public sealed class UISteeringPositionHelper : Component
{
    [Authored]
    internal Color _alignedColor = new(161f / 255f, 235f / 255f, 71f / 255f);

    [Authored]
    internal Image _frame = null!;

    // In degrees.
    [Authored]
    internal float _alignmentTolerance = 2f;

    [Authored]
    internal float _requestedRollAngle;

    public float RequestedRollAngle
    {
        get => _requestedRollAngle;
        set => _requestedRollAngle = value;
    }

    public void RotateFrameToInitialPosition() => Turn(_requestedRollAngle);

    protected override void OnFrame()
    {
        // A requested 10 degrees and a roll of 9 leave 1, which is below the default tolerance of
        // 2 and gives the aligned colour. Without a touch input manager the roll counts as 0.
        float difference = _requestedRollAngle - (TouchDeviceInputManager.HasInstance ? TouchDeviceInputManager.GetDeviceRoll() : 0f);
        Turn(difference);
        _frame.Color = MathF.Abs(difference) < _alignmentTolerance ? _alignedColor : Color.White;
    }

    private void Turn(float degrees) => Transform.LocalRotation = Quaternion.Euler(new Vector3(0f, 0f, degrees));
}
