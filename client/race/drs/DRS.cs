using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race;

/// <summary>Lowers one car's drag for a while.</summary>
public sealed class DRS
{
    public CarDynamics? VehicleDynamics { get; private set; }

    /// <summary>By a computer driver.</summary>
    public bool IsDRSEngaged { get; private set; }

    /// <summary>What it did to the drag last.</summary>
    public float ExtraAeroDampingScale { get; private set; }

    /// <summary>For a computer-driven car.</summary>
    public void Initialize(Dynamics dynamics) => VehicleDynamics = dynamics as CarDynamics;

    /// <param name="drsCoef">How much of the effect the car gets.</param>
    public void ApplyDRS(DRSSettings drsSettings, float drsCoef)
    {
        ExtraAeroDampingScale = drsSettings.AeroDampingCoefficient * drsCoef;
        SetScales(ExtraAeroDampingScale, drsSettings.AeroLoadCoefficient * drsCoef, drsSettings.ExtraTorqueScale * drsCoef);
        IsDRSEngaged = true;
    }

    public void StopApplyDRS(DRSSettings drsSettings)
    {
        if (!IsDRSEngaged) return;
        SetScales(0f, 0f, 0f);
        IsDRSEngaged = false;
    }

    private void SetScales(float aeroDamping, float aeroLoad, float torque)
    {
        if (VehicleDynamics is not { } car) return;
        car.FourWheelElement.ExtraAeroDampingScale = aeroDamping;
        car.FourWheelElement.ExtraAeroLoadScale = aeroLoad;
        car.Engine.ExtraTorqueScale = torque;
    }
}
