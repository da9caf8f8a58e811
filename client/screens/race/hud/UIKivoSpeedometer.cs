/*
 * Draws the driver's instruments from the car's dynamics, once per frame. Init takes the car and
 * its rev range; OnFrame then colours the lights, writes gear, speed and revs, and fills the pedal
 * images, or does nothing without a car. The lights follow a mode that ShowGear switches once, at
 * the first gear change with the car free to move, and that Reset sets back. Numbers are written
 * into character buffers that are kept between frames, so they need no new strings.
 */
using Zorvik.Localization;
using Zorvik.Vehicle;

namespace Zorvik.Kivo.Race.UI;

/// <summary>Shows the speed, gear, revs, pedals and shift lights.</summary>
public class UIKivoSpeedometer : Component, IRacerViewUI
{
    public const int NBLEDS = 15;
    public const int NBLEDSBYSECTION = 5;
    public const int TWOLEDSSECTION = 10;
    private const int MaxShownSpeed = 999;

    public enum LEDMode
    {
        FullRange = 0,
        SolidBlue = 1,
        EndRedLine = 2,
        CenterRedLine = 3,
    }

    [Authored]
    internal List<Image> _leds = [];

    [Authored]
    internal Label? _gearText;

    [Authored]
    internal Label? _speedValueText;

    [Authored]
    internal Label? _speedUnitText;

    [Authored]
    internal Label? _rpmValueText;

    [Authored]
    internal Image? _throttleImage;

    [Authored]
    internal Image? _brakeImage;

    [Authored]
    internal Color _redColor = new(0.95f, 0.2f, 0.2f);

    [Authored]
    internal Color _greenColor = new(0.15f, 0.85f, 0.19f);

    [Authored]
    internal Color _blueColor = new(0f, 0.35f, 0.8f);

    [Authored]
    internal Color _greyColor = new(0.15f, 0.15f, 0.16f);

    private readonly char[] _speedStrValue = [.. "000"];
    private readonly char[] _rpmStrValue = [.. "     "];
    private readonly char[] _numGearStr = [.. "  "];
    private LEDMode _ledMode;
    private SpeedUnit? _speedUnitType;
    /// <summary>
    /// Count stands for "no gear drawn yet", so that the next ShowGear doesn't return early.
    /// </summary>
    private GearBoxRatio _lastGear = GearBoxRatio.Count;
    private float _maxRpm = 10000f;
    private float _redLineRpm = 6750f;
    private float _minRPMToShow;
    private bool _carStarted;

    public CarDynamics? VehicleDynamics { get; set; }

    public virtual void Init(RacerView racerView)
    {
        VehicleDynamics = racerView.Racer?.Actor is { HasDynamics: true, Dynamics: CarDynamics car } ? car : null;
        if (VehicleDynamics?.Engine is { } engine)
            SetRange(engine.MaxRpm, engine.RedLineInRpm);
        // A wrong number is only logged. ShowRevs goes by the real length of the list.
        if (_leds.Count != NBLEDS)
            Logger.LogWarning("[UI Kivo]", $"Can't find {NBLEDS} leds");
    }

    /// <summary>Resets the lights. Until the start, they show the revs. Later, they show when to shift.</summary>
    public void Reset()
    {
        _carStarted = false;
        _ledMode = LEDMode.FullRange;
        _lastGear = GearBoxRatio.Count;
    }

    public virtual void Show() => SceneObject.SetActive(true);

    public virtual void Hide() => SceneObject.SetActive(false);

    /// <summary>
    /// A mode set before the start is replaced by SolidBlue as soon as ShowGear detects the start.
    /// </summary>
    public void SetLEDMode(LEDMode mode) => _ledMode = mode;

    public int GetSpeed()
    {
        if (VehicleDynamics is not { } car)
            return 0;
        // Before the first ShowSpeed the unit is null and counts as km/h. Reversing gives a
        // positive speed and decimals are dropped: -5.5 m/s becomes 19 km/h.
        float unitsPerMetre = _speedUnitType == SpeedUnit.MPH ? Constants.MpsToMph : Constants.MpsToKmph;
        return (int)(MathF.Abs(car.DisplayedLongitudinalVelocity) * unitsPerMetre);
    }

    internal void SetRange(float maxRpm, float redLineRpm)
    {
        _maxRpm = maxRpm;
        _redLineRpm = redLineRpm;
        // Puts the red line halfway between the lowest shown revs and the maximum: 10000 and 6750
        // give 3500, with 3250 on either side.
        _minRPMToShow = 2f * redLineRpm - maxRpm;
    }

    internal Color FindLight(int light, float rpm, float idleRpm)
    {
        int section = light / NBLEDSBYSECTION;
        if (_ledMode is LEDMode.FullRange or LEDMode.CenterRedLine)
        {
            // With idle at 1000 and the red line at 6750, 3875 rpm is a share of 0.5. 7.5 is
            // rounded up to 8, so lights 0 to 7 are on. At idle none are on, at the red line all
            // 15.
            float share = (rpm - idleRpm) / (_redLineRpm - idleRpm);
            return light >= MathF.Ceiling(share * NBLEDS) ? _greyColor
                : section == 0 ? _greenColor
                : section == 1 ? _redColor
                : _blueColor;
        }
        if (section == 0)
            return _greyColor;
        if (_ledMode == LEDMode.EndRedLine)
        {
            // Lights 5 to 14 fill up towards the red line. With a range from 3500 to 6750, 5125
            // rpm gives 10, so lights 5 to 9 are on.
            float reached = (rpm - _minRPMToShow) / (_redLineRpm - _minRPMToShow) * TWOLEDSSECTION + NBLEDSBYSECTION;
            return reached <= light ? _greyColor
                : section == 1 ? _redColor
                : _blueColor;
        }
        // At the red line, the last five lights turn on together, as the signal to shift.
        float lit = (rpm - _minRPMToShow) / (_maxRpm - _minRPMToShow) * TWOLEDSSECTION;
        // With a range from 3500 to 10000, light 5 turns on just above 3500 rpm and light 9 above
        // 6100.
        if (section == 1)
            return lit > light - NBLEDSBYSECTION ? _redColor : _greyColor;
        return lit > NBLEDSBYSECTION ? _blueColor : _greyColor;
    }

    protected override void OnFrame()
    {
        if (VehicleDynamics is not { } car)
            return;
        // The lights are drawn before ShowGear runs, so a mode change made there shows one frame
        // later.
        ShowRevs(car.Engine.Rpm, car.Engine.IdleRpm);
        ShowGear(car);
        ShowSpeed();
        NoAllocStringHelper.EmptyString(_rpmStrValue);
        NoAllocStringHelper.FormatNumber(_rpmStrValue, (int)car.Engine.Rpm);
        _rpmValueText?.SetText(_rpmStrValue);
        if (_throttleImage is not null)
            _throttleImage.FillAmount = car.Engine.PedalPosition;
        if (_brakeImage is not null)
            _brakeImage.FillAmount = car.BrakingControl.PedalPosition;
    }

    private void ShowRevs(float rpm, float idleRpm)
    {
        if (_maxRpm <= 0f)
            return;
        for (int i = 0; i < _leds.Count; i++)
            _leds[i].Color = FindLight(i, rpm, idleRpm);
    }

    private void ShowGear(CarDynamics car)
    {
        GearBoxRatio gear = car.GearBox.RatioId;
        if (gear == _lastGear)
            return;
        _lastGear = gear;
        if (gear is GearBoxRatio.Reverse or GearBoxRatio.Neutral)
            _gearText?.SetText((gear == GearBoxRatio.Reverse ? "R" : "N").AsSpan());
        else
        {
            NoAllocStringHelper.EmptyString(_numGearStr);
            NoAllocStringHelper.FormatNumber(_numGearStr, (int)gear - (int)GearBoxRatio.Neutral);
            _gearText?.SetText(_numGearStr.AsSpan().Trim(' '));
        }
        // Reached only after a gear change. A car that is unlocked without one keeps its mode
        // until the next shift.
        if (_carStarted || car.IsMotionLocked)
            return;
        _carStarted = true;
        _ledMode = LEDMode.SolidBlue;
    }

    private void ShowSpeed()
    {
        SpeedUnit unit = GameManager.TryGetInstance?.PlayerProfile?.PreferencesProfile.SpeedUnitValue ?? SpeedUnit.KMH;
        if (unit != _speedUnitType)
        {
            _speedUnitType = unit;
            if (_speedUnitText is not null)
                _speedUnitText.Text = LocalizationTools.GetSpeedUnit(unit);
        }
        // The buffer has three characters, hence the limit of 999. The unit must be updated first,
        // because GetSpeed converts with it.
        NoAllocStringHelper.FormatSpeedCounter(_speedStrValue, Math.Min(GetSpeed(), MaxShownSpeed), 0);
        _speedValueText?.SetText(_speedStrValue);
    }
}
