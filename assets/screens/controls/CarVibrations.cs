using Zorvik.Inputs;
using static Zorvik.Inputs.CarVibrationParameters.MaterialVibration;

namespace Zorvik.Assets.Screens;

/// <summary>Gamepad vibrations in a race. Speeds are in km/h, the sliding of tyres in percent, and strengths from 0 to 1.</summary>
internal static class CarVibrations
{
    /// <summary>For vibrations that last until the game stops them.</summary>
    private const float EndlessSeconds = 3600f;

    // In km/h. Surfaces are felt between the first two speeds. At the third, the kerb's vibration plays at its recorded pace.
    private const float MinRollSpeed = 3f;
    private const float MaxRollSpeed = 400f;
    private const float KerbReferenceSpeed = 100f;

    public static void AddTo(SceneObject level, ContentOutput content)
    {
        var table = level.Child("Vibrations").GetOrAdd<CarVibrationManager>();
        VibrationData crash = Play(VibrationFiles.Crash);
        VibrationData scrape = Shake("Scrape", EndlessSeconds);
        VibrationData rolling = Shake("Rolling", EndlessSeconds);
        table._collisionImpactRoad =
        [
            new()
            {
                _vibrationData = crash,
                _minSpeed = 2f,
                _maxSpeed = 70f,
                _minAmplitude = 0.3f,
            },
            new() { _vibrationData = crash, _minSpeed = 70f },
        ];
        table._collisionImpactCar =
        [
            new()
            {
                _vibrationData = crash,
                _minSpeed = 1f,
                _maxSpeed = 50f,
                _minAmplitude = 0.25f,
            },
            new() { _vibrationData = crash, _minSpeed = 50f },
        ];
        table._collisionSlideRoad = table._collisionSlideCar = [
            new()
            {
                _vibrationData = scrape,
                _minSpeed = 5f,
                _maxSpeed = 300f,
                _minAmplitude = 0.2f,
            },
        ];
        table._jumpLanding = new()
        {
            _vibrationData = Play(VibrationFiles.Landing),
            _minSpeed = 4f,
            _maxSpeed = 400f,
            _curveAmplitude = UpTo(40f),
        };
        // On the road, asphalt isn't felt, but kerbs, dirt, grass and sand are. Beside the road, all surfaces are felt.
        table._rolling = [Roll(Pavement, 0.45f, Play(VibrationFiles.Kerb)), Roll(Dirt, 0.6f), Roll(Grass, 0.6f), Roll(Sand, 0.6f)];
        table._rollingRoadSide = [Roll(All, 0.6f)];
        table._tyresSlide = new()
        {
            _vibrationData = Shake("Tyres", EndlessSeconds),
            _minSpeed = 5f,
            _maxSpeed = 100f,
            _minAmplitude = 0f,
            _maxAmplitude = 0.35f,
        };
        table._shiftingDownAuto = table._shiftingUpAuto = Shake("Gear", 0.06f, 0.15f);
        table._shiftingDownManual = table._shiftingUpManual = Shake("GearByHand", 0.08f, 0.35f);
        table._raceStartCount = Shake("StartCount", 0.12f, 0.3f);
        table._raceStartGo = Shake("StartGo", 0.3f, 0.7f);
        table._handbrakeActive = new() { _vibrationData = Shake("Handbrake", 0.12f, 0.4f), _minSpeed = 5f };

        CarVibrationParameters Roll(CarVibrationParameters.MaterialVibration ground, float strength, VibrationData? data = null) =>
            new()
            {
                _vibrationData = data ?? rolling,
                _minSpeed = MinRollSpeed,
                _maxSpeed = MaxRollSpeed,
                _minAmplitude = strength,
                _maxAmplitude = strength,
                _curveAmplitude = UpTo(144f),
                _minPitch = MinRollSpeed / KerbReferenceSpeed,
                _maxPitch = MaxRollSpeed / KerbReferenceSpeed,
                _material = ground,
            };

        VibrationData Play(string name) => content.Data<FileVibrationData>(name, data => data._fileName = name);

        VibrationData Shake(string name, float seconds, float strength = 1f) => content.Data<TimeVibrationData>(name, data =>
            {
                data._duration = seconds;
                data._amplitudeLow = strength;
                data._amplitudeHigh = strength;
            });
    }

    /// <summary>Returns a curve that reaches full strength at this speed.</summary>
    private static AnimationCurve UpTo(float speed) => AnimationCurve.Linear((0f, 0f), (speed / MaxRollSpeed, 1f), (1f, 1f));
}
