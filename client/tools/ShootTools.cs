using Zorvik.Kivo.Race;
using ZorvikCommon.Debug;

namespace Zorvik.Common.Tools;

/// <summary>Tools for filming a race, for example with a free camera. While they are active, the player's car drives automatically.</summary>
public sealed partial class ShootTools : Component
{
    internal static readonly RaceModeCameraType[] CAMERA_TYPES =
    [
        RaceModeCameraType.Bumper,
        RaceModeCameraType.Hood,
        RaceModeCameraType.Internal,
        RaceModeCameraType.Follow,
        RaceModeCameraType.Rear,
    ];

    private static readonly Dictionary<Action, Key> _keymap = new()
    {
        [Action.ToggleShootMode] = Key.U,
        [Action.ShowKeymap] = Key.H,
        [Action.ToggleFreeFlyCamera] = Key.B,
        [Action.NextCamera] = Key.P,
        [Action.PreviousCamera] = Key.O,
        [Action.NextActor] = Key.L,
        [Action.PreviousActor] = Key.K,
        [Action.IncreaseFOV] = Key.G,
        [Action.DecreaseFOV] = Key.F,
        [Action.ResetFOV] = Key.V,
        [Action.ToggleHUD] = Key.T,
        [Action.ToggleRacingLine] = Key.Y,
        [Action.PositionFreeFlyOnPlayer] = Key.N,
    };

    /// <summary>Whether the racing lines of all cars are visible when the tool starts.</summary>
    [Authored]
    internal bool _showIdealTrajectory;

    [Authored]
    internal bool _showKeymapOnStart = true;

    /// <summary>In degrees.</summary>
    [Authored]
    internal float _fovIncrement = 5f;

    private IRaceMode? _raceMode;
    private Racer? _selectedRacer;
    private RaceModeCameraType _previousView;
    private int _cameraIndex;
    private bool _enabled;
    private bool _wasAutomatic;
    private bool _isLineShown;

    public enum Action
    {
        ShowKeymap = 0,
        ToggleShootMode = 1,
        PositionFreeFlyOnPlayer = 2,
        ToggleFreeFlyCamera = 3,
        NextCamera = 4,
        PreviousCamera = 5,
        NextActor = 6,
        PreviousActor = 7,
        IncreaseFOV = 8,
        DecreaseFOV = 9,
        ResetFOV = 10,
        ToggleHUD = 11,
        ToggleRacingLine = 12,
    }

    public void ToggleShootMode()
    {
        if (_enabled)
            Deactivate();
        else
            Begin();
        DisplayShootToolState();
    }

    /// <summary>Selects a racer by index. Invalid indices are ignored.</summary>
    public void ChangeRacer(int index)
    {
        if (_enabled && _raceMode is { } race && index >= 0 && index < race.Racers.Count)
            SetRacer(race.Racers[index]);
    }

    protected override void OnFrame()
    {
        var race = GameManager.TryGetInstance?.CurrentGameMode as IRaceMode;
        if (race is not { CurrentState: IGameMode.State.Active, MainRacer: not null })
            race = null;
        if (race != _raceMode)
            Follow(race);
        if (race is null || Keyboard.IsTyping)
            return;
        if (WasPressed(Action.ToggleShootMode))
            ToggleShootMode();
        if (WasPressed(Action.ShowKeymap))
            IsKeymapDisplayed = !IsKeymapDisplayed;
        if (!_enabled)
            return;
        if (WasPressed(Action.ToggleFreeFlyCamera))
            ToggleFreeFlyCam();
        if (WasPressed(Action.PositionFreeFlyOnPlayer) && _selectedRacer?.Actor is { } car)
            _freeFlyCamera?.Reposition(car.Transform.Position + Vector3.Up * 2f, _selectedRacer.Transform.Rotation);
        if (WasPressed(Action.ToggleHUD) && _selectedRacer?.View?.RaceHud is { } display)
            display.EnableUI(!display.IsEnabled());
        if (WasPressed(Action.ToggleRacingLine) && _selectedRacer?.View is { } view)
        {
            _isLineShown = !_isLineShown;
            view.EnableRacingLine(_isLineShown);
        }
        if (!_isFreeFlyCamEnabled)
            ChooseView();
    }

    protected override void OnDisable() => Follow(null);

    private static bool WasPressed(Action action) => Keyboard.WasPressed(_keymap[action]);

    private void Follow(IRaceMode? race)
    {
        if (_enabled)
            Deactivate();
        _raceMode = race;
        _selectedRacer = null;
        ClosePanels();
        if (race is not null)
            OpenPanels();
    }

    private void Begin()
    {
        if (_raceMode?.MainRacer is not { } player)
            return;
        _enabled = true;
        _previousView = player.View?.CameraType ?? RaceModeCameraType.Follow;
        int viewIndex = Array.IndexOf(CAMERA_TYPES, _previousView);
        _cameraIndex = viewIndex >= 0 ? viewIndex : Array.IndexOf(CAMERA_TYPES, RaceModeCameraType.Follow);
        SetRacer(player);
        _isLineShown = _showIdealTrajectory;
        _raceMode.EnableAllRacingLines(_isLineShown);
        _raceMode.EnableUIRace(false);
        _wasAutomatic = player.Actor is { IsAutomatic: true };
        (_raceMode as IKivoRaceMode)?.SetAutoPilot(true);
        player.AddPreventerInputEngine(this);
        player.AddPreventerInputBrake(this);
        player.AddPreventerInputSteering(this);
        player.AddPreventerInputGearBox(this);
        player.AddPreventerInputCamera(this);
    }

    /// <summary>Restores the previous state. If the race has ended, its objects may be gone.</summary>
    private void Deactivate()
    {
        _enabled = false;
        if (_isFreeFlyCamEnabled)
            ToggleFreeFlyCam();
        if (_raceMode == null || _raceMode.MainRacer is not { } player)
            return;
        player.RemovePreventerInputEngine(this);
        player.RemovePreventerInputBrake(this);
        player.RemovePreventerInputSteering(this);
        player.RemovePreventerInputGearBox(this);
        player.RemovePreventerInputCamera(this);
        if (_raceMode.CurrentState != IGameMode.State.Active)
            return;
        (_raceMode as IKivoRaceMode)?.SetAutoPilot(_wasAutomatic);
        if (_selectedRacer?.View is { } view)
            foreach (ICameraRacing? camera in new ICameraRacing?[] { view.RacingCamera, view.HoodCamera, view.RearCamera })
                if (camera != null)
                    camera.FovOffset = 0f;
        SetRacer(player);
        player.View?.ChooseCamera(_previousView);
        player.View?.EnableRacingLine(player.View.IsRacingLineOn());
        _raceMode.EnableUIRace(true);
    }

    private ICameraRacing? GetCurrentCamera() =>
        _selectedRacer?.View is not { } view
            ? null
            : CAMERA_TYPES[_cameraIndex] switch
            {
                RaceModeCameraType.Bumper => view.BumperCamera,
                RaceModeCameraType.Hood => view.HoodCamera,
                RaceModeCameraType.Internal => view.InternalCamera,
                RaceModeCameraType.Follow => view.RacingCamera,
                _ => view.RearCamera,
            };

    private void ChooseView()
    {
        int step =
            WasPressed(Action.NextCamera) ? 1
            : WasPressed(Action.PreviousCamera) ? CAMERA_TYPES.Length - 1
            : 0;
        if (step != 0)
        {
            _cameraIndex = (_cameraIndex + step) % CAMERA_TYPES.Length;
            _selectedRacer?.View?.ChooseCamera(CAMERA_TYPES[_cameraIndex]);
        }
        List<Racer> racers = _raceMode!.Racers;
        int next =
            WasPressed(Action.NextActor) ? 1
            : WasPressed(Action.PreviousActor) ? racers.Count - 1
            : 0;
        if (next != 0 && _selectedRacer is { } now)
            SetRacer(racers[(racers.IndexOf(now) + next) % racers.Count]);
        if (GetCurrentCamera() is not { } camera || camera == null)
            return;
        if (WasPressed(Action.IncreaseFOV))
            camera.FovOffset += _fovIncrement;
        if (WasPressed(Action.DecreaseFOV))
            camera.FovOffset -= _fovIncrement;
        if (WasPressed(Action.ResetFOV))
            camera.FovOffset = 0f;
    }

    /// <summary>Shows the view of this racer in full screen.</summary>
    private void SetRacer(Racer racer)
    {
        if (racer == _selectedRacer)
            return;
        _selectedRacer?.ModifyView(RacerViewType.UnRendered, int.MaxValue);
        _selectedRacer = racer;
        if (racer.View is null)
        {
            racer.ModifyView(RacerViewType.FullScreen, int.MaxValue);
            racer.View?.OnGameModeStart();
            // The pause key only works with a menu context for the new HUD.
            if (racer.View?.RaceHud is { } display)
            {
                MenuContextContainer.Instance.MenuContextManager.PushFirstLevelContext(
                    new RaceUIMenuContext(display, null),
                    targetContextType: null
                );
            }
        }
        racer.View?.ChooseCamera(CAMERA_TYPES[_cameraIndex]);
        if (_raceMode!.IsRaceStarted)
            _raceMode.EnableUIRace(true);
    }
}
