/*
 * Fills the driver's display from the car, the lap times and the standing among the rivals. Show
 * must come first: it stores these sources, subscribes to finished laps and splits, and moves the
 * small display onto the steering wheel. Until then OnFrame does nothing. Afterwards OnFrame
 * rewrites the figures and counts down the time left for messages and splits, which Tell and the
 * lap events set. Finish freezes the place in the race until the lap count is back at 0.
 */
using System.Globalization;
using Zorvik.Localization;
using Zorvik.Race;
using Zorvik.Vehicle;

namespace Zorvik.Driving;

/// <summary>What the driver is told for a moment.</summary>
public enum DriveMessage
{
    /// <summary>
    /// The value of each message is its index in _messages, so the labels must stand in this same
    /// order.
    /// </summary>
    WrongWay,
    BackOnTrack,
    BestLap,
    QuickStart,
    Finish,
}

/// <summary>Speed, gear, revs, lap times and rivals while driving.</summary>
public sealed partial class DriveHud : Component
{
    private const float MessageSeconds = 2.2f, SplitSeconds = 3f;

    /// <summary>The share of the highest revs at which the first light comes on.</summary>
    private const float FirstLight = 0.5f;

    [Authored] internal CourseMap _map = null!;
    [Authored] internal SceneObject _root = null!;
    [Authored] internal Label _speed = null!;
    [Authored] internal Label _gear = null!;
    [Authored] internal Label _unit = null!;
    [Authored] internal Label _lap = null!;

    /// <summary>Lit while the driver shifts himself.</summary>
    [Authored] internal Image _manual = null!;
    [Authored] internal Label _time = null!;
    [Authored] internal Label _last = null!;
    [Authored] internal Label _best = null!;

    /// <summary>Seconds won or lost on the best lap, at each checkpoint.</summary>
    [Authored] internal SceneObject _splitPanel = null!;
    [Authored] internal Label _split = null!;
    [Authored] internal Color _won, _lost;

    /// <summary>The place in the race, and the seconds to the next car. Who is alone sees how he stands to his best lap.</summary>
    [Authored] internal SceneObject _positionPanel = null!, _gapRow = null!;
    [Authored] internal Label _position = null!;
    [Authored] internal Label _gap = null!;

    /// <summary>In the order of their kinds.</summary>
    [Authored] internal Label[] _messages = [];
    [Authored] internal Image[] _lights = [];
    /// <summary>
    /// One for each light, by the same index.
    /// </summary>
    [Authored] internal Color[] _lightColors = [];
    [Authored] internal Color _dark;

    /// <summary>On the steering wheel.</summary>
    [Authored] internal Canvas _display = null!;
    [Authored] internal Label _displayGear = null!;
    [Authored] internal Label _displaySpeed = null!;

    /// <summary>
    /// All numbers are formatted into this one buffer, and each write replaces the last, so a label
    /// must be given its text before the next number is written.
    /// </summary>
    private readonly char[] _letters = new char[32];
    private CarDynamics? _car;
    private LapTimes _laps = null!;
    private LapPace _pace = null!;
    private Standing _standing = null!;
    private Course _course = null!;
    private TouchController _controls = null!;
    /// <summary>
    /// Null until the first frame, so that the unit's label is written at least once.
    /// </summary>
    private SpeedUnit? _speedUnit;
    private float _messageLeft, _splitLeft, _record;
    /// <summary>
    /// -1 matches no count of lights, so the first call of LightRevs after Show sets them all.
    /// </summary>
    private int _litBefore = -1, _lapCount;
    private bool _isFinished;

    /// <param name="lapCount">Of the race; 0 when one drives as long as one likes.</param>
    /// <param name="record">The player's best lap of all earlier drives, in seconds; 0 without one.</param>
    public void Show(CarDynamics car, LapTimes laps, Course course, TouchController controls, int lapCount, float record)
    {
        (_car, _laps, _course, _controls, _lapCount, _record, _litBefore) = (car, laps, course, controls, lapCount, record, -1);
        (_standing, _pace) = (new Standing(car), new LapPace(car, laps));
        laps.LapFinished += OnLapFinished;
        laps.SplitTaken += OnSplitTaken;
        // Set here, the map needn't look for a hero car by itself.
        _map.Player = car;
        _root.SetActive(true);
        if (car.Transform.FindChildRecursively("H_SteeringWheel", false) is not { } wheel) return;
        // The display takes its place relative to the wheel, and so turns with it.
        _display.Transform.SetParent(wheel, keepWorldPlace: false);
        _display.SceneObject.SetActive(true);
    }

    /// <summary>The place in the race is final, until the car is back on the grid.</summary>
    public void Finish()
    {
        _isFinished = true;
        Tell(DriveMessage.Finish);
    }

    public void Tell(DriveMessage message)
    {
        // Only one message is active at a time; a new one replaces the last and starts the time
        // afresh.
        for (int i = 0; i < _messages.Length; i++) _messages[i].SceneObject.SetActive(i == (int)message);
        _messageLeft = MessageSeconds;
    }

    protected override void OnFrame()
    {
        if (_car is null) return;
        WriteSpeed(MathF.Abs(_car.LongitudinalVelocity) * Constants.MpsToKmph);
        _gear.Text = _displayGear.Text = NameOf(_car.GearBox.RatioId);
        bool isManual = _controls.GearBoxType == GearBoxType.SemiAutomatic;
        if (_manual.SceneObject.ActiveSelf != isManual) _manual.SceneObject.SetActive(isManual);
        LightRevs(_car.Engine.RpmFiltered / _car.Engine.MaxRpm);
        WriteLap();
        WriteTime(_time, _laps.Time);
        WriteTime(_last, _laps.LastTime);
        WriteTime(_best, _record);
        WriteRivals();

        // Told again in each frame spent going the wrong way, so the message stays fully visible
        // and fades only after the car has turned or slowed to 3 m/s.
        if (_car.RacingLineAnalyzer is { IsOnWrongWay: true } && _car.LongitudinalVelocity > 3f) Tell(DriveMessage.WrongWay);
        _messageLeft -= Clock.FrameTime;
        // Full strength until a third of a second is left, then fading: 0.1 s left gives an alpha
        // of 0.3.
        foreach (Label message in _messages) message.Color = message.Color.WithAlpha(Maths.Clamp01(_messageLeft * 3f));
        // On lap 0, with the car on the grid, a split still on show is dropped at once.
        _splitLeft = _laps.Lap > 0 ? _splitLeft - Clock.FrameTime : 0f;
        if (_splitPanel.ActiveSelf != _splitLeft > 0f) _splitPanel.SetActive(_splitLeft > 0f);
    }

    private static string NameOf(GearBoxRatio gear) => gear switch
    {
        GearBoxRatio.Reverse => "R",
        GearBoxRatio.Neutral => "N",
        GearBoxRatio.First => "1",
        GearBoxRatio.Second => "2",
        GearBoxRatio.Third => "3",
        GearBoxRatio.Fourth => "4",
        GearBoxRatio.Fifth => "5",
        GearBoxRatio.Sixth => "6",
        GearBoxRatio.Seventh => "7",
        _ => "8",
    };

    /// <summary>One light after the other; at the limit all of them flash.</summary>
    private void LightRevs(float share)
    {
        // Maps FirstLight to no light and 0.985 to all of them. With ten lights, a share of 0.7
        // gives 0.2 / 0.485 = 0.41, so four are lit.
        int lit = (int)(Maths.Clamp01((share - FirstLight) / (0.985f - FirstLight)) * _lights.Length);
        // At the limit the lights go out in every other eighteenth of a second, which makes nine
        // flashes a second.
        if (lit == _lights.Length && (int)(Clock.GameTime * 18f) % 2 == 0) lit = 0;
        if (lit == _litBefore) return;
        _litBefore = lit;
        for (int i = 0; i < _lights.Length; i++) _lights[i].Color = i < lit ? _lightColors[i] : _dark;
    }

    private void OnLapFinished(float time)
    {
        // A record of 0 means there is none yet, so the first lap always counts as the best.
        // Equalling the record counts too.
        if (_record > 0f && time > _record) return;
        _record = time;
        Tell(DriveMessage.BestLap);
    }

    private void OnSplitTaken(float lost)
    {
        WriteDifference(_split, lost);
        _split.Color = lost > 0f ? _lost : _won;
        _splitLeft = SplitSeconds;
    }

    /// <summary>Who still stands on the grid is on his first lap already.</summary>
    private void WriteLap()
    {
        int lap = Math.Max(_laps.Lap, 1);
        if (_lapCount == 0)
        {
            Write(_lap, lap);
            return;
        }
        // The lap is capped, so that a car that crosses the line after three of three laps still
        // reads 3/3, not 4/3.
        _letters.AsSpan().TryWrite(CultureInfo.InvariantCulture, $"{Math.Min(lap, _lapCount)}/{_lapCount}", out int length);
        _lap.SetText(_letters.AsSpan(0, length));
    }

    private void WriteRivals()
    {
        // Lap 0 means the car is back on the grid, which ends the frozen state and lets the
        // standing update again.
        _isFinished &= _laps.Lap > 0;
        if (!_isFinished) _standing.Update();
        bool hasRivals = _standing.CarCount > 1;
        if (_positionPanel.ActiveSelf != hasRivals) _positionPanel.SetActive(hasRivals);
        if (hasRivals)
        {
            _letters.AsSpan().TryWrite(CultureInfo.InvariantCulture, $"{_standing.Position}/{_standing.CarCount}", out int length);
            _position.SetText(_letters.AsSpan(0, length));
        }
        if (_isFinished) return;
        // Kept up to date even with rivals about, since its value is shown whenever there is no
        // neighbour to measure against.
        _pace.Update(_laps.Time);
        // Null when there is neither a neighbour nor a pace to compare with; the row is then
        // hidden.
        float? gap = _standing.Neighbour is { } next ? _standing.GetGap(next) : _pace.Lost;
        if (_gapRow.ActiveSelf != gap is not null) _gapRow.SetActive(gap is not null);
        if (gap is { } seconds) WriteDifference(_gap, seconds);
    }

    /// <summary>In the unit that the player has chosen.</summary>
    private void WriteSpeed(float kmph)
    {
        SpeedUnit unit = LocalizationTools.PlayersSpeedUnit;
        if (unit != _speedUnit) _unit.Text = LocalizationTools.GetSpeedUnit(unit);
        _speedUnit = unit;
        int speed = (int)MathF.Round(unit == SpeedUnit.MPH ? kmph * Constants.KmphToMph : kmph);
        Write(_speed, speed);
        Write(_displaySpeed, speed);
    }

    private void Write(Label label, int number)
    {
        _letters.AsSpan().TryWrite(CultureInfo.InvariantCulture, $"{number}", out int length);
        label.SetText(_letters.AsSpan(0, length));
    }

    private void WriteDifference(Label label, float seconds)
    {
        // The sign is always written: 0.25 becomes +0.250, and zero takes the first form, +0.000.
        _letters.AsSpan().TryWrite(CultureInfo.InvariantCulture, $"{seconds:+0.000;-0.000}", out int length);
        label.SetText(_letters.AsSpan(0, length));
    }

    private void WriteTime(Label label, float seconds)
    {
        // Zero or less stands for a time not yet set.
        if (seconds <= 0f)
        {
            label.Text = "-:--.---";
            return;
        }
        // Rounding comes before splitting, so that it carries over: 59.9996 s becomes 60000
        // thousandths and reads 1:00.000, not 0:60.000.
        int thousandths = (int)MathF.Round(seconds * 1000f);
        _letters.AsSpan().TryWrite(CultureInfo.InvariantCulture,
            $"{thousandths / 60_000}:{thousandths / 1000 % 60:00}.{thousandths % 1000:000}", out int length);
        label.SetText(_letters.AsSpan(0, length));
    }
}
