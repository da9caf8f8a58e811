/*
 * Turns telemetry and upgrade levels of one car into the figures for speed, acceleration, braking,
 * agility and overall index. ComputeAsync starts the routine from CreateComputeRoutine, which
 * waits for the measurement of the physics description and then lets Rate fill in most of the
 * figures. Rate takes the levels of the groups of parts from VehicleStatisticsPartLevels. Delete
 * ends a run by clearing Profile, which the routine checks again after its wait. Write and Read
 * carry seven of the figures in one fixed order, so statistics from a replay need neither profile
 * nor measurement.
 */
using System.Collections;
using QuorProfile;
using Zorvik.Common;
using Zorvik.Serialization;
using Zorvik.Vehicle;

namespace Vehicle;

/// <summary>Performance of a car on one type of road, as shown in menus and stored in replays.</summary>
public sealed class VehicleStatistics : IDeletable
{
    /// <summary>
    /// Rate refills these levels before it asks for any score, so nothing carries over from an
    /// earlier run.
    /// </summary>
    private readonly VehicleStatisticsPartLevels _partLevels = new();
    private VehicleCharacteristicsComputationData? _characteristicsComputationData;
    /// <summary>
    /// Set while the routine measures and null again once it has finished, so Delete has nothing to
    /// stop after a completed run.
    /// </summary>
    private PhysicsDescription? _physicsDescription;
    /// <summary>
    /// Kept because Delete must name the same settings with which the measurement was requested.
    /// </summary>
    private DynamicSettings? _measuredSettings;

    /// <summary>Creates empty statistics, to be read from a replay.</summary>
    public VehicleStatistics() { }

    public VehicleStatistics(QuorVehicleProfile? profile, VehicleCharacteristicsComputationData? characteristicsComputationData) =>
        (Profile, _characteristicsComputationData) = (profile, characteristicsComputationData);

    /// <summary>
    /// Also the signal for cancelling: null after Delete, which the running routine notices.
    /// </summary>
    public QuorVehicleProfile? Profile { get; private set; }
    /// <summary>
    /// False doesn't prove success. It is also false after missing inputs, a failed measurement or
    /// Delete.
    /// </summary>
    public bool IsComputing { get; private set; }

    /// <summary>In km/h.</summary>
    public float Speed { get; private set; }

    /// <summary>Seconds from standstill to 100 km/h.</summary>
    public float Acceleration { get; private set; }

    /// <summary>Metres from 100 km/h to standstill.</summary>
    public float Brake { get; private set; }

    /// <summary>The car's agility, at least 1.</summary>
    public float Agility { get; private set; }

    /// <summary>Balance from -1 (only grip) to 1 (only power).</summary>
    public float OverPowerBalance { get; private set; }
    /// <summary>
    /// Interpolated between the model's two bounds by the level of its physics model, not taken
    /// from telemetry.
    /// </summary>
    public float Oversteering { get; private set; }
    public float Fiability { get; private set; }
    /// <summary>
    /// Feeds into OverallIP but, like OverPowerBalance, isn't part of a replay. Both remain 0 in an
    /// object that has just been filled by Read.
    /// </summary>
    public float PartsProgression { get; private set; }

    /// <summary>Whether the car belongs to another player. The local player's research then has no effect.</summary>
    public bool IsOfOtherPlayer { get; init; }

    /// <summary>The index by which cars are compared, an integer.</summary>
    public float OverallIP { get; internal set; }

    /// <summary>Computes the statistics. <see cref="IsComputing"/> is false again when they are ready.</summary>
    public void ComputeAsync(RoadType roadType) => RoutineManager.Start(CreateComputeRoutine(roadType));

    /// <summary>Measures the car. Without a result, the values stay unchanged.</summary>
    public IEnumerator CreateComputeRoutine(RoadType roadType)
    {
        // The locals stay usable after the wait, even though Delete sets the property and the
        // field to null.
        if (Profile is not { } profile || _characteristicsComputationData is not { } computationData)
        {
            Logger.LogError(
                nameof(VehicleStatistics),
                "Can not compute characteristic : "
                    + (Profile is null ? "No vehicle profile " : "")
                    + (_characteristicsComputationData is null ? "No _characteristicsComputationData " : "")
            );
            yield break;
        }
        // A missing model and a model without physics end here alike, with the same message.
        if (profile.FindModelDescription() is not { PhysicsDescription: { } physics } model)
        {
            Logger.LogError(nameof(VehicleStatistics), "Can not compute characteristic : Model could not be found");
            yield break;
        }
        // Set after the checks, so that the early exits above can't leave it true.
        IsComputing = true;
        _physicsDescription = physics;
        DynamicSettings dynamicSettings = computationData.ConstructDynamicSettings(roadType);
        _measuredSettings = dynamicSettings;
        // The callback reads the property and not the local, because the local would still hold
        // the profile after Delete.
        yield return physics.CreateTelemetryDataRoutine(dynamicSettings, isWanted: () => Profile is not null);
        // The statistics were deleted in the meantime.
        if (Profile is null)
            yield break;
        // The lookup uses the same settings object as the request above. If it fails, a warning is
        // logged and the old figures stay.
        if (
            physics.TryGetTelemetryData(
                dynamicSettings,
                out TelemetryAccelerationData? acceleration,
                out TelemetryMaxVelocityData? maxVelocity,
                out TelemetryBrakingData? braking
            )
        )
        {
            Rate(
                model.GameplayDescription,
                physics,
                dynamicSettings,
                acceleration.TimeTo100Kmph,
                maxVelocity.MaxVelocityInKmph,
                braking.DistanceFrom100Kmph
            );
            // With bounds of 40 and 80, a level of 0.5 gives 60.
            Fiability = Maths.Lerp(
                model.GameplayDescription.MinFiability,
                model.GameplayDescription.MaxFiability,
                computationData.ComputeDynamicLevel(DynamicCharacteristic.Fiability, roadType)
            );
        }
        else
        {
            Logger.LogWarning(
                nameof(VehicleStatistics),
                $"{profile.Name}: Can not get telemetry for physics description {physics.UniqueID} of car {model.UniqueID}"
            );
        }
        // Reached after a failed lookup too, so that code waiting for the flag doesn't wait
        // forever.
        IsComputing = false;
        _physicsDescription = null;
    }

    /// <summary>Cancels this object's measurement if it is still running.</summary>
    public void Delete()
    {
        // Must come before the field is cleared, because the field leads to the running
        // measurement.
        _physicsDescription?.TryStopTelemetryDataExtractors(_measuredSettings);
        _physicsDescription = null;
        _characteristicsComputationData = null;
        // Tells a waiting routine to stop. It then leaves without touching the state, so the flag
        // is reset here.
        Profile = null;
        IsComputing = false;
    }

    /// <summary>
    /// The values carry no names, so the order must match Read exactly. A change to one method
    /// needs the same change in the other.
    /// </summary>
    public void Write(SerializationWriter writer)
    {
        writer.Write(Speed);
        writer.Write(Acceleration);
        writer.Write(Brake);
        writer.Write(Agility);
        writer.Write(Oversteering);
        writer.Write(Fiability);
        writer.Write(OverallIP);
    }

    /// <summary>
    /// Replaces the seven stored figures in the order of Write and leaves the others as they are.
    /// </summary>
    public void Read(SerializationReader reader)
    {
        Speed = reader.ReadSingle();
        Acceleration = reader.ReadSingle();
        Brake = reader.ReadSingle();
        Agility = reader.ReadSingle();
        Oversteering = reader.ReadSingle();
        Fiability = reader.ReadSingle();
        OverallIP = reader.ReadSingle();
    }

    /// <summary>
    /// The order of steps matters: levels come before the values read from them, the balance before
    /// the agility it reduces, and the overall index last because it uses the other results.
    /// </summary>
    private void Rate(
        GameplayDescription car,
        PhysicsDescription physics,
        DynamicSettings dynamicSettings,
        float timeTo100Kmph,
        float maxVelocityInKmph,
        float brakingDistance
    )
    {
        // Without a running game manager or its settings, newly created settings are used.
        VehicleStatisticsSettings settings = GameManager.TryGetInstance?.VehicleStatisticsSettings
            ?? DataAsset.Create<VehicleStatisticsSettings>();
        LevelingModel[] models =
        [
            physics.LevelingMaxVelocityModel,
            physics.LevelingAccelerationModel,
            physics.LevelingBrakingModel,
            physics.LevelingAgilityModel,
            physics.LevelingOversteeringModel,
        ];
        // Has to run before any Level is read below, since the levels depend on the settings of
        // this run.
        foreach (LevelingModel model in models)
            model.SetLevels(dynamicSettings);
        // At level 0 this is MinSpeed and at level 1 MaxSpeed, whatever was measured. At level 0.5
        // it is the measured top speed.
        Speed = ComputeValueFromInputs(physics.LevelingMaxVelocityModel.Level, car.MinSpeed, car.MaxSpeed, maxVelocityInKmph);
        Acceleration = ComputeValueFromInputs(
            physics.LevelingAccelerationModel.Level,
            car.MinAcceleration,
            car.MaxAcceleration,
            timeTo100Kmph
        );
        Brake = ComputeValueFromInputs(physics.LevelingBrakingModel.Level, car.MinBrake, car.MaxBrake, brakingDistance);
        // The three scores below read the levels stored by this call.
        _partLevels.ComputeLevels(dynamicSettings);
        OverPowerBalance = _partLevels.ComputeOverPowerBalance(settings);
        Agility = ComputeRefinedAgility(
            Maths.Lerp(car.MinAgility, car.MaxAgility, Maths.Clamp01(_partLevels.ComputeAgilityLevel(settings))),
            OverPowerBalance,
            settings
        );
        PartsProgression = _partLevels.ComputePartsProgression(car.SubClass, settings);
        Oversteering = Maths.Lerp(car.MinOversteering, car.MaxOversteering, physics.LevelingOversteeringModel.Level);
        // The research gain is added on top of the computed index, and for another player's car it
        // is 0.
        OverallIP =
            settings.ComputeOverallIP(Speed, Acceleration, Brake, Agility, PartsProgression)
            + (IsOfOtherPlayer ? 0 : Zorvik.Kivo.ResearchAndDevelopment.RnDHelpers.ComputeResearchIndexGain());
    }

    /// <summary>Returns the catalog's value for a car without upgrades or with all upgrades. Otherwise, returns the measured value.</summary>
    private static float ComputeValueFromInputs(float level, float min, float max, float measured) =>
        level switch
        {
            0f => min,
            1f => max,
            _ => measured,
        };

    /// <summary>
    /// Example with a floor of 0.2 and an agility of 90: a balance of 0.6 lies halfway to 1, so the
    /// factor is (1 + 2 * 0.5) / 3 and 60 remains. At a balance of 1, 30 remains.
    /// </summary>
    private static float ComputeRefinedAgility(float agility, float overPowerBalance, VehicleStatisticsSettings settings)
    {
        // At exactly this balance the factor would be 1, so the agility falls gradually from here
        // without a jump.
        float floor = settings.AgilityDegradationWhenOverPoweredFloorBalance;
        // With maximum power, a third of the agility remains.
        if (overPowerBalance > floor)
            agility *= (1f + 2f * Maths.InverseLerp(1f, floor, overPowerBalance)) / 3f;
        return MathF.Max(agility, 1f);
    }
}
