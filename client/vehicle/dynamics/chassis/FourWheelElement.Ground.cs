using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>What the surface under the wheels does to a car: it grips more or less, slows it down and shakes it.</summary>
public sealed partial class FourWheelElement
{
    /// <summary>The speed at which a surface shakes the car as hard as it can, in km/h.</summary>
    private const float FullShakingVelocityInKmph = 200f;

    /// <summary>The second roll of a surface is that much quicker than the first.</summary>
    private const float SecondRollFrequencyScale = 10f;

    private readonly BaseEventArgs _onRoadSideEventArgs = new(EventType.OnRoadSide);
    private Oscillator[] _pitchAngleInDegAgainstVelocityInKmphOscillators = [];
    private Oscillator[] _rollAngleInDegAgainstVelocityInKmphOscillators = [];

    /// <summary>How much of the ground's push a driven axle feels in its turning, over its slip.</summary>
    internal AnimationCurve _resistantTorqueCoefficientAgainstAbsSlipRatioCurve = new();
    internal AnimationCurve _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = new();

    /// <summary>What the wheels of one axle, and all wheels together, make of their surfaces.</summary>
    private struct GroundEffects
    {
        public float LateralScale, LongitudinalScale;
        public float Damping, LateralDamping;
        public int OffRoadCount, RoadSideCount, PenaltyCount;
        public TrackMaterialData? Road, RoadSide;

        /// <summary>Begins the next axle; the wheels are still counted together.</summary>
        public void StartAxle() => LateralScale = LongitudinalScale = Damping = LateralDamping = 0f;
    }

    /// <summary>Enough wheels stand beside the road, off it, or where it is forbidden.</summary>
    public bool IsOnRoadSide { get; set; }
    public bool IsOnOffRoad { get; set; }
    public bool IsOnPenaltyMaterial { get; set; }

    /// <summary>How far a rough ground tilts the body. One sees it, but it moves nothing.</summary>
    public float PitchAngleInDeg { get; set; }
    public float RollAngleInDeg { get; set; }

    /// <summary>Changes the grip of this step. False for a vehicle that is measured: it drives on nothing in particular.</summary>
    public bool TryApplyGroundMaterialData(out TrackMaterialData? groundMaterialData, out float extraDampingCoefficient,
        out float extraLateralDampingCoefficient)
    {
        IsOnOffRoad = IsOnRoadSide = IsOnPenaltyMaterial = false;
        groundMaterialData = null;
        extraDampingCoefficient = extraLateralDampingCoefficient = 0f;
        if (_dynamics.HasDataExtracted) return false;

        DynamicsManager manager = DynamicsManager.Instance;
        bool isNormal = _dynamics.IsSimulationModeNormal, isLegacy = manager.UseLegacyMaterialDetection;
        var effects = new GroundEffects();
        extraDampingCoefficient = _dynamics.StabilityAssistancePenaltyCoefficient;

        if (FrontAxle.TryGetGroundMaterialData(TrackMaterialCategory.Count, out TrackMaterialData? left, out TrackMaterialData? right))
        {
            ComputeWheelGroundMaterialDataFriction(left!, FourWheelAxle.Front, ref effects);
            ComputeWheelGroundMaterialDataFriction(right!, FourWheelAxle.Front, ref effects);
        }
        TrackMaterialData? frontMaterial = ReferenceEquals(left, right) ? left : null;
        float frontDamping = effects.Damping, frontLateralDamping = effects.LateralDamping;
        if (isNormal && (!isLegacy || frontMaterial is not null))
            Apply(FrontAxle, in effects, ref extraDampingCoefficient, ref extraLateralDampingCoefficient);

        effects.StartAxle();
        if (RearAxle.TryGetGroundMaterialData(TrackMaterialCategory.Count, out left, out right))
        {
            ComputeWheelGroundMaterialDataFriction(left!, FourWheelAxle.Rear, ref effects);
            ComputeWheelGroundMaterialDataFriction(right!, FourWheelAxle.Rear, ref effects);
        }
        if (isLegacy)
        {
            // The surface in front stands for the whole car, even while its tail is in the air.
            effects.StartAxle();
            if (frontMaterial is not null && IsGripping(frontMaterial))
            {
                effects.LateralScale = frontMaterial.RearAxleExtraLateralFrictionScale;
                effects.LongitudinalScale = frontMaterial.RearAxleExtraLongitudinalFrictionScale;
                effects.Damping = frontDamping;
                effects.LateralDamping = frontLateralDamping;
            }
        }
        if (isNormal) Apply(RearAxle, in effects, ref extraDampingCoefficient, ref extraLateralDampingCoefficient);

        int most = manager.NumberOfWheelToBeOffRoad;
        IsOnOffRoad = effects.OffRoadCount >= most;
        IsOnRoadSide = effects.RoadSideCount >= most;
        IsOnPenaltyMaterial = effects.PenaltyCount >= most;
        groundMaterialData = IsOnRoadSide ? effects.RoadSide : effects.Road;
        return true;
    }

    /// <summary>Shakes the car on its surface: one regular wave and, for rough ones, a second.</summary>
    public void UpdatePitchAndRollAngles(float timeStep, TrackMaterialData? groundMaterialData, float absVelocityInKmph)
    {
        PitchAngleInDeg = RollAngleInDeg = 0f;
        if (!IsOnGround || groundMaterialData is null) return;
        float random = groundMaterialData.RandomAmplitudeCoefficient;
        float pitch = groundMaterialData.PitchOscillationAmplitudeAt200Kmph;
        float pitchFrequency = groundMaterialData.PitchOscillationFrequencyAt200Kmph;
        float roll = groundMaterialData.RollOscillationAmplitudeAt200Kmph;
        float rollFrequency = groundMaterialData.RollOscillationFrequencyAt200Kmph;
        Oscillator[] pitching = _pitchAngleInDegAgainstVelocityInKmphOscillators, rolling = _rollAngleInDegAgainstVelocityInKmphOscillators;
        PitchAngleInDeg = Swing(pitching[0], (1f - random) * pitch, pitchFrequency) + Swing(pitching[1], random * pitch, pitchFrequency);
        RollAngleInDeg = Swing(rolling[0], (1f - random) * roll, rollFrequency)
            + Swing(rolling[1], random * roll, rollFrequency * SecondRollFrequencyScale);

        float Swing(Oscillator oscillator, float amplitude, float frequency)
        {
            oscillator.AmplitudeAtMaxAbscissa = amplitude;
            oscillator.FrequencyAtMaxAbscissa = frequency;
            oscillator.UpdateState(timeStep);
            return oscillator.GetValue(absVelocityInKmph);
        }
    }

    private void InstantiateOscillators()
    {
        _pitchAngleInDegAgainstVelocityInKmphOscillators = [Make(), Make()];
        _rollAngleInDegAgainstVelocityInKmphOscillators = [Make(), Make()];

        static Oscillator Make() => new() { MaxAbscissa = FullShakingVelocityInKmph };
    }

    /// <summary>A sliding tyre holds its axle's turning back less.</summary>
    private void UpdateResistantTorqueCoefficient(Axle axle) => axle.ResistantTorqueCoefficient =
        GetResistantTorqueCoefficientFromCurve(MathF.Abs(axle.SlipRatio), MathF.Abs(axle.SlipAngleInDeg));

    public float GetResistantTorqueCoefficientFromCurve(float absSlipRatio, float absSlipAngleInDeg) =>
        _resistantTorqueCoefficientAgainstAbsSlipRatioCurve.Evaluate(absSlipRatio)
        * _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve.Evaluate(absSlipAngleInDeg);

    /// <summary>Adds one wheel's share: half of its axle's grip, a quarter of the car's damping.</summary>
    private void ComputeWheelGroundMaterialDataFriction(TrackMaterialData material, FourWheelAxle axle, ref GroundEffects effects)
    {
        if (!IsGripping(material)) return;
        bool isFront = axle == FourWheelAxle.Front;
        effects.LateralScale += 0.5f * (isFront
            ? material.FrontAxleExtraLateralFrictionScale
            : material.RearAxleExtraLateralFrictionScale);
        effects.LongitudinalScale += 0.5f * (isFront
            ? material.FrontAxleExtraLongitudinalFrictionScale
            : material.RearAxleExtraLongitudinalFrictionScale);
        effects.Damping += 0.25f * material.GetDampingCoefficientFromVelocity(_dynamics.LongitudinalVelocity);
        effects.LateralDamping += 0.25f * material.LateralDampingCoefficient;
        if (material.IsOffRoad) effects.OffRoadCount++;
        if (material.IsPenalty) effects.PenaltyCount++;
        if (material.MaterialCategory == TrackMaterialCategory.RoadSide)
        {
            effects.RoadSideCount++;
            effects.RoadSide = material;
        }
        else
        {
            effects.Road = material;
        }
    }

    private static void Apply(Axle axle, in GroundEffects effects, ref float damping, ref float lateralDamping)
    {
        axle.OneStepExtraLateralFrictionScale += effects.LateralScale;
        axle.OneStepExtraLongitudinalFrictionScale += effects.LongitudinalScale;
        damping += effects.Damping;
        lateralDamping += effects.LateralDamping;
    }

    /// <summary>Kerbs and the like leave a car as it is.</summary>
    private static bool IsGripping(TrackMaterialData material) =>
        material.MaterialCategory is TrackMaterialCategory.Road or TrackMaterialCategory.RoadSide;
}
