/*
 * Carries inertia, ratio and speed across the clutch, weighted by _position, so that a closed
 * clutch acts as a rigid joint and an open one keeps its sides apart. UpdateDataRec reacts to
 * HasSettingsOutdated, which a state change raises, and to the flags on the far shaft ends, then
 * refreshes the side or sides affected. The velocity methods copy speed from one side to the
 * other, and the recursive ones continue along the output shaft.
 */
namespace Zorvik.Vehicle;

/// <summary>Transfers velocities and inertias between the two sides of a clutch.</summary>
public sealed partial class Clutch
{
    public override void UpdateDataRec()
    {
        // Has to come first, because the far anchors are reached through shafts that may still be
        // missing. The flags stay set on this path, so a change waits for a later call.
        if (!IsDriveTrainValidRec())
            return;
        ShaftAnchor engineAnchor = OtherInputShaftAnchor;
        ShaftAnchor gearBoxAnchor = OtherOutputShaftAnchor;
        if (HasSettingsOutdated)
        {
            // A full update covers both ends, so their pending flags are dropped as well.
            // Otherwise the next call would repeat part of the work.
            gearBoxAnchor.HasSettingsUpdated = false;
            engineAnchor.HasSettingsUpdated = false;
            HasSettingsOutdated = false;
            // Only equalise both sides at low speed. At a higher speed, the car would jerk.
            if (_dynamics.IsMovingSlowly)
                MergeVelocities();
            UpdateInputRec();
            UpdateOutputRec();
        }
        else if (engineAnchor.HasSettingsUpdated)
        {
            engineAnchor.HasSettingsUpdated = false;
            // Position 0 gives the output the input's speed and position 1 leaves it its own. With
            // speeds 100 and 60, position 0.25 gives 90.
            SetOutputVelocity(Maths.Lerp(_inputShaftAnchor.Velocity, OutputShaftAnchor.Velocity, _position));
            UpdateOutputRec();
        }
        else if (gearBoxAnchor.HasSettingsUpdated)
        {
            gearBoxAnchor.HasSettingsUpdated = false;
            SetInputVelocity(Maths.Lerp(OutputShaftAnchor.Velocity, _inputShaftAnchor.Velocity, _position));
            UpdateInputRec();
        }
    }

    public void UpdateInputRec()
    {
        float inertia = GetInertia(ClutchGear.Input) + GetReflectedInertia(InputInertia, OutputInertia);
        // The ratio fades out as the clutch opens: a gearbox ratio of 4 at position 0.25 is passed
        // on as 3.
        _inputShaftAnchor.UpdateRec(inertia, (1f - _position) * OtherOutputShaftAnchor.Ratio);
    }

    public void UpdateOutputRec()
    {
        float inertia = GetInertia(ClutchGear.Output) + GetReflectedInertia(OutputInertia, InputInertia);
        OutputShaftAnchor.UpdateRec(inertia, (1f - _position) * OtherInputShaftAnchor.Ratio);
    }

    public void UpdateInputVelocity() => _inputShaftAnchor.SetVelocity(OutputShaftAnchor.Velocity, IsOutputVelocityControlled);

    public void UpdateOutputVelocity() => OutputShaftAnchor.SetVelocity(_inputShaftAnchor.Velocity, false);

    /// <summary>
    /// Does nothing while the clutch is still moving, since the sides only share one speed in the
    /// Engaged state.
    /// </summary>
    public bool TryUpdateInputVelocity()
    {
        if (IsEngaged)
            UpdateInputVelocity();
        return IsEngaged;
    }

    public bool TryUpdateOutputVelocity()
    {
        if (IsEngaged)
            UpdateOutputVelocity();
        return IsEngaged;
    }

    public override void UpdateInputVelocityRec()
    {
        _outputShaft.UpdateInputVelocityRec();
        TryUpdateInputVelocity();
    }

    public override void UpdateOutputVelocityRec()
    {
        TryUpdateOutputVelocity();
        _outputShaft.UpdateOutputVelocityRec();
    }

    public override void PostSetMotionRec()
    {
        TryUpdateOutputVelocity();
        _outputShaft.PostSetMotionRec();
        TryUpdateInputVelocity();
    }

    public override void PostSetLiteMotionRec(float deltaTime)
    {
        // Closes the clutch first, so that the unconditional speed copies around the recursive
        // call agree with its state.
        SetPosition(0f);
        UpdateOutputVelocity();
        _outputShaft.PostSetLiteMotionRec(deltaTime);
        UpdateInputVelocity();
    }

    /// <summary>Returns how much of the far side's inertia affects the near side: all of it when engaged, none when disengaged.</summary>
    private float GetReflectedInertia(float near, float far)
    {
        // With near 2, far 1 and position 0.5, the result is 2 * 1 * 0.5 / 2.5 = 0.4. The check on
        // sum avoids 0 / 0 when neither side has inertia.
        float sum = near + far * _position;
        return sum > 0f ? near * far * (1f - _position) / sum : 0f;
    }

    private void MergeVelocities()
    {
        float input = InputInertia;
        float output = OutputInertia;
        float sum = input + output;
        if (!(sum > 0f))
            return;
        float inputVelocity = _inputShaftAnchor.Velocity;
        float outputVelocity = OutputShaftAnchor.Velocity;
        // Momentum is kept: inertias 1 and 3 at speeds 100 and 20 share (100 + 60) / 4 = 40. At
        // position 0 both sides get this speed, at position 1 each keeps its own.
        float common = (input * inputVelocity + output * outputVelocity) / sum;
        float between = Maths.Lerp(common, inputVelocity, _position);
        SetInputVelocity(Maths.Lerp(between, inputVelocity, _position));
        SetOutputVelocity(Maths.Lerp(between, outputVelocity, _position));
    }

    private void SetInputVelocity(float velocity)
    {
        _inputShaftAnchor.SetVelocity(velocity, false);
        _inputShaftAnchor.Shaft!.UpdateInputVelocity();
    }

    private void SetOutputVelocity(float velocity)
    {
        OutputShaftAnchor.SetVelocity(velocity, false);
        _outputShaft.UpdateOutputVelocityRec();
    }
}
