using Zorvik.Race;
using Zorvik.Vehicle;
using static Zorvik.Inputs.VibrationController.PositionType;

namespace Zorvik.Inputs;

/// <summary>
/// Vibration for collisions, scraping, gear changes, landings, the handbrake, sliding tyres, the ground under each side, and the start.
/// </summary>
public sealed partial class CarVibrationController : VibrationController
{
    private const float ScrapeFadeOut = 0.1f;

    private Dynamics? _dynamics;
    private IIntroSequence? _introSequence;
    private int _introCountDown = -1;
    private bool _handbrakeActive;
    private VibrationHandler? _slideHandler;
    private VibrationHandler? _rollingHandlerRight;
    private VibrationHandler? _rollingHandlerLeft;
    private VibrationHandler? _tyresHandler;

    public void AddOnCollisionEvent(Dynamics dynamics)
    {
        _dynamics = dynamics;
        dynamics.FxEventHandler += OnEffect;
    }

    public void RemoveOnCollisionEvent(Dynamics dynamics)
    {
        dynamics.FxEventHandler -= OnEffect;
        if (ReferenceEquals(_dynamics, dynamics))
            _dynamics = null;
    }

    public override void KillAllVibrations()
    {
        ClearEffects();
        _slideHandler = null;
        _rollingHandlerLeft = null;
        _rollingHandlerRight = null;
        _tyresHandler = null;
        base.KillAllVibrations();
    }

    protected override void UpdateInternal()
    {
        if (CanAddVibration() && CarVibrationManager.TryGetInstance is { } table)
        {
            UpdateInternalCollision(table);
            UpdateInternalGearBox(table);
            if (_landing > 0f && table.FindCollisionLandingVibrationParameters() is { } landing)
                Pulse(landing, _landing);
            UpdateIntroSequenceCountdown(table);
            UpdateRolling(table);
            UpdateInternalHandbrake(table);
        }
        ClearEffects();
    }

    /// <summary>Returns whether vibrations may start. In a race, they only start during the intro and while the player drives.</summary>
    protected override bool CanAddVibration()
    {
        if (GameManager.TryGetInstance?.CurrentGameMode is IRaceMode race && !AllowsVibration(race))
            return false;
        return base.CanAddVibration();
    }

    private static bool AllowsVibration(IRaceMode race) =>
        Rewind.TryGetInstance is not { IsRewinding: true }
        && race.GameStatus == RaceModeGameStatus.Game
        && race.Sequencer?.PeekSequence is IRunSequence or IIntroSequence;

    private void UpdateInternalCollision(CarVibrationManager table)
    {
        if (
            _impact is { } hit
            && table.FindCollisionImpactVibrationParameters(hit.IsOpponent, hit.Speed) is { _vibrationData: { } crash } impact
        )
        {
            AddVibrationSource(
                hit.Side,
                crash,
                impact.ComputeAmplitude(hit.Speed),
                impact.ComputePitch(hit.Speed),
                isLoop: false,
                handler: null
            );
        }
        if (_scrapeEnded)
        {
            _slideHandler?.Stop(ScrapeFadeOut);
            _slideHandler = null;
        }
        if (_scrape is not { } slide)
            return;
        if (table.FindCollisionSlideVibrationParameters(slide.IsOpponent, slide.Speed, slide.Material) is { } scrape)
            UpdateLoop(ref _slideHandler, slide.Side, scrape, slide.Speed);
        else
            End(ref _slideHandler);
    }

    private void UpdateInternalGearBox(CarVibrationManager table)
    {
        if (_shift is not { } state)
            return;
        _shift = null;
        if (table.FindGearBoxVibrationData(state, _dynamics?.GearBox.IsAutomatic != false) is { } shift)
            AddVibrationSource(All, shift, 1f, 1f, isLoop: false, handler: null);
    }

    private void UpdateIntroSequenceCountdown(CarVibrationManager table)
    {
        if (_introSequence is not { } intro)
            return;
        int step = (int)(intro.CountDown - intro.CurrentCountDownValue);
        if (step == _introCountDown || step < 1)
            return;
        _introCountDown = step;
        if ((step < intro.CountDown ? table.FindRaceStartCountVibration() : table.FindRaceStartGoVibration()) is { } pulse)
            AddVibrationSource(All, pulse, 1f, 1f, isLoop: false, handler: null);
    }

    /// <summary>Updates the vibrations of the ground and of sliding tyres. Does nothing in frames without a physics step.</summary>
    private void UpdateRolling(CarVibrationManager table)
    {
        if (!_hasStepped)
            return;
        string left = "";
        string right = "";
        bool isLeftAside = false;
        bool isRightAside = false;
        foreach (Wheel wheel in _hasRolled ? _dynamics?.GetWheels() ?? [] : [])
        {
            if (!wheel.IsOnGround || wheel.GroundMaterialData is not { } ground)
                continue;
            bool isAside = ground.MaterialCategory == TrackNetwork.TrackMaterialCategory.RoadSide;
            if (wheel.IsLeft)
            {
                left = ground.MaterialName;
                isLeftAside = isLeftAside | isAside;
            }
            else
            {
                right = ground.MaterialName;
                isRightAside = isRightAside | isAside;
            }
        }
        UpdateRollingHandler(table, ref _rollingHandlerRight, Right, right, isRightAside);
        UpdateRollingHandler(table, ref _rollingHandlerLeft, Left, left, isLeftAside);
        float sliding = _hasRolled && _dynamics is CarDynamics car ? TyreSlide.GetSlide(car) * 100f : 0f;
        if (table.FindTyreSlideVibration() is { } slide && slide.ComputeAmplitude(sliding) > 0f)
            UpdateLoop(ref _tyresHandler, All, slide, sliding);
        else
            End(ref _tyresHandler);
    }

    private void UpdateRollingHandler(
        CarVibrationManager table,
        ref VibrationHandler? handler,
        PositionType side,
        string material,
        bool isAside
    )
    {
        if (material.Length > 0 && table.FindRollingVibrationParameters(_rollingSpeed, material, isAside) is { } rolling)
            UpdateLoop(ref handler, side, rolling, _rollingSpeed);
        else
            End(ref handler);
    }

    private void UpdateInternalHandbrake(CarVibrationManager table)
    {
        if (_dynamics is not { } car)
            return;
        if (!car.BrakingControl.IsHandBrakeActive)
            _handbrakeActive = false;
        // If the handbrake is pulled in the air, its vibration starts on the ground.
        else if (!_handbrakeActive && !car.IsJumping)
        {
            _handbrakeActive = true;
            if (table.FindHandbrakeActiveVibration() is { } pull)
                Pulse(pull, car.LongitudinalVelocity * Constants.MpsToKmph);
        }
    }

    private void Pulse(CarVibrationParameters parameters, float speed)
    {
        if (parameters.VibrationData is { } data)
            AddVibrationSource(All, data, parameters.ComputeAmplitude(speed), parameters.ComputePitch(speed), isLoop: false, handler: null);
    }

    /// <summary>Adapts a continuous vibration to the speed, or starts another one.</summary>
    private void UpdateLoop(ref VibrationHandler? handler, PositionType side, CarVibrationParameters parameters, float speed)
    {
        if (parameters.VibrationData is not { } data)
            return;
        float amplitude = parameters.ComputeAmplitude(speed);
        float pitch = parameters.ComputePitch(speed);
        if (handler?.IsPlay() == true && ReferenceEquals(handler.Data(), data))
        {
            handler.SetAmplitude(amplitude);
            handler.SetPitch(pitch);
            return;
        }
        // Don't try again on a device without motors.
        if (handler is { listSource.Count: 0 })
            return;
        handler ??= new VibrationHandler();
        handler.Kill();
        handler.listSource.Clear();
        AddVibrationSource(side, data, amplitude, pitch, isLoop: true, handler);
    }

    private static void End(ref VibrationHandler? handler)
    {
        handler?.Stop(0f);
        handler = null;
    }
}
