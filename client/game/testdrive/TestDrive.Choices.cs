/*
 * Carries the player from the choice of a car to driving it and back to the grid. Each choice
 * starts a routine that builds the car and its ghost in the background and swaps them in when both
 * are ready. Begin then ties controls, camera, vibration, laps, ghost and display to the car and
 * moves the state to Driving, after which choosing has no effect and Restart works.
 */
using System.Collections;
using Vehicle;
using Zorvik.Inputs;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

// What the player decides, by key or by button.
public sealed partial class TestDrive
{
    private const string StoredCar = "Drive.Car";

    public void ChooseNext() => Choose(_chosen + 1);
    public void ChoosePrevious() => Choose(_chosen - 1);

    /// <summary>Takes the wheel of the chosen car.</summary>
    public void Begin()
    {
        if (_state != State.Choosing || IsPaused) return;
        _state = State.Driving;
        // Kept by name, not by number: LoadAll looks the name up again and falls back to the first
        // car if it is gone.
        StoredPrefsHelper.SetString(StoredCar, _cars[_chosen]);
        _laps = new LapTimes(_car!.Dynamics, _course.CheckpointCount);
        _ghost = new LapGhost(_car.Dynamics, _memory!.Dynamics, _laps, NameGhost());
        // Between rivals one looks for cars, not for memories.
        if (_rivals.Count > 0) _ghost.Toggle();
        // Locks the rivals on the grid; DriveRivals lets them go when the player moves off.
        PrepareRivals();
        int device = InputManager.MainDevice.JoystickId;
        _controls.Initialize(device, racerView: null);
        _controls.Drive(_car.Actor);
        _views.Initialize(device);
        _views.OnChangeCam += _camera.NextView;
        _views.OnRearviewStartCam += LookBack;
        _views.OnRearviewEndCam += LookAhead;
        _car.Dynamics.Inputs = _controls;
        _car.Dynamics.EventHandler += OnCarEvent;
        _car.Dynamics.StartContext!.EventHandler += OnStarted;
        _vibrations.Initialize(device);
        _vibrations.AddOnCollisionEvent(_car.Dynamics);
        _vibrations.StartVibration();
        // This event belongs to the class and would keep hold of this object, so OnDestroy
        // unsubscribes.
        InputManager.OnMainDeviceChanged += OnMainDeviceChanged;
        _camera.Follow(_car.Dynamics);
        // Without a race the lap count is 0, and without a stored record so is the time.
        _hud.Show(_car.Dynamics, _laps, _course, _controls, _race?.LapCount ?? 0, FindRecord());
        _laps.LapFinished += OnLapFinished;
        _choice.Hide();
    }

    /// <summary>Back to the grid, in the same car.</summary>
    public void Restart()
    {
        // Also reached each time the player presses the key for the grid, even after the finish:
        // ForgetFinish then takes the car from the line driver and gives it back to the player.
        if (_state != State.Driving) return;
        _car!.Restart();
        _laps!.Restart();
        RestartRivals();
        ForgetFinish();
        _camera.Jump();
    }

    private void OnStarted(object? sender, StartContextEventArgs start)
    {
        if (start.SuccessCoefficient > 0.9f) _hud.Tell(DriveMessage.QuickStart);
    }

    private void OnMainDeviceChanged(InputDevice old, InputDevice main) => _vibrations.SetInputDevice(main, true);
    private void LookBack() => _camera.LooksBack = true;
    private void LookAhead() => _camera.LooksBack = false;

    /// <summary>The car before stays until the next one is there.</summary>
    private void Choose(int number)
    {
        if (_state != State.Choosing || IsPaused) return;
        // Wraps around at both ends: with 5 cars, -1 becomes 4 and 5 becomes 0. Adding the length
        // first matters, because the remainder of a negative number is negative.
        _chosen = (number + _cars.Length) % _cars.Length;
        StartRoutine(Exchange(_chosen));
    }

    /// <summary>
    /// Several of these may run at once when the player leafs quickly. The player's car gets the
    /// grid place behind all rivals.
    /// </summary>
    private IEnumerator Exchange(int number)
    {
        DrivenCar car = Build(_template, number, _rivals.Count + 1), memory = Build(_memoryTemplate, number, ranking: 1);
        // Nobody sees it before it has a lap to show.
        memory.Actor.CreationCompleted += static ghost => ghost.SceneObject.SetActive(false);
        while (!(car.IsReady && memory.IsReady)) yield return null;
        // Things may have changed during the wait. Whoever goes from car 1 past 2 to 3 has two
        // routines running, and the one for 2 finds 3 chosen.
        bool isLate = _state != State.Choosing || number != _chosen;
        // A late routine clears away what it built itself; one in time clears away the pair shown
        // so far, which is null at the first choice.
        foreach (DrivenCar? left in (ReadOnlySpan<DrivenCar?>)(isLate ? [car, memory] : [_car, _memory]))
            if (left is not null) DestroyNow(left.SceneObject);
        if (isLate) yield break;
        (_car, _memory) = (car, memory);
        _choice.Show(_cars[number], car.SceneObject.Transform, isRace: _race is not null);
    }

    private DrivenCar Build(Actor template, int number, int ranking) =>
        new(template, _models[number], Transform, _surfaces, _racingLines, _course, ranking);
}
