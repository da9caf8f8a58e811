/*
 * Each frame, UpdateRec updates the wheels, fills one AxleEventArgs from the axle's state and
 * raises it. The same object is used each time, so a listener must copy what it wants to keep. The
 * tuning levels aren't part of the frame's filling; RaiseTuningLevels writes them separately.
 */
using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Events about the tyres of an axle. Only driven axles raise them.</summary>
public sealed partial class Axle
{
    private const int SlipRatioFilterOrder = 5;

    private readonly ValueLowPassFilter _slipRatioFilter = new(SlipRatioFilterOrder, 0f);
    private readonly AxleEventArgs _axleEventArgs = new();

    public float SlipRatioFiltered => _slipRatioFilter.FilteredValue;

    /// <summary>Updates both wheels and raises the axle's event. Called once per frame.</summary>
    public override void UpdateRec(float deltaTime)
    {
        LeftWheel.UpdateRec(deltaTime);
        RightWheel.UpdateRec(deltaTime);
        TryRaiseAxleEvent(deltaTime);
    }

    /// <summary>
    /// The order matters: while motion is locked, the data isn't even filled, and it is only raised
    /// after it has been filled.
    /// </summary>
    public bool TryRaiseAxleEvent(float deltaTime) =>
        !_dynamics.IsMotionLocked && TryUpdateAxleEvent(deltaTime) && _dynamics.TryRaiseFxEvent(_axleEventArgs, true);

    /// <summary>Fills the event's data. Returns false unless both wheels are on the ground.</summary>
    public bool TryUpdateAxleEvent(float deltaTime)
    {
        // The data keeps its previous values in this case.
        if (!IsOnGround)
            return false;
        AxleEventArgs data = _axleEventArgs;
        data.IsFrontAxle = LeftWheel.IsFront;
        // Road needs both wheels, the other two categories just one. With the left wheel on a
        // rumble strip and the right one on the road, the rumble material is set and the road
        // material is null.
        data.GroundMaterialData = GetGroundMaterialData(TrackMaterialCategory.Road, 2);
        data.RoadSideMaterialData = GetGroundMaterialData(TrackMaterialCategory.RoadSide, 1);
        data.RumbleMaterialData = GetGroundMaterialData(TrackMaterialCategory.Rumble, 1);
        data.Position = ContactPosition;
        data.Rpm = Rpm;
        data.LateralVelocityInKmph = LateralVelocity * Constants.MpsToKmph;
        data.SlipAngleInDeg = SlipAngleInDeg;
        data.LateralSlippingCoefficient = LateralSlippingCoefficient;
        data.IsSlippingLaterally = LeftWheel.IsSlippingLaterally && RightWheel.IsSlippingLaterally;
        data.LongitudinalVelocityInKmph = LongitudinalVelocity * Constants.MpsToKmph;
        data.SlipRatio = SlipRatioFiltered;
        data.LongitudinalSlippingCoefficient = LongitudinalSlippingCoefficient;
        data.IsSlippingLongitudinally = LeftWheel.IsSlippingLongitudinally && RightWheel.IsSlippingLongitudinally;
        data.BrakingAcceleration = BrakingAcceleration;
        data.LandingState = _dynamics.IsLanding;
        // Movement away from the landing direction counts as 0, and 2 m/s while landing gives 7.2
        // km/h.
        data.LandingVelocityInKmph = data.LandingState ? MathF.Max(0f, NormalVelocity * Constants.MpsToKmph) : 0f;
        return true;
    }

    /// <summary>Clears the event's data, but keeps the friction and braking levels from the car's settings.</summary>
    private void ClearAxleEvent()
    {
        _axleEventArgs.Clear();
        // Must follow Clear, which would otherwise wipe the levels.
        RaiseTuningLevels();
    }

    private void RaiseTuningLevels()
    {
        _axleEventArgs.LateralFrictionLevel = _lateralFrictionScaleLevel;
        _axleEventArgs.LongitudinalFrictionLevel = _longitudinalFrictionScaleLevel;
        _axleEventArgs.BrakingLevel = _brakingSlipRatioScaleLevel;
    }
}
