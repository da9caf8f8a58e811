using Zorvik.TrackNetwork;

namespace Zorvik.Vehicle;

/// <summary>Effects of the surface under the wheels on a car: grip, damping and shaking.</summary>
public sealed partial class FourWheelElement
{
    /// <summary>Speed at which a surface shakes the car at its full strength, in km/h.</summary>
    private const float FullShakingVelocityInKmph = 200f;

    /// <summary>Factor between the frequencies of the second and the first roll oscillation.</summary>
    private const float SecondRollFrequencyScale = 10f;

    private readonly BaseEventArgs _onRoadSideEventArgs = new(EventType.OnRoadSide);
    private Oscillator[] _pitchAngleInDegAgainstVelocityInKmphOscillators = [];
    private Oscillator[] _rollAngleInDegAgainstVelocityInKmphOscillators = [];

    /// <summary>Factors for the ground's reaction torque on an axle: one by slip ratio, the other by slip angle. They are multiplied.</summary>
    internal AnimationCurve _resistantTorqueCoefficientAgainstAbsSlipRatioCurve = new();
    internal AnimationCurve _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve = new();

    /// <summary>Combined effects of the surfaces below the wheels. Scales and damping are for one axle, the rest is for the whole car.</summary>
    private struct GroundEffects
    {
        public float LateralScale;
        public float LongitudinalScale;
        public float Damping;
        public float LateralDamping;
        public int OffRoadCount;
        public int RoadSideCount;
        public int PenaltyCount;
        public TrackMaterialData? Road;
        public TrackMaterialData? RoadSide;

        /// <summary>Resets the values of the axle, but not the wheel counts.</summary>
        public void StartAxle() => LateralScale = LongitudinalScale = Damping = LateralDamping = 0f;
    }

    /// <summary>
    /// Whether at least <see cref="DynamicsManager.NumberOfWheelToBeOffRoad"/> wheels are on the roadside. The next two properties apply to wheels
    /// off the road and on forbidden surfaces.
    /// </summary>
    public bool IsOnRoadSide { get; set; }
    public bool IsOnOffRoad { get; set; }
    public bool IsOnPenaltyMaterial { get; set; }

    /// <summary>Tilt of the body on rough ground. Only visible; it doesn't affect the simulation.</summary>
    public float PitchAngleInDeg { get; set; }
    public float RollAngleInDeg { get; set; }

    /// <summary>
    /// Adjusts the grip in this step to the surfaces below the wheels. Returns false and ignores the surfaces while the car's performance is measured
    /// for the garage.
    /// </summary>
    public bool TryApplyGroundMaterialData(
        out TrackMaterialData? groundMaterialData,
        out float extraDampingCoefficient,
        out float extraLateralDampingCoefficient
    )
    {
        IsOnPenaltyMaterial = false;
        IsOnRoadSide = false;
        IsOnOffRoad = false;
        groundMaterialData = null;
        extraDampingCoefficient = 0f;
        extraLateralDampingCoefficient = 0f;
        if (_dynamics.HasDataExtracted)
            return false;

        DynamicsManager manager = DynamicsManager.Instance;
        bool isNormal = _dynamics.IsSimulationModeNormal;
        bool isLegacy = manager.UseLegacyMaterialDetection;
        var effects = new GroundEffects();
        extraDampingCoefficient = _dynamics.StabilityAssistancePenaltyCoefficient;

        if (FrontAxle.TryGetGroundMaterialData(TrackMaterialCategory.Count, out TrackMaterialData? left, out TrackMaterialData? right))
        {
            ComputeWheelGroundMaterialDataFriction(left!, FourWheelAxle.Front, ref effects);
            ComputeWheelGroundMaterialDataFriction(right!, FourWheelAxle.Front, ref effects);
        }
        TrackMaterialData? frontMaterial = ReferenceEquals(left, right) ? left : null;
        float frontDamping = effects.Damping;
        float frontLateralDamping = effects.LateralDamping;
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
            // The rear axle uses the front axle's surface, even while the rear is in the air.
            effects.StartAxle();
            if (frontMaterial is not null && IsGripping(frontMaterial))
            {
                effects.LateralScale = frontMaterial.RearAxleExtraLateralFrictionScale;
                effects.LongitudinalScale = frontMaterial.RearAxleExtraLongitudinalFrictionScale;
                effects.Damping = frontDamping;
                effects.LateralDamping = frontLateralDamping;
            }
        }
        if (isNormal)
            Apply(RearAxle, in effects, ref extraDampingCoefficient, ref extraLateralDampingCoefficient);

        int most = manager.NumberOfWheelToBeOffRoad;
        IsOnOffRoad = effects.OffRoadCount >= most;
        IsOnRoadSide = effects.RoadSideCount >= most;
        IsOnPenaltyMaterial = effects.PenaltyCount >= most;
        groundMaterialData = IsOnRoadSide ? effects.RoadSide : effects.Road;
        return true;
    }

    /// <summary>Shakes the car according to the surface below it.</summary>
    public void UpdatePitchAndRollAngles(float timeStep, TrackMaterialData? groundMaterialData, float absVelocityInKmph)
    {
        RollAngleInDeg = 0f;
        PitchAngleInDeg = 0f;
        if (!IsOnGround || groundMaterialData is null)
            return;
        float random = groundMaterialData.RandomAmplitudeCoefficient;
        float pitch = groundMaterialData.PitchOscillationAmplitudeAt200Kmph;
        float pitchFrequency = groundMaterialData.PitchOscillationFrequencyAt200Kmph;
        float roll = groundMaterialData.RollOscillationAmplitudeAt200Kmph;
        float rollFrequency = groundMaterialData.RollOscillationFrequencyAt200Kmph;
        Oscillator[] pitching = _pitchAngleInDegAgainstVelocityInKmphOscillators;
        Oscillator[] rolling = _rollAngleInDegAgainstVelocityInKmphOscillators;
        PitchAngleInDeg = Swing(pitching[0], (1f - random) * pitch, pitchFrequency) + Swing(pitching[1], random * pitch, pitchFrequency);
        RollAngleInDeg =
            Swing(rolling[0], (1f - random) * roll, rollFrequency)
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

    /// <summary>Updates how much of the ground's reaction torque affects the axle's rotation. This depends on the slip of the tyres.</summary>
    private void UpdateResistantTorqueCoefficient(Axle axle) =>
        axle.ResistantTorqueCoefficient = GetResistantTorqueCoefficientFromCurve(MathF.Abs(axle.SlipRatio), MathF.Abs(axle.SlipAngleInDeg));

    public float GetResistantTorqueCoefficientFromCurve(float absSlipRatio, float absSlipAngleInDeg) =>
        _resistantTorqueCoefficientAgainstAbsSlipRatioCurve.Evaluate(absSlipRatio)
        * _resistantTorqueCoefficientAgainstAbsSlipAngleInDegCurve.Evaluate(absSlipAngleInDeg);

    /// <summary>Adds the values of one wheel: half of its axle's grip, and a quarter of the car's damping.</summary>
    private void ComputeWheelGroundMaterialDataFriction(TrackMaterialData material, FourWheelAxle axle, ref GroundEffects effects)
    {
        if (!IsGripping(material))
            return;
        bool isFront = axle == FourWheelAxle.Front;
        effects.LateralScale += 0.5f * (isFront ? material.FrontAxleExtraLateralFrictionScale : material.RearAxleExtraLateralFrictionScale);
        effects.LongitudinalScale +=
            0.5f * (isFront ? material.FrontAxleExtraLongitudinalFrictionScale : material.RearAxleExtraLongitudinalFrictionScale);
        effects.Damping += 0.25f * material.GetDampingCoefficientFromVelocity(_dynamics.LongitudinalVelocity);
        effects.LateralDamping += 0.25f * material.LateralDampingCoefficient;
        if (material.IsOffRoad)
            effects.OffRoadCount++;
        if (material.IsPenalty)
            effects.PenaltyCount++;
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

    /// <summary>Returns whether the surface affects the car's grip. Kerbs and similar surfaces don't.</summary>
    private static bool IsGripping(TrackMaterialData material) =>
        material.MaterialCategory is TrackMaterialCategory.Road or TrackMaterialCategory.RoadSide;
}
