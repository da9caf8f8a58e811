using Vehicle;
using Zorvik.Vehicle;

namespace Zorvik.Inputs;

/// <summary>The vibrations of cars. Each race level contains this component. In each list, the first matching entry is used.</summary>
public sealed class CarVibrationManager : Singleton<CarVibrationManager>
{
    [Authored]
    internal List<CarVibrationParameters?> _collisionImpactCar = [];

    [Authored]
    internal List<CarVibrationParameters?> _collisionImpactRoad = [];

    [Authored]
    internal List<CarVibrationParameters?> _collisionSlideCar = [];

    [Authored]
    internal List<CarVibrationParameters?> _collisionSlideRoad = [];

    [Authored]
    internal CarVibrationParameters? _jumpLanding;

    [Authored]
    internal List<CarVibrationParameters?> _rolling = [];

    [Authored]
    internal List<CarVibrationParameters?> _rollingRoadSide = [];

    [Authored]
    internal VibrationData? _shiftingDownAuto;

    [Authored]
    internal VibrationData? _shiftingUpAuto;

    [Authored]
    internal VibrationData? _shiftingDownManual;

    [Authored]
    internal VibrationData? _shiftingUpManual;

    [Authored]
    internal VibrationData? _raceStartCount;

    [Authored]
    internal VibrationData? _raceStartGo;

    [Authored]
    internal CarVibrationParameters? _handbrakeActive;

    /// <summary>Vibration of sliding tyres. Its speed range stands for the amount of sliding, in percent.</summary>
    [Authored]
    internal CarVibrationParameters? _tyresSlide;

    /// <param name="material">The surface's value from `Actor.GetMaterialValue`, or 0 to ignore the surface.</param>
    public static CarVibrationParameters? FindCarVibrationParameters(List<CarVibrationParameters?>? array, float speedRef, float material)
    {
        if (array is null)
            return null;
        foreach (CarVibrationParameters? entry in array)
            if (entry is not null && entry.IsValid(speedRef, material))
                return entry;
        return null;
    }

    public CarVibrationParameters? FindCollisionImpactVibrationParameters(bool isOpponent, float speed) =>
        FindCarVibrationParameters(isOpponent ? _collisionImpactCar : _collisionImpactRoad, speed, 0f);

    public CarVibrationParameters? FindCollisionSlideVibrationParameters(bool isOpponent, float speed, string materialName) =>
        FindCarVibrationParameters(isOpponent ? _collisionSlideCar : _collisionSlideRoad, speed, Actor.GetMaterialValue(materialName));

    public CarVibrationParameters? FindRollingVibrationParameters(float velocity, string materialName, bool roadSide) =>
        FindCarVibrationParameters(roadSide ? _rollingRoadSide : _rolling, velocity, Actor.GetMaterialValue(materialName));

    public VibrationData? FindGearBoxVibrationData(GearBoxState state, bool isAutomatic) =>
        state switch
        {
            GearBoxState.ShiftingUp => isAutomatic ? _shiftingUpAuto : _shiftingUpManual,
            GearBoxState.ShiftingDown => isAutomatic ? _shiftingDownAuto : _shiftingDownManual,
            _ => null,
        };

    public CarVibrationParameters? FindCollisionLandingVibrationParameters() => _jumpLanding;

    public VibrationData? FindRaceStartCountVibration() => _raceStartCount;

    public VibrationData? FindRaceStartGoVibration() => _raceStartGo;

    public CarVibrationParameters? FindHandbrakeActiveVibration() => _handbrakeActive;

    public CarVibrationParameters? FindTyreSlideVibration() => _tyresSlide;
}
